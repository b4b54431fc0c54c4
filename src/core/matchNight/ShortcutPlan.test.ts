/*
 * Checks which Shortcut runs a tick yields, in what order, and what text a run hands over. Most
 * tests go through one helper that completes a partial tick and compares the keys of the planned
 * runs, so each names just the fields that matter to it. The last test calls the input builder and
 * the unavailable runner directly.
 */
import { expect, it } from 'vitest'
import { kickOff, match } from '../../testing/match'
import type { Phase } from '../model/Event'
import { ShortcutAction } from '../model/ShortcutAction'
import { RendererRegistry } from '../renderers/RendererRegistry'
import { MINUTE, SECOND } from '../time/iso'
import { ShortcutPlan, ShortcutRun } from './ShortcutPlan'
import { UnavailableShortcutRunner } from './ShortcutRunner'

type Tick = Parameters<typeof ShortcutPlan.runs>[0]

const game = (id: string, phase: Phase = 'scheduled', startTime = kickOff) =>
  match('football', phase, { id, startTime })
const lights = (at: 'reminder' | 'kickOff') => () => ShortcutAction.make('Lights', at)

function runs(tick: Partial<Tick>): string[] {
  const all = ShortcutPlan.runs({
    events: [],
    previous: {},
    fired: [],
    rules: lights('kickOff'),
    done: new Set(),
    away: false,
    now: kickOff,
    registry: new RendererRegistry(),
    timeZone: 'UTC',
    clock: 'twentyFourHour',
    ...tick,
  })
  return all.map(ShortcutRun.key)
}

it('runs once at a kick-off that it saw coming', () => {
  const begun = { events: [game('a', 'live')], previous: { a: game('a') } }
  // The earlier copy was scheduled and the new one is live, which counts as a start. The lines
  // below change one condition each: a run already made, no earlier copy, a return from a break,
  // an absence, or a rule for the other moment.
  expect(runs(begun)).toEqual(['shortcut:a:kickOff'])
  expect(runs({ ...begun, done: new Set(['shortcut:a:kickOff']) })).toEqual([])
  expect(runs({ ...begun, previous: {} })).toEqual([])
  expect(runs({ ...begun, previous: { a: game('a', 'break') } })).toEqual([])
  expect(runs({ ...begun, away: true })).toEqual([])
  expect(runs({ ...begun, rules: lights('reminder') })).toEqual([])
})

it('runs with a reminder that has only just fired', () => {
  const reminded = (secondsAgo: number, phase?: Phase) => {
    const fired = { eventId: 'a', fireDate: kickOff - secondsAgo * SECOND }
    // The same reminder is passed twice, yet one run is expected, because the plan gathers event
    // ids in a set.
    return runs({ events: [game('a', phase)], fired: [fired, fired], rules: lights('reminder') })
  }
  // Exactly 600 seconds still counts as fresh and 601 doesn't. A finished match gets no run
  // however fresh its reminder is.
  expect([reminded(600), reminded(601), reminded(0, 'finished')]).toEqual([['shortcut:a:reminder'], [], []])
})

it('goes by start, then by match', () => {
  // The match d starts a minute earlier and so comes first. b and c start together, so their ids
  // decide, although c is listed before b.
  const events = [game('c', 'live'), game('b', 'live'), game('d', 'live', kickOff - MINUTE)]
  const previous = { b: game('b'), c: game('c'), d: game('d') }
  expect(runs({ events, previous })).toEqual(['d', 'b', 'c'].map((id) => `shortcut:${id}:kickOff`))
})

it('hands over what a Shortcut can take apart, and says that it can’t run here', () => {
  const event = match()
  const renderer = new RendererRegistry().renderer('football')
  const input = ShortcutPlan.input(event, renderer, 'Europe/Berlin', 'twelveHour')
  expect(input).toBe('Northgate v Southport · First League · 5:00 PM · fb:m:1')
  const lines: string[] = []
  const runner = new UnavailableShortcutRunner((line) => lines.push(line))
  runner.run({ eventId: event.id, moment: 'kickOff', name: 'Lights', input })
  expect(lines).toEqual(['shortcuts.failed: unavailable on this platform (fb:m:1, kickOff)'])
})
