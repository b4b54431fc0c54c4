import { byCompetition } from '../../calendar/byCompetition'
import type { WeekDay } from '../../calendar/WeekAgenda'
import type { Event } from '../../model/Event'
import { RoundLabel } from '../../renderers/RoundLabel'
import { SeriesFormat } from '../../renderers/SeriesFormat'

/** One competition's rows of a day, under a header of their own. */
export interface WeekLeague {
  dayId: string
  competitionId: string
  name: string
  events: readonly Event[]
  /** The round and format words that all its rows have in common: the header says them once. */
  shared?: string
}

export const WeekLeague = {
  of: (day: Pick<WeekDay, 'id' | 'events'>): WeekLeague[] =>
    byCompetition(day.events).map((events) => {
      const { competitionId, competitionName: name } = events[0]!
      const rests = new Set(events.map(WeekLeague.rest))
      const [shared] = rests.size === 1 ? rests : []
      return {
        dayId: day.id,
        competitionId,
        name,
        events,
        ...(shared !== undefined && { shared }),
      }
    }),

  id: ({ dayId, competitionId }: WeekLeague): string => `${dayId}|league:${competitionId}`,

  /** "Premier League, matchweek 8" */
  heading: ({ name, shared }: WeekLeague): string => (shared === undefined ? name : `${name}, ${shared}`),

  /** What a row says itself because the header doesn't. */
  rowDetail: ({ shared }: WeekLeague, match: Event): string | undefined =>
    shared === undefined ? WeekLeague.rest(match) : undefined,

  /** "Semi-finals, Bo3"; nothing for a Formula 1 session, whose title says it. */
  rest(match: Event): string | undefined {
    if (match.sport === 'formula-1') return undefined
    const parts = [RoundLabel.long(match.round) || match.stageName, SeriesFormat.short(match)]
    return parts.filter(Boolean).join(', ') || undefined
  },
}

/** Where a row of the week stands under its league's header. */
export interface WeekRowPlace {
  /** The league's first row. */
  first: boolean
  heading: string
  detail?: string
}

export const WeekRowPlace = {
  /** Whether the header says a chip's word already: "Semifinal" says "Semi-final". */
  headingNames(word: string, heading: string): boolean {
    const folded = fold(word)
    return folded !== '' && fold(heading).includes(folded)
  },
}

function fold(text: string): string {
  return text.toLowerCase().replace(/[^\p{L}\p{N}]/gu, '')
}
