/*
 * Drives a whole sync stage against a scripted service and checks what is told when news comes
 * late, out of order or not at all. A test sets what the service holds, moves the clock with
 * tickAfter, and then compares the requests made, the titles told and the matches known. The lists
 * of requests and titles are emptied just before the part that counts, so the order of these calls
 * matters. Small steps between ticks stand for a program that is awake, and one jump of hours for
 * a computer that slept.
 */
import { describe, expect, it } from 'vitest'
import { incident } from '../../../testing/MatchStory'
import { kickOff, match, side } from '../../../testing/match'
import { SyncStage } from '../../../testing/SyncStage'
import { secondsBetween } from '../../base/instants'
import { FollowedCompetition } from '../../follows/FollowedCompetition'
import { FollowedEvent } from '../../follows/FollowedEvent'
import { FollowedTeam } from '../../follows/FollowedTeam'
import type { Event } from '../../model/Event'
import { DAY, MINUTE, SECOND } from '../../time/iso'

const league = FollowedCompetition.make({
  id: 'fb:lg:1',
  name: 'First League',
  sport: 'football',
  level: 'everyMoment',
})
/**
 * This follower chose three kinds of alert, where the league's follower has a level instead. The
 * kinds include the kick-off and the goal that the test of the restart expects.
 */
const team = FollowedTeam.make({
  id: 'fb:tm:1',
  name: 'Northgate',
  sport: 'football',
  alertKinds: new Set(['kickoff', 'goal', 'fullTime']),
})
/**
 * Matches made without an id of their own share one, fb:m:1 in football, so this, a finished match
 * and a postponed one are states of the same match. Tests that need another match pass an id.
 */
const playing = (home: number, away: number) => match('football', 'live', { score: { home, away } })

/** The league's follower, with a match that is in play. */
async function leagueStage(known: Event = match()) {
  const stage = new SyncStage({ competitions: [league] })
  // The key has to be the id of the followed league, as the league's page is how the stage first
  // hears of the match. The tick below takes it in, so that whatever a test does next is a change
  // to a known match.
  stage.service.competitions['fb:lg:1'] = { upcoming: [known] }
  await stage.tickAfter()
  return stage
}

it('learns that a match was called off while it was played, though no live answer says so', async () => {
  const stage = await leagueStage()
  const { service, state } = stage
  service.live = [playing(0, 1)]
  await stage.tickAfter(10)
  service.live = []
  service.matches = [match('football', 'postponed')]
  service.takeAsked()
  for (let tick = 0; tick < 12; tick++) await stage.tickAfter(10)
  // Once the copy says postponed, the match is no longer in play and readPlayed passes it over.
  // That is why twelve ticks, two minutes in all, make a single request.
  expect(state.knownEvents['fb:m:1']?.status.phase).toBe('postponed')
  expect(service.takeAsked('event/')).toEqual(['event/fb:m:1'])
})

it.each([
  ['score', playing(0, 0)],
  ['kick-off', match()],
])(
  'asks about a match that left the live list only while it may be played, and its copy takes back no %s',
  async (_, copy) => {
    const stage = await leagueStage()
    const { service, state } = stage
    service.live = [playing(0, 1)]
    await stage.tickAfter(10)
    stage.takeTold()
    service.live = []
    service.matches = [copy]
    service.takeAsked()
    for (let minutes = 0; minutes < 10; minutes += 5) await stage.tickAfter(300)
    // Two ticks of five minutes make two requests, since a copy that is still live, or scheduled
    // as before the start, settles nothing. The known 0–1 has to survive both copies: one has no
    // goal, the other not even a kick-off.
    expect([service.takeAsked('event/').length, stage.takeTold()]).toEqual([2, []])
    expect(state.knownEvents['fb:m:1']?.score).toEqual({ home: 0, away: 1 })
    // These 94 ticks and the two before them make eight hours. The match is still not known to
    // have ended, but readPlayed asks only while LiveQuery.isWindowOpen holds, so the tick that
    // follows must make no request for it.
    for (let minutes = 10; minutes < 8 * 60; minutes += 5) await stage.tickAfter(300)
    service.takeAsked()
    await stage.tickAfter(300)
    expect(service.takeAsked('event/')).toEqual([])
  },
)

it('believes at the second reading that a start was taken back', async () => {
  const stage = await leagueStage()
  const { service, state } = stage
  service.live = [playing(0, 0)]
  await stage.tickAfter(10)
  const delayed = match('football', 'scheduled', { status: { detail: 'Delayed' } })
  service.live = []
  service.matches = [delayed]
  const phases: (string | undefined)[] = []
  for (let half = 0; half < 3; half++) {
    await stage.tickAfter(30)
    phases.push(state.knownEvents['fb:m:1']?.status.phase)
  }
  // The copy says scheduled from the first tick on, yet the match stays live at 30 and at 60
  // seconds and turns only at 90. A single stale copy can't undo a start this way.
  expect(phases).toEqual(['live', 'live', 'scheduled'])
  service.live = [playing(0, 0)]
  await stage.tickAfter(12 * 60)
  service.live = [playing(1, 0)]
  await stage.tickAfter(10)
  // Nothing was taken from the told titles before, so they cover the whole test. One kick-off
  // among them means that the second start, after the delay, was not told again.
  expect(stage.takeTold()).toEqual([
    '⚽ Kick-off — Northgate vs Southport',
    '⚽ GOAL — Northgate 1–0 Southport',
  ])
})

describe('after the end', () => {
  it('asks on for ten minutes, so that a corrected result is not missed', async () => {
    const stage = await leagueStage()
    const { service, state } = stage
    service.live = [playing(2, 1)]
    await stage.tickAfter(10)
    service.live = [match('football', 'finished', { score: { home: 2, away: 1 } })]
    await stage.tickAfter(10)
    service.live = [match('football', 'finished', { score: { home: 2, away: 2 } })]
    service.takeAsked()
    // The end was seen 600 seconds ago, and awaitedResults compares with <=, so the match is asked
    // about one last time. Ten seconds later it is 610 against a correctionWait of 600, and no
    // live request is made.
    await stage.tickAfter(600)
    expect(service.takeAsked('live')).toEqual(['live?events=fb:m:1'])
    expect(state.knownEvents['fb:m:1']?.score).toEqual({ home: 2, away: 2 })
    expect(stage.engine.currentInterval()).toBe(300)
    await stage.tickAfter(10)
    expect(service.takeAsked('live')).toEqual([])
  })

  it('shows a result that was corrected overnight, and tells nothing of it', async () => {
    const stage = await leagueStage()
    const { service, state } = stage
    for (const phase of ['live', 'finished'] as const) {
      service.live = [match('football', phase, { score: { home: 2, away: 1 } })]
      await stage.tickAfter(10)
    }
    stage.takeTold()
    service.live = []
    service.matches = [match('football', 'finished', { score: { home: 0, away: 3 } })]
    service.competitions['fb:lg:1'] = { recent: service.matches }
    // Twelve hours are far beyond correctionWait. After an absence, though, awaitedResults
    // measures up to the last live tick and not up to now, so the match still counts as awaited
    // and is asked for once.
    await stage.tickAfter(12 * 3600)
    expect([state.knownEvents['fb:m:1']?.score, stage.takeTold()]).toEqual([{ home: 0, away: 3 }, []])
  })

  describe('of a Formula 1 session', () => {
    // What a test passes comes last and wins, so the round can become a practice. Without results
    // a finished race lacks its classification, which is what makes awaitedResults wait for hours
    // instead of ten minutes.
    const session = (phase: Event['status']['phase'], more: Partial<Event> = {}) =>
      match('formula-1', phase, { stageName: 'Monaco', round: 'Race', ...more })
    const results = [{ position: 1, driver: side('fo:dr:1', 'Ada Fast') }]
    const championship = FollowedCompetition.make({
      id: 'fo:lg:1',
      name: 'Championship',
      sport: 'formula-1',
      level: 'everyMoment',
    })

    // Brings a session from planned to finished without a classification, and lets a read by id
    // say the same as the live list. What was told and asked on the way is dropped, so the tests
    // count from the flag on.
    async function stageAtTheFlag(more: Partial<Event> = {}) {
      const stage = new SyncStage({ competitions: [championship] })
      const { service } = stage
      service.competitions['fo:lg:1'] = { upcoming: [session('scheduled', more)] }
      await stage.tickAfter()
      service.live = [session('live', more)]
      await stage.tickAfter(10)
      service.live = [session('finished', more)]
      service.matches = service.live
      await stage.tickAfter(10)
      stage.takeTold()
      service.takeAsked()
      return stage
    }

    it('waits for the classification, also once the live list has dropped it', async () => {
      const stage = await stageAtTheFlag()
      const { service } = stage
      await stage.tickAfter(300)
      expect(service.takeAsked()).toEqual(['live?events=fo:m:1'])
      service.live = []
      for (let tick = 0; tick < 12; tick++) await stage.tickAfter(10)
      // Off the live list, the session is read by its id instead, and not at each tick: twelve
      // ticks of ten seconds make two requests.
      expect(service.takeAsked('event/')).toEqual(['event/fo:m:1', 'event/fo:m:1'])
      // A failed read of one awaited session is no outage. The state must not turn stale, nothing
      // is told, and the wait goes on to the next tick.
      service.failures = { 'event/': 503 }
      await stage.tickAfter(300)
      expect([stage.state.isStale, stage.takeTold()]).toEqual([false, []])

      service.failures = {}
      service.matches = [session('finished', { results })]
      await stage.tickAfter(300)
      expect(stage.takeTold()).toEqual(['🏎️ Race result — Monaco'])
      service.takeAsked()
      await stage.tickAfter(300)
      // With results the wait shrinks to correctionWait. By now 300 + 120 + 300 + 300 + 300 = 1320
      // seconds have passed since the end, more than 600, so the asking stops.
      expect(service.takeAsked('live', 'event/')).toEqual([])
    })

    it('waits no longer because the clock was set back', async () => {
      const stage = await stageAtTheFlag()
      const { service, clock } = stage
      service.live = []
      await stage.tickAfter(10)
      // The last read by id now lies almost two hours ahead of the clock. It must not hold up the
      // next one until then: the results have to be told after a single tick of ten seconds.
      clock.jumpTo(clock.now() - 2 * 3600 * SECOND)
      service.matches = [session('finished', { results })]
      await stage.tickAfter(10)
      expect(stage.takeTold()).toEqual(['🏎️ Race result — Monaco'])
    })

    it('still learns of one that came while the computer slept', async () => {
      const stage = await stageAtTheFlag()
      const { service, state } = stage
      service.live = []
      service.matches = [session('finished', { results })]
      // Twelve hours exceed even classificationWait, but the wait is measured up to the last live
      // tick before the sleep. The result is then told in the summary of the absence and not under
      // its own title.
      await stage.tickAfter(12 * 3600)
      expect(stage.takeTold()).toEqual(['While you were away'])
      expect(state.knownEvents['fo:m:1']?.results).toEqual(results)
    })

    it('gives up after six hours', async () => {
      const stage = await stageAtTheFlag()
      stage.service.live = []
      await stage.tickAfter(21_600)
      // At 21,600 seconds the wait still holds, and both the live list and the match itself are
      // asked. At 21,900 it is over, though no classification ever came.
      expect(stage.service.takeAsked('live', 'event/')).toEqual(['live?events=fo:m:1', 'event/fo:m:1'])
      await stage.tickAfter(300)
      expect(stage.service.takeAsked('live', 'event/')).toEqual([])
    })

    it('never waits for that of a practice', async () => {
      const stage = await stageAtTheFlag({ round: 'Practice 1' })
      stage.service.live = []
      for (let minutes = 0; minutes < 15; minutes += 5) await stage.tickAfter(300)
      const asked = stage.service.takeAsked('live', 'event/')
      // The ticks fall 300, 600 and 900 seconds after the end. A practice gets only
      // correctionWait, so the first two ask the live list and the third doesn't. It is never read
      // by id, although the list has dropped it.
      expect(asked).toEqual(['live?events=fo:m:1', 'live?events=fo:m:1'])
    })
  })
})

it.each([
  [
    'before its start, as a player withdraws',
    'tennis',
    -120,
    'Walkover',
    '🎾 Match — Northgate d. Southport',
  ],
  ['and never was on the live list', 'rugby', 200, undefined, '🏉 Full time — Northgate 1–0 Southport'],
] as const)('tells the result of a match that is over %s', async (_, sport, minutes, detail, told) => {
  const planned = match(sport)
  const stage = new SyncStage({}, undefined, kickOff - 180 * MINUTE)
  const { service, follows, state } = stage
  follows.followTeam(planned.home!, sport, undefined, ['final'])
  service.teams[planned.home!.id] = { next: [planned] }
  service.matches = [planned]
  await stage.tickAfter()
  // Steps of five minutes keep the program awake up to just before the result. One jump over the
  // same hours would count as an absence, and the result would come in a summary.
  for (let at = -175; at < minutes; at += 5) await stage.tickAfter(300)
  stage.takeTold()
  service.matches = [
    match(sport, 'finished', { status: { detail }, winnerSide: 'home', score: { home: 1, away: 0 } }),
  ]
  // Three more ticks give the result time to be found and would also show it being told twice.
  // Titles are cut at the first bracket before they are compared.
  for (let at = 0; at < 15; at += 5) await stage.tickAfter(300)
  expect(state.knownEvents[planned.id]?.status.phase).toBe('finished')
  expect(stage.takeTold().map((title) => title.split(' (')[0])).toEqual([told])
})

describe('a start that nobody expected any more', () => {
  it.each(['postponed', 'cancelled'] as const)('is told of a match that was %s', async (phase) => {
    const stage = await leagueStage(match('football', phase))
    const { service } = stage
    expect(service.takeAsked('live')).toEqual(['live?events=fb:m:1'])
    for (let minutes = 0; minutes < 20; minutes += 5) await stage.tickAfter(300)
    service.live = [playing(0, 0)]
    // The league's page has it in play first.
    service.competitions['fb:lg:1'] = { upcoming: service.live }
    stage.follows.followEvent(match('football', 'scheduled', { id: 'fb:m:2' }))
    await stage.tickAfter(300)
    expect(stage.takeTold()).toEqual(['⚽ Kick-off — Northgate vs Southport'])
    // No starting_soon scene comes before the kick-off, unlike for a match that was planned all
    // along, as in the test of the late listing.
    expect(stage.presented.map(({ moment }) => moment.key.kind)).toEqual(['kickoff'])
  })

  it('is found out after the whole match was played while the computer slept', async () => {
    const stage = await leagueStage(match('football', 'postponed'))
    stage.service.matches = [match('football', 'finished')]
    // A postponed match is not finished and its start has passed, so candidates still takes it in,
    // though behind those that weren't called off. Its copy has another phase and therefore
    // replaces what was known.
    await stage.tickAfter(3 * 3600)
    expect(stage.takeTold()).toEqual(['While you were away'])
    expect(stage.state.knownEvents['fb:m:1']?.status.phase).toBe('finished')
  })

  it('is told with its result though the match was over before anybody heard that it was brought forward', async () => {
    // The known start is a day ahead, and candidates wants a start that has passed, so it leaves
    // this match out. The league's list of recent matches has to bring the news.
    const stage = await leagueStage(match('football', 'scheduled', { startTime: kickOff + DAY }))
    const { service } = stage
    const incidents = [incident('goal', 12, 'Lind')]
    service.matches = [match('football', 'finished', { score: { home: 1, away: 0 }, incidents })]
    service.competitions['fb:lg:1'] = { recent: service.matches }
    for (let minutes = 0; minutes < 7 * 60; minutes += 5) await stage.tickAfter(300)
    expect(stage.takeTold()).toEqual([
      '⚽ GOAL — Northgate 1–0 Southport',
      '⚽ Full time — Northgate 1–0 Southport',
    ])
  })

  it('is told when it came late, while the program was starting anew', async () => {
    const stage = new SyncStage({ teams: [team] })
    const { service } = stage
    service.matches = [match()]
    service.teams['fb:tm:1'] = { next: service.matches }
    for (let minutes = 0; minutes < 40; minutes += 5) await stage.tickAfter(300)
    stage.restart()
    service.live = [playing(0, 0)]
    // The team's list has the match in play in the same tick as the live list, right after the
    // restart. It must not pass for something known before, or the kick-off would go untold.
    service.teams['fb:tm:1'] = { next: service.live }
    await stage.tickAfter(60)
    service.live = [playing(1, 0)]
    await stage.tickAfter(10)
    expect(stage.takeTold()).toEqual([
      '⚽ Kick-off — Northgate vs Southport',
      '⚽ GOAL — Northgate 1–0 Southport',
    ])
  })
})

it('tells every goal of a match that is listed late, in scenes, too', async () => {
  const stage = await leagueStage()
  const incidents = [incident('goal', 3, 'Lind'), incident('goal', 13, 'Berg')]
  for (let minutes = 0; minutes < 14; minutes += 7) await stage.tickAfter(7 * 60)
  stage.service.live = [
    match('football', 'live', { status: { clock: "14'" }, score: { home: 2, away: 0 }, incidents }),
  ]
  await stage.tickAfter(10)
  // Both goals are told in one tick, each with its own scorer but with the score as it stands,
  // 2–0, since no answer ever said 1–0.
  expect(stage.notifier.delivered.map(({ title, body }) => [title, body.split(' · ')[0]])).toEqual([
    ['⚽ Kick-off — Northgate vs Southport', 'First League'],
    ['⚽ GOAL — Northgate 2–0 Southport', "Lind 3'"],
    ['⚽ GOAL — Northgate 2–0 Southport', "Berg 13'"],
  ])
  const scenes = stage.presented.map(({ moment: { key, actorName = '' } }) => `${key.kind} ${actorName}`)
  expect(scenes).toEqual(['starting_soon ', 'kickoff ', 'goal Lind', 'goal Berg'])
})

it.each([
  ['played anew another day', 3 * DAY, "1'", 0],
  ['played on the next morning', 16 * 60 * MINUTE, "8'", 1],
  ['merely delayed', 60 * MINUTE, "21'", 1],
])('a match that was broken off brings nothing again when it is %s', async (_, delay, clock, home) => {
  const stage = await leagueStage()
  const { service } = stage
  service.live = [playing(0, 0)]
  await stage.tickAfter(10)
  // With home at 0 the goal is left out, with 1 it is kept. The score is 1–0 either way before the
  // break, so a match played anew starts with less than was known.
  const incidents = [incident('goal', 7, 'Lind')].slice(0, home)
  service.live = [{ ...playing(1, 0), incidents }]
  await stage.tickAfter(1200)
  service.live = []
  service.matches = [match('football', 'postponed')]
  await stage.tickAfter(60)
  const again = { startTime: kickOff + delay }
  service.matches = [match('football', 'scheduled', again)]
  service.competitions['fb:lg:1'] = { upcoming: service.matches }
  // Ticks five minutes before the new start and at the start itself, so whatever the new date
  // brings comes now and is cleared below.
  for (const minutes of [5, 0]) {
    await stage.tickAfter(secondsBetween(again.startTime - minutes * MINUTE, stage.clock.now()))
  }
  stage.takeTold()
  stage.presented.length = 0

  const score = { home, away: 0 }
  service.live = [match('football', 'live', { ...again, status: { clock }, score, incidents })]
  await stage.tickAfter(10)
  // Neither a second kick-off nor the old goal is told, and where the score fell from 1–0 to 0–0,
  // no disallowed goal either.
  expect([stage.takeTold(), stage.presented]).toEqual([[], []])

  const next = [...incidents, incident('goal', 25, 'Berg')]
  const risen = { home: home + 1, away: 0 }
  service.live = [
    match('football', 'live', { ...again, status: { clock: "25'" }, score: risen, incidents: next }),
  ]
  await stage.tickAfter(10)
  // A goal scored after the break is news again: 1–0 where the match began anew, 2–0 where it went
  // on.
  expect(stage.takeTold()).toEqual([`⚽ GOAL — Northgate ${home + 1}–0 Southport`])
})

it.each([
  ['with its days', ['15', '16', '17', '18', '19'].map((day) => `2026-10-${day}`)],
  ['without them', undefined],
])('finds a Test that somebody follows from its third day on, listed %s', async (_, playDates) => {
  const test = match('cricket', 'live', { format: 'test', startTime: kickOff - 2.5 * DAY, playDates })
  const stage = new SyncStage({ events: [FollowedEvent.from(test)] })
  const { service, state } = stage
  service.matches = [test]
  service.failures = { 'event/': 503 }
  await stage.tickAfter()
  // The first tick asks for the match by id and on the live list, though it began two and a half
  // days earlier. The read by id fails, so the next tick has to find it.
  expect(service.takeAsked('event/', 'live')).toEqual(['event/cr:m:1', 'live?events=cr:m:1'])
  service.failures = {}
  await stage.tickAfter(300)
  expect(Object.keys(state.knownEvents)).toEqual(['cr:m:1'])
})

describe('an answer older than the last one', () => {
  it('takes no goal back for as long as a cache on the way may keep it, whatever fails meanwhile', async () => {
    const stage = await leagueStage()
    const { service } = stage
    // The minute is the time the answer bears, while the clock moves on by the seconds. An answer
    // is older when its minute is smaller than that of an earlier one.
    const say = async (minute: number, home: number, seconds = 10) => {
      service.updatedAt = kickOff + minute * MINUTE
      service.live = [playing(home, 0)]
      await stage.tickAfter(seconds)
    }
    await say(1, 0)
    await say(3, 1)
    stage.takeTold()
    await say(2, 0)
    // The time of the last answer has to outlive the restart. Otherwise the answer of minute 2
    // would take the goal back, and that of minute 3 would tell it again.
    stage.restart()
    await say(2, 0)
    await say(3, 1)
    expect([stage.takeTold(), stage.state.knownEvents['fb:m:1']?.score.home]).toEqual([[], 1])

    await say(2, 0)
    expect(stage.state.isStale).toBe(false)
    // Each round takes 180 + 10 seconds, so with the ten before them the old answers go on for
    // 580. The failures between them must not make an old answer count, but by then the state is
    // stale.
    for (let outage = 0; outage < 3; outage++) {
      service.failures = { live: new Error('no route') }
      await stage.tickAfter(180)
      service.failures = {}
      await say(2, 0)
    }
    expect([stage.takeTold(), stage.state.isStale]).toEqual([[], true])
    await say(4, 0)
    expect(stage.takeTold()).toEqual(['🚫 Goal disallowed — Northgate 0–0 Southport'])

    // A service that went back for good is believed in the end.
    await say(5, 1)
    stage.takeTold()
    // The old answer is still turned down 890 seconds after the last one that counted. Ten seconds
    // later, at 900, it is believed and the goal is gone.
    await say(2, 0, 890)
    expect(stage.state.knownEvents['fb:m:1']?.score.home).toBe(1)
    await say(2, 0)
    expect(stage.state.knownEvents['fb:m:1']?.score.home).toBe(0)
  })

  it('counts when it answers another question', async () => {
    const stage = await leagueStage()
    const { service, state, follows } = stage
    service.live = [playing(1, 0)]
    await stage.tickAfter(10)
    // Following another match changes which ids the live request names. The answer to the new
    // request may bear an earlier time and still bring a goal.
    follows.followEvent(match('football', 'live', { id: 'fb:m:2' }))
    service.updatedAt = kickOff - MINUTE
    service.live = [playing(2, 0)]
    await stage.tickAfter(10)
    expect(state.liveEvents[0]?.score.home).toBe(2)
    // But it takes no goal back.
    stage.takeTold()
    follows.followEvent(match('football', 'live', { id: 'fb:m:3' }))
    service.updatedAt = kickOff - 2 * MINUTE
    service.live = [playing(1, 0)]
    await stage.tickAfter(10)
    expect([stage.takeTold(), state.liveEvents[0]?.score.home]).toEqual([[], 2])
    // Nor does it give one again that was taken back since.
    service.updatedAt = kickOff + MINUTE
    await stage.tickAfter(10)
    expect(stage.takeTold()).toEqual(['🚫 Goal disallowed — Northgate 1–0 Southport'])
    follows.followEvent(match('football', 'live', { id: 'fb:m:4' }))
    service.updatedAt = kickOff
    service.live = [playing(2, 0)]
    await stage.tickAfter(10)
    expect([stage.takeTold(), state.liveEvents[0]?.score.home]).toEqual([[], 1])
  })
})
