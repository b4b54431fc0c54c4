import { Menu, MenuItem, MenuTrigger } from '@fluentui/react-components'
import type { ReactNode } from 'react'
import { MenuPanel } from './MenuPanel'

/** An item that opens more of them beside it. */
export function SubMenu({ title, children }: { title: string; children: ReactNode }) {
  return (
    <Menu hasIcons>
      <MenuTrigger disableButtonEnhancement>
        <MenuItem>{title}</MenuItem>
      </MenuTrigger>
      <MenuPanel>{children}</MenuPanel>
    </Menu>
  )
}
