/*
 * Checks what the shield's controls offer and say: whether a switch reads on, when a match can be
 * marked watched, which note explains what is hidden and which clash a match belongs to. `follows`
 * is empty, so the matches in these cases are shielded by their own id alone.
 */
import { describe, expect, it, test } from 'vitest'
import { kickOff, match } from '../../testing/match'
import { FollowsState } from '../follows/FollowsState'
import type { Event } from '../model/Event'
import { ShieldState } from '../settings/ShieldState'
import { ShieldControls } from './ShieldControls'
import { ShieldCopy } from './ShieldCopy'

const follows = FollowsState.make()
const settings = (shield: Partial<ShieldState>, spoilerMode = false) => ({
  spoilerMode,
  shield: ShieldState.make(shield),
})
const hidden = { events: new Set(['fb:m:1']) }

test('no word of the shield holds a middle dot', () => {
  expect(ShieldCopy.all().join('')).not.toContain('·')
})

describe('the switches', () => {
  it('read on for a match until it is watched, and for a follow while its key is kept', () => {
    const event = { kind: 'event', id: 'fb:m:1' } as const
    const watched = { ...hidden, watched: { 'fb:m:1': kickOff } }
    // A watched mark turns the switch off although the id is still in `events`.
    expect([hidden, watched, {}].map((shield) => ShieldControls.isOn(event, settings(shield)))).toEqual([
      true,
      false,
      false,
    ])
    const key = { kind: 'moment', id: 'derbies:x' } as const
    expect(ShieldControls.isOn({ kind: 'follow', key }, settings({ follows: [key] }))).toBe(true)
  })

  // A player's shield does nothing once he isn't followed, so a stored one isn't offered. A team's
  // still hides results and must stay possible to turn off.
  it.each([
    ['player', true, false],
    ['team', true, true],
    ['competition', false, false],
  ] as const)('of a %s that is followed no more, kept: %s', (kind, isKept, isOffered) => {
    const key = { kind, id: 'x' }
    const stored = settings({ follows: isKept ? [key] : [] })
    expect(ShieldControls.offersHideResults(key, false, stored)).toBe(isOffered)
    expect(ShieldControls.offersHideResults(key, true, stored)).toBe(true)
  })
})

describe('a hidden match', () => {
  const marks = (event: Event, stored = settings(hidden)) =>
    ShieldControls.marksWatched(event, stored, follows)

  it('can be marked watched once it has begun', () => {
    const phases = ['scheduled', 'live', 'break', 'finished', 'postponed'] as const
    const offered = phases.filter((phase) => marks(match('football', phase)))
    expect(offered).toEqual(['live', 'break', 'finished'])
    // The global switch hides the score too, but marking the match watched would not lift that, so
    // it isn't offered.
    expect(marks(match('football', 'live'), settings({}, true))).toBe(false)
  })

  it('says what hides it', () => {
    const note = (stored: ReturnType<typeof settings>) =>
      ShieldControls.hiddenNote(match('football', 'live'), stored, follows)
    expect(note(settings(hidden))).toBe('Results hidden until you mark it watched.')
    // With both in force the global note wins, since marking the match watched would reveal
    // nothing yet.
    expect(note(settings(hidden, true))).toBe('Scores are hidden. Change it in Settings, Scores.')
    expect(ShieldControls.standingsNote(settings({}, true))).toBe('Standings are hidden in Just remind me.')
    expect(ShieldControls.standingsNote(settings({}))).toBe(
      "Standings are hidden while you hide the result of one of this competition's matches.",
    )
  })
})

test('each match of a clash finds its group', () => {
  // 9e7 milliseconds are 25 hours, which puts the third match far past the two-hour span of the
  // others.
  const matches = ['a', 'b', 'alone'].map((id, i) =>
    match('football', 'scheduled', { id, startTime: kickOff + (i === 2 ? 9e7 : 0) }),
  )
  // The stored key a+gone is not the group's, but its pick a is a member, so the pick carries
  // over.
  const groups = ShieldControls.clashGroups(matches, { 'a+gone': 'a' }, kickOff)
  expect(Object.keys(groups)).toEqual(['a', 'b'])
  expect(groups.b).toEqual({ key: 'a+b', eventIds: ['a', 'b'], picked: 'a', catchUp: ['b'] })
})
