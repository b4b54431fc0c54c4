/*
 * Drives SnapshotPublisher by hand: the clock moves when a test advances it, and work put off to
 * the end of the run waits in a list until finishRun. The publisher reads the sections through a
 * function, so a test replaces them and then emits a change. What it sends is gathered in an
 * array. The tests cover the timing of sends, the versions, the changes between two broadcasts and
 * the answers to single pages.
 */
import { beforeEach, expect, it } from 'vitest'
import { Emitter } from '../core/base/Emitter'
import type { Event } from '../core/model/Event'
import { type SnapshotChange, type SnapshotSections, sectionNames, stateKeys } from '../shared/AppSnapshot'
import { HandClock } from '../testing/HandClock'
import { match } from '../testing/match'
import { snapshotSections } from '../testing/snapshot'
import { SnapshotPublisher } from './SnapshotPublisher'

let clock: HandClock
let changes: Emitter
let sections: SnapshotSections
let sent: SnapshotChange[]
let publisher: SnapshotPublisher
/** What waits for the end of the run. */
let endOfRun: (() => void)[]

beforeEach(() => {
  clock = new HandClock(1_000_000)
  changes = new Emitter()
  sent = []
  endOfRun = []
  sections = snapshotSections()
  publisher = new SnapshotPublisher(
    {
      sections: () => sections,
      onChange: (listener) => changes.on(listener),
      send: (change) => sent.push(change),
    },
    {
      now: clock.now,
      // The publisher counts in milliseconds and the hand clock's schedule in seconds. What
      // schedule returns is the function that cancels, which clearTimer calls.
      setTimer: (run, delay) => clock.schedule(delay / 1000, run),
      clearTimer: (cancel) => (cancel as () => void)(),
      immediate: (run) => endOfRun.push(run),
    },
  )
})

function finishRun() {
  // Empties the list before running it, so work that is added meanwhile waits for the next call.
  for (const run of endOfRun.splice(0)) run()
}

function change() {
  // The value has to differ each time, because a change that raises no version is not sent.
  sections = { ...sections, alertsPausedUntil: (sections.alertsPausedUntil ?? 0) + 1 }
  changes.emit()
}

/** Changes these sections, and sends that once the distance to the last send is kept. */
function send(changed: Partial<SnapshotSections>): SnapshotChange {
  sections = { ...sections, ...changed }
  // A second is more than the 100 ms between sends, so the change goes out at the end of the run
  // and not by a timer. The clock has to move before the emit, which is when the wait is worked
  // out.
  clock.advance(1)
  changes.emit()
  finishRun()
  return sent.at(-1)!
}

it('sends a burst once, when its run has ended, and then keeps its distance', () => {
  change()
  change()
  expect(sent).toHaveLength(0)
  finishRun()
  expect(sent).toHaveLength(1)

  // 30 ms after the last send 70 ms are left, so a timer is set and finishRun has nothing to do.
  clock.advance(0.03)
  change()
  change()
  finishRun()
  expect(sent).toHaveLength(1)
  clock.advance(0.07)
  expect(sent).toHaveLength(2)

  // 150 ms have passed, more than the distance, so this one goes out at the end of the run again.
  clock.advance(0.15)
  change()
  finishRun()
  expect(sent.map(({ revision }) => revision)).toEqual([1, 2, 3])

  // A clock that is set back by an hour delays nothing by an hour.
  clock.jumpTo(clock.now() - 3_600_000)
  // The last send now lies an hour ahead, which would make a wait of 3,600,100 ms; it is capped at
  // 100.
  change()
  clock.advance(0.1)
  expect(sent).toHaveLength(4)

  // Not every change is one that windows see.
  clock.advance(1)
  changes.emit()
  finishRun()
  expect(sent).toHaveLength(4)
})

it('raises the version of what has changed, and only of that', () => {
  const first = publisher.current()
  const paths = [...stateKeys.map((key) => `state.${key}`), ...sectionNames]
  // A path that was not seen before gets version 1, even where its value is undefined.
  expect(first.versions).toEqual(Object.fromEntries(paths.map((path) => [path, 1])))

  const state = { ...sections.state, liveEvents: [] }
  // The copied build has the same contents and keeps its version, as sections are compared by
  // value. Parts of the state are compared by identity, so a new empty list counts as a change.
  sections = { ...sections, state, build: { ...sections.build }, appWindowShown: false }
  const second = publisher.current()
  expect(second.revision).toBe(2)
  expect(second.versions).toEqual({ ...first.versions, 'state.liveEvents': 2, appWindowShown: 2 })
})

it('broadcasts what has changed since the broadcast before, whoever asked for all of it meanwhile', () => {
  const [a, b, c] = ['a', 'b', 'c'].map((id) => match('football', 'live', { id }))
  const first = send({ state: { ...sections.state, knownEvents: { a: a!, b: b! } } })
  expect([first.since, Object.keys(first.state!), first.settings]).toEqual([
    0,
    stateKeys.filter((key) => sections.state[key] !== undefined),
    sections.settings,
  ])

  const goal = { ...a!, score: { home: 1, away: 0 } }
  sections = { ...sections, state: { ...sections.state, knownEvents: { a: goal, b: b! } } }
  // Takes revision 2 and notes that a changed, but broadcasts nothing. The next broadcast
  // therefore goes on from revision 1 and still has to carry a, although a is the same object in
  // both later records.
  publisher.current()
  const { versions, ...second } = send({ state: { ...sections.state, knownEvents: { a: goal, c: c! } } })
  expect(second).toEqual({
    revision: 3,
    since: 1,
    state: {},
    entries: { knownEvents: { set: { a: goal, c }, removed: ['b'] } },
  })
  expect(send({ appWindowShown: false })).toMatchObject({
    since: 3,
    state: {},
    entries: {},
    appWindowShown: false,
  })
})

it('broadcasts of a list of matches those that changed, and the order of all', () => {
  const [a, b, c] = ['a', 'b', 'c'].map((id) => match('football', 'live', { id }))
  const live = (...liveEvents: Event[]) => send({ state: { ...sections.state, liveEvents } })
  // Goes out whole, as there was no earlier list to compare it with.
  expect(live(a!, b!).state).toMatchObject({ liveEvents: [a, b] })
  const goal = { ...b!, score: { home: 1, away: 0 } }
  // Match a is the same object as before, so it appears in the order alone. For a list removed
  // stays empty, since the order already tells which matches are left.
  expect(live(goal, c!, a!)).toMatchObject({
    state: {},
    entries: { liveEvents: { set: { b: goal, c }, removed: [], order: ['b', 'c', 'a'] } },
  })
  // One match twice has no place of its own.
  expect(live(a!, a!)).toMatchObject({ state: { liveEvents: [a, a] }, entries: {} })
})

it('answers a page with the details when it needs them, or when its first picture does', () => {
  const teams = (count: number) =>
    Object.fromEntries(Array.from({ length: count }, (_, id) => [id, {} as never]))
  const { fewDetails } = SnapshotPublisher
  const some = { m: match('football') }
  // Each row says whether the details come for "never", "later" and "now". With 20 of them "later"
  // brings them, with 21 it does not, unless no match is known.
  const cases = [
    [fewDetails, some, [false, true, true]],
    [fewDetails + 1, some, [false, false, true]],
    // Nothing else is known yet.
    [fewDetails + 1, {}, [false, true, true]],
  ] as const
  for (const [count, knownEvents, expected] of cases) {
    sections = { ...sections, state: { ...sections.state, teamDetails: teams(count), knownEvents } }
    const answers = (['never', 'later', 'now'] as const).map((needed) => publisher.answer(needed))
    const holds = answers.map(({ state, versions }) => [
      state.teamDetails !== undefined,
      versions['state.teamDetails'] !== undefined,
    ])
    // The version has to be left out together with the details, never one without the other.
    expect(holds).toEqual(expected.map((isThere) => [isThere, isThere]))
  }
})

it('sends nothing once stopped', () => {
  changes.emit()
  publisher.stop()
  // The send was already queued when stop() came and cannot be taken back, so it runs and has to
  // notice by itself that the publisher has stopped.
  finishRun()
  changes.emit()
  clock.advance(1)
  expect(sent).toEqual([])
})
