/*
 * Checks how ClashPlanner turns matches into clashes and carries the person's picks over to them.
 * Matches are placed in minutes from a shared kick-off, so whether two clash follows from start
 * plus length. The groups feed the cases on picking; stale picks and candidates work on plain
 * match lists.
 */
import { describe, expect, it, test } from 'vitest'
import { kickOff, match, side } from '../../testing/match'
import { FollowedPlayer } from '../follows/FollowedPlayer'
import { FollowsState } from '../follows/FollowsState'
import type { Event } from '../model/Event'
import { MINUTE } from '../time/iso'
import { ClashPlanner } from './ClashPlanner'

const at = (id: string, minutes: number, made: Event = match()): Event => ({
  ...made,
  id,
  startTime: kickOff + minutes * MINUTE,
})

describe('matches clash', () => {
  const keys = (...matches: Event[]) => ClashPlanner.groups(matches).map(({ key }) => key)

  it('while one is expected to be on as another starts', () => {
    // A default match lasts 120 minutes and its end is exclusive, so 119 clashes and 120 doesn't.
    // Keys sort as text, which puts m:10 before m:9.
    expect(keys(at('m:9', 0), at('m:10', 119))).toEqual(['m:10+m:9'])
    expect(keys(at('a', 0), at('b', 120))).toEqual([])
  })

  it('through one another, and through a long one', () => {
    expect(keys(at('a', 0), at('b', 100), at('c', 200), at('d', 400))).toEqual(['a+b+c'])
    const oneDay = at('odi', 0, match('cricket', 'scheduled', { format: 'odi' }))
    // The long match runs to 480. The early one ends at 240 and must not pull the end back, or the
    // late one at 360 would fall out of the group.
    expect(ClashPlanner.groups([at('late', 360), at('early', 120), oneDay])).toEqual([
      { key: 'early+late+odi', eventIds: ['odi', 'early', 'late'], catchUp: [] },
    ])
  })

  it('by the length of each', () => {
    const oneDay = at('odi', 0, match('cricket', 'scheduled', { format: 'odi' }))
    const mayOverlap = (minutes: number) => {
      const other = at('a', minutes)
      return [ClashPlanner.mayOverlap(oneDay, other), ClashPlanner.mayOverlap(other, oneDay)]
    }
    expect([-121, -119, 479, 480].map(mayOverlap)).toEqual([false, true, true, false].map((is) => [is, is]))
  })

  it('only while they are still to be watched, from the start that is expected', () => {
    const estimated = match('esports', 'scheduled', {
      estimate: {
        startTime: kickOff + 180 * MINUTE,
        confidence: 'high',
        basis: 'schedule',
        at: kickOff,
      },
    })
    // The estimate starts at 180, after a has ended at 120, and the finished b is left out.
    expect(keys(at('a', 0), at('b', 10, match('football', 'finished')), estimated)).toEqual([])
    // Of two copies with one id the first counts, else the key would name a twice.
    expect(keys(at('a', 0), at('a', 10), at('b', 10, match('football', 'break')))).toEqual(['a+b'])
  })

  // Neither 7/6 nor 1.25 hours is in the planner's own table or its two-hour fallback, so both
  // come from `MatchLength.series`.
  it.each([
    [match('esports', 'scheduled', { bestOf: 5 }), 4],
    [match('esports', 'scheduled', { bestOf: undefined, firstTo: 4 }), 2],
    [match('esports', 'scheduled', { title: 'rl', bestOf: 7 }), 7 / 6],
    [match('esports', 'scheduled', { title: 'mlbb', bestOf: undefined, firstTo: 2 }), 1.25],
    [match('cricket', 'scheduled', { playDates: ['1', '2', '3', '4', '5'] }), 7.5],
    [match('formula-1', 'scheduled', { round: 'Practice 1' }), 1],
  ])('over a typical length %#', (event, hours) => {
    expect(ClashPlanner.duration(event)).toBe(hours * 3600)
  })
})

test('a clash is picked for, and the pick outlives a change of the group', () => {
  const groups = ClashPlanner.groups([at('a', 0), at('b', 0), at('c', 0)])
  const pick = (picks: Record<string, string>) => ClashPlanner.pick(groups, picks)[0]
  // The exact key wins, though a+b sorts before it.
  expect(pick({ 'a+b': 'b', 'a+b+c': 'a', 'x+y': 'x' })).toMatchObject({ picked: 'a', catchUp: ['b', 'c'] })
  // Without an exact key the first fitting pick in key order counts, whatever the order of
  // insertion.
  expect(pick({ 'c+d': 'c', 'a+b': 'b' })).toMatchObject({ picked: 'b', catchUp: ['a', 'c'] })
  expect(pick({ 'a+x': 'x' })).not.toHaveProperty('picked')
})

test('a pick is done with once a match of its clash has finished', () => {
  const known = [at('a', 0, match('football', 'finished')), at('b', 0)]
  // An earlier version began its keys with a plus.
  const picks = { '+x+a': 'x', 'b+c': 'b', '+b': 'b', 'b+d': 'a', 'gone+too': 'gone' }
  // The finished a is named in the key +x+a and is itself the pick of b+d. Unknown ids make
  // nothing stale.
  expect(ClashPlanner.stalePicks(known, picks)).toEqual(['+x+a', 'b+d'])
})

test('a match that only a competition brings in clashes with nothing', () => {
  const follows = FollowsState.make({
    competitions: [{ id: 'fb:lg:1', name: 'First League', sport: 'football' } as never],
    players: [
      FollowedPlayer.decodeOrThrow({ id: 'p', name: 'Ines', sport: 'football', teamIds: ['fb:tm:7'] }),
    ],
  })
  const players = at('his', 0, match('football', 'scheduled', { away: side('fb:tm:7', 'Westhaven') }))
  const candidates = ClashPlanner.candidates([at('league', 0), at('pinned', 0), players], follows, ['pinned'])
  // The last one gets in through its away side, a team of the followed player.
  expect(candidates.map(({ id }) => id)).toEqual(['pinned', 'his'])
})
