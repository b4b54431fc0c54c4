// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen, within } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { CompetitionDetail, Season } from '../../../../core/model/CompetitionDetail'
import { AppSettings } from '../../../../core/settings/AppSettings'
import { ShieldState } from '../../../../core/settings/ShieldState'
import type { RemotePage } from '../../../../core/ui/remote/RemotePage'
import { kickOff, match, side } from '../../../../testing/match'
import { appSnapshot } from '../../../../testing/snapshot'
import { nav } from '../../app/navigation/nav'
import { snapshotStore } from '../../app/snapshot/SnapshotStore'
import { CompetitionScreen } from './CompetitionScreen'

// Flag addresses are undefined throughout these tests, so nothing drawn here depends on a flag
// image.
vi.mock('../../components/identity/flagUrl', () => ({ flagUrl: () => undefined }))

/**
 * Each stage has its name as its id too, so 'Final' serves both as the option to pick and as the
 * argument to expect. Without stage names the list is empty, and the screen then shows no Stage
 * choice.
 */
const season = (id: string, ...stages: string[]): Season => ({
  id,
  label: `Season ${id}`,
  current: id === '2',
  stages: stages.map((name) => ({ id: name, name, hasStandings: true, hasBracket: false })),
})
/**
 * Two seasons make the Season choice appear, and the one stage of season '2' the Stage choice. The
 * two rows share a name and differ in id, and the second lacks its wins, draws, losses and points.
 */
const league: CompetitionDetail = {
  competition: {
    id: 'fb:lg:1',
    sport: 'football',
    name: 'First League',
    country: 'England',
    type: 'league',
    capabilities: { live: true, events: true, standings: true, bracket: false, lineups: true, clips: false },
  },
  seasons: [season('2', 'Final'), season('1')],
  season: season('2', 'Final'),
  standings: [
    {
      rows: [
        {
          rank: 1,
          participant: side('fb:tm:1', 'Rovers'),
          played: 9,
          win: 5,
          draw: 3,
          loss: 1,
          goalDiff: 4,
          points: 18,
        },
        { rank: 2, participant: side('fb:tm:2', 'Rovers'), played: 2, goalDiff: -3 },
      ],
    },
  ],
  bracket: [],
  recent: [],
  upcoming: [match('football', 'scheduled', { id: 'fb:m:2' }), match('football', 'break')],
}

/**
 * Not reset between tests, because the snapshot store outlives them: each snapshot gets a higher
 * revision than the one before.
 */
let revision = 0
/**
 * The calls over the bridge, oldest first, each waiting until the test answers it.
 */
let reads: { args: unknown[]; answer: (page: Partial<RemotePage<CompetitionDetail>>) => Promise<void> }[]

beforeEach(() => {
  reads = []
  // The promise stays pending until its answer is given, so a test can look at the screen while it
  // is still loading.
  const call = (_: string, args: unknown[]) =>
    new Promise((resolve) => {
      reads.push({
        args,
        // Resolving inside act lets React render the result before the test goes on. An answer
        // with only an error has no value, as after a failed read.
        answer: (page) => act(async () => resolve({ sources: [], isStale: false, ...page })),
      })
    })
  vi.stubGlobal('tallyfin', { call })
  nav.select('browse')
})
afterEach(() => {
  // The screen is unmounted while the stubbed bridge is still there. Real timers also give back
  // the clock that a test has set.
  cleanup()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/**
 * The settings must be in the store before the first render. Since beforeEach empties the reads,
 * reads[0] is the one that this screen makes on opening, and the detail is on screen once the
 * promise resolves.
 */
async function open(detail: CompetitionDetail, settings: Partial<AppSettings> = {}) {
  revision += 1
  const sections = { settings: { ...AppSettings.make(), ...settings } }
  act(() => snapshotStore.receive(appSnapshot(sections, revision, { settings: revision })))
  render(<CompetitionScreen route={{ kind: 'competition', id: 'fb:lg:1' }} covered={false} />)
  await reads[0]!.answer({ value: detail })
}

/**
 * Throws where there is no such control, so a test for its absence has to use queryByRole instead.
 */
const select = (name: string) => screen.getByRole<HTMLSelectElement>('combobox', { name })
const choose = (name: string, value: string) => fireEvent.change(select(name), { target: { value } })
const headings = () => screen.getAllByRole('heading').map(({ textContent }) => textContent)

test('another season opens on its latest stage, and no stage can be picked until it is there', async () => {
  await open(league)
  select('Stage').focus()
  choose('Stage', 'Final')
  // The arguments are competition, season and stage. The season stays undefined because only a
  // stage was picked, which means the current season.
  expect(reads.at(-1)?.args).toEqual(['fb:lg:1', undefined, 'Final'])
  expect(select('Stage').disabled).toBe(true)
  // A browser takes the focus from a control that is disabled.
  select('Stage').blur()
  // The answer ends the loading, which enables the control again. Its effect then returns the
  // focus, as the choice was made there and the focus had fallen to the body.
  await reads.at(-1)!.answer({ value: league })
  expect(document.activeElement).toBe(select('Stage'))

  // A new season drops the stage picked before, as 'Final' need not exist in it: the third
  // argument is undefined again.
  choose('Season', '1')
  expect(reads.at(-1)?.args).toEqual(['fb:lg:1', '1', undefined])
  // The earlier detail stays on screen beside the error. Its stages belong to season '2' and not
  // to the picked one, so they stay locked, while Season remains open for another try.
  await reads.at(-1)!.answer({ error: 'Server error 500' })
  expect(screen.getByText('Server error 500')).toBeDefined()
  expect([select('Stage').disabled, select('Stage').value, select('Season').disabled]).toEqual([
    true,
    '',
    false,
  ])

  // The empty value is the option for the current season and reaches the service as undefined. The
  // answer holds a season without stages, so the Stage choice goes away altogether.
  choose('Season', '')
  await reads.at(-1)!.answer({ value: { ...league, season: season('1') } })
  expect(screen.queryByRole('combobox', { name: 'Stage' })).toBeNull()
  // One read each for opening, the stage, season '1' and the return to the current season.
  expect(reads).toHaveLength(4)
})

test('the only season of a competition never leaves its stages out of reach', async () => {
  // With one season there is no Season choice, so a Stage choice locked after an error would leave
  // neither control to try again with.
  await open({ ...league, seasons: [season('2', 'Final')] })
  choose('Stage', 'Final')
  await reads.at(-1)!.answer({ error: 'Server error 500' })
  expect(select('Stage').disabled).toBe(false)
})

test('a match without a time stands on the day that is meant, west of Greenwich too', async () => {
  // Months count from 0, so this is midnight UTC on 24 October. In Los Angeles that is 5 PM on
  // Friday the 23rd, and converting it would put the match on the wrong day.
  const startTime = Date.UTC(2026, 9, 24)
  const upcoming = [match('football', 'scheduled', { startTime, status: { detail: 'Time TBD' } })]
  await open({ ...league, upcoming }, { timeZoneId: 'America/Los_Angeles' })
  expect(screen.getByRole('button', { name: /^Northgate v Southport, .*Sat 24 Oct, TBD/ })).toBeDefined()
})

// Their clocks are 25 hours apart, so that no computer's own time zone passes for both.
test.each([
  ['Pacific/Pago_Pago', 'Fri 23 Oct at 11:30 PM'],
  ['Pacific/Kiritimati', 'Sun 25 Oct at 12:30 AM'],
])('in %s a match is on %s', async (timeZoneId, time) => {
  // Pins the current time, so that the wording of the date does not depend on when the tests run.
  vi.setSystemTime(kickOff)
  // 10:30 UTC on Saturday the 24th. Pago Pago is 11 hours behind, which gives 11:30 PM on Friday,
  // and Kiritimati 14 ahead, which gives 12:30 AM on Sunday.
  const startTime = Date.UTC(2026, 9, 24, 10, 30)
  await open({ ...league, upcoming: [match('football', 'scheduled', { startTime })] }, { timeZoneId })
  expect(screen.getByRole('button', { name: `Northgate v Southport, First League, ${time}` })).toBeDefined()
})

test('a table has its figures under their headings and leads to its teams, also where two bear the same name', async () => {
  await open(league)
  const table = screen.getByRole('table', { name: 'First League table' })
  // Only the heading row and the first team's row are taken, each without the two cells before its
  // figures. A heading's short and full forms run together in its text, as in 'P' and 'Played'.
  const [head, first] = within(table)
    .getAllByRole<HTMLTableRowElement>('row')
    .map(({ cells }) => Array.from(cells, ({ textContent }) => textContent).slice(2))
  expect(head).toEqual(['PPlayed', 'WWon', 'DDrawn', 'LLost', 'GDGoal difference', 'PtsPoints'])
  expect(first).toEqual(['9', '5', '3', '1', '+4', '18'])
  // Index 1 is the second of the two buttons named Rovers, so a lookup by name would open
  // 'fb:tm:1' instead.
  fireEvent.click(within(table).getAllByRole('button', { name: 'Rovers' })[1]!)
  expect(nav.router.current).toEqual({ kind: 'team', id: 'fb:tm:2' })
  // The match at its break makes the Live section, and the scheduled one makes Upcoming.
  expect(headings()).toEqual(['Standings', 'Live', 'Upcoming'])
})

test('hidden scores hide the table that they make', async () => {
  // The detail is the same as in the table test, so the missing table comes from the setting
  // alone.
  await open(league, { spoilerMode: true })
  expect(screen.getByText('Standings are hidden in Just remind me.')).toBeDefined()
  expect(screen.queryByRole('table')).toBeNull()
})

test('while a quarter-final is hidden, no later match names its winner or tells how they went on', async () => {
  // Both matches keep the helper's home side, so the semi-final would give away who won the
  // quarter-final.
  const cup = match('football', 'finished', { id: 'qf' })
  const semiFinal = match('football', 'finished', {
    id: 'sf',
    away: side('fb:tm:3', 'Eastham'),
    score: { home: 2, away: 1 },
  })
  const bracket = [
    { name: 'Quarter-finals', events: [cup] },
    { name: 'Semi-finals', events: [semiFinal] },
  ]
  // Only the quarter-final is shielded by id. The semi-final has to lose its home name and its
  // score because of the match before it.
  const shield = ShieldState.make({ events: new Set(['qf']) })
  await open({ ...league, standings: [], upcoming: [], bracket, recent: [semiFinal] }, { shield })
  const row = /^TBA v Eastham, .*scores hidden/
  // The semi-final stands both in the bracket and among the recent matches, and has to be masked
  // in both places.
  expect(screen.getAllByRole('button', { name: row })).toHaveLength(2)
  expect(screen.queryByRole('button', { name: /Northgate v Eastham/ })).toBeNull()
})

test.each([
  ['football', 'Teams'],
  ['tennis', 'Players'],
] as const)('a competition of %s without a table names the %s of its matches', async (sport, sides) => {
  const { competition } = league
  // Without standings the sides come from the matches. These stay football matches in the tennis
  // case too, so the heading follows the competition's sport.
  const capabilities = { ...competition.capabilities, standings: false }
  await open({ ...league, competition: { ...competition, sport, capabilities }, standings: [] })
  expect(headings()).toEqual([sides, 'Live', 'Upcoming'])
  // The two upcoming matches have the same two sides, and each side is listed once.
  expect(within(screen.getByRole('list', { name: sides })).getAllByRole('listitem')).toHaveLength(2)
})
