import { randomUUID } from 'node:crypto'
import { type Session, session, type WebContents, type WebFrameMain } from 'electron'
import { loggable } from '../log'
import { mayStreamFrame, mayStreamRequest, streamPermission } from './pageRules'

/** Whether the player's main frame may show an address. */
export type MainFrameRule = (address: string) => boolean

const streamSessions = new WeakMap<Session, MainFrameRule>()

export function ruleOfStream(pages: Session): MainFrameRule | undefined {
  return streamSessions.get(pages)
}

/** A new session for one player, kept in memory only: it shares nothing with the one before. */
export function streamSession(
  rule: MainFrameRule,
  serviceAddress: () => string,
  log: (message: string) => void,
): Session {
  const pages = session.fromPartition(`tallyfin-stream-${randomUUID()}`)
  pages.setPermissionRequestHandler((_contents, permission, answer) => {
    const granted = streamPermission(permission)
    if (!granted) log(`Refused the stream's request for ${permission}`)
    answer(granted)
  })
  pages.setPermissionCheckHandler((_contents, permission) => streamPermission(permission))
  pages.setDevicePermissionHandler(() => false)
  pages.webRequest.onBeforeRequest((request, answer) => {
    const allowed = mayStreamRequest(request.url, serviceAddress())
    if (!allowed) log(`Refused a stream request to ${loggable(request.url)}`)
    answer({ cancel: !allowed })
  })
  pages.on('will-download', (event, item) => {
    event.preventDefault()
    log(`Refused a stream download of ${loggable(item.getURL())}`)
  })
  streamSessions.set(pages, rule)
  return pages
}

/** The player has gone, and everything it stored goes too. */
export async function clearStreamSession(pages: Session): Promise<void> {
  streamSessions.delete(pages)
  await Promise.allSettled([pages.clearStorageData(), pages.clearCache()])
}

export function lockStreamContents(
  contents: WebContents,
  rule: MainFrameRule,
  log: (message: string) => void,
): void {
  contents.on('will-navigate', judge)
  contents.on('will-redirect', judge)
  contents.on('will-frame-navigate', (event) => {
    if (!event.isMainFrame) judge(event)
  })
  contents.on('will-attach-webview', (event) => event.preventDefault())
  contents.setWindowOpenHandler(({ url }) => {
    log(`Refused a stream window for ${loggable(url)}`)
    return { action: 'deny' }
  })

  function judge(event: {
    url: string
    isMainFrame: boolean
    frame: WebFrameMain | null
    preventDefault(): void
  }) {
    const { url, isMainFrame, frame } = event
    if (isMainFrame ? rule(url) : mayStreamFrame(url, depthOf(frame))) return
    event.preventDefault()
    log(`Refused a stream ${isMainFrame ? 'navigation to' : 'frame on'} ${loggable(url)}`)
  }
}

/** How many frames stand between this one and the page's main frame; none for a frame that has gone. */
function depthOf(frame: WebFrameMain | null): number {
  let depth = 0
  for (let parent = frame?.parent; parent; parent = parent.parent) depth += 1
  return depth
}
