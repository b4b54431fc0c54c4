/*
 * Turns the served round of a match into a short or a long label. Both forms try the same readings
 * in the same order: a matchweek of the regular season, a numbered matchday of a stage, then plain
 * words. The numbered forms come first because the last step returns text it doesn't recognise as
 * it stands.
 */
import { lookUp } from '../base/lookUp'
import { wholeNumber } from '../base/numbers'
import { prefixCharacters } from '../text/characters'

const seasons: Record<string, string> = { 'pre-season': 'Preseason', 'post-season': 'Playoffs' }

/** The round of a match in words; nothing where the round says nothing. */
export const RoundLabel = {
  /** "MW 8", "MD 4", "Quarter-finals" */
  short(round?: string): string | undefined {
    if (round === undefined) return undefined
    const week = matchweek(round)
    // The test is against undefined and not for truth, since `0n` is falsy.
    if (week !== undefined) return `MW ${week}`
    const stage = stageMatchday(round)
    return stage ? `MD ${stage.day}` : roundWords(round)
  },

  /** "matchweek 8", "League stage, matchday 4", "Quarter-finals" */
  long(round?: string): string | undefined {
    if (round === undefined) return undefined
    const week = matchweek(round)
    if (week !== undefined) return `matchweek ${week}`
    const stage = stageMatchday(round)
    return stage ? `${stage.name}, matchday ${stage.day}` : roundWords(round)
  },
}

/** "Regular Season - 8" */
function matchweek(round: string): bigint | undefined {
  const start = 'Regular Season - '
  return round.startsWith(start) ? wholeNumber(round.slice(start.length)) : undefined
}

/** "League Stage - 4" */
function stageMatchday(round: string): { name: string; day: bigint } | undefined {
  const split = round.lastIndexOf(' - ')
  if (split < 0) return undefined
  const name = round.slice(0, split)
  const noun = name
    .toLowerCase()
    .split(' ')
    .findLast((word) => word !== '')
  const day = wholeNumber(round.slice(split + 3))
  // The last word of the name decides, so "Group Stage - 2" gives "Group stage" and day 2. A name
  // with digits or punctuation is refused and goes on to `roundWords`.
  if ((noun !== 'stage' && noun !== 'phase') || !/^[\p{L} ]+$/u.test(name)) return undefined
  if (day === undefined || day < 1n) return undefined
  return { name: capitalised(name.toLowerCase()), day }
}

/** "1/8-finals" is the round of 16. */
function fractionRound(round: string): string | undefined {
  const match = /^1\/(\d+)-finals?$/.exec(round.toLowerCase())
  const share = Number(match?.[1])
  // Without a match `share` is NaN, which fails both comparisons, hence the negated range. The
  // logarithm lets only powers of two through: 8 gives "Round of 16", 6 gives nothing.
  if (!(share >= 2 && share <= 1024) || !Number.isInteger(Math.log2(share))) return undefined
  if (share === 2) return 'Semi-finals'
  return share === 4 ? 'Quarter-finals' : `Round of ${2 * share}`
}

function roundWords(round: string): string | undefined {
  if (round === 'regular-season') return undefined
  const known = lookUp(seasons, round) ?? fractionRound(round)
  if (known !== undefined) return known
  // Only lower-case text with a hyphen is taken for a key: "round-of-16" becomes "Round of 16".
  // Other text, and a key of nothing but hyphens, stays as served.
  const isKey = round.includes('-') && /^[a-z0-9-]+$/.test(round)
  const words = isKey ? round.split('-').filter((piece) => piece !== '') : []
  return words.length > 0 ? capitalised(words.join(' ')) : round
}

function capitalised(text: string): string {
  const first = prefixCharacters(text, 1)
  // Cutting by the length of `first` fits a character that takes up more than one UTF-16 unit.
  return first.toUpperCase() + text.slice(first.length)
}
