// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { FollowsState } from '../../../../core/follows/FollowsState'
import type { Event } from '../../../../core/model/Event'
import type { Player } from '../../../../core/model/Player'
import { match, side } from '../../../../testing/match'
import { appSnapshot } from '../../../../testing/snapshot'
import { nav } from '../../app/navigation/nav'
import { snapshotStore } from '../../app/snapshot/SnapshotStore'
import { PlayerScreen } from './PlayerScreen'

/**
 * An esports player with one team and no side of his own, so his follow is stored under players.
 */
const rifler: Player = {
  id: 'es:pl:1',
  name: 'nonyx',
  sport: 'esports',
  title: 'cs-go',
  teams: [{ id: 'es:tm:1', name: 'Northgate' }],
  participant: false,
}

/**
 * The stubbed call reads these two when a page loads, so a test must set them before it opens the
 * screen.
 */
let player: Player
let last: Event[]
/**
 * Never reset between tests, because the snapshot store is shared by them all and each snapshot
 * should carry a higher number than the last.
 */
let revision = 0

beforeEach(() => {
  last = []
  const value = () => ({ player, next: [], last })
  vi.stubGlobal('tallyfin', { call: async () => ({ sources: [], isStale: false, value: value() }) })
  // The navigation is shared as well, so each test starts from the same place.
  nav.select('browse')
})
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

/**
 * Puts the player and the follows in place before rendering. The async act then waits for the
 * load, so callers find the finished page.
 */
async function open(shown: Player, follows: object) {
  player = shown
  revision += 1
  const sections = { follows: FollowsState.decodeOrThrow(follows) }
  act(() => snapshotStore.receive(appSnapshot(sections, revision, { follows: revision })))
  const { id } = shown
  return act(async () => render(<PlayerScreen route={{ kind: 'player', id }} covered={false} />))
}

const limits = /^PandaScore's free plan .* Alerts follow Northgate's matches\.$/

test('the page of an esports player says what a follow can’t bring', async () => {
  await open(rifler, {})
  expect(screen.getByText(limits)).toBeDefined()
  expect(screen.queryByText('Animations need a team or match follow.')).toBeNull()
  // The button's label joins the team's name with the name of the game, which comes from the title
  // "cs-go".
  fireEvent.click(screen.getByRole('button', { name: 'Northgate, Counter-Strike 2' }))
  expect(nav.router.current).toEqual({ kind: 'team', id: 'es:tm:1' })
  // Without this the first page would stay in the document, and the queries below could find its
  // texts.
  cleanup()

  await open(rifler, { players: [{ id: rifler.id, name: rifler.name, sport: rifler.sport }] })
  expect(screen.getByText('Animations need a team or match follow.')).toBeDefined()
  expect(screen.getByRole('button', { name: /^Alerts: / })).toBeDefined()
})

// The follow is stored under teams with the player's own id, yet the page has to show it as
// followed. The expected text is that of the whole page run together, so an esports note or an
// alert control would break it.
test('a player who is a side himself is followed as a team, whose page has the alert level', async () => {
  const pro: Player = { id: 'at:pl:1', name: 'Kaito Hayashi', sport: 'tennis', teams: [], participant: true }
  const { container } = await open(pro, { teams: [{ id: pro.id, name: pro.name, sport: pro.sport }] })
  expect(container.textContent).toBe('KHTennisFollowingPlays forNo current team found')
})

test('a result on a player’s page is his own or his team’s', async () => {
  const own: Player = { ...rifler, id: 'at:pl:1', sport: 'tennis', teams: [] }
  // The away side wins both matches. In the first the player himself is put on that side, which
  // gives W. In the second the sides stay as the helper makes them, and the result is told from
  // his team's view, which gives L.
  const ended = { winnerSide: 'away', score: { home: 0, away: 2 } } as const
  last = [match('tennis', 'finished', { ...ended, away: side(own.id, own.name) })]
  await open(own, {})
  expect(screen.getByText('W')).toBeDefined()
  cleanup()

  last = [match('esports', 'finished', ended)]
  await open(rifler, {})
  expect(screen.getByText('L')).toBeDefined()
})
