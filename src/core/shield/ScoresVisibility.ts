import type { FollowsState } from '../follows/FollowsState'
import { Event, Phase } from '../model/Event'
import type { ShieldState } from '../settings/ShieldState'
import { ShieldPolicy } from './ShieldPolicy'

/** What a surface may tell of a match. Today all four always agree; each surface reads the one it draws. */
export interface ScoresVisibility {
  showsScores: boolean
  showsResults: boolean
  showsClock: boolean
  playsScenes: boolean
}

type Settings = { readonly spoilerMode: boolean; readonly shield: ShieldState }
type Follows = Pick<FollowsState, 'teams' | 'players'>
type Copies = Readonly<Record<string, Event>>

/** Folds "Just remind me" and the results shield into one answer, the same in every window. */
export const ScoresVisibility = {
  detailsHiddenNote: 'Scores are hidden. Change it in Settings, Scores.',
  standingsHiddenNote: 'Standings are hidden in Just remind me.',

  /** Without a match, only "Just remind me" counts. A player's shield counts only while he is among the follows. */
  make(settings: Settings, match?: Event, follows?: Follows): ScoresVisibility {
    const shows = !(match ? ShieldPolicy.hides(match, settings, follows) : settings.spoilerMode)
    return { showsScores: shows, showsResults: shows, showsClock: shows, playsScenes: shows }
  },

  for: (match: Event, settings: Settings, follows?: Follows): ScoresVisibility =>
    ScoresVisibility.make(settings, match, follows),

  hidesScores: (visibility: ScoresVisibility): boolean => !visibility.showsScores,

  /** Before a match begins, nothing about it can give the result away. */
  showsDetail(match: Event, hidesScores: boolean): boolean {
    return !hidesScores || (Phase.isPreMatch(match.status.phase) && !Event.isAbandoned(match))
  },

  hidesStandings: (
    competitionId: string,
    tableTeamIds: readonly string[],
    settings: Settings,
    follows?: Follows,
    known?: Copies,
    history?: Copies,
    now?: number,
  ): boolean =>
    settings.spoilerMode ||
    ShieldPolicy.shieldsStandings(competitionId, tableTeamIds, settings.shield, follows, known, history, now),
}
