/*
 * Lays out the menu of a match's row from groups of props, each with its own callbacks. It holds
 * no state: a group left undefined draws nothing, and a click goes straight to the callback that
 * came with it. Only the pin is required, so the menu is never empty.
 */
import { MenuItem } from '@fluentui/react-components'
import { ShieldCopy } from '../../../../core/shield/ShieldCopy'
import { AlarmSwitchItem, type AlarmSwitchProps } from './AlarmSwitchItem'
import { CheckItem } from './CheckItem'
import { MatchNightItem, type MatchNightProps } from './MatchNightItem'
import { MenuCopy } from './MenuCopy'
import { SubMenu } from './SubMenu'

interface Link {
  title: string
  onOpen: () => void
}

/** What a match's row offers, in this order. What isn't given isn't offered. */
export interface RowMenuItemsProps {
  /**
   * Once picked, the item stays in its place but can't be chosen.
   */
  clash?: { picked: boolean; title: string; onWatchThis: () => void } | undefined
  /**
   * With `more` empty there is no submenu, just the one item. The keys must differ among
   * themselves.
   */
  watch?: (Link & { more: readonly (Link & { key: string })[] }) | undefined
  shield?: { on: boolean; onToggle: () => void } | undefined
  onCopyLink?: (() => void) | undefined
  pin: { title: string; onToggle: () => void }
  alarm?: AlarmSwitchProps | undefined
  /**
   * `rings` isn't asked for here: it is true exactly when `alarm` is given, so the caption speaks
   * of ringing only in a menu that also has the alarm's switch.
   */
  matchNight?: MatchNightProps | undefined
}

export function RowMenuItems(props: RowMenuItemsProps) {
  const { clash, watch, shield, onCopyLink, pin, alarm, matchNight } = props
  return (
    <>
      {clash && (
        <MenuItem disabled={clash.picked} onClick={clash.onWatchThis}>
          {clash.title}
        </MenuItem>
      )}
      {watch && <MenuItem onClick={watch.onOpen}>{watch.title}</MenuItem>}
      {watch && watch.more.length > 0 && (
        <SubMenu title={MenuCopy.moreStreams}>
          {watch.more.map(({ key, title, onOpen }) => (
            <MenuItem key={key} onClick={onOpen}>
              {title}
            </MenuItem>
          ))}
        </SubMenu>
      )}
      {shield && (
        <CheckItem isTicked={shield.on} onClick={shield.onToggle}>
          {ShieldCopy.watchLater}
        </CheckItem>
      )}
      {onCopyLink && <MenuItem onClick={onCopyLink}>{MenuCopy.copyLink}</MenuItem>}
      <MenuItem onClick={pin.onToggle}>{pin.title}</MenuItem>
      {alarm && <AlarmSwitchItem {...alarm} />}
      {matchNight && <MatchNightItem {...matchNight} rings={alarm !== undefined} />}
    </>
  )
}
