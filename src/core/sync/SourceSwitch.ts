import { isPast } from '../base/instants'
import type { FollowedTeam } from '../follows/FollowedTeam'
import type { FollowStore } from '../follows/FollowStore'
import { EntityID } from '../model/EntityID'
import type { Envelope } from '../networking/Envelope'
import { AliasMatch } from '../nicknames/AliasMatch'
import { curatedClub, type RenumberedClubs, renumberedClubs } from '../nicknames/curatedClubs'
import { SnapshotState } from '../snapshot/SnapshotState'
import { CuratedTeams } from '../theme/CuratedTeams'
import { describe } from './failures'
import type { SyncDeps } from './SyncEngineOptions'

/** Seconds after which a second answer confirms the first that told of other numbers. */
const confirmation = 60

/** Seconds for which clubs wait to be named by a nickname table that can't be read. */
const patience = 900

/**
 * The service numbers football anew with every data source, so an old id may name another club or match. When
 * the source changes, everything known by a football id goes before anybody reads the answer that told of it.
 * A single answer may be wrong, and what goes doesn't come back: a second one has to agree.
 */
export class SourceSwitch {
  private claim?: { readonly generation: number; readonly since: number }

  constructor(
    private readonly deps: SyncDeps,
    /** Lets the refreshes forget what they know of football. */
    private readonly onSwitched: () => void,
  ) {}

  /** Whether the last answers told of other numbers, and nobody has confirmed them yet. */
  get isInDoubt(): boolean {
    return this.claim !== undefined
  }

  /**
   * Takes note of whose football numbers an answer has, and switches to them once they are sure. Unless clubs are
   * followed on, no store's listener is told: that would start the tick over.
   */
  async switchFootballGenerationIfNeeded({
    generation,
  }: Pick<Envelope<unknown>, 'generation'>): Promise<void> {
    const { follows, now } = this.deps
    const named = generation?.football
    if (named === undefined) return
    if (named === follows.state.footballGeneration) {
      this.claim = undefined
      return
    }
    const claim = this.claim?.generation === named ? this.claim : { generation: named, since: now() }
    this.claim = claim
    const hasStoodFor = (seconds: number) => isPast(claim.since, seconds, now())
    if (!hasStoodFor(confirmation) && this.holdsFootball) return
    const clubs = this.clubsToName(named)
    const isRead = clubs.length === 0 || (await this.readNicknames())
    const lacksNames = this.renumbered(named).size < clubs.length
    if (!isRead && lacksNames && !hasStoodFor(patience)) return
    // Another answer may have settled it meanwhile.
    if (this.claim === claim) await this.switchTo(named)
  }

  /** The followed clubs that the nickname table may name under that source. */
  private clubsToName(generation: number): readonly FollowedTeam[] {
    const { follows, aliasStore } = this.deps
    const isTold =
      aliasStore !== undefined &&
      follows.state.footballGeneration === CuratedTeams.footballGeneration &&
      generation === AliasMatch.footballGeneration
    return isTold ? follows.teams.filter(({ id }) => curatedClub(id)) : []
  }

  private renumbered(generation: number): RenumberedClubs {
    const { aliasStore } = this.deps
    return aliasStore ? renumberedClubs(this.clubsToName(generation), aliasStore.table) : new Map()
  }

  private async readNicknames(): Promise<boolean> {
    const { aliasStore, client, log } = this.deps
    try {
      aliasStore?.apply((await client.aliases()).data)
      return true
    } catch (error) {
      log(`The nickname table could not be read anew: ${describe(error)}`)
      return false
    }
  }

  private get holdsFootball(): boolean {
    const { follows, settings, snapshot, aliasStore } = this.deps
    const { teams, competitions, players, events, moments } = follows.state
    const { baseline, catchUpCopies } = snapshot.state
    const { pinnedEventIds, armedAlarms } = settings.settings
    // While the shipped table stands, nobody has heard of the service: its clubs were picked without it.
    const isFirstRun = aliasStore?.table.version === ''
    const served = isFirstRun ? teams.filter(({ id }) => !curatedClub(id)) : teams
    return [
      ...[...served, ...competitions, ...players, ...events].map(({ id }) => id),
      ...moments.flatMap(({ scope, eventIds }) => [scope, ...eventIds]),
      ...[baseline, catchUpCopies, armedAlarms].flatMap((byId) => Object.keys(byId)),
      ...pinnedEventIds,
    ].some(EntityID.isFootball)
  }

  private async switchTo(generation: number): Promise<void> {
    const { follows, settings, snapshot, state, notifier, log, purgeArtwork } = this.deps
    const clubs = this.renumbered(generation)
    // The notifier first: a request that nobody keeps track of would still fire.
    const pending = SnapshotState.dropFootball(SnapshotState.copy(snapshot.state))
    if (pending.length > 0) notifier.removePending(pending)
    snapshot.update(SnapshotState.dropFootball)
    settings.dropFootballMatches(clubs)
    state.applySnapshot(SnapshotState.copy(snapshot.state))
    // An old match could otherwise be taken for one of a club that is followed on.
    state.liveEvents = state.liveEvents.filter(({ id }) => !EntityID.isFootball(id))
    const { football: _, ...catalog } = state.catalog
    state.catalog = catalog
    state.packs = state.packs.filter(({ sport }) => sport !== 'football')
    // The follows last: they bear the mark that all this is done.
    follows.switchFootballGeneration(generation, clubs)
    this.claim = undefined
    this.onSwitched()
    log(`Football generation ${generation}: follows switched, football state purged`)
    try {
      await purgeArtwork()
    } catch (error) {
      // Whoever asked for the answer that told of the change still gets it.
      log(`Artwork purge failed: ${describe(error)}`)
    }
  }
}

type Follows = Pick<FollowStore, 'state'>

/**
 * Taken before the service is asked about matches. Should the source change meanwhile, the football rows are
 * those of other clubs under the numbers asked for, and this leaves them out.
 */
export function sourceGuard(follows: Follows) {
  const asked = follows.state.footballGeneration
  return <Row extends { readonly id: string }>(rows: readonly Row[]): readonly Row[] =>
    follows.state.footballGeneration === asked ? rows : rows.filter(({ id }) => !EntityID.isFootball(id))
}

/** Whether an answer has other football numbers than the follows: nobody may use what it says of football. */
export function isForeign({ generation }: Pick<Envelope<unknown>, 'generation'>, follows: Follows): boolean {
  return generation?.football !== undefined && generation.football !== follows.state.footballGeneration
}
