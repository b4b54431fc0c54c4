import type { Event } from '../model/Event'
import { hasBegun } from '../renderers/commonAnswers'
import type { ShieldState } from './ShieldState'

/** The copy of a match, where one is known. */
export type CopyOf = (eventId: string) => Event | undefined

interface Settings {
  readonly shield: ShieldState
  /** The match chosen in each clash, by the clash's key. */
  clashPicks: Record<string, string>
}

/**
 * Of a clash, one match is watched live and the others go to catch up; the key names those that come back if it isn't
 * watched after all. Changes the settings in place.
 */
export function watchThis(
  groupKey: string,
  pick: string,
  group: { readonly eventIds: readonly string[] },
  settings: Settings,
  copyOf?: CopyOf,
): void {
  const { shield, clashPicks } = settings
  if (!group.eventIds.includes(pick)) return
  // A clash that has gained or lost a match since has another key.
  const others = Object.entries(clashPicks).filter(([, id]) => !group.eventIds.includes(id))
  changePicks(Object.fromEntries(others), settings, copyOf)
  settings.clashPicks[groupKey] = pick
  // A "Watch later" that the person set themselves stays.
  if (shield.catchUp.delete(pick)) shield.events.delete(pick)
  for (const id of group.eventIds) {
    if (id === pick) continue
    shield.events.add(id)
    shield.catchUp.add(id)
    delete shield.watched[id]
  }
}

/**
 * Puts other picks in place of those that are there. What these alone sent to catch up comes back, unless it has begun:
 * its result may be seen.
 */
export function changePicks(
  picks: Readonly<Record<string, string>>,
  settings: Settings,
  copyOf?: CopyOf,
): void {
  const { shield, clashPicks } = settings
  const membersOf = (some: typeof picks) => Object.keys(some).flatMap((key) => key.split('+'))
  const stillSent = new Set(membersOf(picks))
  settings.clashPicks = { ...picks }
  for (const id of membersOf(clashPicks)) {
    const match = copyOf?.(id)
    if (stillSent.has(id) || (match && hasBegun(match))) continue
    if (shield.catchUp.delete(id)) shield.events.delete(id)
  }
}
