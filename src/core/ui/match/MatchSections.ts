import { IslandContent } from '../../content/IslandContent'
import type { Event } from '../../model/Event'
import type { Segment } from '../../model/Segment'
import type { Sport } from '../../model/Sport'
import { CricketScore } from '../../renderers/CricketScore'
import type { SportRenderer } from '../../renderers/SportRenderer'
import { TennisScore } from '../../renderers/TennisScore'
import type { ClockStyle } from '../../time/ClockStyle'
import type { TimelineItem } from './TimelineItem'

export type SectionKind =
  'football' | 'esports' | 'periodSport' | 'cricket' | 'tennis' | 'formula1' | 'baseball'

const kinds: Record<Sport, SectionKind> = {
  football: 'football',
  esports: 'esports',
  basketball: 'periodSport',
  'american-football': 'periodSport',
  'ice-hockey': 'periodSport',
  cricket: 'cricket',
  rugby: 'periodSport',
  handball: 'periodSport',
  volleyball: 'periodSport',
  baseball: 'baseball',
  tennis: 'tennis',
  'formula-1': 'formula1',
}

/** The most cells that one row of the Periods section holds. */
const periodsPerRow = 5
/** How many plays or wickets a section opens on. */
const firstPlaysCount = 12

/** What stands under the hero of a match page. */
export const MatchSections = {
  of: (sport: Sport): SectionKind => kinds[sport],

  /** The cells of the Periods section; the other sports show theirs in a section of their own. */
  periods({ sport, segments }: Event): Segment[] {
    const kind = MatchSections.of(sport)
    if (kind === 'football' || kind === 'esports') return segments
    if (kind !== 'periodSport') return []
    // A period that has just begun has no numbers yet, and must not read 0–0.
    return segments.filter(({ home, away }) => home !== undefined && away !== undefined)
  },

  periodRows: (periods: readonly Segment[]): Segment[][] =>
    Array.from({ length: Math.ceil(periods.length / periodsPerRow) }, (_, row) =>
      periods.slice(row * periodsPerRow, (row + 1) * periodsPerRow),
    ),

  /** "Set 2  7–6(3)" */
  setLine: (set: Segment): string => `${set.label}  ${TennisScore.setText(set)}`,

  /** The line under a Formula 1 session's title. With details hidden it never names the winner. */
  sessionStatus: (
    match: Event,
    renderer: SportRenderer,
    timeZone: string,
    now: number,
    clock: ClockStyle,
    showsDetail: boolean,
  ): string =>
    showsDetail
      ? renderer.statusText(match, now, timeZone, clock)
      : IslandContent.clock(match, renderer, timeZone, now, true).text,

  /** "Northgate 518/5d & 124/3"; nothing before the first innings. */
  inningsLines(match: Event, renderer: SportRenderer): string[] {
    const sides = (['home', 'away'] as const).map((side) => ({
      name: renderer.displayName(match[side]),
      text: CricketScore.sideText(match, side),
    }))
    if (sides.every(({ text }) => text === undefined)) return []
    return sides.map(({ name, text }) => `${name} ${text ?? 'yet to bat'}`)
  },

  /** Whether plays or wickets are drawn. Many services send none. */
  showsPlays: ({ incidents }: Event, showsDetail: boolean): boolean => showsDetail && incidents.length > 0,

  /** The newest plays, with the lines that stand between them. */
  firstPlays(items: readonly TimelineItem[]): readonly TimelineItem[] {
    const plays = items.flatMap((item, index) => (item.kind === 'row' ? index : []))
    return plays.length <= firstPlaysCount ? items : items.slice(0, plays[firstPlaysCount - 1]! + 1)
  },
}
