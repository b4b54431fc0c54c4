/*
 * Runs whole ticks against a fake service and a clock that the tests move, and checks which
 * matches are read one by one when the live list lacks them, how soon they are read again, and
 * what is then stored or told. The league tests begin with a tick before kick-off, so that
 * scheduled copies are known before the service changes its answers or fails. The length of each
 * step matters: hours count as an absence, while steps of seconds or minutes show whether a pause
 * between readings is over. Requests by id are counted, since reading too often is as wrong here
 * as missing a result.
 */
import { describe, expect, it } from 'vitest'
import { incident } from '../../../testing/MatchStory'
import { kickOff, match } from '../../../testing/match'
import { SyncStage } from '../../../testing/SyncStage'
import { FollowedCompetition } from '../../follows/FollowedCompetition'
import type { Event, Phase } from '../../model/Event'
import { ShieldState } from '../../settings/ShieldState'
import { ShieldPolicy } from '../../shield/ShieldPolicy'
import { SnapshotState } from '../../snapshot/SnapshotState'
import { DAY, HOUR, MINUTE } from '../../time/iso'

const league = FollowedCompetition.make({
  id: 'fb:lg:1',
  name: 'First League',
  sport: 'football',
  level: 'everyMoment',
})

/** Matches of the league, the first with the id "fb:m:101". */
const matches = (count: number, phase: Phase, more: Partial<Event> = {}) =>
  Array.from({ length: count }, (_, index) =>
    match('football', phase, { id: `fb:m:${101 + index}`, ...more }),
  )

/** The league's follower, whose matches begin after the first tick. */
async function leagueStage(count: number) {
  // Five minutes before the start, the first tick stores scheduled copies. Without them a later
  // tick would have no match to find missing.
  const stage = new SyncStage({ competitions: [league] }, undefined, kickOff - 5 * MINUTE)
  stage.service.competitions['fb:lg:1'] = { upcoming: matches(count, 'scheduled') }
  await stage.tickAfter()
  return stage
}

/** How many matches each of the ticks asks about by their ids. */
async function askedIn(stage: SyncStage, ticks: number, seconds: number): Promise<number[]> {
  const counts: number[] = []
  for (let tick = 0; tick < ticks; tick++) {
    // Empties the record first, so that only what this tick asks for is counted.
    stage.service.takeAsked()
    await stage.tickAfter(seconds)
    counts.push(stage.service.takeAsked('event/').length)
  }
  return counts
}

it('ends a sport’s turn after three failures, and lets what failed rest for 15 minutes', async () => {
  const stage = await leagueStage(5)
  // Their day lists them, so nobody else reads them one by one.
  stage.service.matches = matches(5, 'scheduled')
  stage.service.failures = { 'event/': 503 }
  // For 15 minutes, the first failure ends the tick.
  expect(await askedIn(stage, 1, 3 * 3600)).toEqual([1])
  // The hold-up has now lasted 900 seconds, so failures no longer end the tick but are kept as
  // readings. The third one uses up the sport's allowance for the minute, and two matches stay
  // unread.
  expect(await askedIn(stage, 1, 900)).toEqual([3])
  const rest = Array.from({ length: 13 }, () => 0)
  // A minute later the two that were never tried get their turn. The first three rest for 900
  // seconds and come back on the 15th tick, the other two on the 16th.
  expect(await askedIn(stage, 16, 60)).toEqual([2, ...rest, 3, 2])
})

it('tells on Monday of a match that was played on Friday evening', async () => {
  const stage = await leagueStage(1)
  stage.service.matches = matches(1, 'finished')
  await stage.tickAfter(60 * 3600)
  expect(stage.takeTold()).toEqual(['While you were away'])
})

// From minute 14 on, three matches fail in each tick. At 16, six are still untried, and the first
// answers bring the six resting ones along. At 25, all twelve rest until the first three are due
// at minute 29, and their answers make the other nine be read in the same tick.
it.each([16, 25])('sums up together what can’t be read for %i minutes after an absence', async (minutes) => {
  const stage = await leagueStage(12)
  const { service, notifier } = stage
  service.matches = matches(12, 'finished')
  service.failures = { 'event/': 503, events: 503 }
  await stage.tickAfter(5 * 3600)
  for (let minute = 0; minute < 60; minute++) {
    if (minute === minutes) service.failures = {}
    await stage.tickAfter(60)
  }
  // A part that begins with "and 10" stands for ten matches, any other part for one.
  const count = (body: string) =>
    body.split(' · ').reduce((sum, line) => sum + Number(/^and (\d+)/.exec(line)?.[1] ?? 1), 0)
  expect(notifier.delivered.map(({ title, body }) => [title, count(body)])).toEqual([
    ['While you were away', 12],
  ])
})

it('finds the end of the last of twelve matches that the list has dropped', async () => {
  const stage = await leagueStage(12)
  const { service, state } = stage
  service.live = matches(12, 'live')
  await stage.tickAfter(5 * 60)
  service.live = []
  service.matches = [...matches(11, 'live'), match('football', 'finished', { id: 'fb:m:112' })]
  // Ten is the most that is read in a minute outside an absence. After 60 seconds the two that
  // were never read go first, so the twelfth can't be crowded out by the ten that are due again.
  expect(await askedIn(stage, 12, 10)).toEqual([10, 0, 0, 0, 0, 0, 10, 0, 0, 0, 0, 0])
  expect(state.knownEvents['fb:m:112']?.status.phase).toBe('finished')
})

describe('a match in “Watch later” of which no copy is kept', () => {
  const id = 'fb:m:101'

  /** Nobody follows it. */
  function waitingStage(played: Event) {
    const stage = new SyncStage({}, undefined, kickOff)
    // With no follow and no earlier tick there is no stored copy, so the match is found by its id
    // in "Watch later" alone, with the reason "unknown".
    stage.change({ shield: ShieldState.make({ events: new Set([id]), catchUp: new Set([id]) }) })
    stage.service.matches = [played]
    return stage
  }
  const playedBefore = (days: number, phase: Phase = 'finished') =>
    matches(1, phase, { startTime: kickOff - days * DAY })[0]!

  it.each([1, 6])('is kept, and hides its table, though it was played %i days ago', async (days) => {
    const stage = waitingStage(playedBefore(days))
    const { service, state, settings } = stage
    service.failures = { 'event/': 503 }
    // A failure rests for 900 seconds, which is three ticks of 300. The first tick after these six
    // is due again, and once a copy has come the next reading waits a day.
    expect(await askedIn(stage, 6, 300)).toEqual([1, 0, 0, 1, 0, 0])
    service.failures = {}
    expect(await askedIn(stage, 6, 300)).toEqual([1, 0, 0, 0, 0, 0])
    const { shield } = settings.effective
    // No known events are passed in, so the table can only be held back because of the catch-up
    // copies.
    expect([...ShieldPolicy.standingsHeldBack(shield, {}, state.catchUpCopies)]).toEqual([league.id])
    expect(stage.takeTold()).toEqual(['Ready to catch up: Northgate v Southport'])
  })

  it('hides its table from the first tick after days away, which lets the old copy go', async () => {
    const stage = waitingStage(matches(1, 'scheduled', { startTime: kickOff + HOUR })[0]!)
    await stage.tickAfter()
    stage.service.matches = matches(1, 'finished', { startTime: kickOff + HOUR })
    // The stored copy is too old to be kept by now, so the match counts as "unknown" instead of
    // "missed" and is still read in this same tick.
    await stage.tickAfter(5 * 24 * 3600)
    const { state, settings } = stage
    const held = ShieldPolicy.standingsHeldBack(
      settings.effective.shield,
      state.knownEvents,
      state.catchUpCopies,
    )
    expect([...held]).toEqual([league.id])
  })

  it.each([
    ['was played too long ago', playedBefore(31)],
    ['was called off', playedBefore(6, 'cancelled')],
    ['is unknown to the service', { ...playedBefore(6), id: 'fb:m:102' }],
  ])('is read once a day if it %s', async (_, played) => {
    // Hours 0, 24 and 48 ask, the others don't. An answer without a usable copy has to count as an
    // answer too, or the match would be asked for again after 15 minutes.
    expect(await askedIn(waitingStage(played), 49, 3600)).toEqual(
      Array.from({ length: 49 }, (_, hour) => Number(hour % 24 === 0)),
    )
  })
})

it('takes a copy that a cut tick left behind for one reading, not for two', async () => {
  const stage = await leagueStage(2)
  const { service, engine, state } = stage
  service.live = matches(2, 'live')
  await stage.tickAfter(5 * 60)
  service.live = []
  // Older than the start, or it was taken back: only a second reading tells.
  service.matches = matches(2, 'scheduled')
  // Stops the engine while the second match is being read: the reading of the first is already
  // stored, but no live answer has been taken in since. The hook removes itself, so later ticks
  // run through.
  service.beforeAnswer = (asked) => {
    if (asked !== 'event/fb:m:102') return
    service.beforeAnswer = () => {}
    engine.stop()
  }
  const phases: (string | undefined)[] = []
  for (let tick = 0; tick < 3; tick++) {
    await stage.tickAfter(10)
    phases.push(state.knownEvents['fb:m:101']?.status.phase)
  }
  // These ticks fall within the 60 seconds for which the first match isn't read again. Its one
  // scheduled copy has no earlier one to confirm it, so the match stays live.
  expect(phases).toEqual(['live', 'live', 'live'])
  await stage.tickAfter(60)
  await stage.tickAfter(60)
  expect(state.knownEvents['fb:m:101']?.status.phase).toBe('scheduled')
})

it('asks for none of the matches that stay from the last list while an answer names other numbers', async () => {
  const stage = await leagueStage(2)
  stage.service.live = matches(2, 'live')
  await stage.tickAfter(5 * 60)
  // The answer is now foreign, so the football matches of the last list are held in place of its
  // rows, and held matches aren't taken for dropped ones.
  stage.service.generation = 2
  expect(await askedIn(stage, 3, 10)).toEqual([0, 0, 0])
})

it('lets what it read before the last answer say nothing of what a list has told since', async () => {
  const stage = await leagueStage(1)
  const { service, snapshot } = stage
  service.live = matches(1, 'live')
  await stage.tickAfter(20 * 60)
  service.live = []
  service.matches = matches(1, 'postponed', { startTime: kickOff + DAY })
  await stage.tickAfter(10)
  stage.takeTold()
  // It was played to its end after all.
  service.matches = matches(1, 'finished')
  snapshot.update((state) => SnapshotState.mergeReference(state, service.matches))
  // The postponed copy is still among the readings, but it belongs to an earlier live tick and is
  // passed over. Otherwise it could undo the end that the reference data has brought.
  for (let tick = 0; tick < 7; tick++) await stage.tickAfter(10)
  expect(stage.takeTold()).toEqual(['⚽ Full time — Northgate 0–0 Southport'])
})

it('reads what was missed also while an answer names other numbers of football', async () => {
  const stage = await leagueStage(1)
  const { service } = stage
  service.live = matches(1, 'live')
  await stage.tickAfter(5 * 60)
  stage.takeTold()
  service.live = []
  const incidents = [incident('goal', 12, 'Lind'), incident('goal', 80, 'Berg')]
  service.matches = matches(1, 'finished', { score: { home: 2, away: 0 }, incidents })
  service.generation = 2
  // The match is held from the last list, yet after three hours it counts as missed, because an
  // absence is tested before whether a match is held.
  await stage.tickAfter(3 * 3600)
  service.generation = 1
  for (let tick = 0; tick < 7; tick++) await stage.tickAfter(10)
  expect(stage.takeTold()).toEqual(['While you were away'])
})

it('counts nothing that was read before football got new numbers', async () => {
  const stage = await leagueStage(1)
  const { service, state, follows } = stage
  // It starts a minute after the match, and missed matches are read in order of their start. So
  // the match is read before the series fails and ends the tick.
  const series = match('esports', 'scheduled', { startTime: kickOff + MINUTE })
  follows.followEvent(series)
  stage.snapshot.update(({ baseline }) => {
    baseline[series.id] = series
  })
  // The series holds up the tick, after the match was read.
  service.failures = { 'event/es': 503 }
  service.matches = matches(1, 'finished')
  await stage.tickAfter(3 * 3600)
  service.generation = 2
  for (const seconds of [10, 61]) await stage.tickAfter(seconds)
  expect(follows.state.footballGeneration).toBe(2)

  const other = match('football', 'scheduled', { id: 'fb:m:101', competitionName: 'Other League' })
  follows.followEvent(other)
  stage.snapshot.update(({ baseline }) => {
    baseline[other.id] = other
  })
  service.matches = [{ ...other, status: { phase: 'finished' } }]
  service.failures = {}
  // Only about 80 seconds have passed since the old match was read, far less than the 600 for
  // which a missed one rests. Unless the reading was forgotten with the old numbers, its copy
  // would be used here for another match with the same id.
  await stage.tickAfter(10)
  expect(state.knownEvents['fb:m:101']?.competitionName).toBe('Other League')
  expect(state.knownEvents['fb:m:101']?.status.phase).toBe('finished')
})
