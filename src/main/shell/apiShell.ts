/*
 * Turns what pages ask for into calls on the windows, the alarm and the sounds. The entries hold
 * no state of their own, so the start, moves and end of a drag or a resize go on in the order in
 * which they come.
 */
import type { ApiShell } from '../api/ApiContext'
import type { ScoreBarWindow } from '../bar/ScoreBarWindow'
import { openExternal } from '../security/links'
import type { SoundPlayer } from '../sound/SoundPlayer'
import type { AlarmWindow } from '../windows/AlarmWindow'
import type { AppWindow } from '../windows/AppWindow'
import type { FlyoutWindow } from '../windows/FlyoutWindow'

interface Parts {
  readonly appWindow: Pick<AppWindow, 'show'>
  readonly flyout: FlyoutWindow
  readonly scoreBar: ScoreBarWindow
  readonly alarm: Pick<AlarmWindow, 'currentView' | 'perform'>
  readonly sounds: Pick<SoundPlayer, 'play'>
  /**
   * Passed on bare, so it must not rely on a `this` of its own.
   */
  readonly barMenu: ApiShell['barMenu']
  readonly log: (line: string) => void
}

/** Which window does what pages ask for. */
export function apiShell({ appWindow, flyout, scoreBar, alarm, sounds, barMenu, log }: Parts): ApiShell {
  return {
    // The entries wrap their calls in arrow functions, because a method taken off its object, such
    // as a bare `appWindow.show`, would lose its `this`.
    openApp: (navigation) => appWindow.show(navigation),
    showFlyout: () => flyout.show(),
    hideFlyout: () => flyout.hide(),
    flyoutHeight: (height) => flyout.setContentHeight(height),

    barDragStart: () => scoreBar.dragStart(),
    barDragMove: () => scoreBar.dragMove(),
    barDragEnd: () => scoreBar.dragEnd(),
    barResizeStart: () => scoreBar.resizeStart(),
    barResizeMove: () => scoreBar.resizeMove(),
    barResizeEnd: () => scoreBar.resizeEnd(),
    barSetScale: (scale) => scoreBar.setScale(scale),
    barReset: () => scoreBar.reset(),
    barPageReady: () => scoreBar.barPageReady(),
    barSceneReady: (generation) => scoreBar.sceneReady(generation),
    barSceneClosed: (cycle) => scoreBar.sceneClosed(cycle),
    barSceneStarted: (cycle, presentationId) => scoreBar.sceneStarted(cycle, presentationId),
    barMenu,

    // A page passes just the link, so the log is added here.
    openExternal: (link) => openExternal(link, log),
    playSound: (name) => sounds.play(name),

    alarmView: () => alarm.currentView(),
    alarmAct: (action) => alarm.perform(action),
  }
}
