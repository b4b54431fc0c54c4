/*
 * Turns a match into a flat record of display texts, colours and crest ids. `make` gathers the
 * fields from the shared content helpers and the functions below it, then strips the undefined
 * ones, so an absent crest, colour or phase is a missing key. No clock enters: the source type
 * leaves out `now`, and the day, hour and zone name are worked out from the event's own start in
 * the given time zone.
 */
import { withoutUndefined } from '../../base/values'
import { WeekAgenda } from '../../calendar/WeekAgenda'
import { IslandContent } from '../../content/IslandContent'
import type { MatchSource } from '../../content/matchParts'
import { Event } from '../../model/Event'
import type { Sport } from '../../model/Sport'
import { SportStyle } from '../../model/SportStyle'
import { SportMark } from '../../renderers/SportMark'
import { RenderText } from '../../text/RenderText'
import { ArtworkSlot } from '../../theme/ArtworkSlot'
import type { RGB } from '../../theme/RGB'

/** A picture that announces a match, every text as it is drawn. It never tells a score. */
export interface ShareCard {
  sport: Sport
  typeName: string
  mark: SportMark
  startNoun: string
  homeName: string
  awayName: string
  homeCode: string
  awayCode: string
  competitionLine: string
  timeLine: string
  zoneLine: string
  /** Names the crest's image. */
  homeCrestId?: string
  awayCrestId?: string
  homeColour?: RGB
  awayColour?: RGB
  phaseWords?: string
}

export const ShareCard = {
  /** The same whenever it is made: it is read later than it is shared. */
  make(source: Omit<MatchSource, 'now'> & { timeZone: string }): ShareCard {
    const { event, renderer, colours, artworkKinds, timeZone } = source
    const { sport, title, home, away } = event
    // Keeps the last non-empty segment of the artwork path: "/v1/img/team/a" gives "a", and a
    // trailing slash changes nothing. Where the slot gives no path, the id is undefined.
    const crestId = (badge?: string) =>
      ArtworkSlot.path(badge, 'teams', artworkKinds)?.split('/').filter(Boolean).at(-1)
    return withoutUndefined({
      sport,
      typeName: renderer.typeName(title),
      mark: SportMark.resolve(sport, title, artworkKinds),
      startNoun: SportStyle.of(sport).startNoun,
      homeName: renderer.displayName(home),
      awayName: renderer.displayName(away),
      homeCode: IslandContent.code(home, renderer),
      awayCode: IslandContent.code(away, renderer),
      competitionLine: ShareCard.competitionLine(event),
      timeLine: ShareCard.timeLine(event, timeZone),
      zoneLine: ShareCard.zoneLine(timeZone, event.startTime),
      homeCrestId: crestId(home?.artwork?.badge),
      awayCrestId: crestId(away?.artwork?.badge),
      homeColour: colours.homeBlock,
      awayColour: colours.awayBlock,
      phaseWords: ShareCard.phaseWords(event),
    })
  },

  competitionLine: (event: Event): string =>
    `${IslandContent.competitionLine(event)}${event.bestOf === undefined ? '' : `, best of ${event.bestOf}`}`,

  phaseWords(event: Event): string | undefined {
    // This check outranks the phase: a postponed match whose start is not confirmed reads "Time to
    // be confirmed", not "Postponed".
    if (!Event.hasConfirmedStartTime(event)) return 'Time to be confirmed'
    const { phase } = event.status
    if (phase === 'postponed') return 'Postponed'
    if (phase === 'cancelled') return 'Cancelled'
    return phase === 'finished' ? 'Played' : undefined
  },

  /** "Wed 14 Oct 02:00"; the day alone while the time is open. */
  timeLine(event: Event, timeZone: string): string {
    const { startTime } = event
    const day = WeekAgenda.dayText(event, timeZone)
    if (!Event.hasConfirmedStartTime(event)) return day
    return `${day} ${RenderText.clockTime(startTime, startTime, timeZone)}`
  },

  /** "GMT+7 · Asia/Bangkok" */
  zoneLine(timeZone: string, instant: number): string {
    // UTC and GMT stand for themselves, and the comparison below then prints them once. Another
    // zone takes its short name at that instant, because summer time can change it between January
    // and July. The computed offset steps in if the formatter returns no such part.
    const name =
      timeZone === 'UTC' || timeZone === 'GMT'
        ? timeZone
        : (shortName(timeZone, instant) ?? RenderText.utcOffset(instant, timeZone))
    return name === timeZone ? name : `${name} · ${timeZone}`
  },
}

function shortName(timeZone: string, instant: number): string | undefined {
  return new Intl.DateTimeFormat('en-US', { timeZone, timeZoneName: 'short' })
    .formatToParts(instant)
    .find(({ type }) => type === 'timeZoneName')?.value
}
