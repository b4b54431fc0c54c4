import type { Event } from '../model/Event'
import type { Sport } from '../model/Sport'
import { SportStyle } from '../model/SportStyle'
import { hasBegun } from '../renderers/commonAnswers'
import { TennisScore } from '../renderers/TennisScore'
import { RenderText } from '../text/RenderText'
import { periodWords } from './islandSpeech'

/** One period of a match, or one set. */
export interface PeriodCell {
  label: string
  /** Only what lies past regulation is labelled. */
  showsLabel: boolean
  home: number
  away: number
  /** It is being played: drawn amber. */
  isCurrent: boolean
  /** What the loser of the set's tiebreak made. */
  tiebreak?: number
}

/** The periods of a match in one line under the score, oldest first. */
export interface PeriodStrip {
  cells: PeriodCell[]
  spoken: string
}

/** What one line has room for. */
const maxCells = 6
/** Past these the match is in overtime; four in every other sport. */
const regulationPeriods: { [S in Sport]?: number } = { 'ice-hockey': 3, volleyball: 5 }

export const PeriodStrip = {
  /** Nothing for the sports without periods, nor before the first one has a score. */
  make(event: Event): PeriodStrip | undefined {
    if (!hasBegun(event)) return undefined
    if (event.sport === 'tennis') return tennisSets(event)
    return SportStyle.of(event.sport).isPeriodSport ? periods(event) : undefined
  },
}

export function tennisSets(event: Event): PeriodStrip | undefined {
  const sets = TennisScore.sets(event)
  const current = event.status.phase === 'live' ? sets.findLast(({ status }) => status === 'live') : undefined
  const cells = sets.map((set) => {
    const tiebreak = TennisScore.tiebreakLoserPoints(set)
    return {
      label: set.label,
      showsLabel: false,
      home: set.home ?? 0,
      away: set.away ?? 0,
      isCurrent: set === current,
      ...(tiebreak !== undefined && { tiebreak }),
    }
  })
  return strip('Sets', cells, (set) => RenderText.score(set))
}

/** The status tells the current period: once overtime has begun, the fourth quarter may still read live. */
function periods({ sport, status, segments }: Event): PeriodStrip | undefined {
  const current = status.phase === 'live' ? status.periodLabel : undefined
  const cells = segments
    .toSorted((a, b) => a.index - b.index)
    .flatMap(({ index, label, home, away }) => {
      if (home === undefined || away === undefined) return []
      const showsLabel = index > (regulationPeriods[sport] ?? 4)
      return [{ label, showsLabel, home, away, isCurrent: label === current }]
    })
  return strip(
    'Periods',
    cells,
    ({ label, home, away }) => `${periodWords(label) ?? label} ${home} to ${away}`,
  )
}

function strip(
  noun: string,
  all: PeriodCell[],
  spoken: (cell: PeriodCell) => string,
): PeriodStrip | undefined {
  const cells = all.slice(-maxCells)
  return cells.length > 0 ? { cells, spoken: `${noun}: ${cells.map(spoken).join(', ')}` } : undefined
}
