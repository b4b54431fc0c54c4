import { FollowingSections } from '../../calendar/FollowingSections'
import { WeekAgenda } from '../../calendar/WeekAgenda'
import type { FollowsState } from '../../follows/FollowsState'

interface Sources {
  follows: FollowsState
  /** Of those follows. */
  agenda: WeekAgenda
  loadedTeamIds: ReadonlySet<string>
  loadedCompetitionIds: ReadonlySet<string>
  loadedPlayerIds: ReadonlySet<string>
  /** Of the last refresh of the follows' details. */
  referenceError?: string | undefined
  isOffline: boolean
}

export type WeekPreviewState =
  { kind: 'ready'; agenda: WeekAgenda } | { kind: 'nothingFollowed' | 'unavailable' | 'loading' | 'empty' }

export const WeekPreviewState = {
  /** One match is enough to show, whatever else is still on its way. */
  make(sources: Sources): WeekPreviewState {
    const { follows, agenda, isOffline, referenceError } = sources
    if (FollowingSections.hasNoFollows(follows)) return { kind: 'nothingFollowed' }
    if (!WeekAgenda.isEmpty(agenda)) return { kind: 'ready', agenda }
    if (hasLoaded(sources)) return { kind: 'empty' }
    return { kind: isOffline || referenceError !== undefined ? 'unavailable' : 'loading' }
  },
}

/** Matches that are followed one by one need no details. */
function hasLoaded({ follows, ...loaded }: Sources): boolean {
  return (
    follows.teams.every(({ id }) => loaded.loadedTeamIds.has(id)) &&
    follows.competitions.every(({ id }) => loaded.loadedCompetitionIds.has(id)) &&
    follows.players.every(({ id }) => loaded.loadedPlayerIds.has(id))
  )
}
