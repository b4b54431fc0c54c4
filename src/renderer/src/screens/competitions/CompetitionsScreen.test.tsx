// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen, within } from '@testing-library/react'
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { FollowsState } from '../../../../core/follows/FollowsState'
import type { CompetitionSummary } from '../../../../core/model/CompetitionSummary'
import { initialData } from '../../../../core/snapshot/AppStateData'
import { appSnapshot } from '../../../../testing/snapshot'
import { withoutMotion } from '../../../../testing/withoutMotion'
import { nav } from '../../app/navigation/nav'
import { snapshotStore } from '../../app/snapshot/SnapshotStore'
import { CompetitionsScreen } from './CompetitionsScreen'

/**
 * Standings are covered, so the NHL's caption does not say 'no table', unlike that of the followed
 * football league below.
 */
const capabilities = {
  live: true,
  events: true,
  standings: true,
  bracket: false,
  lineups: true,
  clips: false,
}
const nhl: CompetitionSummary = {
  id: 'ih:lg:1',
  sport: 'ice-hockey',
  name: 'NHL',
  country: 'USA',
  type: 'league',
  capabilities,
}

/**
 * Counts on across the tests, which share one snapshot store.
 */
let revision = 0
let calls: unknown[][]

beforeAll(withoutMotion)
beforeEach(() => {
  calls = []
  // Records each call as its name and its list of arguments, then resolves to undefined.
  vi.stubGlobal('tallyfin', { call: async (...call: unknown[]) => void calls.push(call) })
  nav.select('competitions')
})
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

/**
 * Puts a whole new snapshot in the store, with nothing followed and an empty catalogue unless
 * given. It can be called again while the screen is open, to play data that arrives later.
 */
function receive(competitions: object[] = [], catalog = {}) {
  revision += 1
  const sports = [{ key: 'ice-hockey' as const, name: 'Hockey', titles: [] }]
  const follows = FollowsState.decodeOrThrow({ competitions })
  const snapshot = appSnapshot({ follows, state: { ...initialData, sports, catalog } }, revision)
  // Gives each section the new revision, so that none passes for unchanged since the snapshot
  // before.
  for (const name of Object.keys(snapshot.versions)) Object.assign(snapshot.versions, { [name]: revision })
  act(() => snapshotStore.receive(snapshot))
}

const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }))
/**
 * The text of a tile runs together without spaces: name, caption and, for a followed one, its
 * alerts.
 */
const tiles = (list: string) =>
  within(screen.getByRole('list', { name: list }))
    .getAllByRole('listitem')
    .map(({ textContent }) => textContent)

test('nobody has to know a competition to find one', () => {
  receive()
  render(<CompetitionsScreen />)
  expect(screen.getByText('No competitions yet')).toBeDefined()
  expect(screen.getByText('Competitions are loading.')).toBeDefined()
  press('Ice hockey')
  // The catalogue arrives after the sport was picked, and the open screen has to fill in without
  // another press.
  receive([], { 'ice-hockey': [nhl] })
  expect(tiles('Popular ice hockey competitions')).toEqual(['NHLIce hockey, USA'])
  press('NHL')
  expect(nav.router.current).toEqual({ kind: 'competition', id: nhl.id })

  // Leaves an old search behind in Browse, which the button has to clear as well as setting the
  // sport. Otherwise the list would open filtered by 'old'.
  nav.router.browse.query = 'old'
  press('All ice hockey competitions in Browse')
  expect([nav.section, nav.router.browse.sport, nav.router.browse.query]).toEqual([
    'browse',
    'ice-hockey',
    '',
  ])
})

test('what is followed stands first, each with its own alerts, whether the catalogue has it or not', async () => {
  // The football league is missing from the catalogue, so its tile is made from the follow alone
  // and names no country. It has no level either, and reads 'Score bar only'.
  receive(
    [
      { id: 'fb:lg:7', name: 'Seventh Division', sport: 'football' },
      { id: nhl.id, name: 'NHL', sport: 'ice-hockey', level: 'silent' },
    ],
    { 'ice-hockey': [nhl] },
  )
  render(<CompetitionsScreen />)
  expect(tiles('Followed competitions')).toEqual([
    'Seventh DivisionFootball, no tableScore bar only',
    'NHLIce hockey, USASilent',
  ])
  // The only catalogued competition is followed, so no tile is left although the catalogue has
  // loaded.
  press('Ice hockey')
  expect(screen.getByText('You follow every popular competition here.')).toBeDefined()

  press('Alerts: Silent')
  // The menu may not be there right after the press, so the test waits for its item.
  fireEvent.click(await screen.findByRole('menuitemradio', { name: /^Big moments/ }, { timeout: 60_000 }))
  // Other calls may have been recorded too, so this looks for the one among them.
  expect(calls).toContainEqual(['browse.setLevel', [{ kind: 'competition', id: nhl.id }, 'bigMoments']])
})
