import { FollowedMoment } from '../follows/FollowedMoment'
import { FollowKey } from '../follows/FollowKey'
import { EntityID } from '../model/EntityID'
import { otherSportsMuted } from './otherSportsMuted'
import type { AppSettings } from './settingsCodec'

const { isFootball } = EntityID

/** Whether a follow key holds an id of the football data source. */
export function isFootballKey({ kind, id }: FollowKey): boolean {
  return isFootball(kind === 'moment' ? (FollowedMoment.scope(id) ?? id) : id)
}

/** Drops, in place, what a new football data source would take for other matches, teams and players. */
export function dropFootballMatches(settings: AppSettings): void {
  const { shield } = settings
  settings.pinnedEventIds = settings.pinnedEventIds.filter((id) => !isFootball(id))
  dropMembers(settings.mutedUntil, isFootball)
  dropMembers(settings.matchReminderRules, isFootball)
  dropMembers(settings.armedAlarms, isFootball)
  dropMembers(settings.clashPicks, (groupKey) => groupKey.split('+').some(isFootball))
  dropMembers(settings.followAlarms, (text) => {
    const key = FollowKey.decode(text)
    return key !== undefined && isFootballKey(key)
  })

  shield.follows = shield.follows.filter((key) => !isFootballKey(key))
  dropMembers(shield.watched, isFootball)
  for (const ids of [shield.events, shield.catchUp]) {
    for (const id of ids) if (isFootball(id)) ids.delete(id)
  }

  if (settings.matchNight && isFootball(settings.matchNight.eventId)) {
    // A pause of all alerts that has run out may stay: it mutes nothing.
    settings.temporaryMutes = otherSportsMuted(
      settings.temporaryMutes,
      settings.matchNight.eventId,
      undefined,
      0,
    )
    delete settings.matchNight
  }
}

function dropMembers(map: Record<string, unknown>, isDropped: (key: string) => boolean): void {
  for (const key of Object.keys(map)) if (isDropped(key)) delete map[key]
}
