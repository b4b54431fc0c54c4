/*
 * Starts the service on a free port and reaches it through the real client and plain fetch, so
 * that routes, codecs and scripted events are tested together. Time usually comes from a HandClock
 * that stands still until a test advances it, so what is answered follows from the seed and the
 * clock, and the steps of a test must keep their order. Orders and faults go to the service object
 * or are posted to it, and later requests show their effect. Started services gather in one list,
 * which is emptied after the test.
 */
import { isDeepStrictEqual } from 'node:util'
import { afterEach, expect, it } from 'vitest'
import type { Codec } from '../src/core/json/codec'
import { type Event, Phase } from '../src/core/model/Event'
import { allSport, type Sport } from '../src/core/model/Sport'
import { Envelope } from '../src/core/networking/Envelope'
import { FetchAPIClient } from '../src/core/networking/FetchAPIClient'
import { sniffImageType } from '../src/core/networking/sniffImageType'
import { SECOND } from '../src/core/time/iso'
import { HandClock } from '../src/testing/HandClock'
import { LocalService } from './LocalService'

/** A Tuesday evening in Europe. */
const evening = Date.UTC(2026, 9, 13, 18, 40)
const services: LocalService[] = []

// Taking the services out of the list while stopping them leaves nothing for the next test to stop
// a second time.
afterEach(async () => {
  for (const service of services.splice(0)) await service.stop()
})

type Started = Awaited<ReturnType<typeof start>>

/**
 * The options come after the clock, so a test may bring its own; the HandClock given back then no
 * longer moves the service.
 */
async function start(options: Parameters<typeof LocalService.start>[0] = {}) {
  const clock = new HandClock(evening)
  const service = await LocalService.start({ clock: clock.now, ...options })
  services.push(service)
  return { clock, service, client: new StrictClient(service.url, fetch) }
}

/** The real client, which fails here where it would leave out any part of an answer. */
class StrictClient extends FetchAPIClient {
  /**
   * Encodes the decoded envelope again and compares it with the JSON that was sent. A row that the
   * client skips, or a member that it ignores, is missing from the second writing and fails the
   * test, even where the test itself expects nothing of the answer.
   */
  override decode<T>(text: string, payload: Codec<T>): Envelope<T> {
    const envelope = super.decode(text, payload)
    const [written, sent] = [Envelope.codec(payload).encode(envelope), JSON.parse(text)]
    // Only a difference is worth the time that showing it takes.
    if (!isDeepStrictEqual(written, sent)) expect(written).toEqual(sent)
    return envelope
  }
}

/** A match that is being played, now or when the next one is. */
async function playing({ client, clock }: Started, sport: Sport): Promise<Event> {
  // Goes on in steps of ten minutes until a match of the sport is live. The clock stays where the
  // search ended, so times later in the test count from there. Nothing else ends the loop, so the
  // sport must have a match to come.
  for (;;) {
    const { data } = await client.live([], [])
    const match = data.find((match) => match.sport === sport && match.status.phase === 'live')
    if (match) return match
    clock.advance(600)
  }
}

it('serves nothing that the client would skip', async () => {
  const { client } = await start()
  const matches: Event[] = []
  for (const sport of allSport) {
    for (const day of ['2026-10-16', '2026-10-17']) {
      matches.push(...(await client.events(day, 'Europe/London', sport)).data)
    }
  }
  // A Friday and a Saturday together must have every sport, or the checks below would pass without
  // having seen one.
  expect(new Set(matches.map(({ sport }) => sport))).toEqual(new Set(allSport))

  for (const { key } of (await client.sports()).data) {
    // A league, a tournament with groups and a cup, where a sport has them.
    const competitions = new Map((await client.competitions(key)).data.map((row) => [row.type, row.id]))
    // The map is keyed by type and keeps the last id of each, so one competition of each type is
    // opened rather than all of them.
    for (const id of competitions.values()) {
      const { seasons, season, standings, bracket } = (await client.competition(id)).data
      expect(season).toEqual(seasons[0])
      // The stages of the season before have no expectation of their own: the strict client fails
      // if any part of them can't be read.
      for (const stage of seasons[1]!.stages) await client.competition(id, seasons[1]!.id, stage.id)
      // A league has a table and a cup may have only a bracket, so the side comes from whichever
      // there is. With neither, no team is opened.
      const side = standings[0]?.rows[0]?.participant ?? bracket[0]?.events[0]?.home
      if (side) matches.push(...(await client.team(side.id)).data.next)
    }
  }
  const { players } = (await client.team('fb:tm:42')).data
  const player = players[9]!
  expect((await client.player(player.id)).data.player).toEqual(player)
  // The last word of the name is enough, as a search matches from the beginning of any word.
  const surname = player.name.split(' ').at(-1)!
  expect((await client.searchPlayers(surname, 'football')).data.players).toContainEqual(player)
  // The nickname isn't part of the team's name, so this hit can come only through the table of
  // aliases.
  expect((await client.search('gunners', 'football')).data.teams.map(({ name }) => name)).toEqual(['Arsenal'])
  // Not the Tucson Badgers.
  const { teams, competitions } = (await client.search('nba', 'basketball')).data
  expect([teams, competitions.map(({ name }) => name)]).toEqual([[], ['NBA']])

  const series = matches.filter(({ sport }) => sport === 'esports').map(({ id }) => id)
  expect((await client.eventsByIds(series)).data).toHaveLength(series.length)
  const yesterday = (await client.events('2026-10-12', 'UTC', 'esports')).data.map(({ id }) => id)
  // Not every match that is over has a replay, but more than half of yesterday's must.
  expect((await client.replays(yesterday)).data.length).toBeGreaterThan(yesterday.length / 2)
  for (const [kind, scope] of [
    ['grandFinals', 'cs-go'],
    ['derbies', 'fb:tm:42'],
    ['nationalTeams', 'GB-ENG'],
    ['topTier', 'football'],
    ['topTier', 'esports'],
  ] as const) {
    expect((await client.moments(kind, scope)).data, `${kind} of ${scope}`).not.toEqual([])
  }
  // The campaign that is running and the one after it.
  expect((await client.rewards()).data).toHaveLength(2)
  expect((await client.packs()).data).not.toEqual([])
  expect((await client.aliases()).data.rows.length).toBeGreaterThan(100)
  await client.health()
})

it('gives the same season for the same seed', async () => {
  // Both services start at the same time of the HandClock, so the seed is all that can make their
  // days differ.
  const day = (service: { client: StrictClient }) => service.client.events('2026-10-13', 'UTC')
  const season = await day(await start({ seed: 'one' }))
  expect(await day(await start({ seed: 'one' }))).toEqual(season)
  expect(await day(await start({ seed: 'two' }))).not.toEqual(season)
})

it('answers only what changed, and says what is wrong with a request', async () => {
  const { clock, service, client } = await start()
  const ask = (path: string, headers = {}) => fetch(service.url + path, { headers })
  const first = await ask('/v1/live')
  const known = { 'If-None-Match': first.headers.get('ETag')! }
  expect((await ask('/v1/live', known)).status).toBe(304)
  clock.advance(60)
  // The time of an unchanged answer is rounded down to the minute, so after sixty seconds it has
  // moved on even if no match has.
  expect((await ask('/v1/live', known)).status).toBe(200)

  // The same minute, before and after a change.
  const id = service.script({ score: 'home', after: 20 })
  const toldAt = async (seconds: number) => {
    clock.advance(seconds)
    return ((await client.event(id)).updatedAt - evening) / SECOND
  }
  // Seconds since the evening began, of which 60 had passed when the goal was ordered for 80. The
  // first answer, at 70, is new and has that time. At 75 nothing has changed, and the minute began
  // at 60, so 70 stays. At 95 the goal is seen and gives 95, which still holds at 100. At 120 a
  // new minute begins and takes over. The calls share one clock, so they must run in this order.
  expect([await toldAt(10), await toldAt(5), await toldAt(20), await toldAt(5), await toldAt(20)]).toEqual([
    70, 70, 95, 95, 120,
  ])

  await expect(client.event('fb:m:1.5')).rejects.toMatchObject({ status: 404, code: 'not_found' })
  await expect(client.events('today', 'UTC')).rejects.toMatchObject({ status: 400, code: 'bad_date' })
  const others = (await (await ask('/v1/events?date=2026-10-17&tz=UTC&sports=tennis,curling')).json()) as {
    data: { sport: string }[]
  }
  // A sport that the service doesn't know is passed over, and the rest of the list is still
  // answered.
  expect(new Set(others.data.map(({ sport }) => sport))).toEqual(new Set(['tennis']))
})

it('draws what matches name, and has a page behind each link of the app', async () => {
  const started = await start()
  const { service, client } = started
  const match = await playing(started, 'football')
  const { id, lineups, home } = (await client.event(match.id)).data
  const player = lineups!.home!.starting[0]!.id
  const pictures = [
    home!.artwork!.badge!,
    `/v1/img/competition/${match.competitionId}`,
    `/v1/img/player/${player}`,
  ]
  for (const path of pictures) {
    const data = new Uint8Array(await (await fetch(service.url + path)).arrayBuffer())
    // The type is read from the bytes, so an error page or JSON under the address would not pass
    // for a picture.
    expect(sniffImageType(data), path).toBe('image/svg+xml')
  }
  const read = async (path: string) => (await fetch(service.url + path)).text()
  expect(await read(`/m/${id}?s=1`)).toContain(home!.name)
  expect(await read(`/m/${id}.ics`)).toContain(`UID:${id}@tallyfin`)
  expect(await read('/ics?follow=fb:tm:42,fb:lg:2&tz=UTC&g=1')).toContain('Arsenal')
  // The name comes from the address, where %3C stands for "<". It must reach the page as a
  // character reference, or it would open a tag there.
  expect(await read('/f?follow=fb:tm:42&names=Arsenal%3Cb&g=1')).toContain('Arsenal&#60;b')
  expect(await read('/embed?platform=twitch&channel=derby&muted=1')).toContain('Sound off')
})

it('feeds calendars what is planned, at midnight where only the day is known', async () => {
  // This clock stands at 09:30 and can't be advanced, so the matches that are looked for below
  // come from the seed and that one moment.
  const { service, client } = await start({ clock: () => Date.UTC(2026, 9, 13, 9, 30) })
  const matches = [
    ...(await client.events('2026-10-13', 'UTC', 'esports')).data,
    ...(await client.events('2026-10-25', 'UTC', 'football')).data,
  ]
  const feedOf = async ({ competitionId }: Event) =>
    (await fetch(`${service.url}/ics?follow=${competitionId}&tz=UTC&g=1`)).text()
  const calledOff = matches.find(({ status }) => status.phase === 'postponed')!
  expect(await feedOf(calledOff)).not.toContain(calledOff.id)
  const untimed = matches.find(({ status }) => status.detail === 'Time TBD')!
  // A dot matches no line break, so exactly one line may stand between the UID and the start. That
  // ties the midnight to this match and not to a later one in the feed.
  expect(await feedOf(untimed)).toMatch(
    new RegExp(`UID:${untimed.id}@tallyfin\\r\\n.*\\r\\nDTSTART:20261025T000000Z`),
  )
})

it('takes usage data and feedback', async () => {
  const { service } = await start()
  const post = (path: string, body: string) => fetch(service.url + path, { method: 'POST', body })
  expect((await post('/v1/feedback', '{"kind":"feedback"}')).status).toBe(204)
  expect((await post('/v1/metrics', 'nothing')).status).toBe(400)
  // The body that wasn't JSON was refused before it could be kept, so only the feedback is here.
  expect(service.received).toEqual([{ path: 'v1/feedback', body: { kind: 'feedback' } }])
})

it('has a goal scored to order, the scorer later', async () => {
  const started = await start()
  const { clock, service, client } = started
  const { id, score, incidents } = await playing(started, 'football')
  service.script({ match: id, after: 5, score: 'home', player: 'Nobody', scorerAfter: 20 })
  const now = async () => (await client.event(id)).data
  // The goal is due at 5 seconds and its scorer 20 later, at 25. The looks are at 4, before both;
  // at 6, with the goal in the score but not among the incidents; and at 26, after both.
  clock.advance(4)
  expect((await now()).score).toEqual(score)
  clock.advance(2)
  expect((await now()).score).toEqual({ ...score, home: score.home! + 1 })
  expect((await now()).incidents).toEqual(incidents)
  clock.advance(20)
  expect((await now()).incidents.at(-1)).toMatchObject({ type: 'goal', side: 'home' })
})

it('has any match do what it is told', async () => {
  const started = await start()
  const { clock, service, client } = started
  for (const sport of ['esports', 'tennis', 'baseball', 'ice-hockey'] as const) {
    const { id, score } = await playing(started, sport)
    service.script({ match: id, score: 'away', after: 1 })
    clock.advance(2)
    const after = (await client.event(id)).data
    // A single point in tennis shows in the status clock, while the other sports add it to the
    // away side's score.
    if (sport === 'tennis') expect(after.status.clock).not.toBe('0–0')
    else expect(after.score.away).toBe(score.away! + 1)
  }
  const status = { phase: 'postponed', detail: 'Waterlogged pitch' } as const
  // Without a match the service picks one that is being played, and without a delay the change
  // stands at once.
  const id = service.script({ change: { status } })
  expect((await client.event(id)).data.status).toEqual(status)
  expect((await client.live([id], [])).data).toEqual([])
  // Both orders are checked before the season is told anything, so they throw here instead of
  // spoiling later answers.
  expect(() => service.script({ match: id, wicket: 'home' })).toThrow("can't do that")
  expect(() => service.script({ match: id, change: { status: 'over' } })).toThrow('Expected an object')

  const order = { method: 'POST', body: JSON.stringify({ red: 'home' }) }
  // Over HTTP the answer to an order is the match's id and a line break, which has to go before
  // the id is used.
  const sentOff = (await (await fetch(`${service.url}/script`, order)).text()).trim()
  clock.advance(1)
  expect((await client.event(sentOff)).data.incidents.at(-1)).toMatchObject({ type: 'red', side: 'home' })
})

it('goes wrong as it is told', async () => {
  const { service, client } = await start()
  // The strict client would fail on the row of an unknown sport, which this one leaves out as the
  // app does.
  const lenient = new FetchAPIClient(service.url, fetch)
  const live = () => lenient.live([], [])
  const { data } = await live()

  // Each fault takes the place of the one before, so they don't add up. This one is bound to a
  // path, and the live matches are still answered.
  service.fault({ status: 503, on: 'v1/replays' })
  await expect(client.replays([])).rejects.toMatchObject({ kind: 'http', status: 503 })
  expect((await live()).data).toEqual(data)

  service.fault({ brokenJSON: true })
  await expect(live()).rejects.toMatchObject({ kind: 'decoding' })

  service.fault({ down: true })
  await expect(live()).rejects.toMatchObject({ kind: 'transport' })

  service.fault({ unknownSport: true })
  // Read without the client, to show that the row of the other sport really was sent before the
  // client is seen to drop it.
  const raw = (await (await fetch(`${service.url}/v1/live`)).json()) as { data: { sport: string }[] }
  expect(raw.data.at(-1)!.sport).toBe('curling')
  expect((await live()).data).toEqual(data)

  const notice = { message: 'The service moves tonight.' }
  service.fault({ envelope: { notice, stale: true } })
  expect(await live()).toMatchObject({ notice, stale: true })

  service.fault({ slow: 0.2 })
  const started = performance.now()
  await live()
  // The delay is a real timer of 200 milliseconds that the HandClock doesn't govern; the limit
  // leaves a little room for its precision.
  expect(performance.now() - started).toBeGreaterThan(190)

  service.fault({})
  expect((await live()).data).toEqual(data)
})

it('changes its source of football', async () => {
  const started = await start()
  const { service, client } = started
  const series = await playing(started, 'esports')
  const match = await playing(started, 'football')
  service.fault({ footballGeneration: 2 })
  // The second source has the same matches under numbers 100,000 higher: "fb:m:12" becomes
  // "fb:m:100012". Only the digits at the end change.
  const moved = (id: string) => id.replace(/\d+$/, (number) => String(Number(number) + 100_000))
  const answer = await client.live([moved(match.id), series.id], [])
  expect(answer).toMatchObject({ generation: { football: 2 }, sources: ['highlightly', 'pandascore'] })
  expect(answer.data.map(({ id }) => id)).toEqual([moved(match.id), series.id])
  const { home } = answer.data[0]!
  expect(home).toMatchObject({ id: moved(match.home!.id), name: match.home!.name })
  expect((await client.team(home!.id)).data.team.name).toBe(home!.name)
  // The old number is not translated: while the second source is in use, it leads nowhere.
  await expect(client.team(match.home!.id)).rejects.toMatchObject({ status: 404 })
  const { rows } = (await client.aliases()).data
  // The ids in the table of aliases are those of the second source, so this one opens its team
  // only under the fault above.
  const arsenal = rows.find(({ name }) => name === 'Arsenal')!
  expect((await client.team(arsenal.id)).data.team.name).toBe('Arsenal')
})

it('keeps a crowd of matches in play', async () => {
  const { client } = await start({ crowd: 500 })
  const { data } = await client.live([], [])
  // The crowd comes on top of the season's own matches, so there must be more than 500 and not
  // just as many.
  expect(data.filter(({ status }) => Phase.isInPlay(status.phase)).length).toBeGreaterThan(500)
})
