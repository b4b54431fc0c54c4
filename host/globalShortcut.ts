import x11 from 'x11'
import { answer } from './desktop/Desktop'
import { platform } from './platform'

interface Shortcut {
  keycode: number
  modifiers: number
  run: () => void
}

const modifiers: Record<string, number> = {
  shift: 1,
  ctrl: 4,
  control: 4,
  commandorcontrol: 4,
  cmdorctrl: 4,
  alt: 8,
  super: 64,
  meta: 64,
}
/** Caps Lock and Num Lock don't matter, so each combination with them is taken too. */
const locks = [0, 2, 16, 18]

const shortcuts = new Map<string, Shortcut>()
let codes: number[][] | undefined
let hears = false

/** Keys that reach the app whatever has the focus. */
export const globalShortcut = {
  register(accelerator: string, run: () => void): boolean {
    const keys = keysOf(accelerator)
    if (!keys || shortcuts.has(accelerator)) return false
    const { desktop } = platform()
    for (const lock of locks) desktop.X.GrabKey(desktop.root, 0, keys.modifiers | lock, keys.keycode, 1, 1)
    shortcuts.set(accelerator, { ...keys, run })
    if (!hears)
      desktop.listen(
        desktop.root,
        ({ name, keycode, buttons }) => name === 'KeyPress' && press(keycode, buttons),
      )
    hears = true
    return true
  },

  isRegistered: (accelerator: string): boolean => shortcuts.has(accelerator),

  unregister(accelerator: string): void {
    const shortcut = shortcuts.get(accelerator)
    if (!shortcut) return
    const { X, root } = platform().desktop
    for (const lock of locks) X.UngrabKey(root, shortcut.keycode, shortcut.modifiers | lock)
    shortcuts.delete(accelerator)
  },

  unregisterAll(): void {
    for (const accelerator of [...shortcuts.keys()]) globalShortcut.unregister(accelerator)
  },
}

/** Reads the keyboard once, as registering can't wait for it. */
export async function readKeyboard(): Promise<void> {
  const { X, display } = platform().desktop
  const { min_keycode: first, max_keycode: last } = display
  const rows = await answer<number[][]>((reply) => X.GetKeyboardMapping(first, last - first + 1, reply))
  codes = [...Array<number[]>(first).fill([]), ...rows]
}

function press(keycode: number, state: number): void {
  const held = state & 0b1001101
  for (const shortcut of shortcuts.values()) {
    if (shortcut.keycode === keycode && shortcut.modifiers === held) shortcut.run()
  }
}

function keysOf(accelerator: string): Omit<Shortcut, 'run'> | undefined {
  const names = accelerator.split('+')
  const key = names.pop() ?? ''
  const symbol = key.length === 1 ? key.toLowerCase().charCodeAt(0) : x11.keySyms[`XK_${key}`]?.code
  const keycode = symbol === undefined ? -1 : (codes?.findIndex(([first]) => first === symbol) ?? -1)
  const held = names.map((name) => modifiers[name.toLowerCase()])
  if (keycode < 0 || held.includes(undefined)) return undefined
  return { keycode, modifiers: held.reduce<number>((all, one) => all | one!, 0) }
}
