/*
 * Turns the actions that are possible now into a flat list of menu entries, as plain data with
 * callbacks. Optional actions that are absent drop their entries, the rest are gathered in groups,
 * and the groups are then joined with separators. Nothing is run here: each entry only carries the
 * callback for whoever shows the menu.
 */
import type { Event } from '../model/Event'
import { ShieldCopy } from '../shield/ShieldCopy'
import { StreamTarget } from '../stream/StreamTarget'

type Action = () => void

interface Toggle {
  /**
   * Read once while the menu is built, so a change needs a new menu to show its tick.
   */
  isOn: boolean
  toggle: Action
}

export type IslandMenuItem =
  | { kind: 'item'; title: string; checked: boolean; run: Action }
  | { kind: 'separator' }
  /** A line that can't be chosen. */
  | { kind: 'hint'; title: string }

/** What the menu can do now; what it can't is absent. */
export interface IslandMenuActions {
  openMatch: Action
  openStream?: Action
  watchLater?: Toggle
  hideMatch?: Action
  hideHour: Action
  hideToday: Action
  onlyAnimations: Toggle
  settings: Action
  hint?: string
}

const titles = {
  openMatchTitle: 'Open match',
  openStreamTitle: 'Open stream window',
  watchLaterTitle: ShieldCopy.watchLater,
  hideMatchTitle: 'Hide this match',
  hideHourTitle: 'Hide for 1 hour',
  hideTodayTitle: 'Hide for today',
  onlyAnimationsTitle: 'Only for animations',
  settingsTitle: 'Settings…',
}

/** The score bar's right-click menu. */
export const IslandMenu = {
  ...titles,
  barHint: 'Drag the bar to move it, and drag its corner to change its size.',

  makeMenu(actions: IslandMenuActions): IslandMenuItem[] {
    const { openStream, watchLater, hideMatch, onlyAnimations, hint } = actions
    // No group may be empty, or two separators would meet. The first four each have an entry that
    // is always there, and the hint brings its group with it.
    const groups: IslandMenuItem[][] = [
      [
        item(titles.openMatchTitle, actions.openMatch),
        ...(openStream ? [item(titles.openStreamTitle, openStream)] : []),
        ...(watchLater ? [toggleItem(titles.watchLaterTitle, watchLater)] : []),
      ],
      [
        ...(hideMatch ? [item(titles.hideMatchTitle, hideMatch)] : []),
        item(titles.hideHourTitle, actions.hideHour),
        item(titles.hideTodayTitle, actions.hideToday),
      ],
      [toggleItem(titles.onlyAnimationsTitle, onlyAnimations)],
      [item(titles.settingsTitle, actions.settings)],
      ...(hint ? [[{ kind: 'hint' as const, title: hint }]] : []),
    ]
    // The separator goes before each group but the first, so the menu neither starts nor ends with
    // one. Three groups of one entry would give five lines.
    return groups.flatMap((group, index) => (index === 0 ? group : [{ kind: 'separator' }, ...group]))
  },

  /** Whether the match can play in the stream window now. */
  offersStream: (event: Event, now: number): boolean => StreamTarget.make(event, now)?.eligible ?? false,
}

function item(title: string, run: Action): IslandMenuItem {
  return { kind: 'item', title, checked: false, run }
}

function toggleItem(title: string, { isOn, toggle }: Toggle): IslandMenuItem {
  return { kind: 'item', title, checked: isOn, run: toggle }
}
