/*
 * Draws the buttons that lead to the program's sections, marks the selected one and reports a
 * click with its section. The caller holds the selection and decides when the pane is folded; each
 * item keeps only whether its hint shows. Words and glyphs are both looked up by section. Here
 * `rail` only lets the hints appear, while the folding itself is left to the style sheet.
 */
import { Tooltip } from '@fluentui/react-components'
import type { FluentIcon } from '@fluentui/react-icons'
import {
  CompassNorthwest16Filled,
  CompassNorthwest16Regular,
} from '@fluentui/react-icons/svg/compass-northwest'
import { Settings16Filled, Settings16Regular } from '@fluentui/react-icons/svg/settings'
import { Star16Filled, Star16Regular } from '@fluentui/react-icons/svg/star'
import { Trophy16Filled, Trophy16Regular } from '@fluentui/react-icons/svg/trophy'
import { useState } from 'react'
import { RowButton } from '../rows/RowButton'
import styles from './NavigationPane.module.css'
import { type Section, ShellCopy } from './ShellCopy'

/**
 * The compiler asks for a pair for every section, but not for a place in the pane: a new section
 * also needs its own `item` call below.
 */
const glyphs: Record<Section, { outline: FluentIcon; filled: FluentIcon }> = {
  following: { outline: Star16Regular, filled: Star16Filled },
  competitions: { outline: Trophy16Regular, filled: Trophy16Filled },
  browse: { outline: CompassNorthwest16Regular, filled: CompassNorthwest16Filled },
  settings: { outline: Settings16Regular, filled: Settings16Filled },
}

interface NavigationPaneProps {
  name: string
  rail: boolean
  selected: Section
  onNavigate: (section: Section) => void
}

export function NavigationPane(props: NavigationPaneProps) {
  // Called as a function and not used as a component: a component made anew in each render would
  // remount its items, and they would lose their focus and hint.
  const item = (section: Section) => (
    <Item
      section={section}
      selected={section === props.selected}
      rail={props.rail}
      onClick={() => props.onNavigate(section)}
    />
  )
  return (
    <nav className={styles.pane} aria-label={props.name}>
      <div className={styles.group}>
        {item('following')}
        {item('competitions')}
        {item('browse')}
      </div>
      <div className={styles.group}>{item('settings')}</div>
    </nav>
  )
}

function Item(props: { section: Section; selected: boolean; rail: boolean; onClick: () => void }) {
  // Held here and not left to the tooltip, so that it can be dropped when the pane unfolds.
  // Setting it while rendering makes React render the item again at once, before a hint is drawn.
  const [hinting, setHinting] = useState(false)
  // Where the label itself shows, a hint would be left over for when the pane folds.
  if (hinting && !props.rail) setHinting(false)
  const { outline, filled } = glyphs[props.section]
  const Glyph = props.selected ? filled : outline
  const label = ShellCopy.sections[props.section]
  // The label stays in the button as its text, so the hint adds nothing for screen readers, which
  // would otherwise get the same word twice.
  return (
    <Tooltip
      content={label}
      relationship="inaccessible"
      positioning="after"
      visible={hinting}
      onVisibleChange={(_, { visible }) => setHinting(visible)}
    >
      <RowButton
        className={styles.item}
        aria-current={props.selected ? 'page' : undefined}
        onClick={props.onClick}
      >
        <Glyph className={styles.glyph} />
        <span className={styles.label}>{label}</span>
      </RowButton>
    </Tooltip>
  )
}
