import { randomUUID } from 'node:crypto'
import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { app, globalShortcut, net } from 'electron'
import type { CrashOffer } from '../core/app/CrashOffer'
import { discordPipePaths } from '../core/integrations/discordPipePaths'
import { TaskSleeper } from '../core/sync/TaskSleeper'
import { SECOND } from '../core/time/iso'
import type { LinuxDisplay } from '../shared/SystemInfo'
import { makeApi } from './api/makeApi'
import { ScoreBarWindow } from './bar/ScoreBarWindow'
import { barTipsOn } from './bar/scoreBarNotices'
import { ScoreBarShortcut } from './bar/scoreBarShortcut'
import { buildSettings } from './buildSettings'
import { AppEnvironment } from './environment/AppEnvironment'
import { snapshotSections } from './environment/snapshotSections'
import { createFullScreenProbe, statusLine } from './fullScreen/FullScreenProbe'
import { IpcHub } from './IpcHub'
import { identityFor, runningAppImage, runningFlavour } from './launch/flavour'
import { type LaunchTarget, startsHidden } from './launch/LaunchTarget'
import { log } from './log'
import type { AppPaths } from './paths'
import { SnapshotPublisher } from './SnapshotPublisher'
import { openExternal } from './security/links'
import { apiShell } from './shell/apiShell'
import { buildFacts } from './shell/buildFacts'
import { displaySwitch } from './shell/displaySwitch'
import { displays } from './shell/displays'
import { followBarSettings } from './shell/followBarSettings'
import { followMainWindow } from './shell/followMainWindow'
import { followSystem } from './shell/followSystem'
import { heldBack } from './shell/heldBack'
import { monitorsOf } from './shell/monitorsOf'
import { openTarget } from './shell/openTarget'
import { popUpBarMenu } from './shell/popUpBarMenu'
import { quitPath, takeDown } from './shell/quitPath'
import { refreshDesktopFiles } from './shell/refreshDesktopFiles'
import { scoreBarAccess } from './shell/scoreBarAccess'
import { scoreBarAppeared } from './shell/scoreBarAppeared'
import { shareCardCopier } from './shell/shareCardCopier'
import { signInKeeper } from './shell/signInKeeper'
import { TrayUpkeep } from './shell/TrayUpkeep'
import { trayMenuOf } from './shell/trayMenuOf'
import { SoundPlayer } from './sound/SoundPlayer'
import { FileArtworkDiskCache } from './system/artwork/FileArtworkDiskCache'
import { DesktopSystemMonitors } from './system/monitors/DesktopSystemMonitors'
import { PipeDiscordSocket } from './system/PipeDiscordSocket'
import { PowerBlockerActivity } from './system/power/PowerBlockerActivity'
import { PowerBlockerKeepAwake } from './system/power/PowerBlockerKeepAwake'
import { powerSourceOf } from './system/power/PowerSource'
import { SystemInfoSource } from './system/SystemInfoSource'
import { Taskbar } from './system/Taskbar'
import { Updater } from './system/Updater'
import { registerToastIdentity } from './toast/registerToastIdentity'
import { ToastNotifier } from './toast/ToastNotifier'
import { toastCrests } from './toast/toastCrests'
import { TallyfinTray } from './tray/TallyfinTray'
import { AlarmWindow } from './windows/AlarmWindow'
import { AppWindow } from './windows/AppWindow'
import { readContrastColours } from './windows/captionColours'
import { FlyoutWindow } from './windows/FlyoutWindow'
import { followsFileDialogs } from './windows/followsFileDialogs'
import { appPageUrl } from './windows/pages'
import { renderShareCardPng } from './windows/shareCard/renderShareCardPng'
import { stillRunningNotice } from './windows/stillRunningNotice'
import { StreamWindow } from './windows/stream/StreamWindow'
import { WindowStateStore } from './windows/WindowStateStore'

interface Run {
  paths: AppPaths
  /** Linux only. */
  display: LinuxDisplay | undefined
  crashOffer: CrashOffer
  isExiting: () => boolean
}

/** The running program, as a second start and the quit path reach it. */
export interface Shell {
  showApp(): void
  /** Opens what a command line asks for. */
  open(target: LaunchTarget): void
  /** The first window of this run, and the core's start. */
  begin(target: LaunchTarget | undefined): void
  /** Takes everything down, in order. */
  shutdown(): void
}

/** How late a notification may be shown after the computer slept through its time. */
const toastGraceSeconds = 300

/**
 * Builds everything that lives as long as the process, once the platform is ready: first what the core stands on, then
 * the core itself, then what stands on it. Nothing happens before `begin`, so what is built first may speak of the rest.
 */
export function start({ paths, display, crashOffer, isExiting }: Run): Shell {
  const { platform } = process
  const build = buildSettings()
  const icon = paths.resource('icons', 'app.png')
  const openLink = (link: string) => void openExternal(link, log)

  // --- the windows ---

  const windowState = new WindowStateStore(paths.data, log)
  const system = new SystemInfoSource(display)
  system.start()
  const sounds = new SoundPlayer(paths.resource('sounds'), log)
  const taskbar = new Taskbar(paths.resource('icons', 'badge-live.png'))
  const isWindowOpen = () => appWindow.isVisible || flyout.isVisible
  const appWindow = new AppWindow({
    state: windowState,
    system: () => system.info,
    contrast: readContrastColours,
    isExiting,
    icon,
    onCreated(window) {
      window.once('ready-to-show', () => {
        taskbar.setTitle(window, 'Tallyfin')
        trayUpkeep.refresh()
      })
      followMainWindow(window, { environment, isWindowOpen })
    },
    onVisibilityChange: () => environment.setWindowOpen(isWindowOpen()),
    onClosedToTray() {
      if (windowState.trayNoticeShown) return
      windowState.markTrayNoticeShown()
      environment.deliver(stillRunningNotice(platform))
    },
  })
  const alarmWindow = new AlarmWindow({
    anchor: () => appWindow.window,
    system: () => system.info,
    icon,
    log,
  })
  const flyout = new FlyoutWindow({
    system: () => system.info,
    trayBounds: () => tray.bounds(),
    barBounds: () => (scoreBar.isVisible ? scoreBar.window?.getBounds() : undefined),
    onVisibilityChange: () => environment.setWindowOpen(isWindowOpen(), 'flyout'),
    log,
  })
  const tipsOn = barTipsOn(process.env, app.isPackaged)
  const scoreBar = new ScoreBarWindow({
    state: windowState,
    tips: tipsOn,
    onAppeared: () => scoreBarAppeared({ environment, state: windowState, tipsOn }),
    onPageLost: () => environment.scoreBarHover(false),
    onScaleChanged: () => environment.scoreBarQuickAccessChanged(),
    log,
    platform,
  })
  const scoreBarShortcut = new ScoreBarShortcut({
    registry: globalShortcut,
    run: () => environment.quickToggleScoreBar(),
    onChange: () => environment.scoreBarQuickAccessChanged(),
    log,
    platform,
  })
  const probed = { platform, dataFolder: paths.data, version: app.getVersion(), log }
  const fullScreenProbe = createFullScreenProbe(probed)
  // The first question tells whether it works.
  fullScreenProbe.fullScreenWindow()
  log(statusLine(fullScreenProbe.status))
  const streamWindow = new StreamWindow({
    state: windowState,
    current: () => environment.streamWindow.state,
    allowsMainFrame: (address) => environment.streamWindow.allowsMainFrame(address),
    onClosed: () => environment.streamWindow.windowWillClose(),
    serverBaseURL: () => environment.serverBaseURL,
    log,
  })
  const shareCards = shareCardCopier((job) => renderShareCardPng(job, log), log)

  // --- the desktop ---

  void registerToastIdentity({
    identity: identityFor(app.isPackaged),
    iconPath: icon,
    isPackaged: app.isPackaged,
    flavour: runningFlavour,
    log,
  })
  // On Windows the click that started the program comes while it is still being built.
  const clicks = heldBack<Parameters<AppEnvironment['handleToast']>>(
    (...click) => environment.handleToast(...click),
    log,
  )
  const notifier = new ToastNotifier({
    graceSeconds: toastGraceSeconds,
    icon,
    playSound: (fileName) => sounds.play(fileName),
    crestFetch: (alert) => crestFetch(alert),
    onActivate: clicks.call,
    onShown: (identifier) => environment.syncEngine.noteShown(identifier),
    onMiss: (alerts) => environment.syncEngine.noteMissed(alerts.map(({ identifier }) => identifier)),
    log,
  })
  notifier.start()
  let appImage = runningAppImage
  const loginItems = signInKeeper(openLink, () => appImage)
  const writeDesktopFiles = () => refreshDesktopFiles({ loginItems, appImage, paths, log })
  if (platform === 'linux') writeDesktopFiles()
  const keepAwake = new PowerBlockerKeepAwake(log)
  const activity = new PowerBlockerActivity(log)

  // --- the core ---

  const aliases = paths.resource('aliases.json')
  const environment = new AppEnvironment({
    dataFolder: paths.data,
    build: buildFacts(build),
    fetch: (url, options) => net.fetch(url, options),
    artworkCache: new FileArtworkDiskCache(join(paths.cache, 'artwork'), undefined, log),

    now: () => Date.now(),
    schedule: (seconds, run) => {
      const timer = setTimeout(run, Math.max(0, seconds) * SECOND)
      return () => clearTimeout(timer)
    },
    sleeper: new TaskSleeper(),

    system: () => system.info,
    platform,
    monitors: monitorsOf({ monitors: new DesktopSystemMonitors(), notifier, system }),
    keepAwake,
    activity,
    power: powerSourceOf(platform),
    loginItems,
    notifier,
    openExternal: openLink,
    discordSocket: () => new PipeDiscordSocket(),
    discordPipePaths: discordPipePaths(platform, process.env),
    pid: process.pid,

    scoreBar,
    scoreBarQuickAccess: scoreBarAccess({ scoreBar, shortcut: scoreBarShortcut, state: windowState }),
    fullScreenProbe,
    scoreBarUnavailable: display?.nativeWayland === true,
    screens: displays,
    alarmPanel: alarmWindow,
    alarmSound: sounds,
    streamWindow,
    // A player outside the sandbox could do anything to the computer.
    streamsOpenInBrowser: platform === 'linux' && app.isPackaged && app.commandLine.hasSwitch('no-sandbox'),

    ...(existsSync(aliases) && { bundledAliases: readFileSync(aliases, 'utf8') }),
    newId: randomUUID,
    log,
  })
  environment.appWindowProbe = () => appWindow.isVisible
  environment.onNavigate = (navigation) => {
    flyout.hide()
    appWindow.show(navigation)
  }
  const crestFetch = toastCrests(environment, paths.cache, log)
  const forgetBarSettings = followBarSettings({
    settings: environment.settingsStore,
    scoreBar,
    shortcut: scoreBarShortcut,
    platform,
  })

  // --- what the pages see of it ---

  const api = makeApi({
    env: environment,
    shell: apiShell({
      ...{ appWindow, flyout, scoreBar, alarm: alarmWindow, sounds, log },
      barMenu: (items, closed) => popUpBarMenu({ tray, window: scoreBar.window }, items, closed),
    }),
    log,
    screens: displays,
    dialogs: followsFileDialogs(() => appWindow.window),
    crashOffer,
    shareCards,
    ...(platform === 'linux' && { display: displaySwitch(paths.data, () => appImage) }),
  })
  const publisher = new SnapshotPublisher({
    sections: () => snapshotSections(environment),
    onChange: (listener) => environment.onChange(listener),
    send: (change) => hub.broadcastSnapshot(change),
  })
  const hub = new IpcHub({
    api,
    appPage: appPageUrl,
    system: () => system.info,
    snapshot: () => publisher.current(),
    ownViews: () => [streamWindow.stripContents ?? []].flat(),
    log,
  })
  hub.register()
  const forgetSystem = followSystem({
    system,
    environment,
    tellWindows(info) {
      hub.broadcastSystem(info)
      appWindow.applySystem(info)
    },
  })

  // --- the tray and the taskbar ---

  const trayMenu = trayMenuOf({ environment, appWindow, flyout })
  const tray = new TallyfinTray({
    iconsFolder: paths.resource('icons'),
    tooltip: 'Tallyfin',
    platform,
    menu: () => trayMenu.items(),
    onClick: () => flyout.toggle(),
    onDoubleClick() {
      flyout.hide()
      appWindow.show()
    },
  })
  const trayUpkeep = new TrayUpkeep({ environment, tray, taskbar, window: () => appWindow.window })
  taskbar.setJumpList()

  const updater = new Updater({
    feedURL: build.updateFeedURL,
    isPackaged: app.isPackaged,
    flavour: runningFlavour,
    log,
    onAppImageMoved(path) {
      appImage = path
      log('The AppImage was renamed by its update')
      writeDesktopFiles()
    },
  })
  log(updater.statusLine())
  void updater.start()
  app.on('activate', () => {
    if (!isExiting()) appWindow.show()
  })

  const open = (target: LaunchTarget) => openTarget(target, { appWindow, flyout, environment, log })

  return {
    showApp: () => appWindow.show(),
    open,

    begin(target) {
      const isQuickView = target?.kind === 'route' && target.route === 'flyout'
      if (!startsHidden(process.argv) && !isQuickView) appWindow.create(true)
      environment.start().then(
        () => trayUpkeep.refresh(),
        (error) => log(`Starting failed: ${error}`),
      )
      if (target) open(target)
      clicks.letGo()
    },

    shutdown: () =>
      takeDown(
        quitPath({
          ...{ hub, publisher, environment, trayUpkeep, tray, notifier, updater, system, windowState },
          ...{ keepAwake, activity, sounds },
          forget: [forgetBarSettings, forgetSystem],
          windows: [alarmWindow, streamWindow, scoreBar, flyout, appWindow],
        }),
        log,
      ),
  }
}
