import type { ShieldState } from './ShieldState'

/** Whether nothing of a match can be given away yet. */
export type MayReturn = (eventId: string) => boolean

interface Settings {
  readonly shield: ShieldState
  /** The match chosen in each clash, by its id and the ids of those that it sent to catch up. */
  clashPicks: Record<string, string>
}

/**
 * Of a clash, one match is watched live and the others that the key names go to catch up. They come back if it isn't
 * watched after all. Changes the settings in place.
 */
export function watchThis(
  groupKey: string,
  pick: string,
  group: { readonly eventIds: readonly string[] },
  settings: Settings,
  mayReturn?: MayReturn,
): void {
  const { shield, clashPicks } = settings
  if (!group.eventIds.includes(pick)) return
  // A clash that has gained or lost a match since has another key.
  const others = Object.entries(clashPicks).filter(([, id]) => !group.eventIds.includes(id))
  changePicks(Object.fromEntries(others), settings, mayReturn)
  settings.clashPicks[groupKey] = pick
  // A "Watch later" that the person set themselves stays.
  if (shield.catchUp.delete(pick)) shield.events.delete(pick)
  for (const id of groupKey.split('+')) {
    if (id === pick) continue
    shield.events.add(id)
    shield.catchUp.add(id)
    delete shield.watched[id]
  }
}

/** Puts other picks in place of those that are there. What these alone sent to catch up comes back, if it still may. */
export function changePicks(
  picks: Readonly<Record<string, string>>,
  settings: Settings,
  mayReturn: MayReturn = () => false,
): void {
  const { shield, clashPicks } = settings
  const membersOf = (some: typeof picks) => Object.keys(some).flatMap((key) => key.split('+'))
  const stillSent = new Set(membersOf(picks))
  settings.clashPicks = { ...picks }
  for (const id of membersOf(clashPicks)) {
    if (stillSent.has(id) || !shield.catchUp.has(id) || !mayReturn(id)) continue
    shield.catchUp.delete(id)
    shield.events.delete(id)
  }
}
