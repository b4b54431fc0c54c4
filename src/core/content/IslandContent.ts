import type { WinnerSide } from '../model/Event'
import type { Side } from '../model/Incident'
import type { Sport } from '../model/Sport'
import { code, competitionLine } from '../renderers/matchNames'
import type { RGB } from '../theme/RGB'
import { fromFields } from './fromFields'
import { IslandRemoteButton } from './IslandRemoteButton'
import { clock } from './islandClock'
import { barClockText, clockFits, clockMayScale, fitted, wingWidth } from './islandLayout'
import { accessibilityLabel, barAccessibilityLabel, spokenClock, spokenPeriodClock } from './islandSpeech'
import { leftText, resultWords } from './islandWords'
import type { KeyLine } from './LiveStatsText'
import { make, makeFromContext, sceneBar } from './matchContent'
import type { PeriodStrip } from './PeriodStrip'
import { PlayerCaption } from './PlayerCaption'
import type { SeriesPip } from './SeriesPips'
import { countdown, kickoffDue } from './waitingContent'

/** One match as the score bar draws it. The match page, the tiles and the rows read it too. */
export interface IslandContent {
  /** Begins "preview:" for the sample match of a preview. */
  eventId: string
  sport: Sport
  homeCode: string
  awayCode: string
  /** What the blocks show: digits, "147/7", or "W" and "L". Both or neither. */
  homeScore?: string
  awayScore?: string
  /** The result of a match of which nothing else is known. */
  resultSide?: WinnerSide
  homeCrest?: string
  awayCrest?: string
  /** The right tail: "63'", "HT", "16m". */
  clockText: string
  clockIsRunning: boolean
  /** Live or at a break. */
  isLive: boolean
  isFinished: boolean
  periodText?: string
  competitionLine: string
  homeName: string
  awayName: string
  /** Who scored, or American football's scoring plays. */
  homeLines: string[]
  awayLines: string[]
  /** The centre: "2–1" or "vs". */
  score: string
  scoreHome?: number
  scoreAway?: number
  pips: SeriesPip[]
  homeColour?: RGB
  awayColour?: RGB
  /** What followed players are doing in the match. */
  playerLine?: string
  /** The live numbers under each name. */
  homeKeyLines: KeyLine[]
  awayKeyLines: KeyLine[]
  gameMinuteText?: string
  statsLine?: string
  statsSpoken?: string
  periodStrip?: PeriodStrip
  homeKills?: number
  awayKills?: number
  /** Both wings keep room for a kills box through the whole series. */
  reservesKills: boolean
  liveMinute?: number
  /** The slug of the esports title. */
  title?: string
  /** The sport or the game in words. */
  typeName: string
  servingSide?: Side
  leftWingWidth: number
  rightWingWidth: number
  /** The mark of match night's match. */
  tonight: boolean
}

export const IslandContent = {
  fromFields,
  make,
  makeFromContext,
  sceneBar,
  countdown,
  kickoffDue,
  playerLine: PlayerCaption.line,

  clock,
  leftText,
  accessibilityLabel,
  barAccessibilityLabel,
  spokenClock,
  spokenPeriodClock,

  code,
  competitionLine,
  resultWords,
  remoteButtons: IslandRemoteButton.offered,

  fitted,
  wingWidth,
  barClockText,
  clockFits,
  clockMayScale,
}
