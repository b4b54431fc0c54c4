import type { AppSettings } from '../../settings/AppSettings'

/** When the score bar shows, as a person chooses it. */
export type BarChoice = 'moments' | 'always' | 'animations' | 'off'

/** The choice that pages show as taken; `mode` is the score bar's own. */
export function barChoiceOnShow(
  { islandEnabled, islandScenesOnly }: Pick<AppSettings, 'islandEnabled' | 'islandScenesOnly'>,
  mode: 'moments' | 'always',
): BarChoice {
  if (!islandEnabled) return 'off'
  return islandScenesOnly ? 'animations' : mode
}
