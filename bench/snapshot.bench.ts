/*
 * Measures reading, writing and comparing a large snapshot, each beside the plain JSON functions
 * as a yardstick. One full state is built first, and its text and parsed forms serve all three
 * reports. `withFresh` derives from it the state that a tick would leave behind.
 */
import { isDeepStrictEqual } from 'node:util'
import { sameValue } from '../src/core/base/values'
import { writeSorted } from '../src/core/json/writeSorted'
import { DeliveredLog } from '../src/core/model/DeliveredLog'
import { Event } from '../src/core/model/Event'
import { KnownSportRows } from '../src/core/model/lists'
import { MomentLedger } from '../src/core/moments/MomentLedger'
import { SportsMoment } from '../src/core/moments/SportsMoment'
import { SnapshotState } from '../src/core/snapshot/SnapshotState'
import { SnapshotStore } from '../src/core/snapshot/SnapshotStore'
import { liveAnswer } from './liveAnswer'
import { measure, report } from './measure'

const matches = KnownSportRows.codec(Event.codec, 'Event').decode(JSON.parse(liveAnswer(2000)).data)

/** A snapshot with everything in it that can pile up. */
function fullSnapshot(): SnapshotState {
  const state = SnapshotState.make()
  for (const match of matches) state.baseline[match.id] = match
  // The keys spread over 2,000 matches, and the running number keeps them distinct: 2001 gives
  // `m:1:goal:i:2001`.
  for (let i = 0; i < DeliveredLog.capacity; i++)
    DeliveredLog.insert(state.delivered, `m:${i % 2000}:goal:i:${i}`)
  // Every moment has an id and a match of its own, so none repeats an earlier one.
  for (let i = 0; i < MomentLedger.acceptedCapacity; i++) {
    MomentLedger.accept(
      state.moments,
      SportsMoment.make({
        id: `m:${i}:goal:i:${i}`,
        eventId: `m:${i}`,
        key: { sport: 'football', kind: 'goal' },
        incidentId: `i:${i}`,
        scoreAfter: { home: 1, away: 0 },
        evidence: 'explicitIncident',
        observedAt: Date.UTC(2026, 9, 17),
        context: { homeName: '', awayName: '', homeCode: '', awayCode: '', competitionLine: '', score: {} },
      }),
    )
  }
  return state
}

/** The state after a tick that brought new copies of that many matches. */
function withFresh(count: number): SnapshotState {
  // Reads the constant `state` below, so it can be called only once that has been set.
  const next = SnapshotState.copy(state)
  // The spread makes a new object with the same members: equal in value, but not identical to the
  // stored one.
  for (const match of matches.slice(0, count)) next.baseline[match.id] = { ...match }
  return next
}

const state = fullSnapshot()
const write = (value: SnapshotState) => writeSorted(SnapshotState.encode(value))
const text = write(state)
const json: unknown = JSON.parse(text)
// Checked before any timing, since figures for a codec that loses something would mean nothing.
if (!isDeepStrictEqual(SnapshotState.decode(json), state))
  throw new Error('the snapshot reads back differently')

const title = `a snapshot of ${matches.length} matches (${(text.length / 1024 / 1024).toFixed(1)} MB)`
report(
  `Reading ${title}`,
  measure({
    'JSON.parse alone': () => JSON.parse(text),
    'the snapshot': () => SnapshotState.decode(JSON.parse(text)),
  }),
)
report(
  `Writing ${title}`,
  measure({
    'JSON.stringify alone': () => JSON.stringify(json),
    'after a tick with 100 new copies': () => write(withFresh(100)),
    'with every copy new': () => write(withFresh(2000)),
  }),
)

/**
 * Loads the state from memory and reports each save as done without writing, so no disk time
 * enters the comparison.
 */
const unsaved = new SnapshotStore({ load: () => state, saveLogged: () => true }, 0)
/**
 * Parsed a second time, so that it shares no objects with `json` and a comparison cannot end early
 * on identical references.
 */
const other: unknown = JSON.parse(text)
const equal = SnapshotState.decode(other)
report(
  `Comparing ${title}`,
  measure({
    'JSON.stringify of both': () => JSON.stringify(json) === JSON.stringify(other),
    'every member': () => sameValue(state, equal),
    'a tick: copied, compared and stored': () => unsaved.replace(withFresh(100), 0),
  }),
)
