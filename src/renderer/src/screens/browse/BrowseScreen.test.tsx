// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen, within } from '@testing-library/react'
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { FollowedMoment } from '../../../../core/follows/FollowedMoment'
import { FollowsState } from '../../../../core/follows/FollowsState'
import type { CompetitionSummary } from '../../../../core/model/CompetitionSummary'
import type { Participant } from '../../../../core/model/Participant'
import type { Sport } from '../../../../core/model/Sport'
import { SearchQuery } from '../../../../core/nicknames/SearchQuery'
import { type AppStateData, initialData } from '../../../../core/snapshot/AppStateData'
import { MINUTE } from '../../../../core/time/iso'
import type { BrowseSearchAnswer } from '../../../../core/ui/browse/search/BrowseSearch'
import { SearchMerge } from '../../../../core/ui/browse/search/SearchMerge'
import { kickOff, match } from '../../../../testing/match'
import { appSnapshot } from '../../../../testing/snapshot'
import { withoutMotion } from '../../../../testing/withoutMotion'
import { nav } from '../../app/navigation/nav'
import { snapshotStore } from '../../app/snapshot/SnapshotStore'
import { searchInputId } from '../../components/shell/TitleBar'
import { BrowseScreen } from './BrowseScreen'

// Vitest lifts this call above the imports, so the components imported by the screen already get
// the flagless version.
vi.mock('../../components/identity/flagUrl', () => ({ flagUrl: () => undefined }))

const league = (
  id: string,
  name: string,
  sport: Sport = 'football',
  standings = true,
): CompetitionSummary => ({
  id,
  sport,
  name,
  type: 'league',
  capabilities: { live: true, events: true, standings, bracket: false, lineups: true, clips: false },
})
const team = (id: string, name: string): Participant => ({ id, name, sport: 'football' })

/**
 * Several tests count on these numbers: football has two competitions, handball one, and the
 * handball league has no table, which is what makes its team chips appear.
 */
const state: Partial<AppStateData> = {
  footballGeneration: 2,
  sports: [{ key: 'handball', name: 'Handball', titles: [] }],
  catalog: {
    football: [league('fb:lg:1', 'Premier League'), league('fb:lg:2', 'Northern League')],
    handball: [league('hb:lg:1', 'Champions League', 'handball', false)],
  },
}
const arsenal = { ...team('fb:tm:1', 'Arsenal'), aliases: ['Arsenal', 'Gunners'] }

/**
 * Not set back between tests: they share one `snapshotStore`, so each snapshot gets a higher
 * number than those of the tests before it.
 */
let revision = 0
let calls: unknown[][]
/**
 * What the stubbed bridge answers, by path. A path without an entry resolves to undefined, so a
 * test only fills in the calls whose answer matters to it.
 */
let answers: Record<string, (...args: never[]) => unknown>

beforeAll(withoutMotion)
beforeEach(() => {
  // Timers and `Date` both stand at kick-off until a test moves them with `later`, so ages and
  // waits come out the same on every run.
  vi.useFakeTimers({ now: kickOff })
  calls = []
  answers = {
    'browse.liveNow': () => ({ events: [], isStale: false, fetchedAt: Date.now() }),
    'browse.competition': () => ({ sources: [], isStale: false }),
  }
  vi.stubGlobal('tallyfin', {
    async call(path: string, args: never[]) {
      // Noted before the answer is made, so calls that fail or never resolve are counted too.
      calls.push([path, ...args])
      return answers[path]?.(...args)
    },
  })
  nav.select('browse')
  // The router outlives a test, so sport, scope and text left by the one before are put back here.
  Object.assign(nav.router.browse, { sport: 'football', scope: 'teams', query: '' })
})
afterEach(() => {
  // The page is unmounted first, while the fake timers and the stubbed bridge are still there for
  // whatever its effects do on leaving.
  cleanup()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/**
 * The asynchronous advance lets promises settle between timers, and `act` applies the renders that
 * follow. `later(0)` moves no time and just lets pending answers arrive.
 */
const later = (milliseconds: number) => act(() => vi.advanceTimersByTimeAsync(milliseconds))
const type = (query: string) =>
  act(async () => {
    // The text goes straight into the router, which is where the screen reads it; the input that
    // `open` renders has no handler for typing.
    nav.router.browse.query = query
  })
const asked = (path: string) => calls.filter(([called]) => called === path)
const rows = () =>
  [...document.querySelectorAll('.ty-list-row__open')].map((row) => row.getAttribute('aria-label'))
const press = (name: string | RegExp) => act(async () => screen.getByRole('button', { name }).click())

/**
 * `more` is laid over the base state one level deep: a `catalog` given here replaces the whole
 * catalogue, so `{ catalog: { handball } }` leaves football without competitions.
 */
function receive(follows = FollowsState.make(), more: Partial<AppStateData> = {}) {
  revision += 1
  const aliases = { version: '1', rows: [arsenal] }
  const snapshot = appSnapshot({ follows, aliases, state: { ...initialData, ...state, ...more } }, revision)
  // Every part gets the new revision as its version, so none of them passes for unchanged since
  // the last snapshot.
  for (const name of Object.keys(snapshot.versions)) Object.assign(snapshot.versions, { [name]: revision })
  snapshotStore.receive(snapshot)
}

/**
 * Renders the screen inside the surroundings it reaches out to: the search input, found by its id,
 * and the `main` that scrolls. The function returned renders the same tree again with another
 * `covered`, so the screen keeps its state while another page lies over it.
 */
async function open(follows?: FollowsState, more?: Partial<AppStateData>) {
  receive(follows, more)
  const page = (covered: boolean) => (
    <>
      <input id={searchInputId} aria-label="Search" />
      <main>
        <BrowseScreen route={{ kind: 'browse' }} covered={covered} />
      </main>
    </>
  )
  const { rerender } = render(page(false))
  await later(0)
  return (covered: boolean) => act(async () => rerender(page(covered)))
}

/**
 * The key is fixed to football and teams, so the answer belongs to such a search only; a test in
 * another sport has to replace it.
 */
function answerTo(text: string, found: Partial<BrowseSearchAnswer['result']>): BrowseSearchAnswer {
  const result = { ...SearchMerge.noResults, ...found }
  return { key: `football|teams|${text}`, result, fromServer: true, sources: [], isStale: false }
}

/** What a screen reader hears of a search. */
const said = () => screen.getAllByRole('status').reduce((words, { textContent }) => words + textContent, '')

test('a nickname finds a club at once, and the service is asked when the typing rests', async () => {
  answers['browse.search'] = (text: string) =>
    text === 'gunn' ? answerTo(text, { teams: [team('fb:tm:9', 'Gunnersbury')] }) : answerTo(text, {})
  await open()
  const region = screen.getByRole('main')
  region.scrollTop = 500
  await type('gu')
  expect(region.scrollTop).toBe(0)
  // "gu" is in the nickname "Gunners" and also in "League", so the club comes first and both
  // leagues follow from A to Z. With "gunn" the leagues drop out.
  expect(rows()).toEqual(['Arsenal, Football', 'Northern League, Football', 'Premier League, Football'])
  await press('Follow Arsenal')
  expect(asked('follows.followTeam')).toEqual([
    ['follows.followTeam', { id: 'fb:tm:1', name: 'Arsenal' }, 'football', undefined],
  ])

  await type('gun')
  await later(399)
  await type('gunn')
  await later(399)
  // The space at the end doesn't start the wait anew. "gunn" has rested for 399 ms, so one more
  // makes the 400 after which the service is asked, with the text trimmed.
  await type('gunn ')
  expect(asked('browse.search')).toEqual([])
  await later(1)
  expect(asked('browse.search')).toEqual([['browse.search', 'gunn', 'football', 'teams']])
  expect([rows(), said()]).toEqual([['Arsenal, Football', 'Gunnersbury, Football'], '2 results'])
  const status = screen.getByRole('status')

  await type('zzzz')
  // Arsenal goes at once because the nickname no longer fits, while the service's earlier row
  // stays until the next answer. Nothing is announced meanwhile, as the old count would be wrong
  // for the new text.
  expect([rows(), said()]).toEqual([['Gunnersbury, Football'], ''])
  await later(400)
  expect(status.textContent).toContain('No results for "zzzz" in football')
})

test.each([
  // The page's own list alone knows countries, games and tags.
  ['football', 'spain', 'La Liga, Football, Spain'],
  ['esports', 'valorant', 'Masters, Valorant'],
  ['esports', 'csgo', 'Major, Counter-Strike 2'],
  ['formula-1', 'f1', 'World Championship, Formula 1'],
  ['football', 'ba', 'No results for "ba" in football: Look under Players, or choose another sport above.'],
  [
    'football',
    'saka',
    'No results for "saka" in football: Look under Players, or choose another sport above.',
  ],
  [
    'handball',
    'saka',
    'No results for "saka" in handball: Check the spelling, or choose another sport above.',
  ],
] as const)(
  'a search in %s for "%s", which the service doesn’t find, shows %s',
  async (sport, typed, shown) => {
    const catalog = {
      football: [{ ...league('fb:lg:140', 'La Liga'), country: 'Spain' }],
      handball: [league('hb:lg:1', 'Champions League', 'handball')],
      'formula-1': [league('fo:lg:1', 'World Championship', 'formula-1')],
      esports: [
        { ...league('es:lg:1', 'Masters', 'esports'), title: 'valorant' },
        { ...league('es:lg:2', 'Major', 'esports'), title: 'cs-go' },
      ],
    }
    // The service finds nothing in any of these cases, so a row that shows must come from the
    // page's own list. The key is made for the sport and text at hand, since the one from
    // `answerTo` is for football.
    answers['browse.search'] = (text: string) => ({
      ...answerTo('', {}),
      key: SearchQuery.taskKey(text, sport),
    })
    await open(undefined, { catalog, footballGeneration: 1 })
    // Sport and text change in one step, so no search is begun for the new text in the old sport.
    await act(async () => void Object.assign(nav.router.browse, { sport, query: typed }))
    await later(400)
    const words = () =>
      [...document.querySelectorAll('[role=status] :is(strong, p)')]
        .map(({ textContent }) => textContent)
        .join(': ')
    // When no row is listed, the joined string is empty and the title and description of the
    // status are compared instead.
    expect(rows().join('; ') || words()).toBe(shown)
  },
)

test('a failed search says so, alone or over the rows of the one before, and is made again', async () => {
  let isDown = true
  answers['browse.search'] = (text: string) =>
    text === 'uni' || !isDown
      ? answerTo(text, { teams: [team('fb:tm:2', 'United')] })
      : { ...answerTo(text, {}), error: 'Down' }
  await open()
  await type('zzz')
  expect(screen.getByText('Searching')).toBeDefined()
  await later(400)
  expect([screen.getByText("Couldn't search"), screen.getByText('Down')]).toBeDefined()
  await type('uni')
  await later(400)
  expect([rows(), screen.queryByText('Down')]).toEqual([['United, Football'], null])
  await type('unit')
  await later(400)
  expect([rows(), said()]).toEqual([['United, Football'], 'Down'])
  // The next try's answer is slower than tries follow each other.
  isDown = false
  const { 'browse.search': answer } = answers
  // The earlier function is kept in `answer` and called only after 15 seconds, so the retry stays
  // open for longer than the pause between tries.
  answers['browse.search'] = (text: never) =>
    new Promise((resolve) => setTimeout(() => resolve(answer!(text)), 15_000))
  calls = []
  // The waits add up to 25.8 seconds and an answer takes 15, so the call that brings the result
  // has to go out within the first 10.8. A further try made while it was open would show as a
  // second call.
  for (const wait of [10_000, 400, 10_000, 400, 5_000]) await later(wait)
  expect([rows(), said()]).toEqual([['United, Football'], '1 result'])
  expect(asked('browse.search')).toHaveLength(1)
})

test('rows stay in use until the next answer comes, also after a failure, but the keys wait for it', async () => {
  answers['browse.search'] = (text: string) =>
    text === 'uni'
      ? answerTo(text, { teams: [team('fb:tm:2', 'United')] })
      : { ...answerTo(text, {}), error: 'Down' }
  await open()
  // `fireEvent` returns false when a handler has prevented the default, so the negation is true
  // when the page has used the key itself.
  const isKeyTaken = () => !fireEvent.keyDown(screen.getByRole('textbox'), { key: 'ArrowDown' })
  await type('uni')
  await later(400)
  expect(isKeyTaken()).toBe(true)
  // The first round looks before the answer to "city" is in, the second after it has failed. Both
  // times the row of "uni" can still be pressed, which makes the two follow calls counted below,
  // but the arrow key is left to the field.
  for (const wait of [0, 400]) {
    await type('city')
    await later(wait)
    expect([said(), isKeyTaken()]).toEqual([wait ? 'Down' : '', false])
    await press('Follow United')
  }
  expect(asked('follows.followTeam')).toHaveLength(2)
  // A nickname is an answer, too.
  await type('gunners')
  // "gunners" names a team in the alias rows, so the keys work without a wait for the service.
  expect(isKeyTaken()).toBe(true)
})

test('the keys of the search box lead through the rows and open one', async () => {
  const cover = await open()
  const box = screen.getByRole('textbox', { name: 'Search' })
  const key = (name: string) => act(async () => fireEvent.keyDown(box, { key: name }))
  // Finds the place of the selected row and reads the label at that place. With none selected the
  // index is -1 and the result undefined.
  const selected = () =>
    rows()[[...document.querySelectorAll('.ty-list-row')].findIndex((row) => row.matches('[data-selected]'))]
  await type('l')
  expect(rows()).toEqual(['Northern League, Football', 'Premier League, Football'])
  // Enter has nothing to open yet, and other keys stay the field's own.
  expect([await key('Enter'), await key('ArrowUp'), selected()]).toEqual([
    true,
    false,
    'Premier League, Football',
  ])
  await key('ArrowDown')
  expect(selected()).toBe('Northern League, Football')
  // Focus stays in the box; a screen reader learns of the selected row by the id in
  // `aria-activedescendant`.
  const spoken = () =>
    document.getElementById(box.getAttribute('aria-activedescendant') ?? '')?.getAttribute('aria-label')
  expect(spoken()).toBe('Northern League, Football')
  await key('ArrowUp')
  // The selected Premier League leaves the catalogue, and the selection has to land on a row that
  // is still there.
  await act(async () => receive(undefined, { catalog: { football: [league('fb:lg:2', 'Northern League')] } }))
  expect(selected()).toBe('Northern League, Football')
  await key('Enter')
  expect(nav.router.current).toEqual({ kind: 'competition', id: 'fb:lg:2' })
  expect(document.activeElement?.getAttribute('aria-label')).toBe('Northern League, Football')

  await cover(true)
  expect([selected(), spoken(), await key('ArrowDown')]).toEqual([undefined, undefined, true])
})

test('a sport of hundreds of competitions shows every one, picked and from A to Z', async () => {
  const handball = Array.from({ length: 200 }, (_, index) => league(`hb:lg:${index}`, `${index}`, 'handball'))
  await open(undefined, { catalog: { handball } })
  await press(/^Handball/)
  // Each of the 200 competitions stands twice, once among the popular ones and once in the full
  // list, which makes 400 rows.
  expect(rows()).toHaveLength(400)
})

test('matches in play are read every minute while the page shows them', async () => {
  const events = Array.from({ length: 4 }, (_, index) =>
    match('football', 'live', { id: `m${index}`, score: { home: index, away: 0 } }),
  )
  answers['browse.liveNow'] = () => ({ events, isStale: false, fetchedAt: Date.now() })
  const cover = await open()
  const live = () => within(screen.getByRole('list', { name: 'Live now' })).getAllByRole('listitem').length
  expect([live(), screen.getByRole('button', { name: /Football 2 competitions/ }).textContent]).toEqual([
    3,
    'Football2 competitions4 live',
  ])
  expect(screen.getByRole('button', { name: /^Handball/ }).textContent).toBe('Handball1 competition')
  await press('Show all 4 live matches')
  expect(live()).toBe(4)

  await later(MINUTE)
  expect(asked('browse.liveNow')).toHaveLength(2)
  // Ten minutes under another page bring no reading. Once uncovered, the page reads at once,
  // without waiting for the next minute, and when that fails the old matches aren't kept.
  await cover(true)
  await later(10 * MINUTE)
  expect(asked('browse.liveNow')).toHaveLength(2)
  answers['browse.liveNow'] = () => Promise.reject(new Error('Down'))
  await cover(false)
  expect(asked('browse.liveNow')).toHaveLength(3)
  expect(screen.queryByRole('list', { name: 'Live now' })).toBeNull()
})

test('the teams of a league without a table can be followed, and never those of another league', async () => {
  const upcoming = [match('handball')]
  answers['browse.competition'] = () => ({ value: { upcoming, recent: [], bracket: [] } })
  await open()
  await press(/^Handball 1 competition/)
  const chips = screen.getByRole('group', { name: 'Teams of Champions League' })
  expect(chips.textContent).toBe('NorthgateSouthport')
  await press('Northgate')
  expect(asked('follows.followTeam')[0]).toEqual([
    'follows.followTeam',
    upcoming[0]!.home,
    'handball',
    undefined,
  ])

  // The first league is now another one and its reading fails, so chips left standing would be
  // those of the league before.
  answers['browse.competition'] = () => ({ error: 'Down' })
  const catalog = { handball: [league('hb:lg:2', 'Bundesliga', 'handball', false)] }
  await act(async () => receive(undefined, { catalog }))
  expect(asked('browse.competition')).toHaveLength(2)
  expect(screen.queryByRole('group', { name: /^Teams of/ })).toBeNull()
})

test('no more than twenty moments can be followed, and then one can still be given up', async () => {
  // One top tier and 19 derbies make exactly twenty, the point where the limit shows but a
  // followed moment can still be pressed.
  const scopes = ['football', ...Array.from({ length: 19 }, (_, index) => `fb:tm:${index}`)]
  const moments = scopes.map((scope, index) =>
    FollowedMoment.make({ kind: index === 0 ? 'topTier' : 'derbies', scope, name: scope }),
  )
  await open({ ...FollowsState.make(), moments })
  expect(screen.getByText('At most 20 moments')).toBeDefined()
  expect(screen.getByRole('button', { name: 'Top tier: choose' }).textContent).toBe('1 followed')
  await press('Top tier: choose')
  fireEvent.click(screen.getByRole('menuitemcheckbox', { name: 'Football' }))
  expect(asked('browse.followMoment')).toMatchObject([[{}, { kind: 'topTier', scope: 'football' }]])
})

test('a pack opens for a look, unless the person has gone elsewhere', async () => {
  const preview = { title: 'London', entries: [], refollow: [], skipped: 0, unresolved: [] }
  const packs = [
    { id: 'p', name: 'London', description: 'Clubs', sport: 'football' as const, ids: ['a', 'b'] },
  ]
  const opened: (() => void)[] = []
  answers['browse.openPack'] = () => new Promise((resolve) => opened.push(() => resolve(preview)))
  await open(undefined, { packs })
  await press('London, 2 follows')
  await press('London, 2 follows')
  // The second press comes while the first answer is still out and makes no call of its own.
  expect(opened).toHaveLength(1)
  nav.push({ kind: 'team', id: 'a' })
  await act(async () => opened[0]!())
  expect(nav.router.current).toEqual({ kind: 'team', id: 'a' })
  act(nav.back)
  // After the return a new press asks again, so the answer dropped before doesn't block the pack
  // for good.
  await press('London, 2 follows')
  await act(async () => opened[1]!())
  expect(nav.router.current).toEqual({ kind: 'followPack', preview })
})

test('a search that another page asked for is made once, in a scope that the sport has', async () => {
  const ask = () => nav.router.search({ query: 'champ', sport: 'handball', scope: 'players' })
  ask()
  await open()
  expect(nav.router.browse).toMatchObject({ query: 'champ', sport: 'handball', scope: 'teams' })
  expect(nav.router.searchRequest).toBeUndefined()
  // Emptied first, so that the same request made again has something to change while the page is
  // already open.
  await type('')
  await act(async () => ask())
  expect(nav.router.browse).toMatchObject({ query: 'champ', scope: 'teams' })
})
