import { Menu, MenuButton, MenuItem, MenuTrigger } from '@fluentui/react-components'
import { Checkmark20Regular } from '@fluentui/react-icons/svg/checkmark'
import type { LevelMenu, LevelMenuItem } from '../../../../core/ui/alerts/LevelMenuModel'
import { MenuCopy } from './MenuCopy'
import { MenuPanel } from './MenuPanel'

interface LevelMenuButtonProps {
  menu: LevelMenu
  onChoose: (item: LevelMenuItem) => void
  /** For lists, where many buttons would shout. */
  subtle?: boolean
}

/** How loudly something speaks up. Each level says under its name what it brings. */
export function LevelMenuButton({ menu, onChoose, subtle }: LevelMenuButtonProps) {
  const { label, items } = menu
  return (
    <Menu hasIcons positioning={{ autoSize: 'height' }}>
      <MenuTrigger disableButtonEnhancement>
        <MenuButton appearance={subtle ? 'subtle' : 'secondary'} aria-label={MenuCopy.alerts(label)}>
          {label}
        </MenuButton>
      </MenuTrigger>
      <MenuPanel>
        {items.map((item) => (
          <MenuItem
            key={item.id}
            role="menuitemradio"
            aria-checked={item.isTicked}
            icon={item.isTicked ? <Checkmark20Regular /> : {}}
            subText={item.help}
            onClick={() => onChoose(item)}
          >
            {item.title}
          </MenuItem>
        ))}
      </MenuPanel>
    </Menu>
  )
}
