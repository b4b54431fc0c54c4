import { compareTuples } from '../base/compareTuples'
import { FollowsState } from '../follows/FollowsState'
import type { Event } from '../model/Event'
import { MatchLength } from '../renderers/MatchLength'
import type { RendererRegistry } from '../renderers/RendererRegistry'
import { creditFor } from './pandaScoreCredit'

/** Windows shows four lines of a notification. */
const longest = 180
const separator = ' · '

/** Many matches in one notification. */
export const MatchList = {
  /**
   * Those of followed sides first, then the newest by their ends, as a Test began days ago: whatever finds no room is
   * only counted.
   */
  inOrder(matches: readonly Event[], follows: FollowsState): Event[] {
    const isOwn = FollowsState.reader({ ...follows, competitions: [], moments: [] })
    const order = (match: Event) => [Number(!isOwn(match)), -MatchLength.end(match), match.id]
    return matches.toSorted((a, b) => compareTuples(order(a), order(b)))
  },

  /** What the summary after an absence says of a match. */
  awayLine: (match: Event, registry: Pick<RendererRegistry, 'renderer'>): string =>
    MatchList.line(registry.renderer(match.sport).awaySummaryLine(match)),

  /** A dot stands between two matches alone: within one it becomes a comma. */
  line: (words: string): string => words.replaceAll(separator, ', '),

  /** As many lines as fit, one at least, the number of the others, and whose data it is. */
  text(matches: readonly Event[], lineOf: (match: Event) => string, most = matches.length): string {
    const credit = creditFor(matches)
    const lines = matches.map(lineOf)
    const textOf = (shown: number) => {
      const others = lines.length - shown
      return (
        [...lines.slice(0, shown), ...(others > 0 ? [`and ${others} more`] : [])].join(separator) + credit
      )
    }
    let shown = Math.min(most, lines.length)
    while (shown > 1 && textOf(shown).length > longest) shown--
    return textOf(shown)
  },

  /** Whether a text lists the match with that line. */
  holds: (text: string, line: string): boolean => text.split(separator).includes(line),
}
