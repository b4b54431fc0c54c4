/*
 * Finds out whether followed players are in the line-up, and turns the answers into statuses,
 * alerts and moments. The static choice of due matches is narrowed by the reading times, and what
 * remains is read one by one. Each accepted answer is worked into a copy of the snapshot, which
 * then replaces the current one before the shared state and the coordinator hear of it. The set of
 * matches read in play links the runs: it ends the reading of a match once the time around its
 * start is over.
 */
import { AlertComposer } from '../../alerts/AlertComposer'
import { AlertContext } from '../../alerts/AlertContext'
import { LineupAlerts } from '../../alerts/LineupAlerts'
import { byStart } from '../../base/byStart'
import { secondsBetween } from '../../base/instants'
import { lookUp } from '../../base/lookUp'
import type { FollowedPlayer } from '../../follows/FollowedPlayer'
import type { CompetitionSummary } from '../../model/CompetitionSummary'
import { EntityID } from '../../model/EntityID'
import { type Event, Phase } from '../../model/Event'
import { type PlayerStatuses, PlayerStatusRules } from '../../model/PlayerStatus'
import { FootballMomentDetector } from '../../moments/football/FootballMomentDetector'
import { MomentLedger } from '../../moments/MomentLedger'
import { SnapshotState } from '../../snapshot/SnapshotState'
import { Cadence } from '../Cadence'
import { describe } from '../failures'
import { sourceGuard } from '../SourceSwitch'
import type { SyncParts } from '../SyncParts'
import { matchSound } from '../tick/matchSound'
import { eligibility } from '../tick/momentRules'
import { Readings } from './Readings'
import type { Refresh } from './Refresh'
import type { RefreshRun } from './RefreshRun'

/** Reads the line-ups of followed players' football matches, which come out shortly before kick-off. */
export class LineupRefresh implements Refresh {
  /** Seconds before the start. */
  static readonly window = 2700
  /** Seconds after it; from then on, a match in play is read once. */
  static readonly afterKickoff = 900
  /**
   * For one run. With 14 unread matches the ten earliest are read, and the other four stay due
   * because no reading is noted for them.
   */
  static readonly maxLookups = 10

  private readonly readings = new Readings(Cadence.lineupRefresh)
  private readInPlay = new Set<string>()

  constructor(private readonly parts: SyncParts) {}

  /** The matches to read, the earliest first. */
  static due(
    copies: readonly Event[],
    players: readonly FollowedPlayer[],
    statuses: PlayerStatuses,
    readInPlay: ReadonlySet<string>,
    competitions: readonly CompetitionSummary[],
    now: number,
  ): Event[] {
    // Only a competition that the catalogue lists without line-ups is left out. One that the
    // catalogue doesn't have, as before its first read, still has its matches read.
    const without = new Set(competitions.filter((each) => !each.capabilities.lineups).map(({ id }) => id))
    const isTime = ({ id, startTime, status }: Event) => {
      // Positive before the start, negative after it: 2700 is still near and 2701 is not, while
      // -899 is near and -900 no longer.
      const ahead = secondsBetween(startTime, now)
      const isNear = ahead <= LineupRefresh.window && ahead > -LineupRefresh.afterKickoff
      return isNear || (Phase.isInPlay(status.phase) && !readInPlay.has(id))
    }
    // One followed player without a status is enough. A match with none of the followed players
    // gives false, and so does one where all have theirs.
    const isUnknown = (match: Event) =>
      PlayerStatusRules.players(match, players).some(
        (player) => !lookUp(lookUp(statuses, match.id) ?? {}, player.id),
      )
    return copies
      .filter(({ sport, competitionId }) => sport === 'football' && !without.has(competitionId))
      .filter(({ status }) => !Phase.isCalledOff(status.phase))
      .filter((match) => isTime(match) && isUnknown(match))
      .sort(byStart)
  }

  /**
   * Football matches in play may then be read once more; other ids stay.
   */
  forgetFootball(): void {
    this.readInPlay = new Set([...this.readInPlay].filter((id) => !EntityID.isFootball(id)))
  }

  async runIfDue(run: RefreshRun): Promise<void> {
    const { matches, follows, snapshot, state } = this.parts
    const { players } = follows.active
    if (players.length === 0) return
    const { playerStatus } = snapshot.state
    const competitions = state.catalog.football ?? []
    const { now } = run
    const due = LineupRefresh.due(matches.all, players, playerStatus, this.readInPlay, competitions, now)
    const known = new Set(due.map(({ id }) => id))
    // A match that is no longer due loses its reading, so it is read at once should it become due
    // again, and old matches don't pile up.
    this.readings.forget((id) => !known.has(id))
    const unread = due.filter(({ id }) => this.readings.isDue(id, run))
    for (const match of unread.slice(0, LineupRefresh.maxLookups)) await this.readLineup(match, run)
  }

  private async readLineup(stored: Event, run: RefreshRun): Promise<void> {
    const { follows, log } = this.parts
    // Made before the request, since the read itself may switch the football source before the
    // copy arrives.
    const ofSameSource = sourceGuard(follows)
    const copy = await this.readings.read(
      stored.id,
      run,
      (client) => client.event(stored.id),
      (error) => {
        // Returning false keeps the failure out of the readings, so this match waits the full
        // line-up period and not the shorter retry delay.
        log(`Lineup read ${stored.id} skipped: ${describe(error)}`)
        return false
      },
      stored.sport,
    )
    const fresh = ofSameSource(copy ? [copy] : [])
    if (fresh.length === 0) return
    this.apply(fresh, run.now)
    // Reached only with an accepted copy, so a failed read doesn't use up the one read in play.
    // The stored copy counts too, in case the two differ in phase.
    if ([stored, ...fresh].some(({ status }) => Phase.isInPlay(status.phase))) this.readInPlay.add(stored.id)
  }

  private apply(fresh: readonly Event[], now: number): void {
    const { matches, follows, snapshot, state, notifier, coordinator } = this.parts
    const settings = this.parts.settings.effective
    const before = snapshot.state
    const context = AlertContext.make({
      follows: follows.active,
      settings,
      now,
      lastTickAt: before.lastLiveTickAt,
      playerStatus: before.playerStatus,
      allFollows: follows.state,
    })
    // The old snapshot stays as it was, because the moments come from comparing its statuses with
    // the new ones. Nothing from here to the replacement awaits, so no other task can change the
    // snapshot in between.
    const next = SnapshotState.copy(before)
    matches.mergeInto(next, fresh)
    const { statuses, candidates } = LineupAlerts.evaluate(fresh, context, next.playerStatus, next.delivered)
    next.playerStatus = statuses

    const accepted = FootballMomentDetector.lineupMoments(
      before.playerStatus,
      statuses,
      fresh,
      follows.active.players,
      state.registry,
      now,
    ).flatMap((moment) => {
      // A moment is dropped if its match isn't among the fresh copies or the ledger turns it down.
      // The ledger is that of the copy, so it is stored with it.
      const match = fresh.find(({ id }) => id === moment.eventId)
      if (!match || !MomentLedger.accept(next.moments, moment)) return []
      return [{ moment, reasons: eligibility(moment, match, follows, statuses, settings) }]
    })

    const { registry } = state
    const sound = matchSound(this.parts, settings)
    for (const candidate of candidates) {
      notifier.deliver(
        AlertComposer.compose(candidate, registry, settings.timeSensitive, sound(candidate.event)),
      )
    }
    snapshot.replace(next, now)
    matches.refreshFollowedMatches()
    state.playerStatus = statuses
    if (accepted.length > 0) coordinator?.accept(accepted, this.parts.now())
  }
}
