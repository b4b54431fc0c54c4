import { mkdirSync } from 'node:fs'
import { homedir } from 'node:os'
import { posix, win32 } from 'node:path'
import type { App } from 'electron'

/** Where the program keeps and finds its files. */
export interface AppPaths {
  data: string
  cache: string
  resources: string
  /** A path among the resources installed with the program. */
  resource(...segments: string[]): string
}

type Environment = Readonly<Record<string, string | undefined>>

/** Settles the folders for this run. Everything that the platform keeps in the data folder moves with it. */
export function configurePaths(
  app: Pick<App, 'isPackaged' | 'getPath' | 'setPath' | 'getAppPath'>,
  environment: Environment,
): AppPaths {
  const { platform } = process
  const override = dataFolderOverride(process.argv, app.isPackaged, app.getPath('appData'), process.cwd())
  if (override !== undefined) {
    // The platform refuses a folder that doesn't exist.
    make(override)
    app.setPath('userData', override)
  }
  const data = app.getPath('userData')
  const given = override !== undefined
  const cache = cacheFolderFor(platform, environment.LOCALAPPDATA, data, given, environment, homedir())
  const resources = resourcesFolderFor(app.isPackaged, process.resourcesPath, app.getAppPath())
  const { join } = pathsOf(platform)
  return { data, cache, resources, resource: (...segments) => join(resources, ...segments) }
}

function make(folder: string): void {
  try {
    mkdirSync(folder, { recursive: true })
  } catch (error) {
    // Nothing is built yet that could tell it better, and without the folder nothing can be.
    console.error(`Tallyfin can't make its data folder ${folder}: ${(error as NodeJS.ErrnoException).code}.`)
    process.exit(1)
  }
}

/** The data folder that a command line names. */
export function userDataDirArgument(args: readonly string[]): string | undefined {
  const name = '--user-data-dir'
  const at = args.findIndex((arg) => arg === name || arg.startsWith(`${name}=`))
  if (at < 0) return undefined
  const joined = args[at] !== name
  const folder = (joined ? args[at]!.slice(name.length + 1) : (args[at + 1] ?? '')).trim()
  return folder === '' || (!joined && folder.startsWith('--')) ? undefined : folder
}

/** Development runs have a folder of their own, so they never touch an installed program's data. */
export const developmentFolderName = 'Tallyfin Windows (development)'

/** The data folder to use in place of the platform's own. */
export function dataFolderOverride(
  args: readonly string[],
  isPackaged: boolean,
  appData: string,
  workingDirectory: string,
): string | undefined {
  const { resolve, join } = pathsOf(process.platform)
  const given = userDataDirArgument(args)
  if (given !== undefined) return resolve(workingDirectory, given)
  return isPackaged ? undefined : join(appData, developmentFolderName)
}

export function cacheFolderFor(
  platform: string,
  localAppData: string | undefined,
  data: string,
  dataWasGiven: boolean,
  environment: Environment,
  home: string | undefined,
): string {
  const { join } = pathsOf(platform)
  if (!dataWasGiven) {
    // The local folder doesn't roam with the person's profile.
    if (platform === 'win32' && localAppData) return join(localAppData, 'Tallyfin', 'Cache')
    if (platform === 'linux' && home) return join(xdgFolder('XDG_CACHE_HOME', environment, home), 'Tallyfin')
  }
  // "Cache" is the page engine's own.
  return join(data, 'Artwork cache')
}

const xdgDefaults = {
  XDG_CONFIG_HOME: '.config',
  XDG_DATA_HOME: '.local/share',
  XDG_CACHE_HOME: '.cache',
}

/** A base folder of the XDG specification, where only absolute paths count. */
export function xdgFolder(
  variable: keyof typeof xdgDefaults,
  environment: Environment,
  home: string,
): string {
  const value = environment[variable]
  if (value?.startsWith('/')) return value.replace(/\/+$/, '') || '/'
  return `${home}/${xdgDefaults[variable]}`
}

export function resourcesFolderFor(isPackaged: boolean, installed: string, appFolder: string): string {
  return isPackaged ? installed : pathsOf(process.platform).join(appFolder, 'resources')
}

function pathsOf(platform: string) {
  return platform === 'win32' ? win32 : posix
}
