/*
 * Checks the rotation of the bar among its candidates as a pure function of position, ids and
 * time. Most cases start from one position, 'b' on show since a fixed instant, and look at which
 * match follows and when its turn began.
 */
import { describe, expect, it } from 'vitest'
import { IslandCycle } from './IslandCycle'

const since = 1_000_000
const b = { eventId: 'b', shownSince: since }
const abc = ['a', 'b', 'c']

/**
 * Returns the match and the start of its turn in seconds after `since`, so 0 means that the turn
 * was not restarted.
 */
const step = (seconds: number, ids: string[], options: { holding?: boolean; kept?: string } = {}) => {
  const now = since + seconds * 1000
  const { eventId, shownSince } = IslandCycle.step(b, ids, options.holding ?? false, now, options.kept)
  return [eventId, (shownSince - since) / 1000]
}

describe('the rotation', () => {
  it('gives each match ten seconds, in turn', () => {
    expect(IslandCycle.step(IslandCycle.start, abc, false, since)).toEqual({
      eventId: 'a',
      shownSince: since,
    })
    // The turn ends at exactly ten seconds, and the last candidate wraps round to the first.
    expect([step(9.999, abc), step(10, abc), step(10, ['a', 'b'])]).toEqual([
      ['b', 0],
      ['c', 10],
      ['a', 10],
    ])
    expect(step(60, ['b'])).toEqual(['b', 0])
    expect(IslandCycle.nextSwitch(b, 3, false)).toBe(since + 10_000)
    expect([IslandCycle.nextSwitch(b, 1, false), IslandCycle.nextSwitch(b, 3, true)]).toEqual([
      undefined,
      undefined,
    ])
  })

  it('goes to the first match when the one on show is gone, held or not', () => {
    expect(step(5, ['a', 'c'])).toEqual(['a', 5])
    expect(step(5, ['a', 'c'], { holding: true })).toEqual(['a', 5])
    expect(step(5, [])).toEqual([undefined, 0])
  })

  it('stands still while held, and longest on the match under the pointer', () => {
    // Holding restarts the turn at each step, so a released match still gets its full ten seconds.
    expect(step(30, abc, { holding: true })).toEqual(['b', 30])
    expect(step(5, abc, { holding: true, kept: 'c' })).toEqual(['c', 5])
    expect(step(5, abc, { kept: 'gone' })).toEqual(['b', 0])
  })

  it('stays on a scene’s match after the scene, if it is still a candidate', () => {
    const now = since + 5000
    expect(IslandCycle.continuing('c', b, abc, now)).toEqual({ eventId: 'c', shownSince: now })
    expect(IslandCycle.continuing('gone', b, abc, now)).toBe(b)
  })

  it('goes on within a turn after the clock was set back', () => {
    const anHourAgo = since - 3_600_000
    const position = IslandCycle.step(b, abc, false, anHourAgo)
    // The turn is moved to the earlier time; otherwise 'b' would stay for an hour more.
    expect(position).toEqual({ eventId: 'b', shownSince: anHourAgo })
    expect(IslandCycle.step(position, abc, false, anHourAgo + 10_000).eventId).toBe('c')
  })
})
