import { compareTuples } from '../base/compareTuples'
import { sameValue } from '../base/values'
import type { FollowedEvent } from '../follows/FollowedEvent'
import { arrayCodec, codecApi, required, stringCodec, struct, type TypeOf } from '../json/codec'
import { isoCodec } from '../json/isoCodec'
import { Event } from '../model/Event'
import { SECOND } from '../time/iso'
import { PlayDays } from './PlayDays'

const query = codecApi(
  struct({ teams: required(arrayCodec(stringCodec)), events: required(arrayCodec(stringCodec)) }),
)

/** What one request asks the service's live endpoint about. */
export type LiveQuery = TypeOf<typeof query>

/** The last question whose answer was taken in. */
export const AnsweredQuery = codecApi(
  struct({
    query: required(query.codec),
    /** When the service had last refreshed what it answered. */
    updatedAt: required(isoCodec),
  }),
)
export type AnsweredQuery = TypeOf<typeof AnsweredQuery>

const maxEventIds = 100
/** The service refuses a longer list. */
const maxTeamIds = 200
/** How long before its start a match is asked about, in seconds; `lookBack` of `PlayDays` says how long after. */
const lookAhead = 900

export const LiveQuery = {
  ...query,
  maxEventIds,

  /** Where there are too many matches, those of followed competitions go first and the pinned ones last. */
  make(
    teamIds: ReadonlySet<string>,
    competitionIds: ReadonlySet<string>,
    known: readonly Event[],
    now: number,
    pinned: readonly string[] = [],
    followed: ReadonlySet<string> = new Set(),
  ): LiveQuery {
    const teams = [...teamIds].sort().slice(0, maxTeamIds)
    // Their matches come with them.
    const asked = new Set(teams)
    const near = known
      // One that was called off may be played after all.
      .filter(({ status }) => status.phase !== 'finished')
      .filter((match) => LiveQuery.isWindowOpen(match, now))
      .filter((match) => !Event.isOf(match, asked))
      .sort((a, b) => compareTuples([a.startTime, a.id], [b.startTime, b.id]))
    const matches = [
      // Of the teams that there is no room for.
      ...near.filter((match) => Event.isOf(match, teamIds)),
      ...near.filter(({ competitionId }) => competitionIds.has(competitionId)),
    ]
    const events = new Set([...pinned, ...[...followed].sort(), ...matches.map(({ id }) => id)])
    return { teams, events: [...events].slice(0, maxEventIds) }
  },

  /** The question with these matches as its last, as far as there is room for them. */
  withLast(asked: LiveQuery, matches: readonly Event[]): LiveQuery {
    const added = matches.filter((match) => !LiveQuery.covers(asked, match)).map(({ id }) => id)
    return { ...asked, events: [...asked.events, ...added].slice(0, maxEventIds) }
  },

  /** Whether the match may be in play by now or soon. */
  isWindowOpen: (match: Event | FollowedEvent, now: number): boolean =>
    match.startTime <= now + lookAhead * SECOND && match.startTime >= now - PlayDays.lookBack(match) * SECOND,

  /** Whether the answer has the match once it is in play. */
  covers: ({ teams, events }: LiveQuery, { id, home, away }: Event): boolean =>
    events.includes(id) || [home, away].some((side) => side !== undefined && teams.includes(side.id)),

  isEmpty: ({ teams, events }: LiveQuery): boolean => teams.length === 0 && events.length === 0,
  equals: (a: LiveQuery, b: LiveQuery): boolean => sameValue(a, b),
}
