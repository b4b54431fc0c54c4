/*
 * Drives the gate that decides when the bar is on screen, with a clock moved by hand and counters
 * in place of a real window. The tests feed it draws, pointer and full-screen reports, then
 * measure how long the bar stays. The clock, the gate and the flags are shared variables, renewed
 * before each test; the gate reads the flags through callbacks, so a test can change them after
 * the gate is made.
 */
import { beforeEach, describe, expect, it, test } from 'vitest'
import { HandClock } from '../../../testing/HandClock'
import { type BarDrawInput, BarPresence, gateMode } from './BarPresence'

let clock: HandClock
let gate: BarPresence
let isFullScreen: boolean
let offers: boolean
/** The bar's window takes its time to come on screen. */
let isSlow: boolean
/** How often the system was asked for full-screen applications. */
let looks: number
/**
 * Counts the gate's word that something changed.
 */
let changes: number
let pointerLeft: number

const make = (mode?: 'moments' | 'always') =>
  new BarPresence({
    mode,
    now: clock.now,
    schedule: clock.schedule,
    // Counting here lets a test prove when the gate asks the system and when it doesn't.
    fullScreen: () => {
      looks += 1
      return isFullScreen
    },
    offerAllowed: () => offers,
    effects: {
      // False means that the window is not there yet; the test then reports it with `appeared`.
      show: () => !isSlow,
      hide: () => {},
      pointerLeft: () => {
        pointerLeft += 1
      },
      changed: () => {
        changes += 1
      },
    },
  })

// The clock must exist before `make`, which takes its `now` and `schedule` from it.
beforeEach(() => {
  clock = new HandClock(1_000_000)
  isFullScreen = false
  offers = false
  isSlow = false
  looks = 0
  changes = 0
  pointerLeft = 0
  gate = make()
})

/**
 * By default a collapsed bar for a match that may raise it, with "a" and "b" both live; `more`
 * overrides any of this.
 */
const draw = (eventId: string, phase: BarDrawInput['phase'], more: Partial<BarDrawInput> = {}) =>
  gate.draw({ kind: 'collapsed', eventId, phase, floorAllowed: true, liveEventIds: ['a', 'b'], ...more })
const scene = (sceneId: string) => draw('a', 'live', { kind: 'scene', sceneId })
/**
 * The same match with no scene, which is also how a playing scene ends.
 */
const rest = () => draw('a', 'live')

/** The seconds for which the bar stays if nothing else happens. */
function lasts(): number {
  // Moves the clock in steps of half a second and gives up after a minute, so 60 means that no end
  // came and 0 that the bar was not on screen at all. The time it used up stays used for the rest
  // of the test.
  const start = clock.now()
  while (gate.onScreen && clock.now() < start + 60_000) clock.advance(0.5)
  return (clock.now() - start) / 1000
}

function setFullScreen(isOn: boolean): void {
  // The flag comes first, because the gate asks for it when it hears of the change.
  isFullScreen = isOn
  gate.fullScreenChanged()
}

describe('with "moments", the bar comes up', () => {
  // Leaves "a" known as live and "b" as in a break, with the bar gone again, so that the cases
  // measure only what they do themselves.
  beforeEach(() => {
    draw('a', 'live')
    draw('b', 'break')
    expect(lasts()).toBe(8)
  })

  // The arrays only put several calls in order; what they return is ignored.
  it.each<[string, () => void, number]>([
    ['not for a steady match', () => draw('a', 'live'), 0],
    ['not for the rotation between matches', () => [draw('b', 'break'), draw('a', 'live')], 0],
    ['not for a match first seen live', () => draw('c', 'live', { liveEventIds: ['a', 'b', 'c'] }), 0],
    ['for a break', () => draw('a', 'break'), 8],
    ['for play going on', () => draw('b', 'live'), 8],
    ['not for the end', () => draw('a', 'finished'), 0],
    ['not for a match followed quietly', () => draw('a', 'break', { floorAllowed: false }), 0],
    ['for a countdown', () => draw('d', 'scheduled', { kind: 'countdown' }), 8],
    ['for the first draw after a hide', () => [gate.coreHide(), draw('b', 'break')], 8],
    ['not for a break of a hidden match', () => draw('a', 'break', { hidesResult: true }), 0],
    ['for the start of one', () => [draw('a', 'scheduled'), draw('a', 'live', { hidesResult: true })], 8],
    ['for a scene, as long as it plays', () => scene('goal'), 60],
    ['after a scene', () => [scene('goal'), rest()], 8],
    ['for a peek', () => gate.peek(4), 4],
    ['until it is let go', () => gate.keep(), 60],
    ['until the controller hides it', () => [gate.keep(), gate.coreHide(), draw('a', 'finished')], 0],
    ["not for a pointer that can't be on it", () => [gate.hover(true), gate.busy('drag', true)], 0],
  ])('%s', (_when, act, seconds) => {
    act()
    expect(lasts()).toBe(seconds)
    // No timer may be left over, neither after the bar has gone nor while something without an end
    // keeps it.
    expect(clock.due).toHaveLength(0)
  })

  it.each<[string, () => void, number]>([
    ['the pointer on it', () => gate.hover(true), 60],
    ['the pointer leaving it', () => [gate.hover(true), clock.advance(20), gate.hover(false)], 3],
    ['a drag whose end is lost', () => gate.busy('drag', true), 11],
    ['a menu whose end is lost', () => gate.busy('menu', true), 30],
    ['a second trigger', () => [clock.advance(5), draw('a', 'live')], 8],
  ])('and is held by %s', (_what, act, seconds) => {
    // The break alone would hold the bar for 8 seconds. The second trigger comes 6 seconds after
    // it and moves the end to 14, so 8 are left again.
    draw('a', 'break')
    clock.advance(1)
    act()
    expect(lasts()).toBe(seconds)
  })
})

it.each([
  ['from its being on screen', 20, 8],
  ['from half a minute on, where it never is', 60, 0],
])('is there for its time, counted %s', (_from, loading, left) => {
  // The draw's 8 seconds start when the window appears, 20 seconds later. After 60 they have run
  // out, as they count from half a minute at the latest: 30 + 8 = 38.
  isSlow = true
  draw('a', 'live')
  clock.advance(loading)
  gate.appeared()
  expect([lasts(), clock.due]).toEqual([left, []])
  // What went before it came counts for nothing.
  isSlow = false
  draw('a', 'break')
  expect(lasts()).toBe(8)
})

describe('letting the bar go', () => {
  it('removes it under the pointer, until the next scene', () => {
    scene('first')
    gate.hover(true)
    gate.letGo()
    // The pointer never reported leaving, so the gate has to tell that itself, once.
    expect([gate.onScreen, pointerLeft]).toEqual([false, 1])
    // The same scene drawn again, or its end, doesn't undo the letting go; only a scene with
    // another id does.
    scene('first')
    rest()
    expect(gate.onScreen).toBe(false)
    scene('second')
    expect(gate.onScreen).toBe(true)
  })

  it('waits for a drag', () => {
    rest()
    gate.busy('drag', true)
    // Taking the window away during a drag would cut the drag off, so the wish is kept until its
    // end.
    gate.letGo()
    expect(gate.onScreen).toBe(true)
    gate.busy('drag', false)
    expect(gate.onScreen).toBe(false)
  })
})

test('a change of mode shows the bar for a moment, and takes back a keep', () => {
  gate = make('always')
  rest()
  expect(lasts()).toBe(60)
  gate.setMode('moments')
  expect(lasts()).toBe(8)
  gate.keep()
  gate.setMode('always')
  // The round trip through "always" must drop the keep, or the bar would stay for good.
  gate.setMode('moments')
  expect([gate.kept, lasts()]).toEqual([false, 8])
  expect([gateMode('moments', true), gateMode('moments', false), gateMode('always', false)]).toEqual([
    'always',
    'moments',
    'always',
  ])
})

test('a bar that is not drawn can not be kept; pages and tray hear that one has come up', () => {
  gate.keep()
  expect([gate.kept, changes]).toEqual([false, 0])
  rest()
  expect([gate.onScreen, changes]).toEqual([true, 1])
})

test('an offer that the pointer has just left keeps its time through a change of mode', () => {
  offers = true
  rest()
  setFullScreen(true)
  gate.hover(true)
  clock.advance(20)
  gate.hover(false)
  // The change of mode must not start a longer time: the 3 seconds from the pointer leaving still
  // count.
  gate.setMode('always')
  expect([gate.offering, lasts()]).toEqual([true, 3])
})

test('a clock set back keeps the bar no longer', () => {
  rest()
  // Back from 1,000,000 to 10,000 ms, then 999 seconds on to 1,009,000, one second past the end of
  // the 8 that the draw gave.
  clock.jumpTo(clock.now() - 990_000)
  clock.advance(990 + 9)
  expect(gate.onScreen).toBe(false)
})

describe.each(['moments', 'always'] as const)('a full-screen application, with "%s"', (mode) => {
  beforeEach(() => {
    gate = make(mode)
    scene('goal')
  })

  it('holds back a bar whatever keeps it, and gives it back while that still holds', () => {
    gate.keep()
    gate.hover(true)
    setFullScreen(true)
    expect([gate.onScreen, gate.heldBack]).toEqual([false, true])
    // A peek gets through where a keep and the pointer don't, but only for its own time.
    gate.peek(8)
    expect(lasts()).toBe(8)
    setFullScreen(false)
    expect(gate.onScreen).toBe(true)
  })

  it('brings one offer a spell, which stays under the pointer', () => {
    offers = true
    setFullScreen(true)
    expect([gate.offering, lasts()]).toEqual([true, 5])
    setFullScreen(false)
    // Exactly 120 seconds away still belong to the same spell, whose offer is used up; a
    // millisecond more begins a new one.
    clock.advance(120)
    setFullScreen(true)
    expect(gate.onScreen).toBe(false)
    setFullScreen(false)
    clock.advance(120.001)
    setFullScreen(true)
    gate.hover(true)
    clock.advance(20)
    expect(gate.offering).toBe(true)
    gate.hover(false)
    expect(lasts()).toBe(3)
  })

  it('lets the bar show this time: for the rest of the spell, and through hides between scenes', () => {
    offers = true
    setFullScreen(true)
    gate.showThisTime()
    expect([gate.onScreen, gate.offering]).toEqual([true, false])
    gate.coreHide()
    // 60 seconds away keep the spell and its permission, so the next scene shows without an offer.
    // The 130 further down end both.
    setFullScreen(false)
    clock.advance(60)
    setFullScreen(true)
    scene('next')
    expect([gate.onScreen, gate.offering]).toEqual([true, false])
    setFullScreen(false)
    clock.advance(130)
    setFullScreen(true)
    expect([gate.offering, gate.shownThisSpell]).toEqual([true, false])
  })

  it('spends its offer on a peek', () => {
    offers = true
    gate.peek(8)
    setFullScreen(true)
    expect([gate.offering, lasts()]).toEqual([false, 8])
  })

  it('is a new spell after the switch was off', () => {
    offers = true
    setFullScreen(true)
    expect(lasts()).toBe(5)
    // Set without the helper, since the gate hears of the switch and not of a change. The next
    // full-screen report then brings an offer without the wait of 120 seconds.
    isFullScreen = false
    gate.fullScreenSwitchedOff()
    expect([gate.onScreen, gate.spellWaiting]).toEqual([true, false])
    setFullScreen(true)
    expect(gate.offering).toBe(true)
  })

  it.each<[string, () => void, boolean]>([
    ['for three hours', () => clock.advance(3 * 3600 - 1), true],
    ['no longer', () => clock.advance(3 * 3600), false],
    [
      'for three hours more after a return',
      () => {
        // The return a minute before the end starts the three hours afresh, so one second less
        // than three hours later the spell is still known.
        clock.advance(3 * 3600 - 60)
        setFullScreen(false)
        clock.advance(30)
        setFullScreen(true)
        clock.advance(3 * 3600 - 1)
      },
      true,
    ],
    ['not once the bar is switched off', () => gate.forgetSpell(), false],
  ])('is remembered with nothing drawn %s', (_how, act, isRemembered) => {
    offers = true
    setFullScreen(true)
    gate.coreHide()
    act()
    gate.fullScreenChanged()
    expect(gate.spellRemembered).toBe(isRemembered)
    // A new scene gives the gate something to show: it makes an offer only if the spell was
    // forgotten.
    scene('next')
    expect(gate.offering).toBe(!isRemembered)
  })
})

test('the system is asked before the bar appears, and not while it shows or has nothing to show', () => {
  isFullScreen = true
  rest()
  expect([gate.onScreen, looks]).toEqual([false, 1])
  isFullScreen = false
  rest()
  expect([gate.onScreen, looks]).toEqual([true, 2])
  // A bar already on screen is redrawn without asking again, and after the hide a report finds
  // nothing to show, so the count stays at 2.
  for (let i = 0; i < 10; i++) rest()
  gate.coreHide()
  gate.fullScreenChanged()
  expect(looks).toBe(2)
})

test('after its stop the gate does nothing', () => {
  rest()
  gate.stop()
  // Reset after the stop, so that only what the later calls cause is counted.
  changes = 0
  gate.coreHide()
  scene('goal')
  gate.peek(8)
  gate.letGo()
  setFullScreen(true)
  expect([changes, clock.due]).toEqual([0, []])
})
