/** What the alarm window shows. Never a score or a clock. */
export interface AlarmView {
  title: string
  line: string
  /** "Also: " and the other matches ringing with it. */
  also?: string
  /** The title of the match's watch target. */
  watch?: string
  openInTallyfin: boolean
  snoozeEnabled: boolean
}
