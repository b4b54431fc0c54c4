import { accessSync, constants, readlinkSync } from 'node:fs'
import { join } from 'node:path'
import { app } from 'electron'
import { HeldFileError } from '../../core/store/heldFiles'
import {
  asksToExit,
  exitArgument,
  isTallyfinLink,
  type LaunchTarget,
  launchTargetOf,
  scheme,
} from './LaunchTarget'

/** What the running program does with the command line of a second start. */
export interface HandOver {
  /** Brings the main window forward. */
  activate(): void
  target(target: LaunchTarget): void
  exit(): void
}

/** Whether this process runs the program. Otherwise another one does and has been handed this command line. */
export function acquireSingleInstance(handOver: HandOver, log: (message: string) => void): boolean {
  if (!app.requestSingleInstanceLock()) return false
  app.on('second-instance', (_event, args) => {
    if (asksToExit(args)) {
      log('Another instance asked Tallyfin to exit')
      // The other start has its answer once this returns. A program that quits by then counts as gone.
      setImmediate(() => handOver.exit())
      return
    }
    const target = launchTargetOf(args)
    if (target?.kind !== 'route' || target.route !== 'flyout') handOver.activate()
    if (target) handOver.target(target)
  })
  app.on('open-url', (event, url) => {
    event.preventDefault()
    if (isTallyfinLink(url)) handOver.target({ kind: 'link', url })
    else log('Ignored a link that is not tallyfin://')
  })
  return true
}

/** Ends the running program, typed into a terminal as it stands. */
export function endingCommand(isPackaged: boolean, appImage: string | undefined): string {
  if (!isPackaged) return 'npm stop'
  const program = appImage === undefined ? 'tallyfin' : `'${appImage.replaceAll("'", "'\\''")}'`
  return `${program} ${exitArgument}`
}

/** Why there is no lock though nobody else has it: the platform keeps it in the data folder, and tells of no failure. */
export function whyNoLock(dataFolder: string): HeldFileError | undefined {
  try {
    accessSync(dataFolder, constants.R_OK | constants.W_OK | constants.X_OK)
    return undefined
  } catch (error) {
    return isLocked(dataFolder) ? undefined : new HeldFileError(dataFolder, error)
  }
}

/** The lock is a link that names the process of its holder, and may outlive it. */
function isLocked(dataFolder: string): boolean {
  try {
    const holder = readlinkSync(join(dataFolder, 'SingletonLock'))
    return process.kill(Number(holder.split('-').at(-1)), 0)
  } catch {
    return false
  }
}

/** Whether links now open this program. A development run leaves them to an installed one. */
export function registerLinkScheme(log: (message: string) => void): boolean {
  if (!app.isPackaged) return false
  try {
    return app.setAsDefaultProtocolClient(scheme)
  } catch (error) {
    log(`Registering tallyfin:// failed: ${error}`)
    return false
  }
}
