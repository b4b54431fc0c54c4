/*
 * Plays an hour of one live match on a fast clock and reports the processor time and how often
 * each timer fired. Timers and sleeps pass through wrappers that note who set them. The program
 * starts and runs for a minute first; then the counts are cleared and the processor time is read,
 * so that starting up isn't measured.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Schedule } from '../src/core/desktop/timers'
import { AlertKind } from '../src/core/model/AlertKind'
import { snapshotSections } from '../src/main/environment/snapshotSections'
import { SnapshotPublisher } from '../src/main/SnapshotPublisher'
import { match } from '../src/testing/match'
import { seamsOver } from '../src/testing/seamsOver'
import { TestProgram } from '../src/testing/TestProgram'

// What an hour of one live match costs the main process, played on a fast clock and without windows.

const hour = 3600
const folder = mkdtempSync(join(tmpdir(), 'tallyfin-bench-'))
const seams = seamsOver(folder)
const { clock, service } = seams

/** How often each timer fired, by the function that set it. */
const fired = new Map<string, number>()
const schedule: Schedule = (seconds, run) => {
  // Asked now and not when the timer fires, since by then the setter has left the stack.
  const name = whoSets()
  return clock.schedule(seconds, () => {
    fired.set(name, (fired.get(name) ?? 0) + 1)
    run()
  })
}
const sleeper: typeof clock.sleeper = {
  async sleep(...how) {
    const name = whoSets()
    await clock.sleeper.sleep(...how)
    // Counted after the wait, so a sleep that is broken off by an error doesn't count.
    fired.set(name, (fired.get(name) ?? 0) + 1)
  },
}

const program = new TestProgram({ ...seams, schedule, sleeper }, () => {})
const { environment } = program
/**
 * A goal falls at minutes 20, 40 and 60: minute 45 gives floor(2.25) = 2.
 */
const inPlay = (minute: number) =>
  match('football', 'live', {
    status: { clock: `${minute}'` },
    score: { home: Math.floor(minute / 20), away: 0 },
  })
environment.settingsStore.setDefaultAlertLevel('everyMoment')
environment.followStore.followTeam(inPlay(0).home!, 'football', undefined, AlertKind.defaults('football'))
const publisher = new SnapshotPublisher(
  {
    sections: () => snapshotSections(environment),
    onChange: (listener) => environment.onChange(listener),
    send: () => {},
  },
  {
    now: clock.now,
    // The publisher counts in milliseconds and the clock in seconds: 1500 becomes 1.5.
    setTimer: (run, delay) => schedule(delay / 1000, run),
    // The handle is the function that `schedule` returned, and calling it cancels the timer.
    clearTimer: (cancel) => (cancel as () => void)(),
    immediate: setImmediate,
  },
)
service.live = [inPlay(0)]
await program.start()
await program.pass(60)

fired.clear()
const before = process.cpuUsage()
for (let minute = 1; minute <= 60; minute++) {
  service.live = [inPlay(minute)]
  await program.pass(60)
}
/**
 * Given the earlier reading, `cpuUsage` returns the difference, in microseconds.
 */
const { user, system } = process.cpuUsage(before)
publisher.stop()
environment.stop()
rmSync(folder, { recursive: true })

const seconds = (user + system) / 1e6
console.log('\nAn hour of one live match, without windows')
// The share is of the played hour, not of the time the run took: 1.8 s of 3600 is 0.050 %.
console.log(`  ${seconds.toFixed(2)} s of the processor: ${((seconds / hour) * 100).toFixed(3)} %`)
for (const [name, times] of [...fired].sort(([, a], [, b]) => b - a)) {
  console.log(`  ${String(times).padStart(5)} × ${name}`)
}

/** The first function of the stack that isn't about timers in general. */
function whoSets(): string {
  // The word boundary makes these match whole names: `Lifetime.add` is skipped, `Lifetimes.add`
  // isn't.
  const general =
    /^(Lifetime|SingleTimer|DeadlineTimer|TaskSleeper|Object|new Promise|wait|schedule|whoSets|sleep)\b/
  // Frames without a function name have no parenthesis after a name and are passed over; `async`
  // is cut off.
  const calls = new Error()
    .stack!.split('\n')
    .flatMap((line) => /at (?:async )?(.+?) \(/.exec(line)?.[1] ?? [])
  return calls.find((call) => !general.test(call)) ?? 'unknown'
}
