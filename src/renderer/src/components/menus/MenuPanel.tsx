import { MenuList, MenuPopover } from '@fluentui/react-components'
import type { ReactNode } from 'react'

interface MenuPanelProps {
  /** The id of what names the menu, where the kit doesn't know its button. */
  labelledBy?: string | undefined
  children: ReactNode
}

/** What opens with a menu. Menus are made with `hasIcons`: every item keeps the room of a tick, and titles line up. */
export function MenuPanel({ labelledBy, children }: MenuPanelProps) {
  return (
    <MenuPopover>
      <MenuList {...(labelledBy && { 'aria-labelledby': labelledBy })}>{children}</MenuList>
    </MenuPopover>
  )
}
