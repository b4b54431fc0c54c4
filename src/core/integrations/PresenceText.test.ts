/*
 * Checks which match Discord is told of, when its score is left out, and how long lines are cut.
 * The first test starts from defaults under which a score is shown and overrides one option at a
 * time, comparing whole results so that a leaked `state` fails.
 */
import { expect, it } from 'vitest'
import { kickOff, match } from '../../testing/match'
import { FollowedPlayer } from '../follows/FollowedPlayer'
import { FollowsState } from '../follows/FollowsState'
import { RendererRegistry } from '../renderers/RendererRegistry'
import { ShieldState } from '../settings/ShieldState'
import { PresenceText } from './PresenceText'

const registry = new RendererRegistry()
const atBreak = match('football', 'break', {
  id: 'pinned',
  score: { home: 2, away: 1 },
  status: { periodLabel: 'HT' },
})
/**
 * Starts a millisecond before `atBreak`, so `startMs` in a result tells which of the two was
 * picked.
 */
const live = match('football', 'live', { id: 'live', startTime: kickOff - 1 })
const ada = FollowedPlayer.decodeOrThrow({ id: 'ada', name: 'Ada', sport: 'football', teamIds: ['fb:tm:1'] })

const wanted = (options: Partial<Parameters<typeof PresenceText.wanted>[0]> = {}) =>
  PresenceText.wanted({
    isOn: true,
    isConfigured: true,
    liveEvents: [live, atBreak],
    pins: ['scheduled', 'pinned'],
    settings: { spoilerMode: false, shield: ShieldState.make() },
    follows: FollowsState.make({ players: [ada] }),
    registry,
    now: kickOff,
    timeZone: 'UTC',
    ...options,
  })

it('shows the first match in play, its score only where it may', () => {
  const names = { details: 'Watching Northgate v Southport', startMs: kickOff }
  const scheduled = match('football', 'scheduled', { id: 'scheduled' })
  const status = registry.football.statusText(atBreak, kickOff, 'UTC')
  // `scheduled` is pinned first but is not in play, so the pick moves on to `pinned`; a break
  // counts as in play.
  expect(wanted({ liveEvents: [live, scheduled, atBreak] })).toEqual({ ...names, state: `2–1 · ${status}` })
  expect(wanted({ settings: { spoilerMode: true, shield: ShieldState.make() } })).toEqual(names)
  const hiding = (fields: Partial<ShieldState>) =>
    wanted({ settings: { spoilerMode: false, shield: ShieldState.make(fields) } })
  expect(hiding({ events: new Set(['pinned']) })).toEqual(names)
  // The shield names only the player, so hiding this match depends on `ada` being in `follows`
  // with her team id.
  expect(hiding({ follows: [{ kind: 'player', id: 'ada' }] })).toEqual(names)
  expect(wanted({ liveEvents: [match('tennis', 'live', { score: {} })] })?.state).toBeUndefined()
  expect(wanted({ liveEvents: [match('formula-1', 'live')] })?.state).toBeUndefined()
  const off = [{ isOn: false }, { isConfigured: false }, { liveEvents: [scheduled] }]
  expect(off.map(wanted)).toEqual([undefined, undefined, undefined])
})

it('cuts a long line between two characters', () => {
  expect(PresenceText.clipped('a'.repeat(128))).toBe('a'.repeat(128))
  expect(PresenceText.clipped('a'.repeat(200))).toBe(`${'a'.repeat(127)}…`)
  // The letters and the space take 126 units and the joined emoji 8 more, which passes the 127
  // allowed. It is dropped whole, the space is trimmed, and 125 letters plus the ellipsis remain.
  expect(PresenceText.clipped(`${'a'.repeat(125)} 👩‍👩‍👧 and more`)).toBe(`${'a'.repeat(125)}…`)
})
