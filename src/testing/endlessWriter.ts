import { FollowedTeam } from '../core/follows/FollowedTeam'
import { FollowsState } from '../core/follows/FollowsState'
import { JSONFileStore } from '../core/store/JSONFileStore'

// A process that saves the follows over and over and reports each save, until somebody ends it. The long name
// repeats which save wrote it, and keeps the disk busy for most of the time.
const store = new JSONFileStore({
  directory: process.argv[2]!,
  fileName: 'follows.json',
  codec: FollowsState,
})
let round = store.load(0)?.footballGeneration ?? 0

function saveNext(): void {
  round += 1
  const name = `${round} `.repeat(1_000_000)
  const team = FollowedTeam.make({ id: 'es:tm:1', name, sport: 'esports', alertKinds: new Set() })
  store.save(FollowsState.make({ footballGeneration: round, teams: [team] }))
  process.send?.(round)
  setImmediate(saveNext)
}

saveNext()
