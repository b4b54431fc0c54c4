// @vitest-environment happy-dom
import { cleanup, render } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { shieldedClock, spokenClock } from './clockWords'
import { LiveChip } from './LiveChip'
import { phaseStartMs, syncLivePhase } from './livePhase'

afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

test.each([
  ["90+3'", '90 plus 3 minutes'],
  ["45+1'", '45 plus 1 minute'],
  ["1'", '1 minute'],
  ['16m', 'starts in 16 minutes'],
  ['HT', 'half time'],
  ['AET', 'after extra time'],
  ['FT pens', 'FT pens'],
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

test('every page puts its lights on the phase of the wall clock', () => {
  expect([10_000, 8000, -1000].map((origin) => phaseStartMs(origin, 4000))).toEqual([-2000, 0, -3000])

  class CSSAnimation {
    startTime = 123
    constructor(readonly animationName: string) {}
  }
  vi.stubGlobal('CSSAnimation', CSSAnimation)
  const [fade, other] = [new CSSAnimation('ty-led-fade'), new CSSAnimation('other')]
  const root = { getAnimations: () => [fade, other] } as unknown as Element
  syncLivePhase(root)
  expect([fade.startTime, other.startTime]).toEqual([phaseStartMs(performance.timeOrigin, 4000), 123])
})

test('a live chip says "Live", and its light fades only while the clock runs', () => {
  const { container, rerender } = render(<LiveChip />)
  const fades = () => container.querySelectorAll('.ty-led-fade').length
  expect([container.textContent, fades()]).toEqual(['Live', 1])
  rerender(<LiveChip steady>HT</LiveChip>)
  expect([container.textContent, fades()]).toEqual(['HT', 0])
})
