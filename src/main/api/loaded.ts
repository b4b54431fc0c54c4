import { lookUp } from '../../core/base/lookUp'
import type { CompetitionSummary } from '../../core/model/CompetitionSummary'
import type { Event } from '../../core/model/Event'
import type { AppState } from '../../core/snapshot/AppState'
import { id, refuse } from './checks'
import { NewestById } from './NewestById'

// Pages name a match or a competition by its id alone: what is done with it is done with the copy held here.

/** What the match page loaded, which may be in no list. */
const pageLoads = new WeakMap<AppState, NewestById<Event>>()

export function rememberEvent(state: AppState, match: Event): void {
  const loads = pageLoads.get(state) ?? new NewestById<Event>(50)
  pageLoads.set(state, loads)
  loads.add(match)
}

export function knownEvent(state: AppState, eventId: string): Event | undefined {
  const { liveEvents, knownEvents, catchUpCopies } = state
  const isIt = (match: Event) => match.id === eventId
  return (
    liveEvents.find(isIt) ??
    lookUp(knownEvents, eventId) ??
    lookUp(catchUpCopies, eventId) ??
    // The lists keep only a part of a match that is over.
    pageLoads.get(state)?.get(eventId) ??
    listedMatches(state).find(isIt)
  )
}

/** The match that a page names, which must be held. */
export function loadedEvent(state: AppState, eventId: unknown, what?: string): Event {
  return knownEvent(state, id(eventId, what)) ?? refuse('a match it has not loaded')
}

export function knownCompetition(state: AppState, competitionId: string): CompetitionSummary | undefined {
  const rows = Object.values(state.catalog).flat()
  return (
    lookUp(state.competitionDetails, competitionId)?.competition ??
    rows.find((competition) => competition.id === competitionId)
  )
}

/** Those of the pages of teams, players, competitions and moments that synchronisation reads. */
function listedMatches(state: AppState): Event[] {
  const { teamDetails, playerDetails, competitionDetails, momentEvents } = state
  return [
    ...Object.values(teamDetails).flatMap(({ next, last }) => [...next, ...last]),
    ...Object.values(playerDetails).flatMap(({ next, last }) => [...next, ...last]),
    ...Object.values(competitionDetails).flatMap(({ recent, upcoming }) => [...recent, ...upcoming]),
    ...Object.values(momentEvents).flat(),
  ]
}
