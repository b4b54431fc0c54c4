/*
 * Runs the client against a fake service that records the requests it gets, so a test can check
 * both what was asked and what was made of the answer. `served` pairs a client with its service,
 * and the answers are listed in the order of the requests that use them up. `failure` turns a
 * rejected call into a plain value to compare. The groups cover addresses, answers and their tags,
 * and failures; the last test exercises the tag cache alone.
 */
import { describe, expect, it, vi } from 'vitest'
import { FakeService, hugeBody } from '../../testing/FakeService'
import { match } from '../../testing/match'
import { CancellationError } from '../desktop/timers'
import { Event } from '../model/Event'
import { allSport } from '../model/Sport'
import { APIError } from './APIError'
import { ETagCache } from './ETagCache'
import { FetchAPIClient } from './FetchAPIClient'

const base = 'https://a.example'
/** What every request says. Without the second, a proxy may answer with what it keeps. */
const always = { Accept: 'application/json', 'Cache-Control': 'no-cache' }
/**
 * Built from the same list as the client's own parameter, so a new sport doesn't break the
 * expected addresses.
 */
const sports = `sports=${allSport.join(',')}`
const envelope = (data: unknown, more: object = {}) =>
  JSON.stringify({ data, updatedAt: '2026-10-17T15:00:00Z', stale: false, sources: ['feed'], ...more })

function served(...answers: ConstructorParameters<typeof FakeService>) {
  const service = new FakeService(...answers)
  return { service, client: new FetchAPIClient(base, service.fetch) }
}

/** What a call fails with, which isn't an `Error`. */
const failure = (call: Promise<unknown>) =>
  call.then(
    () => undefined,
    (error: unknown) => error,
  )

describe('the address of each question', () => {
  // Each row pairs a call with the whole address it must lead to, the order of the query included.
  // The sports come last, after the call's own items. An empty list is left out for `live` but
  // still sent as `events=` by `eventsByIds`, and a search text is trimmed and cut from 60 to 50
  // characters.
  const calls: [(client: FetchAPIClient) => Promise<unknown>, string][] = [
    [(client) => client.live([], []), `v1/live?${sports}`],
    [
      (client) => client.live(['fb:m:1', 'es:m:2'], ['fb:tm:1']),
      `v1/live?events=fb:m:1,es:m:2&teams=fb:tm:1&${sports}`,
    ],
    [
      (client) => client.events('2026-10-17', 'UTC', 'football'),
      `v1/events?date=2026-10-17&tz=UTC&sport=football&${sports}`,
    ],
    [(client) => client.eventsByIds([]), `v1/events?events=&${sports}`],
    [(client) => client.event('fb:m:1'), 'v1/event/fb:m:1'],
    [(client) => client.sports(), `v1/sports?${sports}`],
    [(client) => client.competitions('tennis'), `v1/competitions?sport=tennis&${sports}`],
    [(client) => client.competition('fb:lg:1', undefined, 's2'), 'v1/competition/fb:lg:1?stage=s2'],
    [(client) => client.competition('fb:lg:1'), 'v1/competition/fb:lg:1'],
    [(client) => client.search(` ${'a'.repeat(60)} `), `v1/search?q=${'a'.repeat(50)}&${sports}`],
    [
      (client) => client.searchPlayers('lind', 'esports'),
      `v1/search?q=lind&type=player&sport=esports&${sports}`,
    ],
    [(client) => client.replays(['es:m:1', 'es:m:2']), 'v1/replays?events=es:m:1,es:m:2'],
    [(client) => client.moments('derbies', 'fb:tm:1'), 'v1/moments?kind=derbies&scope=fb:tm:1'],
    [(client) => client.team('fb:tm:1'), 'v1/team/fb:tm:1'],
    [(client) => client.player('fb:pl:1'), 'v1/player/fb:pl:1'],
    [(client) => client.rewards(), 'v1/rewards'],
    [(client) => client.aliases(), 'v1/aliases'],
    [(client) => client.packs(), 'v1/packs'],
    [(client) => client.health(), 'v1/health'],
  ]

  it.each(calls)('%# %s', async (call, path) => {
    // A refusal is enough here: the address is recorded before the answer matters, so no row needs
    // a body that its codec can read.
    const { service, client } = served({ status: 500 })
    await failure(call(client))
    expect(service.requests).toEqual([{ url: `${base}/${path}`, headers: always }])
  })

  it('never leads to another route', async () => {
    const { service, client } = served()
    // Put into a path, "a/b" would add a segment, and "." and ".." would be resolved away. The
    // call fails before anything is sent.
    for (const id of ['a/b', '.', '..'])
      expect(await failure(client.event(id))).toEqual({ kind: 'invalidResponse' })
    expect(service.requests).toEqual([])
  })
})

describe('an answer', () => {
  const game = match()

  it('is read with what the service says beside it, as far as that can be read', async () => {
    // The space makes the address unreadable, and the whole notice is dropped for it, message
    // included, while the answer itself still counts.
    const notice = { message: 'Hello', url: 'https://a b' }
    const more = { artwork: ['flags'], notice, generation: { football: 2 } }
    // The empty row can't be read as an event and is left out; the row beside it survives.
    const { client } = served({ body: envelope([{}, Event.encode(game)], more) })
    expect(await client.live([], [])).toEqual({
      data: [game],
      updatedAt: game.startTime,
      stale: false,
      sources: ['feed'],
      artwork: ['flags'],
      generation: { football: 2 },
    })
  })

  it('is taken from the last one while nothing changed', async () => {
    const first = envelope(Event.encode(game))
    // The second answer has no body, so the result can only come from what the first one left in
    // the cache. The tag goes back exactly as it came, quotes included.
    const { service, client } = served({ body: first, headers: { ETag: '"1"' } }, { status: 304 })
    const answer = await client.event('fb:m:1')
    expect(await client.event('fb:m:1')).toEqual(answer)
    expect(service.requests[1]?.headers).toEqual({ ...always, 'If-None-Match': '"1"' })
  })

  it('is asked for whole when the service leaves out what nobody holds', async () => {
    // A 304 to a request without a tag leaves the client with nothing to show, so it asks once
    // more. That second answer is returned, but its tag is not kept.
    const { service, client } = served({ status: 304 }, { body: envelope([]), headers: { ETag: '"1"' } })
    expect((await client.packs()).data).toEqual([])
    // Because nothing was kept, this call goes the same way: a 304, then a second request, whose
    // 500 is what the caller sees.
    service.next({ status: 304 }, { status: 500 })
    expect(await failure(client.packs())).toEqual({ kind: 'http', status: 500 })
    expect(service.requests.every(({ headers }) => headers['If-None-Match'] === undefined)).toBe(true)
  })

  it('that is broken leaves the last good one in place', async () => {
    const good = { body: envelope([]), headers: { ETag: '"1"' } }
    // The second answer carries a new tag but lacks `updatedAt`. It must fail before it is stored;
    // otherwise the 304 that follows would have no good envelope behind it.
    const { client } = served(good, { body: '{"data":[]}', headers: { ETag: '"2"' } }, { status: 304 })
    await client.packs()
    expect(await failure(client.packs())).toEqual({ kind: 'decoding', detail: 'Missing key: updatedAt' })
    expect((await client.packs()).data).toEqual([])
  })
})

describe('a failure', () => {
  const refusal = (error: unknown) => ({ status: 404, body: JSON.stringify({ error }) })
  const named = (name: string) => Object.assign(new Error('no route'), { name })

  // Answers without a status stand for a 200. A refusal without a readable message falls back to
  // its number. A page of HTML counts as a sign-in page only with a 200: with a 502 the status
  // decides first.
  it.each([
    [refusal({ code: 'gone', message: 'No such match' }), 'Server error 404: No such match'],
    [refusal({ code: 'gone' }), 'Server error 404'],
    [refusal({ code: 'gone', message: '' }), 'Server error 404'],
    [{ status: 502, body: '<html>' }, 'Server error 502'],
    [{ body: '\n<!DOCTYPE html>' }, 'This network may want you to sign in first.'],
    [{ body: '{' }, 'Unreadable server data (The data is not valid JSON)'],
    [{ body: envelope({ id: 1 }) }, 'Unreadable server data (Expected a string, found number 1)'],
    [named('TypeError'), 'Network error: no route'],
    [named('TimeoutError'), 'Network error: The request timed out.'],
  ])('%# reads %s', async (answer, text) => {
    const error = await failure(served(answer).client.event('fb:m:1'))
    // Yields false for anything but an `APIError`, which then can't equal the text.
    expect(APIError.is(error) && APIError.userMessage(error)).toBe(text)
  })

  it('of a huge answer comes after 16 MB', async () => {
    const { body, read } = hugeBody()
    expect(await failure(served({ body }).client.sports())).toEqual(APIError.invalidResponse)
    // A precision of 0 allows a difference of less than half a megabyte, so reading on to the end
    // of the body would show.
    expect(read() / 2 ** 20).toBeCloseTo(16, 0)
  })

  it('for lack of time is never taken for a request given up', async () => {
    // The signal has already run out when the request fails with `AbortError`, as on platforms
    // that report a time limit that way. The signal's own reason has to win.
    const late = AbortSignal.abort(named('TimeoutError'))
    const limit = vi.spyOn(AbortSignal, 'timeout').mockReturnValue(late)
    const error = await failure(served(named('AbortError')).client.sports())
    expect(limit).toHaveBeenCalledWith(20_000)
    expect(error).toEqual(APIError.transport('The request timed out.'))
    // With the signal still replaced, the `AbortError` of the next test would be read as a
    // timeout.
    limit.mockRestore()
  })

  it('of a request that was given up is none', async () => {
    expect(await failure(served(named('AbortError')).client.sports())).toBeInstanceOf(CancellationError)
    expect(APIError.is(new CancellationError())).toBe(false)
  })
})

it('the answers kept are the last used', () => {
  const cache = new ETagCache(2)
  const store = (key: string) =>
    cache.store(
      { etag: key, envelope: { data: key, updatedAt: 0, stale: false, sources: [], artwork: [] } },
      key,
    )
  store('a')
  store('b')
  // Reading counts as use: the order turns from a, b to b, a, so storing "c" in a cache of two
  // pushes out "b".
  cache.entry('a')
  store('c')
  expect(['a', 'b', 'c'].map((key) => cache.entry(key)?.etag)).toEqual(['a', undefined, 'c'])
})
