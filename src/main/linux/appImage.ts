import { execFile } from 'node:child_process'
import { copyFileSync, existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { promisify } from 'node:util'
import { desktopEntryText, linuxDesktopId, linuxIconName, programOf, quoteExecPath } from './desktopEntry'
import { ozoneX11Argument } from './display'
import { inPersonsEnvironment } from './personsEnvironment'

interface Integration {
  appImage: string
  dataHome: string
  /** The icon to copy. */
  icon: string
  run: (program: string, args: readonly string[]) => Promise<void>
  registerScheme: () => boolean
  log: (message: string) => void
}

/** An AppImage isn't installed: it writes its own menu entry and icon, wherever it lies now. */
export async function integrateAppImage({ appImage, dataHome, icon, run, registerScheme, log }: Integration) {
  // The files stand before anything is waited for, so they are whole even when the program quits meanwhile.
  const entry = entryIn(dataHome)
  const applications = dirname(entry)
  mkdirSync(applications, { recursive: true })
  writeFileSync(entry, appImageDesktopEntry(appImage))
  const written = [entry]
  if (existsSync(icon)) {
    const icons = join(dataHome, 'icons/hicolor/512x512/apps')
    const copy = join(icons, `${linuxIconName}.png`)
    mkdirSync(icons, { recursive: true })
    copyFileSync(icon, copy)
    written.push(copy)
  } else {
    log("The AppImage's icon was not found, so the menu entry has no icon")
  }

  try {
    await run('update-desktop-database', [applications])
  } catch (error) {
    log(`Updating the desktop database failed, which changes nothing else: ${error}`)
  }
  return { written, registered: succeeds(registerScheme) }
}

/** The menu entry that a deleted AppImage has left hides the one of the installed program. A person's own one stays. */
export function removeDeadEntry(dataHome: string, log: (message: string) => void): void {
  const entry = entryIn(dataHome)
  if (!existsSync(entry)) return
  const text = readFileSync(entry, 'utf8')
  const program = programOf(text)
  if (program === undefined || text !== appImageDesktopEntry(program) || existsSync(program)) return
  rmSync(entry)
  log(`Removed the menu entry of ${program}, which has gone`)
}

function entryIn(dataHome: string): string {
  return join(dataHome, 'applications', `${linuxDesktopId}.desktop`)
}

/** Names the AppImage's own path, which is there after its mount has gone. */
export function appImageDesktopEntry(appImage: string): string {
  const program = `${quoteExecPath(appImage)} ${ozoneX11Argument}`
  return desktopEntryText(
    {
      Type: 'Application',
      Name: 'Tallyfin',
      Exec: `${program} %U`,
      Icon: linuxIconName,
      Terminal: 'false',
      Categories: 'Utility;',
      MimeType: 'x-scheme-handler/tallyfin;',
      StartupWMClass: linuxDesktopId,
    },
    [
      { id: 'QuickView', name: 'Quick view', command: `${program} --route=flyout` },
      { id: 'Quit', name: 'Quit Tallyfin', command: `${program} --exit` },
    ],
  )
}

/** Runs a program, without a shell, for ten seconds at most. */
export async function runCommand(program: string, args: readonly string[]): Promise<void> {
  await inPersonsEnvironment(() => promisify(execFile)(program, args, { timeout: 10_000 }))
}

function succeeds(run: () => boolean): boolean {
  try {
    return run()
  } catch {
    return false
  }
}
