/*
 * Wires the main process together: windows, desktop services, the core environment, the pages' API
 * with its IPC hub, the tray and the updater. Parts that need each other are joined by arrow
 * functions that read a constant declared further down, so such a callback must not run until
 * `start` has passed that declaration. Changes in the core go through the publisher and the hub to
 * the pages; changes in the system reach the hub and the main window through followSystem. Callers
 * get only the returned Shell, whose `begin` opens the first view and starts the core, and whose
 * `shutdown` hands the parts to the quit path.
 */
import { app } from 'electron'
import type { CrashOffer } from '../core/app/CrashOffer'
import type { LinuxDisplay } from '../shared/SystemInfo'
import { makeApi } from './api/makeApi'
import { buildSettings } from './buildSettings'
import { AppEnvironment } from './environment/AppEnvironment'
import type { EnvironmentSeams } from './environment/EnvironmentSeams'
import { snapshotSections } from './environment/snapshotSections'
import { IpcHub } from './IpcHub'
import { runningAppImage, runningFlavour } from './launch/flavour'
import { type LaunchTarget, startsHidden } from './launch/LaunchTarget'
import { log } from './log'
import { barMenuOf } from './menus/barMenuOf'
import type { AppPaths } from './paths'
import { SnapshotPublisher } from './SnapshotPublisher'
import { openExternal } from './security/links'
import { afterFirstWindow } from './shell/afterFirstWindow'
import { apiShell } from './shell/apiShell'
import { BarMenu } from './shell/BarMenu'
import { buildFacts } from './shell/buildFacts'
import { computerSeams } from './shell/computerSeams'
import { displaySwitch } from './shell/displaySwitch'
import { displays } from './shell/displays'
import { followBarSettings } from './shell/followBarSettings'
import { followSystem } from './shell/followSystem'
import { makeMainWindow } from './shell/makeMainWindow'
import { makeNotifier } from './shell/makeNotifier'
import { makeScoreBar } from './shell/makeScoreBar'
import { monitorsOf } from './shell/monitorsOf'
import { openFullScreenProbe } from './shell/openFullScreenProbe'
import { openTarget } from './shell/openTarget'
import { quitPath, takeDown } from './shell/quitPath'
import { refreshLinuxDesktop } from './shell/refreshLinuxDesktop'
import { saveAtSessionEnd } from './shell/saveAtSessionEnd'
import { shareCardCopier } from './shell/shareCardCopier'
import { signInKeeper } from './shell/signInKeeper'
import { TrayUpkeep } from './shell/TrayUpkeep'
import { withTestHooks } from './shell/testHooks'
import { trayMenuOf } from './shell/trayMenuOf'
import { SoundPlayer } from './sound/SoundPlayer'
import { DesktopSystemMonitors } from './system/monitors/DesktopSystemMonitors'
import { PowerBlockerActivity } from './system/power/PowerBlockerActivity'
import { PowerBlockerKeepAwake } from './system/power/PowerBlockerKeepAwake'
import { SystemInfoSource } from './system/SystemInfoSource'
import { Taskbar } from './system/Taskbar'
import { Updater } from './system/Updater'
import { foregroundLoan } from './tray/ForegroundLoan'
import { TallyfinTray } from './tray/TallyfinTray'
import { AlarmWindow } from './windows/AlarmWindow'
import { FlyoutWindow } from './windows/FlyoutWindow'
import { followsFileDialogs } from './windows/followsFileDialogs'
import { appPageUrl } from './windows/pages'
import { renderShareCardPng } from './windows/shareCard/renderShareCardPng'
import { StreamWindow } from './windows/stream/StreamWindow'
import { WindowStateStore } from './windows/WindowStateStore'

interface Run {
  paths: AppPaths
  /** Linux only. */
  display: LinuxDisplay | undefined
  crashOffer: CrashOffer
  /**
   * A function, because the answer changes while the program runs.
   */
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
  // One player serves the notifier, the core's alarm and the pages' API, and the quit path gets
  // the same one.
  const sounds = new SoundPlayer(paths.resource('sounds'), log)
  const taskbar = new Taskbar(paths.resource('icons', 'badge-live.png'))
  // Both windows are constants declared below, so a call before they exist would throw a
  // ReferenceError.
  const isWindowOpen = (): boolean => appWindow.isVisible || flyout.isVisible
  const appWindow = makeMainWindow({
    windowState,
    system,
    taskbar,
    icon,
    isExiting,
    isWindowOpen,
    // The environment is built much later, from seams that include other parts made here, so the
    // window gets a way to ask for it instead of the value.
    environment: () => environment,
    refreshTray: () => trayUpkeep.refresh(),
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
    barTakes: () => scoreBar.takes,
    // Reports the joint state: a flyout that hides while the main window is still visible passes
    // true.
    onVisibilityChange: () => environment.setWindowOpen(isWindowOpen(), 'flyout'),
    log,
  })
  // The bar and the flyout need each other: the flyout asks what the bar takes, and the bar has
  // the flyout make way once it is placed. Whichever is built first can only reach the other
  // through a function.
  const { scoreBar, shortcut, quickAccess } = makeScoreBar({
    windowState,
    display,
    log,
    environment: () => environment,
    onPlaced: () => flyout.makeWayForBar(),
  })
  const streamWindow = new StreamWindow({
    state: windowState,
    current: () => environment.streamWindow.state,
    allowsMainFrame: (address) => environment.streamWindow.allowsMainFrame(address),
    // watchSessionEnd needs the environment and is declared after it, so no stream window may be
    // created before that point.
    onCreated: (window) => watchSessionEnd(window),
    onClosed: () => environment.streamWindow.windowWillClose(),
    serverBaseURL: () => environment.serverBaseURL,
    log,
  })
  const shareCards = shareCardCopier((job) => renderShareCardPng(job, log), log)

  // --- the desktop ---

  const { notifier, letClicksGo } = makeNotifier({
    icon,
    sounds,
    log,
    cacheFolder: paths.cache,
    environment: () => environment,
  })
  // Not a constant, because an update may rename the AppImage while the program runs. signInKeeper
  // and displaySwitch get a function and so see the new path; the updater gets the value as it
  // stands when it is built.
  let appImage = runningAppImage
  const loginItems = signInKeeper(openLink, () => appImage)
  // Reads appImage anew at each call, so calling it again after a rename passes on the new path.
  const writeDesktopFiles = () => refreshLinuxDesktop({ loginItems, appImage, paths, log })
  if (platform === 'linux') writeDesktopFiles()
  const keepAwake = new PowerBlockerKeepAwake(log)
  const activity = new PowerBlockerActivity(log)
  const fullScreenProbe = openFullScreenProbe(paths.data, log)

  // --- the core ---

  const seams: EnvironmentSeams = {
    ...computerSeams(paths, log),
    build: buildFacts(build),
    system: () => system.info,
    monitors: monitorsOf({ monitors: new DesktopSystemMonitors(), notifier, system }),
    keepAwake,
    activity,
    loginItems,
    notifier,
    openExternal: openLink,

    scoreBar,
    scoreBarQuickAccess: quickAccess,
    fullScreenProbe,
    scoreBarUnavailable: display?.nativeWayland === true,
    screens: displays,
    alarmPanel: alarmWindow,
    alarmSound: sounds,
    streamWindow,
    // A player outside the sandbox could do anything to the computer.
    streamsOpenInBrowser: platform === 'linux' && app.commandLine.hasSwitch('no-sandbox'),
  }
  // The hooks are functions because the menus are made from the environment, which does not exist
  // until this constructor returns.
  const environment = new AppEnvironment(
    withTestHooks(seams, {
      trayMenu: () => trayMenu.items(),
      barMenu: () => barMenuOf(environment),
      sceneFacts: () => scoreBar.sceneFacts(),
    }),
  )
  // A question instead of a value, so the core learns the visibility of the moment in which it
  // asks.
  environment.appWindowProbe = () => appWindow.isVisible
  // Where the core wants to go is shown in the main window; the flyout is hidden first, so that it
  // does not stay open beside it.
  environment.onNavigate = (navigation) => {
    flyout.hide()
    appWindow.show(navigation)
  }
  const settings = environment.settingsStore
  // What comes back ends the following again. It goes to the quit path in `forget`, together with
  // forgetSystem.
  const forgetBarSettings = followBarSettings({ settings, scoreBar, shortcut, platform })
  const watchSessionEnd = saveAtSessionEnd({ environment, windowState })

  // --- what the pages see of it ---

  const barMenu = new BarMenu({ tray: () => tray, window: () => scoreBar.window, log })
  // Outside Linux the last spread is of `false`, which adds no `display` key at all, instead of
  // one that is set to undefined.
  const api = makeApi({
    env: environment,
    shell: apiShell({
      appWindow,
      flyout,
      scoreBar,
      alarm: alarmWindow,
      sounds,
      log,
      barMenu: (items, closed) => barMenu.popUp(items, closed),
    }),
    log,
    screens: displays,
    dialogs: followsFileDialogs(() => appWindow.window),
    crashOffer,
    shareCards,
    ...(platform === 'linux' && { display: displaySwitch(paths.data, () => appImage, log) }),
  })
  // The publisher sends through the hub and the hub answers through the publisher, so one of them
  // has to be reached before it is declared. `send` must therefore not be called until the hub
  // below exists.
  const publisher = new SnapshotPublisher({
    sections: () => snapshotSections(environment),
    onChange: (listener) => environment.onChange(listener),
    send: (change) => hub.broadcastSnapshot(change),
  })
  const hub = new IpcHub({
    api,
    appPage: appPageUrl,
    system: () => system.info,
    snapshot: (details) => publisher.answer(details),
    // Asked at each use, since the strip comes and goes with the stream window. Without contents
    // this is [[]].flat(), an empty list; with one it is a list that holds it.
    ownViews: () => [streamWindow.stripContents ?? []].flat(),
    log,
  })
  // Done before `begin` creates the main window, so that its page finds the handlers when it first
  // asks.
  hub.register()
  const forgetSystem = followSystem({
    system,
    environment,
    // The pages hear of a change by broadcast, while the main window itself is told directly.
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
    startedHidden: startsHidden(process.argv),
    foreground: foregroundLoan(platform, fullScreenProbe),
    menu: () => trayMenu.items(),
    onClick: () => flyout.toggle(),
    // The first click of a double click may already have toggled the flyout open, so it is hidden
    // before the main window is shown.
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
    appImage,
    // The path is stored first, because writeDesktopFiles reads it; the other way round the files
    // would be written with the old one.
    onAppImageMoved(path) {
      appImage = path
      log('The AppImage was renamed by its update')
      writeDesktopFiles()
    },
  })
  log(updater.statusLine())
  void updater.start()
  // macOS sends this when the program is activated, for example from the Dock. During the exit it
  // must not show a window that is being taken down.
  app.on('activate', () => {
    if (!isExiting()) appWindow.show()
  })

  const open = (target: LaunchTarget) => openTarget(target, { appWindow, flyout, environment, log })

  return {
    showApp: () => appWindow.show(),
    open,

    // A target wins over a hidden start: startsHidden is asked only when there is none. In a
    // hidden start without a target, no main window is created here.
    begin(target) {
      if (target) open(target)
      else if (!startsHidden(process.argv)) appWindow.create(true)
      // Until the core has welcomed them, newcomers would see another page.
      afterFirstWindow(environment.welcomesAtStart ? undefined : appWindow.window, () => {
        // A failed start is logged and goes no further, so the shell stays up. The tray is
        // refreshed only after a start that succeeded.
        environment.start().then(
          () => trayUpkeep.refresh(),
          (error) => log(`Starting failed: ${error}`),
        )
      })
      // Comes after the target has been handled, but does not wait for the core to finish
      // starting.
      letClicksGo()
    },

    // Shutdown knows only the parts named here, so a part added above that has to be ended must be
    // handed over as well.
    shutdown: () =>
      takeDown(
        quitPath({
          hub,
          publisher,
          environment,
          trayUpkeep,
          tray,
          notifier,
          updater,
          system,
          windowState,
          keepAwake,
          activity,
          sounds,
          forget: [forgetBarSettings, forgetSystem],
          windows: [alarmWindow, streamWindow, scoreBar, flyout, appWindow],
        }),
        log,
      ),
  }
}
