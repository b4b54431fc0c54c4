/*
 * Covers the catch-up list through its whole life: which matches enter it, how they are sorted,
 * copied and pruned, which are announced, and which ids the service is asked about. The matches
 * are built around `kickOff`, and `now` lies two days later, so the expected results follow from
 * fixed distances in time.
 */
import { describe, expect, it, test } from 'vitest'
import { kickOff, match } from '../../testing/match'
import { FollowedPlayer } from '../follows/FollowedPlayer'
import { FollowsState } from '../follows/FollowsState'
import { DeliveredLog } from '../model/DeliveredLog'
import type { Event } from '../model/Event'
import { ShieldState } from '../settings/ShieldState'
import { DAY } from '../time/iso'
import { CatchUp } from './CatchUp'
import { ReplayLink } from './ReplayLink'

const now = kickOff + 2 * DAY
const finished = (id: string, startTime = kickOff) => match('football', 'finished', { id, startTime })
const byId = (...matches: Event[]) => Object.fromEntries(matches.map((event) => [event.id, event]))
const ids = (matches: readonly Event[]) => matches.map(({ id }) => id)
const ada = FollowedPlayer.decodeOrThrow({ id: 'ada', name: 'Ada', sport: 'football', teamIds: ['fb:tm:1'] })
const follows = FollowsState.make({ players: [ada] })

describe('the catch-up list', () => {
  const list = (matches: Event[], shield: Partial<ShieldState>) =>
    ids(CatchUp.list(matches, ShieldState.make(shield), now, follows).map(({ event }) => event))

  it('holds what is hidden and over, and at once what a clash sent there', () => {
    const matches = [finished('seen'), finished('later'), match('football', 'live', { id: 'on' }), match()]
    // "on" is hidden but still live, so it is left out. The default match is not finished either,
    // yet its place in `catchUp` lists it at once.
    const shield = { events: new Set(['later', 'on', 'fb:m:1']), catchUp: new Set(['fb:m:1']) }
    expect(list(matches, shield)).toEqual(['later', 'fb:m:1'])
    // Neither match id is named by this shield; hiding the followed player is enough to list both.
    expect(list(matches, { follows: [{ kind: 'player', id: 'ada' }] })).toEqual(['seen', 'later'])
  })

  it('remembers what was watched for 30 days, whatever else holds', () => {
    // The 30-day limit is inclusive: "fresh" sits exactly on it, "old" is one step past it.
    const watched = { fresh: now - 30 * DAY, old: now - 30 * DAY - 1 }
    // Being in `catchUp` and `events` does not save "old", because a watched time decides alone.
    const catchUp = new Set(['old'])
    expect(list([finished('old'), finished('fresh')], { watched, catchUp, events: catchUp })).toEqual([
      'fresh',
    ])
  })

  it('has the latest first, with the recording that is known', () => {
    const replay = { url: 'https://www.twitch.tv/videos/1', platform: 'twitch', at: now }
    // "c" starts a moment later and so comes first. "a" and "b" start together, and the reversed
    // comparison puts "b" ahead.
    const matches = [finished('a'), finished('b'), finished('c', kickOff + 1)]
    const shield = ShieldState.make({ events: new Set(['a', 'b', 'c']) })
    const entries = CatchUp.list(matches, shield, now, undefined, { a: replay })
    expect(entries).toEqual([{ event: matches[2] }, { event: matches[1] }, { event: matches[0], replay }])
  })
})

test('a match is kept as it was when it finished, for as long as it is remembered', () => {
  const rich: Event = {
    ...finished('rich'),
    streams: [{ url: 'https://a.example', official: true, main: true }],
    clips: [{ url: 'https://b.example', title: 'Goal' }],
  }
  // The second match has not finished, so no copy is made of it. The first loses its streams and
  // clips.
  const kept = CatchUp.copies({}, [{ event: rich }, { event: match() }])
  expect(kept).toEqual({ rich: finished('rich') })
  const corrected = { ...rich, score: { home: 3, away: 0 } }
  // The copy keeps the old score, since an id already in the history is skipped.
  expect(CatchUp.copies(kept, [{ event: corrected }])).toEqual(kept)
  // The known match supplies the corrected score and hides the kept copy; "old" exists only in the
  // history and is appended.
  expect(CatchUp.events(byId(corrected), { ...kept, ...byId(finished('old')) })).toEqual([
    corrected,
    finished('old'),
  ])

  // One day past the limit when counted from the start, but only 29 days after `now`, when the
  // match is marked watched below.
  const later = kickOff + 31 * DAY
  expect(CatchUp.prune(kept, ShieldState.make(), later)).toEqual({})
  expect(CatchUp.prune(kept, ShieldState.make({ watched: { rich: now } }), later)).toEqual(kept)
})

test('a match to catch up on is told once', () => {
  const delivered = DeliveredLog.make()
  const matches = [finished('a'), finished('a'), finished('told'), finished('other'), match()]
  DeliveredLog.insert(delivered, 'replay:told')
  // "a" occurs twice but is told once, "told" is already in the log, "other" is not to be caught
  // up on, and the default match is unfinished.
  const notes = CatchUp.replayNotes(matches, new Set(['a', 'told', 'fb:m:1']), delivered)
  expect(ids(notes)).toEqual(['a'])
})

test('recordings are asked for after the latest esports matches only', () => {
  const series = (id: number, startTime = kickOff) =>
    match('esports', 'finished', { id: `es:m:${id}`, startTime })
  const many = Array.from({ length: 60 }, (_, id) => ({ event: series(id) }))
  // The first is no esports match and 98 is just over seven days old; 99 is exactly seven days old
  // and still counts.
  const entries = [finished('fb:m:2'), series(98, now - 7 * DAY - 1), series(99, now - 7 * DAY)]
  const asked = CatchUp.replayIds([...entries.map((event) => ({ event })), ...many], now)
  // 61 matches qualify, so the cap cuts the tail: 99 and then 0 to 48 remain.
  expect(asked).toHaveLength(50)
  expect(asked.slice(0, 2)).toEqual(['es:m:99', 'es:m:0'])
  // A fetched answer is held for less than a day; at exactly one day it has expired.
  expect([DAY - 1, DAY].map((age) => ReplayLink.isHeld({ fetchedAt: now - age }, now))).toEqual([true, false])
})

test('the service is asked about "Watch later" matches that are still to finish', () => {
  const shield = ShieldState.make({
    events: new Set(['unknown b', 'unknown a', 'soon', 'later', 'over', 'kept', 'watched']),
    watched: { watched: now },
  })
  const known = byId(
    match('football', 'scheduled', { id: 'soon' }),
    match('football', 'scheduled', { id: 'later', startTime: now }),
    finished('over'),
  )
  // "over" is finished, "kept" has a copy and "watched" is done with, so none is asked about.
  // Known matches come first, latest start leading, then the unknown ids in alphabetical order.
  const asked = CatchUp.liveQueryIds(shield, known, byId(finished('kept')))
  expect(asked).toEqual(['later', 'soon', 'unknown a', 'unknown b'])
})

test('watching one match of a clash sends the others to catch up', () => {
  const settings = {
    shield: ShieldState.make({ events: new Set(['a', 'b']), catchUp: new Set(['a']), watched: { c: now } }),
    clashPicks: { 'a+z': 'a', 'x+y': 'x' },
  }
  const group = { eventIds: ['a', 'b', 'c'] }
  // "d" is not in the group, so the call must change nothing.
  CatchUp.watchThis('a+b+c', 'd', group, settings)
  expect(settings.clashPicks).toEqual({ 'a+z': 'a', 'x+y': 'x' })

  CatchUp.watchThis('a+b+c', 'a', group, settings)
  // The older pick involving "a" is replaced, while the unrelated clash keeps its own.
  expect(settings.clashPicks).toEqual({ 'x+y': 'x', 'a+b+c': 'a' })
  // "a" leaves both sets, "b" and "c" enter both, and the watched mark on "c" is gone.
  expect(settings.shield).toEqual(
    ShieldState.make({ events: new Set(['b', 'c']), catchUp: new Set(['b', 'c']) }),
  )
})
