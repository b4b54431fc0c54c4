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
let answer: (current?: AlarmView) => void
let tell: (view: AlarmView) => void
let acts: unknown[]

beforeEach(() => {
  acts = []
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
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

const buttons = () => screen.queryAllByRole('button').map(({ textContent }) => textContent)

test('shows the newest view, with a button for each way to answer', async () => {
  render(<AlarmPage />)
  expect(document.body.textContent).toBe('')
  act(() => tell({ ...view, also: 'Also: Roma v Lazio', watch: 'Watch on Sky Sports', openInTallyfin: true }))
  await act(async () => answer({ ...view, title: 'Roma v Lazio' }))
  expect(screen.getByRole('alertdialog', { name: 'Arsenal v Chelsea', description: view.line })).toBeTruthy()
  for (const button of screen.getAllByRole('button')) fireEvent.click(button)
  expect(acts).toEqual(['watch', 'openInTallyfin', 'snooze', 'dismiss'])

  act(() => tell({ ...view, snoozeEnabled: false }))
  expect(buttons()).toEqual(['Snooze 5 min', 'Dismiss'])
  expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Snooze 5 min' }).disabled).toBe(true)
})

test('Escape and Enter dismiss, but Enter on a button is that button’s own', async () => {
  render(<AlarmPage />)
  await act(async () => answer(view))
  expect(document.activeElement?.textContent).toBe('Dismiss')
  fireEvent.keyDown(screen.getByRole('button', { name: 'Snooze 5 min' }), { key: 'Enter' })
  fireEvent.keyDown(document.body, { key: 'a' })
  expect(acts).toEqual([])
  fireEvent.keyDown(document.body, { key: 'Enter' })
  fireEvent.keyDown(screen.getByRole('button', { name: 'Snooze 5 min' }), { key: 'Escape' })
  expect(acts).toEqual(['dismiss', 'dismiss'])
})
