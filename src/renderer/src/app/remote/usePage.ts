import { useCallback, useMemo } from 'react'
import type { ArtworkKind } from '../../../../core/model/Artwork'
import type { RendererRegistry } from '../../../../core/renderers/RendererRegistry'
import { ArtworkPolicy } from '../../../../core/theme/ArtworkPolicy'
import { ArtworkSlot } from '../../../../core/theme/ArtworkSlot'
import { followInfo } from '../../../../core/ui/browse/followInfo'
import type { AppSnapshot } from '../../../../shared/AppSnapshot'
import { FollowingSources } from '../FollowingSources'
import { imageURL } from '../snapshot/rebuild'
import { useSnapshot, whole } from '../snapshot/useSnapshot'
import { useSystem } from '../system/systemInfo'
import { useNow } from '../system/useNow'

/** What the pages about competitions, teams and players read each time they draw. */
export interface PageReads extends ListReads {
  snapshot: AppSnapshot
  sources: FollowingSources
  now: number
  /** Of every local day and time. */
  zone: string
  locale: string
  /** The service's address. */
  base: string
  /** For long lists, which then draw only what a follow changes. */
  list: ListReads
}

/** What a list's rows read. It stays the same record for as long as the follows and the artwork do. */
export interface ListReads {
  /** Whether something is followed, by its id. */
  info: ReturnType<typeof followInfo>
  registry: RendererRegistry
  /** The kinds of artwork that may be drawn. */
  kinds: ReadonlySet<ArtworkKind>
  /** The address of an image that may be drawn. */
  artwork: (path: string | undefined, kind: ArtworkKind) => string | undefined
}

/** `seconds` is how often the clock is read. Only for views inside a `SnapshotGate`. */
export function usePage(seconds = 60): PageReads {
  const snapshot = useSnapshot(whole)
  const { timeZone, locale } = useSystem()
  const now = useNow(seconds)
  const { state, follows, settings } = snapshot
  // Many snapshots only tell of the score bar.
  const sources = useMemo(
    () => new FollowingSources({ state, follows, settings }, timeZone),
    [state, follows, settings, timeZone],
  )
  const base = snapshot.build.serverBaseURL
  const list = useListReads(sources, base)
  return useMemo(
    () => ({ ...list, list, snapshot, sources, now, zone: sources.timeZone, locale, base }),
    [list, snapshot, sources, now, locale, base],
  )
}

function useListReads({ follows, state, settings }: FollowingSources, base: string): ListReads {
  const { artworkKinds, registry } = state
  const { showArtwork } = settings
  const info = useMemo(() => followInfo(follows), [follows])
  const kinds = useMemo(() => ArtworkPolicy.kinds(artworkKinds, showArtwork), [artworkKinds, showArtwork])
  const artwork = useCallback<ListReads['artwork']>(
    (path, kind) => imageURL(base, ArtworkSlot.path(path, kind, kinds)),
    [base, kinds],
  )
  return useMemo(() => ({ info, registry, kinds, artwork }), [info, registry, kinds, artwork])
}
