import type { FullScreenProbe } from '../fullScreen/FullScreenProbe'
import { type ForeignFunctions, loadForeignFunctions } from '../system/foreignFunctions'

/** Milliseconds after a menu's end in which a window that the person has clicked, or opened by it, comes forward. */
const settleMs = 100

/**
 * On Windows a menu of the tray takes the keys from the person's program, for a window of the tray's that nobody sees.
 * That window would keep them when the menu has closed.
 */
export class ForegroundLoan {
  private readonly windows: ReturnType<typeof windowsOf>
  private persons: unknown
  private trays: unknown
  private settled: NodeJS.Timeout | undefined

  constructor(native: ForeignFunctions) {
    this.windows = windowsOf(native)
  }

  menuOpens(): void {
    const window = this.windows.foreground()
    // After an earlier menu it may still be the tray's.
    if (window !== this.trays) this.persons = window
  }

  /** An earlier menu has closed by now. */
  menuIsOpen(): void {
    clearTimeout(this.settled)
    this.trays = this.windows.foreground()
  }

  menuCloses(): void {
    clearTimeout(this.settled)
    this.settled = setTimeout(() => this.giveBack(), settleMs).unref()
  }

  private giveBack(): void {
    const { persons, trays, windows } = this
    if (windows.foreground() !== trays) return
    // The flyout, among others, has closed as it lost the keys.
    windows.bringForward(windows.isShown(persons) ? persons : windows.lastUsed())
  }
}

/** Nothing where there is no need, or where native functions can't be called. */
export function foregroundLoan(platform: string, { status }: FullScreenProbe): ForegroundLoan | undefined {
  if (platform !== 'win32' || status.state === 'off') return undefined
  return new ForegroundLoan(loadForeignFunctions())
}

const GWL_STYLE = -16
const GWL_EXSTYLE = -20
const GW_HWNDNEXT = 2
const DWMWA_CLOAKED = 14

const shown = 0x10000000
const minimisedOrDisabled = 0x28000000
/** Always on top, a tool, or never with the keys. */
const aside = 0x08000088

/** The windows of all programs. */
function windowsOf(native: ForeignFunctions) {
  const user32 = native.load('user32.dll')
  const handle = native.pointer('void')
  const topWindow = user32.func('GetTopWindow', handle, [handle])
  const windowFrom = user32.func('GetWindow', handle, [handle, 'uint32'])
  const longOf = user32.func('GetWindowLongW', 'int32', [handle, 'int32'])
  const attributeOf = native
    .load('dwmapi.dll')
    .func('DwmGetWindowAttribute', 'int32', [
      handle,
      'uint32',
      native.out(native.pointer('uint32')),
      'uint32',
    ])

  const has = (window: unknown, index: number, bits: number) => (longOf(window, index) & bits) !== 0
  const isShown = (window: unknown) => has(window, GWL_STYLE, shown)
  /** On another virtual desktop, or put to sleep by the system. */
  const isCloaked = (window: unknown) => {
    const cloaked = new Uint32Array(1)
    attributeOf(window, DWMWA_CLOAKED, cloaked, cloaked.byteLength)
    return cloaked[0] !== 0
  }
  const takesKeys = (window: unknown) =>
    isShown(window) &&
    !has(window, GWL_STYLE, minimisedOrDisabled) &&
    !has(window, GWL_EXSTYLE, aside) &&
    !isCloaked(window)

  return {
    foreground: user32.func('GetForegroundWindow', handle, []) as () => unknown,
    bringForward: user32.func('SetForegroundWindow', 'int32', [handle]) as (window: unknown) => unknown,
    isShown,
    /** The uppermost one that a person works in. */
    lastUsed(): unknown {
      let window = topWindow(null)
      while (window && !takesKeys(window)) window = windowFrom(window, GW_HWNDNEXT)
      return window
    },
  }
}
