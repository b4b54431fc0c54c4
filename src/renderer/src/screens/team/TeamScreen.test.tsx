// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { TeamDetail } from '../../../../core/model/TeamDetail'
import { initialData } from '../../../../core/snapshot/AppStateData'
import { sent, withoutDetails } from '../../../../shared/sentSnapshot'
import { match } from '../../../../testing/match'
import { appSnapshot } from '../../../../testing/snapshot'
import { nav } from '../../app/navigation/nav'
import { screenFor } from '../../app/navigation/screenFor'
import { snapshotStore } from '../../app/snapshot/SnapshotStore'
import { TeamScreen } from './TeamScreen'

// Without a URL the flags have no picture to load in these tests.
vi.mock('../../components/identity/flagUrl', () => ({ flagUrl: () => undefined }))

/**
 * Each list has one entry, so all four sections appear once this is the answer. The finished match
 * is won by the away side, which is what gives Rovers the L looked for below.
 */
const rovers: TeamDetail = {
  team: {
    id: 'fb:tm:1',
    name: 'Rovers',
    sport: 'football',
    country: 'Northern-Ireland',
    countryCode: 'GB-NIR',
  },
  next: [match()],
  last: [match('football', 'finished', { id: 'fb:m:2', winnerSide: 'away' })],
  competitions: [
    {
      id: 'fb:lg:1',
      sport: 'football',
      name: 'First League',
      type: 'league',
      capabilities: {
        live: true,
        events: true,
        standings: true,
        bracket: false,
        lineups: true,
        clips: false,
      },
    },
  ],
  players: [
    {
      id: 'fb:pl:7',
      name: 'Sam Reed',
      sport: 'football',
      number: 7,
      position: 'Keeper',
      teams: [],
      participant: false,
    },
  ],
}

/**
 * Settles the most recent bridge call only, since each new call replaces it. The load must
 * therefore be answered before a click makes another call.
 */
let answer: (detail: TeamDetail) => Promise<void>
/**
 * One entry for each bridge call, holding its arguments: the method's name first, then the list
 * passed to it.
 */
let calls: unknown[][]

beforeEach(() => {
  calls = []
  // Calls stay pending until the test answers, which leaves time to look at the screen in between.
  const call = (...call: unknown[]) => {
    calls.push(call)
    return new Promise((resolve) => {
      // Inside act, so that the awaited answer has been rendered before the next expectation.
      answer = (value) => act(async () => resolve({ sources: ['highlightly'], isStale: false, value }))
    })
  }
  vi.stubGlobal('tallyfin', { call })
  // The navigation is shared between tests, so each begins from the same place.
  nav.select('browse')
})
// Unmounting goes first, while the stubbed bridge is still there for effects that clean up.
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

test('a window that opens on a team’s page begins with what is held of it', async () => {
  const whole = appSnapshot({ state: { ...initialData, teamDetails: { 'fb:tm:1': rovers } } }, 2)
  // The load never settles here, so the squad can only come from the details in the snapshot.
  const call = () => new Promise(() => {})
  // Details are included only when asked for with 'now'; any other argument gets a snapshot
  // without them.
  const snapshot = async (details: string) => sent(details === 'now' ? whole : withoutDetails(whole))
  vi.stubGlobal('tallyfin', { call, snapshot })
  snapshotStore.receive(withoutDetails(appSnapshot()))
  render(screenFor({ kind: 'team', id: 'fb:tm:1' }, false))
  await screen.findByText('Squad')
})

test('a followed team shows what is held of it, then all that the service knows', async () => {
  // The same team with empty lists, so header text and loaded sections can be told apart.
  const held = { ...rovers, next: [], last: [], competitions: [], players: [] }
  const state = { ...initialData, teamDetails: { 'fb:tm:1': held } }
  act(() => snapshotStore.receive(appSnapshot({ state }, 3, { 'state.teamDetails': 2 })))
  const route = { kind: 'team', id: 'fb:tm:1' } as const
  nav.push(route)
  const { container } = render(<TeamScreen route={route} covered={false} />)
  // The crest's letter, the type with the country, and the follow button: no section heading shows
  // while the lists are empty.
  expect(container.textContent).toBe('RFootball, Northern IrelandFollow')
  expect(nav.router.screenLabels.size).toBe(1)

  await answer(rovers)
  const headings = screen.getAllByRole('heading').map(({ textContent }) => textContent)
  expect(headings).toEqual(['Next', 'Last', 'Squad', 'Competitions'])
  expect(screen.getByText('Source: Highlightly')).toBeDefined()
  // Nobody is followed: the result is the team's own.
  expect(screen.getByText('L')).toBeDefined()

  fireEvent.click(screen.getByRole('button', { name: 'Follow Rovers' }))
  const team = { id: 'fb:tm:1', name: 'Rovers', countryCode: 'GB-NIR' }
  // Only id, name and country code are sent for the team, and the title is undefined because
  // Rovers has none.
  expect(calls.at(-1)).toEqual(['follows.followTeam', [team, 'football', undefined]])
  // The screen is rendered directly, not through the router, so it stays up after this click and
  // the competition can still be pressed.
  fireEvent.click(screen.getByRole('button', { name: '7 Sam Reed, Keeper' }))
  expect(nav.router.current).toEqual({ kind: 'player', id: 'fb:pl:7' })
  fireEvent.click(screen.getByRole('button', { name: 'First League' }))
  expect(nav.router.current).toEqual({ kind: 'competition', id: 'fb:lg:1' })
})
