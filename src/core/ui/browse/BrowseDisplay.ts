import type { SearchScope } from '../../nicknames/SearchScope'

/** What stands under Browse's sports. */
export type BrowseDisplay =
  'playersHint' | 'noMatch' | 'catalog' | 'error' | 'loading' | 'playerResults' | 'serverResults'

interface Found {
  /** What the service is asked, once enough is typed. */
  remoteText: string | undefined
  scope: SearchScope
  hasNicknameHits: boolean
  /** Why the competitions are missing. */
  catalogError: string | undefined
  /** Of the sport's competitions and sections; absent while the competitions haven't loaded. */
  layout: { isEmpty: boolean } | undefined
}

export const BrowseDisplay = {
  of({ remoteText, scope, hasNicknameHits, catalogError, layout }: Found): BrowseDisplay {
    if (remoteText !== undefined) return scope === 'players' ? 'playerResults' : 'serverResults'
    if (scope === 'players') return 'playersHint'
    if (hasNicknameHits) return 'catalog'
    if (!layout) return catalogError === undefined ? 'loading' : 'error'
    return layout.isEmpty ? 'noMatch' : 'catalog'
  },
}
