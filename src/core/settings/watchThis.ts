import type { ShieldState } from './ShieldState'

export interface Clash {
  readonly eventIds: readonly string[]
  /** Those that go to catch up; without it, all but the pick. */
  readonly missed?: readonly string[]
}

interface Settings {
  readonly shield: ShieldState
  /** The match chosen in each clash, by the clash's key. */
  readonly clashPicks: Record<string, string>
}

/** Of a clash, one match is watched live and the others go to catch up. Changes the settings in place. */
export function watchThis(
  groupKey: string,
  pick: string,
  { eventIds, missed = eventIds }: Clash,
  { shield, clashPicks }: Settings,
): void {
  if (!eventIds.includes(pick)) return
  // A clash that has gained or lost a match since has another key.
  for (const [key, id] of Object.entries(clashPicks)) if (eventIds.includes(id)) delete clashPicks[key]
  clashPicks[groupKey] = pick
  // A "Watch later" that the person set themselves stays.
  if (shield.catchUp.delete(pick)) shield.events.delete(pick)
  for (const id of missed) {
    if (id === pick) continue
    shield.events.add(id)
    shield.catchUp.add(id)
    delete shield.watched[id]
  }
}
