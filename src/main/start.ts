import { homedir } from 'node:os'
import { app } from 'electron'
import type { CrashOffer } from '../core/app/CrashOffer'
import { Emitter } from '../core/base/Emitter'
import type { SnapshotSections } from '../shared/AppSnapshot'
import type { LinuxDisplay } from '../shared/SystemInfo'
import { buildSettings } from './buildSettings'
import { IpcHub } from './IpcHub'
import { flavourRules, runningAppImage, runningFlavour } from './launch/flavour'
import { describeArguments, type LaunchTarget, startsHidden } from './launch/LaunchTarget'
import { registerLinkScheme } from './launch/singleInstance'
import { integrateAppImage, runCommand } from './linux/appImage'
import { log } from './log'
import { type AppPaths, xdgFolder } from './paths'
import { SnapshotPublisher } from './SnapshotPublisher'
import { SystemInfoSource } from './system/SystemInfoSource'
import { AppWindow } from './windows/AppWindow'
import { readContrastColours } from './windows/captionColours'
import { appPageUrl } from './windows/pages'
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
  /** The first windows of this run. */
  begin(target: LaunchTarget | undefined): void
  /** Takes everything down, in order. */
  shutdown(): void
}

/** Builds everything that lives as long as the process, once the platform is ready. */
export function start({ paths, display, crashOffer, isExiting }: Run): Shell {
  const build = buildSettings()
  const changes = new Emitter()
  const state = new WindowStateStore(paths.data, log)
  const system = new SystemInfoSource(display)
  system.start()
  const appWindow = new AppWindow({
    state,
    system: () => system.info,
    contrast: readContrastColours,
    isExiting,
    icon: paths.resource('icons', 'app.png'),
    onCreated: () => {},
    onVisibilityChange: () => changes.emit(),
    onClosedToTray: () => {},
  })
  if (runningAppImage && app.isPackaged && flavourRules(runningFlavour).writesDesktopEntry) {
    refreshDesktopFiles(runningAppImage, paths)
  }

  const publisher = new SnapshotPublisher({
    sections: (): SnapshotSections => ({
      state: {},
      focusApplies: true,
      build: {
        serverBaseURL: build.serverBaseURL,
        ...(build.supportEmail && { supportEmail: build.supportEmail }),
        appVersion: app.getVersion(),
        discordConfigured: build.discordApplicationID !== '',
      },
      appWindowShown: appWindow.isVisible,
    }),
    onChange: (listener) => changes.on(listener),
    send: (snapshot) => hub.broadcastSnapshot(snapshot),
  })
  const hub = new IpcHub({
    api: {
      crash: { offer: () => crashOffer.offer(), settle: () => crashOffer.settle() },
    },
    appPage: appPageUrl,
    system: () => system.info,
    snapshot: () => publisher.current(),
    log,
  })
  hub.register()
  const forgetSystem = system.onChange((info) => {
    hub.broadcastSystem(info)
    appWindow.applySystem(info)
  })
  app.on('activate', () => {
    if (!isExiting()) appWindow.show()
  })

  function open(target: LaunchTarget): void {
    if (target.kind === 'link') {
      log(`Opening a link: ${describeArguments([target.url])}`)
      appWindow.show()
    } else if (target.route === 'flyout') {
      appWindow.show()
    } else {
      appWindow.show({ how: 'show', route: { kind: target.route } })
    }
  }

  return {
    showApp: () => appWindow.show(),
    open,
    begin(target) {
      if (target) open(target)
      else if (!startsHidden(process.argv)) appWindow.create(true)
    },
    shutdown() {
      hub.dispose()
      forgetSystem()
      log('Quitting: nothing new comes in')
      publisher.stop()
      log('Quitting: the snapshot publisher has stopped')
      system.stop()
      log("Quitting: the shell's services have stopped")
      appWindow.destroy()
      state.flush()
      log('Quitting: the windows are destroyed')
    },
  }
}

async function refreshDesktopFiles(appImage: string, paths: AppPaths): Promise<void> {
  try {
    const { written, registered } = await integrateAppImage({
      appImage,
      dataHome: xdgFolder('XDG_DATA_HOME', process.env, homedir()),
      icon: paths.resource('icons', 'linux', '512x512.png'),
      run: runCommand,
      registerScheme: () => registerLinkScheme(log),
      log,
    })
    log(
      `AppImage desktop files: wrote ${written.length}, tallyfin:// ${registered ? 'registered' : 'not registered'}`,
    )
  } catch (error) {
    log(`Writing the AppImage's desktop files failed: ${error}`)
  }
}
