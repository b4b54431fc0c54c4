/*
 * Draws an item that opens a nested menu, and names that menu after the item.
 */
import { Menu, MenuItem, MenuTrigger } from '@fluentui/react-components'
import { type ReactNode, useId } from 'react'
import { MenuPanel } from './MenuPanel'

/** An item that opens more of them beside it. */
export function SubMenu({ title, children }: { title: string; children: ReactNode }) {
  // Unique to each submenu, so several in one menu keep their own names.
  const id = useId()
  return (
    <Menu hasIcons>
      <MenuTrigger disableButtonEnhancement>
        <MenuItem id={id}>{title}</MenuItem>
      </MenuTrigger>
      <MenuPanel labelledBy={id}>{children}</MenuPanel>
    </Menu>
  )
}
