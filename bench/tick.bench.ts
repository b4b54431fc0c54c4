/*
 * Measures one tick of the sync engine on a busy evening, beside the bare parsing of the same
 * answer. Two engines get the same answers, one with saving switched off and one that writes its
 * files. Each round feeds them a new answer, and the first engine gets it twice more to show what
 * a repeated one costs. Alerts and moments are counted to prove that the goals really went
 * through.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { FollowStore } from '../src/core/follows/FollowStore'
import { FollowsState } from '../src/core/follows/FollowsState'
import { FetchAPIClient } from '../src/core/networking/FetchAPIClient'
import { ReminderScheduler } from '../src/core/reminders/ReminderScheduler'
import { AppSettings } from '../src/core/settings/AppSettings'
import { SettingsStore } from '../src/core/settings/SettingsStore'
import { AppState } from '../src/core/snapshot/AppState'
import { SnapshotState } from '../src/core/snapshot/SnapshotState'
import { SnapshotStore } from '../src/core/snapshot/SnapshotStore'
import { JSONFileStore } from '../src/core/store/JSONFileStore'
import { SyncEngine } from '../src/core/sync/SyncEngine'
import { answerAfter, BusyService, evening, follows, storedMatches } from './busyEvening'
import { median, report } from './measure'

const rounds = 60
const warmUp = 20

/** An engine amid a busy evening. `writes` says whether its files are really written. */
function busyEvening(directory: string, writes: boolean) {
  const service = new BusyService()
  const file = <T>(fileName: string, codec: ConstructorParameters<typeof JSONFileStore<T>>[0]['codec']) => {
    const store = new JSONFileStore<T>({ directory, fileName, codec })
    // Replaces the method on this one store, which then reports success without touching the disk.
    if (!writes) store.saveLogged = () => true
    return store
  }
  let now = evening
  const followsFile = file('follows.json', FollowsState)
  // Both engines take their follows from memory, so no file has to exist beforehand.
  followsFile.load = follows
  const snapshot = new SnapshotStore(file('snapshot.json', SnapshotState), now)
  // Filled before the engine is made, so that its first tick already finds the stored matches and
  // a last tick at the present time.
  snapshot.update((state) => {
    for (const match of storedMatches) state.baseline[match.id] = match
    state.lastLiveTickAt = now
  })
  const told = { alerts: 0, moments: 0 }
  const notifier = {
    deliver: () => {
      told.alerts += 1
    },
    schedule: () => {},
    removePending: () => {},
    removeDelivered: () => {},
    pendingIdentifiers: async () => [],
  }
  const engine = new SyncEngine({
    client: new FetchAPIClient('http://service.test', service.fetch),
    follows: new FollowStore(followsFile, now),
    settings: new SettingsStore(file('settings.json', AppSettings), now),
    snapshot,
    state: new AppState(),
    notifier,
    reminders: new ReminderScheduler({ notifier }),
    // Reads the variable at each call, so the engine's clock moves only when `tick` adds its ten
    // seconds.
    now: () => now,
    sleeper: { sleep: async () => {} },
    activity: { setLivePolling: () => {} },
    coordinator: {
      accept: (accepted) => {
        told.moments += accepted.length
      },
      acceptCatchUp: () => {},
    },
  })
  const tick = async (text: string, etag: string) => {
    service.live = text
    service.etag = etag
    now += 10_000
    // Clears young garbage before the clock starts, so that earlier work is not charged to this
    // tick. `gc` exists only under `--expose-gc`, hence the optional call.
    gc?.({ type: 'minor' })
    const start = performance.now()
    await engine.tick()
    return performance.now() - start
  }
  return { tick, told }
}

const directory = mkdtempSync(join(tmpdir(), 'tallyfin-bench-'))
const inMemory = busyEvening(directory, false)
const onDisk = busyEvening(directory, true)
const times = {
  'JSON.parse alone': [] as number[],
  'a tick with ten goals': [] as number[],
  'a tick whose answer holds nothing new': [] as number[],
  'a tick whose answer is "not modified"': [] as number[],
  'a tick with ten goals, its files written': [] as number[],
}
for (let round = -warmUp; round < rounds; round++) {
  // The answers count from 0 while the rounds start at -20, so the 80 rounds use answers 0 to 79.
  const text = answerAfter(round + warmUp)
  gc?.({ type: 'minor' })
  const start = performance.now()
  JSON.parse(text)
  const parsing = performance.now() - start
  // The order must match the keys of `times`, since the values are filed by position. The second
  // tick has the same text under a new tag, the third repeats that tag too. The engine on disk has
  // not seen the text yet, so its goals are new to it.
  const taken = [
    parsing,
    await inMemory.tick(text, `${round}`),
    await inMemory.tick(text, `${round} again`),
    await inMemory.tick(text, `${round} again`),
    await onDisk.tick(text, `${round}`),
  ]
  if (round >= 0) for (const [place, list] of Object.values(times).entries()) list.push(taken[place]!)
}
rmSync(directory, { recursive: true })
// Without a single alert or moment the ticks would have measured idle work, so the run fails
// instead of reporting it.
if (inMemory.told.alerts === 0 || inMemory.told.moments === 0) throw new Error('no goal was told')
report(
  '250 follows, 2,000 stored matches, a live answer of 500',
  new Map(Object.entries(times).map(([name, taken]) => [name, median(taken)])),
)
console.log(`  ${inMemory.told.alerts} alerts, ${inMemory.told.moments} moments`)
