import type { AppSnapshot, SnapshotChange, StateKey } from './AppSnapshot'

type Either = AppSnapshot | SnapshotChange

/**
 * As it crosses to a page. The state is plain data, and nearly all there is: no copy is as fast as a text, and one
 * serves every window. The other sections hold sets.
 */
export type Sent<Snapshot extends Either> = Omit<Snapshot, 'state' | 'entries'> & { text: string }

export function sent<Snapshot extends Either>(snapshot: Snapshot): Sent<Snapshot> {
  const { state, entries, ...sections } = snapshot as Partial<SnapshotChange>
  return { ...sections, text: JSON.stringify({ state, entries }) } as Sent<Snapshot>
}

export function received<Snapshot extends Either>({ text, ...sections }: Sent<Snapshot>): Snapshot {
  return { ...sections, ...JSON.parse(text) } as unknown as Snapshot
}

/** The largest values of the state: all that is known of the teams, competitions and players that are followed. */
export const detailKeys = ['teamDetails', 'competitionDetails', 'playerDetails'] as const satisfies StateKey[]

/** When a page needs them: most never do, and those that do draw first. */
export type DetailsNeeded = 'never' | 'later' | 'now'

const detailPaths = new Set(detailKeys.flatMap((key) => [key, `state.${key}`]))

/** A version counts as known, so it goes with its value. */
export function withoutDetails<Snapshot extends Either>(snapshot: Snapshot): Snapshot {
  const without = (record: object = {}) =>
    Object.fromEntries(Object.entries(record).filter(([path]) => !detailPaths.has(path)))
  const { state, versions } = snapshot
  const parts = 'entries' in snapshot && { entries: without(snapshot.entries) }
  return { ...snapshot, ...parts, state: without(state), versions: without(versions) }
}
