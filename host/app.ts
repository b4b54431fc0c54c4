/*
 * Takes the program from its start to its exit and answers questions about its name, version,
 * folders and language. becomeReady fires the first events and then passes on second starts if the
 * lock is held. quit asks 'before-quit' and closes the windows; windowClosed notices when the last
 * one has gone and goes on through 'will-quit' to exit. A refusal on the way leaves quitting
 * false, so the app runs on and can be asked again. exit skips these questions and ends the
 * process once onExit has settled.
 */
import { spawn } from 'node:child_process'
import { existsSync, mkdirSync, readFileSync, statSync } from 'node:fs'
import { homedir, tmpdir } from 'node:os'
import { dirname, isAbsolute, join, resolve } from 'node:path'
import type { LoginItemSettings, RelaunchOptions } from 'electron'
import { ApiEmitter } from './ApiEmitter'
import { CommandLine } from './CommandLine'
import { InstanceLock, type SecondStart } from './InstanceLock'
import { openWindows } from './openObjects'
import { preventable } from './preventable'
import { record } from './records'

class App extends ApiEmitter {
  readonly commandLine = new CommandLine(process.argv.slice(2))
  readonly isPackaged: boolean
  /** @internal Closes the browser and everything else that has to end in order. */
  onExit: () => Promise<void> = async () => {}
  /** Overrides the name that the package gives. */
  private givenName: string | undefined
  private readonly paths = new Map<string, string>()
  private readonly appPath = packageFolder(process.argv[1] ?? process.cwd())
  private readonly package = readPackage(this.appPath)
  private lock: InstanceLock | undefined
  private ready = false
  /**
   * Listens from construction on, so that whenReady also settles for a caller who asks after
   * 'ready' has fired.
   */
  private readonly whenIsReady = new Promise<void>((resolve) => this.once('ready', () => resolve()))
  private quitting = false
  private exiting = false

  constructor() {
    super('App')
    // True when the package lies beside the executable: /opt/tool/tool with
    // /opt/tool/resources/app.
    this.isPackaged = this.appPath === join(dirname(process.execPath), 'resources/app')
  }

  get name(): string {
    return this.getName()
  }

  getName(): string {
    return this.givenName ?? this.package.productName ?? this.package.name ?? 'Electron'
  }

  /**
   * The default 'userData' folder follows the name, and the logs and crash dumps follow that
   * folder. A new name therefore has to come before requestSingleInstanceLock, which takes its
   * lock there.
   */
  setName(name: string): void {
    this.givenName = name
  }

  getVersion(): string {
    return this.package.version ?? '0.0.0'
  }

  getAppPath(): string {
    return this.appPath
  }

  getPath(name: string): string {
    const path = this.paths.get(name) ?? this.defaultPath(name)
    if (!path) throw new Error(`Failed to get '${name}' path`)
    return path
  }

  setPath(name: string, path: string): void {
    if (!isAbsolute(path)) throw new Error('Path must be absolute')
    if (!existsSync(path)) throw new Error(`Failed to set path: ${path} does not exist`)
    this.paths.set(name, path)
  }

  getLocale(): string {
    return new Intl.Locale(Intl.DateTimeFormat().resolvedOptions().locale).baseName
  }

  getSystemLocale(): string {
    return this.getLocale()
  }

  getLocaleCountryCode(): string {
    return new Intl.Locale(this.getLocale()).region ?? ''
  }

  getPreferredSystemLanguages(): string[] {
    return [this.getLocale()]
  }

  isReady(): boolean {
    return this.ready
  }

  whenReady(): Promise<void> {
    return this.whenIsReady
  }

  requestSingleInstanceLock(additionalData?: unknown): boolean {
    const folder = this.getPath('userData')
    // Nobody has made it when an installed program starts for the first time.
    mkdirSync(folder, { recursive: true })
    const lock = new InstanceLock(folder)
    const start = { argv: process.argv, workingDirectory: process.cwd(), additionalData }
    try {
      if (!lock.acquire(start)) return false
    } catch {
      // The runtime doesn't say why there is no lock.
      return false
    }
    this.lock = lock
    return true
  }

  hasSingleInstanceLock(): boolean {
    return this.lock !== undefined
  }

  releaseSingleInstanceLock(): void {
    this.lock?.release()
    this.lock = undefined
  }

  quit(): void {
    if (this.quitting || this.exiting) return
    if (!preventable(this, 'before-quit')) return
    // Set before any window closes, as windowClosed reads it to tell a quitting app from a last
    // window closed by hand.
    this.quitting = true
    void this.closeAll()
  }

  exit(code = 0): void {
    if (this.exiting) return
    // From here on windowClosed does nothing, so destroying the last window starts no second way
    // out.
    this.exiting = true
    for (const window of [...openWindows]) window.destroy()
    // The process ends even when onExit fails, and the lock is kept until onExit has settled.
    void this.onExit().finally(() => {
      this.emit('quit', {}, code)
      this.releaseSingleInstanceLock()
      process.exit(code)
    })
  }

  /**
   * Doesn't end the app: the caller does that with quit or exit, and the shell looks every 0.05
   * seconds until this process has gone.
   */
  relaunch(options: RelaunchOptions = {}): void {
    const program = options.execPath ?? process.execPath
    const args = options.args ?? process.argv.slice(1)
    // The runtime's own program waits for the end of this process, and can't go on where it has been removed with it.
    const wait = `while kill -0 ${process.pid} 2>/dev/null; do sleep 0.05; done; sleep 0.2
      test -e "$0" && exec "$@"`
    // After the script, the shell takes the first word as $0 and the rest as "$@". So
    // process.execPath is only tested for existence, while program is what starts, with each
    // argument kept whole even if it holds spaces.
    const line = ['-c', wait, process.execPath, program, ...args]
    spawn('/bin/sh', line, { detached: true, stdio: 'ignore' }).unref()
  }

  focus(): void {
    ;[...openWindows].find((window) => window.isVisible())?.focus()
  }

  setAppUserModelId(id: string): void {
    record('app.setAppUserModelId', id)
  }

  setAsDefaultProtocolClient(scheme: string): boolean {
    record('app.setAsDefaultProtocolClient', scheme)
    return false
  }

  removeAsDefaultProtocolClient(_scheme: string): boolean {
    return false
  }

  isDefaultProtocolClient(_scheme: string): boolean {
    return false
  }

  disableHardwareAcceleration(): void {}

  setUserTasks(tasks: unknown[]): boolean {
    record('app.setUserTasks', tasks)
    return true
  }

  setJumpList(categories: unknown): 'ok' {
    record('app.setJumpList', categories)
    return 'ok'
  }

  setBadgeCount(count?: number): boolean {
    record('app.setBadgeCount', count)
    return false
  }

  getLoginItemSettings(): LoginItemSettings {
    return {
      openAtLogin: false,
      executableWillLaunchAtLogin: false,
      wasOpenedAtLogin: false,
      status: 'not-registered',
      launchItems: [],
    }
  }

  setLoginItemSettings(settings: object): void {
    record('app.setLoginItemSettings', settings)
  }

  /** @internal False when the app has asked to end before it was ready. */
  get wantsToRun(): boolean {
    return !this.quitting && !this.exiting
  }

  /** @internal */
  becomeReady(): void {
    // Comes before the events, so that their listeners already find isReady true.
    this.ready = true
    this.emit('will-finish-launching')
    this.emit('ready', {}, {})
    this.lock?.onSecondStart(({ argv, workingDirectory, additionalData }: SecondStart) => {
      this.emit('second-instance', {}, argv, workingDirectory, additionalData)
    })
  }

  /** @internal */
  windowClosed(): void {
    if (openWindows.size > 0 || this.exiting) return
    // An app that doesn't listen for 'window-all-closed' quits with its last window; one that
    // listens decides for itself.
    if (this.quitting) this.finishQuitting()
    else if (this.listenerCount('window-all-closed') === 0) this.quit()
    else this.emit('window-all-closed')
  }

  /** @internal A window that refuses to close keeps the app running. */
  windowStays(): void {
    this.quitting = false
  }

  private async closeAll(): Promise<void> {
    // With no window open, no closing window would lead to finishQuitting.
    if (openWindows.size === 0) return this.finishQuitting()
    for (const window of [...openWindows]) {
      // Closing an earlier window may have destroyed this one too, and the loop runs over a copy
      // that still holds it.
      if (window.isDestroyed()) continue
      window.close()
      // One refusal ends the round: the windows after it are not asked. When all agree, the last
      // call of windowClosed finishes the quitting.
      if (!window.closing) return this.windowStays()
    }
  }

  private finishQuitting(): void {
    if (!preventable(this, 'will-quit')) {
      // The app goes on without windows, and a later quit starts again with 'before-quit'.
      this.quitting = false
      return
    }
    this.exit(0)
  }

  private defaultPath(name: string): string | undefined {
    const home = homedir()
    // An empty variable counts as unset, which ?? would not do.
    const config = process.env.XDG_CONFIG_HOME || join(home, '.config')
    switch (name) {
      case 'home':
        return home
      case 'appData':
        return config
      case 'userData':
        return join(config, this.getName())
      case 'sessionData':
        // Asks getPath, not defaultPath, so that a folder given with setPath also moves what lies
        // within it.
        return this.getPath('userData')
      case 'logs':
        return join(this.getPath('userData'), 'logs')
      case 'crashDumps':
        return join(this.getPath('userData'), 'Crashpad')
      case 'temp':
        return tmpdir()
      case 'exe':
        return process.execPath
      case 'module':
        return process.execPath
      case 'desktop':
      case 'documents':
      case 'downloads':
      case 'music':
      case 'pictures':
      case 'videos':
        return join(home, name[0]!.toUpperCase() + name.slice(1))
    }
    return undefined
  }
}

export const app = new App()

/** The folder that `node <folder>` or `node <folder>/out/main/index.js` runs. */
function packageFolder(entry: string): string {
  // For /work/tool/out/main/index.js it starts at /work/tool/out/main and climbs to /work/tool,
  // where package.json is. An entry that doesn't exist is climbed from in the same way. The climb
  // ends at the root, which is its own parent.
  let folder = resolve(entry)
  if (statSync(folder, { throwIfNoEntry: false })?.isFile()) folder = dirname(folder)
  while (!existsSync(join(folder, 'package.json')) && dirname(folder) !== folder) folder = dirname(folder)
  return folder
}

/**
 * A package that is missing or can't be parsed counts as empty, so the name becomes 'Electron' and
 * the version '0.0.0'.
 */
function readPackage(folder: string): { name?: string; productName?: string; version?: string } {
  try {
    return JSON.parse(readFileSync(join(folder, 'package.json'), 'utf8'))
  } catch {
    return {}
  }
}
