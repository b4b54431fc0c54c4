import { Event } from '../../model/Event'
import type { SportRenderer } from '../../renderers/SportRenderer'
import { RenderText } from '../../text/RenderText'
import type { ClockStyle } from '../../time/ClockStyle'

const titles = {
  tbd: 'TBD',
  delayed: 'Delayed',
  postponed: 'Postponed',
  live: 'Live',
  finished: 'Finished',
}

/** What the chip of a week row says about the match's time. */
export type WeekTimeStatus = { kind: keyof typeof titles } | { kind: 'estimated'; text: string }

export const WeekTimeStatus = {
  /** Nothing for a match that is to start as announced, or is called off. */
  make(
    match: Event,
    renderer: SportRenderer,
    now: number,
    timeZone: string,
    clock: ClockStyle,
  ): WeekTimeStatus | undefined {
    const { phase } = match.status
    if (phase === 'cancelled') return undefined
    if (phase !== 'scheduled') return { kind: phase === 'break' ? 'live' : phase }
    if (!Event.hasConfirmedStartTime(match)) return { kind: 'tbd' }
    if (match.estimate) {
      const { startTime } = match.estimate
      return { kind: 'estimated', text: `~${RenderText.clockTime(startTime, startTime, timeZone, clock)}` }
    }
    return renderer.isDelayed(match, now) ? { kind: 'delayed' } : undefined
  },

  title: (status: WeekTimeStatus): string =>
    status.kind === 'estimated' ? status.text : titles[status.kind],

  accessibilityLabel: (status: WeekTimeStatus): string => WeekTimeStatus.spoken(WeekTimeStatus.title(status)),

  /** "about 19:40" for "~19:40": a screen reader would name the sign. */
  spoken: (text: string): string => text.replace(/^~/, 'about '),
}
