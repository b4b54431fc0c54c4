/*
 * Builds the menu from the bar's state at the time of the call, while its clicks act on the
 * environment later.
 */
import type { AppEnvironment } from '../environment/AppEnvironment'
import { barMenuModel } from './barMenuModel'
import type { TrayMenuItem } from './TrayMenuItem'

/** The score bar's menu over the running core. */
export function barMenuOf(environment: AppEnvironment): TrayMenuItem[] {
  const { island, scoreBar, scoreBarMode } = environment
  const keep = { kept: scoreBar.kept, toggle: () => environment.toggleScoreBarKeep() }
  const turnOff = () => turnOffScoreBar(environment)
  return barMenuModel(island.menu(), turnOff, scoreBarMode === 'moments' ? keep : undefined)
}

/**
 * Assigns a new settings object with the other settings copied over, instead of changing the
 * present one in place.
 */
export function turnOffScoreBar({ settingsStore }: Pick<AppEnvironment, 'settingsStore'>): void {
  settingsStore.settings = { ...settingsStore.settings, islandEnabled: false }
}
