/*
 * Drives a stage through ticks at moments the tests choose and checks three things after them:
 * what the scripted service was asked, what the state holds and what the person was told. Answers
 * and failures are set on the service before a tick. Requests and told titles are taken out with
 * takeAsked and takeTold, which hand over what came since the last call, so a bare call before a
 * tick throws away what is of no interest. Most waits stand just before or on the border of an
 * interval, so a changed interval shows up here as a request too many or too few.
 */
import { describe, expect, it } from 'vitest'
import { kickOff, match, side } from '../../../testing/match'
import { catalogueRow } from '../../../testing/ScriptedService'
import { SyncStage } from '../../../testing/SyncStage'
import { FollowedCompetition } from '../../follows/FollowedCompetition'
import { FollowedEvent } from '../../follows/FollowedEvent'
import { FollowedMoment } from '../../follows/FollowedMoment'
import { FollowedPlayer } from '../../follows/FollowedPlayer'
import { FollowedTeam } from '../../follows/FollowedTeam'
import type { FollowsState } from '../../follows/FollowsState'
import type { Event, Phase } from '../../model/Event'
import { AliasStore } from '../../nicknames/AliasStore'
import { ArmedAlarm } from '../../settings/ArmedAlarm'
import { ShieldState } from '../../settings/ShieldState'
import { MINUTE } from '../../time/iso'

/**
 * Counts from the kick-off, and a negative count lies before it. In the titles below the kick-off
 * reads 15:00, so minutes(55) is told as 15:55 and minutes(300) as 20:00.
 */
const minutes = (count: number) => kickOff + count * MINUTE

/**
 * Has no alert kinds, so a test that counts told titles gets none on account of the team's own
 * settings.
 */
const teamOf = (id: string, sport: FollowedTeam['sport']) =>
  FollowedTeam.make({ id, name: id, sport, alertKinds: new Set() })
/**
 * What is passed in more is spread last and wins over the id and the start given before it.
 */
const fixture = (id: string, startTime: number, more: Partial<Event> = {}) =>
  match('football', 'scheduled', { id, startTime, ...more })

/**
 * Wants nothing but line-up alerts. The id and the team id have to agree with those in the
 * scripted line-ups and player pages further down, or no status comes about.
 */
const keeper = FollowedPlayer.make({
  id: 'fb:pl:1',
  name: 'Keeper',
  sport: 'football',
  teamIds: ['fb:tm:1'],
  teamNames: ['Northgate'],
  alertKinds: new Set(['playerLineup']),
  level: 'everyMoment',
})

// Covers the pages of teams, players, competitions, moments and single matches: which failures are
// tried again, in what order pages are read and how much of an answer is kept.
describe('what is followed', () => {
  const league = FollowedCompetition.make({ id: 'fb:lg:1', name: 'First League', sport: 'football' })
  const topTier = FollowedMoment.make({ kind: 'topTier', scope: 'football', name: 'Top tier' })
  // Path, follows, status and the error expected in the state. Without an error the refusal counts
  // as final: 400 and 404 are, while 429, 500 and 503 are worth another try.
  const failing: [string, Partial<FollowsState>, number, string | undefined][] = [
    ['team/nb:tm:1', { teams: [teamOf('nb:tm:1', 'basketball')] }, 404, undefined],
    ['team/fb:tm:1', { teams: [teamOf('fb:tm:1', 'football')] }, 404, undefined],
    ['team/nb:tm:1', { teams: [teamOf('nb:tm:1', 'basketball')] }, 500, 'Server error 500'],
    ['player/fb:pl:1', { players: [keeper] }, 404, undefined],
    ['competition/fb:lg:1', { competitions: [league] }, 404, undefined],
    ['moments', { moments: [topTier] }, 400, undefined],
    ['moments', { moments: [topTier] }, 429, 'Server error 429'],
    ['event/fb:m:1', { events: [FollowedEvent.from(match('football'))] }, 404, undefined],
    ['event/fb:m:1', { events: [FollowedEvent.from(match('football'))] }, 503, 'Server error 503'],
  ]

  // Each row gets a stage of its own, so no failure carries over. Ticks fall at 0, 299 and 300
  // seconds: nothing may be asked at 299, and at 300 only the rows with an expected error ask
  // again.
  it('is read again after five minutes where it is worth it, and left alone where it is not', async () => {
    for (const [path, follows, status, error] of failing) {
      const stage = new SyncStage(follows)
      const { service, state } = stage
      service.failures = { [path]: status }
      await stage.tickAfter()
      // The path stands in the compared arrays so that a failing expectation names its row.
      expect([path, state.referenceError]).toEqual([path, error])
      // The two outcomes exclude each other: a final refusal is logged as skipped and leaves no
      // error in the state, a passing one sets the error and logs no such line.
      expect(stage.log.some((line) => /^Followed .* skipped: Server error/.test(line))).toBe(!error)
      service.failures = {}
      service.takeAsked()
      await stage.tickAfter(299)
      expect(service.takeAsked(path)).toEqual([])
      await stage.tickAfter(1)
      // By now the service answers well, so a row without an error shows that the page was given
      // up and not merely postponed by the failure.
      expect([path, service.takeAsked(path).length]).toEqual([path, error ? 1 : 0])
    }
  })

  describe('on a slow or broken network', () => {
    // Twelve teams from fb:tm:10 to fb:tm:21, more than one round gets through at a second for
    // each page.
    const ids = Array.from({ length: 12 }, (_, number) => `fb:tm:${number + 10}`)
    const teams = ids.map((id) => teamOf(id, 'football'))

    /** Every answer takes a second. */
    function slowStage() {
      // Returns the stage together with pass, which lets time run second by second. One large step
      // would not do, as each request is only sent once the answer before it has come.
      const stage = new SyncStage({ teams })
      const { service, clock } = stage
      // The thirteenth team is known to the service from the start, though it is followed only in
      // the middle of the test.
      service.teams = Object.fromEntries([...ids, 'fb:tm:1'].map((id) => [id, {}]))
      // The wait is on the stage's own clock, so an answer arrives only when pass moves that clock
      // on.
      service.beforeAnswer = () => clock.sleeper.sleep(1, 0)
      // Settles before every step, so that whatever can run at this second has run and sent its
      // request. The last settle catches requests that the final step made possible: pass(6) sees
      // the seconds 0 to 6, seven requests.
      const pass = async (seconds: number) => {
        for (let second = 0; second < seconds; second++) {
          await stage.settle()
          clock.advance(1)
        }
        await stage.settle()
        // The query is cut off, so that the live request compares as plain live, whatever teams it
        // names.
        return service.takeAsked('team/', 'live').map((asked) => asked.replace(/\?.*/, ''))
      }
      return { ...stage, pass }
    }
    // Turns positions in ids into paths: pages(0) is team/fb:tm:10.
    const pages = (...numbers: number[]) => numbers.map((number) => `team/${ids[number]}`)

    it('is read for five seconds before what is live is asked, and then from where that stopped', async () => {
      const { engine, follows, pass } = slowStage()
      engine.start()
      // Five pages fill the seconds 0 to 4, live follows at second 5 and the sixth page at second
      // 6, where it is still without an answer.
      expect(await pass(6)).toEqual([...pages(0, 1, 2, 3, 4), 'live', ...pages(5)])
      // The connection goes while page 5 is under way. That page has not been read, so it comes
      // first again afterwards instead of being passed over.
      engine.handleOnlineChange(false)
      await pass(60)
      engine.handleOnlineChange(true)
      // Two seconds make three requests, at 0, 1 and 2. Page 7 is the one left open, which is why
      // the next round names it once more.
      expect(await pass(2)).toEqual(pages(5, 6, 7))
      // Whoever has just followed a team looks at it.
      follows.followTeam(side('fb:tm:1', 'Northgate'), 'football', undefined, [])
      engine.refreshNow()
      // The new team takes the first of the five seconds, so only four old pages fit in before
      // live. Page 11, the last, comes after it.
      expect(await pass(7)).toEqual(['team/fb:tm:1', ...pages(7, 8, 9, 10), 'live', ...pages(11)])
      // All thirteen pages are in, and for the next 280 seconds neither a team nor the live list
      // is due.
      expect(await pass(280)).toEqual([])
      engine.stop()
    })

    // Guards two things at once: a service in trouble is not flooded with all twelve pages, and a
    // long failure does not lengthen the wait once it is over.
    it('leaves a service alone that refuses twice, and is read at once when that is well again', async () => {
      const stage = new SyncStage({ teams })
      const { service } = stage
      service.failures = { '': 503 }
      await stage.tickAfter()
      // Two refusals end the reading of teams for this tick. The live list is still asked, and for
      // all twelve teams, including those whose pages were not reached.
      expect(service.takeAsked()).toEqual([...pages(0, 1), `live?teams=${ids.join(',')}`])
      // Twelve more failures, an hour apart. A wait that grew with each of them would make the two
      // short ticks below come too early.
      for (let hour = 0; hour < 12; hour++) await stage.tickAfter(3600)
      service.failures = {}
      service.teams = Object.fromEntries(ids.map((id) => [id, {}]))
      await stage.tickAfter(10)
      await stage.tickAfter(10)
      // Twenty seconds have to be enough for all twelve pages, also for the ten that were not
      // asked in the first tick.
      expect(Object.keys(stage.state.teamDetails)).toHaveLength(ids.length)
    })
  })

  // A page that fails must not pull the good ones along: each page keeps its own time for the next
  // read.
  it('is not read again for one page that always fails, which itself is tried every five minutes', async () => {
    const stage = new SyncStage({ teams: [teamOf('fb:tm:1', 'football'), teamOf('fb:tm:2', 'football')] })
    const { service } = stage
    service.teams = { 'fb:tm:1': {} }
    service.failures = { 'team/fb:tm:2': 500 }
    // Ticks at 300, 600 and so on up to 43,200 seconds, 144 in all. The count here is a local
    // variable and hides the helper of the same name.
    for (let minutes = 0; minutes < 12 * 60; minutes += 5) await stage.tickAfter(300)
    // The failing page is asked at every one of the 144 ticks. The good one is read at 300 and,
    // six hours later, at 21,900 seconds; its third read would fall at 43,500, after the end.
    const asked = service.takeAsked('team/')
    expect(['fb:tm:1', 'fb:tm:2'].map((id) => asked.filter((path) => path.endsWith(id)).length)).toEqual([
      2, 144,
    ])
  })

  // Refusals are counted by sport. Football's clubs refuse throughout, and what is compared is
  // everything else that still gets through.
  it('is not held up by another sport that refuses, nor is what belongs to no sport', async () => {
    const clubs = Array.from({ length: 12 }, (_, number) => teamOf(`fb:tm:${number}`, 'football'))
    /** What the last of some ticks asks a service that refuses every club of football. */
    async function askedOf(follows: Partial<FollowsState>, ticks: number) {
      // A new stage for each call, so that refusals counted in one case do not shorten the other.
      const stage = new SyncStage(follows)
      const { service, snapshot } = stage
      service.matches = [match('football'), match('basketball')]
      // Refuses the pages of football clubs alone; basketball and the live list go on answering.
      service.failures = { 'team/fb': 503 }
      // Both matches are put into the baseline, so that there is one known match of each sport for
      // which something could be asked.
      snapshot.update(({ baseline }) => {
        for (const event of service.matches) baseline[event.id] = event
      })
      for (let tick = 0; tick < ticks; tick++) {
        // Emptied before each tick, so the result holds the requests of the last tick only.
        service.takeAsked()
        await stage.tickAfter(10)
      }
      // Leaves out the live list and the catalogue requests, which are not what the two cases are
      // about.
      return service.takeAsked().filter((path) => !/^(live|sports|competitions|packs)/.test(path))
    }
    const many = {
      teams: [...clubs, teamOf('nb:tm:1', 'basketball')],
      moments: (['derbies', 'grandFinals'] as const).map((kind) =>
        FollowedMoment.make({ kind, scope: 'fb:tm:1', name: kind }),
      ),
      events: [match('football'), match('basketball')].map(FollowedEvent.from),
    }
    // Football stops after two clubs, and with it its other ten clubs, the derbies, its match and
    // its day list. Basketball is read in full, and so are the grand finals, although their scope
    // is a football team.
    expect(await askedOf(many, 1)).toEqual([
      ...['team/fb:tm:0', 'team/fb:tm:1', 'team/nb:tm:1', 'moments?kind=grandFinals&scope=fb:tm:1'],
      ...['event/nb:m:1', 'rewards', 'events?date=2026-10-17&tz=UTC&sport=basketball'],
      'events?events=nb:m:1',
    ])
    // Where no other sport answers, the live list shows that the service is well.
    expect(await askedOf({ teams: clubs }, 2)).toEqual(['team/fb:tm:2', 'team/fb:tm:3', 'rewards'])
  })

  // The follow disappears between two ticks and returns in the middle of the second, while a team
  // page is being read. Work planned from the follows as they were at the start of the tick would
  // miss it.
  it('is read again if it was unfollowed for a moment while others were read', async () => {
    const derbies = FollowedMoment.make({ kind: 'derbies', scope: 'fb:tm:1', name: 'Derbies' })
    const stage = new SyncStage({ moments: [derbies] })
    const { service, follows, state } = stage
    service.teams['fb:tm:2'] = {}
    service.moments['derbies:fb:tm:1'] = [match('football')]
    await stage.tickAfter()
    follows.unfollowMoment('derbies:fb:tm:1')
    // Needed for the timing: without a new team there would be no team page to read, and so no
    // moment at which to follow the derbies again.
    follows.followTeam(side('fb:tm:2', 'Southport'), 'football', undefined, [])
    // Runs before the answer is given, so the follow is back while the tick still waits for the
    // team.
    service.beforeAnswer = (asked) => {
      if (asked.startsWith('team')) follows.followMoment(derbies)
    }
    await stage.tickAfter(10)
    expect(state.momentEvents['derbies:fb:tm:1']).toEqual([match('football')])
    // The follow that was put back is the one made at the top, without any match ids, so this id
    // can only come from what was read.
    expect(follows.moments[0]?.eventIds).toEqual(['fb:m:1'])
  })

  // The slash would split the address into one more part. Such an id can never succeed, so it must
  // neither be retried as an error nor stop the rest.
  it('is skipped for good where no address can hold its id', async () => {
    // One odd id for each kind of follow. The id doubles as the name, which the log lines below do
    // not depend on.
    const odd = (id: string) => ({ id, name: id, sport: 'football' }) as const
    const stage = new SyncStage({
      teams: [FollowedTeam.make({ ...odd('fb:tm:1/2'), alertKinds: new Set() })],
      competitions: [FollowedCompetition.make(odd('fb:lg:1/2'))],
      players: [{ ...keeper, id: 'fb:pl:1/2' }],
      events: [FollowedEvent.from(fixture('fb:m:1/2', minutes(-10)))],
    })
    const { state, log, snapshot } = stage
    // The match is also put into the baseline, begun and not ended, so that the recovery after the
    // absence has it to look for.
    snapshot.update(({ baseline }) => {
      baseline['fb:m:1/2'] = fixture('fb:m:1/2', minutes(-10))
    })
    await stage.tickAfter()
    // No error may stay in the state, since trying again could not help. The log is the only
    // trace, one line for each of the four follows.
    expect(state.referenceError).toBeUndefined()
    expect(log.filter((line) => line.startsWith('Followed'))).toEqual(
      ['team fb:tm:1/2', 'competition fb:lg:1/2', 'player fb:pl:1/2', 'match fb:m:1/2'].map(
        (what) => `Followed ${what} skipped: Invalid server response`,
      ),
    )
    // After an absence it would hold back every alert.
    await stage.tickAfter(700)
    // The recovery gives this match up and ends all the same: a state that stayed stale would mean
    // it still waits for an answer that cannot come.
    expect([state.isStale, log.at(-1)]).toEqual([
      false,
      'Away recovery skipped fb:m:1/2: Invalid server response',
    ])
  })

  // Unfollowing removes the page from the state, and following reads the new one at the next tick,
  // ten seconds later, without waiting for the interval of the old one.
  it('goes with the follow, and comes with a new one at once', async () => {
    const stage = new SyncStage({ teams: [teamOf('fb:tm:1', 'football')] })
    const { service, state, follows } = stage
    service.teams = { 'fb:tm:1': {}, 'fb:tm:2': { next: [match('football')] } }
    await stage.tickAfter()
    follows.unfollowTeam('fb:tm:1')
    follows.followTeam(side('fb:tm:2', 'Southport'), 'football', undefined, [])
    await stage.tickAfter(10)
    expect(Object.keys(state.teamDetails)).toEqual(['fb:tm:2'])
    // The match came inside the page of the team and was not asked for by itself; pages feed the
    // known matches too.
    expect(Object.keys(state.knownEvents)).toEqual(['fb:m:1'])

    // Read again with nothing new in it, it has no window drawn anew.
    const { teamDetails } = state
    service.takeAsked()
    // Six hours, after which a page counts as old. The request proves that it was read, so the
    // unchanged object below is not simply the result of no read.
    await stage.tickAfter(21_600)
    expect(service.takeAsked('team/')).toEqual(['team/fb:tm:2'])
    // Compares identity and not content: an equal copy would fail here, since a new object is what
    // listeners would take for a change.
    expect(state.teamDetails).toBe(teamDetails)
  })

  // The same match is held twice, cut down in the pages and whole among the known ones. Only a
  // finished match is cut; a live one stays as it came.
  it('is held of a match that is over only so far as lists draw it', async () => {
    // Fills every part that can be cut, so that each missing part is noticed.
    const of = (phase: Phase, id: string) =>
      match('football', phase, {
        id,
        incidents: (['goal', 'red', 'sub'] as const).map((type) => ({
          id: type,
          type,
          minute: 9,
          side: 'home',
        })),
        lineups: { home: { starting: [], bench: [] } },
        stats: { stats: [{ key: 'shots', home: 1 }], source: '' },
        broadcasts: [{ name: 'One' }],
      })
    const [over, live] = [of('finished', 'over'), of('live', 'live')]
    const stage = new SyncStage({
      teams: [teamOf('fb:tm:1', 'football')],
      competitions: [league],
      players: [keeper],
    })
    const { service, state } = stage
    // The same two matches in all three kinds of page, whose lists have different names: next and
    // last, or upcoming and recent.
    service.teams = { 'fb:tm:1': { next: [live], last: [over] } }
    service.players = { 'fb:pl:1': { next: [live], last: [over] } }
    service.competitions = { 'fb:lg:1': { upcoming: [live], recent: [over] } }
    await stage.tickAfter()
    // Takes line-ups, stats and broadcasts out of the expected copy. Of the incidents the first,
    // the goal, is left out as well.
    const { incidents, lineups, stats, broadcasts, ...facts } = over
    const drawn = { ...facts, incidents: incidents.slice(1) }
    expect(state.teamDetails['fb:tm:1']).toMatchObject({ next: [live] })
    expect(state.teamDetails['fb:tm:1']!.last).toEqual([drawn])
    expect(state.playerDetails['fb:pl:1']!.last).toEqual([drawn])
    expect(state.competitionDetails['fb:lg:1']!.recent).toEqual([drawn])
    // What is told of it goes by all of it.
    expect(state.knownEvents.over).toEqual(over)
  })

  // The order matters where not everything can be read: what an alarm hangs on goes first, and
  // what another list already brings is not asked at all.
  it('includes matches that no list carries: those with an alarm, then the postponed and the coming ones', async () => {
    const events = [
      fixture('fb:m:2', minutes(300)),
      fixture('fb:m:3', minutes(200)),
      fixture('fb:m:4', minutes(-60 * 97)),
      match('football', 'postponed', { id: 'fb:m:5', startTime: minutes(-60 * 24 * 20) }),
      fixture('fb:m:6', minutes(100)),
    ].map(FollowedEvent.from)
    const alarms = { armedEventIds: ['fb:m:9', 'fb:m:2'], pendingFireDates: {}, sync: () => {} }
    const stage = new SyncStage({ events, teams: [teamOf('fb:tm:1', 'football')] }, () => ({ alarms }))
    // This list carries fb:m:6, so that match needs no lookup of its own.
    stage.service.teams['fb:tm:1'] = { next: [fixture('fb:m:6', minutes(100))] }
    // Keeps the lists of matches from bringing any of them. The lookups go to event/ paths, which
    // this does not touch.
    stage.service.failures = { events: 500 }
    await stage.tickAfter()
    // The alarms come in the order they were armed, then the postponed fb:m:5 despite its start 20
    // days back, then fb:m:3. The scheduled fb:m:4, 97 hours past its start, is left out.
    expect(stage.service.takeAsked('event/')).toEqual(
      ['fb:m:9', 'fb:m:2', 'fb:m:5', 'fb:m:3'].map((id) => `event/${id}`),
    )
  })

  // The second answer no longer names the first two matches. Neither has been seen to finish, so
  // they stay with the moment, behind what the new answer lists.
  it("keeps a moment's match that was put off until it has ended", async () => {
    const stage = new SyncStage({ moments: [topTier] })
    const { service, state, follows } = stage
    const id = 'topTier:football'
    service.moments[id] = [match('football', 'postponed'), fixture('fb:m:2', minutes(60))]
    await stage.tickAfter()
    service.moments[id] = [fixture('fb:m:3', minutes(60))]
    await stage.tickAfter(21_600)
    expect(follows.moments[0]?.eventIds).toEqual(['fb:m:3', 'fb:m:1', 'fb:m:2'])
    expect(state.momentEvents[id]?.map((event) => event.id)).toEqual(['fb:m:3', 'fb:m:1', 'fb:m:2'])
  })
})

// Covers matches close to their start or with an alarm: when a changed start or phase is believed,
// when it is told and which request brings it.
describe('the next hours', () => {
  // One match goes through a move, a postponement in quiet hours and a return. The reminder, 15
  // minutes before the start, shows which start is believed at each step.
  it('tells of a move once two reads agree, and never of one found in quiet hours', async () => {
    const start = minutes(55)
    const stage = new SyncStage({ events: [FollowedEvent.from(fixture('fb:m:1', start))] })
    const { service, notifier, snapshot } = stage
    service.matches = [fixture('fb:m:1', start)]
    await stage.tickAfter()
    expect(notifier.pending.get('rem:fb:m:1:15')?.fireDate).toBe(minutes(40))
    service.takeAsked()

    service.matches = [fixture('fb:m:1', minutes(115))]
    await stage.tickAfter(60)
    expect([service.takeAsked('events'), stage.takeTold()]).toEqual([['events?events=fb:m:1'], []])
    // A single sight is enough to shift the reminder, from minute 40 to minute 100, but not to
    // tell the person.
    expect(notifier.pending.get('rem:fb:m:1:15')?.fireDate).toBe(minutes(100))
    // The reminder has left the hour that is watched, so the lists of the day have the second word.
    await stage.tickAfter(840)
    expect(service.takeAsked('events')).toEqual(['events?date=2026-10-17&tz=UTC&sport=football'])
    expect(stage.takeTold()).toEqual(['Moved: Northgate v Southport now 16:55 (was 15:55)'])

    // Quiet from the first to the last minute of the day. The postponement is seen in that time,
    // and after the end of quiet hours it is not told belatedly.
    stage.change({ quietHours: { enabled: true, startMinutes: 0, endMinutes: 1439 } })
    service.matches = [match('football', 'postponed', { startTime: minutes(115) })]
    await stage.tickAfter(900)
    stage.change({ quietHours: { enabled: false, startMinutes: 0, endMinutes: 0 } })
    await stage.tickAfter(900)
    expect(stage.takeTold()).toEqual([])
    // What was not told is noted all the same. The next step depends on it: only a match known as
    // postponed can be back on.
    expect(snapshot.state.changeWatch['fb:m:1']?.phase).toBe('postponed')

    service.matches = [fixture('fb:m:1', minutes(300))]
    await stage.tickAfter(900)
    expect(stage.takeTold()).toEqual(['Back on: 20:00'])
    // The reminder follows the new start: 300 minus 15 is 285.
    expect(notifier.pending.get('rem:fb:m:1:15')?.fireDate).toBe(minutes(285))
  })

  // The last column is how many reads it takes until the change is told. A postponement is
  // believed at first sight, a new start only once a second read repeats it.
  it.each<[string, Event, string, reads: number]>([
    ['is put off', match('football', 'postponed'), 'Postponed: new date to come', 1],
    ['moves', fixture('fb:m:1', minutes(90)), 'Moved: Northgate v Southport now 16:30 (was 15:00)', 2],
  ])('tells within two minutes that a match %s after its reminder', async (_, copy, title, reads) => {
    // Begins 16 minutes before the start, so the reminder falls due one minute later and is marked
    // as shown before anything changes.
    const stage = new SyncStage({ events: [FollowedEvent.from(match())] }, undefined, minutes(-16))
    const { service, notifier, engine } = stage
    service.matches = [match()]
    await stage.tickAfter()
    await stage.tickAfter(60)
    notifier.fireDue(stage.clock.now())
    engine.noteShown('rem:fb:m:1:15')
    await stage.tickAfter(60)
    stage.takeTold()
    service.matches = [copy]
    // Waits as long as the engine itself asks for. The clock is then compared with minute -14 plus
    // the number of reads, which holds only if the engine asks for 60 seconds each time.
    for (let read = 0; read < reads; read++) await stage.tickAfter(engine.currentInterval())
    expect([stage.takeTold(), stage.clock.now()]).toEqual([[title], minutes(reads - 14)])
  })

  // At 300 minutes before the start the match is read every quarter of an hour. Each phase is seen
  // just once, and that has to be enough both for putting off and for the return.
  it('tells within a quarter of an hour that a match is back on, hours before its start', async () => {
    const tonight = fixture('fb:m:1', minutes(300))
    const stage = new SyncStage({ events: [FollowedEvent.from(tonight)] })
    const titles: string[] = []
    for (const phase of ['scheduled', 'postponed', 'scheduled'] as const) {
      stage.service.matches = [{ ...tonight, status: { phase } }]
      await stage.tickAfter(900)
      titles.push(...stage.takeTold())
    }
    expect(titles).toEqual(['Postponed: new date to come', 'Back on: 20:00'])
  })

  // The alarm alone has to keep the match in view. Four hours are taken off its start, from minute
  // 300 to minute 60, so a late read could miss it altogether.
  it('finds a match that nobody follows, but has an alarm, where it was brought forward by hours', async () => {
    const stage = new SyncStage()
    const { service, snapshot } = stage
    const tonight = fixture('fb:m:1', minutes(300))
    // No follow brings this match, so the baseline has to know it before the alarm can lead to a
    // list that shows its new start.
    snapshot.update(({ baseline }) => {
      baseline['fb:m:1'] = tonight
    })
    const alarm = { eventId: 'fb:m:1', leadMinutes: 0, armedAt: kickOff, snoozes: 0 }
    stage.change({ armedAlarms: { 'fb:m:1': ArmedAlarm.make(alarm) } })
    service.matches = [tonight]
    await stage.tickAfter()
    service.matches = [fixture('fb:m:1', minutes(60))]
    await stage.tickAfter(900)
    expect(snapshot.state.baseline['fb:m:1']?.startTime).toBe(minutes(60))
  })

  // The failed read must not count as done. Twenty seconds after it the match is asked again, once
  // the service has answered in the tick between.
  it('reads what a reminder waits for as soon as the service is well again', async () => {
    const soon = fixture('fb:m:1', minutes(55))
    const stage = new SyncStage({
      teams: [teamOf('fb:tm:1', 'football')],
      events: [FollowedEvent.from(soon)],
    })
    const { service } = stage
    service.matches = [soon]
    await stage.tickAfter()
    service.failures = { '': 503 }
    await stage.tickAfter(60)
    service.failures = {}
    await stage.tickAfter(10)
    service.takeAsked()
    await stage.tickAfter(10)
    expect(service.takeAsked('events?events')).toEqual(['events?events=fb:m:1'])
  })

  // A match missing from a list that was read has moved; one missing because the list failed tells
  // nothing. Only the first is worth a lookup by id.
  it('looks up a match that has left its day, unless its day could not be read', async () => {
    const basketball = match('basketball', 'scheduled', { startTime: minutes(30) })
    const football = fixture('fb:m:1', minutes(60))
    const stage = new SyncStage({ events: [football, basketball].map(FollowedEvent.from) })
    const { service, log } = stage
    service.matches = [basketball, football]
    await stage.tickAfter()
    const nextDay = fixture('fb:m:1', minutes(60 * 24))
    // Neither match is on its old day now. The failure set next hides that for basketball, so the
    // two cases differ only in whether the list could be read.
    service.matches = [nextDay]
    service.failures = { 'events?date=2026-10-17&tz=UTC&sport=basketball': 500, 'events?events': 500 }
    service.takeAsked()
    await stage.tickAfter(900)
    // The key of a list is dropped before each read and set again only on success. Basketball's is
    // therefore absent, and its match is not taken as moved.
    expect(service.takeAsked('event/')).toEqual(['event/fb:m:1'])
    expect(stage.state.knownEvents['fb:m:1']).toEqual(nextDay)
    expect(log).toContain('Day list basketball 2026-10-17 skipped: Server error 500')
    // The lookup is the first sight of the new start: the known copy has it already, while the
    // person hears nothing yet.
    expect(stage.takeTold()).toEqual([])
    // The new start is a day away, outside the hours that are watched. The match is still read
    // again because the start last told, 16:00 today, keeps it near.
    await stage.tickAfter(900)
    expect(stage.takeTold()).toEqual(['Moved: Northgate v Southport now Sun 15:00 (was 16:00)'])
  })
})

// Covers what changes seldom, such as the catalogue, nicknames, rewards and recordings, along with
// the line-ups of followed players.
describe('the slower sources', () => {
  // Failure is kept by sport: tennis has an error of its own, while football's competitions and
  // the packs arrive in the same tick.
  it('retries a sport whose competitions failed, sooner while somebody looks', async () => {
    const stage = new SyncStage()
    const { service, state } = stage
    service.sports = ['football', 'esports', 'tennis']
    service.catalogue = { football: [catalogueRow('fb:lg:1')] }
    service.packs = [{ id: 'p', name: 'Pack', description: '', sport: 'football', ids: [] }]
    service.failures = { 'competitions?sport=tennis': 500 }
    await stage.tickAfter()
    expect([state.catalogErrorFor('tennis'), state.catalogErrorFor('football')]).toEqual([
      'Server error 500',
      undefined,
    ])
    expect([state.catalog.football?.length, state.packs.length]).toEqual([1, 1])
    service.takeAsked()
    await stage.tickAfter(200)
    expect(service.takeAsked('competitions')).toEqual([])
    // An open popover shortens the wait. At 200 seconds the failed sport was not due; at 210, with
    // somebody looking, it is asked, and it alone.
    state.isPopoverOpen = true
    service.failures = {}
    await stage.tickAfter(10)
    expect([service.takeAsked('competitions'), state.catalogSportErrors]).toEqual([
      ['competitions?sport=tennis'],
      {},
    ])
    // Together with the 210 seconds before, this makes 86,310, just under a day. The next wait
    // brings it to 86,410, and the catalogue is renewed.
    await stage.tickAfter(86_100)
    expect(service.takeAsked('competitions', 'aliases')).toEqual([])

    service.sports = ['football']
    await stage.tickAfter(100)
    // The service now names football only. Tennis is not in the catalogue any more, whereas
    // esports stays.
    expect(Object.keys(state.catalog)).toEqual(['football', 'esports'])
  })

  // Two ticks run before the told titles are taken, so a campaign told at each of them would
  // appear twice.
  it('brings nicknames, the notice for everyone, and viewing rewards, told once', async () => {
    const [notice, nickname] = [{ message: 'Hello' }, { ...teamOf('es:tm:1', 'esports'), aliases: ['qf'] }]
    // Loads nothing and pretends to save, so every row found at the end was brought by the
    // service.
    const aliasStore = new AliasStore(
      { load: () => undefined, saveLogged: () => true },
      { version: '', rows: [] },
      0,
    )
    const major = FollowedCompetition.make({ id: 'es:lg:1', name: 'Major', sport: 'esports' })
    const stage = new SyncStage({ competitions: [major] }, () => ({ aliasStore }))
    // Open from an hour before the kick-off until ten hours after it, and tied by its competition
    // id to the one that is followed.
    const campaign = {
      ...{ id: 'r', competitionId: major.id, title: 'Major drops', platform: 'twitch', summary: '' },
      sourceUrl: 'https://drops.example/major',
      startsAt: new Date(minutes(-60)).toISOString(),
      endsAt: new Date(minutes(600)).toISOString(),
    }
    Object.assign(stage.service, { notice, aliases: [nickname], rewards: [campaign] })
    await stage.tickAfter()
    await stage.tickAfter(10)
    expect([stage.state.notice, aliasStore.table.rows.map(({ aliases }) => aliases)]).toEqual([
      notice,
      [['qf']],
    ])
    expect(stage.takeTold()).toEqual(['Rewards open: Major drops'])
  })

  // The hour also holds after a failure: the first request gets a 503, and the next comes 3600
  // seconds later, not earlier.
  it('asks hourly for the recordings of esports matches to catch up on', async () => {
    const stage = new SyncStage()
    const { service, state, settings, snapshot } = stage
    const ended = match('esports', 'finished')
    snapshot.update(({ baseline }) => {
      baseline[ended.id] = ended
    })
    settings.settings = {
      ...settings.settings,
      shield: ShieldState.make({ events: new Set([ended.id]), catchUp: new Set([ended.id]) }),
    }
    const link = (eventId: string, url: string) => ({
      eventId,
      replay: { url, platform: 'twitch', at: '2026-10-17T15:00:00Z' },
    })
    service.failures = { replays: 503 }
    await stage.tickAfter()
    service.failures = {}
    // The service offers two recordings, but only the one that was asked for may reach the state.
    service.replays = [
      link(ended.id, 'https://www.twitch.tv/videos/1'),
      link('es:m:2', 'https://www.twitch.tv/videos/2'),
    ]
    service.takeAsked()
    await stage.tickAfter(3599)
    expect(service.takeAsked('replays')).toEqual([])
    await stage.tickAfter(1)
    expect(service.takeAsked('replays')).toEqual(['replays?events=es:m:1'])
    expect(Object.keys(state.replays)).toEqual(['es:m:1'])
    // Asked for directly, it does not wait for the hour. The football id is dropped before the
    // request, and the new recording joins the old one instead of replacing it.
    await stage.engine.refreshReplays(stage.clock.now(), ['fb:m:1', 'es:m:2'])
    expect(service.takeAsked()).toEqual(['replays?events=es:m:2'])
    expect(Object.keys(state.replays)).toEqual(['es:m:1', 'es:m:2'])
  })

  // The player's page names his matches but no line-ups; those stand only on the page of the
  // match, which is asked when the start is near.
  it('tells whether a followed player starts, from shortly before his match, and reads each line-up once', async () => {
    const stage = new SyncStage({ players: [keeper] })
    const { service, state } = stage
    const ahead = fixture('fb:m:1', minutes(46))
    const lineup = { starting: [{ id: 'fb:pl:1', name: 'Keeper' }], bench: [] }
    // Starts six minutes before the other match, so time is not what keeps it from being asked.
    // Its competition is listed as having no line-ups.
    const silent = fixture('fb:m:2', minutes(40), { competitionId: 'fb:lg:2' })
    service.catalogue = { football: [catalogueRow('fb:lg:2', { lineups: false })] }
    service.players['fb:pl:1'] = {
      next: [ahead, silent],
      teams: [{ id: 'fb:tm:1', name: 'Northgate' }],
    }
    service.matches = [{ ...ahead, lineups: { home: lineup } }, silent]
    await stage.tickAfter()
    // At the first tick the start is still too far off. Five minutes later it is near enough, and
    // one read brings both the status and the title.
    expect(service.takeAsked('event/')).toEqual([])
    await stage.tickAfter(300)
    expect(service.takeAsked('event/')).toEqual(['event/fb:m:1'])
    expect(stage.takeTold()).toEqual(['🟢 Keeper starts — Northgate vs Southport'])
    expect(state.playerStatus).toEqual({ 'fb:m:1': { 'fb:pl:1': 'starting' } })
    expect(stage.presented.map(({ moment }) => moment.key.kind)).toEqual(['player_lineup_starting'])
    await stage.tickAfter(300)
    // Once the status is known, the page is not asked again and nothing is told twice.
    expect([service.takeAsked('event/'), stage.takeTold()]).toEqual([[], []])
  })

  // Starts an hour after the kick-off with nothing known, as after a late launch. The line-up is
  // still read, and being on the bench counts as an answer too.
  it('reads in the second half a line-up that nobody was there to read before', async () => {
    const stage = new SyncStage({ players: [keeper] }, undefined, minutes(60))
    const { service, state } = stage
    const lineup = { starting: [], bench: [{ id: 'fb:pl:1', name: 'Keeper' }] }
    service.live = [match('football', 'live')]
    service.players['fb:pl:1'] = { next: service.live, teams: [{ id: 'fb:tm:1', name: 'Northgate' }] }
    service.matches = [match('football', 'live', { lineups: { home: lineup } })]
    await stage.tickAfter()
    expect(state.playerStatus).toEqual({ 'fb:m:1': { 'fb:pl:1': 'bench' } })
  })
})
