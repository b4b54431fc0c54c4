import { sameValue } from '../../../../../core/base/values'
import type { Sport } from '../../../../../core/model/Sport'
import type { AppSnapshot } from '../../../../../shared/AppSnapshot'
import { appStateOf } from '../../../app/snapshot/rebuild'
import { useSnapshot } from '../../../app/snapshot/useSnapshot'
import { sportName } from '../../../app/sportName'

export interface ServedSport {
  sport: Sport
  /** As the service calls it. */
  name: string
}

/** The sports that the service has, in their fixed order. */
export function useServedSports(): readonly ServedSport[] {
  return useSnapshot(servedSports, sameValue)
}

function servedSports(snapshot: AppSnapshot): ServedSport[] {
  const state = appStateOf(snapshot.state)
  return state.servedSports.map((sport) => ({ sport, name: sportName(sport, state) }))
}
