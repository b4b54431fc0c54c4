import type { Event } from '../model/Event'
import { hasBegun } from '../renderers/commonAnswers'
import type { ShieldState } from './ShieldState'

/** The copy of a match, where one is known. */
export type CopyOf = (eventId: string) => Event | undefined

interface Settings {
  readonly shield: ShieldState
  /** The match chosen in each clash, by the clash's key. */
  readonly clashPicks: Record<string, string>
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
  const replaced = Object.keys(clashPicks).filter((key) => group.eventIds.includes(clashPicks[key]!))
  letGo(replaced, settings, copyOf)
  clashPicks[groupKey] = pick
  // A "Watch later" that the person set themselves stays.
  if (shield.catchUp.delete(pick)) shield.events.delete(pick)
  for (const id of group.eventIds) {
    if (id === pick) continue
    shield.events.add(id)
    shield.catchUp.add(id)
    delete shield.watched[id]
  }
}

/** Takes picks back, in place. What they sent to catch up comes back, unless it has begun: its result may be seen. */
export function letGo(groupKeys: readonly string[], { shield, clashPicks }: Settings, copyOf?: CopyOf): void {
  const sent = groupKeys.flatMap((key) => key.split('+').filter((id) => id !== clashPicks[key]))
  for (const key of groupKeys) delete clashPicks[key]
  const stillSent = new Set(Object.keys(clashPicks).flatMap((key) => key.split('+')))
  for (const id of sent) {
    const match = copyOf?.(id)
    if (stillSent.has(id) || (match && hasBegun(match))) continue
    if (shield.catchUp.delete(id)) shield.events.delete(id)
  }
}
