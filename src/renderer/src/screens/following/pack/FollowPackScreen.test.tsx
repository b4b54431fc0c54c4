// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { FollowsState } from '../../../../../core/follows/FollowsState'
import type { PackPreview } from '../../../../../core/packs/PackPreview'
import { appSnapshot } from '../../../../../testing/snapshot'
import { nav } from '../../../app/navigation/nav'
import { snapshotStore } from '../../../app/snapshot/SnapshotStore'
import { FollowPackScreen } from './FollowPackScreen'

const rovers = { kind: 'team', id: 'fb:tm:1', name: 'Rovers', sport: 'football' } as const
const cup = {
  kind: 'competition',
  id: 'es:lg:1',
  name: 'Masters',
  sport: 'esports',
  title: 'counter-strike',
} as const
const okoro = { kind: 'player', oldId: 'fb:pl:9', name: 'Okoro', sport: 'football' } as const
const empty: PackPreview = { title: 'Derby day', entries: [], refollow: [], skipped: 0, unresolved: [] }

let calls: unknown[][]
/**
 * Rises through all the tests and is not reset between them, because they share one snapshot
 * store.
 */
let revision = 0

beforeEach(() => {
  calls = []
  // Stands in for the bridge: it records the path and arguments of each call and resolves with
  // undefined.
  vi.stubGlobal('tallyfin', { call: async (...call: unknown[]) => void calls.push(call) })
})
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

/**
 * Delivers the follows as a new snapshot, with the follows section marked by the same new
 * revision. The act call lets React finish drawing before the test reads the page.
 */
function receive(follows: object) {
  revision += 1
  const snapshot = appSnapshot({ follows: FollowsState.decodeOrThrow(follows) }, revision, {
    follows: revision,
  })
  act(() => snapshotStore.receive(snapshot))
}

/**
 * The follows must be in the store before the first render, since the button's count is taken from
 * them.
 */
function open(preview: PackPreview, follows: object = {}) {
  receive(follows)
  const route = { kind: 'followPack', preview } as const
  nav.router.show(route)
  return render(<FollowPackScreen route={route} covered={false} />).container
}

/**
 * Matches the start of the label only, so the button is found whatever its count. It is looked up
 * anew at each call.
 */
const add = () => screen.getByRole<HTMLButtonElement>('button', { name: /^Add/ })
const texts = (selector: string) =>
  Array.from(document.querySelectorAll(selector), (each) => each.textContent)

test('tells all that a pack holds and leaves out, and adds it once', () => {
  // Rovers stands in the entries twice on purpose: both rows must be drawn under keys of their
  // own, and both count towards "Add 3".
  const preview: PackPreview = {
    ...empty,
    entries: [rovers, cup, rovers],
    refollow: [okoro],
    skipped: 2,
    unresolved: ['fb:tm:2'],
  }
  open(preview)
  expect(texts('p')).toEqual([
    '2 teams, 1 player and 1 competition',
    '2 follows this version cannot read are left out.',
    '1 team or competition could not be loaded. Try again later.',
    '1 football follow is from another data source. It will wait under "Needs re-follow".',
    'Source: API-Football, PandaScore',
  ])
  // The leading R is the letter drawn in the crest, as no image is there. The competition's swatch
  // and the re-follow row add no text of their own.
  expect(texts('li')).toEqual([
    'RRoversFootball',
    'MastersEsports',
    'RRoversFootball',
    'OkoroNeeds re-follow',
  ])
  expect(add().textContent).toBe('Add 3')
  fireEvent.click(add())
  // The page was rendered directly, so going back does not unmount it and the second click meets
  // the same button. One recorded call shows that it did nothing.
  fireEvent.click(add())
  expect([calls, nav.canGoBack]).toEqual([[['packs.addPack', [preview]]], false])
})

test('counts down as its follows are made elsewhere', () => {
  open({ ...empty, entries: [rovers] })
  expect([add().textContent, add().disabled]).toEqual(['Add 1', false])
  // The same team arrives among the follows while the page is open: the count falls from 1 to 0,
  // which disables the button, and the row's caption gains "Followed".
  receive({ teams: [rovers] })
  expect([add().textContent, add().disabled]).toEqual(['Add 0', true])
  expect(texts('li')).toEqual(['RRoversFootball, Followed'])
  fireEvent.click(screen.getByRole('button', { name: 'Not now' }))
  expect([calls, nav.canGoBack]).toEqual([[], false])
})
