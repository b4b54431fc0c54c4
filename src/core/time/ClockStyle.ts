import { Memo } from '../base/Memo'

export type ClockStyle = 'twelveHour' | 'twentyFourHour'

/** Every text that names a time asks for it, and the system is slow to say. */
const styles = new Memo<string, ClockStyle>(20)

export const ClockStyle = {
  from(hourCycle: string | undefined): ClockStyle {
    return hourCycle === 'h11' || hourCycle === 'h12' ? 'twelveHour' : 'twentyFourHour'
  },

  /** How people of the locale write times; 24 hours where the tag is malformed. */
  forLocale: (locale: string): ClockStyle =>
    styles.value(locale, () => {
      try {
        return ClockStyle.from(
          new Intl.DateTimeFormat(locale, { hour: 'numeric' }).resolvedOptions().hourCycle,
        )
      } catch {
        return 'twentyFourHour'
      }
    }),
}
