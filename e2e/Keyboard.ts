/*
 * Turns text and key names into key events injected into a display through the X server's XTEST
 * extension. The display's key mapping is read once; afterwards each character or name becomes a
 * symbol, which is looked up for its key code and its need of Shift. Typing and pressing return
 * the number of releases, and `Page` waits for that many `keyup` events.
 */
import x11, { type XTestExtension } from 'x11'
import type { Screen } from '../scripts/Screen.mjs'

const named: Record<string, string> = {
  ArrowDown: 'XK_Down',
  ArrowLeft: 'XK_Left',
  ArrowRight: 'XK_Right',
  ArrowUp: 'XK_Up',
  Backspace: 'XK_BackSpace',
  Control: 'XK_Control_L',
  Alt: 'XK_Alt_L',
  Shift: 'XK_Shift_L',
  Enter: 'XK_Return',
  PageDown: 'XK_Next',
  PageUp: 'XK_Prior',
}

/** The keys of a display, pressed as if by hand. */
export class Keyboard {
  private constructor(
    private readonly test: XTestExtension,
    /** For each code of a key what it writes, without and with Shift. */
    private readonly keys: Map<number, number[]>,
  ) {}

  static async of({ X, display }: Screen, test: XTestExtension): Promise<Keyboard> {
    const { min_keycode: first, max_keycode: last } = display
    const rows = await new Promise<number[][]>((resolve, reject) => {
      // The range includes both ends, so codes 8 to 255 would ask for 248 rows.
      X.GetKeyboardMapping(first, last - first + 1, (error, found) =>
        error ? reject(error) : resolve(found),
      )
    })
    // Rows come without their codes: with a first code of 8, the row at index 2 belongs to code
    // 10.
    return new Keyboard(test, new Map(rows.map((row, index) => [first + index, row])))
  }

  /** Answers how many keys it let go. */
  type(text: string): number {
    return [...text].reduce((count, character) => count + this.strike(character.codePointAt(0)!), 0)
  }

  /** For example "Enter", "a" or "Control+Shift+k". Answers how many keys it let go. */
  press(keys: string): number {
    const names = keys.split('+')
    const held = names.slice(0, -1).map((name) => this.codeOf(symbolOf(name)).code)
    for (const code of held) this.test.FakeInput(this.test.KeyPress, code, 0, 0, 0, 0)
    const count = this.strike(symbolOf(names.at(-1)!))
    for (const code of held.reverse()) this.test.FakeInput(this.test.KeyRelease, code, 0, 0, 0, 0)
    return count + held.length
  }

  private strike(symbol: number): number {
    const { KeyPress, KeyRelease, FakeInput } = this.test
    const { code, shifted } = this.codeOf(symbol)
    const shift = this.codeOf(symbolOf('Shift')).code
    if (shifted) FakeInput(KeyPress, shift, 0, 0, 0, 0)
    FakeInput(KeyPress, code, 0, 0, 0, 0)
    FakeInput(KeyRelease, code, 0, 0, 0, 0)
    // Shift's own release counts too, so "A" gives 2 and "a" gives 1.
    if (shifted) FakeInput(KeyRelease, shift, 0, 0, 0, 0)
    return shifted ? 2 : 1
  }

  private codeOf(symbol: number): { code: number; shifted: boolean } {
    for (const [code, [plain, shifted]] of this.keys) {
      // The unshifted symbol is tried first, so a key that writes the same both ways gets no
      // needless Shift.
      if (plain === symbol) return { code, shifted: false }
      if (shifted === symbol) return { code, shifted: true }
    }
    throw new Error(`No key of this display writes the symbol ${symbol}.`)
  }
}

function symbolOf(name: string): number {
  // For Latin-1 characters the X symbol equals the code point: "a" is 97.
  if ([...name].length === 1) return name.codePointAt(0)!
  const symbol = x11.keySyms[named[name] ?? `XK_${name}`]?.code
  if (symbol === undefined) throw new Error(`There is no key "${name}".`)
  return symbol
}
