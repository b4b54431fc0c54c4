/*
 * Holds what sports played in periods share: the moments of status, lead, correction and plays,
 * and the texts shown with them. The functions that tell moments work from two copies of a match
 * and build through a maker bound to the current one; leadChange and correction only supply that
 * maker to their namesakes in scoreMoments. playMoments adds up the score from the plays, so it
 * relies on a complete list in playing order and on ids that stay the same from copy to copy. The
 * ledger is passed through and not kept.
 */
import { parseDouble } from '../../base/numbers'
import { endedPeriod } from '../../happenings/endedPeriod'
import { suffix, trimWhitespace } from '../../happenings/momentValues'
import type { Event, EventStatus } from '../../model/Event'
import { type Incident, otherSide } from '../../model/Incident'
import type { Segment } from '../../model/Segment'
import { SportStyle } from '../../model/SportStyle'
import { PeriodSportRenderer } from '../../renderers/PeriodSportRenderer'
import type { RendererRegistry } from '../../renderers/RendererRegistry'
import { MomentIdentity } from '../MomentIdentity'
import type { MomentKind } from '../MomentKind'
import type { MomentLedger } from '../MomentLedger'
import { type MomentMaker, momentMaker } from '../momentMaker'
import type { SportsMoment } from '../SportsMoment'
import { correction, leadChange } from './scoreMoments'
import {
  calledOffKind,
  closingSteps,
  hasStarted,
  isLiveUnder,
  kindsTaken,
  statusMoment,
} from './statusMoments'

/** The kind of a play, told from the play and the others of its match; none for one that is no moment. */
export type PlayRule = (play: Incident, plays: readonly Incident[]) => MomentKind | undefined

/** What basketball, American football and ice hockey share. */
export const PeriodSportMoments = {
  maxPlaysPerTick: 6,

  /** The end of a period of `intermissionLabels` is an intermission. */
  statusMoments(
    previous: Event,
    current: Event,
    start: MomentKind,
    intermissionLabels: ReadonlySet<string>,
    registry: RendererRegistry,
    ledger: MomentLedger,
    now: number,
  ): SportsMoment[] {
    const before = previous.status
    const after = current.status
    const make = makerOf(current, registry, now)
    const told = (kind: MomentKind) => statusMoment(kind, current, ledger, make)
    // Asked only during a break. When no ended period is found, the break itself tells nothing.
    const ended = after.phase === 'break' ? endedPeriod(previous, current) : undefined
    // The list follows the course of a match: start, end of a period, overtime or shoot-out,
    // close. A tick that spans several of them keeps them in that order.
    return [
      ...kindsTaken([[hasStarted(before, after), start]]).map(told),
      ...(ended === undefined ? [] : [periodEnd(ended, intermissionLabels, current, ledger, make)]),
      ...kindsTaken([
        [isInOvertime(after) && !isInOvertime(before), 'overtime_start'],
        [isLiveUnder('SO', after) && !isLiveUnder('SO', before), 'shootout_start'],
        ...closingSteps(before, after, detailFinishKind(after.detail), calledOffKind(after)),
      ]).map(told),
    ]
  },

  // Inside the arrow function the name means the imported leadChange, not this property, so the
  // call doesn't recurse.
  leadChange: (
    previous: Event,
    current: Event,
    registry: RendererRegistry,
    ledger: MomentLedger,
    now: number,
  ): SportsMoment | undefined => leadChange(previous, current, ledger, makerOf(current, registry, now)),

  // correction asks finishKind about the previous copy, to find the final that told the old
  // result. A sport with other finish details can pass its own rule.
  correction: (
    previous: Event,
    current: Event,
    registry: RendererRegistry,
    ledger: MomentLedger,
    now: number,
    finishKind: (event: Event) => MomentKind = ({ status }) => detailFinishKind(status.detail),
  ): SportsMoment | undefined =>
    correction(previous, current, ledger, makerOf(current, registry, now), finishKind),

  /** The newest of the plays that the previous copy didn't list, each with the score that the plays add up to. */
  playMoments(
    previous: Event,
    current: Event,
    kind: PlayRule,
    registry: RendererRegistry,
    now: number,
  ): SportsMoment[] {
    // Plays are known by id alone: one whose text or points change under the same id is not told
    // again.
    const seen = new Set(previous.incidents.map(({ id }) => id))
    const running = { home: 0, away: 0 }
    const fresh: { play: Incident; playKind: MomentKind; scoreAfter: typeof running }[] = []
    for (const play of current.incidents) {
      // Plays already seen must be added too, since the score after a new play rests on them. With
      // seen plays of 7 and 3 for home and a new one of 7 for away, the new play is told at 10-7.
      if (play.type === 'score') running[play.side] += play.points ?? 0
      const playKind = seen.has(play.id) ? undefined : kind(play, current.incidents)
      // The score is copied because running goes on changing; a shared object would show the last
      // total on every play.
      if (playKind) fresh.push({ play, playKind, scoreAfter: { ...running } })
    }
    // No status text is given to this maker, as each play brings a minute text of its own.
    const make = momentMaker(current, registry, now)
    // Plays cut off here are not made up for later: once this copy is the previous one, their ids
    // count as seen.
    return suffix(fresh, PeriodSportMoments.maxPlaysPerTick).map(({ play, playKind, scoreAfter }) =>
      make(playKind, {
        id: MomentIdentity.incident(current.id, playKind, play.id),
        side: play.side,
        beneficiarySide: play.type === 'turnover' ? otherSide(play.side) : play.side,
        incidentId: play.id,
        scoreAfter,
        shownScore: scoreAfter,
        evidence: 'explicitIncident',
        minuteText: PeriodSportMoments.playMinuteText(play, current.segments),
        detailText: play.detail,
      }),
    )
  },

  /** "Q3 7:42" */
  playMinuteText(play: Incident, segments: readonly Segment[] = []): string | undefined {
    const label = PeriodSportRenderer.playLabel(play, segments)
    const clock = trimWhitespace(play.clock ?? '')
    // A clock without a label is dropped, while a label stands without a clock.
    return label && clock ? `${label} ${clock}` : label
  },

  /** Whether the feed of the match sends plays. */
  hasPlays: ({ id }: Event): boolean => id.startsWith('nb:') || id.startsWith('af:'),

  /** "11:48" is 708, "27.6" itself. */
  clockSeconds(clockText: string | undefined): number | undefined {
    const [first = '', second, ...more] = trimWhitespace(clockText ?? '').split(':')
    if (second === undefined) return parseDouble(first)
    const seconds = parseDouble(second)
    // One colon at most, with bare digits before it: "1:02:03" and ":30" give undefined. The
    // seconds may have a fraction, so "1:05.5" is 65.5, and they are not held below 60.
    if (more.length > 0 || seconds === undefined || !/^\d+$/.test(first)) return undefined
    return Number(first) * 60 + seconds
  },

  /** The minute text of everything but plays. */
  statusText({ sport, status }: Event): string | undefined {
    if (status.phase === 'live') return PeriodSportRenderer.liveText(status, SportStyle.of(sport))
    // Before the start and after the end there is no text.
    return status.phase === 'break' ? PeriodSportRenderer.breakText(status) : undefined
  },
}

function makerOf(current: Event, registry: RendererRegistry, now: number): MomentMaker {
  return momentMaker(current, registry, now, PeriodSportMoments.statusText(current))
}

function periodEnd(
  label: string,
  intermissionLabels: ReadonlySet<string>,
  current: Event,
  ledger: MomentLedger,
  make: MomentMaker,
): SportsMoment {
  const endsHalf = label === 'Q2' || label === '1H'
  // The set is asked first, so a label in it is an intermission whatever else it ends. With an
  // empty set "Q2" gives half_time and "Q1" gives period_end.
  const kind = intermissionLabels.has(label) ? 'intermission' : endsHalf ? 'half_time' : 'period_end'
  // The label belongs in the id because one match can have several moments of a kind: the ends of
  // "Q1" and "Q3" must not share one.
  const id = MomentIdentity.period(current.id, kind, label)
  return statusMoment(kind, current, ledger, make, { id, detailText: label })
}

function isInOvertime({ phase, periodLabel = '' }: EventStatus): boolean {
  // Fits "OT" as well as "2OT", so going straight from one to the other while live is no second
  // start of overtime.
  return phase === 'live' && /^[0-9]*OT$/.test(periodLabel)
}

/**
 * Any detail other than the three named here, and a missing one, gives a plain final.
 */
function detailFinishKind(detail: string | undefined): MomentKind {
  if (detail === 'OT') return 'final_overtime'
  if (detail === 'SO') return 'final_shootout'
  return detail === 'Awarded' ? 'awarded_result' : 'final'
}
