import type { ParticipantRef } from '../../../src/core/model/Participant'
import { snapshotStore } from '../../../src/renderer/src/app/snapshot/SnapshotStore'
import type { SnapshotChange } from '../../../src/shared/AppSnapshot'
import { storedMatches } from '../../busyEvening'
import { nextFrame, openWindow } from './openWindow'

// The Following tab of somebody with 250 follows, whose matches score one goal after the other.

/** As many of the known matches as the live answer holds. */
const answered = 500
let goals = 0
let arriving: SnapshotChange

/** As after the start of the program, while the answer about each follow brings a snapshot of its own. */
async function openFollowing(): Promise<void> {
  const liveEvents = storedMatches.slice(0, answered)
  let answers = 250
  const arrivals = setInterval(() => {
    if (snapshotStore.current && answers > 0) takeAnswer(storedMatches[--answers]!.home!)
  }, 100)
  await openWindow({ liveEvents }, () => document.querySelectorAll('main li').length >= 1000)
  clearInterval(arrivals)
}

function takeAnswer({ id, name }: ParticipantRef): void {
  const { revision, versions } = snapshotStore.current!
  const detail = { team: { id, name, sport: 'football' }, next: [], last: [] }
  snapshotStore.receive({
    revision: revision + 1,
    since: revision,
    versions: { ...versions, 'state.teamDetails': revision + 1 },
    state: {},
    entries: { teamDetails: { set: { [id]: detail }, removed: [] } },
  })
}

/** What the main process sends: the live answer whole, and of the known matches the one that changed. */
async function scoreGoal(): Promise<void> {
  const { revision, versions, state } = snapshotStore.current!
  const liveEvents = structuredClone([...state.liveEvents!])
  const index = (goals * 24) % answered
  const { score, ...match } = liveEvents[index]!
  liveEvents[index] = { ...match, score: { ...score, home: (score.home ?? 0) + 1 } }
  goals += 1
  arriving = {
    revision: revision + 1,
    since: revision,
    versions: { ...versions, 'state.liveEvents': revision + 1, 'state.knownEvents': revision + 1 },
    state: { liveEvents },
    entries: { knownEvents: { set: { [match.id]: structuredClone(liveEvents[index]) }, removed: [] } },
  }
  await nextFrame()
}

/** From the snapshot's arrival to the page's layout. */
async function drawGoal(): Promise<void> {
  const redrawn = new Promise<void>((done) => {
    const observer = new MutationObserver(() => {
      observer.disconnect()
      done()
    })
    const everything = { subtree: true, childList: true, characterData: true, attributes: true }
    observer.observe(document.querySelector('main')!, everything)
  })
  snapshotStore.receive(arriving)
  await redrawn
  document.body.getBoundingClientRect()
}

Object.assign(window, { openFollowing, scoreGoal, drawGoal })
