/*
 * Makes the score bar's window, its global shortcut and the object through which the core reads
 * and changes the bar's choices. News goes the other way, through callbacks that call the
 * environment when the bar appears, loses its page or changes its scale, and when the shortcut
 * runs or changes. Whether the bar shows and hides over full screen is kept in the window state,
 * not in the bar's window.
 */
import { app, globalShortcut, screen } from 'electron'
import type { LinuxDisplay } from '../../shared/SystemInfo'
import { homeSideOn } from '../bar/barPlacement'
import { ScoreBarWindow } from '../bar/ScoreBarWindow'
import { barOffersOn, barTipsOn } from '../bar/scoreBarNotices'
import { ScoreBarShortcut, shortcutReach } from '../bar/scoreBarShortcut'
import type { AppEnvironment } from '../environment/AppEnvironment'
import type { ScoreBarQuickAccess } from '../environment/EnvironmentSeams'
import { fullScreenOnBarDisplay } from '../fullScreen/fullScreenOnBarDisplay'
import type { WindowStateStore } from '../windows/WindowStateStore'
import { scoreBarAppeared } from './scoreBarAppeared'

interface Parts {
  readonly windowState: WindowStateStore
  readonly display: LinuxDisplay | undefined
  /**
   * Asked for in callbacks alone, so the bar can be made before the environment, as long as no
   * callback runs until then.
   */
  readonly environment: () => AppEnvironment
  readonly log: (line: string) => void
  /** The bar has come, or stands elsewhere. */
  readonly onPlaced: () => void
}

/** The score bar's window and shortcut, and what the core asks of them and of the bar's stored choices. */
export function makeScoreBar({ windowState: state, display, environment, log, onPlaced }: Parts) {
  const { platform, env } = process
  const tipsOn = barTipsOn(env, app.isPackaged)
  const scoreBar = new ScoreBarWindow({
    state,
    tips: tipsOn,
    onAppeared() {
      environment().scoreBarAppeared()
      // This is the imported function, not the environment's method of the same name, which has
      // run by now.
      scoreBarAppeared({ environment: environment(), state, tipsOn })
    },
    onPlaced,
    // A page that is lost can't report that the pointer has left it, so the hover is ended here.
    onPageLost: () => environment().scoreBarHover(false),
    onScaleChanged: () => environment().scoreBarQuickAccessChanged(),
    log,
    platform,
    homeSide: homeSideOn(env.XDG_CURRENT_DESKTOP),
  })
  const shortcut = new ScoreBarShortcut({
    registry: globalShortcut,
    run: () => environment().quickToggleScoreBar(),
    // The same call as for a new scale. It carries no value, so the core has to ask `quickAccess`
    // for what is true now.
    onChange: () => environment().scoreBarQuickAccessChanged(),
    log,
    platform,
    reach: shortcutReach(display, env.XDG_CURRENT_DESKTOP),
  })
  // Functions give the core the value of the moment. `offersOn` alone is settled here, for the
  // whole run.
  const quickAccess: ScoreBarQuickAccess = {
    scale: () => scoreBar.scale,
    chosenScale: () => scoreBar.chosenScale,
    shortcutWorking: () => shortcut.working,
    shows: () => state.barShows,
    setShows: (shows) => state.setBarShows(shows),
    hidesOverFullScreen: () => state.barHidesOverFullScreen,
    setHidesOverFullScreen: (hides) => state.setBarHidesOverFullScreen(hides),
    offersOn: barOffersOn(env, app.isPackaged),
    // The bar's display is handed over as a function too, so a bar that was moved counts with the
    // display it is on when asked.
    fullScreenOnBar: (window) =>
      fullScreenOnBarDisplay(window, { platform, screen, barDisplayId: () => scoreBar.displayId }),
  }
  return { scoreBar, shortcut, quickAccess }
}
