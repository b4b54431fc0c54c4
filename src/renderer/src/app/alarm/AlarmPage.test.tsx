// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { AlarmView } from '../../../../shared/AlarmView'
import { AlarmPage } from './AlarmPage'

const view: AlarmView = {
  title: 'Arsenal v Chelsea',
  line: 'Kick-off 20:00 · Premier League',
  openInTallyfin: false,
  snoozeEnabled: true,
}
/**
 * `answer` settles the page's request for the current alarm and exists only once the page has
 * asked; `tell` pushes a view, as a newly ringing alarm would.
 */
let answer: (current?: AlarmView) => void
let tell: (view: AlarmView) => void
let acts: unknown[]

beforeEach(() => {
  vi.useFakeTimers()
  acts = []
  // Stands in for the bridge. The request for the current alarm stays open until a test answers
  // it, and any other call is recorded by its action.
  vi.stubGlobal('tallyfin', {
    onAlarm(listener: typeof tell) {
      tell = listener
      return () => {}
    },
    call: (path: string, [action]: unknown[]) =>
      path === 'alarm.current'
        ? new Promise((resolve) => {
            answer = resolve
          })
        : Promise.resolve(acts.push(action)),
  })
})
// The page is taken down first, while the bridge and the clock it was drawn with are still in
// place.
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

const buttons = () => screen.queryAllByRole('button').map(({ textContent }) => textContent)

test('shows the newest view, with a button for each way to answer', async () => {
  render(<AlarmPage />)
  expect(document.body.textContent).toBe('')
  act(() => tell({ ...view, also: 'Also: Roma v Lazio', watch: 'Watch on Sky Sports', openInTallyfin: true }))
  // The answer comes after the push and must not replace it, so the title stays Arsenal v Chelsea.
  await act(async () => answer({ ...view, title: 'Roma v Lazio' }))
  expect(screen.getByRole('alertdialog', { name: 'Arsenal v Chelsea', description: view.line })).toBeTruthy()
  for (const button of screen.getAllByRole('button')) fireEvent.click(button)
  expect(acts).toEqual(['watch', 'openInTallyfin', 'snooze', 'dismiss'])

  act(() => tell({ ...view, snoozeEnabled: false }))
  // A snooze that isn't allowed keeps its button, disabled, while the other two buttons go.
  expect(buttons()).toEqual(['Snooze 5 min', 'Dismiss'])
  expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Snooze 5 min' }).disabled).toBe(true)
})

test('Escape and Enter dismiss, but Enter on a button is that button’s own', async () => {
  render(<AlarmPage />)
  await act(async () => answer(view))
  vi.advanceTimersByTime(1000)
  expect(document.activeElement?.textContent).toBe('Dismiss')
  // A fired keydown brings no click with it, so an empty list shows that the page itself did
  // nothing.
  fireEvent.keyDown(screen.getByRole('button', { name: 'Snooze 5 min' }), { key: 'Enter' })
  fireEvent.keyDown(document.body, { key: 'Shift' })
  expect(acts).toEqual([])
  fireEvent.keyDown(document.body, { key: 'Enter' })
  fireEvent.keyDown(screen.getByRole('button', { name: 'Snooze 5 min' }), { key: 'Escape' })
  expect(acts).toEqual(['dismiss', 'dismiss'])
})

test('keys answer once nothing has been written for a second, and wait again when another match rings', async () => {
  render(<AlarmPage />)
  await act(async () => answer(view))
  const dismiss = document.activeElement!
  /** Whether the key does what it always does there, as it goes down and as it comes up. */
  const press = (afterMs: number, key: string, repeat = false) => {
    vi.advanceTimersByTime(afterMs)
    // `fireEvent` gives false when the event's default was prevented, so false twice means the key
    // was swallowed both going down and coming up.
    return [fireEvent.keyDown(dismiss, { key, repeat }), fireEvent.keyUp(dismiss, { key })]
  }
  const dead = [false, false]
  const alive = [true, true]
  // Somebody types on, and holds a key down.
  expect(press(999, ' ')).toEqual(dead)
  expect(press(0, 'g')).toEqual(dead)
  // A full second has passed since the `g`, so it is the repeat alone that keeps this one dead.
  expect(press(1000, ' ', true)).toEqual(dead)
  press(0, 'o')
  // Somebody impatient is heard all the same.
  expect(press(400, 'Escape')).toEqual(dead)
  expect(press(400, 'Escape')).toEqual(dead)
  expect(acts).toEqual([])
  // 400, 400 and 200 make the second since the `o`: the two Escapes didn't start the wait anew.
  expect(press(200, 'Tab')).toEqual(alive)
  // The next word after a pause.
  press(5000, 'a')
  // The `a` started the wait again, and this early space doesn't: 200 and 800 make the second.
  expect(press(200, ' ')).toEqual(dead)
  expect(press(800, ' ')).toEqual(alive)

  // Space went down for the alarm alone, and comes up for both.
  act(() => tell({ ...view, also: 'Also: Roma v Lazio' }))
  // A button is clicked when space comes up, so letting this through would dismiss a match nobody
  // has read about yet.
  expect(fireEvent.keyUp(dismiss, { key: ' ' })).toBe(false)
  expect(press(999, 'Enter')).toEqual(dead)
  expect(press(1000, 'Enter')).toEqual(alive)
})
