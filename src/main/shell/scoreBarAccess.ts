/*
 * Gathers what the core may ask of the score bar into one object of small functions, so that the
 * core needs neither the window nor the store itself. The functions read their source at each
 * call, whereas `offersOn` is worked out once, when the object is made.
 */
import { app, screen } from 'electron'
import type { ScoreBarWindow } from '../bar/ScoreBarWindow'
import { barOffersOn } from '../bar/scoreBarNotices'
import type { ScoreBarShortcut } from '../bar/scoreBarShortcut'
import type { ScoreBarQuickAccess } from '../environment/EnvironmentSeams'
import { fullScreenOnBarDisplay } from '../fullScreen/fullScreenOnBarDisplay'
import type { WindowStateStore } from '../windows/WindowStateStore'

interface Parts {
  readonly scoreBar: Pick<ScoreBarWindow, 'scale' | 'chosenScale' | 'displayId'>
  readonly shortcut: Pick<ScoreBarShortcut, 'working'>
  readonly state: WindowStateStore
}

/** What the core asks of the score bar's window, of its shortcut and of its stored choices. */
export function scoreBarAccess({ scoreBar, shortcut, state }: Parts): ScoreBarQuickAccess {
  const { platform } = process
  return {
    // A plain value here would freeze the scale at what it was when the object was made.
    scale: () => scoreBar.scale,
    chosenScale: () => scoreBar.chosenScale,
    shortcutWorking: () => shortcut.working,
    shows: () => state.barShows,
    setShows: (shows) => state.setBarShows(shows),
    hidesOverFullScreen: () => state.barHidesOverFullScreen,
    setHidesOverFullScreen: (hides) => state.setBarHidesOverFullScreen(hides),
    offersOn: barOffersOn(process.env, app.isPackaged),
    // The display is handed on as a function, so its id is read when it is needed.
    fullScreenOnBar: (window) =>
      fullScreenOnBarDisplay(window, { platform, screen, barDisplayId: () => scoreBar.displayId }),
  }
}
