/*
 * Checks the pure decisions of the score bar's controller, and with them the choice of a display
 * and the layout of the menu. Every case hands in the facts it needs, such as settings, matches
 * and the present time, and compares the returned value, so no timer or window takes part.
 * Instants are in milliseconds; small helpers turn them into seconds from kick-off or into ISO
 * text so that the expected values can be read.
 */
import { expect, it } from 'vitest'
import { display } from '../../testing/island'
import { kickOff, match } from '../../testing/match'
import type { Event } from '../model/Event'
import { AppSettings } from '../settings/AppSettings'
import { IslandControllerLogic } from './IslandControllerLogic'
import { IslandMenu } from './IslandMenu'
import { type IslandScreen, IslandScreens } from './IslandScreens'
import type { IslandScene } from './IslandState'

const logic = IslandControllerLogic
const live = (id: string, phase: Event['status']['phase'] = 'live') => match('football', phase, { id })

it('passes a finished match with its final score before the next one', () => {
  const finished = live('a', 'finished')
  const steps = (featured: Event | undefined, feed: Event[], last?: string) =>
    logic.featuredSteps(featured, feed, last).map((event) => event && `${event.id} ${event.status.phase}`)
  // 'a' was applied last and the feed now has it finished, so it goes before the featured 'b'.
  // With nothing featured, the trailing undefined is the step that follows it.
  expect(steps(live('b'), [finished, live('b')], 'a')).toEqual(['a finished', 'b live'])
  expect(steps(undefined, [finished], 'a')).toEqual(['a finished', undefined])
  // Being the last one applied is not enough: 'a' is still live here, so it gets no extra step.
  // Below, the finished match is itself the featured one and must not appear twice.
  expect(steps(live('b'), [live('a'), live('b')], 'a')).toEqual(['b live'])
  expect(steps(finished, [finished], 'a')).toEqual(['a finished'])
})

it('wakes when a start is due and twenty minutes later, never for one beyond the hour', () => {
  const boundary = (secondsAgo: number, event = match()) => {
    const at = logic.nextKickoffBoundary([event], kickOff + secondsAgo * 1000)
    return at === undefined ? undefined : (at - kickOff) / 1000
  }
  // Both windows are closed at the near end: at 3600 seconds before, the start counts, one second
  // earlier it doesn't. From the start itself the boundary moves to 1200, and at 1200 nothing is
  // left, because a boundary has to lie after now.
  expect([-3601, -3600, 0, 1199, 1200].map((seconds) => boundary(seconds))).toEqual([
    undefined,
    0,
    1200,
    1200,
    undefined,
  ])
  expect(boundary(-60, match('football', 'scheduled', { status: { detail: 'Time TBD' } }))).toBeUndefined()
})

it('ends "today" at four in the morning on the computer’s clock', () => {
  const end = (time: string, timeZone = 'Europe/Berlin') =>
    new Date(logic.endOfToday(Date.parse(time), timeZone)).toISOString()
  expect(end('2026-10-17T21:30:00Z')).toBe('2026-10-18T02:00:00.000Z')
  // This is 03:59 in Berlin, so the day before hasn't ended yet. One minute later it is exactly
  // 04:00, and the end jumps to the next day.
  expect(end('2026-10-18T01:59:00Z')).toBe('2026-10-18T02:00:00.000Z')
  expect(end('2026-10-18T02:00:00Z')).toBe('2026-10-19T02:00:00.000Z')
  // The day after is asked for as 32 December, so this needs the day to carry over into January.
  expect(end('2026-12-31T23:30:00Z', 'UTC')).toBe('2027-01-01T04:00:00.000Z')
  // The night in which the clocks go back.
  expect(end('2026-10-24T22:00:00Z')).toBe('2026-10-25T03:00:00.000Z')
})

it('writes the settings of "Only for animations", or none when nothing changes', () => {
  const settings = { ...AppSettings.make(), islandEnabled: false, animationsEnabled: false }
  const on = logic.onlyAnimations(settings, true)!
  expect(on).toEqual({ ...settings, islandEnabled: true, islandScenesOnly: true, animationsEnabled: true })
  expect(logic.onlyAnimations(on, true)).toBeUndefined()
  // The bar being off counts as a change, even though the other two switches are set already.
  // Turning the choice off clears islandScenesOnly alone and leaves the bar and its animations on.
  expect(logic.onlyAnimations({ ...on, islandEnabled: false }, true)).toEqual(on)
  expect(logic.onlyAnimations(on, false)).toEqual({ ...on, islandScenesOnly: false })
  expect(logic.onlyAnimations(settings, false)).toBeUndefined()
})

it('asks for a longer scene only after its action, and twice a second at most', () => {
  // Holds just the fields that the hover logic reads, hence the cast.
  const scene = (variant: IslandScene['variant']) =>
    ({
      variant,
      startedAt: 0,
      recipe: { durations: { notchAction: 1.2, compact: 0.8 } },
    }) as unknown as IslandScene
  const ends = (['full', 'compact', 'reducedMotion'] as const).map((v) => logic.hoverHoldActionEnd(scene(v)))
  expect(ends).toEqual([1200, 800, 150])
  // 3499 is 499 ms after a request at 3000, so it is refused; at 3500 the half second is over and
  // the answer is 3500 + 1500.
  expect([undefined, 3000, 5000].map((last) => logic.hoverHoldRequest(3499, last))).toEqual([
    4999,
    undefined,
    // From before the clock was set back.
    4999,
  ])
  expect(logic.hoverHoldRequest(3500, 3000)).toBe(5000)
  // The later of two instants wins: the action's end at 1200, or the last request plus 500.
  expect([undefined, 3000].map((last) => logic.hoverHoldRetry(scene('full'), true, last))).toEqual([
    1200, 3500,
  ])
  expect(logic.hoverHoldRetry(scene('full'), false, 3000)).toBeUndefined()
})

it('places the bar on the chosen display while it is connected, else on the primary one', () => {
  const chosen = (screens: IslandScreen[], id: string) =>
    IslandScreens.choose(screens, { kind: 'display', id, name: 'Display' })?.screen.displayId
  const screens = [display('', false), display('1', false), display('2')]
  expect([chosen(screens, '1'), chosen(screens, '3'), chosen(screens, '')]).toEqual(['1', '2', '2'])
  // Without a primary display the first in the list serves, and without displays there is no
  // placement.
  expect([chosen([display('1', false)], '3'), chosen([], '3')]).toEqual(['1', undefined])
})

it('lays the menu out in its order', () => {
  const run = () => {}
  const toggle = { isOn: true, toggle: run }
  const always = { openMatch: run, hideHour: run, hideToday: run, onlyAnimations: toggle, settings: run }
  const lines = (actions: Parameters<typeof IslandMenu.makeMenu>[0]) =>
    IslandMenu.makeMenu(actions).map((item) =>
      item.kind === 'separator' ? '-' : `${item.title}${item.kind === 'item' && item.checked ? ' ✓' : ''}`,
    )
  const whole = { openStream: run, watchLater: toggle, hideMatch: run, hint: IslandMenu.barHint }
  expect(lines({ ...always, ...whole })).toEqual([
    'Open match',
    'Open stream window',
    'Watch later ✓',
    '-',
    'Hide this match',
    'Hide for 1 hour',
    'Hide for today',
    '-',
    'Only for animations ✓',
    '-',
    'Settings…',
    '-',
    'Drag the bar to move it, and drag its corner to change its size.',
  ])
  // Five entries in four groups, with three separators between them: a missing hint leaves no
  // separator behind.
  expect(lines(always)).toHaveLength(8)
})
