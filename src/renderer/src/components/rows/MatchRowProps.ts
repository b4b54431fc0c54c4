import type { ReactNode } from 'react'
import type { Side } from '../identity/Side'
import type { MatchState } from '../live/clockWords'

export interface RowMatch {
  home: Side
  away: Side
  /** The line under the names. */
  competition?: string | undefined
  /** The day: "Today", "Tue". */
  when?: string | undefined
  /** The kick-off. */
  time?: string | undefined
  state?: MatchState
  score?: { home: string; away: string } | undefined
  clock?: string | undefined
  scoresHidden?: boolean | undefined
  /** Stands in the time's place ("Postponed"), or says how a finished match ended ("AET"). */
  note?: string | undefined
  /** A third line: who won, where the score doesn't say it, and what a followed player does. */
  caption?: string | undefined
}

export interface RowReminder {
  reminder?: boolean | undefined
  reminderMuted?: boolean | undefined
  /** The bell's tooltip while it isn't muted. */
  reminderLabel?: string | undefined
  onToggleReminder?: (() => void) | undefined
}

export interface MatchRowProps extends RowMatch, RowReminder {
  /** The id of the heading that names the day, where the row doesn't. */
  dayId?: string | undefined
  chips?: readonly ReactNode[] | undefined
  /** A control at the end, with clicks of its own. */
  accessory?: ReactNode
  /** Without it the row can't be clicked. */
  onOpen?: (() => void) | undefined
  /** The flyout's rows are compact. */
  density?: 'regular' | 'compact'
  /** A bell of the screen's own in place of the row's. */
  reminderMenu?: ReactNode
}
