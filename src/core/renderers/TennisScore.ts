import { wholeNumber } from '../base/numbers'
import type { Event, EventStatus } from '../model/Event'
import type { ParticipantRef } from '../model/Participant'
import type { Segment } from '../model/Segment'
import { prefixCharacters } from '../text/characters'
import { RenderText } from '../text/RenderText'

const walkover = 'Walkover'
/** In characters. */
const longestCode = 9

/** Players, games and sets in words. Volleyball writes its sets by the same rules. */
export const TennisScore = {
  walkover,
  /** The only words of a finished match that are shown. */
  finishWords: new Set([walkover, 'Retired', 'Defaulted']) as ReadonlySet<string>,

  /** A surname in capitals, never a code of three letters. */
  code: (player?: ParticipantRef): string =>
    player ? prefixCharacters(TennisScore.surname(player).toUpperCase(), longestCode) : RenderText.undecided,

  surname({ name, shortName }: ParticipantRef): string {
    return shortName || name.split(' ').findLast((word) => word !== '') || name
  },

  /** The games of the set in play: "3–2". */
  currentGames({ segments }: Event): string | undefined {
    const set = segments.findLast(({ status }) => status === 'live')
    return set && hasBothNumbers(set) ? RenderText.score(set) : undefined
  },

  /** The set's loser is served as "6(3)". */
  tiebreakLoserPoints({ home, away, text }: Segment): number | undefined {
    if (home === undefined || away === undefined || home === away) return undefined
    const loser = (home < away ? text?.home : text?.away) ?? ''
    const [open, close] = [loser.indexOf('('), loser.indexOf(')', loser.indexOf('('))]
    const value = open < 0 || close < 0 ? undefined : wholeNumber(loser.slice(open + 1, close))
    return value === undefined ? undefined : Number(value)
  },

  /** "7–6(3)"; flipped, the away games come first. */
  setText(set: Segment, flipped = false): string {
    const points = TennisScore.tiebreakLoserPoints(set)
    const games = RenderText.score(flipped ? { home: set.away, away: set.home } : set)
    return points === undefined ? games : `${games}(${points})`
  },

  /** "6–2 3–6 6–1", from the home side or from the winner's. */
  setLine(event: Event, winnerFirst: boolean): string {
    const flipped = winnerFirst && event.winnerSide === 'away'
    return TennisScore.sets(event)
      .map((set) => TennisScore.setText(set, flipped))
      .join(' ')
  },

  /** The sets with a score, in the order they were played. */
  sets: ({ segments }: Event): Segment[] =>
    segments.filter(hasBothNumbers).toSorted((a, b) => a.index - b.index),

  finishWord: ({ detail }: EventStatus): string | undefined =>
    detail !== undefined && TennisScore.finishWords.has(detail) ? detail : undefined,
}

function hasBothNumbers({ home, away }: Segment): boolean {
  return home !== undefined && away !== undefined
}
