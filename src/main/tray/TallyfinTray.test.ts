/*
 * Runs TallyfinTray on a simulated desktop, where person clicks and chooses as a user would and
 * records tells which icons and menus exist. Each tray comes from trayOn, which also destroys it
 * when its test ends. Timers are faked, so the menu's recheck, the late icon, the safety limit and
 * the return of the keys happen only as a test advances the time. The case about the keys also
 * puts a small window system behind ForegroundLoan.
 */
import { join } from 'node:path'
import { Tray } from 'electron'
import koffi from 'koffi'
import { afterEach, beforeEach, expect, it, onTestFinished, test, vi } from 'vitest'
import type { NativeImage } from '../../../host/nativeImage'
import { person } from '../../../host/person'
import { records } from '../../../host/records'
import type { Tray as HostTray } from '../../../host/Tray'
import type { TrayMenuItem } from '../menus/TrayMenuItem'
import type { ForeignFunctions } from '../system/foreignFunctions'
import { ForegroundLoan } from './ForegroundLoan'
import { TallyfinTray } from './TallyfinTray'
import { trayIconFiles } from './trayHabits'

beforeEach(() => {
  // This must come before a tray is made, because the constructor may already start a timer.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] })
})

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

function trayOn(
  platform: string,
  menu: () => TrayMenuItem[],
  more?: { foreground?: ForegroundLoan; startedHidden?: boolean },
) {
  const [onClick, onDoubleClick] = [vi.fn(), vi.fn()]
  const iconsFolder = join(process.cwd(), 'resources/icons')
  const options = { iconsFolder, tooltip: 'Tallyfin', onClick, onDoubleClick, menu, platform, ...more }
  const tray = new TallyfinTray(options)
  // Tests may destroy the tray themselves as well, since a second destroy finds no icon and does
  // nothing.
  onTestFinished(() => tray.destroy())
  return { tray, onClick, onDoubleClick }
}

it('shows on Windows the menu of the moment, and hands its clicks on', () => {
  let isTicked = false
  // A click that throws must end up as a line in the log, and not break out of the menu.
  const click = () => {
    throw new Error('no such page')
  }
  const said = vi.spyOn(console, 'log').mockReturnValue()
  const { tray, onClick, onDoubleClick } = trayOn('win32', () => [
    {
      kind: 'submenu',
      label: 'Brighton & Hove',
      items: [{ kind: 'item', label: 'Off', radio: true, checked: true }],
    },
    { kind: 'separator' },
    { kind: 'item', label: 'Hide scores', checked: isTicked, accelerator: 'Ctrl+H', click },
  ])
  // Changed after the tray was made, so the tick below shows that the menu is built at the
  // right-click. The label's & must also come out as written, where a menu could take it for the
  // mark of an access key.
  isTicked = true
  person.clickTray('right-click')
  expect(records.text()).toBe(`Tray icon: Tallyfin
Open menu
  Brighton & Hove
    (x) Off
  ---
  [x] Hide scores  Ctrl+H`)
  person.choose('Hide scores')
  expect(said.mock.calls.flat()).toEqual([
    expect.stringMatching(/"Hide scores" in a menu failed: Error: no such page/),
  ])

  const place = { x: 1400, y: 880, width: 24, height: 24 }
  // No rectangle with a size is known yet, so the handler gets undefined. Once getBounds answers,
  // the second click passes the place on.
  person.clickTray()
  vi.spyOn(Tray.prototype, 'getBounds').mockReturnValue(place)
  person.clickTray()
  person.clickTray('double-click')
  expect([onClick.mock.calls, onDoubleClick.mock.calls.length]).toEqual([[[undefined], [place]], 1])
  expect(tray.bounds()).toEqual(place)
})

it('replaces the menu of Linux only when it shows something else', () => {
  let isPaused = true
  const { tray, onClick } = trayOn('linux', () => [
    { kind: 'item', label: 'Paused', checked: isPaused, click: () => {} },
  ])
  // Set after the constructor has put up the first menu, so only replacements are counted. The spy
  // still calls the real method, which lets the text below change.
  const replaced = vi.spyOn(Tray.prototype, 'setContextMenu')
  // One recheck passes. The menu is built again, but its signature is the same, so the one in
  // place stays.
  vi.advanceTimersByTime(60_000)
  expect(replaced).not.toHaveBeenCalled()
  isPaused = false
  vi.advanceTimersByTime(60_000)
  expect(records.text()).toBe('Tray icon: Tallyfin\n  [ ] Paused')
  person.clickTray()
  // On Linux the handler is called with no argument at all, not with undefined.
  expect(onClick.mock.calls).toEqual([[]])

  const closed = vi.fn()
  // False means that no menu was shown, so closed must stay silent, as the end of this test
  // checks.
  expect(tray.popUpAt([], { x: 0, y: 0 }, closed)).toBe(false)
  tray.destroy()
  tray.destroy()
  tray.refreshMenu()
  expect([records.trays, closed.mock.calls, vi.getTimerCount()]).toEqual([[], [], 0])
})

it('makes the icon of a hidden start once, as it is by then, when the desktop has its tray', () => {
  const startedHidden = true
  const items: TrayMenuItem[] = [{ kind: 'item', label: 'Open Tallyfin' }]
  const { tray, onClick } = trayOn('linux', () => items, { startedHidden })
  // There is no icon yet. The live state and the tooltip are only stored, and refreshMenu returns
  // without building a menu.
  tray.setLive(true)
  tray.setTooltip('Tallyfin\nArsenal 1 – 0')
  tray.refreshMenu()
  // The menu function returns this same array, so the new first item shows only if the menu is
  // read when the icon is made.
  items.unshift({ kind: 'item', label: 'Arsenal 1 – 0', enabled: false })
  // One millisecond short of lateDesktopMs, which is 10 seconds.
  vi.advanceTimersByTime(9999)
  expect([records.trays, tray.bounds()]).toEqual([[], undefined])
  vi.advanceTimersByTime(1)
  const icon = records.trays[0] as unknown as HostTray
  const shown = records.text()
  expect(shown).toBe('Tray icon: Tallyfin | Arsenal 1 – 0\n  Arsenal 1 – 0  (disabled)\n  Open Tallyfin')
  const live = icon.image
  // The image must change here, which proves that the icon was made with the live one.
  tray.setLive(false)
  expect(icon.image).not.toBe(live)
  // The rechecks go on, but no second icon may appear.
  vi.advanceTimersByTime(120_000)
  expect([records.trays, records.text()]).toEqual([[icon], shown])
  person.clickTray()
  expect(onClick).toHaveBeenCalledOnce()
  tray.destroy()
  expect(vi.getTimerCount()).toBe(0)

  // Destroyed before the ten seconds are over, the tray must cancel its timer, or an icon would
  // appear that nobody owns.
  trayOn('linux', () => [], { startedHidden }).tray.destroy()
  vi.advanceTimersByTime(60_000)
  expect(records.trays).toEqual([])
})

it("pops up the score bar's menu, and always tells once that it has closed", () => {
  const { tray } = trayOn('win32', () => [])
  const closed = vi.fn()
  const popUp = () => tray.popUpAt([{ kind: 'item', label: 'Open match' }], { x: 5, y: 7 }, closed)
  expect(popUp()).toBe(true)
  // Choosing an item closes the menu. That also clears the safety timer, so 30 seconds later
  // closed is not called again.
  person.choose('Open match')
  vi.advanceTimersByTime(30_000)
  expect(closed).toHaveBeenCalledTimes(1)

  // Nobody closes this menu, so the safety limit reports its end. The real closing afterwards must
  // add no further call.
  popUp()
  vi.advanceTimersByTime(30_000)
  person.leaveMenu()
  expect(closed).toHaveBeenCalledTimes(2)

  // If the menu can't be shown, closed is still told before the error goes on to the caller, so
  // whoever waits for the end is not left waiting.
  vi.spyOn(Tray.prototype, 'popUpContextMenu').mockImplementation(() => {
    throw new Error('no menu')
  })
  expect(popUp).toThrow('no menu')
  expect(closed).toHaveBeenCalledTimes(3)
  tray.destroy()
  // Without an icon popUpAt returns before it reaches the method that throws.
  expect(popUp()).toBe(false)
})

it("gives the person's program its keys back after the score bar's menu", () => {
  // Plain numbers serve as window handles. ForegroundLoan only compares them and passes them back.
  const [notepad, word, tallyfin, hidden, flyout, player, asleep] = [1n, 2n, 3n, 4n, 5n, 6n, 7n]
  // From the uppermost down, the flyout closed.
  const order = [player, hidden, asleep, word, notepad, tallyfin]
  const isShown = (window: bigint) => order.includes(window) && window !== hidden
  let foreground = notepad
  const user32: Record<string, (window: bigint, what: number, answer: Uint32Array) => unknown> = {
    GetForegroundWindow: () => foreground,
    SetForegroundWindow: (window) => (foreground = window),
    GetTopWindow: () => order[0],
    // Past the last window this gives null, which ends the search in lastUsed.
    GetWindow: (window) => order[order.indexOf(window) + 1] ?? null,
    // Index -16 asks for the style, where 0x10000000 means shown. Any other index answers with the
    // extended style, where 8 keeps the player, always on top, out of the search.
    GetWindowLongW: (window, what) =>
      what === -16 ? (isShown(window) ? 0x10000000 : 0) : window === player ? 8 : 0,
    // A value other than 0 marks the window as cloaked. The search therefore passes over player,
    // hidden and asleep and stops at word.
    DwmGetWindowAttribute: (window, _what, answer) => answer.fill(window === asleep ? 2 : 0),
  }
  const load = () => ({ func: (name: string) => user32[name] })
  const loan = new ForegroundLoan({ ...koffi, load } as unknown as ForeignFunctions)
  const { tray } = trayOn('win32', () => [], { foreground: loan })
  const popUp = Tray.prototype.popUpContextMenu
  // As on Windows, the tray's hidden window takes the keys while the menu opens. menuOpens has
  // read the foreground before this, and menuIsOpen reads it after.
  vi.spyOn(Tray.prototype, 'popUpContextMenu').mockImplementation(function (this: Tray, ...options) {
    foreground = hidden
    popUp.apply(this, options)
  })
  const click = () => {
    foreground = tallyfin
  }
  const open = () => {
    tray.popUpAt([{ kind: 'item', label: 'Open match', click }], { x: 5, y: 7 })
    // Far longer than the 100 milliseconds of settleMs, so a return of the keys still pending from
    // an earlier menu would show itself here.
    vi.advanceTimersByTime(1000)
  }

  open()
  // The tray's window already has the keys. menuOpens must not take it for the person's, or
  // notepad would be forgotten.
  open()
  expect(foreground).toBe(hidden)
  person.leaveMenu()
  // Opened within the settling time of the menu just left, this one must cancel the pending return
  // and keep the keys.
  open()
  expect(foreground).toBe(hidden)
  person.leaveMenu()
  vi.advanceTimersByTime(1000)
  expect(foreground).toBe(notepad)

  open()
  person.leaveMenu()
  // Another window comes forward before the time is up. The tray's no longer has the keys, so
  // nothing is given back.
  foreground = word
  vi.advanceTimersByTime(1000)
  expect(foreground).toBe(word)

  // The flyout is not among the shown windows, so it can't get the keys back, and the uppermost
  // usable window, word, gets them.
  foreground = flyout
  open()
  person.leaveMenu()
  vi.advanceTimersByTime(1000)
  expect(foreground).toBe(word)

  open()
  // The item's click brings the program's own window forward, which the return must leave in
  // front.
  person.choose('Open match')
  vi.advanceTimersByTime(1000)
  expect(foreground).toBe(tallyfin)
})

it('shows by its icon whether a match is live', () => {
  const { tray } = trayOn('win32', () => [])
  const drawn = vi.spyOn(Tray.prototype, 'setImage')
  tray.setLive(true)
  // Repeating the state draws nothing, so three calls make two images.
  tray.setLive(true)
  tray.setLive(false)
  const [live, idle] = drawn.mock.calls.map(([image]) => image as unknown as NativeImage)
  expect([drawn.mock.calls.length, live!.isEmpty(), tray.isLive]).toEqual([2, false, false])
  expect(idle!.toPNG().equals(live!.toPNG())).toBe(false)
  // As large as displays at 100, 150, 200 and 300 % draw it.
  const sizes = [16, 24, 32, 48]
  expect(sizes.map((size) => live!.widthForTray(size))).toEqual(sizes)
})

// The list names the files that exist. Linux uses its own folder only when both icons are there;
// with one missing it falls back to the common file. Windows takes the .ico in either case.
test.each([
  ['linux', ['linux/tray-idle.png', 'linux/tray-live.png'], 'linux/tray-live.png'],
  ['linux', ['linux/tray-idle.png'], 'tray-live.png'],
  ['win32', ['linux/tray-idle.png', 'linux/tray-live.png'], 'tray-live.ico'],
])('on %s with %j the live icon is %s', (platform, files, live) => {
  expect(trayIconFiles(platform, (file) => files.includes(file)).live).toBe(live)
})
