import type { Side } from '../../model/Incident'
import type { TimelineIcon } from './TimelineIcon'

/** One entry of a match's timeline, on its side's half. */
export interface TimelineRow {
  /** The incident's. */
  id: string
  side: Side
  /** "90+3'", "Q4 18.4", "T5" */
  minuteText: string
  chip: 'goal' | 'red' | 'plain'
  primary: string
  secondary?: string
  icon?: TimelineIcon
}

/** A timeline is a list of these, the newest first. */
export type TimelineItem =
  | { kind: 'row'; row: TimelineRow }
  | { kind: 'halfTime'; text: string }
  | { kind: 'periodEnd'; id: string; text: string }
