/*
 * Drives the recorder with a clock moved by hand, a real file in a temporary folder and a client
 * that notes each batch. The tests follow events from recording through the queue to sending, and
 * check the limits on pace, size and age. They also cover a reset during a send, a restart with an
 * earlier clock, and the measuring of reminders against the real start of a match.
 */
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { HandClock, settled } from '../../testing/HandClock'
import { match } from '../../testing/match'
import { temporaryFolder } from '../../testing/temporaryFolder'
import { ReminderLead } from '../model/ReminderLead'
import { JSONFileStore } from '../store/JSONFileStore'
import { SECOND } from '../time/iso'
import { AppFacts } from './AppFacts'
import { FeatureUse } from './FeatureUse'
import { MetricsRecorder, type SendOutcome } from './MetricsRecorder'
import { type MetricsBatch, MetricsState } from './MetricsState'
import { ReminderAccuracy } from './ReminderAccuracy'

/**
 * Months count from zero, so 9 is October.
 */
const noon = Date.UTC(2026, 9, 17, 12)
/**
 * In seconds, and equal to the recorder's send interval, so advancing by it makes a send just due.
 */
const quarter = 900

/** An installation that shares usage data, with the batches that its service got. */
function installation({ now = noon, folder = temporaryFolder(), noticeSeen = true } = {}) {
  const clock = new HandClock(now)
  const choices = { isSharing: true, noticeSeen }
  const sent: { at: number; batch: MetricsBatch }[] = []
  let ids = 0
  let answer: () => Promise<SendOutcome> = async () => 'accepted'
  // Counts up, so an id made by a reset differs from the one before it.
  const newInstallId = () => `00000000-0000-4000-8000-${String(ids++).padStart(12, '0')}`
  const recorder = new MetricsRecorder({
    file: new JSONFileStore({
      directory: folder,
      fileName: 'metrics.json',
      codec: MetricsState.codec(newInstallId),
    }),
    client: {
      // Reads the answer at each call, so answerWith also changes what a recorder already built
      // will get.
      send(batch) {
        sent.push({ at: clock.now(), batch })
        return answer()
      },
    },
    isSharing: () => choices.isSharing,
    noticeSeen: () => choices.noticeSeen,
    now: clock.now,
    appFacts: () => AppFacts.make({ os: 'win11.26100' }),
    newInstallId,
  })
  return {
    clock,
    choices,
    sent,
    recorder,
    folder,
    answerWith: (next: () => Promise<SendOutcome>) => {
      answer = next
    },
    queued: () => recorder.state.queue.map(({ name }) => name),
  }
}

it('sends a day of usage in its pace, and nothing once sharing is off', async () => {
  const { clock, choices, sent, recorder, folder, queued } = installation({ noticeSeen: false })
  recorder.recordFirstLaunch()
  recorder.start(clock.sleeper)
  // Until the notice is seen, events gather in the queue, but the flush returns before it sends.
  await clock.run(3600)
  expect(sent).toEqual([])
  expect(queued()).toEqual(['first_launch', 'app_active'])

  choices.noticeSeen = true
  // This arms the recorder and sets its last send to now, so even events that are an hour old wait
  // a full quarter more.
  recorder.sharingChanged()
  const seenAt = clock.now()
  recorder.recordAppOpened()
  recorder.recordWeekViewed()
  // Within an hour of the first view, so it adds nothing.
  recorder.recordWeekViewed()
  recorder.recordShareCreated('tennis')
  // Sending happens when the loop wakes, which can be somewhat after the quarter is up; a second
  // quarter leaves room for that.
  await clock.run(2 * quarter)
  expect(sent).toHaveLength(1)
  expect(sent[0]!.at - seenAt).toBeGreaterThanOrEqual(quarter * SECOND)
  expect(sent[0]!.batch.events.map(({ name }) => name)).toEqual([
    'first_launch',
    'app_active',
    'app_opened',
    'week_viewed',
    'share_created',
  ])

  // A quiet day costs no request until the next one begins.
  recorder.recordFirstLaunch()
  recorder.recordAppOpened()
  // It is 13:30 UTC by now, so eleven hours lead to 00:30 of the next day. The loop then records
  // app_active anew, while app_opened would need another call.
  await clock.run(11 * 3600)
  expect(sent[1]?.batch.events.map(({ name }) => name)).toEqual(['app_active'])
  expect(sent).toHaveLength(2)

  recorder.recordFeature(FeatureUse.alarmArmed)
  choices.isSharing = false
  // Turning sharing off empties the queue, so the alarm recorded just before is deleted unsent.
  // The one recorded after it is never kept.
  recorder.sharingChanged()
  recorder.recordFeature(FeatureUse.alarmArmed)
  await clock.run(24 * 3600)
  expect(sent).toHaveLength(2)
  expect(JSON.parse(readFileSync(join(folder, 'metrics.json'), 'utf8')).queue).toEqual([])
  recorder.stop()
  // Stopping aborts the loop's sleep, so no timer stays behind.
  expect(clock.due).toEqual([])
})

it('sends a hundred at a time, keeps what the service could not take and drops what it refuses', async () => {
  const { clock, sent, recorder, answerWith } = installation()
  // The queue holds 500, so of 520 events the oldest 20 must go. Those are the rugby ones, which
  // makes the cut visible.
  const fired = Array.from({ length: 520 }, (_, i) => ({
    eventId: i < 20 ? 'ru:m:1' : 'at:m:1',
    lead: ReminderLead.atStart,
    fireDate: noon,
    bundled: false,
  }))
  recorder.recordFired(fired)
  expect(recorder.state.queue).toHaveLength(500)
  expect(recorder.state.queue.some(({ props }) => props.sport === 'rugby')).toBe(false)

  const left: number[] = []
  for (const outcome of ['accepted', 'retryLater', 'rejected'] as const) {
    answerWith(async () => outcome)
    clock.advance(quarter)
    await recorder.flushIfDue()
    // The second flush falls within the interval and sends nothing. That holds after retryLater
    // too, because the time of the send is noted before the answer comes.
    await recorder.flushIfDue()
    left.push(recorder.state.queue.length)
  }
  // Accepted takes 100 off the 500, retryLater leaves the 400, and rejected takes off another 100.
  expect(left).toEqual([400, 400, 300])
  expect(sent.map(({ batch }) => batch.events.length)).toEqual([100, 100, 100])

  // The events are dated noon, so all are now older than seven days. They are dropped before the
  // batch is built, and no request follows.
  clock.advance(7 * 86_400 + 1)
  await recorder.flushIfDue()
  expect(recorder.state.queue).toEqual([])
  expect(sent).toHaveLength(3)
})

it('takes nothing off the queue of a new id when the answer to the old one comes late', async () => {
  const { clock, sent, recorder, answerWith, queued } = installation()
  recorder.recordFirstLaunch()
  recorder.recordAppActive()
  clock.advance(quarter)
  let accept = (_: SendOutcome) => {}
  answerWith(() => new Promise((resolve) => (accept = resolve)))
  // Not awaited: the flush runs on its own up to the client's answer, so the batch is out and
  // accept is set before the reset below.
  const sending = recorder.flushIfDue()
  const before = recorder.state.installId
  recorder.reset()
  recorder.recordFirstLaunch()
  recorder.recordAppActive()
  accept('accepted')
  await sending
  expect(sent).toHaveLength(1)
  expect(recorder.state.installId).not.toBe(before)
  // The reset clears the day marks but not the once-only flags, so app_active counts again and
  // first_launch doesn't. The late answer leaves the new queue alone because its batch carries the
  // old id.
  expect(queued()).toEqual(['app_active'])
  // The reset also set the last send to now, so the new queue waits for its own interval.
  await recorder.flushIfDue()
  expect(sent).toHaveLength(1)
})

it('goes on where it stopped, even when the clock was set back', async () => {
  const first = installation()
  first.recorder.recordWeekViewed()
  // Opens the same file with a clock two hours behind, so the stored instants lie in the future.
  const second = installation({ now: noon - 7200 * SECOND, folder: first.folder })
  expect(second.recorder.state).toEqual(first.recorder.state)
  // Adds no event but pulls the stored instant back to now. Otherwise views would be held back
  // until an hour after the old noon.
  second.recorder.recordWeekViewed()
  await second.recorder.flushIfDue()
  expect(second.queued()).toEqual(['week_viewed'])
  expect(second.recorder.state.lastWeekViewedAt).toBe(second.clock.now())
  second.clock.advance(3600)
  second.recorder.recordWeekViewed()
  await second.recorder.flushIfDue()
  // The flush above pulled the last send back as well, so an hour later both events are due.
  expect(second.sent[0]?.batch.events).toHaveLength(2)
  await settled()
})

it('measures how exact a reminder was by the first sight of the match in play', () => {
  const start = Date.UTC(2026, 9, 17, 19, 50)
  const scheduled = match('football', 'scheduled', { startTime: start })
  // Builds a sighting from a scheduled copy and a live one, seen at the given instant, with the
  // previous tick the given number of seconds earlier.
  const seen = (at: number, secondsSinceTick: number, periodLabel = '1H') =>
    ReminderAccuracy.footballObservations(
      { [scheduled.id]: scheduled },
      [match('football', 'live', { startTime: start, status: { periodLabel } })],
      at,
      at - secondsSinceTick * SECOND,
    )
  const reminder = (eventId: string) => ({
    eventId,
    lead: ReminderLead.fifteenMinutes,
    fireDate: start - quarter * SECOND,
    bundled: false,
    startTime: start,
  })
  const measure = (sightings: ReturnType<typeof seen>) => {
    const { recorder } = installation({ now: start })
    recorder.recordFired([reminder(scheduled.id)])
    recorder.resolveStarts(sightings, { [scheduled.id]: scheduled })
    const accuracy = recorder.state.queue.find(({ name }) => name === 'reminder_accuracy')
    // With no accuracy event, it tells a reminder that still waits from one given up without a
    // measurement.
    return accuracy?.props.deltaSeconds ?? (recorder.state.awaitingStart.length > 0 ? 'waits' : 'dropped')
  }
  // The delta is the announced start minus the first sight in play: ten minutes late gives -600,
  // and 30.5 seconds early rounds to 31.
  expect(measure(seen(start + 600 * SECOND, 10))).toBe(-600)
  expect(measure(seen(start, 90))).toBe(0)
  expect(measure(seen(start - 30.5 * SECOND, 10))).toBe(31)
  expect(measure({})).toBe('waits')
  // A gap of 300 seconds between ticks leaves the start too vague to measure, and a first sight in
  // the second half says nothing about it.
  expect(measure(seen(start + 300 * SECOND, 300))).toBe('dropped')
  expect(measure(seen(start + 10 * SECOND, 10, '2H'))).toBe('dropped')

  const { clock, recorder } = installation({ now: start })
  const waiting = () => recorder.state.awaitingStart.map(({ eventId }) => eventId)
  recorder.recordFired(['nb:m:1', 'es:m:1', 'es:m:2', 'es:m:3', 'zz:m:1'].map(reminder))
  const moved = match('esports', 'scheduled', { id: 'es:m:2', startTime: start + 60 * SECOND })
  const live = match('esports', 'live', { id: 'es:m:1', startTime: start })
  recorder.resolveStarts({}, { 'es:m:1': live, 'es:m:2': moved })
  // es:m:1 is live but has no beganAt yet, and es:m:3 is not among the known matches, so both
  // wait. es:m:2 is given up because its start moved by a minute.
  expect(waiting()).toEqual(['es:m:1', 'es:m:3'])
  recorder.resolveStarts({}, { 'es:m:1': { ...live, beganAt: start + 120 * SECOND } })
  // It began 120 seconds after the announced start, hence -120.
  expect(recorder.state.queue.at(-1)?.props).toEqual({
    deltaSeconds: -120,
    lead: 15,
    sport: 'esports',
    bundled: false,
  })
  // Just over six hours later, es:m:3 is given up although its match was never seen.
  clock.advance(21_601)
  recorder.resolveStarts({}, {})
  expect(waiting()).toEqual([])
})
