import type { BridgeView } from '../shared/Bridge'

const views: readonly string[] = ['flyout', 'bar', 'scene', 'alarm', 'stream'] satisfies BridgeView[]

/** The view that a page's query asks for; the main window's for any without a bridge of its own. */
export function viewOf(query: string): BridgeView {
  const view = new URLSearchParams(query).get('view')
  return view !== null && views.includes(view) ? (view as BridgeView) : 'app'
}
