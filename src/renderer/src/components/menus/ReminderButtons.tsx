/*
 * Draws the two buttons that open a match's reminder menu: an icon alone for a row, a captioned
 * one for the match page. Both pick their glyph by the bell's state and fill the menu with the
 * same `ReminderMenuItems`, so a choice made in either goes through the `onSet` of the `menu`
 * props.
 */
import { Button, MenuButton } from '@fluentui/react-components'
import type { FluentIcon } from '@fluentui/react-icons'
import { Alert16Regular } from '@fluentui/react-icons/svg/alert'
import { AlertOff16Regular } from '@fluentui/react-icons/svg/alert-off'
import { AlertOn16Filled } from '@fluentui/react-icons/svg/alert-on'
import { ButtonMenu } from './ButtonMenu'
import { MenuCopy } from './MenuCopy'
import styles from './ReminderButtons.module.css'
import { ReminderMenuItems, type ReminderMenuProps } from './ReminderMenuItems'

/** What a bell shows of its match. */
export interface ReminderControlState {
  bell: 'on' | 'off' | 'muted'
  summary: string
}

interface ReminderButtonProps {
  state: ReminderControlState
  menu: ReminderMenuProps
}

/**
 * Keyed by the whole union, so a new bell state doesn't compile until it has a glyph.
 */
const glyphs: Record<ReminderControlState['bell'], FluentIcon> = {
  on: AlertOn16Filled,
  off: Alert16Regular,
  muted: AlertOff16Regular,
}

/** The bell at the end of a match's row. */
export function ReminderBell({ state, menu, fixture }: ReminderButtonProps & { fixture: string }) {
  const Glyph = glyphs[state.bell]
  // The button shows no words, so the hint names its subject as well as the summary.
  const hint = `${MenuCopy.reminders}: ${state.summary}`
  const bell = (
    <Button
      className={styles.bell}
      appearance="subtle"
      icon={<Glyph />}
      aria-label={MenuCopy.remindersFor(fixture)}
      aria-description={hint}
      data-bell={state.bell}
    />
  )
  return (
    <ButtonMenu button={bell} hint={hint}>
      <ReminderMenuItems {...menu} />
    </ButtonMenu>
  )
}

/** The match page's. */
export function ReminderMenuButton({ state, menu }: ReminderButtonProps) {
  const Glyph = glyphs[state.bell]
  // The caption leaves the summary out, so the label adds it, as in "Reminders, Default (15 min)".
  const button = (
    <MenuButton icon={<Glyph />} aria-label={`${MenuCopy.reminders}, ${state.summary}`}>
      {MenuCopy.reminders}
    </MenuButton>
  )
  return (
    <ButtonMenu button={button} hint={state.summary}>
      <ReminderMenuItems {...menu} />
    </ButtonMenu>
  )
}
