// @vitest-environment happy-dom
import { cleanup, render } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { shieldedClock, spokenClock } from './clockWords'
import { LiveChip } from './LiveChip'
import { LiveLight } from './LiveLight'

afterEach(() => {
  // Unmounts while the fake timers still stand, so that a lit light clears its timer with the
  // clearTimeout that belongs to it.
  cleanup()
  vi.useRealTimers()
  vi.unstubAllGlobals()
  // The test below sets getAnimations straight on the root element, which unstubbing the globals
  // doesn't undo.
  Reflect.deleteProperty(document.documentElement, 'getAnimations')
})

// The last two rows fit no spoken form and come back unchanged; "constructor" also shows that a
// name inherited by every object isn't taken for a table entry.
test.each([
  ["90+3'", '90 plus 3 minutes'],
  ["45+1'", '45 plus 1 minute'],
  ["1'", '1 minute'],
  ['16m', 'starts in 16 minutes'],
  ['HT', 'half time'],
  ['AET', 'after extra time'],
  ['FT pens', 'full time, penalties'],
  ['PEN 3–2', 'penalties, 3 to 2'],
  ['AD–40', 'advantage 40'],
  ['B5 · 2 out', 'bottom of the 5th, 2 out'],
  ['1h 0m', '1h 0m'],
  ['constructor', 'constructor'],
])('%s is read as "%s"', (clock, words) => {
  expect(spokenClock(clock)).toBe(words)
})

test('hidden scores leave a clock its words', () => {
  const rows = [
    ['live', 'Map 2', 'Live'],
    ['break', 'HT', 'HT'],
    ['break', "45'", 'Break'],
    ['break', undefined, 'Break'],
    ['finished', 'AET', 'AET'],
    ['finished', "90'", 'Final'],
    ['scheduled', '16m', '16m'],
  ] as const
  expect(rows.map(([state, clock]) => shieldedClock(state, clock))).toEqual(rows.map(([, , shown]) => shown))
})

test('the lights of every page fade with the wall clock, for as long as one is lit', () => {
  class CSSAnimation {
    /**
     * Lies on no 200 ms step, so a fade still at 123 was never placed.
     */
    currentTime = 123
    constructor(readonly animationName: string) {}
  }
  // Without this class or getAnimations on the root, the sync returns early and nothing would
  // move.
  vi.stubGlobal('CSSAnimation', CSSAnimation)
  // 8250 is 250 ms into a cycle of 4000, rounded down to the step at 200. The next step is 150 ms
  // away.
  vi.useFakeTimers({ now: 8250 })
  const [fade, other] = [new CSSAnimation('ty-led-fade'), new CSSAnimation('other')]
  Object.assign(document.documentElement, { getAnimations: () => [fade, other] })
  const { rerender } = render(<LiveLight state="on" />)
  const phases = [fade.currentTime]
  const pass = (ms: number) => {
    vi.advanceTimersByTime(ms)
    phases.push(fade.currentTime)
  }
  pass(149)
  pass(1)
  pass(3600)
  rerender(<LiveLight state="steady" />)
  pass(1000)
  // 8250 and 8399 give 200, 8400 gives 400, and 12000 begins a new cycle at 0. Once the light is
  // steady, nothing moves the fade.
  expect(phases).toEqual([200, 200, 400, 0, 0])
  // Animations of other names are left alone, and no timer outlasts the last lit light.
  expect([other.currentTime, vi.getTimerCount()]).toEqual([123, 0])
})

test('a live chip says "Live", and its light fades only while the clock runs', () => {
  const { container, rerender } = render(<LiveChip />)
  const fades = () => container.querySelectorAll('.ty-led-fade').length
  expect([container.textContent, fades()]).toEqual(['Live', 1])
  rerender(<LiveChip steady>HT</LiveChip>)
  expect([container.textContent, fades()]).toEqual(['HT', 0])
})
