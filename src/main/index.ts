import { join } from 'node:path'
import { app, Menu } from 'electron'
import { Emitter } from '../core/base/Emitter'
import { clearKilledSaves } from '../core/store/JSONFileStore'
import { buildSettings } from './buildSettings'
import { LogFile } from './LogFile'
import {
  flavourRules,
  identityFor,
  identityPlanFor,
  runningAppImage,
  runningFlavour,
  startLines,
} from './launch/flavour'
import { asksToExit, initialTarget, type LaunchTarget, nothingToEndCode } from './launch/LaunchTarget'
import { acquireSingleInstance, endingCommand, registerLinkScheme, whyNoLock } from './launch/singleInstance'
import {
  linuxDisplayOf,
  ozoneX11Argument,
  type RelaunchDecision,
  readDisplayChoice,
  relaunchDecision,
  startAgain,
} from './linux/display'
import { nameTimeZone } from './linux/nameTimeZone'
import { describeError, log, logTo } from './log'
import { configurePaths } from './paths'
import { watchProcesses } from './processes'
import { applySecurity } from './security/applySecurity'
import { failToStart } from './shell/failToStart'
import { type Shell, start } from './start'
import { makeCrashOffer } from './system/makeCrashOffer'
import { startCrashReporting } from './system/startCrashReporting'
import { appPageUrl } from './windows/pages'

const { platform, env, argv, execPath } = process
const isLinux = platform === 'linux'
if (isLinux) nameTimeZone(env)
const rules = flavourRules(runningFlavour)
const identityPlan = identityPlanFor(runningFlavour, identityFor(app.isPackaged))
// Before the lock, which the platform keeps in the data folder.
const paths = configurePaths(app, env)

const display = {
  platform,
  args: argv,
  environment: env,
  choice: isLinux ? readDisplayChoice(paths.data) : { wayland: false },
}
// From the source, whoever started this process would take its end for the end of the program.
const relaunch: RelaunchDecision = app.isPackaged
  ? relaunchDecision(display, execPath, runningAppImage)
  : { kind: 'stay', reason: 'chosen by the start from the source' }
const relaunchedAs = isLinux ? env.TALLYFIN_RELAUNCHED : undefined
// No later start and no child inherits the mark.
delete env.TALLYFIN_RELAUNCHED

const logFile = new LogFile(join(paths.data, 'logs'), Date.now)
let shell: Shell | undefined
let isExiting = false
/** What a second start asked for before there was a shell to open it. */
let earlyTarget: LaunchTarget | undefined
/** Whether a second start came meanwhile, and was told that the program comes forward. */
let isWantedForward = false

// Whoever read the console may be gone, which ends neither the program nor its log.
for (const output of [process.stdout, process.stderr]) output.on('error', () => {})
process.on('uncaughtException', (error) => log(`Uncaught exception: ${describeError(error)}`))
process.on('unhandledRejection', (error) => log(`Unhandled rejection: ${describeError(error)}`))
Emitter.onFailure = (error) => log(`A listener failed: ${describeError(error)}`)

if (relaunch.kind === 'relaunch' && startAgain(relaunch, log)) {
  app.exit(0)
} else if (!acquireSingleInstance({ activate, target: openSoon, exit: () => app.quit() }, log)) {
  const failure = asksToExit(argv) ? undefined : whyNoLock(paths.data)
  if (failure) void failToStart(failure, logFile.path)
  else leaveItToTheOther()
} else if (asksToExit(argv)) {
  // Nothing was running. This process takes a while to end, and a start handed to it meanwhile would be lost.
  app.releaseSingleInstanceLock()
  if (app.isPackaged) app.quit()
  else app.exit(nothingToEndCode)
} else {
  run(logFile).catch((error) => {
    isExiting = true
    return failToStart(error, logFile.path)
  })
}

function leaveItToTheOther(): void {
  // For whoever started it from a terminal: the log on disk is the running program's.
  const command = endingCommand(app.isPackaged, runningAppImage)
  if (!asksToExit(argv)) log(`Tallyfin is running already and comes forward. This ends it: ${command}`)
  app.quit()
}

function activate(): void {
  if (shell) shell.showApp()
  else isWantedForward = true
}

function openSoon(target: LaunchTarget): void {
  if (shell) shell.open(target)
  else earlyTarget = target
}

async function run(logFile: LogFile): Promise<void> {
  logTo(logFile)
  logStart()
  clearKilledSaves(paths.data)
  const { supportEmail, crashReportAddress } = buildSettings()
  // Before crash reporting, whose client takes the last run's dumps away.
  const crashOffer = makeCrashOffer({
    supportEmail,
    crashDumps: app.getPath('crashDumps'),
    dataFolder: paths.data,
    platform,
    now: Date.now,
    log,
  })
  startCrashReporting({
    address: crashReportAddress,
    isPackaged: app.isPackaged,
    version: app.getVersion(),
    environment: env,
    log,
    platform,
  })
  takeIdentity()
  // The platform's own menu is never seen, but its keys reload, zoom and close pages, and quit the program.
  Menu.setApplicationMenu(null)
  if (rules.registersLinkScheme) registerLinkScheme(log)
  applySecurity({ appPage: appPageUrl, serviceAddress: () => buildSettings().serverBaseURL, log })
  watchProcesses(() => isExiting, log)
  listenForQuit()
  await app.whenReady()
  // Told to end before it had begun.
  if (isExiting) return
  shell = start({
    paths,
    display: linuxDisplayOf(display),
    crashOffer,
    isExiting: () => isExiting,
  })
  shell.begin(earlyTarget ?? initialTarget())
  earlyTarget = undefined
  if (isWantedForward) shell.showApp()
}

function logStart(): void {
  const lines = startLines({
    version: app.getVersion(),
    isPackaged: app.isPackaged,
    flavour: runningFlavour,
    isStorePackage: process.windowsStore,
    executable: execPath,
    dataFolder: paths.data,
    args: argv.slice(1),
    appImage: runningAppImage,
  })
  for (const line of lines) log(line)
  if (!isLinux) return
  if (relaunchedAs === 'x11' && argv.includes(ozoneX11Argument)) {
    log('Display: started again under X11 by the relaunch guard')
  }
  log(
    relaunch.kind === 'stay'
      ? `Display: ${relaunch.reason}`
      : 'Display: starting Tallyfin again failed, so it runs as it was started',
  )
}

/** The identity under which Windows shows notifications. */
function takeIdentity(): void {
  if (identityPlan.appUserModelId) app.setAppUserModelId(identityPlan.appUserModelId)
  if (platform !== 'win32') return
  try {
    app.setToastActivatorCLSID(identityPlan.toastActivatorCLSID)
  } catch (error) {
    log(`Setting the toast activator failed: ${error}`)
  }
}

function listenForQuit(): void {
  app.on('before-quit', () => {
    if (isExiting) {
      log('Quitting: a second quit request was ignored')
      return
    }
    isExiting = true
    log('Quitting: before-quit')
    const running = shell
    shell = undefined
    running?.shutdown()
  })
  app.on('will-quit', () => log('Quitting: will-quit'))
  app.on('quit', (_event, exitCode) => log(`Quitting: quit, exit code ${exitCode}`))
  // The program lives on in the tray. Without a listener the platform would end it.
  app.on('window-all-closed', () => {})
}
