/*
 * Tests the browse, detail and match handlers, with some calls to follows and reminders, through a
 * staged environment with a scripted service and a clock moved by hand. Before each test the stage
 * is built anew with two live matches and a clipboard that records its jobs. The tests then call
 * handlers by area and name, and look at the answers, the requests that the service saw, the
 * stores and the log.
 */
import { beforeEach, expect, it } from 'vitest'
import type { Event } from '../../../core/model/Event'
import { ReminderLead } from '../../../core/model/ReminderLead'
import { ReminderRule } from '../../../core/model/ReminderRule'
import { SnapshotState } from '../../../core/snapshot/SnapshotState'
import { MINUTE } from '../../../core/time/iso'
import { MatchReminderState } from '../../../core/ui/alerts/MatchReminderState'
import type { ShareCardJob } from '../../../shared/ShareCardJob'
import { ApiStage } from '../../../testing/ApiStage'
import { settled } from '../../../testing/HandClock'
import { kickOff, match } from '../../../testing/match'
import { catalogueRow } from '../../../testing/ScriptedService'

let stage: ApiStage
let copied: ShareCardJob[]
/**
 * Looked up at the moment of each copy, so a test can swap it halfway and make the next copy wait
 * or fail.
 */
let clipboard: () => Promise<boolean>

const crest = '/v1/img/fb:tm:1'
/**
 * The home side has a badge and the other match below has none, so the log tells their pictures
 * apart: "held and none" against "none and none".
 */
const fixture = match('football', 'scheduled', {
  home: { id: 'fb:tm:1', name: 'Northgate', artwork: { badge: crest } },
})
const other = match('football', 'scheduled', { id: 'fb:m:2' })
/**
 * One character more than the 200 that an id may have; search texts of this length are refused as
 * well.
 */
const long = 'x'.repeat(201)
const longName = 'x'.repeat(401)
const derbies = { kind: 'derbies', scope: 'fb:tm:1', name: 'Derbies · Northgate' }
/**
 * Counts the shares waiting in the metrics queue, whether they came from a link or a picture.
 */
const shares = () =>
  stage.environment.metrics.state.queue.filter(({ name }) => name === 'share_created').length

beforeEach(() => {
  copied = []
  clipboard = async () => true
  const copy = (job: ShareCardJob) => {
    copied.push(job)
    return clipboard()
  }
  stage = new ApiStage({ shareCards: { copy } })
  const { state, settingsStore } = stage.environment
  // Both matches are held as live ones, so calls can name them by id without loading them first.
  state.liveEvents = [fixture, other]
  state.artworkKinds = ['teams']
  const usage = { shareUsageData: true, usageNoticeSeen: true }
  // A fixed time zone keeps the time on the card, "Sat 17 Oct 22:00", the same on any computer.
  settingsStore.settings = { ...stage.settings, ...usage, timeZoneId: 'Asia/Bangkok' }
})

it('refuses what it cannot load or change', async () => {
  // Keys are the words of a refusal, and the rows under them are calls that must meet it: the name
  // of the handler, then its arguments.
  await stage.expectRefusals({
    'an id': [['detail.event', ''], ['detail.competition', 7, 's'], ['detail.team'], ['detail.player', long]],
    'a search it cannot run': [
      ['detail.search', long, 'darts'],
      ['detail.searchPlayers', 7],
      ['browse.search', long, 'darts', 'teams'],
    ],
    'a sport it does not know': [
      ['detail.search', 'north', 'darts'],
      ['browse.search', 'north', null, 'shops'],
    ],
    'a search scope it does not know': [['browse.search', 'north', 'football', 'shops']],
    'a replay ask it cannot read': [
      ['detail.askReplays', Array(51).fill('a')],
      ['detail.askReplays', [long]],
      ['detail.askReplays', 'a'],
    ],
    'a team it does not know': [['browse.team', long]],
    'a player it does not know': [['browse.player']],
    'a competition it does not know': [
      ['browse.competition', '', 7],
      ['browse.followCompetition', { id: 'fb:lg:1' }],
      ['browse.followCompetition', { ...catalogueRow('fb:lg:1'), name: longName }],
    ],
    'a season it does not know': [
      ['browse.competition', 'fb:lg:1', 7],
      ['browse.competition', 'a', null, ''],
    ],
    'a moment it does not know': [
      ['browse.followMoment', { ...derbies, name: '' }],
      ['browse.followMoment', { ...derbies, name: longName }],
      ['browse.followMoment', { ...derbies, kind: 'friendlies' }],
    ],
    'a pack it does not know': [['browse.openPack', '']],
    'a pack it has not loaded': [['browse.openPack', 'derbies']],
    'a follow it does not know': [['browse.setLevel', { kind: 'event', id: 'a' }]],
    'a follow with no level': [['browse.setLevel', { kind: 'moment', id: 'a' }, 'loud']],
    'a level it does not know': [['browse.setLevel', { kind: 'team', id: 'a' }, 'loud']],
    'an alarm lead it does not offer': [
      ['match.armAlarm', 'fb:m:1', 10],
      ['match.armAlarm', 7],
    ],
    'a match it cannot read': [
      ['match.load', ''],
      ['match.armAlarm', 7, 5],
      ['match.disarmAlarm'],
      ['match.copyCardImage', long],
    ],
    'a match it has not loaded': [
      ['match.armAlarm', 'fb:m:3', 5],
      ['match.startMatchNight', 'fb:m:3'],
      ['match.shareLink', 'fb:m:3'],
    ],
    'the stream switch': [['match.setMatchNightOpenStream', 'true']],
  })
  // None of the refused calls may have reached the service, which shows that the checks come
  // before the request.
  expect(stage.seams.service.takeAsked()).toEqual([])
})

it('answers a page with what became of its read', async () => {
  const { service } = stage.seams
  service.teams = { 'fb:tm:1': { next: [fixture] } }
  service.failures = { player: 503 }
  // The service's answer also says which kinds of artwork it offers. Reading the team page must
  // put them into the state, in place of the "teams" set before the test.
  service.artwork = ['flags']
  expect(await stage.call('browse.team', 'fb:tm:1')).toMatchObject({
    sources: ['feed'],
    isStale: false,
    value: { next: [{ id: 'fb:m:1' }] },
  })
  expect(stage.environment.state.artworkKinds).toEqual(['flags'])
  // The failed read resolves with its error, while match.load below rejects with the client's own
  // error for a match that the service does not have.
  expect(await stage.call('browse.player', 'fb:pl:1')).toEqual({
    sources: [],
    isStale: false,
    error: 'Server error 503',
  })
  service.competitions = { 'fb:lg:1': {} }
  // A null season is left out of the request.
  await stage.call('browse.competition', 'fb:lg:1', null, 'final')
  // The 7 is no readable stage. This handler drops it and still asks, where the browse one would
  // refuse it.
  await stage.call('detail.competition', 'fb:lg:1', '2025', 7)
  await expect(stage.call('match.load', 'fb:m:9')).rejects.toEqual({ kind: 'http', status: 404 })
  expect(service.takeAsked('competition', 'event')).toEqual([
    'competition/fb:lg:1?stage=final',
    'competition/fb:lg:1?season=2025',
    'event/fb:m:9',
  ])

  // This short search is answered without the service, so the live request is the one thing found
  // in the list of requests afterwards.
  expect(await stage.call('browse.search', 'ab', 'football', 'teams')).toMatchObject({ fromServer: false })
  expect(await stage.call('browse.liveNow')).toMatchObject({ events: [], fetchedAt: kickOff })
  expect(service.takeAsked()).toEqual(['live'])
})

// Fifty-one matches are loaded in turn, one more than the page loads that are kept, so the first
// must have been pushed out by the end.
it('holds the last fifty matches that the match page loaded', async () => {
  const { service } = stage.seams
  const later = Array.from(
    { length: 51 },
    (_, i): Event => match('football', 'scheduled', { id: `fb:m:x${i}` }),
  )
  service.matches = later
  const [first, ...others] = later
  await stage.call('match.load', first!.id)
  // The match is in no list, so following it works just because its page was loaded.
  await stage.call('match.followMatch', first!.id)
  expect(stage.follows.events).toMatchObject([{ id: first!.id }])
  for (const { id } of others) await stage.call('match.load', id)
  // Fifty other loads have followed. The first is still followed, but a follow does not make the
  // match held, and so the request is refused.
  await stage.expectRefusals({ 'a match it has not loaded': [['match.unfollowMatch', first!.id]] })
})

it('takes a match as its page loaded it, of which a list holds only a part', async () => {
  const { state, snapshotStore } = stage.environment
  const goal = { id: 'g', type: 'goal', minute: 9, side: 'home' } as const
  const over = match('football', 'finished', { id: 'fb:m:9', incidents: [goal] })
  // The team page lists the finished match without its goal, while the service answers with the
  // goal.
  const page = { team: fixture.home!, next: [], last: [{ ...over, incidents: [] }] }
  state.teamDetails = { 'fb:tm:1': page as never }
  stage.seams.service.matches = [over]
  await stage.call('match.load', over.id)
  await stage.call('match.startMatchNight', over.id)
  // Had the listed copy been taken, the stored match would have no incidents.
  expect(snapshotStore.state.baseline[over.id]).toEqual(over)
})

it('sets an alarm and follows by the start that the page shows, until a newer one is known', async () => {
  const { state, snapshotStore, alarm } = stage.environment
  const startsIn = (minutes: number) =>
    match('football', 'scheduled', { id: 'fb:m:9', startTime: kickOff + minutes * MINUTE })
  // Plays the part of a synchronisation: the copy goes into the stored snapshot, and the state is
  // then brought in line with it.
  const know = (copy: Event) => {
    snapshotStore.update((snapshot) => SnapshotState.mergeReference(snapshot, [copy]))
    state.applySnapshot(snapshotStore.state)
  }
  // Gives the minutes from kickOff to the alarm, which is armed five minutes before the start.
  const rings = async () => {
    await stage.call('match.armAlarm', 'fb:m:9', 5)
    return (alarm.pendingFireDates['fb:m:9']! - kickOff) / MINUTE
  }
  // The known copy starts at 600 minutes and the page reads 60. The page's copy counts, as nothing
  // newer has become known since: 60 - 5 = 55.
  know(startsIn(600))
  stage.seams.service.matches = [startsIn(60)]
  await stage.call('match.load', 'fb:m:9')
  expect(await rings()).toBe(55)
  // A new known copy replaces the one that was noted with the page load, so the load is outdated:
  // 90 - 5 = 85, not 55.
  know(startsIn(90))
  expect(await rings()).toBe(85)

  // The postponed copy keeps its start at 90 minutes, so the phase alone tells that the match is
  // back on once the page has loaded it as scheduled.
  know({ ...startsIn(90), status: { phase: 'postponed' } })
  await stage.call('match.load', 'fb:m:9')
  // Loading again replaces the page load made just before, which still had the start at 60 and
  // would ring at 55.
  stage.seams.service.matches = [startsIn(90)]
  await stage.call('match.load', 'fb:m:9')
  expect(await rings()).toBe(85)

  // Following must also write the page's start into the stored copy, here a move from 90 to 30
  // minutes.
  stage.seams.service.matches = [startsIn(30)]
  await stage.call('match.load', 'fb:m:9')
  await stage.call('match.followMatch', 'fb:m:9')
  expect(snapshotStore.state.baseline['fb:m:9']).toEqual(startsIn(30))
})

it('follows twenty moments, and each until it is chosen again', async () => {
  // A different scope makes a different moment, so each number stands for a moment of its own.
  const choose = (n: number) => stage.call('browse.followMoment', { ...derbies, scope: `fb:tm:${n}` })
  for (let n = 1; n <= 20; n += 1) expect(await choose(n)).toBe('followed')
  expect(await choose(21)).toBe('limit')
  // At the limit, choosing a followed moment again must still remove it, and that frees the place
  // which 21 then takes.
  expect(await choose(7)).toBe('unfollowed')
  expect(await choose(21)).toBe('followed')
})

it('names what a served pack holds, and gives a follow its own level', async () => {
  const { state } = stage.environment
  state.catalog = { football: [catalogueRow('fb:lg:1') as never] }
  state.packs = [{ id: 'p', name: 'Cups', description: '', sport: 'football', ids: ['fb:lg:1'] }]
  // The pack holds an id alone, so the league's name in the entry must come from the catalogue.
  expect(await stage.call('browse.openPack', 'p')).toMatchObject({
    title: 'Cups',
    entries: [{ id: 'fb:lg:1', name: 'League fb:lg:1' }],
  })
  await stage.call('browse.followCompetition', catalogueRow('fb:lg:1'))
  const key = { kind: 'competition', id: 'fb:lg:1' }
  // Gives the competition a level of its own, which also turns on alerts for its matches; the same
  // call without a level takes that back.
  await stage.call('browse.setLevel', key, 'startAndResult')
  expect(stage.follows.competitions[0]).toMatchObject({ level: 'startAndResult', alertsForAllMatches: true })
  await stage.call('browse.setLevel', key)
  expect(stage.follows.competitions[0]).toMatchObject({ alertsForAllMatches: false })
  // A second competition, of another sport, starts with the default level and is not touched by
  // the level set for the first.
  await stage.call('browse.followCompetition', { ...catalogueRow('fo:lg:1'), sport: 'formula-1' })
  expect(stage.follows.competitions[1]?.level).toBe(stage.settings.defaultAlertLevel)
})

// Runs the same steps through both handlers. They end in unfollowMatch while the match is held, so
// they must leave the same result.
it.each(['match.unfollowMatch', 'follows.unfollowEvent'])(
  'takes a reminder away with the last follow that could ring it, by %s',
  async (call) => {
    const { settingsStore, followStore } = stage.environment
    const rule = ReminderRule.make([ReminderLead.oneHour], true)
    const unfollow = async () => {
      // The rule is set anew in each round, because the first round is meant to remove it.
      settingsStore.setMatchReminder(rule, fixture.id, fixture.startTime, kickOff, {})
      followStore.followEvent(fixture)
      await stage.call(call, fixture.id)
      return [stage.follows.events.length, Object.keys(stage.settings.matchReminderRules)]
    }
    expect(await unfollow()).toEqual([0, []])
    // With the home team followed, the reminder can still ring after the match's own follow is
    // gone, so the rule must stay.
    followStore.followTeam(fixture.home!, 'football', undefined, [])
    expect(await unfollow()).toEqual([0, [fixture.id]])
  },
)

// After each press: whether the bell is on, and whether the star is.
it.each([
  ['bell, off', 'bell star | nothing'],
  ['bell, inherit, off', 'bell star | bell star | nothing'],
  ['bell, unfollow', 'bell star | nothing'],
  ['follow, bell, off, unfollow', 'bell star | bell star | star | nothing'],
])('takes back with the bell only the follow that it made: %s', async (presses, shown) => {
  // Called without minutes it sends a disabled rule with no leads, which is how the bell is turned
  // off.
  const remind = (...minutes: number[]) => {
    const rule = { leads: minutes.map((each) => ({ minutes: each })), enabled: minutes.length > 0 }
    return stage.call('reminders.setMatchReminder', fixture.id, rule)
  }
  const press: Record<string, () => Promise<unknown>> = {
    bell: () => remind(60),
    off: () => remind(),
    // Null asks for the default rule. In these settings that still rings, so the bell stays on
    // after it.
    inherit: () => stage.call('reminders.setMatchReminder', fixture.id, null),
    follow: () => stage.call('match.followMatch', fixture.id),
    unfollow: () => stage.call('match.unfollowMatch', fixture.id),
  }
  const seen: string[] = []
  // The presses run strictly one after another on the same stage, since each depends on the follow
  // and the rule that the one before left behind.
  for (const name of presses.split(', ')) {
    await press[name]!()
    const { bell } = MatchReminderState.make(fixture, stage.settings, stage.follows, {}, kickOff)
    const isStarred = stage.follows.events.length > 0
    // A false part is filtered out, so the text is "bell star", "bell", "star" or, with neither,
    // "nothing".
    seen.push([bell === 'on' && 'bell', isStarred && 'star'].filter(Boolean).join(' ') || 'nothing')
  }
  expect(seen.join(' | ')).toBe(shown)
})

it('opens a stream while the match may show it', async () => {
  const { state } = stage.environment
  const stream = { url: 'https://www.twitch.tv/league', language: 'en', official: true, main: true }
  // The time and the streams can be varied separately, so that each condition for opening can fail
  // by itself.
  const at = (minutes: number, streams: object[] = [stream]) =>
    match('esports', 'scheduled', { startTime: kickOff + minutes * MINUTE, streams: streams as never })
  const open = (held: Event) => {
    state.liveEvents = [held]
    return stage.call('match.openStream', held.id)
  }
  // Twenty minutes ahead is too early even with a stream, and ten minutes ahead without a stream
  // has nothing to open. The third has both, and opens.
  expect([await open(at(20)), await open(at(10, [])), await open(at(10))]).toEqual([
    'unavailable',
    'unavailable',
    'opened',
  ])
  expect(stage.environment.streamWindow.openEventId).toBe('es:m:1')
})

// --- sharing ---

it('hands out a new link at every share, and none for a match without sides', async () => {
  const share = () => stage.call('match.shareLink', 'fb:m:1')
  const links = [await share(), await share()]
  // A share id of its own for each share makes the two links differ, although the match is the
  // same.
  expect(new Set(links).size).toBe(2)
  expect(links[0]).toMatch(/^https:\/\/service\.test\/m\/fb:m:1\?s=[\da-f-]{36}$/)
  stage.environment.state.liveEvents = [match('formula-1')]
  // A race has no two sides to show. It gets no link and is not counted, so the number stays at
  // the two shares above.
  expect([await stage.call('match.shareLink', 'fo:m:1'), shares()]).toEqual([undefined, 2])
  // The picture fails for the same reason, but as a plain false with a line in the log and not as
  // an error.
  expect(await stage.call('match.copyCardImage', 'fo:m:1')).toBe(false)
  expect(stage.logged).toEqual(['Copy as image: nothing to copy (share context none, clipboard held).'])
})

it("copies a match's picture once for two presses, and another match's after it", async () => {
  const { artworkLoader } = stage.environment
  artworkLoader.image = async () => ({ data: new Uint8Array([1, 2, 3]), contentType: 'image/png' })
  let finish = (_: boolean) => {}
  // The copy stays open until the test calls finish, which belongs to the latest copy that reached
  // the clipboard.
  clipboard = () =>
    new Promise((resolve) => {
      finish = resolve
    })
  const copy = (id: string) => stage.call('match.copyCardImage', id)
  // The second press joins the first, and the third, for another match, has to wait for it.
  const answers = Promise.all([copy('fb:m:1'), copy('fb:m:1'), copy('fb:m:2')])
  await settled()
  const card = { homeName: 'Northgate', timeLine: 'Sat 17 Oct 22:00' }
  // One job for three presses: the joined press made none, and the other match's copy has not
  // begun.
  expect(copied).toMatchObject([{ card, homeCrest: 'data:image/png;base64,AQID' }])
  // The first copy ends in false, and the waiting one must start nevertheless.
  finish(false)
  await settled()
  expect(copied.length).toBe(2)
  finish(true)
  // Both presses on the first match get its false and the other match gets true. One share is
  // counted, as a copy that fails does not count.
  expect([await answers, shares()]).toEqual([[false, false, true], 1])
  expect(stage.logged).toEqual([
    'Copy as image: crests held and none.',
    'Copy as image: the card was not copied.',
    'Copy as image: crests none and none.',
  ])

  clipboard = () => Promise.reject(new Error('no window'))
  // The clipboard's error must reach the page and not turn into false.
  await expect(copy('fb:m:1')).rejects.toThrow('no window')
  clipboard = async () => true
  // The failed copy must have been forgotten: if it were still held, this press would join it and
  // fail as well.
  expect(await copy('fb:m:1')).toBe(true)
})

it('draws a card without a crest that takes too long', async () => {
  const { artworkLoader } = stage.environment
  // This load never ends, so nothing but the time limit can let the card go on.
  artworkLoader.image = () => new Promise(() => {})
  const answer = stage.call('match.copyCardImage', 'fb:m:1')
  // Just under the two seconds that a crest may take, the card must still be waiting.
  await stage.seams.clock.run(1.9)
  expect(copied).toEqual([])
  // Now 2.1 seconds have passed. The card is copied once, without the crest, and the copy counts
  // as a success.
  await stage.seams.clock.run(0.2)
  expect([await answer, copied[0]?.homeCrest, copied.length]).toEqual([true, undefined, 1])
})
