import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import type { LoginItemService, LoginStatus } from '../../../core/desktop/LoginItemService'
import { desktopEntryText, linuxDesktopId, linuxIconName, quoteExecPath } from '../../linux/desktopEntry'
import { ozoneX11Argument } from '../../linux/display'
import { hiddenArgument } from './Autostart'

/** The start at sign-in on Linux: a file that the desktop runs, and switches off in its own settings. */
export class LinuxAutostart implements LoginItemService {
  private readonly path: string

  constructor(
    configHome: string,
    /** Where the program lies now: an update may give an AppImage another name. */
    private readonly program: () => string,
  ) {
    this.path = join(configHome, 'autostart', `${linuxDesktopId}.desktop`)
  }

  status(): LoginStatus {
    try {
      return switchedOff(readFileSync(this.path, 'utf8')) ? 'notRegistered' : 'enabled'
    } catch {
      return 'notRegistered'
    }
  }

  register(): void {
    this.change(() => {
      const text = autostartEntryText(this.program())
      mkdirSync(dirname(this.path), { recursive: true })
      writeFileSync(this.path, text)
    })
  }

  unregister(): void {
    this.change(() => rmSync(this.path, { force: true }))
  }

  /** No link leads to the desktop's own settings. */
  openLoginItemsSettings(): void {}

  /** Names the program's path of now in a file that is on. Whether it was written. */
  refresh(): boolean {
    if (this.status() !== 'enabled') return false
    this.register()
    return true
  }

  private change(run: () => void): void {
    try {
      run()
    } catch (cause) {
      throw new Error('Tallyfin could not change its start file in ~/.config/autostart.', { cause })
    }
  }
}

export function autostartEntryText(program: string): string {
  return desktopEntryText({
    Type: 'Application',
    Name: 'Tallyfin',
    Exec: `${quoteExecPath(program)} ${hiddenArgument} ${ozoneX11Argument}`,
    Icon: linuxIconName,
    'X-GNOME-Autostart-enabled': 'true',
  })
}

/** What desktops write into an entry that the person has switched off. */
const offSwitches: Readonly<Record<string, string>> = { Hidden: 'true', 'X-GNOME-Autostart-enabled': 'false' }

export function switchedOff(text: string): boolean {
  let isMainGroup = false
  for (const line of text.split('\n').map((line) => line.trim())) {
    if (line.startsWith('[')) isMainGroup = line === '[Desktop Entry]'
    const [, key, value] = /^([^=]*?)\s*=\s*(.*)$/.exec(line) ?? []
    if (isMainGroup && key && Object.hasOwn(offSwitches, key) && offSwitches[key] === value) return true
  }
  return false
}
