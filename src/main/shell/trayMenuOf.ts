/*
 * Connects the tray's menu to the running core: one half of the functions tells the menu what to
 * show, the other half carries out its clicks. They look things up when called, so the menu can
 * follow the core without being made again.
 */
import { app } from 'electron'
import { AlertPause } from '../../core/settings/AlertPause'
import { quickActions } from '../api/settings/quickActions'
import type { AppEnvironment } from '../environment/AppEnvironment'
import { TrayMenu } from '../tray/TrayMenu'
import { trayLiveLines } from '../tray/trayStatus'
import type { AppWindow } from '../windows/AppWindow'
import type { FlyoutWindow } from '../windows/FlyoutWindow'
import { quickView } from './openTarget'

interface Parts {
  readonly environment: AppEnvironment
  readonly appWindow: Pick<AppWindow, 'show'>
  readonly flyout: FlyoutWindow
}

/** The tray's menu over the running core. */
export function trayMenuOf({ environment, appWindow, flyout }: Parts): TrayMenu {
  // Asks the store each time, because a change puts a new settings object in place of the old.
  const settings = () => environment.settingsStore.settings
  return new TrayMenu({
    platform: process.platform,
    settings,
    // Judged by the core's clock, not the system's.
    isPaused: () => AlertPause.pausedUntil(settings(), environment.now()) !== undefined,
    scoreBarToggle: () => environment.scoreBarToggle,
    liveLines: () => trayLiveLines(environment, environment.now()),

    openApp: () => appWindow.show(),
    quickView: () => quickView(flyout),
    openSettings: () => appWindow.show({ how: 'show', route: { kind: 'settings' } }),
    quit: () => app.quit(),
    ...quickActions(environment),
    // Standing after the spread, these two win over quick actions of the same name.
    toggleScoreBar: () => environment.quickToggleScoreBar(),
    setOnlyAnimations: (isOn) => environment.island.setOnlyAnimations(isOn),
  })
}
