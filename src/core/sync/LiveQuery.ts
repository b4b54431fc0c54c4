import { compareTuples } from '../base/compareTuples'
import { sameValue } from '../base/values'
import { type Event, Phase } from '../model/Event'
import { SECOND } from '../time/iso'
import { PlayDays } from './PlayDays'

/** What one request asks the service's live endpoint about. */
export interface LiveQuery {
  teams: string[]
  events: string[]
}

const maxEventIds = 100
const maxTeamIds = 200
const lookAhead = 900

export const LiveQuery = {
  maxEventIds,
  /** The service refuses a longer list. */
  maxTeamIds,
  /** How long before its start a match is asked about, in seconds; `lookBack` of `PlayDays` says how long after. */
  lookAhead,

  /** Where there are too many matches, those of followed competitions go first and the pinned ones last. */
  make(
    teamIds: ReadonlySet<string>,
    competitionIds: ReadonlySet<string>,
    known: readonly Event[],
    now: number,
    pinned: readonly string[] = [],
    followed: ReadonlySet<string> = new Set(),
  ): LiveQuery {
    // A followed team's matches come with the team.
    const candidates = known
      .filter(({ status }) => status.phase === 'scheduled' || Phase.isInPlay(status.phase))
      .filter((match) => LiveQuery.isWindowOpen(match.startTime, now, match))
      .filter(({ competitionId }) => competitionIds.has(competitionId))
      .filter(({ home, away }) => ![home, away].some((side) => side && teamIds.has(side.id)))
      .sort((a, b) => compareTuples([a.startTime, a.id], [b.startTime, b.id]))
    const events = new Set([...pinned, ...[...followed].sort(), ...candidates.map(({ id }) => id)])
    return { teams: [...teamIds].sort().slice(0, maxTeamIds), events: [...events].slice(0, maxEventIds) }
  },

  /** Whether a match that starts then may be in play by now or soon. Its copy, if there is one, tells its length. */
  isWindowOpen: (startTime: number, now: number, copy?: Event): boolean =>
    startTime <= now + lookAhead * SECOND && startTime >= now - PlayDays.lookBack(copy) * SECOND,

  /** Whether the answer has the match once it is in play. */
  covers: ({ teams, events }: LiveQuery, { id, home, away }: Event): boolean =>
    events.includes(id) || [home, away].some((side) => side !== undefined && teams.includes(side.id)),

  isEmpty: ({ teams, events }: LiveQuery): boolean => teams.length === 0 && events.length === 0,
  equals: (a: LiveQuery, b: LiveQuery): boolean => sameValue(a, b),
}
