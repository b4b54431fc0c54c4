/*
 * Runs the alarm's window against a fake Electron, whose `desk` keeps the windows made and the
 * pointer. `ring` shows an alarm and returns the newest window, and the callbacks note in
 * `answers` what the person chose. The tests follow an alarm through joining matches, lost windows
 * and closing, up to the end of the program.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import type { AlarmPanelModel } from '../../core/alarm/AlarmPanelModel'
import { desk } from '../../testing/FakeWindow'
import { AlarmWindow } from './AlarmWindow'
import type { Rectangle } from './rectangles'

// Vitest hoists this above the imports, so the fake is imported inside the factory.
vi.mock('electron', async () => (await import('../../testing/FakeWindow')).fakeElectron)

const model: AlarmPanelModel = {
  title: 'Arsenal v Chelsea',
  line: 'Kick-off 20:00 · Premier League',
  others: [],
  snoozeEnabled: true,
}
const view = { title: model.title, line: model.line, snoozeEnabled: true, openInTallyfin: false }
let alarm: AlarmWindow
let mainWindow: Rectangle | undefined
let answers: string[]

beforeEach(() => {
  desk.windows = []
  mainWindow = undefined
  answers = []
  alarm = new AlarmWindow({
    // Reads `mainWindow` at each call, so a test can take the main window away between two alarms.
    anchor: () => mainWindow && { getBounds: () => mainWindow! },
    system: () => ({ theme: 'dark' }),
    icon: 'app.png',
    log: () => {},
  })
})

/**
 * Only notes the answer and leaves the alarm ringing, so one test can press several buttons in a
 * row.
 */
const answered = (answer: string) => () => void answers.push(answer)

function ring(changes: Partial<AlarmPanelModel> = {}) {
  alarm.show(
    { ...model, ...changes },
    {
      onSnooze: answered('snooze'),
      // As the controller does.
      onDismiss() {
        answers.push('dismiss')
        alarm.hide()
      },
      onWatch: answered('watch'),
      onOpenInTallyfin: answered('open'),
    },
  )
  return desk.windows.at(-1)!
}

it('tells its page who rings, once the page listens, and stays where it is when another match joins', () => {
  const window = ring()
  expect(alarm.currentView()).toEqual(view)
  expect(window.sent).toEqual([])
  expect(window.calls).toEqual(['screen-saver', 'show', 'top', 'focus'])
  window.webContents.emit('did-finish-load')
  // Stands for a person moving the window. The next ring must keep this `x`, as only a window that
  // isn't visible gets placed.
  window.setBounds({ ...window.bounds, x: 5 })

  const watch = { url: 'https://watch.test', label: 'Twitch', language: 'German' }
  ring({ others: ['Girona v Sevilla', 'Roma v Lazio'], watch })
  const joined = { ...view, also: 'Also: Girona v Sevilla, Roma v Lazio', watch: 'Watch on Twitch (German)' }
  // Only the second ring was sent. Loading pushes nothing by itself; the first view is there to be
  // asked for through `currentView`.
  expect(window.sent).toEqual([['alarm:show', joined]])
  expect([desk.windows.length, window.bounds.x]).toEqual([1, 5])
})

it('comes to the display of the main window, else to the one with the pointer', () => {
  desk.pointer = { x: 100, y: 100 }
  mainWindow = { x: 2100, y: 100, width: 960, height: 680 }
  // The alarm's middle is at 2700 + 180 = 2880, not at the main window's 2100 + 480 = 2580: it is
  // centred in the work area, not over that window.
  expect(ring().bounds).toEqual({ x: 2700, y: 420, width: 360, height: 200 })
  alarm.hide()
  mainWindow = undefined
  expect(ring().bounds).toMatchObject({ x: 780 })
})

it('has another window when its own is lost: at once, and a minute after that, while it rings', () => {
  vi.useFakeTimers()
  ring().destroy()
  vi.advanceTimersByTime(0)
  expect([desk.windows[1]!.isVisible(), alarm.currentView(), answers]).toEqual([true, view, []])
  desk.windows[1]!.destroy()
  vi.advanceTimersByTime(59_999)
  expect(desk.windows).toHaveLength(2)
  vi.advanceTimersByTime(1)
  expect(desk.windows).toHaveLength(3)
  desk.windows[2]!.destroy()
  // With nothing ringing any more, a renewal that is still due brings no window back.
  alarm.hide()
  vi.advanceTimersByTime(60_000)
  expect(desk.windows).toHaveLength(3)
  vi.useRealTimers()
})

it('is dismissed by whatever closes its window, but for the end of the program', () => {
  const window = ring()
  alarm.perform('snooze')
  alarm.perform('watch')
  alarm.perform('openInTallyfin')
  // The close is refused and turned into a dismissal, whose `hide` then takes the window away.
  expect(window.close()).toBe(false)
  expect([answers, alarm.isShowing, window.isVisible()]).toEqual([
    ['snooze', 'watch', 'open', 'dismiss'],
    false,
    false,
  ])
  // No alarm is left to answer, so the button calls nothing.
  alarm.perform('dismiss')
  expect(answers).toHaveLength(4)

  const last = ring()
  // Ends the window without a dismissal, and the ring after it makes no third window.
  alarm.destroy()
  ring()
  expect([last.isDestroyed(), answers.length, desk.windows.length]).toEqual([true, 4, 2])
})
