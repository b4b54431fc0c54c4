import type { LinuxDisplay } from '../../shared/SystemInfo'

/** Shows or hides the score bar from any program. Shift leaves the layouts alone whose AltGr is Ctrl and Alt. */
export const scoreBarShortcut = { accelerator: 'Control+Alt+Shift+T', label: 'Ctrl+Alt+Shift+T' }

/** In which programs the keys can be heard. */
export type ShortcutReach = 'all' | 'some' | 'none'

/** `desktops` names the person's desktop, and those that it is made of. */
export function shortcutReach(display: LinuxDisplay | undefined, desktops = ''): ShortcutReach {
  // There is no score bar to show.
  if (display?.nativeWayland) return 'none'
  // It lets an X11 program hold the keys, but hands them over only while another such has the focus.
  const isGnome = desktops.toUpperCase().split(':').includes('GNOME')
  return display?.waylandSession && isGnome ? 'some' : 'all'
}

interface Options {
  /** The desktop's. Both may fail. */
  registry: {
    register(accelerator: string, run: () => void): boolean
    unregister(accelerator: string): void
  }
  run: () => void
  /** The shortcut works now, or no longer does. */
  onChange?: () => void
  log?: (line: string) => void
  platform?: string
  /** Everywhere by default. */
  reach?: ShortcutReach
}

/** Holds the keys while the person wants them. Keys that another program has are asked for again at each change. */
export class ScoreBarShortcut {
  private isRegistered = false
  /** Said once until the shortcut works or is switched off. */
  private isFailureLogged = false

  constructor(private readonly options: Options) {}

  get working(): boolean {
    return this.isRegistered && this.options.reach !== 'some'
  }

  apply(on: boolean): void {
    if (this.options.reach === 'none') return
    const { working: worked } = this
    if (!on) {
      this.isFailureLogged = false
      this.release()
    } else if (!this.isRegistered) {
      this.isRegistered = this.register()
      if (this.isRegistered) this.isFailureLogged = false
      else this.logRefusal()
    }
    if (this.working !== worked) this.options.onChange?.()
  }

  dispose(): void {
    this.release()
  }

  private register(): boolean {
    const { registry, run, log } = this.options
    try {
      return registry.register(scoreBarShortcut.accelerator, run)
    } catch (error) {
      log?.(`Registering the score bar's shortcut failed: ${error}`)
      return false
    }
  }

  private logRefusal(): void {
    if (this.isFailureLogged) return
    this.isFailureLogged = true
    const { log, platform = 'win32' } = this.options
    const why = platform === 'linux' ? 'was refused by the desktop' : 'is held by another app'
    log?.(`The score bar's shortcut ${scoreBarShortcut.label} ${why}, so it does not work.`)
  }

  private release(): void {
    if (!this.isRegistered) return
    this.isRegistered = false
    try {
      this.options.registry.unregister(scoreBarShortcut.accelerator)
    } catch (error) {
      this.options.log?.(`Unregistering the score bar's shortcut failed: ${error}`)
    }
  }
}
