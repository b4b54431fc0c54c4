/*
 * Checks when SnapshotStore writes to disk and when it only keeps a change in memory. Each test
 * drives a store over a real file in a temporary folder and reads the file back through a second
 * store, so the gap between memory and disk becomes visible.
 */
import { rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { kickOff, match } from '../../testing/match'
import { temporaryFolder } from '../../testing/temporaryFolder'
import { DeliveredLog } from '../model/DeliveredLog'
import { MomentLedger } from '../moments/MomentLedger'
import { JSONFileStore } from '../store/JSONFileStore'
import { SECOND } from '../time/iso'
import { SnapshotState } from './SnapshotState'
import { SnapshotStore } from './SnapshotStore'

function world() {
  const folder = temporaryFolder()
  const directory = join(folder, 'data')
  const log: string[] = []
  const file = new JSONFileStore({
    directory,
    fileName: 'snapshot.json',
    codec: SnapshotState,
    log: (line) => log.push(line),
  })
  const store = new SnapshotStore(file, kickOff)
  // A new store on the same file sees only what was written, not what the first one still holds
  // back.
  const stored = () => new SnapshotStore(file, kickOff).state
  /** A tick in which the match is at that clock, handed back that many seconds after the start. */
  const tick = (clock: string, seconds: number, change?: (state: SnapshotState) => void) => {
    const working = SnapshotState.copy(store.state)
    working.baseline['fb:m:1'] = match('football', 'live', { status: { clock } })
    change?.(working)
    store.replace(working, kickOff + seconds * SECOND)
    return stored().baseline['fb:m:1']?.status.clock
  }
  return { directory, log, store, stored, tick }
}

it('writes what the next tick would rebuild once a minute, and what was told at once', () => {
  const { store, stored, tick } = world()
  // The save at 0 starts the minute: 59 seconds later the file still has the first clock, and at
  // 60 it gets the third.
  expect([tick("1'", 0), tick("2'", 59), tick("3'", 60)]).toEqual(["1'", "1'", "3'"])
  const trail = { at: { home: 1, away: 0 }, runGoals: 1, runPlayed: false, seenAt: kickOff }
  // A goal trail alone doesn't hurry the save, whereas a new entry in the delivered log does, one
  // second later.
  expect(tick("4'", 61, (state) => MomentLedger.setTrail(state.moments, trail, 'hb:m:1'))).toBe("3'")
  expect(tick("5'", 62, (state) => DeliveredLog.insert(state.delivered, 'goal'))).toBe("5'")
  expect(DeliveredLog.contains(stored().delivered, 'goal')).toBe(true)

  store.update((state) => {
    state.lastLookedAt = kickOff
  })
  expect(stored()).toEqual(store.state)
  // The minute now runs from the save at 62, so 121 is one second short and 122 is due.
  expect([tick("6'", 121), tick("7'", 122)]).toEqual(["5'", "7'"])
})

it('writes what a tick changes on its way when it ends, and the rest when the program does', () => {
  const { store, stored, tick } = world()
  tick("1'", 0)
  store.updateInTick((state) => {
    state.lastLookedAt = kickOff
  })
  expect(stored().lastLookedAt).toBeUndefined()
  // The change made during the tick forces a save after only one second, and the new clock is
  // written along with it.
  expect([tick("2'", 1), stored().lastLookedAt]).toEqual(["2'", kickOff])

  expect(tick("3'", 2)).toBe("2'")
  store.saveRest()
  expect(stored()).toEqual(store.state)
})

it("keeps the caller's state apart from its own", () => {
  const { store } = world()
  const working = SnapshotState.copy(store.state)
  store.replace(working, kickOff)
  // Both kinds of change are tried after the handover: replacing an entry of a map, and changing
  // the log in place.
  working.baseline['fb:m:1'] = match()
  DeliveredLog.insert(working.delivered, 'goal')
  expect(store.state).toEqual(SnapshotState.make())
})

it('tries again with the next tick after a save that failed', () => {
  const { directory, log, tick } = world()
  expect(tick("1'", 0)).toBe("1'")
  rmSync(directory, { recursive: true })
  // A plain file where the folder belongs makes the save fail, and reading finds no match either.
  writeFileSync(directory, 'in the way')
  expect(tick("2'", 60)).toBeUndefined()
  expect(log.at(-1)).toMatch(/^Saving snapshot\.json failed: /)
  rmSync(directory)
  // Only a second has passed since the failed attempt, so a failure must not start a new minute.
  expect(tick("3'", 61)).toBe("3'")
})
