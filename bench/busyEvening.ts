import type { Fetch } from '../src/core/desktop/Fetch'
import { FollowedCompetition } from '../src/core/follows/FollowedCompetition'
import { FollowedEvent } from '../src/core/follows/FollowedEvent'
import { FollowedPlayer } from '../src/core/follows/FollowedPlayer'
import { FollowedTeam } from '../src/core/follows/FollowedTeam'
import { FollowsState } from '../src/core/follows/FollowsState'
import { AlertKind } from '../src/core/model/AlertKind'
import { Event } from '../src/core/model/Event'
import { KnownSportRows } from '../src/core/model/lists'
import { liveAnswer } from './liveAnswer'

export const evening = Date.UTC(2026, 9, 17, 15)
const hour = 3_600_000

const known = KnownSportRows.codec(Event.codec, 'Event').decode(JSON.parse(liveAnswer(2000)).data)
/** 2,000 matches, of which the live answer holds 500. The others are over, or lie ahead. */
export const storedMatches = known.map((match, index): Event => {
  // `liveAnswer()` makes 500 rows unless told otherwise, and a row depends on its index alone, so
  // these ids return in the live text.
  if (index < 500) return match
  if (index % 2 === 0) return { ...match, status: { phase: 'finished' } }
  // The 1 keeps the start later than `evening` when the remainder is 0. Match 501 gives 51 + 1, so
  // it starts 52 hours ahead; the range is 1 to 150 hours.
  return { ...match, status: { phase: 'scheduled' }, startTime: evening + ((index % 150) + 1) * hour }
})

/** 250 follows of every kind. */
export function follows(): FollowsState {
  const named = (id: string, { sport }: Event) => ({ id, name: id, sport })
  // 150 teams, 40 competitions, 30 players and 30 events. Competition ids repeat after 40 rows, so
  // a longer slice would follow the same ones twice.
  return FollowsState.make({
    teams: known.slice(0, 150).map((match) => {
      const team = named(match.home!.id, match)
      return FollowedTeam.make({ ...team, alertKinds: AlertKind.defaults(match.sport) })
    }),
    competitions: known
      .slice(0, 40)
      .map((match) =>
        FollowedCompetition.make({ ...named(match.competitionId, match), level: 'bigMoments' }),
      ),
    players: known.slice(200, 230).map((match) => {
      const player = { ...named(`pl:${match.id}`, match), teamIds: [match.home!.id], teamNames: [''] }
      return FollowedPlayer.make({ ...player, alertKinds: AlertKind.playerDefaults(match.sport) })
    }),
    events: known.slice(300, 330).map(FollowedEvent.from),
  })
}

const envelope = { updatedAt: new Date(evening).toISOString(), stale: false, sources: ['feed'], artwork: [] }
const textOf = (data: unknown) => JSON.stringify({ data, ...envelope })

/** The live answer as it stands after so many ticks: each time so many matches have scored. */
export function answerAfter(ticks: number, goals = 10): string {
  // Parsed anew at each call, so goals never pile up between calls: the same arguments give the
  // same text.
  const { data } = JSON.parse(liveAnswer()) as { data: { score: { home: number }; incidents: object[] }[] }
  for (let tick = 1; tick <= ticks; tick++) {
    for (let goal = 0; goal < goals; goal++) {
      // Doubling picks even rows, which are the live ones with a numeric score. Tick 3, goal 4
      // gives (30 + 4) * 2 = row 68; past the end it wraps to the front.
      const row = data[((tick * goals + goal) * 2) % data.length]!
      row.score.home += 1
      // The ids in a row run from `i:0`, so its length is the next free one: 12 incidents get
      // `i:12`. A sport without incidents gains just the score.
      const { length } = row.incidents
      if (length > 0) row.incidents.push({ ...row.incidents[0], id: `i:${length}`, minute: 63 })
    }
  }
  return textOf(data)
}

/**
 * A generator can be read once, so `fetch` makes a new one for each answer.
 */
async function* sent(text: string) {
  yield Buffer.from(text)
}

/** Answers every live question with one text, and everything else with nothing. */
export class BusyService {
  live = ''
  etag = ''

  readonly fetch: Fetch = async (url, { headers }) => {
    const isLive = new URL(url).pathname === '/v1/live'
    const etag = isLive ? this.etag : ''
    // The tag stands for the text: who changes `live` must change `etag` too, or a client that
    // sends the old tag is told that nothing is new.
    const isKnown = etag !== '' && headers['If-None-Match'] === etag
    return {
      status: isKnown ? 304 : 200,
      headers: { get: (name) => (name === 'ETag' && etag ? etag : null) },
      body: sent(isLive ? this.live : textOf([])),
    }
  }
}
