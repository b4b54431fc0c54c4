// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen, within } from '@testing-library/react'
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { FollowedEvent } from '../../../../core/follows/FollowedEvent'
import { FollowsState } from '../../../../core/follows/FollowsState'
import type { CompetitionDetail } from '../../../../core/model/CompetitionDetail'
import type { Event } from '../../../../core/model/Event'
import type { RewardCampaign } from '../../../../core/model/RewardCampaign'
import type { TeamDetail } from '../../../../core/model/TeamDetail'
import { AppSettings } from '../../../../core/settings/AppSettings'
import { type AppStateData, initialData } from '../../../../core/snapshot/AppStateData'
import { DAY, HOUR, MINUTE } from '../../../../core/time/iso'
import type { AppSnapshot, SnapshotSections } from '../../../../shared/AppSnapshot'
import { withoutDetails } from '../../../../shared/sentSnapshot'
import { kickOff, match, side } from '../../../../testing/match'
import { appSnapshot } from '../../../../testing/snapshot'
import { withoutMotion } from '../../../../testing/withoutMotion'
import { Announcer } from '../../app/Announcer'
import { nav } from '../../app/navigation/nav'
import { snapshotStore } from '../../app/snapshot/SnapshotStore'
import { searchInputId } from '../../components/shell/TitleBar'
import { FollowingScreen } from './FollowingScreen'

const standard = AppSettings.make()
/**
 * Each entry is one bridge call with its arguments, such as `['following.recordWeekViewed', []]`.
 */
let calls: unknown[][]
/** The anchors that the page scrolled to. */
let scrolledTo: string[]
/**
 * Neither this nor `versions` is reset between tests: the snapshot store is a single module-level
 * object that outlives each of them, so the numbers go on rising.
 */
let revision = 0
let versions: Record<string, number> = {}

beforeAll(withoutMotion)
beforeEach(() => {
  // The clock stands at the kick-off that the fixtures count from, 15:00 UTC on Saturday 17
  // October 2026. Days and "Delayed" marks then don't depend on when the tests run.
  vi.useFakeTimers({ now: kickOff })
  calls = []
  scrolledTo = []
  // Resolves to undefined and changes no state. A test that needs the result of an action has to
  // `receive` it as a new snapshot.
  const call = async (...call: unknown[]) => void calls.push(call)
  vi.stubGlobal('tallyfin', { call, onBarAnnounce: () => () => {} })
  // A plain function rather than an arrow, because `this` has to be the element that was scrolled
  // to.
  Element.prototype.scrollIntoView = function () {
    scrolledTo.push(this.id)
  }
  // `nav` is shared by all tests in this module, so a sport chosen in one would otherwise filter
  // the week of the next.
  nav.router.weekSport = undefined
  nav.select('following')
})
afterEach(() => {
  // The page is unmounted first, while the fake clock and the stubbed bridge are still there for
  // anything that its effects do on the way out.
  cleanup()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

interface World {
  matches?: readonly Event[]
  follows?: object
  settings?: Partial<AppSettings>
  state?: Partial<AppStateData>
}

/**
 * The state fields that get a version of their own. A test that changes one of them must have its
 * name among the `changed`, written as `state.rewards`.
 */
const stateNames = [
  'competitionDetails',
  'sports',
  'updatedAt',
  'referenceError',
  'knownEvents',
  'liveEvents',
  'replays',
  'teamDetails',
  'artworkKinds',
  'playerStatus',
  'rewards',
]
const everything = [...stateNames.map((name) => `state.${name}`), 'follows', 'settings']

/** The window keeps whatever isn't among the `changed`. */
function receive(
  { matches = [], follows = {}, settings = {}, state = {} }: World,
  changed = everything,
  send = (snapshot: AppSnapshot) => snapshot,
) {
  revision += 1
  // All three sections are built anew on each call, with defaults for what the world leaves out. A
  // later `receive` therefore has to repeat the matches and follows it wants to keep.
  const sections: Partial<SnapshotSections> = {
    state: {
      ...initialData,
      knownEvents: Object.fromEntries(matches.map((one) => [one.id, one])),
      liveEvents: matches.filter(({ status }) => status.phase === 'live'),
      ...state,
    },
    follows: FollowsState.decodeOrThrow(follows),
    settings: { ...standard, timeZoneId: 'UTC', ...settings },
  }
  // Only the changed names move to the new revision. With `['settings']` at revision 7, `settings`
  // becomes 7 and `follows` keeps its older number.
  versions = { ...versions, ...Object.fromEntries(changed.map((name) => [name, revision])) }
  // `act` lets React finish drawing, so a test can query the page on the next line.
  act(() => snapshotStore.receive(send(appSnapshot(sections, revision, versions))))
}

/**
 * The snapshot goes in before the first render, so the page never draws without data.
 */
function open(world: World) {
  receive(world)
  return render(<FollowingScreen covered={false} />)
}

/**
 * `hours` counts from the kick-off, which is also the current time: 2 is 17:00 today, 27 is 18:00
 * tomorrow and a negative number lies in the past. `more` is spread last and can replace the id or
 * the start.
 */
const at = (id: string, hours: number, more: Partial<Event> = {}, sport: Event['sport'] = 'football') =>
  match(sport, 'scheduled', { id, startTime: kickOff + hours * HOUR, ...(more as object) })
const league = (id: string, name = id) => ({ id, name, sport: 'football' })
/**
 * Leagues in two sports, so that boards with matches of both offer the sport chips. The last entry
 * overrides the football that `league` fills in.
 */
const following = {
  competitions: [league('fb:lg:1'), league('cup'), { ...league('es:lg:1'), sport: 'esports' }],
}
/**
 * Throws unless exactly one button matches, so finding a button also proves that there is no
 * second one.
 */
const button = (name: string | RegExp) => screen.getByRole('button', { name })

test('without any follows the tab leads to Browse', () => {
  open({})
  expect(screen.queryAllByRole('heading')).toEqual([])
  expect(screen.getByText('No teams or players yet')).toBeDefined()
  fireEvent.click(button('Browse'))
  expect(nav.section).toBe('browse')
})

test('more teams of a sport are looked for by name, in the search box', () => {
  render(<input id={searchInputId} aria-label="Search" />)
  const team = { id: 'fb:tm:1', name: 'Rovers', sport: 'football' }
  open({ follows: { teams: [team, { ...team, id: 'es:tm:1', sport: 'esports' }] } })
  // Football's section comes first, so the second button belongs to esports. Picking the first
  // would not show that the sport is carried over to Browse.
  fireEvent.click(screen.getAllByRole('button', { name: 'Add a team' })[1]!)
  expect([nav.section, nav.router.browse.sport, document.activeElement]).toEqual([
    'browse',
    'esports',
    screen.getByLabelText('Search'),
  ])
})

test('a week is empty only once the service has been read', () => {
  const follows = { teams: [{ id: 'x', name: 'Rovers', sport: 'football' }] }
  open({ follows })
  const week = () => screen.queryByText('No followed matches in the next 7 days.')
  // Nothing has been read yet, so the page says that it is still looking. `expect.anything()`
  // stands for an element that was found, as it doesn't match null.
  expect([week(), screen.queryByText('Finding your matches…')]).toEqual([null, expect.anything()])
  receive({ follows, state: { updatedAt: kickOff } })
  expect(week()).not.toBeNull()
  // In an outage nobody knows when a new follow plays.
  const outage = { updatedAt: kickOff, referenceError: 'No answer.' }
  receive({ follows, state: outage })
  expect(week()).toBeNull()
  // The outage goes on, but the followed team's own details have arrived and list no matches. That
  // is enough to call the week empty.
  receive({
    follows,
    state: {
      ...outage,
      teamDetails: { x: { team: follows.teams[0], next: [], last: [] } as unknown as TeamDetail },
    },
  })
  expect(week()).not.toBeNull()
  // A league that rests has nothing live to be asked about.
  receive({ follows: following })
  expect(week()).toBeNull()
  // The details of one of the three followed leagues suffice, although `updatedAt` is still unset.
  receive({
    follows: following,
    state: { competitionDetails: { cup: { upcoming: [], recent: [] } as unknown as CompetitionDetail } },
  })
  expect(week()).not.toBeNull()
})

test('live matches are plates, and each league of a day is a card under its own line', () => {
  const live = ['a', 'b', 'c'].map((id) => match('football', 'live', { id }))
  const cup = { competitionId: 'cup', competitionName: 'Cup' }
  const { container } = open({
    matches: [...live, at('1', 2), at('2', 3, cup), at('3', 4), at('4', 27)],
    follows: { ...following, teams: [{ id: 'fb:tm:1', name: 'Northgate', sport: 'football' }] },
  })
  expect(within(screen.getByRole('list', { name: 'Live now' })).getAllByRole('button')).toHaveLength(3)
  expect(container.textContent).toContain('Live now3 live')
  const cards = screen.getAllByRole('list', { name: 'My Week' })
  // Matches 1 and 3, at 17:00 and 19:00, share the First League card although the cup match at
  // 18:00 lies between them. Match 4 is tomorrow, so the same league gets a second card.
  expect(cards.map((card) => within(card).getAllByRole('listitem').length)).toEqual([2, 1, 1])
  const headings = screen.getAllByRole('heading').map(({ textContent }) => textContent)
  // What stands above the week has headings too, so the comparison starts at "My Week".
  expect(headings.slice(headings.indexOf('My Week'))).toEqual([
    'My Week',
    'Today',
    'First League',
    'Cup',
    'Tomorrow',
    'First League',
  ])
  const first = button('Northgate v Southport, at 5:00 PM')
  // The row's name holds only the time. The day reaches a screen reader through the heading that
  // the row points to.
  expect(document.getElementById(first.getAttribute('aria-describedby')!)!.textContent).toBe('Today')
  fireEvent.click(first)
  expect(nav.stack).toEqual([{ kind: 'event', id: '1' }])
})

test('the first picture comes before the details, which move nothing in it', () => {
  // Found only in the team's details and not among the matches, so "Recent" can't appear before
  // the details do.
  const last = at('3', -99, { status: { phase: 'finished' } })
  const teamDetails = { 'fb:tm:1': { team: side('fb:tm:1', 'Northgate'), next: [], last: [last] } }
  const world = {
    matches: [at('1', 2)],
    follows: {
      teams: [{ id: 'fb:tm:1', name: 'Northgate', sport: 'football' }],
      players: [{ id: 'fb:pl:1', name: 'Keeper', sport: 'football' }],
    },
    state: { teamDetails: teamDetails as never },
  }
  // The promise never settles, so a request for the details goes unanswered and the test alone
  // decides when they come, with the second `receive`.
  vi.stubGlobal('tallyfin', { call: async () => {}, snapshot: () => new Promise(() => {}) })
  // Asked for before the page exists. The request has to wait through the first picture, which has
  // no "Recent", and be met once the details bring it.
  nav.router.focusRecent()
  receive(world, everything, withoutDetails)
  render(<FollowingScreen covered={false} />)
  const headings = () => screen.getAllByRole('heading').map(({ textContent }) => textContent)
  const first = headings()
  expect(first.at(-1)).toBe('First League')
  expect(scrolledTo).toEqual([])
  receive(world)
  // The new sections come after what was drawn already, so nothing the person is looking at
  // changes its place.
  expect(headings()).toEqual([...first, 'Recent', 'Players'])
  expect(scrolledTo).toEqual(['section:recent'])
})

test('crests go from the whole tab when the person turns logos off', () => {
  const badge = { artwork: { badge: '/v1/img/team/fb:tm:1' } }
  const home = { ...side('fb:tm:1', 'Northgate'), ...badge }
  const teamDetails = { 'fb:tm:1': { team: { ...home, sport: 'football' }, next: [], last: [] } }
  const world = {
    matches: [match('football', 'live', { home }), at('1', 2, { home }), at('2', -9, { home })],
    follows: { ...following, teams: [{ id: 'fb:tm:1', name: 'Northgate', sport: 'football' }] },
    state: { teamDetails: teamDetails as never, artworkKinds: ['teams'] },
  }
  const { container } = open(world)
  // One live, one coming and one past match each show the crest, hence at least three pictures
  // before the setting is turned off.
  expect(container.querySelectorAll('img').length).toBeGreaterThanOrEqual(3)
  receive({ ...world, settings: { showArtwork: false } })
  expect(container.querySelectorAll('img')).toHaveLength(0)
})

test('a sport’s chip narrows the week to it until the next click, and its menu mutes and unmutes it', () => {
  const matches = [at('1', 2), at('2', 3, {}, 'esports')]
  open({ matches, follows: following })
  const rows = () => screen.getAllByRole('listitem').length
  const esports = () =>
    within(screen.getByRole('toolbar', { name: 'Sports' })).getByRole('button', { name: 'Esports' })
  // Each click toggles: one row with the chip pressed, both rows with it released, then one again.
  // The loop ends with the filter on, which the next step needs.
  for (const shown of [1, 2, 1]) {
    fireEvent.click(esports())
    expect([rows(), esports().getAttribute('aria-pressed')]).toEqual([shown, `${shown === 1}`])
  }
  // The last esports match goes while its filter is still set. The page has to name the empty
  // sport and offer a way out, since a football match is hidden.
  receive({ matches: matches.slice(0, 1), follows: following })
  expect(screen.getByText('No Esports matches in the next 7 days.')).toBeDefined()
  fireEvent.click(button('Show all'))
  // One sport alone has nothing to choose from.
  expect([rows(), screen.queryByRole('toolbar')]).toEqual([1, null])

  receive({ matches, follows: following })
  // Opening the page has sent calls of its own, which would get in the way of the exact comparison
  // below.
  calls = []
  fireEvent.contextMenu(esports())
  fireEvent.click(screen.getByRole('menuitem', { name: 'Mute esports reminders and alerts' }))
  // The stubbed call mutes nothing, so the muted state has to arrive as a snapshot before the menu
  // can offer to unmute.
  receive({ matches, follows: following, settings: { mutedSports: new Set(['esports']) } })
  fireEvent.contextMenu(esports())
  fireEvent.click(screen.getByRole('menuitem', { name: 'Unmute esports' }))
  expect(calls).toEqual([
    ['following.setSportMuted', ['esports', true]],
    ['following.setSportMuted', ['esports', false]],
  ])
})

test('the tab scrolls to what a notification or "Today" asks for, whatever the filter', () => {
  open({ matches: [at('1', 2), at('2', 3), at('3', 4, {}, 'esports')], follows: following })
  // Day anchors hold the start of the day in seconds. The kick-off is at 15:00 UTC, so 15 hours
  // earlier is midnight.
  const today = `day:${(kickOff - 15 * HOUR) / 1000}`
  fireEvent.click(button('Esports'))
  act(() => nav.router.focusWeek(kickOff + 3 * HOUR))
  // Three hours after the kick-off is match 2, which the esports filter hides. The filter has to
  // go before there is a row to scroll to.
  expect([scrolledTo, nav.router.weekSport]).toEqual([[`${today}|2`], undefined])
  act(() => nav.router.focusWeek(kickOff + 5 * DAY))
  // No match is near the day five days ahead, so the page stays where it is.
  expect(scrolledTo).toHaveLength(1)
  act(() => nav.router.focusRecent())
  fireEvent.click(button('Today'))
  act(() => nav.router.focusWeekTop())
  // This board has no "Recent" section, and the request for it ends at the week instead. "Today"
  // goes to the day and the last request to the week again.
  expect(scrolledTo.slice(1)).toEqual(['section:week', today, 'section:week'])
})

test('with more than eight teams a narrow window names only those that their crests don’t', () => {
  const names = ['Arsenal', 'Arsenal Women', 'Ajax', 'Lyon', 'Roma', 'Celtic', 'Basel', 'Porto', 'Genk']
  const teams = names.map((name) => ({ id: `fb:tm:${name}`, name, sport: 'football' }))
  // A chip has a title only when its crest replaces its name in a narrow window, so the titles
  // list the chips that are shortened. `flatMap` drops the empty ones.
  const titled = () =>
    within(screen.getByRole('region', { name: 'For you' }))
      .getAllByRole('button')
      .flatMap(({ title }) => title || [])
  // Ajax and Lyon get the same badge, so their crests can't tell them apart.
  const twin = { team: { artwork: { badge: '/v1/img/team/twin' } }, next: [], last: [] }
  const state = {
    sports: [{ key: 'football', name: 'Football', live: true }],
    artworkKinds: ['teams'],
    teamDetails: { 'fb:tm:Ajax': twin, 'fb:tm:Lyon': twin },
  } as unknown as AppStateData
  // Eight teams without Arsenal, which is still few enough for all names to stay.
  open({ follows: { teams: teams.slice(1) }, state })
  expect(titled()).toEqual([])
  receive({ follows: { teams }, state })
  // With the ninth team chips are shortened, but not the two Arsenals or the two clubs with one
  // badge. Roma and the four after it are, and so is the button that adds a team.
  expect(titled()).toEqual([...names.slice(4), 'Add a team'])
})

test.each([
  [false, /^Northgate 2, Southport 1/],
  [true, /^Northgate v Southport, scores hidden/],
])('a match marked as watched is read out, with all scores hidden: %s', async (spoilerMode, words) => {
  const score = { home: 2, away: 1 }
  const missed = match('football', 'finished', { id: 'missed', startTime: kickOff - 5 * HOUR, score })
  // `receive` replaces the whole `shield`, so its other defaults have to be spread in here.
  const shield = { ...standard.shield, events: new Set(['missed']) }
  open({ matches: [missed], settings: { shield, spoilerMode } })
  render(<Announcer />)
  fireEvent.click(button('Mark as watched'))
  // Lets the promise of the stubbed call settle and runs timers that are due at once. The
  // announcement comes only after that.
  await act(() => vi.advanceTimersByTimeAsync(0))
  expect(document.querySelector('[aria-live]')!.textContent).toMatch(words)
})

test('a match that will be caught up on names its day once, also when it is over', () => {
  const ids = new Set(['later', 'missed'])
  open({
    matches: [at('later', 72), at('missed', -96, { status: { phase: 'finished' } })],
    settings: { shield: { ...standard.shield, events: ids, catchUp: ids } },
  })
  // The lookahead refuses a name with "Tue" in it twice. The later match starts 72 hours on, on
  // Tuesday 20 October.
  expect(button(/^(?!.*Tue.*Tue).*Tue/)).toBeDefined()
  // The finished match was 96 hours ago, on Tuesday 13 October, and bears its day in the
  // description.
  expect(button(/full time/).getAttribute('aria-description')).toBe('Tue 13 Oct')
})

test('of two matches that clash, the one to watch is picked in its row’s menu', () => {
  // Both start at 18:00 and both are pinned below, which makes them clash. The other home side
  // gives the second row a name to find it by.
  const matches = [at('1', 3), at('2', 3, { home: side('x', 'Rovers') })]
  open({ matches, follows: following, settings: { pinnedEventIds: ['1', '2'] } })
  fireEvent.contextMenu(button(/^Rovers/))
  fireEvent.click(screen.getByRole('menuitem', { name: 'Watch this' }))
  expect(calls.at(-1)).toEqual([
    'following.watchThis',
    [expect.objectContaining({ eventIds: ['1', '2'] }), '2'],
  ])
})

test('what waits, what was missed and what is followed one by one each have their actions', () => {
  const video = 'https://www.twitch.tv/videos/123'
  const missed = match('esports', 'finished', { id: 'missed', startTime: kickOff - 5 * HOUR })
  const shield = { ...standard.shield, events: new Set(['missed']) }
  // A dismissal is sent as the kind and the old id together, so Okoro becomes `player:8`.
  const waiting = [
    { kind: 'team', oldId: '7', name: 'Rovers', sport: 'football' },
    { kind: 'player', oldId: '8', name: 'Okoro', sport: 'football' },
  ]
  open({
    matches: [missed],
    settings: { shield },
    state: {
      replays: {
        missed: { replay: { url: video, platform: 'twitch', at: kickOff }, fetchedAt: kickOff },
      },
    },
    follows: {
      footballGeneration: 2,
      unmatched: waiting,
      unmatchedNotice: 2,
      players: [{ id: 'p', name: 'Novak', sport: 'tennis' }],
      moments: [{ kind: 'derbies', scope: 'football', name: 'Football derbies' }],
      events: [
        {
          id: 'e',
          sport: 'football',
          homeName: 'Rovers',
          awayName: 'United',
          startTime: '2026-10-24T15:00:00Z',
        },
      ],
    },
  })
  expect(calls).toEqual([['following.recordWeekViewed', []]])
  calls = []
  // "Football derbies" comes last because its click opens a menu, and the "Unfollow" clicked next
  // is in that menu.
  for (const name of ['OK', 'Dismiss Okoro', 'Mark as watched', 'Replay on Twitch', 'Football derbies']) {
    fireEvent.click(button(name))
  }
  fireEvent.click(screen.getByRole('menuitem', { name: 'Unfollow' }))
  // A click on a followed match opens its page, so its menu needs the right button, unlike the
  // menu of the moment above.
  fireEvent.contextMenu(button('Rovers v United, Sat 24 Oct'))
  fireEvent.click(screen.getByRole('menuitem', { name: 'Unfollow' }))
  expect(calls).toEqual([
    ['follows.clearUnmatchedNotice', []],
    ['follows.dismissUnmatched', ['player:8']],
    ['following.markWatched', ['missed']],
    ['shell.openExternal', [video]],
    ['follows.unfollowMoment', ['derbies:football']],
    ['follows.unfollowEvent', ['e']],
  ])
  expect(screen.queryByRole('button', { name: 'Re-follow Okoro' })).toBeNull()
  fireEvent.click(button('Re-follow Rovers'))
  // The search in Browse is filled in with the old name and limited to teams of that sport.
  expect([nav.section, nav.router.takeSearchRequest()]).toEqual([
    'browse',
    { query: 'Rovers', sport: 'football', scope: 'teams' },
  ])
})

test('a followed match without a time bears the day that is meant, west of Greenwich too', () => {
  // Months count from 0, so this is midnight UTC on 31 October. In Los Angeles that moment is
  // still 17:00 on Friday the 30th, which would be the wrong day for a match with no time set.
  const startTime = Date.UTC(2026, 9, 31)
  const far = match('football', 'scheduled', { startTime, status: { detail: 'Time TBD' } })
  const event = { ...FollowedEvent.from(far), startTime: new Date(startTime).toISOString() }
  open({ matches: [far], follows: { events: [event] }, settings: { timeZoneId: 'America/Los_Angeles' } })
  expect(button('Northgate v Southport, Sat 31 Oct')).toBeDefined()
})

// Their clocks are 25 hours apart, so that no computer's own time zone passes for both.
test.each([
  ['Pacific/Pago_Pago', 'Fri 30 Oct'],
  ['Pacific/Kiritimati', 'Sun 1 Nov'],
])('in %s the followed matches are on %s, whether the service still has them or not', (timeZoneId, day) => {
  // 10:30 UTC on Saturday is 23:30 on Friday in Pago Pago, 11 hours behind, and 0:30 on Sunday in
  // Kiritimati, 14 hours ahead.
  const startTime = Date.UTC(2026, 9, 31, 10, 30)
  const known = match('football', 'scheduled', { startTime })
  const event = { ...FollowedEvent.from(known), startTime: new Date(startTime).toISOString() }
  // The copy with the id `gone` has no match behind it, so its row can draw only on what was
  // stored with the follow. Both rows must name the same day.
  open({ matches: [known], follows: { events: [event, { ...event, id: 'gone' }] }, settings: { timeZoneId } })
  expect(screen.getAllByRole('button', { name: `Northgate v Southport, ${day}` })).toHaveLength(2)
})

// With the home team followed as well, the live match is drawn as a tile instead of a row, and
// both ways of drawing have to leave the other match alone.
test.each([
  ['row', following],
  ['live tile', { ...following, teams: [league('fb:tm:1')] }],
])('a goal redraws its own match’s %s alone', (_, follows) => {
  const other = at('2', 3, { home: side('x', 'Rovers') })
  const live = (home: number) => match('football', 'live', { id: '1', score: { home, away: 0 } })
  open({ matches: [live(0), other], follows })
  const row = button(/^Rovers/)
  const changes = new MutationObserver(() => {})
  changes.observe(row.closest('li')!, {
    subtree: true,
    childList: true,
    attributes: true,
    characterData: true,
  })
  const changed = ['state.knownEvents', 'state.liveEvents']
  // The clone has equal contents but a new identity, as after a real transfer. A row that compared
  // by reference would be drawn again here.
  receive({ matches: [live(1), structuredClone(other)], follows }, changed)
  expect(button(/Northgate 1, Southport 0/)).toBeDefined()
  // `takeRecords` returns the changes that the observer has queued but not delivered. Nothing is
  // awaited after `receive`, so none can have gone to the empty callback.
  expect([changes.takeRecords(), button(/^Rovers/)]).toEqual([[], row])
})

const over = {
  id: 'over',
  sport: 'football',
  homeName: 'Northgate',
  awayName: 'Southport',
  startTime: new Date(kickOff - DAY).toISOString(),
}
/**
 * The player's `teamIds` tie Okoro to the home side of the past match, which gives the line-up
 * case below a row to change.
 */
const follows = {
  ...following,
  players: [{ id: 'p', name: 'Okoro', sport: 'football', teamIds: ['fb:tm:1'] }],
  events: [over],
}
/**
 * Runs from a day before the current time to a day after it, in the league `fb:lg:1`, so it is
 * open while the test runs.
 */
const reward: RewardCampaign = {
  id: 'r',
  competitionId: 'fb:lg:1',
  title: 'Scarf',
  platform: 'twitch',
  sourceUrl: 'https://rewards.test',
  startsAt: kickOff - DAY,
  endsAt: kickOff + DAY,
  summary: 'Watch for an hour.',
}

// Each case changes one thing that rows read from outside their own match, and names the only
// section whose version moves.
test.each<[string, string, World]>([
  ['hidden scores', 'settings', { settings: { spoilerMode: true } }],
  ['another time zone', 'settings', { settings: { timeZoneId: 'Asia/Tokyo' } }],
  ['pins that clash', 'settings', { settings: { pinnedEventIds: ['next', 'rival'] } }],
  ['a followed side', 'follows', { follows: { ...follows, teams: [league('fb:tm:1')] } }],
  ['a reward', 'state.rewards', { state: { rewards: [reward] } }],
  ['a line-up', 'state.playerStatus', { state: { playerStatus: { over: { p: 'bench' } } } }],
])('rows drawn before %s read like those of a page opened after it', (_, section, change) => {
  const world = {
    matches: [
      match('football', 'live', { id: 'live' }),
      at('next', 3),
      at('rival', 3, { home: side('x', 'Rovers') }),
      match('football', 'finished', { id: 'over', startTime: kickOff - DAY, winnerSide: 'home' }),
    ],
    follows,
  }
  // Ids and the attributes that refer to them are generated for each mount, so they are cut out
  // before two pages are compared.
  const reading = () =>
    Array.from(document.querySelectorAll('li'), (row) =>
      row.innerHTML.replace(/ (id|aria-\w+by)="[^"]*"/g, ''),
    )
  const { unmount } = open(world)
  const before = reading()
  // Rows already drawn have to notice the change themselves. One that `isDrawnAlike` wrongly holds
  // back keeps its old text and fails the last comparison.
  receive({ ...world, ...change }, [section])
  const after = reading()
  unmount()
  open({ ...world, ...change })
  // Without this a change that reaches no row would pass, as all three readings would be equal.
  expect(after).not.toEqual(before)
  expect(after).toEqual(reading())
})

test('the clock ticks with the minute, and by the hour under another page', () => {
  const late = () => screen.queryAllByText('Delayed').length
  const { rerender } = open({ matches: [at('1', 0)], follows: following })
  // A covered page asks for the time once an hour instead of once a minute.
  rerender(<FollowingScreen covered />)
  act(() => vi.advanceTimersByTime(59 * MINUTE))
  // After 59 minutes the match is long past its start, but the covered page still works with the
  // time of its last tick.
  expect(late()).toBe(0)
  // Completes the hour, with 5 milliseconds to spare for the tick to fire.
  act(() => vi.advanceTimersByTime(MINUTE + 5))
  expect(late()).toBe(1)
})
