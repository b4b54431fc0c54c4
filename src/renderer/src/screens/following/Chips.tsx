import { Menu, MenuTrigger } from '@fluentui/react-components'
import type { ComponentProps, ReactNode } from 'react'
import { LiveChip } from '../../components/live/LiveChip'
import { MenuPanel } from '../../components/menus/MenuPanel'
import { RowMenu } from '../../components/menus/RowMenu'
import styles from './Chips.module.css'

/** Chips side by side, in as many lines as they need. */
export function ChipLine({ children }: { children: ReactNode }) {
  return <div className={styles.line}>{children}</div>
}

interface ChipButtonProps extends ComponentProps<'button'> {
  label: string
  /** A crest or a glyph. */
  icon?: ReactNode
  /** One of its matches is on. */
  live?: boolean
  /** Offers something that isn't there yet. */
  quiet?: boolean
}

export function ChipButton({ label, icon, live = false, quiet = false, ...button }: ChipButtonProps) {
  return (
    <button type="button" className={styles.chip} data-quiet={quiet || undefined} {...button}>
      {icon}
      <span className={styles.label}>{label}</span>
      {live && <LiveChip className={styles.live} />}
    </button>
  )
}

interface ChipMenuProps {
  label: string
  items: ReactNode
  /** Taken by the click, which leaves the menu to the right button; without it the click opens the menu. */
  onClick?: () => void
}

export function ChipMenu({ label, items, onClick }: ChipMenuProps) {
  if (onClick) {
    return (
      <RowMenu items={items}>
        <ChipButton label={label} onClick={onClick} />
      </RowMenu>
    )
  }
  return (
    <Menu hasIcons>
      <MenuTrigger disableButtonEnhancement>
        <ChipButton label={label} />
      </MenuTrigger>
      <MenuPanel>{items}</MenuPanel>
    </Menu>
  )
}
