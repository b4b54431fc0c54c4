import { compareTuples } from '../base/compareTuples'
import { Event } from '../model/Event'
import type { SportRenderer } from '../renderers/SportRenderer'
import { TennisScore } from '../renderers/TennisScore'
import { RenderText } from '../text/RenderText'
import type { ClockStyle } from '../time/ClockStyle'
import { DAY, MINUTE } from '../time/iso'
import { calendarOf } from '../time/ZoneCalendar'

/** The next match to start, and how long until it does: "ARS 2h 14m". */
export const NextMatch = {
  /** The first pinned match that is still to come, else the soonest. */
  pick(events: readonly Event[], pinnedEventIds: readonly string[], now: number): Event | undefined {
    const upcoming = events
      .filter((match) => match.status.phase === 'scheduled' && Event.hasConfirmedStartTime(match))
      .filter((match) => match.startTime > now)
      .sort((a, b) => compareTuples([a.startTime, a.id], [b.startTime, b.id]))
    const pinned = pinnedEventIds.flatMap((id) => upcoming.find((match) => match.id === id) ?? [])
    return pinned[0] ?? upcoming[0]
  },

  countdownText(
    match: Event,
    renderer: SportRenderer,
    now: number,
    timeZone: string,
    clock?: ClockStyle,
    followedTeamIds: ReadonlySet<string> = new Set(),
  ): string {
    const left = timeLeft(match.startTime, now, timeZone, clock)
    return `${codeOf(match, renderer, followedTeamIds)} ${left}`
  },
}

/** "now", "48m", "2h 14m", "Thu 19:00" or "Sat 14 Nov". */
export function timeLeft(start: number, now: number, timeZone: string, clock?: ClockStyle): string {
  if (start - now >= DAY) {
    const isFar = calendarOf(timeZone).daysBetween(now, start) >= 7
    return isFar ? RenderText.day(start, timeZone) : RenderText.clockTime(start, now, timeZone, clock)
  }
  const minutes = Math.floor((start - now) / MINUTE)
  if (minutes < 1) return 'now'
  return minutes < 60 ? `${minutes}m` : `${Math.floor(minutes / 60)}h ${minutes % 60}m`
}

/** The followed side's; the home side's when the match is followed some other way. */
function codeOf(match: Event, renderer: SportRenderer, followedTeamIds: ReadonlySet<string>): string {
  if (match.sport === 'formula-1') return renderer.menuBarNamesText(match)
  const side = [match.home, match.away].find((team) => team && followedTeamIds.has(team.id)) ?? match.home
  return match.sport === 'tennis' ? TennisScore.code(side) : renderer.shortName(side)
}
