/*
 * Lists kinds of match, each with a menu of options that can be ticked. A click only sends the
 * chosen moment over the bridge and changes nothing here: the ticks and the count on the button
 * come from the rows passed in, so they follow once new rows arrive.
 */
import { Menu, MenuButton, MenuTrigger } from '@fluentui/react-components'
import { FollowedMoment } from '../../../../core/follows/FollowedMoment'
import { BrowseCopy } from '../../../../core/ui/browse/BrowseCopy'
import { MomentChooser, type MomentRow } from '../../../../core/ui/browse/MomentChooser'
import { api, send } from '../../app/bridge'
import type { PageReads } from '../../app/remote/usePage'
import { CheckItem } from '../../components/menus/CheckItem'
import { MenuPanel } from '../../components/menus/MenuPanel'
import { RowSection } from '../../components/rows/RowSection'
import { RowWords } from '../../components/rows/RowWords'
import frame from '../../components/rows/row.module.css'
import styles from './MomentsSection.module.css'

interface MomentsSectionProps {
  page: PageReads
  rows: readonly MomentRow[]
}

/** Kinds of match to follow wherever they are played, such as every final of a game. */
export function MomentsSection({ page, rows }: MomentsSectionProps) {
  // Worked out once from all the follows and handed to every row, so the limit holds for the kinds
  // together. Once nothing can be added, the note appears and the options without a tick are
  // disabled in each menu; those with a tick stay enabled, or there would be no way to make room
  // again.
  const canAdd = MomentChooser.canAdd(page.sources.follows.all)
  return (
    <RowSection
      title={BrowseCopy.sections.moments}
      note={!canAdd && <p className={styles.limit}>{MomentChooser.limitCaption}</p>}
    >
      {rows.map((row) => (
        <Moment key={row.kind} row={row} canAdd={canAdd} />
      ))}
    </RowSection>
  )
}

function Moment({ row: { title, caption, options }, canAdd }: { row: MomentRow; canAdd: boolean }) {
  // Counted from the same options that the menu ticks, so the button can't disagree with its menu:
  // options followed, not followed and followed give 2. A row without options keeps its words but
  // gets no menu.
  const followedCount = options.filter(({ followed }) => followed).length
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset brings a form's looks.
    <div className={`${frame.row} ${styles.row}`} role="group" aria-label={title}>
      <RowWords name={title} caption={caption} wraps />
      {options.length > 0 && (
        <Menu hasIcons positioning={{ autoSize: 'height' }}>
          <MenuTrigger disableButtonEnhancement>
            <MenuButton size="small" aria-label={BrowseCopy.choose(title)}>
              {BrowseCopy.chosen(followedCount)}
            </MenuButton>
          </MenuTrigger>
          <MenuPanel>
            {options.map(({ moment, label, followed }) => (
              <CheckItem
                key={FollowedMoment.id(moment)}
                isTicked={followed}
                disabled={!canAdd && !followed}
                onClick={() => send(api.browse.followMoment(moment))}
              >
                {label}
              </CheckItem>
            ))}
          </MenuPanel>
        </Menu>
      )}
    </div>
  )
}
