import { SettingsCopy } from '../../../../core/ui/settings/SettingsCopy'

/** What the score bar's controls say. */
export const BarCopy = {
  watchLater: 'Watch later',
  keep: 'Keep the score bar on screen',
  keepTip: SettingsCopy.keepOnScreen,
  letGoTip: 'Let it leave',
  hide: 'Hide the score bar',
  hideTip: 'Hide until these matches end',
  resizeTip: 'Drag to change the size',
} as const
