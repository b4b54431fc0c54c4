import { beforeEach, expect, it } from 'vitest'
import { Emitter } from '../core/base/Emitter'
import { type AppSnapshot, type SnapshotSections, sectionNames, stateKeys } from '../shared/AppSnapshot'
import { HandClock } from '../testing/HandClock'
import { SnapshotPublisher } from './SnapshotPublisher'

let clock: HandClock
let changes: Emitter
let sections: SnapshotSections
let sent: AppSnapshot[]
let publisher: SnapshotPublisher
/** What waits for the end of the run. */
let endOfRun: (() => void)[]

beforeEach(() => {
  clock = new HandClock(1_000_000)
  changes = new Emitter()
  sent = []
  endOfRun = []
  sections = {
    state: { liveEvents: [] },
    focusApplies: true,
    build: { serverBaseURL: 'https://service.example', appVersion: '1', discordConfigured: false },
    appWindowShown: false,
  }
  publisher = new SnapshotPublisher(
    {
      sections: () => sections,
      onChange: (listener) => changes.on(listener),
      send: (snapshot) => sent.push(snapshot),
    },
    {
      now: clock.now,
      setTimer: (run, delay) => clock.schedule(delay / 1000, run),
      clearTimer: (cancel) => (cancel as () => void)(),
      immediate: (run) => endOfRun.push(run),
    },
  )
})

function finishRun() {
  for (const run of endOfRun.splice(0)) run()
}

it('sends a burst once, when its run has ended, and then keeps its distance', () => {
  changes.emit()
  changes.emit()
  expect(sent).toHaveLength(0)
  finishRun()
  expect(sent).toHaveLength(1)

  clock.advance(0.03)
  changes.emit()
  changes.emit()
  finishRun()
  expect(sent).toHaveLength(1)
  clock.advance(0.07)
  expect(sent).toHaveLength(2)

  clock.advance(0.15)
  changes.emit()
  finishRun()
  expect(sent.map(({ revision }) => revision)).toEqual([1, 2, 3])
})

it('raises the version of what has changed, and only of that', () => {
  const first = publisher.current()
  const paths = [...stateKeys.map((key) => `state.${key}`), ...sectionNames]
  expect(first.versions).toEqual(Object.fromEntries(paths.map((path) => [path, 1])))

  sections = { ...sections, state: { liveEvents: [] }, build: { ...sections.build }, appWindowShown: true }
  const second = publisher.current()
  expect(second.revision).toBe(2)
  expect(second.versions).toEqual({ ...first.versions, 'state.liveEvents': 2, appWindowShown: 2 })

  sections = { ...sections, state: {} }
  expect(publisher.current().versions['state.liveEvents']).toBe(3)
})

it('sends nothing once stopped', () => {
  changes.emit()
  publisher.stop()
  finishRun()
  changes.emit()
  clock.advance(1)
  expect(sent).toEqual([])
})
