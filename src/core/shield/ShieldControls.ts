import type { FollowKey } from '../follows/FollowKey'
import type { FollowsState } from '../follows/FollowsState'
import type { Event } from '../model/Event'
import { hasBegun } from '../renderers/commonAnswers'
import type { AppSettings } from '../settings/AppSettings'
import { ShieldState } from '../settings/ShieldState'
import { type ClashGroup, ClashPlanner } from './ClashPlanner'
import { ScoresVisibility } from './ScoresVisibility'
import { ShieldCopy, type ShieldScope } from './ShieldCopy'
import { ShieldPolicy } from './ShieldPolicy'

type Settings = Pick<AppSettings, 'spoilerMode' | 'shield'>
type Follows = Pick<FollowsState, 'teams' | 'players'>

/** What the controls of the results shield show. */
export const ShieldControls = {
  isOn(scope: ShieldScope, { shield }: Settings): boolean {
    if (scope.kind === 'follow') return ShieldState.hasFollow(shield, scope.key)
    return shield.events.has(scope.id) && !Object.hasOwn(shield.watched, scope.id)
  },

  /** A shield that outlived its follow can still be turned off; a player's counts only while he is followed. */
  offersHideResults: (key: FollowKey, isFollowed: boolean, { shield }: Settings): boolean =>
    isFollowed || (key.kind !== 'player' && ShieldState.hasFollow(shield, key)),

  /** Whether a row reads "Hidden". The global switch alone never makes it so. */
  shielded: (match: Event, { shield }: Settings, follows: Follows): boolean =>
    ShieldPolicy.isShielded(match, shield, follows),

  /** Whether "Mark as watched" is offered. */
  marksWatched: (match: Event, settings: Settings, follows: Follows): boolean =>
    hasBegun(match) && ShieldControls.shielded(match, settings, follows),

  /** Stands on the match page where hidden detail would be. */
  hiddenNote: (match: Event, settings: Settings, follows: Follows): string =>
    !settings.spoilerMode && ShieldControls.shielded(match, settings, follows)
      ? ShieldCopy.resultsHidden
      : ScoresVisibility.detailsHiddenNote,

  /** Stands on a competition page where hidden standings would be. */
  standingsNote: ({ spoilerMode }: Settings): string =>
    spoilerMode ? ScoresVisibility.standingsHiddenNote : ShieldCopy.standingsHidden,

  /** The clash that each match is part of, by the match's id. */
  clashGroups(
    matches: readonly Event[],
    picks: AppSettings['clashPicks'],
    _now: number,
  ): Record<string, ClashGroup> {
    const groups = ClashPlanner.pick(ClashPlanner.groups(matches), picks)
    return Object.fromEntries(groups.flatMap((group) => group.eventIds.map((id) => [id, group])))
  },
}
