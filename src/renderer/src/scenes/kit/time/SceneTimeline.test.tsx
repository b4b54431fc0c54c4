// @vitest-environment happy-dom
import { act, cleanup, render, screen } from '@testing-library/react'
import { afterEach, describe, expect, test } from 'vitest'
import { RecipeDurations } from '../../../../../core/animations/RecipeDurations'
import { SceneHandClock } from '../../testing/SceneHandClock'
import { SceneClock } from './SceneClock'
import { SceneTimeline, SceneTimeProvider } from './SceneTimeline'
import { onSceneFrame, setSceneClock } from './sceneTime'

// A timeline left mounted would keep reading in the frame loop that the tests share.
afterEach(cleanup)

describe('the frame loop', () => {
  test('reads at most every 5 ms and asks for no frame once nobody reads', () => {
    const clock = new SceneHandClock()
    const reads: string[] = []
    const stops = ['one', 'other'].map((name) => onSceneFrame(() => reads.push(name)))
    expect(clock.waiting).toBe(1)
    // Frames come 4 ms apart: the first is read at once, the second is too soon, the third is 8 ms
    // after the first and is read, the fourth is too soon again.
    for (let frame = 0; frame < 4; frame++) clock.frame(4)
    expect(reads).toEqual(['one', 'other', 'one', 'other'])

    stops[0]!()
    clock.frame()
    expect(reads.slice(4)).toEqual(['other'])
    stops[1]!()
    expect(clock.waiting).toBe(0)

    // Begins anew: nothing was read just before.
    const stop = onSceneFrame(() => reads.push('new'))
    // One millisecond after the last reading would be too soon, had the loop not forgotten that
    // reading when its last reader left.
    clock.frame(1)
    expect(reads.at(-1)).toBe('new')
    stop()
  })

  test('goes on as one loop when a reader makes way for another, or fails', () => {
    const clock = new SceneHandClock()
    let stopNext = () => {}
    const stop = onSceneFrame(() => {
      // Leaves the loop empty for a moment, which ends it; the next registration asks for a frame,
      // and the running one must not ask for a second. The new reader waits for the next frame, as
      // the current one goes through a copy.
      stop()
      stopNext = onSceneFrame(() => {
        throw new Error('a bad drawing')
      })
    })
    clock.frame()
    expect(clock.waiting).toBe(1)
    expect(() => clock.frame()).toThrow('a bad drawing')
    // The next frame is asked for even when a reader throws, so one failure doesn't stop the
    // others.
    expect(clock.waiting).toBe(1)
    stopNext()
    expect(clock.waiting).toBe(0)
  })
})

test('a timeline shows its scene’s date at every frame, and stands still on a pinned clock', () => {
  const clock = new SceneHandClock(80)
  const date = <SceneTimeline>{(timeline) => timeline.date}</SceneTimeline>
  const page = render(
    <>
      <p>{date}</p>
      <SceneTimeProvider origin={{ presentationStartMs: 1000, clockStartMs: 50 }}>
        <p>{date}</p>
      </SceneTimeProvider>
    </>,
  )
  const dates = () => screen.getAllByText(/\d/).map(({ textContent }) => Number(textContent))
  // The second date counts from its origin: 1000 + (80 − 50) = 1030.
  expect(dates()).toEqual([80, 1030])
  clock.frame()
  expect(dates()).toEqual([96, 1046])

  // Moving the clock sets state outside a frame, hence `act`; a frame flushes its own drawing.
  act(() => setSceneClock(() => 250))
  clock.frame()
  expect(dates()).toEqual([250, 1200])
  act(() => setSceneClock())
  // Two frames of 16 ms have passed since 80, one of them while the clock was pinned.
  expect(dates()).toEqual([112, 1062])

  page.unmount()
  expect(clock.waiting).toBe(0)
})

// Milliseconds at which each phase begins, in order, since the loop takes the phase before from
// the previous entry.
test.each([
  ['full', { action: 200, settle: 750, hold: 1000, done: 1500 }],
  ['compact', { action: 160, settle: 600, done: 800 }],
  ['reducedMotion', { action: 30, settle: 113, hold: 150, done: 3000 }],
] as const)('a %s scene changes its phase to the millisecond', (variant, starts) => {
  const start = Date.parse('2026-05-01T12:00:00Z')
  const clock = new SceneClock(start, RecipeDurations.standard('routine'), variant)
  let before = 'anticipation'
  for (const [phase, instant] of Object.entries(starts)) {
    expect([clock.phase(start + instant - 1), clock.phase(start + instant)]).toEqual([before, phase])
    before = phase
  }
  expect([-50, 0, clock.actionDuration * 500].map((passed) => clock.progress(start + passed))).toEqual([
    0, 0, 0.5,
  ])
})
