import { MenuList, MenuPopover } from '@fluentui/react-components'
import type { ReactNode } from 'react'

/** What opens with a menu. Menus are made with `hasIcons`: every item keeps the room of a tick, and titles line up. */
export function MenuPanel({ children }: { children: ReactNode }) {
  return (
    <MenuPopover>
      <MenuList>{children}</MenuList>
    </MenuPopover>
  )
}
