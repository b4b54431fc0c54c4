/*
 * Builds the tray's menu as plain data, with labels, ticks and click handlers, from getters and
 * actions that its owner passes in. Each call of `items()` reads the state anew: the class makes
 * the part that the platforms share, and `trayMenuModel` sets it among the items that differ on
 * Linux. Nothing is kept between calls but the pause length chosen here last, so a change of state
 * shows only in a menu built after it.
 */
import { IslandMenu } from '../../core/island/IslandMenu'
import type { AppSettings } from '../../core/settings/AppSettings'
import type { PauseLength } from '../../shared/RemoteApi'
import type { BarTogglePlan } from '../bar/barToggle'
import { scoreBarShortcut } from '../bar/scoreBarShortcut'
import type { TrayMenuItem } from '../menus/TrayMenuItem'

type Settings = Pick<AppSettings, 'spoilerMode' | 'islandEnabled' | 'islandScenesOnly'>
type TogglePlan = Pick<BarTogglePlan, 'label' | 'enabled'>

interface Deps {
  /**
   * Compared with 'linux' alone, so any other value takes the same branch as Windows.
   */
  readonly platform: string
  /** As they are stored now. */
  readonly settings: () => Settings
  readonly isPaused: () => boolean
  readonly scoreBarToggle: () => TogglePlan
  /** For the menu on Linux; see `trayLiveLines`. */
  readonly liveLines: () => readonly string[]

  readonly openApp: () => void
  readonly quickView: () => void
  readonly openSettings: () => void
  readonly quit: () => void
  readonly pauseAlerts: (length: PauseLength) => void
  readonly setScoresHidden: (isHidden: boolean) => void
  readonly setScoreBarEnabled: (isOn: boolean) => void
  readonly toggleScoreBar: () => void
  readonly setOnlyAnimations: (isOn: boolean) => void
}

/** The tray's menu, built afresh whenever it is asked for. */
export class TrayMenu {
  /** Which length is ticked while alerts are paused. A pause that began elsewhere doesn't say its own. */
  private lastPause: PauseLength = 'hour'

  constructor(private readonly deps: Deps) {}

  items(): TrayMenuItem[] {
    const { platform, liveLines, openApp, quickView, quit } = this.deps
    // Elsewhere the lines aren't even asked for.
    const lines = platform === 'linux' ? liveLines() : []
    return trayMenuModel(platform, { shared: this.shared(), liveLines: lines, openApp, quickView, quit })
  }

  private shared(): TrayMenuItem[] {
    const { deps } = this
    // Read once for all the ticks. Away from Linux the click handlers keep this snapshot too: if
    // it says that scores are shown, a click asks to hide them, even if they were hidden
    // meanwhile.
    const settings = deps.settings()
    // The menu of Linux stands long before a choice in it; elsewhere a choice means what the person saw.
    const current = () => (deps.platform === 'linux' ? deps.settings() : settings)
    return [
      { kind: 'submenu', label: 'Pause alerts', items: this.pauses() },
      {
        kind: 'item',
        label: 'Hide scores',
        checked: settings.spoilerMode,
        // `current()` runs at the click, not while the menu is built. On Linux a second click in
        // the same menu therefore asks for the opposite, once the first has been stored.
        click: () => deps.setScoresHidden(!current().spoilerMode),
      },
      {
        kind: 'item',
        label: 'Score bar',
        checked: settings.islandEnabled,
        click: () => deps.setScoreBarEnabled(!current().islandEnabled),
      },
      scoreBarToggleItem(deps.scoreBarToggle(), scoreBarShortcut.label, deps.toggleScoreBar),
      onlyAnimationsItem(settings, () => deps.setOnlyAnimations(!current().islandScenesOnly)),
      { kind: 'item', label: 'Settings', click: deps.openSettings },
    ]
  }

  private pauses(): TrayMenuItem[] {
    // Taken once for the three items, so that exactly one of them is ticked.
    const isPaused = this.deps.isPaused()
    const pause = (label: string, length: PauseLength, checked: boolean): TrayMenuItem => ({
      kind: 'item',
      label,
      radio: true,
      checked,
      click: () => {
        // 'off' must not be remembered: `lastPause` would then match neither length, and a pause
        // begun elsewhere would show no tick at all. The length is stored before the pause is
        // asked for, so a menu rebuilt during that call already ticks the right one.
        if (length !== 'off') this.lastPause = length
        this.deps.pauseAlerts(length)
      },
    })
    return [
      pause('For 1 hour', 'hour', isPaused && this.lastPause === 'hour'),
      pause('Until tomorrow', 'tomorrow', isPaused && this.lastPause === 'tomorrow'),
      pause('Off', 'off', !isPaused),
    ]
  }
}

interface MenuParts {
  /** What the menu offers on every platform. */
  shared: readonly TrayMenuItem[]
  liveLines: readonly string[]
  openApp: () => void
  quickView: () => void
  quit: () => void
}

/** On Linux the menu is often all that a click on the icon opens, so it shows the live matches and the flyout too. */
export function trayMenuModel(platform: string, parts: MenuParts): TrayMenuItem[] {
  const { shared, liveLines, openApp, quickView, quit } = parts
  const open: TrayMenuItem = { kind: 'item', label: 'Open Tallyfin', click: openApp }
  const separator: TrayMenuItem = { kind: 'separator' }
  // `liveLines` and `quickView` go unused in this branch.
  if (platform !== 'linux') {
    return [open, ...shared, separator, { kind: 'item', label: 'Exit Tallyfin', click: quit }]
  }
  // Disabled and without a click, since these lines only inform.
  const lines = liveLines.map((label): TrayMenuItem => ({ kind: 'item', label, enabled: false }))
  return [
    ...lines,
    ...(lines.length > 0 ? [separator] : []),
    open,
    { kind: 'item', label: 'Quick view', click: quickView },
    ...shared,
    separator,
    { kind: 'item', label: 'Quit Tallyfin', click: quit },
  ]
}

/**
 * The label names what a click will do, so the item has no tick. Without a shortcut the
 * `accelerator` key is left out altogether, as spreading `false` adds nothing.
 */
export function scoreBarToggleItem(
  { label, enabled }: TogglePlan,
  shortcut: string | undefined,
  click: () => void,
): TrayMenuItem {
  return {
    kind: 'item',
    label: label === 'show' ? 'Show the score bar' : 'Hide the score bar',
    enabled,
    ...(shortcut !== undefined && { accelerator: shortcut }),
    click,
  }
}

/**
 * Can be chosen only while the score bar is on, yet keeps its tick when it is off:
 * `islandScenesOnly` true with `islandEnabled` false gives a ticked, disabled row.
 */
export function onlyAnimationsItem(
  { islandScenesOnly, islandEnabled }: Pick<Settings, 'islandScenesOnly' | 'islandEnabled'>,
  click: () => void,
): TrayMenuItem {
  return {
    kind: 'item',
    label: IslandMenu.onlyAnimationsTitle,
    checked: islandScenesOnly,
    enabled: islandEnabled,
    click,
  }
}
