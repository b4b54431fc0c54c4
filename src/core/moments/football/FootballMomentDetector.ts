/*
 * Compares two copies of a football match and turns the differences into moments, and separately
 * turns newly published lineup places into moments for followed players. `detect` first gets the
 * goal news and the incident changes, then passes both with one shared maker to the incident and
 * score helpers, while the status moments come from comparing the two statuses. The ledger is
 * handed on to those helpers, and nothing is written to it here. The result is still unsettled: a
 * goal and the score update that it explains can both be in it until `MomentReconciler` has run.
 */
import { lookUp } from '../../base/lookUp'
import type { FollowedPlayer } from '../../follows/FollowedPlayer'
import { type GoalNews, GoalTrail } from '../../happenings/GoalTrail'
import { type IncidentChanges, IncidentDiff } from '../../happenings/IncidentDiff'
import type { Event, EventStatus } from '../../model/Event'
import { type PlayerStatus, type PlayerStatuses, PlayerStatusRules } from '../../model/PlayerStatus'
import type { RendererRegistry } from '../../renderers/RendererRegistry'
import { MomentIdentity } from '../MomentIdentity'
import type { MomentKind } from '../MomentKind'
import type { MomentLedger } from '../MomentLedger'
import { momentMaker } from '../momentMaker'
import type { SportsMoment } from '../SportsMoment'
import {
  calledOffKind,
  closingSteps,
  hasStarted,
  isLiveUnder,
  kindsTaken,
  statusMoment,
} from '../sports/statusMoments'
import { incidentKind, incidentMoments, isReattributed } from './footballIncidents'
import { footballCorrection, footballFinishKind, scoreUpdate, segmentKicks } from './footballScore'

/**
 * Matched letter for letter against the status detail. `LateIncident.matchMinute` reads the same
 * text as minute 90, so the two must change together.
 */
const extraTimeBreak = 'Break before extra time'

/**
 * The `Record` type makes a new `PlayerStatus` fail to compile until it has a kind here.
 */
const lineupKinds: Record<PlayerStatus, MomentKind> = {
  starting: 'player_lineup_starting',
  bench: 'player_lineup_bench',
  absent: 'player_lineup_absent',
}

/** What happened between two copies of a football match. `MomentReconciler` settles it against what was told. */
export const FootballMomentDetector = {
  detect(
    previous: Event,
    current: Event,
    registry: RendererRegistry,
    ledger: MomentLedger,
    now: number,
    goals?: GoalTrail,
  ): SportsMoment[] {
    // Copies of two different matches have no common history, so their differences would pass for
    // news. `MomentReconciler.reconcile` has the same guard.
    if (previous.id !== current.id) return []
    const { news } = GoalTrail.follow(goals, previous, current)
    const changes = withoutWithheld(IncidentDiff.diff(previous, current), news)
    const make = momentMaker(current, registry, now, current.status.clock)
    const found = [
      ...incidentMoments(previous, current, changes, news, ledger, make),
      ...segmentKicks(previous, current, changes, make),
    ]
    // Either helper may find nothing and give undefined; the filter removes that and also narrows
    // the type for the spread below.
    const ofScore = [
      scoreUpdate(previous, current, news, ledger, make),
      footballCorrection(previous, current, changes, ledger, make),
    ].filter((moment) => moment !== undefined)
    const ofStatus = FootballMomentDetector.statusKinds(previous.status, current.status).map((kind) =>
      statusMoment(kind, current, ledger, make),
    )
    // Incidents go ahead of the correction: `MomentReconciler` looks for a goal of the same tick
    // only among the moments placed before the one that takes it back.
    return [...found, ...ofScore, ...ofStatus]
  },

  kind: incidentKind,
  isReattributed,

  /** One moment for each followed player whose place in a match is new in `after`. */
  lineupMoments(
    before: PlayerStatuses,
    after: PlayerStatuses,
    events: readonly Event[],
    players: readonly FollowedPlayer[],
    registry: RendererRegistry,
    now: number,
  ): SportsMoment[] {
    // An event without an entry falls back to an empty record, so its players read as having no
    // status yet.
    const statusIn = (statuses: PlayerStatuses, event: Event, player: FollowedPlayer) =>
      lookUp(lookUp(statuses, event.id) ?? {}, player.id)
    const moments = new Map<string, SportsMoment>()
    for (const event of events) {
      const make = momentMaker(event, registry, now)
      for (const player of PlayerStatusRules.players(event, players)) {
        const status = statusIn(after, event, player)
        // Any earlier status ends it, whatever it was: from no entry to `bench` makes a moment,
        // from `bench` to `starting` makes none.
        if (!status || statusIn(before, event, player)) continue
        const kind = lineupKinds[status]
        const id = MomentIdentity.lineup(event.id, kind, player.id)
        // The id joins match, kind and player, so an event or player listed twice still gives one
        // moment, the first.
        if (moments.has(id)) continue
        const moment = make(kind, {
          id,
          side: PlayerStatusRules.side(player, event),
          actorId: player.id,
          actorName: player.name,
          involvedPlayerIds: [player.id],
          evidence: 'lineupStatus',
        })
        moments.set(id, moment)
      }
    }
    return [...moments.values()]
  },

  // Works on the change between two statuses. A step that falls between two copies is lost: from
  // 1H straight to 2H there is neither `half_time` nor `second_half`, because the latter needs HT
  // in the previous copy.
  statusKinds(previous: EventStatus, current: EventStatus): MomentKind[] {
    const labelBecomes = (label: string) => current.periodLabel === label && previous.periodLabel !== label
    // With any other detail the last argument of `closingSteps` is undefined.
    const isCalledOff = current.detail === 'Cancelled' || current.detail === 'Abandoned'
    return kindsTaken([
      [hasStarted(previous, current), 'kickoff'],
      [labelBecomes('HT'), 'half_time'],
      [previous.periodLabel === 'HT' && current.periodLabel === '2H', 'second_half'],
      [current.detail === extraTimeBreak && previous.detail !== extraTimeBreak, 'extra_time_break'],
      [isLiveUnder('ET', current) && !isLiveUnder('ET', previous), 'extra_time_start'],
      [current.phase === 'live' && labelBecomes('PEN'), 'shootout_start'],
      ...closingSteps(
        previous,
        current,
        footballFinishKind({ status: current }),
        isCalledOff ? calledOffKind(current) : undefined,
      ),
    ])
  },
}

/** Without the goals that came after the decision on them. */
function withoutWithheld(changes: IncidentChanges, { withheld }: GoalNews): IncidentChanges {
  // When a goal and its cancellation arrive together, the goal has to stay, or the reconciler
  // would find no moment for the cancellation to take back.
  const isDecided = changes.fresh.some(({ subtype }) => subtype === 'goalCancelled')
  if (isDecided) return changes
  // Looked up by the incident object, not by its id, so the news and the changes must come from
  // the same `current`.
  return { ...changes, fresh: changes.fresh.filter((incident) => !withheld.has(incident)) }
}
