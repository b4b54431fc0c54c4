/*
 * Tries global shortcuts against a real X display, where a press comes either from the server's
 * faked input or straight from `person`. A second program is played by the test's own connection,
 * which grabs keys before the app asks for them. The shortcuts are given up after each test, so
 * none can refuse the keys of the next.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { XTestExtension } from 'x11'
import { keysOf } from './accelerator'
import { answer } from './desktop/Desktop'
import { globalShortcut } from './globalShortcut'
import { person } from './person'
import { eventually } from './testing/eventually'
import { onDisplay } from './testing/onDisplay'

const world = onDisplay()

afterEach(() => globalShortcut.unregisterAll())

test('a shortcut works whatever has the focus, until it is given up', async () => {
  const run = vi.fn()
  expect(globalShortcut.register('Control+Alt+B', run)).toBe(true)
  // Order, case and spelling differ from what was registered, as shortcuts are compared by keycode
  // and modifiers and not by text.
  expect(globalShortcut.isRegistered('Alt+Ctrl+b')).toBe(true)
  const hand = await answer<XTestExtension>((reply) => world.screen.X.require('xtest', reply))
  const [control, alt, b] = [37, 64, 56]
  for (const key of [control, alt, b]) hand.FakeInput(hand.KeyPress, key, 0, 0, 0, 0)
  for (const key of [b, alt, control]) hand.FakeInput(hand.KeyRelease, key, 0, 0, 0, 0)
  // The faked press comes back through the grabber's thread as a message, so it needs waiting for.
  // The press by `person` below runs the callback at once.
  await eventually(() => expect(run).toHaveBeenCalledTimes(1))
  person.press('Control+Alt+B')
  expect(run).toHaveBeenCalledTimes(2)
  globalShortcut.unregister('Control+Alt+B')
  expect(globalShortcut.isRegistered('Control+Alt+B')).toBe(false)
  expect(() => person.press('Control+Alt+B')).toThrow('no shortcut Control+Alt+B')
})

test('keys that another program holds are refused', async () => {
  const { X, root, display } = world.screen
  const { min_keycode: first, max_keycode: last } = display
  const rows = await answer<number[][]>((reply) => X.GetKeyboardMapping(first, last - first + 1, reply))
  // The empty rows in front make a keycode the index of its row.
  const { keycode, modifiers } = keysOf('Control+Alt+K', [...Array<number[]>(first).fill([]), ...rows])!
  X.GrabKey(root, 0, modifiers, keycode, 1, 1)
  // The grabber has a connection of its own, so this waits for the server to have handled the grab
  // before the app asks.
  await answer((reply) => X.GetInputFocus(reply))
  expect(globalShortcut.register('Control+Alt+K', () => {})).toBe(false)
  expect(globalShortcut.isRegistered('Control+Alt+K')).toBe(false)
  X.UngrabKey(root, keycode, modifiers)
  await answer((reply) => X.GetInputFocus(reply))
  expect(globalShortcut.register('Control+Alt+K', () => {})).toBe(true)
  // The same keys in another order are refused by the app's own list, before the grabber is asked.
  expect(globalShortcut.register('Alt+Control+K', () => {})).toBe(false)
})

test('every key that has a name can be taken', () => {
  const keys =
    'Space Plus Enter Esc PageUp PrintScreen Backspace num1 numadd F12 MediaPlayPause VolumeUp / 7'.split(' ')
  expect(keys.filter((key) => !globalShortcut.register(`Super+${key}`, () => {}))).toEqual([])
  expect(() => globalShortcut.register('Control+NoSuchKey', () => {})).toThrow(TypeError)
})
