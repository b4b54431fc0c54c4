/*
 * Compares two snapshots of one cricket match and lists what has changed between them. The maker
 * is bound once to the current event, and each helper then looks at both snapshots for its own
 * sort of moment. Wickets, hundreds and most ends of innings are read from the innings texts, with
 * ids built from side and innings; starts, delays and finishes come from the status and pass
 * through the ledger. The order in which detect spreads the helpers is the order of the returned
 * moments.
 */
import { cricketBreak } from '../../alerts/cricketBreak'
import { statedWinner, suffix, trimWhitespace } from '../../happenings/momentValues'
import { type Event, Phase } from '../../model/Event'
import { type Incident, otherSide, type Side, sides } from '../../model/Incident'
import { CricketScore } from '../../renderers/CricketScore'
import type { RendererRegistry } from '../../renderers/RendererRegistry'
import { MomentIdentity } from '../MomentIdentity'
import type { MomentKind } from '../MomentKind'
import type { MomentLedger } from '../MomentLedger'
import { type MomentMaker, momentMaker } from '../momentMaker'
import type { SportsMoment } from '../SportsMoment'
import { closed, inningsNumbers, inningsText, latestInnings, runs, wickets } from './inningsText'
import { correction } from './scoreMoments'
import { calledOffKind, entersPhase, hasStarted, kindsTaken, statusMoment } from './statusMoments'

/**
 * Applied twice: to each side's innings, and then to all the wickets of the tick together.
 */
const maxWicketsPerTick = 3

/** Reads a match from the texts of its innings, the wickets that the feed names and the words of the status. */
export const CricketMomentDetector = {
  maxWicketsPerTick,

  detect(
    previous: Event,
    current: Event,
    registry: RendererRegistry,
    ledger: MomentLedger,
    now: number,
  ): SportsMoment[] {
    if (previous.id !== current.id) return []
    const before = previous.status
    const after = current.status
    const make = momentMaker(current, registry, now)
    // Only a result carries the words of the report; the other kinds get no extra fields.
    const told = (kind: MomentKind) =>
      statusMoment(
        kind,
        current,
        ledger,
        make,
        kind === 'result' ? { detailText: report(current) } : undefined,
      )
    const isDelayed = ({ phase, periodLabel }: Event['status']) =>
      phase === 'break' && periodLabel === 'Delayed'
    // The start comes first and the finish after the wickets and hundreds of the same tick, so a
    // last wicket is listed before the result that it brings.
    return [
      ...kindsTaken([[hasStarted(before, after), 'first_ball']]).map(told),
      ...wicketMoments(previous, current, make),
      ...milestoneMoments(previous, current, make),
      ...inningsEndMoments(previous, current, make),
      ...stumps(previous, current, ledger, make),
      ...kindsTaken([
        [before.phase === 'live' && isDelayed(after), 'interrupted'],
        [isDelayed(before) && after.phase === 'live', 'resumed'],
        [entersPhase('finished', before, after), CricketMomentDetector.finishKind(current)],
        [entersPhase('postponed', before, after), 'postponed'],
        [entersPhase('cancelled', before, after), calledOffKind(after)],
      ]).map(told),
      ...corrections(previous, current, ledger, make),
    ]
  },

  wickets,
  runs,

  // The order of the checks matters: 'No result' wins over any winner, and a stated winner wins
  // over 'Match tied', as after a super over. Words that match nothing fall back to 'result'.
  finishKind(event: Event): MomentKind {
    const words = report(event) ?? ''
    if (words.toLowerCase() === 'no result') return 'abandoned'
    if (statedWinner(event)) return 'result'
    // The lookahead replaces \b, which knows only ASCII letters and would accept 'tiedé'. A space,
    // a bracket, a full stop or the end of the text may follow.
    if (/^match tied(?![\p{L}\p{M}\p{N}_])/iu.test(words)) return 'tie'
    const isDrawn = /^match drawn(?![\p{L}\p{M}\p{N}_])/iu.test(words)
    return isDrawn || event.winnerSide === 'draw' ? 'draw' : 'result'
  },
}

function report({ status }: Event): string | undefined {
  return trimWhitespace(status.detail ?? '') || undefined
}

/** Told by its place in the innings, a wicket has the same id before and after the feed names the batter. */
function wicketMoments(previous: Event, current: Event, make: MomentMaker): SportsMoment[] {
  // A scheduled match counts as before, so wickets that are already down in the first live
  // snapshot are told. Below, a finished one counts as now, so the wicket that ends the match
  // isn't lost.
  const isBefore = previous.status.phase === 'scheduled' || Phase.isInPlay(previous.status.phase)
  const isNow = Phase.isInPlay(current.status.phase) || current.status.phase === 'finished'
  if (!isBefore || !isNow) return []
  const fallen = inningsNumbers(current).flatMap((innings) =>
    sides.flatMap((side) => {
      const count = wickets(inningsText(current, innings, side)) ?? 0
      const counted = wickets(inningsText(previous, innings, side)) ?? 0
      // From 0 to 5 wickets this gives 2, so places 2, 3 and 4 are told. If the count falls from 5
      // to 4 it stays at 5, and the length below is held at 0.
      const first = Math.max(counted, count - maxWicketsPerTick)
      return Array.from({ length: Math.max(0, count - first) }, (_, i) => ({
        side,
        innings,
        order: first + i,
      }))
    }),
  )
  return suffix(fallen, maxWicketsPerTick).map(({ side, innings, order }) => {
    // The place counts from 0 within one side and innings, so the incidents have to be listed in
    // the order in which the wickets fell. When the feed has named fewer, this is undefined and
    // the key stands in for the incident's id.
    const incident = current.incidents.filter(
      ({ type, side: loser, period }) => type === 'wicket' && loser === side && period === innings,
    )[order]
    const key = `${current.id}|wicket|${side}|${innings}|${order}`
    return make('wicket', {
      id: MomentIdentity.incident(current.id, 'wicket', key),
      side,
      beneficiarySide: otherSide(side),
      incidentId: incident?.id ?? key,
      actorName: incident?.player,
      evidence: incident ? 'explicitIncident' : 'snapshotDelta',
      minuteText: (incident && overs(incident)) || current.status.clock || undefined,
      detailText: incident?.detail,
    })
  })
}

/**
 * Turns '5.5' into '5.5 ov' and leaves a text that already ends in 'ov'. A blank clock gives
 * undefined, so that the caller can fall back on the clock of the match.
 */
function overs({ clock }: Incident): string | undefined {
  const text = trimWhitespace(clock ?? '')
  return text === '' || text.endsWith('ov') ? text || undefined : `${text} ov`
}

/** Each hundred that a side passes; of several in one tick the highest. */
function milestoneMoments(previous: Event, current: Event, make: MomentMaker): SportsMoment[] {
  if (![previous, current].every(({ status }) => Phase.isInPlay(status.phase))) return []
  return sides.flatMap((side) => {
    const innings = latestInnings(current, side)
    if (innings === undefined) return []
    // From 180 to 320 runs this goes from 1 to 3, and only 300 is told. A missing or unreadable
    // text counts as 0 runs.
    const hundreds = (match: Event) => Math.floor((runs(inningsText(match, innings, side)) ?? 0) / 100)
    const reached = hundreds(current)
    if (reached <= hundreds(previous)) return []
    const detailText = String(reached * 100)
    return make('runs_milestone', {
      id: MomentIdentity.period(current.id, 'runs_milestone', `${side}/${innings}/${detailText}`),
      side,
      beneficiarySide: side,
      evidence: 'snapshotDelta',
      detailText,
    })
  })
}

/** Ends that the texts show, and the end of the innings in play when a break or a new innings follows it. */
function inningsEndMoments(previous: Event, current: Event, make: MomentMaker): SportsMoment[] {
  if (previous.status.phase === 'finished' || current.status.phase === 'finished') return []
  const ended = new Map<string, SportsMoment>()
  const end = (side: Side, innings: number, evidence: SportsMoment['evidence']) => {
    const id = MomentIdentity.period(current.id, 'innings_end', `${side}/${innings}`)
    // The first call for an innings wins, so one that is closed by its text and also followed by a
    // break is told once, with the evidence of the text.
    if (!ended.has(id)) ended.set(id, make('innings_end', { id, side, evidence }))
  }
  const numbers = inningsNumbers(current)
  for (const innings of numbers) {
    for (const side of sides) {
      const isClosed = closed(inningsText(current, innings, side))
      if (isClosed && !closed(inningsText(previous, innings, side))) end(side, innings, 'snapshotDelta')
    }
  }

  // Taken from the previous snapshot, because in the current one the other side may already be
  // batting.
  const batting = previous.status.phase === 'live' ? CricketScore.battingSide(previous) : undefined
  const innings = batting && latestInnings(previous, batting)
  if (batting && innings !== undefined) {
    const isBreak = current.status.phase === 'break' && current.status.periodLabel === 'Innings break'
    // Going from '150/6' to '150/6 v 0/0' brings a first text for the away side, which ends the
    // home innings without any break.
    const hasNewText = numbers.some((number) =>
      sides.some((side) => inningsText(current, number, side) && !inningsText(previous, number, side)),
    )
    if (isBreak) end(batting, innings, 'explicitStatus')
    else if (hasNewText) end(batting, innings, 'snapshotDelta')
  }
  return [...ended.values()]
}

function stumps(previous: Event, current: Event, ledger: MomentLedger, make: MomentMaker): SportsMoment[] {
  // The key of the pause goes into the id, as in 'Stumps|Day 2|2', so the stumps of another day
  // get an id of their own.
  const pause = cricketBreak(previous, current)
  if (pause?.word !== 'Stumps') return []
  const id = MomentIdentity.period(current.id, 'stumps', pause.key)
  return [statusMoment('stumps', current, ledger, make, { id })]
}

function corrections(
  previous: Event,
  current: Event,
  ledger: MomentLedger,
  make: MomentMaker,
): SportsMoment[] {
  // Both snapshots have to be in play or both finished. The tick that ends a match therefore gives
  // its result and no correction.
  const isInPlay = [previous, current].every(({ status }) => Phase.isInPlay(status.phase))
  const isOver = [previous, current].every(({ status }) => status.phase === 'finished')
  if (!isInPlay && !isOver) return []
  const corrected = correction(previous, current, ledger, make, CricketMomentDetector.finishKind)
  if (!corrected) return []
  // The score is no record of the innings.
  const { scoreAfter: _, ...moment } = corrected
  return [moment]
}
