export type ClockStyle = 'twelveHour' | 'twentyFourHour'

export const ClockStyle = {
  from(hourCycle: string | undefined): ClockStyle {
    return hourCycle === 'h11' || hourCycle === 'h12' ? 'twelveHour' : 'twentyFourHour'
  },

  /** How people of the locale write times; 24 hours where the tag is malformed. */
  forLocale(locale: string): ClockStyle {
    try {
      return ClockStyle.from(new Intl.DateTimeFormat(locale, { hour: 'numeric' }).resolvedOptions().hourCycle)
    } catch {
      return 'twentyFourHour'
    }
  },
}
