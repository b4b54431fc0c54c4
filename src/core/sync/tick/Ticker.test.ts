/*
 * Plays whole ticks against a staged service and checks what the person is told, what is shown and
 * what is asked. A test sets what the service will answer, moves the clock with `tickAfter` and
 * its seconds, then compares the results. The stage carries stored state from tick to tick, so the
 * first tick mostly lays down the copies that later answers are compared with. `takeTold` and
 * `takeAsked` hand over what has gathered and start afresh, so where they are called decides which
 * ticks an expectation covers. The second group leaves long gaps between ticks, so that matches
 * which ended meanwhile have to be looked up one by one.
 */
import { describe, expect, it } from 'vitest'
import { incident } from '../../../testing/MatchStory'
import { kickOff, match, side } from '../../../testing/match'
import { SyncStage } from '../../../testing/SyncStage'
import { FollowedCompetition } from '../../follows/FollowedCompetition'
import { FollowedEvent } from '../../follows/FollowedEvent'
import { FollowedPlayer } from '../../follows/FollowedPlayer'
import { FollowedTeam } from '../../follows/FollowedTeam'
import type { Event } from '../../model/Event'
import { ReminderRule } from '../../model/ReminderRule'
import type { AppSettings } from '../../settings/AppSettings'
import { ArmedAlarm } from '../../settings/ArmedAlarm'
import { ShieldState } from '../../settings/ShieldState'
import { MINUTE } from '../../time/iso'

/**
 * Names no alert kinds and relies on its level alone, unlike the team below.
 */
const league = FollowedCompetition.make({
  id: 'fb:lg:1',
  name: 'First League',
  sport: 'football',
  level: 'everyMoment',
})
/**
 * Its id is that of the home side which `match()` gives by default, so following it covers the
 * default match. A red card is not among its alert kinds, which the first test relies on.
 */
const team = FollowedTeam.make({
  id: 'fb:tm:1',
  name: 'Northgate',
  sport: 'football',
  alertKinds: new Set(['kickoff', 'goal', 'fullTime']),
  level: 'everyMoment',
})

/**
 * The last minute of a day is 24 × 60 − 1 = 1439, so these quiet hours cover whatever time the
 * stage's clock shows.
 */
const allDay = { enabled: true, startMinutes: 0, endMinutes: 1439 }

/**
 * `more` is spread last, so a test can replace the score as well as add an id, a status or
 * incidents.
 */
const playing = (home: number, away: number, more: Partial<Event> = {}) =>
  match('football', 'live', { score: { home, away }, ...more })

describe('a tick', () => {
  it('tells a goal once, by notification and by scene, and keeps to it after a restart', async () => {
    const stage = new SyncStage({ teams: [team] })
    const { service } = stage
    service.teams['fb:tm:1'] = { next: [match('football')] }
    service.live = [playing(0, 0)]
    await stage.tickAfter()
    // There is nothing to compare the first answer of all with.
    expect([stage.takeTold(), stage.presented]).toEqual([[], []])
    // A second goalless answer: the goal that follows is then a change from a score already seen
    // twice.
    await stage.tickAfter(10)

    // The card is listed too late for a scene.
    const card = incident('red', 12, 'Ode')
    // The goal shows in the score alone, as the one incident listed is the card. That card is from
    // the 12th minute while the clock stands at 60, so it comes 48 minutes late.
    service.live = [playing(1, 0, { status: { phase: 'live', clock: "60'" }, incidents: [card] })]
    await stage.tickAfter(10)
    expect(stage.takeTold()).toEqual(['⚽ GOAL — Northgate 1–0 Southport'])
    expect(stage.presented.map(({ moment, reasons }) => [moment.key.kind, [...reasons]])).toEqual([
      ['goal', ['teamFollow']],
    ])
    expect(stage.state.knownEvents['fb:m:1']?.score).toEqual({ home: 1, away: 0 })

    // Two ticks with the same 1–0 after a restart must add nothing. `presented` isn't emptied by
    // reading, so a length of 1 means that the first scene is still the sole one.
    stage.restart()
    await stage.tickAfter(10)
    await stage.tickAfter(10)
    expect([stage.takeTold(), stage.presented.length]).toEqual([[], 1])
  })

  // The flag leaves out the answer in which the first goal is named while it is still alone. Its
  // name then arrives in the same answer as the second goal, which by then carries the shared id.
  it.each([
    ['before the other falls', false],
    ['as the other falls', true],
  ])(
    'rings once for each of two goals that share an id until they are named, the first %s',
    async (_, isLate) => {
      const stage = new SyncStage({ teams: [team] })
      const { service, notifier } = stage
      service.teams['fb:tm:1'] = { next: [match('football')] }
      // Spread over an incident, this takes away its player and its own id. Both goals count as
      // minute 90, the second being 90+2, so both end up as `goal:?:90` until they are named.
      const nameless = { id: 'goal:?:90', player: undefined, playerId: undefined }
      const [lind, sato] = [
        incident('goal', 90, 'Lind'),
        incident('goal', 90, 'Sato', { side: 'away', extra: 2 }),
      ]
      // The score goes 0–0, 1–0, 1–1. With the flag unset there are five answers and the first
      // goal is named in the third; with it set there are four, and the name comes with the 1–1.
      const answers = [
        playing(0, 0),
        playing(1, 0, { incidents: [{ ...lind, ...nameless }] }),
        ...(isLate ? [] : [playing(1, 0, { incidents: [lind] })]),
        playing(1, 1, { incidents: [lind, { ...sato, ...nameless }] }),
        playing(1, 1, { incidents: [lind, sato] }),
      ]
      for (const answer of answers) {
        service.live = [answer]
        await stage.tickAfter(10)
      }
      // A missing `silent` counts as audible. Sound is what separates the news of a goal from the
      // later delivery that adds the scorer.
      const told = notifier.delivered.map(({ title, body, silent }) => [silent ?? false, title, body])
      const [first, second] = ['⚽ GOAL — Northgate 1–0 Southport', '⚽ GOAL — Northgate 1–1 Southport']
      // Exactly two may ring, in the order of the goals. A third would mean that a goal was taken
      // for a new one when its id changed from the shared one to its own.
      expect(told.filter(([isSilent]) => !isSilent).map(([, title]) => title)).toEqual([first, second])
      expect(told.filter(([isSilent]) => isSilent).map(([, , body]) => body)).toEqual([
        "Lind 90'",
        "Sato 90+2'",
      ])
    },
  )

  it('tells of a start that came late, though a list has the match in play before the live answer', async () => {
    const stage = new SyncStage({ teams: [team] })
    const { service } = stage
    service.matches = [match('football')]
    service.teams['fb:tm:1'] = { next: service.matches }
    await stage.tickAfter()
    // Eight ticks, at 5 to 40 minutes, in which the match is still listed as not started. The
    // start then shows 45 minutes after the first tick.
    for (let minutes = 5; minutes < 45; minutes += 5) await stage.tickAfter(300)
    // Clears the questions of the ticks so far, so that the check below sees those of the last
    // tick alone.
    service.takeAsked()
    service.live = [playing(0, 0)]
    service.matches = service.live
    await stage.tickAfter(300)
    // The order matters: the day's list stores the match as in play before the live answer is
    // read. The kick-off is still told because alerts compare with copies of their own and not
    // with the ones the list has just refreshed.
    expect(service.takeAsked()).toEqual([
      'events?date=2026-10-17&tz=UTC&sport=football',
      'live?teams=fb:tm:1',
    ])
    expect(stage.takeTold()).toEqual(['⚽ Kick-off — Northgate vs Southport'])
  })

  // In minutes from its start. A goal falls in the 20th and in the 60th, and it is over after two hours.
  it.each<[string, number, number, string[]]>([
    ['before its start, and again after its end', -10, 180, []],
    ['before its start, and again while it is played', -10, 40, ['GOAL', 'Full time']],
    ['while it is played, and again after its end', 30, 180, ['Kick-off', 'GOAL']],
    ['for a moment while it is played', 30, 35, ['Kick-off', 'GOAL', 'GOAL', 'Full time']],
  ])('tells no old news of a match whose team is unfollowed %s', async (_, off, on, told) => {
    const stage = new SyncStage({ teams: [team] }, undefined, kickOff - 20 * MINUTE)
    const { service, follows } = stage
    for (let minute = -20; minute < 200; minute += 5) {
      // The score steps from 0 to 1 at minute 20 and to 2 at minute 60, and stays at 2 once the
      // match is finished.
      const goals = minute < 20 ? 0 : minute < 60 ? 1 : 2
      const copy = minute < 0 ? match() : playing(goals, 0)
      if (minute >= 120) copy.status = { phase: 'finished' }
      service.teams['fb:tm:1'] = { next: [copy] }
      service.matches = [copy]
      // The finished copy stays in the live answer for minutes 120, 125 and 130, and is gone from
      // 135 on. A follower who was there all along thus sees the end in a live answer.
      service.live = minute < 0 || minute > 130 ? [] : [copy]
      // The follows change before the tick of that minute, so this tick already runs with the new
      // ones.
      if (minute === off) follows.unfollowTeam(team.id)
      if (minute === on) follows.followTeam(match().home!, 'football', undefined, team.alertKinds)
      await stage.tickAfter(300)
    }
    // Drops titles without the ball. The split then leaves the part between the ball and the dash,
    // so "⚽ GOAL — Northgate 1–0 Southport" becomes "GOAL".
    const titles = stage.takeTold().filter((title) => title.startsWith('⚽'))
    expect(titles.map((title) => title.split(/ — |⚽ /)[1])).toEqual(told)
  })

  it('tells no old news of a match whose alarm was dismissed before its team was followed', async () => {
    const stage = new SyncStage()
    const { service, snapshot, follows } = stage
    // Nobody follows the match yet, so the copy is put into the store by hand. The alarm is what
    // must keep it there during the next tick.
    snapshot.update(({ baseline }) => {
      baseline['fb:m:1'] = match()
    })
    const rung = { eventId: 'fb:m:1', leadMinutes: 0, armedAt: 0, snoozes: 0, firedAt: kickOff }
    stage.change({ armedAlarms: { 'fb:m:1': ArmedAlarm.make(rung) } })
    await stage.tickAfter()
    // Without its copy it couldn't ring again for a new start.
    expect(Object.keys(snapshot.state.baseline)).toEqual(['fb:m:1'])
    stage.change({ armedAlarms: { 'fb:m:1': ArmedAlarm.make({ ...rung, dismissedAt: kickOff }) } })
    // No list shows it in play.
    service.matches = [match()]
    for (let minute = 0; minute < 200; minute += 5) {
      if (minute === 120) service.matches = [match('football', 'finished')]
      // The team is followed 60 minutes after its match was first listed as finished. The team's
      // own page brings that match in as its last one, and neither its start nor its end may be
      // told then.
      if (minute === 180) follows.followTeam(match().home!, 'football', undefined, team.alertKinds)
      service.teams['fb:tm:1'] = { last: service.matches }
      await stage.tickAfter(300)
    }
    expect(stage.takeTold()).toEqual([])
  })

  it('shows that the service is down, goes on planning, and tells the goal of that time afterwards', async () => {
    const evening = match('football', 'scheduled', { id: 'fb:m:2', startTime: kickOff + 120 * MINUTE })
    const stage = new SyncStage({ teams: [team] })
    const { service, state, notifier } = stage
    service.teams['fb:tm:1'] = { next: [match('football')] }
    service.live = [playing(0, 0)]
    await stage.tickAfter()
    // Fails the live question alone. The lists still answer, which is how the evening match can be
    // planned for in the same tick.
    service.failures = { live: 503 }
    service.matches = [evening]
    stage.follows.followEvent(evening)
    await stage.tickAfter(300)
    // One live match is left because a failed question throws before anything new is applied, so
    // the last good answer stays on screen, marked as stale.
    expect([state.isStale, state.lastError, state.liveEvents.length]).toEqual([true, 'Server error 503', 1])
    expect([...notifier.pending.keys()]).toEqual(['rem:fb:m:2:15'])

    service.failures = {}
    service.live = [playing(0, 1)]
    // The goal is compared with the 0–0 from before the failure. That answer is 300 + 290 = 590
    // seconds old by now, and the goal is still expected as an alert of its own and not as a
    // summary of an absence.
    await stage.tickAfter(290)
    expect([state.isStale, state.lastError]).toEqual([false, undefined])
    expect(stage.takeTold()).toEqual(['⚽ GOAL — Northgate 0–1 Southport'])
  })

  it('asks one small question where there is nothing to ask about', async () => {
    const stage = new SyncStage()
    stage.service.artwork = ['badges']
    await stage.tickAfter()
    stage.service.takeAsked()
    // Other kinds of artwork than before: what carries artwork is read again.
    await stage.tickAfter(300)
    stage.service.takeAsked()
    await stage.tickAfter(300)
    // With nobody followed the live query is empty and isn't sent. The question about sports is
    // asked in its place, as long as the tick has made no other request.
    expect(stage.service.takeAsked()).toEqual(['sports'])
    expect(stage.state.artworkKinds).toEqual(['badges'])
    // Who follows somebody now isn't told that the news of them is fresh.
    expect(stage.state.updatedAt).toBeUndefined()
  })

  it('keeps apart what is asked about, shown and told', async () => {
    const player = FollowedPlayer.make({
      id: 'fb:pl:1',
      name: 'Keeper',
      sport: 'football',
      teamIds: ['fb:tm:8'],
      teamNames: ['Westhaven'],
      alertKinds: new Set(['goal']),
    })
    const stage = new SyncStage({ players: [player] })
    const { service, state, settings, snapshot } = stage
    // A match of the player's team, in which the stored status below lists the player as absent.
    // It is asked about through the team, then dropped from what is shown.
    const benched = playing(0, 0, { id: 'fb:m:8', home: side('fb:tm:8', 'Westhaven') })
    const pinned = playing(0, 0, { id: 'fb:m:9' })
    const later = playing(0, 0, { id: 'fb:m:10' })
    service.players['fb:pl:1'] = { teams: [{ id: 'fb:tm:8', name: 'Westhaven' }] }
    // One match is pinned and the other is kept for later behind the shield. Both are asked about
    // by their ids, though nobody follows them.
    settings.settings = {
      ...settings.settings,
      pinnedEventIds: ['fb:m:9'],
      shield: ShieldState.make({ events: new Set(['fb:m:10']), catchUp: new Set(['fb:m:10']) }),
    }
    snapshot.update((stored) => {
      stored.playerStatus = { 'fb:m:8': { 'fb:pl:1': 'absent' } }
    })
    service.live = [benched, pinned, later]
    await stage.tickAfter()
    // Three matches are asked about and one is shown: the player's absence drops `fb:m:8`, and the
    // shield hides `fb:m:10`, which is neither pinned nor followed.
    expect(service.takeAsked('live')).toEqual(['live?events=fb:m:9,fb:m:10&teams=fb:tm:8'])
    expect(state.liveEvents.map(({ id }) => id)).toEqual(['fb:m:9'])
    // The pinned one alone hurries the loop.
    expect(stage.engine.currentInterval()).toBe(10)
    // No tick runs in between: the interval follows from the settings at once and goes from 10 to
    // 300 seconds, though two other matches in play were in the last answer.
    stage.change({ pinnedEventIds: [] })
    expect(stage.engine.currentInterval()).toBe(300)

    // The shielded match is hidden from the live ones but still counts among those that concern
    // the person, so its end can be told.
    service.live = [pinned, { ...later, status: { phase: 'finished' } }]
    await stage.tickAfter(10)
    expect(stage.takeTold()).toEqual(['Ready to catch up: Northgate v Southport'])
    await stage.tickAfter(10)
    expect(stage.takeTold()).toEqual([])
  })

  // The shield hides a match from the live ones if it was asked about for the shield's sake alone.
  // A follow takes it out of the hidden ones again.
  it('shows a followed match among the live ones though the person watches it later', async () => {
    const stage = new SyncStage({ teams: [team] })
    stage.settings.setShield(true, 'fb:m:1')
    stage.service.live = [playing(0, 0)]
    await stage.tickAfter()
    expect(stage.state.liveEvents).toEqual(stage.service.live)
  })

  it.each<[string, Partial<AppSettings>, string[]]>([
    ['as it ends', {}, ['Ready to catch up: Northgate v Southport']],
    ['but not in quiet hours', { quietHours: allDay }, []],
    ['but not if it is muted', { mutedUntil: { 'fb:m:1': kickOff + 60 * MINUTE } }, []],
  ])('tells of a match that is ready to catch up, %s', async (_, settings, told) => {
    const stage = new SyncStage()
    const ids = new Set(['fb:m:1'])
    stage.change({ shield: ShieldState.make({ events: ids, catchUp: ids }), ...settings })
    stage.service.live = [match('football', 'finished')]
    await stage.tickAfter()
    // Lifts what held the news back. The tick after it must still tell nothing new: what was
    // silenced as the match ended isn't made up for later.
    stage.change({ quietHours: { ...allDay, enabled: false }, mutedUntil: {} })
    await stage.tickAfter(10)
    expect(stage.takeTold()).toEqual(told)
  })

  it('goes on asking about a match that is followed by itself and was interrupted overnight', async () => {
    const broken = match('tennis', 'break', { status: { detail: 'Interrupted' } })
    const stage = new SyncStage({ events: [FollowedEvent.from(broken)] })
    const { service, state } = stage
    service.live = [broken]
    await stage.tickAfter()
    service.live = [match('tennis', 'live')]
    // Twenty hours pass with the match last seen in a break. It has to stay in the live query for
    // all that time, or its resumption would not be found.
    await stage.tickAfter(20 * 3600)
    expect(state.liveEvents).toEqual(service.live)
  })

  it('runs a Shortcut at the start of a match, once', async () => {
    const runs: string[] = []
    // The platform's part is replaced by a recorder, so the test sees both the name of the
    // shortcut and the text handed to it.
    const stage = new SyncStage({ teams: [team] }, () => ({
      shortcuts: { run: ({ name, input }) => void runs.push(`${name}: ${input}`) },
    }))
    const { service } = stage
    stage.change({
      defaultReminderRule: { ...ReminderRule.standard, shortcut: { name: 'Lights', at: 'kickOff' } },
    })
    service.teams['fb:tm:1'] = { next: [match('football')] }
    await stage.tickAfter()
    service.live = [playing(0, 0)]
    await stage.tickAfter(10)
    // The match is still in play in the tick after the restart. A second entry in `runs` would
    // mean that the start had been forgotten with the restart.
    stage.restart()
    await stage.tickAfter(10)
    expect(runs).toEqual(['Lights: Northgate v Southport · First League · 15:00 · fb:m:1'])
  })

  it('takes results off the screen that the person hides afterwards, once', async () => {
    const stage = new SyncStage({ competitions: [league] })
    const { service, notifier, settings } = stage
    service.competitions['fb:lg:1'] = { upcoming: [match('football')] }
    await stage.tickAfter()
    service.live = [playing(0, 0)]
    await stage.tickAfter(10)
    service.live = [playing(1, 0)]
    await stage.tickAfter(10)
    // The kick-off and the goal. Once the match is shielded the goal has to go, as it gives away
    // the score, while the kick-off may stay.
    expect(notifier.showing.size).toBe(2)
    settings.setShield(true, 'fb:m:1')
    await stage.tickAfter(10)
    expect([...notifier.showing.values()].map(({ title }) => title)).toEqual([
      '⚽ Kick-off — Northgate vs Southport',
    ])

    settings.markWatched('fb:m:1', stage.clock.now())
    service.live = [match('football', 'finished', { score: { home: 1, away: 0 } })]
    await stage.tickAfter(10)
    // The finished match is kept as a copy to catch up on. Clearing the history must empty the
    // copies and the watched marks together.
    expect(Object.keys(stage.state.catchUpCopies)).toEqual(['fb:m:1'])
    stage.engine.clearWatchHistory()
    expect([stage.state.catchUpCopies, settings.settings.shield.watched]).toEqual([{}, {}])
  })

  it('keeps what a hidden player has played, to be caught up on', async () => {
    const ada = { id: 'ada', name: 'Ada', sport: 'football', teamIds: ['fb:tm:1'] }
    const players = [FollowedPlayer.decodeOrThrow(ada)]
    const stage = new SyncStage({ events: [FollowedEvent.from(match())], players })
    // The shield is set on the player and not on the match. The player's team links the two, so
    // the finished match is kept for catching up all the same.
    stage.settings.setShield(true, { kind: 'player', id: 'ada' })
    stage.service.matches = [match('football', 'finished')]
    await stage.tickAfter()
    expect(Object.keys(stage.state.catchUpCopies)).toEqual(['fb:m:1'])
  })
})

describe('after an absence', () => {
  it('reads what ended meanwhile and counts the scenes instead of playing them', async () => {
    const stage = new SyncStage({ teams: [team] })
    const { service } = stage
    service.teams['fb:tm:1'] = { next: [match('football')] }
    service.live = [playing(0, 0)]
    await stage.tickAfter()
    // The match is gone from the live answer and has ended in 3000 seconds, or 50 minutes. Its end
    // can be learned just by asking about it by itself.
    service.live = []
    service.matches = [match('football', 'finished', { score: { home: 2, away: 0 }, winnerSide: 'home' })]
    await stage.tickAfter(3000)
    expect(stage.takeTold()).toEqual(['⚽ Full time — Northgate 2–0 Southport', 'While you were away'])
    // Two goals fell, yet no scene plays: they go into one account of what was missed.
    expect([stage.missed.length, stage.presented]).toEqual([1, []])
    expect(stage.state.knownEvents['fb:m:1']?.status.phase).toBe('finished')
  })

  const otherTeam = FollowedTeam.make({ ...team, id: 'fb:tm:9', name: 'Westhaven' })
  it.each([
    ['a night', 12, 'a competition', { competitions: [league] }, match()],
    ['a long weekend', 72, 'a competition', { competitions: [league] }, match()],
    ['a night', 12, 'a match that was put off', { competitions: [league] }, match('football', 'postponed')],
    ['a night', 12, 'a match', { events: [FollowedEvent.from(match())] }, match()],
    [
      'a night',
      12,
      'a match beside a team',
      { events: [FollowedEvent.from(match())], teams: [otherTeam] },
      match(),
    ],
  ])('learns after %s of %i hours what came of %s', async (_, hours, _of, follows, known) => {
    // Starts an hour before kick-off, so a night of 12 hours ends 11 hours after it, and the live
    // answer holds nothing of the match at either end.
    const stage = new SyncStage(follows, undefined, kickOff - 60 * MINUTE)
    const { service, state } = stage
    service.competitions['fb:lg:1'] = { upcoming: [known] }
    service.matches = [known]
    await stage.tickAfter()
    const over = match('football', 'finished', { score: { home: 2, away: 0 }, winnerSide: 'home' })
    service.competitions['fb:lg:1'] = { recent: [over] }
    service.matches = [over]
    await stage.tickAfter(hours * 3600)
    // A match that is followed by itself sends nothing.
    const told = 'events' in follows ? [] : ['While you were away']
    expect([state.knownEvents['fb:m:1'], stage.takeTold()]).toEqual([over, told])
  })

  // A number stands for a failing status and a string for a body that can't be read. Both have to
  // count as a failure and not as an answer without matches.
  it.each([
    ['fails', 503],
    ['talks nonsense', '<html>'],
  ])('gives up no result while the whole service %s, however long', async (_, failure) => {
    const stage = new SyncStage({ competitions: [league] })
    const { service } = stage
    service.competitions['fb:lg:1'] = { upcoming: [match()] }
    await stage.tickAfter()
    service.failures = { '': failure }
    // Twelve hours in steps of five minutes are 144 failed ticks. The limit of 15 minutes doesn't
    // run meanwhile, since it starts with a failed look-up, and a failed live question ends the
    // read before any look-up.
    for (let minutes = 0; minutes < 12 * 60; minutes += 5) await stage.tickAfter(300)
    service.failures = {}
    service.matches = [match('football', 'finished')]
    await stage.tickAfter(300)
    expect(stage.takeTold()).toEqual(['While you were away'])
  })

  /** Matches of the league that nobody looked at, with the last one of a followed team. */
  async function stageAfterMany(count: number) {
    // The ids run from 100 and the starts are a minute apart, the last one a minute before
    // `kickOff`. With 30 matches that is `fb:m:129`, which alone keeps the default home side and
    // so belongs to the followed team.
    const matches = Array.from({ length: count }, (_, index) =>
      match('football', 'scheduled', {
        id: `fb:m:${100 + index}`,
        startTime: kickOff - (count - index) * MINUTE,
        ...(index < count - 1 && { home: side('fb:tm:7', 'Eastfield') }),
      }),
    )
    const stage = new SyncStage({ competitions: [league], teams: [team] })
    stage.service.competitions['fb:lg:1'] = { upcoming: matches }
    stage.service.teams['fb:tm:1'] = {}
    await stage.tickAfter()
    // The empty status replaces the one in the copy. Otherwise the spread would bring back
    // "scheduled" over the finished phase.
    stage.service.matches = matches.map((copy) => match('football', 'finished', { ...copy, status: {} }))
    stage.service.takeAsked()
    return stage
  }

  it('reads all that ended, each once, however often it is held up', async () => {
    const stage = await stageAfterMany(30)
    const { service, engine, state } = stage
    // One failure among thirty holds back the news of all of them, so that the summary comes once
    // and complete.
    service.failures = { 'event/fb:m:110': 503 }
    await stage.tickAfter(3 * 3600)
    expect([state.lastError, stage.takeTold()]).toEqual(['Server error 503', []])
    service.failures = {}
    // The person opens a window, which begins a tick anew.
    service.beforeAnswer = (asked) => {
      // Stops the engine in the middle of the look-ups. The hook removes itself first, so the next
      // tick gets past the same match.
      if (asked !== 'event/fb:m:120') return
      service.beforeAnswer = () => {}
      engine.stop()
    }
    await stage.tickAfter(10)
    expect(stage.takeTold()).toEqual([])
    await stage.tickAfter(10)
    expect(stage.takeTold()).toEqual(['While you were away'])
    const asked = service.takeAsked('event/')
    expect(asked[0]).toBe('event/fb:m:129')
    // Thirty matches take 32 questions: `fb:m:110` is asked again after its failure and `fb:m:120`
    // after the stop. The other 28 are asked once, so what was read before a hold-up has to be
    // kept.
    expect([asked.length, new Set(asked).size]).toEqual([32, 30])
    expect(Object.values(state.knownEvents).every(({ status }) => status.phase === 'finished')).toBe(true)
  })

  it('is held up for 15 minutes by one that fails', async () => {
    // The second day of a Test that began four days ago.
    const test = match('cricket', 'live', {
      startTime: kickOff - 4 * 24 * 60 * MINUTE,
      playDates: ['1', '2', '3', '4', '5'],
    })
    const stage = await stageAfterMany(3)
    const { service, state, log } = stage
    stage.follows.followEvent(test)
    stage.snapshot.update(({ baseline }) => {
      baseline[test.id] = test
    })
    // The two failures differ: a 404 for one match holds nothing up, while the 503 does. The log
    // below accordingly names the cricket match as skipped.
    service.failures = { 'event/fb:m:102': 404, 'event/cr:m:1': 503 }
    await stage.tickAfter(3 * 3600)
    expect([state.isStale, state.lastError]).toEqual([true, 'Server error 503'])
    // At 890 seconds after the first failure the wait is still on. Ten more make 900, which
    // reaches the limit, and the news goes out without the failing match.
    await stage.tickAfter(890)
    expect(stage.takeTold()).toEqual([])
    await stage.tickAfter(10)
    expect([state.isStale, stage.takeTold()]).toEqual([false, ['While you were away']])
    expect(log.slice(-2)).toEqual([
      'Away recovery still failing after 15 min; skipping the failing events',
      'Away recovery skipped cr:m:1: Server error 503',
    ])

    // It holds up no other return, and its result comes as soon as it can be read.
    const next = { id: 'fb:m:7', startTime: kickOff + 240 * MINUTE }
    stage.snapshot.update(({ baseline }) => {
      baseline[next.id] = match('football', 'scheduled', next)
    })
    service.matches = [match('football', 'finished', next)]
    await stage.tickAfter(6 * 3600)
    expect([state.isStale, stage.takeTold()]).toEqual([false, ['While you were away']])
    service.failures = {}
    service.matches = [{ ...test, status: { phase: 'finished' } }]
    await stage.tickAfter(300)
    expect(state.knownEvents[test.id]?.status.phase).toBe('finished')
  })

  it('is held up for no longer by whoever is there for five minutes at a time', async () => {
    const stage = await stageAfterMany(3)
    stage.service.failures = { 'event/fb:m:101': 503 }
    const told: string[][] = []
    // A visit is two ticks five minutes apart, then a restart. In the first visit the failure is
    // 300 seconds old, which is too short. By the second it is over three hours old, so the news
    // is let through and the third has nothing left to tell.
    for (let visit = 0; visit < 3; visit++) {
      await stage.tickAfter(3 * 3600)
      await stage.tickAfter(300)
      told.push(stage.takeTold())
      stage.restart()
    }
    expect(told).toEqual([[], ['While you were away'], []])

    // The next absence has its own fifteen minutes.
    const next = match('football', 'scheduled', { id: 'fb:m:7', startTime: stage.clock.now() })
    stage.snapshot.update(({ baseline }) => {
      baseline[next.id] = next
    })
    // Now all look-ups fail. The error must show again, which proves that the new absence waits
    // for its results and doesn't give up at once on the strength of the old failure.
    stage.service.failures = { 'event/': 503 }
    await stage.tickAfter(3 * 3600)
    expect(stage.state.lastError).toBe('Server error 503')
  })

  it('reads a page again that was cut off, and tells none of its goals as new', async () => {
    const stage = new SyncStage({ teams: [team] })
    const { service } = stage
    service.teams['fb:tm:1'] = { next: [match()] }
    service.live = [playing(0, 0)]
    await stage.tickAfter()
    service.live = []
    const incidents = [incident('goal', 12, 'Lind'), incident('goal', 30, 'Berg')]
    service.matches = [match('football', 'finished', { score: { home: 2, away: 0 }, incidents })]
    // A body that breaks off in the middle of its JSON. It has to be treated as a failed read, or
    // the match would pass for one without a result.
    service.failures = { 'event/': '{"data": {"id": "fb' }
    await stage.tickAfter(3 * 3600)
    service.failures = {}
    // The seven ticks take 70 seconds, far below the 15 minutes, so the result comes from reading
    // the page again. The goals of the 12th and 30th minutes are old by then, and the team's goal
    // alert must stay quiet.
    for (let ticks = 0; ticks < 7; ticks++) await stage.tickAfter(10)
    expect(stage.takeTold()).toEqual(['While you were away'])
  })

  it('leaves what can’t be read of one sport to later ticks, and tells the other results', async () => {
    const stage = await stageAfterMany(30)
    const { service, notifier } = stage
    const series = match('esports', 'scheduled', { startTime: kickOff - 60 * MINUTE })
    stage.follows.followTeam(series.home!, 'esports', undefined, ['seriesResult'])
    stage.snapshot.update(({ baseline }) => {
      baseline[series.id] = series
    })
    service.matches = [
      ...service.matches,
      { ...series, status: { phase: 'finished' }, score: { home: 2, away: 0 } },
    ]
    // Breaks the look-ups of football alone. The esports series can be read from the first tick on
    // but has to wait with the rest until the limit of 900 seconds is reached.
    service.failures = { 'event/fb': '{"data": {"id": "fb' }
    await stage.tickAfter(3 * 3600)
    expect(stage.takeTold()).toEqual([])
    await stage.tickAfter(900)
    // Taking the bodies with `splice(0)` also empties the list, so that the later check starts
    // from nothing.
    expect(notifier.delivered.splice(0).map(({ body }) => body)).toEqual([
      'Northgate 2–0 Southport, Final · Source: PandaScore',
    ])
    stage.restart()
    service.failures = {}
    // The football results still come as a summary of the absence, though this tick is just 60
    // seconds after the last: giving up on them put them off and didn't drop them.
    await stage.tickAfter(60)
    expect(stage.takeTold()).toEqual(['While you were away'])
    const known = Object.values(stage.state.knownEvents)
    expect(known.every(({ status }) => status.phase === 'finished')).toBe(true)
  })
})
