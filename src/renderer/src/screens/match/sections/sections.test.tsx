// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test } from 'vitest'
import type { Event } from '../../../../../core/model/Event'
import type { Incident } from '../../../../../core/model/Incident'
import { AppSettings } from '../../../../../core/settings/AppSettings'
import { initialData } from '../../../../../core/snapshot/AppStateData'
import { MINUTE } from '../../../../../core/time/iso'
import type { SnapshotSections } from '../../../../../shared/AppSnapshot'
import { kickOff, match, side } from '../../../../../testing/match'
import { appSnapshot } from '../../../../../testing/snapshot'
import { systemInfo } from '../../../../../testing/systemInfo'
import { matchModel } from '../matchModel'
import { MatchSectionsFor } from './MatchSectionsFor'

// Unmounts what each test drew. Without it the role queries of the next test would also find the
// old page's buttons and lists.
afterEach(cleanup)

const settings = AppSettings.make()
/**
 * Spoiler mode on, everything else as by default. The cases use it to see which sections stay and
 * which give way to the note.
 */
const justRemindMe = { settings: { ...settings, spoilerMode: true } }

/** The page below the hero, a line for each section. */
function draw(event: Event, sections: Partial<SnapshotSections> = {}, now = kickOff): string[] {
  // Goes through the real matchModel, so these tests also cover how settings, state and time
  // decide what is shown. The clock stands at kick-off unless a test passes another time.
  const model = matchModel(appSnapshot(sections), event, systemInfo, now)
  const { container } = render(<MatchSectionsFor model={model} />)
  // The sections render as a fragment, so each one is a direct child of the container, and a
  // component that returns null leaves no line.
  return [...container.children].map((part) => {
    // The heading comes first in its section, so cutting title.length characters off the text
    // leaves the content. A part without an h2, such as the note on hidden scores, is given whole.
    const title = part.querySelector('h2')?.textContent
    return title ? `${title}: ${part.textContent!.slice(title.length)}` : part.textContent!
  })
}

/**
 * A home score worth 2 points, with its index as both id and minute. Fields in "more" are spread
 * last and win.
 */
const play = (index: number, more: Partial<Incident> = {}): Incident => ({
  id: `${index}`,
  type: 'score',
  minute: index,
  side: 'home',
  points: 2,
  ...more,
})
/**
 * Without a home score, neither score key is set at all: spreading false adds nothing. That stands
 * for a segment that is listed but not yet scored.
 */
const part = (index: number, label: string, home?: number, away?: number, status = 'finished') =>
  ({ index, label, status, ...(home !== undefined && { home, away }) }) as Event['segments'][number]
const broadcasts = [{ name: 'Albion Sport', country: 'GB', url: 'https://albion.test/live' }]
const watch = 'Where to watch: Watch on Albion Sport'
const hidden = 'Scores are hidden. Change it in Settings, Scores.'
/**
 * Seven scored periods, P1 1–0 to P7 7–0. The basketball case adds an eighth without a score and
 * expects it to be left out.
 */
const overtimes = [1, 2, 3, 4, 5, 6, 7].map((index) => part(index, `P${index}`, index, 0, 'live'))

// Each row holds a name, the event, the snapshot parts that differ from the default, and the
// expected lines; an empty list means that the page draws nothing below the hero. Text for screen
// readers counts too and runs into the rest: "Shots 7 to 27Shots2" is the spoken "Shots 7 to 2"
// followed by the visible 7, Shots and 2. In the baseball line score, SOU reads 2 in the first
// inning, eight dashes, then 2 runs, 4 hits and 0 errors.
test.each<[string, Event, Partial<SnapshotSections>, string[]]>([
  [
    'football before the start, with scores hidden',
    match('football', 'scheduled', { broadcasts }),
    justRemindMe,
    [watch, 'Timeline: Goals, cards and substitutions show here once it starts.'],
  ],
  [
    'football of which no more is known than the score',
    match('football', 'live', { score: { home: 3, away: 2 } }),
    {},
    ['Timeline: No match events listed.'],
  ],
  [
    'football with its statistics',
    match('football', 'live', { stats: { stats: [{ key: 'shots', home: 7, away: 2 }], source: '' } }),
    {},
    ['Timeline: No match events listed.', 'Stats: Shots 7 to 27Shots2'],
  ],
  [
    'football in play, with scores hidden',
    match('football', 'live', { broadcasts, incidents: [play(3)] }),
    justRemindMe,
    [watch, hidden],
  ],
  [
    'basketball in its third overtime',
    match('basketball', 'live', { segments: [...overtimes, part(8, 'P8')] }),
    {},
    ['Periods: P1 1–0P2 2–0P3 3–0P4 4–0P5 5–0P6 6–0P7 7–0'],
  ],
  ['volleyball', match('volleyball', 'live', { segments: [part(1, 'S1', 25, 21)] }), {}, ['Sets: S1 25–21']],
  ['cricket at the toss', match('cricket', 'live', { segments: [part(1, '1st innings')] }), {}, []],
  [
    'tennis to come, with scores hidden',
    match('tennis', 'scheduled', { status: { detail: 'Not before 2:00 PM' } }),
    justRemindMe,
    ['Order of play: Not before 2:00 PM'],
  ],
  [
    'tennis in play',
    match('tennis', 'live', { segments: [part(1, 'Set 1', 6, 4), part(2, 'Set 2', 3, 2, 'live')] }),
    {},
    ['Sets: Set 1  6–4Set 2  3–2'],
  ],
  [
    'a race whose results are not out yet',
    match('formula-1', 'finished'),
    {},
    ['Results: Results come about 10 minutes after the session.'],
  ],
  [
    'a race with its results',
    match('formula-1', 'finished', {
      results: [{ position: 1, driver: side('a', 'Ann Swift'), team: 'Albion', laps: 58 }],
    }),
    {},
    ['Results: PositionDriverTeamLaps1Ann SwiftAlbion58 laps'],
  ],
  ['a race in play', match('formula-1', 'live'), {}, []],
  ['baseball before the first pitch', match('baseball'), {}, []],
  [
    'baseball in play',
    match('baseball', 'live', {
      score: { home: 3, away: 2 },
      segments: [part(1, '1', 3, 2)],
      lineScore: { home: { hits: 5, errors: 1 }, away: { hits: 4, errors: 0 } },
    }),
    {},
    ['Line score: Side123456789RHESOU2––––––––240NOR3––––––––351'],
  ],
  [
    'a series of one map',
    match('esports', 'finished', { segments: [{ ...part(1, 'Map 1', 13, 7), winnerSide: 'home' }] }),
    {},
    ['Games: Map 113–7won by Northgate', 'Stream: No official stream listed'],
  ],
])('%s', (_, event, sections, shown) => {
  expect(draw(event, sections)).toEqual(shown)
})

test('a finished series on the watch list keeps its result, and shows its recording', () => {
  const event = match('esports', 'finished', { segments: [part(1, 'Map 1', 13, 7)] })
  // Puts only this event on the shield, with spoiler mode left as it is by default. The note then
  // replaces the games, while the stream section stays.
  const shield = { ...settings.shield, events: new Set([event.id]) }
  const replay = { url: 'https://www.twitch.tv/videos/123', platform: 'twitch', at: kickOff }
  const state = { ...initialData, replays: { [event.id]: { replay, fetchedAt: kickOff } } }
  expect(draw(event, { settings: { ...settings, shield }, state })).toEqual([
    'Results hidden until you mark it watched.',
    'Stream: Replay on TwitchThe Twitch page shows the length and the title.No official stream listed',
  ])
})

test('a stream opens in the program once the match is live', () => {
  const streams = [{ url: 'https://twitch.tv/league', language: 'en', official: true, main: true }]
  // Starts 20 minutes after the time at which draw looks, so the button is there but disabled.
  const before = match('esports', 'scheduled', { streams, startTime: kickOff + 20 * MINUTE })
  expect(draw(before)).toEqual([
    'Stream: Watch on Twitch (English)Open in TallyfinOpens when the match is live',
  ])
  expect(screen.getByRole('button', { name: 'Open in Tallyfin' })).toHaveProperty('disabled', true)
  // Takes the first page away before drawing again; otherwise getByRole would find two buttons of
  // the same name and throw.
  cleanup()
  draw({ ...before, status: { phase: 'live' } }, {}, kickOff + 60 * MINUTE)
  expect(screen.getByRole('button', { name: 'Open in Tallyfin' })).toHaveProperty('disabled', false)
  cleanup()
  const { streamWindow } = appSnapshot()
  // With playsStreams off, both the button and the line on when it opens are gone, and the link to
  // the browser stays.
  expect(draw(before, { streamWindow: { ...streamWindow, playsStreams: false } })).toEqual([
    'Stream: Watch on Twitch (English)',
  ])
})

test('thirty plays open on the newest twelve, and the focus stays when all are shown', () => {
  // Plays 0 to 24 fall in period 1 and 25 to 29 in period 2. At 2 points each that makes 50 and
  // 10, the scores of the two segments below.
  const incidents = Array.from({ length: 30 }, (_, index) => play(index, { period: index < 25 ? 1 : 2 }))
  draw(match('basketball', 'live', { incidents, segments: [part(1, 'Q1', 50, 0), part(2, 'Q2', 10, 0)] }))
  const rows = () => screen.getAllByRole('listitem').map(({ textContent }) => textContent)
  // Newest first: plays 29 to 25 fill rows 0 to 4, the end of Q1 is row 5, and seven plays of Q1
  // follow. That is 12 plays and one mark, 13 rows.
  expect([rows().length, rows()[5]]).toEqual([13, 'End Q1 50–0'])
  fireEvent.click(screen.getByRole('button', { name: 'Show all plays' }))
  // All 30 plays and the one mark make 31 rows, and the button has gone.
  expect([rows().length, screen.queryByRole('button')]).toEqual([31, null])
  expect(document.activeElement?.contains(screen.getByRole('list'))).toBe(true)
})

test('a reward shows while it runs, for the matches it covers', () => {
  const campaign = {
    id: 'a',
    competitionId: 'es:lg:1',
    title: 'Viewer pack',
    platform: 'twitch',
    sourceUrl: 'https://rewards.test/pack',
    startsAt: kickOff - 60 * MINUTE,
    endsAt: kickOff + 60 * MINUTE,
    summary: '',
  } as const
  // Differs in its competition, and the expected text has no line for it.
  const other = { ...campaign, id: 'b', competitionId: 'es:lg:2' }
  // Has a plain http address. Its line is expected all the same, but without a details button.
  const unsafe = { ...campaign, id: 'c', sourceUrl: 'http://rewards.test' }
  const sections = { state: { ...initialData, rewards: [campaign, other, unsafe] } }
  // Gives the text of the rewards section at a given time, or undefined when the page has none.
  const rewards = (now: number) => {
    cleanup()
    return draw(match('esports'), sections, now).find((line) => line.startsWith('Rewards'))
  }
  const line = 'Viewer pack · until Sat 17 Oct · Twitch '
  // The line appears twice, first with its button and then without. It ends in a space because the
  // component puts one before the button's place.
  expect(rewards(kickOff)).toBe(`Rewards: ${line}Details${line}`)
  expect(screen.getAllByRole('button', { name: 'Details for Viewer pack' })).toHaveLength(1)
  // Exactly at endsAt the campaign no longer counts: the end is exclusive.
  expect(rewards(kickOff + 60 * MINUTE)).toBeUndefined()
})
