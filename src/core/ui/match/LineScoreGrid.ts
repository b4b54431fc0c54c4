import type { Event } from '../../model/Event'
import type { Side } from '../../model/Incident'
import { hasBegun } from '../../renderers/commonAnswers'
import type { SportRenderer } from '../../renderers/SportRenderer'
import { RenderText } from '../../text/RenderText'

/** A baseball match by innings, then runs, hits and errors. The away side comes first: it bats first. */
export interface LineScoreGrid {
  columns: string[]
  away: string[]
  home: string[]
  awayCode: string
  homeCode: string
}

/** The innings that are always shown, played or not. */
const regulationInnings = 9
/** More than were ever played; a number beyond that is none. */
const mostInnings = 50

export const LineScoreGrid = {
  make(match: Event, renderer: SportRenderer): LineScoreGrid | undefined {
    if (!hasBegun(match)) return undefined
    const { segments, score, lineScore } = match
    const played = segments.map(({ index }) => index).filter((index) => index <= mostInnings)
    const count = Math.max(regulationInnings, ...played)
    const innings = Array.from({ length: count }, (_, index) => index + 1)
    const row = (side: Side) =>
      [
        ...innings.map((inning) => segments.find(({ index }) => index === inning)?.[side]),
        score[side],
        lineScore?.[side].hits,
        lineScore?.[side].errors,
      ].map((value) => (value === undefined ? RenderText.dash : String(value)))
    return {
      columns: [...innings.map(String), 'R', 'H', 'E'],
      away: row('away'),
      home: row('home'),
      awayCode: renderer.shortName(match.away),
      homeCode: renderer.shortName(match.home),
    }
  },
}
