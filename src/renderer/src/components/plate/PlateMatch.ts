import type { Side } from '../identity/Side'
import type { MatchState } from '../live/clockWords'

/** One match as the score plate draws it. Every text is worded already. */
export interface PlateMatch {
  id: string
  home: PlateTeam
  away: PlateTeam
  /** In play it is "live" while the clock runs and "break" while it stands. */
  state: MatchState
  /** The right end: "63'", "HT", "Map 2", "16m". */
  clock?: string | undefined
  /** When absent the clock runs exactly while the match is live. */
  clockRunning?: boolean | undefined
  competition?: string | undefined
  /** No digit of the match may be drawn or spoken. */
  scoresHidden?: boolean | undefined
  /** In words; only the bar's caption says it. */
  period?: string | undefined
  /** The match of tonight's match night. */
  tonight?: boolean | undefined
  /** One for each map or game. */
  series?: readonly Pip[] | undefined
  /** What happened last in a football match, or how a cricket match stands. */
  detail?: string | undefined
  /** Who won, where the score doesn't say it. */
  outcome?: string | undefined
  kickoff?: string | undefined
  day?: string | undefined
}

export interface PlateTeam extends Side {
  /** The badge's short code; may be empty. */
  code: string
  score?: string | undefined
  /** Who scored. */
  detail?: string | undefined
  /** Both sides have it while one of them serves. */
  serving?: boolean | undefined
}

/** Who won a map or a game, or that it is being played or still to come. */
export type Pip = 'home' | 'away' | 'live' | 'pending'

export type PlateSize = 'bar' | 'tile' | 'hero'
