/*
 * Follows one goal from the service's answer, through a sync tick and the publisher, to a merged
 * copy as a page would hold it. The environment runs over a temporary folder, a hand-driven clock
 * and `BusyService`. Each round sets a new answer, runs the tick and waits for the publisher's
 * message; `change` carries that message from the callback to the loop. Medians of the tick, of a
 * full copy and of the whole way are reported.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { deserialize, serialize } from 'node:v8'
import { FollowsState } from '../src/core/follows/FollowsState'
import type { SnapshotState } from '../src/core/snapshot/SnapshotState'
import { AppEnvironment } from '../src/main/environment/AppEnvironment'
import { snapshotSections } from '../src/main/environment/snapshotSections'
import { SnapshotPublisher } from '../src/main/SnapshotPublisher'
import { mergeSnapshot } from '../src/renderer/src/app/snapshot/mergeSnapshot'
import type { AppSnapshot, SnapshotChange, StateKey } from '../src/shared/AppSnapshot'
import { settled } from '../src/testing/HandClock'
import { seamsOver } from '../src/testing/seamsOver'
import { answerAfter, BusyService, evening, follows, storedMatches } from './busyEvening'
import { median, report } from './measure'

// One goal on its way from the service's answer to a page's copy, with 250 follows and 2,000 known matches.

const rounds = 60
const warmUp = 20

const folder = mkdtempSync(join(tmpdir(), 'tallyfin-bench-'))
// Written before the environment is built over this folder, so the follows are there from its
// start.
writeFileSync(join(folder, 'follows.json'), JSON.stringify(FollowsState.encode(follows())))
const service = new BusyService()
const seams = seamsOver(folder, { start: evening })
const environment = new AppEnvironment({ ...seams, fetch: service.fetch })
environment.snapshotStore.update((state: SnapshotState) => {
  for (const match of storedMatches) state.baseline[match.id] = match
  state.lastLiveTickAt = evening
})

/** A message between processes. */
const copy = <T>(value: T): T => deserialize(serialize(value))

let page: AppSnapshot | undefined
let change: SnapshotChange | undefined
// Timers do nothing here and `immediate` is real, so what the publisher puts on a timer never
// runs.
new SnapshotPublisher(
  {
    sections: () => snapshotSections(environment),
    onChange: (listener) => environment.onChange(listener),
    send: (sent) => {
      change = sent
      // The page merges a serialized copy, as it would across processes; sharing the object would
      // hide that cost.
      page = mergeSnapshot(page, copy(sent), false)
    },
  },
  { now: seams.now, setTimer: () => {}, clearTimer: () => {}, immediate: setImmediate },
)

const ticks: number[] = []
const copies: number[] = []
const ways: number[] = []
// Rounds -20 to -1 warm up, 0 to 59 count.
for (let round = -warmUp; round < rounds; round++) {
  // Adds one goal to the answer before: round -20 has none, round 0 has 20 and round 59 has 79.
  service.live = answerAfter(round + warmUp, 1)
  // A new tag each round, or the service would answer 304 and no goal would arrive.
  service.etag = `${round}`
  seams.clock.advance(10)
  // Cleared so that the wait below ends on this round's message and not on the last one's.
  change = undefined
  gc?.({ type: 'minor' })
  const start = performance.now()
  await environment.syncEngine.tick()
  const ticked = performance.now()
  // Ends on a message alone, so every round must change something that is published.
  while (!change) await settled()
  const arrived = performance.now()
  if (round < 0) continue

  // The cast is needed because the compiler doesn't see that the callback has assigned `change`.
  const { state, entries } = change as SnapshotChange
  const changed = Object.keys({ ...state, ...entries }) as StateKey[]
  // The full values, not the sent difference: this is what copying the changed keys whole would
  // cost.
  const values = changed.map((key) => environment.state[key])
  const before = performance.now()
  copy(values)
  copies.push(performance.now() - before)
  ticks.push(ticked - start)
  ways.push(arrived - start)
}
environment.stop()
rmSync(folder, { recursive: true })

const [tick, whole, way] = [ticks, copies, ways].map(median) as [number, number, number]
report(
  'A goal, with 250 follows and 2,000 known matches',
  new Map([
    ['the tick and one copy of every state key it changed', tick + whole],
    ['the tick alone', tick],
    ["from the answer to a page's merged copy", way],
  ]),
)
console.log(`  the message: ${(serialize(change).length / 1024).toFixed(0)} kB`)
