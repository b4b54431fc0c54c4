import type { FollowStore } from '../follows/FollowStore'
import { EntityID } from '../model/EntityID'
import { SnapshotState } from '../snapshot/SnapshotState'
import { describe } from './failures'
import type { SyncDeps } from './SyncEngineOptions'

/**
 * The service numbers football anew with every data source, so an old id may name another club or match. When
 * the source changes, everything known by a football id goes before anybody reads the answer that told of it.
 */
export class SourceSwitch {
  constructor(
    private readonly deps: SyncDeps,
    /** Lets the refreshes forget what they know of football. */
    private readonly onSwitched: () => void,
  ) {}

  /** Tells no store's listener, which would start the tick over. */
  async switchIfNeeded(): Promise<void> {
    const { follows, settings, snapshot, state, notifier, log, purgeArtwork } = this.deps
    const generation = state.footballGeneration
    if (generation === undefined || generation === follows.state.footballGeneration) return

    // The notifier first: a request that nobody keeps track of would still fire.
    const pending = SnapshotState.dropFootball(SnapshotState.copy(snapshot.state))
    if (pending.length > 0) notifier.removePending(pending)
    snapshot.update(SnapshotState.dropFootball)
    settings.dropFootballMatches()
    // The follows last: they bear the mark that all this is done.
    follows.switchFootballGeneration(generation)
    this.onSwitched()

    state.applySnapshot(SnapshotState.copy(snapshot.state))
    const { football: _, ...catalog } = state.catalog
    state.catalog = catalog
    state.packs = state.packs.filter(({ sport }) => sport !== 'football')
    log(`Football generation ${generation}: follows switched, football state purged`)
    try {
      await purgeArtwork()
    } catch (error) {
      // Whoever asked for the answer that told of the change still gets it.
      log(`Artwork purge failed: ${describe(error)}`)
    }
  }
}

/**
 * Taken before the service is asked about matches. Should the source change meanwhile, the football rows are
 * those of other clubs under the numbers asked for, and this leaves them out.
 */
export function sourceGuard(follows: Pick<FollowStore, 'state'>) {
  const asked = follows.state.footballGeneration
  return <Row extends { readonly id: string }>(rows: readonly Row[]): readonly Row[] =>
    follows.state.footballGeneration === asked ? rows : rows.filter(({ id }) => !EntityID.isFootball(id))
}
