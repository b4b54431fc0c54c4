// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { FollowsState } from '../../../../core/follows/FollowsState'
import type { Event } from '../../../../core/model/Event'
import { AppSettings } from '../../../../core/settings/AppSettings'
import { initialData } from '../../../../core/snapshot/AppStateData'
import { DAY, MINUTE } from '../../../../core/time/iso'
import type { SnapshotSections } from '../../../../shared/AppSnapshot'
import { kickOff, match } from '../../../../testing/match'
import { appSnapshot } from '../../../../testing/snapshot'
import { snapshotStore } from '../snapshot/SnapshotStore'
import { FlyoutPage } from './FlyoutPage'

// Not in the computer's own zone.
const settings = { ...AppSettings.make(), timeZoneId: 'Asia/Kathmandu' }
/**
 * One follow for each sport that the tests draw: a team for football, and a whole competition for
 * the race, which has no sides to follow.
 */
const follows = FollowsState.decodeOrThrow({
  teams: [{ id: 'fb:tm:1', name: 'Northgate', sport: 'football' }],
  competitions: [{ id: 'fo:lg:1', name: 'Formula 1', sport: 'formula-1' }],
})
let calls: unknown[][]
/**
 * Never set back between tests: they share the one snapshotStore, so each open() hands it a higher
 * number than the last.
 */
let revision = 0

beforeEach(() => {
  vi.useFakeTimers({ now: kickOff })
  calls = []
  // bridge() looks for this global on every call, so each request of the page ends up in calls as
  // its path and its arguments.
  vi.stubGlobal('tallyfin', {
    call: async (...call: unknown[]) => void calls.push(call),
    onBarAnnounce: () => () => {},
  })
})
afterEach(() => {
  // Unmounting comes first, while the fake timers and the stubbed bridge that the page's effects
  // use are still in place.
  cleanup()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/**
 * Puts a snapshot into the store and only then renders, so the first render already has the
 * matches. The sections are spread last, which lets a test replace the settings or add a pause.
 */
function open(matches: readonly Event[], sections: Partial<SnapshotSections> = {}) {
  const knownEvents = Object.fromEntries(matches.map((one) => [one.id, one]))
  const liveEvents = matches.filter(({ status }) => status.phase === 'live')
  const state = { ...initialData, updatedAt: kickOff, knownEvents, liveEvents }
  revision += 1
  const changed = [
    'state.updatedAt',
    'state.knownEvents',
    'state.liveEvents',
    'settings',
    'alertsPausedUntil',
  ]
  const versions = Object.fromEntries(changed.map((name) => [name, revision]))
  act(() => snapshotStore.receive(appSnapshot({ state, follows, settings, ...sections }, revision, versions)))
  return render(<FlyoutPage />).container
}

/**
 * The spread of more is shallow: a status given there replaces the whole status, which is why the
 * untimed match names its phase again.
 */
const later = (id: string, hours: number, more: Partial<Event> = {}) => ({
  ...match('football', 'scheduled', { id, startTime: kickOff + hours * 60 * MINUTE }),
  ...more,
})
/**
 * Picks rows by the day in their label. The button of a live match, such as "Northgate 2,
 * Southport 1, 63 minutes", names no day and is left out.
 */
const rows = () =>
  screen
    .queryAllByRole('button', { name: /, (Today|Tomorrow|Tue)/ })
    .map((row) => row.getAttribute('aria-label'))

test('lists what is live and the next three matches, each once and in the words of its day', () => {
  // The postponed match gets no row, as only the scheduled phase counts. The one with three play
  // dates must come once, under its first day, and its missing away side reads TBA.
  open([
    match('football', 'live', { id: 'now', score: { home: 2, away: 1 }, status: { clock: "63'" } }),
    match('football', 'postponed', { id: 'off', startTime: kickOff + 60 * MINUTE }),
    later('several days', 2, { playDates: ['1', '2', '3'], away: undefined as never }),
    later('untimed', 24, { status: { phase: 'scheduled', detail: 'Time TBD' } }),
    match('formula-1', 'scheduled', {
      id: 'race',
      startTime: kickOff + 3 * DAY,
      competitionName: 'Belgian Grand Prix',
      round: 'race',
    }),
    later('fourth', 100),
  ])
  expect(screen.getByRole('button', { name: 'Northgate 2, Southport 1, 63 minutes' })).toBeTruthy()
  expect(rows()).toEqual([
    'Northgate v TBA, First League, Today at 10:45 PM',
    'Northgate v Southport, First League, Tomorrow, TBD',
    'Belgian Grand Prix · Race, Belgian Grand Prix, Tue 20 Oct at 8:45 PM',
  ])
})

test('what is pressed is told to the main process', () => {
  const live = match('football', 'live', { id: 'now' })
  // With its id among the shield's events the live match counts as watched later, so its toggle
  // starts pressed and its scores are hidden.
  const shield = { ...settings.shield, events: new Set(['now']) }
  open([live, later('next', 2)], { settings: { ...settings, shield } })
  const toggle = screen.getByRole('button', { name: 'Watch later for Northgate v Southport' })
  expect(toggle.getAttribute('aria-pressed')).toBe('true')
  // Mounting has already made calls, the window's height among them. They are dropped so that the
  // list below holds the clicks alone.
  calls = []
  fireEvent.click(toggle)
  fireEvent.click(screen.getByRole('button', { name: /scores hidden/ }))
  fireEvent.click(screen.getByRole('button', { name: /Today at/ }))
  fireEvent.click(screen.getByRole('button', { name: 'Open Tallyfin' }))
  fireEvent.click(screen.getByRole('button', { name: 'Settings' }))
  fireEvent.click(screen.getByRole('switch', { name: 'Pause alerts' }))
  // Nothing has to be awaited: a request reaches the stub within the click itself. No pause is set
  // in this snapshot, so the switch asks for one of an hour.
  expect(calls).toEqual([
    ['following.toggleWatchLater', ['now']],
    ['shell.openMatch', ['now']],
    ['shell.openMatch', ['next']],
    ['shell.openApp', []],
    ['shell.openSettings', []],
    ['quick.pauseAlerts', ['hour']],
  ])
})

test('a pause names its end, and is over within half a minute of it without any news', () => {
  // The clock stands at 8:45 PM in the settings' zone, so 42 minutes on is the 9:27 PM of the
  // note.
  const page = open([], { alertsPausedUntil: kickOff + 42 * MINUTE })
  const pause = screen.getByRole<HTMLInputElement>('switch')
  expect(page.textContent).toContain('No followed match is live or coming up this week.')
  expect([pause.checked, page.textContent]).toEqual([
    true,
    expect.stringContaining('Alerts are paused until 9:27 PM.'),
  ])
  // Only time passes here, and no snapshot is received. The extra half minute leaves room for the
  // page's clock to tick once after the end of the pause.
  act(() => vi.advanceTimersByTime(42.5 * MINUTE))
  expect([pause.checked, page.textContent]).toEqual([false, expect.not.stringContaining('paused')])
})
