import { execFile } from 'node:child_process'
import { win32 } from 'node:path'
import { SECOND } from '../../core/time/iso'
import {
  type AppIdentity,
  appUserModelIdRegistration,
  type BuildFlavour,
  flavourRules,
} from '../launch/flavour'

interface Options {
  identity: AppIdentity
  /** A file. */
  iconPath: string
  isPackaged: boolean
  flavour: BuildFlavour
  log: (line: string) => void
  platform?: string
  /** Gives back what went wrong, if anything did. */
  run?: (args: readonly string[]) => Promise<string | undefined>
}

/** Tells Windows by which name and icon an installed program's notifications go. Gives back how many values failed. */
export async function registerToastIdentity(options: Options): Promise<number> {
  const { identity, iconPath, isPackaged, flavour, log, platform = process.platform, run = runReg } = options
  if (platform !== 'win32' || !isPackaged) return 0
  if (!flavourRules(flavour).writesToastRegistry) {
    log(
      "Toast identity: no registry key written, because the Store package's manifest names the app and its activator",
    )
    return 0
  }
  let failures = 0
  for (const args of appUserModelIdRegistration(identity, iconPath)) {
    const failure = await run(args)
    if (failure === undefined) continue
    failures += 1
    log(`Writing the toast identity (${args[args.indexOf('/v') + 1]}) failed: ${failure}`)
  }
  return failures
}

/** By its full path: another program of that name might stand on the search path. */
function runReg(args: readonly string[]): Promise<string | undefined> {
  const program = win32.join(process.env.SystemRoot || 'C:\\Windows', 'System32', 'reg.exe')
  return new Promise((resolve) => {
    execFile(program, args, { windowsHide: true, timeout: 10 * SECOND }, (error, _, stderr) =>
      resolve(error ? `${error.message} ${stderr.trim()}`.trim() : undefined),
    )
  })
}
