import { IslandMenu, type IslandMenuItem } from '../../core/island/IslandMenu'
import { SettingsCopy } from '../../core/ui/settings/SettingsCopy'
import type { TrayMenuItem } from './TrayMenuItem'

interface Keep {
  /** The bar is kept on screen now. */
  readonly kept: boolean
  readonly toggle: () => void
}

/** The score bar's right-click menu with the bar's own items. `keep` is for a bar that shows for moments only. */
export function barMenuModel(
  items: readonly IslandMenuItem[],
  turnOff: () => void,
  keep?: Keep,
): TrayMenuItem[] {
  const menu = items.map(menuItem)
  const lastHide = items.findIndex((item) => item.kind === 'item' && item.title === IslandMenu.hideTodayTitle)
  menu.splice(lastHide < 0 ? menu.length : lastHide + 1, 0, {
    kind: 'item',
    label: SettingsCopy.turnOffScoreBar,
    click: turnOff,
  })
  if (!keep) return menu
  const { kept, toggle } = keep
  return [checkItem(SettingsCopy.keepOnScreen, kept, toggle), { kind: 'separator' }, ...menu]
}

function menuItem(item: IslandMenuItem): TrayMenuItem {
  if (item.kind === 'separator') return item
  if (item.kind === 'hint') return { kind: 'item', label: item.title, enabled: false }
  return checkItem(item.title, item.checked, item.run)
}

/** A tick makes it a check item; without one it is a plain one. */
function checkItem(label: string, checked: boolean, click: () => void): TrayMenuItem {
  return { kind: 'item', label, ...(checked && { checked }), click }
}
