/*
 * Reads cricket innings from the texts of a match's segments: runs, wickets, whether an innings is
 * closed, and which innings a side has reached. Text that can't be read gives undefined rather
 * than zero.
 */
import { wholeNumber } from '../../base/numbers'
import { trimWhitespace } from '../../happenings/momentValues'
import type { Event } from '../../model/Event'
import type { Side } from '../../model/Incident'

const maxWickets = 10

/** "171/3" is 3; "205", all out, is 10. */
export function wickets(value: string | undefined): number | undefined {
  // Text may follow the wickets, so "171/3d" still gives 3. Without a match both parts are
  // undefined.
  const [, runs, fallen] = /^(\d+)(?:\/(\d+).*)?$/s.exec(trimWhitespace(value ?? '')) ?? []
  if (number(runs) === undefined) return undefined
  const count = fallen === undefined ? maxWickets : number(fallen)
  return count === undefined || count > maxWickets ? undefined : count
}

export function runs(value: string | undefined): number | undefined {
  return number(/^\d+/.exec(trimWhitespace(value ?? ''))?.[0])
}

/** All out or declared. */
export function closed(value: string | undefined): boolean {
  const count = wickets(value)
  // The wickets must be readable before the ending counts: "350/6d" is closed, a word that ends in
  // "d" is not.
  return count === maxWickets || (count !== undefined && trimWhitespace(value ?? '').endsWith('d'))
}

/** The numbers of the innings, in order. */
export function inningsNumbers({ segments }: Event): number[] {
  // Several segments can share an index, hence the set. The comparison is needed because the
  // default sort would put 10 before 2.
  return [...new Set(segments.map(({ index }) => index))].sort((a, b) => a - b)
}

export function inningsText({ segments }: Event, innings: number, side: Side): string | undefined {
  // An empty text counts as none, which latestInnings relies on to pass over innings without a
  // text for the side.
  return segments.find(({ index }) => index === innings)?.text?.[side] || undefined
}

export function latestInnings(match: Event, side: Side): number | undefined {
  return inningsNumbers(match).findLast((innings) => inningsText(match, innings, side) !== undefined)
}

function number(digits: string | undefined): number | undefined {
  const value = digits === undefined ? undefined : wholeNumber(digits)
  return value === undefined ? undefined : Number(value)
}
