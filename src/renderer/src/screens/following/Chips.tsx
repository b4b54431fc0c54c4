import { Menu, MenuTrigger } from '@fluentui/react-components'
import type { ComponentProps, ReactNode } from 'react'
import { LiveChip } from '../../components/live/LiveChip'
import { MenuPanel } from '../../components/menus/MenuPanel'
import { RowMenu } from '../../components/menus/RowMenu'
import { Pill } from '../../components/Pill'
import styles from './Chips.module.css'

interface ChipButtonProps extends ComponentProps<'button'> {
  label: string
  /** A crest or a glyph. */
  icon?: ReactNode
  /** One of its matches is on. */
  live?: boolean
  /** Offers something that isn't there yet. */
  quiet?: boolean
  /** In a narrow window the icon stands for the label, unless it is no more than a letter. */
  brief?: boolean
}

export function ChipButton(props: ChipButtonProps) {
  const { label, icon, live = false, quiet = false, brief = false, ...button } = props
  return (
    <Pill
      className={styles.chip}
      label={<span className={styles.words}>{label}</span>}
      icon={icon}
      title={brief ? label : undefined}
      data-quiet={quiet || undefined}
      data-brief={brief || undefined}
      {...button}
    >
      {live && <LiveChip className={styles.live} />}
    </Pill>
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
