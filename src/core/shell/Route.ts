import type { PackPreview } from '../packs/PackPreview'

export type TabRoute = { kind: 'following' } | { kind: 'competitions' } | { kind: 'browse' }

/** Where the main window shows. */
export type Route =
  | TabRoute
  /** Without a season or stage: the current season and its latest stage. */
  | { kind: 'competition'; id: string; seasonId?: string; stageId?: string }
  | { kind: 'team'; id: string }
  | { kind: 'player'; id: string }
  | { kind: 'event'; id: string }
  | { kind: 'settings' }
  /** What adding a pack would do, for the person to review. */
  | { kind: 'followPack'; preview: PackPreview }

export const Route = {
  isTab(route: Route): route is TabRoute {
    return route.kind === 'following' || route.kind === 'competitions' || route.kind === 'browse'
  },

  /** Equal exactly when the routes are. */
  key(route: Route): string {
    switch (route.kind) {
      case 'competition':
        return JSON.stringify([route.kind, route.id, route.seasonId ?? null, route.stageId ?? null])
      case 'team':
      case 'player':
      case 'event':
        return JSON.stringify([route.kind, route.id])
      case 'followPack':
        return JSON.stringify([route.kind, route.preview])
      default:
        return route.kind
    }
  },

  equals(a: Route, b: Route): boolean {
    return Route.key(a) === Route.key(b)
  },
}
