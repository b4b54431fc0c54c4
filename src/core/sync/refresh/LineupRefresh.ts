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
import type { Refresh, RefreshRun } from './Refresh'

/** Reads the line-ups of followed players' football matches, which come out shortly before kick-off. */
export class LineupRefresh implements Refresh {
  /** Seconds before the start. */
  static readonly window = 2700
  /** Seconds after it; from then on, a match in play is read once. */
  static readonly afterKickoff = 900
  static readonly maxLookups = 10

  private lastRun?: number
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
    const without = new Set(competitions.filter((each) => !each.capabilities.lineups).map(({ id }) => id))
    const isTime = ({ id, startTime, status }: Event) => {
      const ahead = secondsBetween(startTime, now)
      const isNear = ahead <= LineupRefresh.window && ahead > -LineupRefresh.afterKickoff
      return isNear || (Phase.isInPlay(status.phase) && !readInPlay.has(id))
    }
    const isUnknown = (match: Event) =>
      PlayerStatusRules.players(match, players).some(
        (player) => !lookUp(lookUp(statuses, match.id) ?? {}, player.id),
      )
    return copies
      .filter(({ sport, competitionId }) => sport === 'football' && !without.has(competitionId))
      .filter(({ status: { phase } }) => phase !== 'postponed' && phase !== 'cancelled')
      .filter((match) => isTime(match) && isUnknown(match))
      .sort(byStart)
  }

  forgetFootball(): void {
    this.readInPlay = new Set([...this.readInPlay].filter((id) => !EntityID.isFootball(id)))
  }

  async runIfDue(run: RefreshRun): Promise<void> {
    const hasPlayers = this.parts.follows.active.players.length > 0
    if (hasPlayers && Cadence.needsLineupRefresh(this.lastRun, run.now)) await this.refreshLineups(run)
  }

  private async refreshLineups({ task, now }: RefreshRun): Promise<void> {
    const { service, matches, follows, snapshot, state, log } = this.parts
    const { players } = follows.active
    const { playerStatus } = snapshot.state
    const competitions = state.catalog.football ?? []
    const due = LineupRefresh.due(matches.all, players, playerStatus, this.readInPlay, competitions, now)
    const ofSameSource = sourceGuard(follows)
    const read: Event[] = []
    const inPlay: string[] = []
    for (const stored of due.slice(0, LineupRefresh.maxLookups)) {
      const copy = await service.read(
        task,
        (client) => client.event(stored.id),
        (error) => log(`Lineup read ${stored.id} skipped: ${describe(error)}`),
      )
      if (!copy) continue
      read.push(copy)
      if ([stored, copy].some(({ status }) => Phase.isInPlay(status.phase))) inPlay.push(stored.id)
    }
    this.lastRun = now
    const fresh = ofSameSource(read)
    if (fresh.length === 0) return
    this.apply(fresh, now)
    for (const id of inPlay) this.readInPlay.add(id)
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
