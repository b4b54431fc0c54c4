import { type Keys, keysOf } from './accelerator'
import { answer, type Desktop } from './desktop/Desktop'
import { KeyGrabber } from './keyGrabber'
import { forget, records, recordsChanged } from './records'

interface Shortcut {
  accelerator: string
  keys: Keys
  run: () => void
}

const shortcuts: Shortcut[] = []
records.shortcuts = shortcuts
let keyboard: number[][] = []
let grabber: KeyGrabber | undefined

/** Keys that reach the app whatever has the focus. */
export const globalShortcut = {
  /** False when the app or another program has these keys, or the keyboard lacks one. */
  register(accelerator: string, run: () => void): boolean {
    const keys = keysOf(accelerator, keyboard)
    if (!keys || shortcutOf(keys)) return false
    if (!grabber?.grab(keys)) return false
    shortcuts.push({ accelerator, keys, run })
    recordsChanged()
    return true
  },

  isRegistered(accelerator: string): boolean {
    return shortcutOf(keysOf(accelerator, keyboard)) !== undefined
  },

  unregister(accelerator: string): void {
    const shortcut = shortcutOf(keysOf(accelerator, keyboard))
    if (shortcut) release(shortcut)
  },

  unregisterAll(): void {
    for (const shortcut of [...shortcuts]) release(shortcut)
  },
}

/** Reads the keyboard once and starts the thread that holds keys, as registering can't wait for either. */
export async function readKeyboard({ X, display }: Desktop): Promise<void> {
  grabber = new KeyGrabber(process.env.DISPLAY ?? '', pressKeys)
  const { min_keycode: first, max_keycode: last } = display
  const rows = await answer<number[][]>((reply) => X.GetKeyboardMapping(first, last - first + 1, reply))
  keyboard = [...Array<number[]>(first).fill([]), ...rows]
}

function release(shortcut: Shortcut): void {
  grabber?.release(shortcut.keys)
  forget(shortcuts, shortcut)
  recordsChanged()
}

function pressKeys(keys: Keys): void {
  shortcutOf(keys)?.run()
}

function shortcutOf(keys: Keys | undefined): Shortcut | undefined {
  return shortcuts.find((one) => one.keys.keycode === keys?.keycode && one.keys.modifiers === keys.modifiers)
}
