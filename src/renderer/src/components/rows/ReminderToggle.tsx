/*
 * Draws the bell as a toggle whose glyph, pressed state and tooltip follow from `reminder` and
 * `reminderMuted`. It keeps no state: a click calls `onToggleReminder`, and the bell changes when
 * new props arrive.
 */
import { Tooltip } from '@fluentui/react-components'
import { Alert16Filled, Alert16Regular } from '@fluentui/react-icons/svg/alert'
import { AlertOff16Regular } from '@fluentui/react-icons/svg/alert-off'
import { GlyphToggle } from '../GlyphToggle'
import type { RowMatch, RowReminder } from './MatchRowProps'
import { bellLabel, bellTitle } from './matchRowWords'

/** The bell at the end of a row. */
export function ReminderToggle(props: RowMatch & RowReminder) {
  const { reminder = false, reminderMuted = false, onToggleReminder } = props
  // Muting wins: a reminder that is set but muted counts as not pressed.
  const isOn = reminder && !reminderMuted
  const Glyph = reminderMuted ? AlertOff16Regular : isOn ? Alert16Filled : Alert16Regular
  return (
    <Tooltip content={bellTitle(props)} relationship="description">
      <GlyphToggle
        icon={<Glyph />}
        aria-label={bellLabel(props)}
        checked={isOn}
        // A disabled button would keep its tooltip to itself.
        disabledFocusable={reminderMuted}
        onClick={onToggleReminder}
      />
    </Tooltip>
  )
}
