import { AlertCandidate } from '../happenings/AlertCandidate'
import { endedPeriod } from '../happenings/endedPeriod'
import type { GoalTrail } from '../happenings/GoalTrail'
import { strictLeader } from '../happenings/strictLeader'
import { type Event, Phase } from '../model/Event'
import type { Sport } from '../model/Sport'
import { Formula1Renderer } from '../renderers/Formula1Renderer'
import { cricketBreak } from './cricketBreak'
import { footballCandidates } from './footballAlerts'
import { finalAlerts, finishes, startAlerts } from './matchChange'

type Rule = (previous: Event, current: Event, goals?: GoalTrail) => AlertCandidate[]

/** What the change between two copies of a match raises, whoever follows it, in the order of telling. */
export const AlertRules = {
  candidates: (previous: Event, current: Event, goals?: GoalTrail): AlertCandidate[] =>
    rules[current.sport](previous, current, goals),

  cricketBreak,
  endedPeriod,
}

const rules: Record<Sport, Rule> = {
  football: footballCandidates,
  esports: esportsCandidates,
  basketball: periodSportCandidates(leadChanged),
  'american-football': periodSportCandidates(leadChanged),
  // With one goal at a time it is always level in between, so a lead can only be taken.
  'ice-hockey': periodSportCandidates(takesLead),
  cricket: cricketCandidates,
  rugby: periodSportCandidates(leadChanged),
  handball: periodSportCandidates(leadChanged),
  // The points start again with every set, so the lead says nothing.
  volleyball: periodSportCandidates(() => false),
  baseball: startAndFinalCandidates,
  tennis: startAndFinalCandidates,
  'formula-1': formula1Candidates,
}

function startAndFinalCandidates(previous: Event, current: Event): AlertCandidate[] {
  return [...startAlerts('start', previous, current), ...finalAlerts('final', previous, current)]
}

/** The result comes with its classification, which may be later than the flag. */
function formula1Candidates(previous: Event, current: Event): AlertCandidate[] {
  if (Formula1Renderer.isPractice(current.round)) return []
  const isResult = hasResults(current) && !hasResults(previous)
  return [
    ...startAlerts('start', previous, current),
    ...(isResult ? [AlertCandidate.forEvent('final', current)] : []),
  ]
}

function cricketCandidates(previous: Event, current: Event): AlertCandidate[] {
  const pause = cricketBreak(previous, current)
  return [
    ...startAlerts('start', previous, current),
    ...(pause ? [AlertCandidate.forEvent('periodEnd', current, { detail: pause.key })] : []),
    ...finalAlerts('final', previous, current),
  ]
}

/** The rule of a sport by what changes the lead in it. */
function periodSportCandidates(isLead: typeof leadChanged): Rule {
  return (previous, current) => {
    const { home, away } = current.score
    const period = endedPeriod(previous, current)
    return [
      ...startAlerts('start', previous, current),
      ...(isLead(previous, current)
        ? [AlertCandidate.forEvent('leadChange', current, { detail: `${home}-${away}` })]
        : []),
      ...(period === undefined ? [] : [AlertCandidate.forEvent('periodEnd', current, { detail: period })]),
      ...finalAlerts('final', previous, current),
    ]
  }
}

/** The maps decided on the tick that ends the series go with its result. */
function esportsCandidates(previous: Event, current: Event): AlertCandidate[] {
  const known = decidedMaps(previous)
  const maps = decidedMaps(current)
    .filter((index) => !known.includes(index))
    .map((segmentIndex) => AlertCandidate.forEvent('mapResult', current, { segmentIndex }))
  const results = finishes(previous, current)
    ? [{ ...AlertCandidate.forEvent('seriesResult', current), coveredIds: maps.map(({ id }) => id) }]
    : maps
  return [...startAlerts('matchLive', previous, current), ...results]
}

/** From one side's lead to the other's; a tie between counts as neither. */
function leadChanged(previous: Event, current: Event): boolean {
  const [before, now] = [previous, current].map(({ status, score }) =>
    Phase.isInPlay(status.phase) ? strictLeader(score) : undefined,
  )
  return before !== undefined && now !== undefined && before !== now
}

/** By a goal, not by one that is taken back from the other side. */
function takesLead(previous: Event, current: Event): boolean {
  if (![previous, current].every(({ status }) => Phase.isInPlay(status.phase))) return false
  const leader = strictLeader(current.score)
  if (!leader || strictLeader(previous.score) === leader) return false
  return current.score[leader]! > (previous.score[leader] ?? 0)
}

function decidedMaps({ segments }: Event): number[] {
  return segments
    .filter(({ status, winnerSide }) => status === 'finished' && winnerSide !== undefined)
    .map(({ index }) => index)
    .sort((a, b) => a - b)
}

function hasResults({ status, results = [] }: Event): boolean {
  return status.phase === 'finished' && results.length > 0
}
