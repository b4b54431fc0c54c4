import { barToastOnAppear, scoreBarMomentsNote, scoreBarTipFor } from '../bar/scoreBarNotices'
import type { AppEnvironment } from '../environment/AppEnvironment'
import type { WindowStateStore } from '../windows/WindowStateStore'

interface Parts {
  readonly environment: Pick<AppEnvironment, 'scoreBarMode' | 'settingsStore' | 'deliver'>
  readonly state: WindowStateStore
  /** See `barTipsOn`. */
  readonly tipsOn: boolean
}

/** Tells of the score bar as it first appears: once what it is, and once what has changed about it. */
export function scoreBarAppeared({ environment, state, tipsOn }: Parts): void {
  const { scoreBarMode: mode, settingsStore } = environment
  const { barTipShown: tipShown, barMomentsNoteShown: noteShown } = state
  const toast = barToastOnAppear({ tipsOn, tipShown, noteShown, mode })
  if (!toast) return
  state.markBarMomentsNoteShown()
  if (toast === 'note') {
    environment.deliver(scoreBarMomentsNote)
    return
  }
  state.markBarTipShown()
  environment.deliver(scoreBarTipFor(settingsStore.settings.islandScenesOnly ? 'animations' : mode))
}
