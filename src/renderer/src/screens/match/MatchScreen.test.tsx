// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { FollowedEvent } from '../../../../core/follows/FollowedEvent'
import { FollowsState } from '../../../../core/follows/FollowsState'
import type { Event } from '../../../../core/model/Event'
import { AppSettings } from '../../../../core/settings/AppSettings'
import { initialData } from '../../../../core/snapshot/AppStateData'
import { MINUTE, SECOND } from '../../../../core/time/iso'
import type { SnapshotSections } from '../../../../shared/AppSnapshot'
import { kickOff, match } from '../../../../testing/match'
import { appSnapshot } from '../../../../testing/snapshot'
import { withoutMotion } from '../../../../testing/withoutMotion'
import { Announcer } from '../../app/Announcer'
import { nav } from '../../app/navigation/nav'
import { snapshotStore } from '../../app/snapshot/SnapshotStore'
import { MatchScreen } from './MatchScreen'

// Not in the computer's own zone.
const settings = { ...AppSettings.make(), timeZoneId: 'Asia/Kathmandu' }
let calls: unknown[][]
/**
 * Answers by bridge path, looked up anew at each call, so a test can change them while the page is
 * open. A path without an entry is still recorded and resolves to undefined.
 */
let answers: Record<string, () => unknown>
/**
 * Not reset between tests: the snapshot store is a module shared by them all, so the number keeps
 * rising with each snapshot it is given.
 */
let revision = 0

beforeAll(withoutMotion)
beforeEach(() => {
  vi.useFakeTimers({ now: kickOff })
  calls = []
  answers = {}
  // The path is pushed before the answer is worked out, so a read that fails or is left open still
  // counts as asked. Being async, it also turns a throw in an answer into a rejected promise.
  const call = async (path: string, args: unknown[]) => {
    calls.push([path, ...args])
    return answers[path]?.()
  }
  vi.stubGlobal('tallyfin', { call, onBarAnnounce: () => () => {} })
})
afterEach(() => {
  cleanup()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/**
 * Gives all the listed sections the new revision. Sections replace the defaults whole, so a test
 * with its own settings has to spread the shared ones to keep the time zone. Called bare, it ends
 * an outage or an offline spell that an earlier call set up.
 */
function receive(sections: Partial<SnapshotSections> = {}) {
  revision += 1
  const names = [
    'state.isOffline',
    'state.lastError',
    'state.updatedAt',
    'state.knownEvents',
    'state.liveEvents',
    'settings',
    'follows',
    'build',
  ]
  const versions = Object.fromEntries(names.map((name) => [name, revision]))
  act(() => snapshotStore.receive(appSnapshot({ settings, ...sections }, revision, versions)))
}

/**
 * The answer is built at each read, so updatedAt is the fake time of that read and not of this
 * call. The envelope is spread last and can replace a field, as the stale answer without sources
 * does.
 */
function serve(event: Event, envelope: object = {}) {
  answers['match.load'] = () => ({
    data: event,
    updatedAt: Date.now(),
    stale: false,
    sources: ['highlightly'],
    artwork: [],
    ...envelope,
  })
}

const page = (covered = false) => <MatchScreen route={{ kind: 'event', id: 'm' }} covered={covered} />
const pass = (time: number) => act(() => vi.advanceTimersByTimeAsync(time))
const count = (path: string) => calls.filter(([called]) => called === path).length
/**
 * The snapshot goes in before the render, and pass(0) lets the first read settle, so an online
 * page starts its test with one match.load counted.
 */
const open = async (sections?: Partial<SnapshotSections>) => {
  receive(sections)
  const view = render(page())
  await pass(0)
  return view
}

test('a match is read every half minute in play, every five minutes else, and never under another page', async () => {
  serve(match('football', 'live'))
  const { rerender } = await open()
  await pass(60 * SECOND)
  expect(count('match.load')).toBe(3)
  // Three reads so far: on opening, at 30 and at 60 seconds. The page learns of the new phase only
  // from the fourth, 30 seconds on. From there it waits 300 seconds: still four after 299, five
  // one second later.
  serve(match('football', 'finished'))
  await pass(30 * SECOND)
  await pass(299 * SECOND)
  expect(count('match.load')).toBe(4)
  await pass(SECOND)
  expect(count('match.load')).toBe(5)

  rerender(page(true))
  await pass(60 * MINUTE)
  expect(count('match.load')).toBe(5)
  let answer = (_: unknown) => {}
  answers['match.load'] = () => new Promise((resolve) => (answer = resolve))
  // Uncovering reads at once, before a timer has run. The page is covered again while that read is
  // open, so its answer must be dropped when it comes.
  rerender(page())
  expect(count('match.load')).toBe(6)
  rerender(page(true))
  answer({ data: match('football', 'live', { competitionName: 'Late' }), sources: [] })
  await pass(0)
  expect(screen.queryByText(/Late/)).toBeNull()
})

test('a failure never takes what is shown, and the page fills itself once the service answers', async () => {
  const back = vi.spyOn(nav.router, 'back')
  answers['match.load'] = () => Promise.reject(new Error('No answer.'))
  await open()
  expect(screen.getByText("Couldn't load").parentElement?.textContent).toContain('No answer.')
  fireEvent.click(screen.getByRole('button', { name: 'Back' }))
  expect(back).toHaveBeenCalledOnce()

  serve(match('football', 'live'))
  await pass(300 * SECOND)
  expect(screen.getByText('Source: Highlightly')).toBeTruthy()
  answers['match.load'] = () => Promise.reject(new Error('No answer.'))
  await pass(30 * SECOND)
  expect(screen.getByText('No answer.')).toBeTruthy()
  expect(screen.getByText('Source: Highlightly')).toBeTruthy()
  // A read that succeeds clears the error even if its data is stale. Its updatedAt is the moment
  // of the read, hence "just now".
  serve(match('football', 'live'), { stale: true, sources: [] })
  await pass(30 * SECOND)
  expect(screen.queryByText('No answer.')).toBeNull()
  expect(screen.getByText('Updated just now')).toBeTruthy()
  expect(screen.queryByText(/Source/)).toBeNull()
})

test('offline nothing is asked, and the page fills itself as soon as the connection is back', async () => {
  serve(match())
  await open({ state: { ...initialData, isOffline: true } })
  await pass(300 * SECOND)
  expect([count('match.load'), screen.getAllByText('Loading the match').length]).toEqual([0, 1])
  receive()
  await pass(0)
  expect(screen.getByText('Football, First League')).toBeTruthy()
})

test('a page that failed is read again as soon as the service answers', async () => {
  answers['match.load'] = () => Promise.reject(new Error('No answer.'))
  await open({ state: { ...initialData, lastError: 'No answer.' } })
  expect(screen.getByText("Couldn't load")).toBeTruthy()
  serve(match())
  // No time passes from here on, so it is the cleared lastError that sets off the read, not the
  // five-minute wait.
  receive()
  await pass(0)
  expect(screen.getByText('Football, First League')).toBeTruthy()
})

test('at the end of an outage a page says what it failed with only if that lasts', async () => {
  const outage = { state: { ...initialData, lastError: 'No answer.', updatedAt: Date.now() } }
  serve(match('football', 'live'))
  await open()
  answers['match.load'] = () => Promise.reject(new Error('No answer.'))
  receive(outage)
  await pass(900 * SECOND)
  let answer = (_: unknown) => {}
  // The read stays open until the test refuses it by hand. For 999 milliseconds after the outage
  // neither an error nor a stale text may show; at 1000 the refusal is in and its message appears.
  answers['match.load'] = () => new Promise((_, refuse) => (answer = refuse))
  receive()
  await pass(SECOND - 1)
  expect(screen.queryByText(/^No answer|^Updated/)).toBeNull()
  answer(new Error('No answer.'))
  await pass(1)
  expect(screen.getByText('No answer.')).toBeDefined()
})

test('a kick-off, a goal or an abandonment that the program hears of is read at once', async () => {
  const known = (event: Event, liveEvents: Event[] = []) => ({
    state: { ...initialData, knownEvents: { m: event }, liveEvents },
  })
  const live = match('football', 'live', { id: 'm' })
  const goal = { ...live, score: { home: 1, away: 0 } }
  serve(live)
  await open(known(match()))
  // Opening made one read. The phase turning to live makes two and the score three. A copy of the
  // same goal is a new object with nothing new in it and adds none. Leaving liveEvents while
  // knownEvents still has the match in play makes four.
  const news = [known(live, [live]), known(goal, [goal]), known(goal, [{ ...goal }]), known(goal)]
  const reads = []
  for (const sections of news) {
    receive(sections)
    await pass(0)
    reads.push(count('match.load'))
  }
  expect(reads).toEqual([2, 3, 3, 4])
})

test('an estimate stands below the planned start and is counted once an opening, and a recording asked for once', async () => {
  // One minute before the planned start, 20:45 against 20:46 in Kathmandu, so the two texts can't
  // be taken for each other.
  const estimate = { startTime: kickOff, confidence: 'medium', basis: 'schedule', at: kickOff } as const
  serve(match('esports', 'scheduled', { startTime: kickOff + MINUTE, estimate }))
  await open()
  expect(screen.getByText('Northgate v Southport, 20:46')).toBeTruthy()
  expect(screen.getByText('Next up, about 8:45 PM · medium confidence')).toBeTruthy()
  // Ten minutes bring new reads and a later clock, and with them new models, but the match keeps
  // its id and so is counted once.
  await pass(10 * MINUTE)
  expect(count('match.recordEstimateShown')).toBe(1)

  const finished = match('esports', 'finished')
  const shield = { ...settings.shield, events: new Set([finished.id]) }
  serve(finished)
  receive({ settings: { ...settings, shield } })
  // Long enough for a five-minute read to bring in the finished match and for another to follow
  // it. The id is expected inside a list because askReplays takes one.
  await pass(10 * MINUTE)
  expect(calls.filter(([path]) => path === 'detail.askReplays')).toEqual([
    ['detail.askReplays', [finished.id]],
  ])
})

const followed = { ...FollowsState.make(), events: [FollowedEvent.from(match())] }

test.each<[string, Event, Partial<SnapshotSections>, string]>([
  ['to come', match(), {}, 'Pin Reminders Alarm Share Follow'],
  ['postponed', match('football', 'postponed'), {}, 'Pin Share Follow'],
  ['in play', match('football', 'live'), {}, 'Pin Alarm Share Follow'],
  ['over', match('football', 'finished'), {}, 'Pin Share'],
  ['over and followed', match('football', 'finished'), { follows: followed }, 'Pin Share Following'],
  ['without sides', match('formula-1', 'live'), {}, 'Pin Alarm Follow'],
])('the controls of a match %s', async (_, event, sections, controls) => {
  serve(event)
  await open(sections)
  const buttons = screen.getByRole('toolbar', { name: 'This match' }).querySelectorAll('button')
  expect([...buttons].map(({ textContent }) => textContent).join(' ')).toBe(controls)
})

test('each control is one call, and shows what the next snapshot says', async () => {
  const event = match('football', 'live', { score: { home: 2, away: 1 } })
  serve(event)
  await open()
  render(<Announcer />)
  // These clicks have a detail of 0, as a click from the keyboard does, so the guard against
  // double clicks on "Follow" lets them through.
  const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }))
  press('Pin to system tray and score bar')
  press('Follow this match')
  fireEvent.click(screen.getByRole('switch', { name: 'Watch later' }))
  const shield = { ...settings.shield, events: new Set([event.id]) }
  receive({ follows: followed, settings: { ...settings, shield, pinnedEventIds: [event.id] } })
  press('Unpin from system tray and score bar')
  // The end of a double click on "Follow".
  fireEvent.click(screen.getByRole('button', { name: 'Unfollow this match' }), { detail: 2 })
  press('Unfollow this match')
  press('Mark as watched')
  // The call left out is the match.load of the opening. There is one unfollow and not two, because
  // the click with a detail of 2 was ignored.
  expect(calls.slice(1)).toEqual([
    ['pins.pin', event.id],
    ['match.followMatch', event.id],
    ['following.setShield', true, event.id],
    ['pins.unpin', event.id],
    ['match.unfollowMatch', event.id],
    ['following.markWatched', event.id],
  ])
  // The score is what it was pressed for.
  await pass(0)
  expect(screen.getByText(/^Northgate 2, Southport 1/)).toBeDefined()
})

test('each name on the board opens its own team', async () => {
  serve(match())
  await open()
  const opened = ['Northgate', 'Southport'].map((name) => {
    fireEvent.click(screen.getByRole('button', { name: `Open ${name}` }))
    return nav.router.current
  })
  expect(opened).toEqual([
    { kind: 'team', id: 'fb:tm:1' },
    { kind: 'team', id: 'fb:tm:2' },
  ])
})

test('copying the picture says how it went, until four seconds after the last answer', async () => {
  serve(match())
  await open()
  const results = [true, false]
  answers['match.copyCardImage'] = () => results.shift()
  const copy = async () => {
    fireEvent.click(screen.getByRole('button', { name: 'Share this match' }))
    fireEvent.click(screen.getByText('Copy as image'))
    const said = screen.getByRole('toolbar').querySelector('[aria-live]')!
    const before = said.textContent
    await pass(0)
    return [before, said.textContent, said] as const
  }
  expect((await copy()).slice(0, 2)).toEqual(['Copying the image…', 'Copied the image.'])
  await pass(3 * SECOND)
  const [, failed, said] = await copy()
  // Six seconds after the first answer and three after the second the text must still stand, so
  // the first answer's four seconds may not clear it. One more second makes four after the second
  // answer, and it goes.
  await pass(3 * SECOND)
  expect([failed, said.textContent]).toEqual(["Couldn't copy the image.", "Couldn't copy the image."])
  await pass(SECOND)
  expect(said.textContent).toBe('')
})

test('a derby is suggested by those who follow a side, where there is somebody to write to', async () => {
  const follows = FollowsState.decodeOrThrow({
    teams: [{ id: 'fb:tm:1', name: 'Northgate', sport: 'football' }],
  })
  serve(match())
  // Following the home side isn't enough with the default build: the link also needs an address to
  // write to.
  await open({ follows })
  const link = () => screen.queryByRole('button', { name: 'Suggest a derby' })
  expect(link()).toBeNull()
  receive({ follows, build: { ...appSnapshot().build, supportEmail: 'help@service.test' } })
  expect(link()).not.toBeNull()
})
