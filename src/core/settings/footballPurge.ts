import { FollowedMoment } from '../follows/FollowedMoment'
import { FollowKey } from '../follows/FollowKey'
import { EntityID } from '../model/EntityID'
import type { RenumberedClubs } from '../nicknames/curatedClubs'
import { otherSportsMuted } from './otherSportsMuted'
import type { AppSettings } from './settingsCodec'

const { isFootball } = EntityID

/** Whether a follow key holds an id of the football data source. */
export function isFootballKey({ kind, id }: FollowKey): boolean {
  return isFootball(kind === 'moment' ? (FollowedMoment.scope(id) ?? id) : id)
}

/**
 * Drops, in place, what a new football data source would take for other matches, teams and players. What is set for a
 * club whose new id is known stays with it.
 */
export function dropFootballMatches(settings: AppSettings, renumbered: RenumberedClubs = new Map()): void {
  const { shield } = settings
  const keyNow = (key: FollowKey): FollowKey | undefined => {
    const club = key.kind === 'team' ? renumbered.get(key.id) : undefined
    if (club) return { kind: 'team', id: club.id }
    return isFootballKey(key) ? undefined : key
  }
  settings.pinnedEventIds = settings.pinnedEventIds.filter((id) => !isFootball(id))
  dropMembers(settings.mutedUntil, isFootball)
  dropMembers(settings.matchReminderRules, isFootball)
  dropMembers(settings.armedAlarms, isFootball)
  dropMembers(settings.clashPicks, (groupKey) => groupKey.split('+').some(isFootball))
  settings.followAlarms = Object.fromEntries(
    Object.entries(settings.followAlarms).flatMap(([text, conditions]) => {
      const key = FollowKey.decode(text)
      if (!key) return [[text, conditions]]
      const kept = keyNow(key)
      return kept ? [[FollowKey.string(kept), conditions]] : []
    }),
  )

  shield.follows = shield.follows.flatMap((key) => keyNow(key) ?? [])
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
