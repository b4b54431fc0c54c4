import type { QuickToggle } from '../../core/island/IslandControllerLogic'
import type { BarShows } from '../windows/WindowStateStore'

/** What the shortcut and the tray's item do now, to the controller and then to the bar's window. */
export interface BarTogglePlan {
  core: 'turnOn' | 'show' | 'hide' | 'none'
  gate: 'keep' | 'letGo' | 'peek' | 'none'
  label: 'show' | 'hide'
  enabled: boolean
}

/** `answer` is what the controller alone would do. */
export function barToggle(
  answer: QuickToggle,
  mode: BarShows,
  onScreen: boolean,
  fullScreenOver = false,
  offering = false,
): BarTogglePlan {
  const isAlways = mode === 'always'
  if (answer === 'nothing') {
    return { core: 'none', gate: 'none', label: isAlways ? 'hide' : 'show', enabled: false }
  }
  const letGo: BarTogglePlan = { core: 'none', gate: 'letGo', label: 'hide', enabled: true }
  const unhide = answer === 'hide' ? 'none' : answer
  if (fullScreenOver) {
    // The offer counts as no bar.
    return onScreen && !offering ? letGo : { core: unhide, gate: 'peek', label: 'show', enabled: true }
  }
  if (isAlways) {
    return { core: answer, gate: 'none', label: answer === 'hide' ? 'hide' : 'show', enabled: true }
  }
  return answer === 'hide' && onScreen ? letGo : { core: unhide, gate: 'keep', label: 'show', enabled: true }
}
