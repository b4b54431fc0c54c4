/*
 * Plays the focus and the timers by hand to see which window the menu opens on and when its caller
 * hears of the end. Opening makes an invisible owner window, and either its focus or the end of
 * the wait puts the menu up. Fake windows are collected in desk, while the one open menu is kept
 * in a variable of this module.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { desk, FakeWindow } from '../../testing/FakeWindow'
import { BarMenu } from './BarMenu'

/** The menu that is open. Who asks for another closes it, and opens none. */
let open: FakeMenu | undefined
class FakeMenu {
  place: object = {}
  private closed = () => {}

  popup({ callback, ...place }: { callback: () => void }): void {
    if (open) {
      open.closePopup()
      return
    }
    open = this
    this.place = place
    this.closed = callback
  }

  closePopup(): void {
    if (open !== this) return
    // Cleared before the callback, which closes the menu once more and must find nothing open.
    open = undefined
    this.closed()
  }
}

vi.mock('electron', async () => {
  // Imported inside, because the factory is moved above the file's own imports.
  const { fakeElectron, FakeWindow } = await import('../../testing/FakeWindow')
  return { ...fakeElectron, BaseWindow: FakeWindow, Menu: { buildFromTemplate: () => new FakeMenu() } }
})

let bar: FakeWindow | undefined
let isShownByTray: boolean
let closed: string[]
let menu: BarMenu

beforeEach(() => {
  vi.useFakeTimers()
  desk.clear()
  desk.pointer = { x: 1650, y: 990 }
  open = undefined
  closed = []
  isShownByTray = false
  bar = new FakeWindow({ x: 1604, y: 968, width: 300, height: 56 })
  menu = new BarMenu({
    tray: () => ({ popUpAt: () => isShownByTray }),
    window: () => bar as never,
    log: () => {},
  })
})
afterEach(() => {
  vi.useRealTimers()
})

/** Answers the window that is to have the menu. */
function popUp(name: string): FakeWindow {
  menu.popUp([], () => closed.push(name))
  return desk.windows.at(-1)!
}

it('belongs to a window that has the focus, and to the bar where that gets none', () => {
  const owner = popUp('first')
  expect([owner.bounds, open]).toEqual([{ x: 1650, y: 990, width: 1, height: 1 }, undefined])
  owner.emit('focus')
  // Well past the 200 ms wait: the focus has cancelled it, so the menu stays on its owner.
  vi.advanceTimersByTime(1000)
  expect(open?.place).toEqual({ window: owner, x: 0, y: 0 })
  open?.closePopup()
  expect([closed, owner.isVisible()]).toEqual([['first'], false])

  const unfocused = popUp('second')
  vi.advanceTimersByTime(200)
  // Too late to count: the wait has run out and the menu is on the bar already.
  unfocused.emit('focus')
  // Relative to the bar's corner: 1650 - 1604 = 46 and 990 - 968 = 22.
  expect(open?.place).toEqual({ window: bar, x: 46, y: 22 })
  unfocused.emit('blur')
  expect([open, closed]).toEqual([undefined, ['first', 'second']])
  // Lets timers that are already due run before the remaining windows are counted.
  vi.advanceTimersByTime(0)
  expect(desk.windows.filter((window) => !window.isDestroyed())).toEqual([bar])
})

it('gives way to the next, and each caller hears of the end once', () => {
  popUp('first').emit('focus')
  // Ended by the third before it had the focus, so its caller hears of the end although no menu
  // appeared.
  popUp('second')
  const last = popUp('third')
  last.emit('focus')
  expect([closed, open?.place]).toEqual([['first', 'second'], { window: last, x: 0, y: 0 }])

  isShownByTray = true
  popUp('of the tray')
  // The tray took this one, so the third menu is left open and nobody is told of an end.
  expect(closed).toHaveLength(2)
  isShownByTray = false
  bar = undefined
  popUp('without a bar')
  // The third is ended first; with no bar to open on, the new caller is told at once.
  expect([closed, open]).toEqual([['first', 'second', 'third', 'without a bar'], undefined])
})
