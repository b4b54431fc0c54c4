/*
 * Offers two ways to share a match from one button. Copying the link is done here with the event's
 * id, while copying the image is handed to the caller, who therefore owns its progress and result.
 */
import { MenuButton, MenuItem } from '@fluentui/react-components'
import { Image20Regular } from '@fluentui/react-icons/svg/image'
import { Link20Regular } from '@fluentui/react-icons/svg/link'
import { Share16Regular } from '@fluentui/react-icons/svg/share'
import { MatchPageCopy } from '../../../../../core/ui/match/MatchPageCopy'
import { copyMatchLink } from '../../../app/match/matchSharing'
import { ButtonMenu } from '../../../components/menus/ButtonMenu'

export function ShareMenu({ eventId, onCopyImage }: { eventId: string; onCopyImage: () => void }) {
  // The aria-label replaces the visible word as the button's spoken name, and the same string
  // serves as the menu's hint.
  const button = (
    <MenuButton icon={<Share16Regular />} aria-label={MatchPageCopy.shareMatch}>
      {MatchPageCopy.share}
    </MenuButton>
  )
  return (
    <ButtonMenu button={button} hint={MatchPageCopy.shareMatch}>
      <MenuItem icon={<Link20Regular />} onClick={() => void copyMatchLink(eventId)}>
        {MatchPageCopy.copyLink}
      </MenuItem>
      <MenuItem icon={<Image20Regular />} onClick={onCopyImage}>
        {MatchPageCopy.copyImage}
      </MenuItem>
    </ButtonMenu>
  )
}
