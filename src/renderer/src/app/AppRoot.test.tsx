// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { useState } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { FollowsState } from '../../../core/follows/FollowsState'
import type { Route } from '../../../core/shell/Route'
import { type AppStateData, initialData } from '../../../core/snapshot/AppStateData'
import type { SnapshotSections } from '../../../shared/AppSnapshot'
import { match } from '../../../testing/match'
import { appSnapshot } from '../../../testing/snapshot'
import { AppRoot } from './AppRoot'
import { nav } from './navigation/nav'
import { routeTitle } from './navigation/routeTitle'
import { type ScreenProps, screens } from './navigation/screenFor'
import { useScreenLabel } from './navigation/useScreenLabel'
import { snapshotStore } from './snapshot/SnapshotStore'

// The window is the same whatever its screens.
Object.assign(screens, {
  following: async () => Rows,
  team: async () => TeamPage,
  player: async () => PlayerPage,
  // The outer function is the loader, as for the other screens; the inner one is the component it
  // gives.
  onboarding: async () => () => <p>Welcome</p>,
})

/**
 * Set by `Rows` whenever it renders, so that a test can change the list from outside, even while
 * another page covers it.
 */
let setRows: (rows: string[]) => void

function Rows() {
  const [rows, set] = useState(['Row'])
  setRows = set
  return rows.map((row) => (
    <button key={row} type="button">
      {row}
    </button>
  ))
}

function TeamPage({ route, covered }: ScreenProps<'team'>) {
  useScreenLabel(route, `Team ${route.id}`)
  return (
    <>
      <input aria-label={`Notes on ${route.id}`} />
      {covered && 'covered'}
    </>
  )
}

let setPlayer: (answer: { name?: string; error?: string }) => void

/**
 * Has neither name nor error until a test calls `setPlayer`, like a page still waiting for its
 * answer.
 */
function PlayerPage({ route }: ScreenProps<'player'>) {
  const [answer, set] = useState<Parameters<typeof setPlayer>[0]>({})
  setPlayer = set
  useScreenLabel(route, answer.name, answer.error)
  return null
}

/**
 * Keeps rising from test to test, because the snapshot store is shared by them all.
 */
let revision = 0

beforeEach(() => {
  vi.stubGlobal('tallyfin', {
    call: async () => ({ waitMs: 0 }),
    onNavigate: () => {},
    onBarAnnounce: () => () => {},
  })
  // The navigation is shared too, so each test starts from the same tab.
  nav.select('following')
})
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

function snapshotOf(sections: Partial<SnapshotSections> = {}, state: Partial<AppStateData> = {}) {
  revision += 1
  const versions = { onboarding: revision, settings: revision }
  return appSnapshot({ ...sections, state: { ...initialData, ...state } }, revision, versions)
}

/**
 * The store gets its snapshot before the first render. The async `act` then lets the screen's
 * loader settle, so the page is there when this returns.
 */
async function show(sections: Partial<SnapshotSections> = {}) {
  act(() => snapshotStore.receive(snapshotOf(sections)))
  await act(async () => void render(<AppRoot />))
}

const go = (step: () => void) => act(async () => step())
const heading = () => screen.queryByRole('heading', { level: 1 })?.textContent

test('a covered page is told so, and found again as it was left', async () => {
  await show()
  const region = screen.getByRole('main')
  // Setting the position is followed by an event of its own, so that the page hears of the
  // scrolling.
  region.scrollTop = 70
  fireEvent.scroll(region)
  screen.getByRole('button', { name: 'Row' }).focus()
  await go(() => nav.push({ kind: 'team', id: 'a' }))
  expect([heading(), region.scrollTop, document.activeElement?.textContent]).toEqual(['Team a', 0, 'Team a'])
  const notes = screen.getByRole<HTMLInputElement>('textbox', { name: 'Notes on a' })
  notes.value = 'Fast'
  await go(() => nav.push({ kind: 'team', id: 'b' }))
  // The first page stays mounted beneath the second, which is why the typed note can survive. The
  // query by role no longer finds it, as a covered page is hidden from assistive technology.
  expect([heading(), screen.getByText('covered').contains(notes)]).toEqual(['Team b', true])
  expect(screen.queryByRole('textbox', { name: 'Notes on a' })).toBeNull()

  await go(nav.back)
  expect([heading(), screen.getByRole('textbox')]).toEqual(['Team a', notes])
  await go(nav.back)
  expect([heading(), region.scrollTop, document.activeElement?.textContent]).toEqual(['Following', 70, 'Row'])
  // A screen reader may have passed over the row.
  await expect.poll(() => document.querySelector('[aria-live] span')?.textContent).toBe('Following')
})

test('a page’s heading has the focus once it has its name, or will have none', async () => {
  await show()
  const focused = () => document.activeElement?.textContent
  screen.getByRole('button', { name: 'Row' }).focus()
  await go(() => nav.push({ kind: 'player', id: 'late' }))
  // Until the name is known the heading shows a general word, and focusing it would have that read
  // out. The focus waits on the body.
  expect([heading(), document.activeElement]).toEqual(['Player', document.body])
  await go(() => setPlayer({ name: 'Bukayo' }))
  expect(focused()).toBe('Bukayo')

  await go(() => nav.push({ kind: 'player', id: 'unknown' }))
  expect(document.activeElement).toBe(document.body)
  // With an error no name will come, so the heading takes the focus as it is.
  await go(() => setPlayer({ error: 'The service is down.' }))
  expect(focused()).toBe('Player')

  // A link takes the place of the page, and of the button on it that has the focus.
  await go(() => nav.push({ kind: 'team', id: 'a' }))
  screen.getByRole('textbox', { name: 'Notes on a' }).focus()
  // `show` replaces the page where `push` would cover it, so the focused input is gone and can't
  // be returned to.
  await go(() => nav.router.show({ kind: 'player', id: 'linked' }))
  expect(document.activeElement).toBe(document.body)
  await go(() => setPlayer({ name: 'Bukayo' }))
  expect(focused()).toBe('Bukayo')
  await go(() => nav.push({ kind: 'team', id: 'a' }))

  // What was pressed to get somewhere has nothing more to do; what is typed into goes on.
  screen.getByRole('button', { name: 'Back' }).focus()
  await go(nav.back)
  expect(focused()).toBe('Bukayo')
  // Unlike the Back button, a field that is typed into keeps the focus when the page beneath
  // changes.
  screen.getByRole('searchbox').focus()
  await go(nav.back)
  expect(document.activeElement).toBe(screen.getByRole('searchbox'))
})

test('the page takes the focus of what goes away while it has it, or while another page covers it', async () => {
  await show()
  const press = (name: string) => screen.getByRole('button', { name }).focus()
  press('Row')
  await go(() => nav.push({ kind: 'team', id: 'a' }))
  // The row that should get the focus back disappears while its page is covered, so on return the
  // heading has to take it.
  await go(() => setRows([]))
  await go(nav.back)
  expect(document.activeElement).toBe(screen.getByRole('heading', { level: 1 }))

  await go(() => setRows(['Row', 'Other']))
  press('Other')
  // The rows are keyed by their text, so the button for Other remains the same element and keeps
  // its focus. Only when it goes as well does the heading step in.
  await go(() => setRows(['Other']))
  expect(document.activeElement?.textContent).toBe('Other')
  await go(() => setRows([]))
  expect(document.activeElement).toBe(screen.getByRole('heading', { level: 1 }))
  await go(() => setRows(['Row']))
})

test('the first run has the window to itself', async () => {
  const { onboarding } = appSnapshot()
  await show({ onboarding: { ...onboarding, isActive: true } })
  expect([heading(), screen.queryByRole('navigation'), screen.queryByText('Row')]).toEqual([
    undefined,
    null,
    null,
  ])
  expect(screen.getByText('Welcome')).toBeDefined()
  // The next snapshot is no longer in its first run, and the ordinary window appears without a new
  // render from outside.
  await go(() => snapshotStore.receive(snapshotOf()))
  expect([heading(), screen.getByText('Row')]).toEqual(['Following', expect.anything()])
})

test('Browse opens on the first favourite until the person picks a sport there', async () => {
  const { settings } = appSnapshot()
  await show({ settings: { ...settings, favouriteSports: ['esports'] } })
  expect(nav.router.browse.sport).toBe('esports')
})

const known = match('football', 'scheduled', { id: 'known' })
const follows = FollowsState.decodeOrThrow({
  teams: [{ id: 't1', name: 'Rovers', sport: 'football' }],
  events: [
    {
      id: 'e1',
      sport: 'football',
      homeName: 'Rovers',
      awayName: 'United',
      startTime: '2026-10-17T15:00:00Z',
    },
    {
      id: 'race',
      sport: 'formula-1',
      homeName: 'Belgian Grand Prix',
      awayName: '',
      startTime: '2026-10-17T15:00:00Z',
    },
  ],
})

const pack = { title: 'Derby day', entries: [], refollow: [], skipped: 0, unresolved: [] }

// For an event, the known match comes first, then the followed one, then the title reported by the
// page, and last a general word. For a team the reported title beats the followed name. A race has
// no away side, so its first name stands alone. The id `constructor` must not be found among the
// properties that every plain object inherits.
test.each<[string, Route, string | undefined]>([
  ['Northgate v Southport', { kind: 'event', id: 'known' }, 'Reported'],
  ['Rovers v United', { kind: 'event', id: 'e1' }, 'Reported'],
  ['Belgian Grand Prix', { kind: 'event', id: 'race' }, undefined],
  ['Reported', { kind: 'event', id: 'other' }, 'Reported'],
  ['Match', { kind: 'event', id: 'other' }, undefined],
  ['Rovers', { kind: 'team', id: 't1' }, undefined],
  ['Reported', { kind: 'team', id: 't1' }, 'Reported'],
  ['Player', { kind: 'player', id: 'constructor' }, undefined],
  ['Settings', { kind: 'settings' }, undefined],
  ['Derby day', { kind: 'followPack', preview: pack }, undefined],
])('%s', (title, route, reported) => {
  nav.router.show(route)
  // Remembered after `show`, for the route then open. The second row for `other` gets the general
  // word, so the title reported in the row before isn't carried over.
  if (reported) nav.router.remember({ title: reported }, route)
  expect(routeTitle(route, snapshotOf({ follows }, { knownEvents: { known } }))).toBe(title)
})

test('a page that this build does not know says so', async () => {
  await show()
  // The cast is needed because `Route` has no such kind.
  await go(() => nav.push({ kind: 'stadium' } as unknown as Route))
  expect(screen.getByText('This page is not in this build of Tallyfin yet.')).toBeTruthy()
})
