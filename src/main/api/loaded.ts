import { lookUp } from '../../core/base/lookUp'
import type { CompetitionSummary } from '../../core/model/CompetitionSummary'
import { type Event, Phase } from '../../core/model/Event'
import type { AppState } from '../../core/snapshot/AppState'
import { SnapshotState } from '../../core/snapshot/SnapshotState'
import type { AppEnvironment } from '../environment/AppEnvironment'
import { id, refuse } from './checks'
import { NewestById } from './NewestById'

// Pages name a match or a competition by its id alone: what is done with it is done with the copy held here.

interface PageLoad {
  readonly id: string
  readonly match: Event
  /** The copy that was known at the time. */
  readonly known: Event | undefined
}

/** What the match page loaded, which may be in no list. */
const pageLoads = new WeakMap<AppState, NewestById<PageLoad>>()

export function rememberEvent(state: AppState, match: Event): void {
  const { id } = match
  const loads = pageLoads.get(state) ?? new NewestById<PageLoad>(50)
  pageLoads.set(state, loads)
  loads.add({ id, match, known: lookUp(state.knownEvents, id) })
}

export function knownEvent(state: AppState, eventId: string): Event | undefined {
  const { liveEvents, knownEvents, catchUpCopies } = state
  const isIt = (match: Event) => match.id === eventId
  const known = lookUp(knownEvents, eventId)
  const load = pageLoads.get(state)?.get(eventId)
  return (
    liveEvents.find(isIt) ??
    // The page may have read of a move before any list did.
    (load && load.known === known ? load.match : known) ??
    lookUp(catchUpCopies, eventId) ??
    // The lists keep only a part of a match that is over.
    load?.match ??
    listedMatches(state).find(isIt)
  )
}

/** The match that a page names, which must be held. */
export function loadedEvent(state: AppState, eventId: unknown, what?: string): Event {
  return knownEvent(state, id(eventId, what)) ?? refuse('a match it has not loaded')
}

/** The match that a page sets an alarm or a reminder for, or follows: they go by the start that the page shows. */
export function plannedEvent(
  { state, snapshotStore }: Pick<AppEnvironment, 'state' | 'snapshotStore'>,
  eventId: unknown,
  what?: string,
): Event {
  const match = loadedEvent(state, eventId, what)
  const stored = lookUp(snapshotStore.state.baseline, match.id)
  const { phase } = match.status
  // Put off, called off or back on. That a match is in play, the next live answer tells.
  const isReplanned = Phase.isPreMatch(phase) && phase !== stored?.status.phase
  if (stored && (stored.startTime !== match.startTime || isReplanned)) {
    snapshotStore.update((snapshot) => SnapshotState.mergeReference(snapshot, [match]))
  }
  return match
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
