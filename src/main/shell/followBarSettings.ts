import { sameValue } from '../../core/base/values'
import type { SettingsStore } from '../../core/settings/SettingsStore'
import type { ScoreBarWindow } from '../bar/ScoreBarWindow'
import type { ScoreBarShortcut } from '../bar/scoreBarShortcut'

interface Parts {
  readonly settings: Pick<SettingsStore, 'settings' | 'onChange'>
  readonly scoreBar: Pick<ScoreBarWindow, 'setKeepOnTop' | 'showOn'>
  readonly shortcut: ScoreBarShortcut
  readonly platform: string
}

/** Keeps the score bar and its shortcut as the person has set them. Gives back the function that ends it. */
export function followBarSettings({ settings: store, scoreBar, shortcut, platform }: Parts): () => void {
  let { islandDisplay: display } = store.settings
  const apply = () => {
    const { islandShortcut, islandOverFullScreen, islandDisplay } = store.settings
    shortcut.apply(islandShortcut)
    // A window that never takes the focus is always on top on Linux.
    if (platform !== 'linux') scoreBar.setKeepOnTop(islandOverFullScreen)
    // Only the choice itself moves the bar, which may have been dragged elsewhere since.
    if (!sameValue(islandDisplay, display)) scoreBar.showOn(islandDisplay)
    display = islandDisplay
  }
  apply()
  const forget = store.onChange(apply)
  return () => {
    forget()
    shortcut.dispose()
  }
}
