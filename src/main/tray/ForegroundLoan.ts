import {
  type ForeignFunctions,
  type FullScreenProbe,
  loadForeignFunctions,
} from '../fullScreen/FullScreenProbe'

/** Milliseconds after a menu's end in which a window that the person has clicked, or opened by it, comes forward. */
const settleMs = 100

/**
 * On Windows a menu of the tray takes the keys from the person's program, for a window of the tray's that nobody sees.
 * That window would keep them when the menu has closed.
 */
export class ForegroundLoan {
  private readonly foreground: () => unknown
  private readonly bringForward: (window: unknown) => unknown
  private persons: unknown
  private trays: unknown
  private settled: NodeJS.Timeout | undefined

  constructor(native: ForeignFunctions) {
    const user32 = native.load('user32.dll')
    const handle = native.pointer('void')
    this.foreground = user32.func('GetForegroundWindow', handle, [])
    this.bringForward = user32.func('SetForegroundWindow', 'int32', [handle])
  }

  menuOpens(): void {
    const window = this.foreground()
    // After an earlier menu it may still be the tray's.
    if (window !== this.trays) this.persons = window
  }

  /** An earlier menu has closed by now. */
  menuIsOpen(): void {
    clearTimeout(this.settled)
    this.trays = this.foreground()
  }

  menuCloses(): void {
    clearTimeout(this.settled)
    this.settled = setTimeout(() => {
      if (this.foreground() === this.trays) this.bringForward(this.persons)
    }, settleMs).unref()
  }
}

/** Nothing where there is no need, or where native functions can't be called. */
export function foregroundLoan(platform: string, { status }: FullScreenProbe): ForegroundLoan | undefined {
  if (platform !== 'win32' || status.state === 'off') return undefined
  return new ForegroundLoan(loadForeignFunctions())
}
