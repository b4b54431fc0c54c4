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
  /** Where the levels have just been explained: a small button, and their names alone. */
  brief?: boolean
  /** What a screen reader calls it, where the page has several. */
  label?: string
}

/** How loudly something speaks up. Each level says under its name what it brings. */
export function LevelMenuButton(props: LevelMenuButtonProps) {
  const { menu, onChoose, subtle, brief, label = MenuCopy.alerts(menu.label) } = props
  return (
    <Menu hasIcons positioning={{ autoSize: 'height' }}>
      <MenuTrigger disableButtonEnhancement>
        <MenuButton
          appearance={subtle ? 'subtle' : 'secondary'}
          size={brief ? 'small' : 'medium'}
          aria-label={label}
        >
          {menu.label}
        </MenuButton>
      </MenuTrigger>
      <MenuPanel>
        {menu.items.map((item) => (
          <MenuItem
            key={item.id}
            role="menuitemradio"
            aria-checked={item.isTicked}
            icon={item.isTicked ? <Checkmark20Regular /> : {}}
            subText={brief ? undefined : item.help}
            onClick={() => onChoose(item)}
          >
            {item.title}
          </MenuItem>
        ))}
      </MenuPanel>
    </Menu>
  )
}
