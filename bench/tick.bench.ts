import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { FollowedCompetition } from '../src/core/follows/FollowedCompetition'
import { FollowedEvent } from '../src/core/follows/FollowedEvent'
import { FollowedPlayer } from '../src/core/follows/FollowedPlayer'
import { FollowedTeam } from '../src/core/follows/FollowedTeam'
import { FollowStore } from '../src/core/follows/FollowStore'
import { FollowsState } from '../src/core/follows/FollowsState'
import { KnownSportRows } from '../src/core/json/lists'
import { AlertKind } from '../src/core/model/AlertKind'
import { Event } from '../src/core/model/Event'
import { FetchAPIClient } from '../src/core/networking/FetchAPIClient'
import { ReminderScheduler } from '../src/core/reminders/ReminderScheduler'
import { AppSettings } from '../src/core/settings/AppSettings'
import { SettingsStore } from '../src/core/settings/SettingsStore'
import { SnapshotState } from '../src/core/snapshot/SnapshotState'
import { SnapshotStore } from '../src/core/snapshot/SnapshotStore'
import { JSONFileStore } from '../src/core/store/JSONFileStore'
import { AppState } from '../src/core/sync/AppState'
import { SyncEngine } from '../src/core/sync/SyncEngine'
import { liveAnswer } from './liveAnswer'
import { median, report } from './measure'

const rounds = 60
const warmUp = 20
const evening = Date.UTC(2026, 9, 17, 15)
const hour = 3_600_000

const known = KnownSportRows.codec(Event.codec, 'Event').decode(JSON.parse(liveAnswer(2000)).data)
/** Matches that the live answer doesn't hold are over, or lie ahead. */
const stored = known.map((match, index): Event => {
  if (index < 500) return match
  if (index % 2 === 0) return { ...match, status: { phase: 'finished' } }
  return { ...match, status: { phase: 'scheduled' }, startTime: evening + ((index % 150) + 1) * hour }
})

/** 250 follows of every kind. */
function follows(): FollowsState {
  const named = (id: string, { sport }: Event) => ({ id, name: id, sport })
  return FollowsState.make({
    teams: known.slice(0, 150).map((match) => {
      const team = named(match.home!.id, match)
      return FollowedTeam.make({ ...team, alertKinds: AlertKind.defaults(match.sport) })
    }),
    competitions: known
      .slice(0, 40)
      .map((match) =>
        FollowedCompetition.make({ ...named(match.competitionId, match), level: 'bigMoments' }),
      ),
    players: known.slice(200, 230).map((match) => {
      const player = { ...named(`pl:${match.id}`, match), teamIds: [match.home!.id], teamNames: [''] }
      return FollowedPlayer.make({ ...player, alertKinds: AlertKind.playerDefaults(match.sport) })
    }),
    events: known.slice(300, 330).map(FollowedEvent.from),
  })
}

const envelope = { updatedAt: new Date(evening).toISOString(), stale: false, sources: ['feed'], artwork: [] }
const textOf = (data: unknown) => JSON.stringify({ data, ...envelope })

/** The live answer as it stands after so many ticks: each time ten matches have scored. */
function answerAfter(ticks: number): string {
  const { data } = JSON.parse(liveAnswer()) as { data: { score: { home: number }; incidents: object[] }[] }
  for (let tick = 1; tick <= ticks; tick++) {
    for (let goal = 0; goal < 10; goal++) {
      const row = data[((tick * 10 + goal) * 2) % data.length]!
      row.score.home += 1
      const { length } = row.incidents
      if (length > 0) row.incidents.push({ ...row.incidents[0], id: `i:${length}`, minute: 63 })
    }
  }
  return textOf(data)
}

/** An engine amid a busy evening. `writes` says whether its files are really written. */
function busyEvening(directory: string, writes: boolean) {
  const service = { live: '', etag: '' }
  const fetch = async (url: string, { headers }: { headers: Record<string, string> }) => {
    const { pathname } = new URL(url)
    const etag = pathname === '/v1/live' ? service.etag : undefined
    const isKnown = etag !== undefined && headers['If-None-Match'] === etag
    const text = pathname === '/v1/live' ? service.live : textOf([])
    return {
      status: isKnown ? 304 : 200,
      headers: { get: (name: string) => (name === 'ETag' && etag ? etag : null) },
      text: async () => text,
      arrayBuffer: async () => new ArrayBuffer(0),
    }
  }
  const file = <T>(fileName: string, codec: ConstructorParameters<typeof JSONFileStore<T>>[0]['codec']) => {
    const store = new JSONFileStore<T>({ directory, fileName, codec })
    if (!writes) store.saveLogged = () => true
    return store
  }
  let now = evening
  const followsFile = file('follows.json', FollowsState)
  followsFile.load = follows
  const snapshot = new SnapshotStore(file('snapshot.json', SnapshotState), now)
  snapshot.update((state) => {
    for (const match of stored) state.baseline[match.id] = match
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
    client: new FetchAPIClient('http://service.test', fetch),
    follows: new FollowStore(followsFile, now),
    settings: new SettingsStore(file('settings.json', AppSettings), now),
    snapshot,
    state: new AppState(),
    notifier,
    reminders: new ReminderScheduler({ notifier }),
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
  const text = answerAfter(round + warmUp)
  gc?.({ type: 'minor' })
  const start = performance.now()
  JSON.parse(text)
  const parsing = performance.now() - start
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
if (inMemory.told.alerts === 0 || inMemory.told.moments === 0) throw new Error('no goal was told')
report(
  '250 follows, 2,000 stored matches, a live answer of 500',
  new Map(Object.entries(times).map(([name, taken]) => [name, median(taken)])),
)
console.log(`  ${inMemory.told.alerts} alerts, ${inMemory.told.moments} moments`)
