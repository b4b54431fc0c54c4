// @vitest-environment happy-dom
import { cleanup, render } from '@testing-library/react'
import { afterEach, expect, test } from 'vitest'
import { DigestComposer } from '../../../../core/digest/DigestComposer'
import { FollowsState } from '../../../../core/follows/FollowsState'
import { AlertCandidate } from '../../../../core/happenings/AlertCandidate'
import type { Event } from '../../../../core/model/Event'
import type { Sport } from '../../../../core/model/Sport'
import { RendererRegistry } from '../../../../core/renderers/RendererRegistry'
import { AppSettings } from '../../../../core/settings/AppSettings'
import { ShieldState } from '../../../../core/settings/ShieldState'
import { DAY } from '../../../../core/time/iso'
import { kickOff, match, side } from '../../../../testing/match'
import { appSnapshot } from '../../../../testing/snapshot'
import { systemInfo } from '../../../../testing/systemInfo'
import { FollowingSources } from '../../app/FollowingSources'
import { recentRow } from '../../app/match/boardRows'
import { plateFor } from '../../app/plates/matchPlate'
import { plateLabel } from '../../components/plate/plateWords'
import { rowLabel, scoreText, shownScore } from '../../components/rows/matchRowWords'
import { Hero } from './hero/Hero'
import { HeroBoard } from './hero/HeroBoard'
import { matchModel } from './matchModel'

afterEach(cleanup)

const registry = new RendererRegistry()
/**
 * A day after kick-off, and fixed, so that no text depends on when the tests are run.
 */
const now = kickOff + DAY

/** What a person reads of a match that is over, wherever it is told. */
function told(event: Event, changes: Partial<AppSettings> = {}) {
  // The changes are laid over the default settings, which is how the last test hides a result
  // without touching the event.
  const snapshot = appSnapshot({ settings: { ...AppSettings.make(), ...changes } })
  const sources = new FollowingSources(snapshot, 'UTC')
  const row = recentRow(event, { sources, now, clock: 'twentyFourHour', base: '' })
  const plate = plateFor(snapshot, event, 'UTC', now)
  // Looks for its line in its own container, so it can be called many times in one test without
  // cleaning up. The lines under the board have no class except for figures such as the batting
  // line, which the selector passes over: for cricket the second match is the report.
  const { container } = render(<Hero model={matchModel(snapshot, event, systemInfo, now)} />)
  // After the competition.
  const [, line] = container.querySelectorAll('p:not([class])')
  // Parts that are missing drop out of the row together with their separator. The walkover in
  // football has no score to show and reads "FT | Southport won (Walkover)", while the awarded
  // match has no caption and reads "0–3 | FT".
  return {
    row: [shownScore(row) && scoreText(row.score!), row.note, row.caption].filter(Boolean).join(' | '),
    bar: plate.clock,
    page: line?.textContent ?? '',
    digest: DigestComposer.overnight([event], 0, snapshot.settings, FollowsState.make(), registry, now)?.body,
    spoken: [rowLabel(row), plateLabel(plate)],
  }
}

function notification(event: Event): string {
  // The kind only picks the sort of alert; the words come from the sport's renderer. Handball goes
  // in as "final" and still reads "Full time", and cricket reads "Result".
  const kind = event.sport === 'football' ? 'fullTime' : event.sport === 'esports' ? 'seriesResult' : 'final'
  return registry.renderer(event.sport).alertCopy(AlertCandidate.forEvent(kind, event)).title
}

/**
 * Southport, the away side, wins unless a row says otherwise: what is in "more" is spread last and
 * replaces the winner, the score or the sides.
 */
const over = (sport: Sport, detail?: string, more: Partial<Event> = {}) =>
  match(sport, 'finished', { status: { detail }, winnerSide: 'away', ...more })
/**
 * The away side always has the better of the kicks here, 5 to 4, and the winner's figure is told
 * first. In the second leg the score is 2–1 and winnerSide is "home", yet the sentence names
 * Southport, so the kicks must outweigh both. The label differs by sport, as in PEN, Pens, Kicks
 * and SO.
 */
const kicks = (label: string) => ({
  segments: [{ index: 1, label, home: 4, away: 5, status: 'finished' }] satisfies Event['segments'],
})
const players = { home: side('a', 'Ann Swift'), away: side('b', 'Bo Slow') }
/**
 * Cricket has its figures as text, since "124/3" is no number. The two innings of the test match
 * are joined for the notification and the digest, "339 & 84" against "300 & 124/3", while the row
 * shows just the last one, "84–124/3".
 */
const innings = (index: number, home: string, away: string) =>
  ({ index, label: '', status: 'finished', text: { home, away } }) as const

/** Of each ending: its notification, the row's end and its caption, the end of the bar, the page, the digest. */
const endings: [string, Event, string, string, string, string][] = [
  [
    '⚽ Full time — Northgate 0–0 Southport (Southport won 5–4 on penalties)',
    over('football', 'Penalties', kicks('PEN')),
    '0–0 | FT pens | Southport won 5–4 on penalties',
    'FT pens',
    'Southport won 5–4 on penalties',
    'Northgate 0–0 Southport (Southport won 5–4 on penalties)',
  ],
  // Who won the second leg has lost the tie.
  [
    '⚽ Full time — Northgate 2–1 Southport (Southport won 5–4 on penalties)',
    over('football', 'Penalties', { ...kicks('PEN'), score: { home: 2, away: 1 }, winnerSide: 'home' }),
    '2–1 | FT pens | Southport won 5–4 on penalties',
    'FT pens',
    'Southport won 5–4 on penalties',
    'Northgate 2–1 Southport (Southport won 5–4 on penalties)',
  ],
  // Not every source counts the kicks.
  [
    '⚽ Full time — Northgate 0–0 Southport (Southport won on penalties)',
    over('football', 'Penalties'),
    '0–0 | FT pens | Southport won on penalties',
    'FT pens',
    'Southport won on penalties',
    'Northgate 0–0 Southport (Southport won on penalties)',
  ],
  [
    '⚽ Full time — Northgate v Southport (Southport won, walkover)',
    over('football', 'Walkover', { score: { home: 0, away: 0 } }),
    'FT | Southport won (Walkover)',
    'FT',
    'Southport won (Walkover)',
    'Northgate v Southport (Southport won, walkover)',
  ],
  [
    '⚽ Full time — Northgate 0–3 Southport (Awarded)',
    over('football', 'Awarded', { score: { home: 0, away: 3 } }),
    '0–3 | FT',
    'FT',
    '',
    'Northgate 0–3 Southport',
  ],
  [
    '🤾 Full time — Northgate 0–0 Southport (Southport won 5–4 on penalties)',
    over('handball', 'Pens', kicks('Pens')),
    '0–0 | FT | Southport won 5–4 on penalties',
    'FT',
    'Southport won 5–4 on penalties',
    'Northgate 0–0 Southport (Southport won 5–4 on penalties)',
  ],
  // The throws count, and the score names the winner.
  [
    '🤾 Full time — Northgate 30–31 Southport (Pens)',
    over('handball', 'Pens', { ...kicks('Pens'), score: { home: 30, away: 31 } }),
    '30–31 | FT',
    'FT',
    '',
    'Northgate 30–31 Southport',
  ],
  [
    '🏉 Full time — Northgate 0–0 Southport (Southport won 5–4 on kicks)',
    over('rugby', 'AET', kicks('Kicks')),
    '0–0 | AET | Southport won 5–4 on kicks',
    'AET',
    'Southport won 5–4 on kicks',
    'Northgate 0–0 Southport (Southport won 5–4 on kicks)',
  ],
  // The deciding goal counts.
  [
    '🏒 Final — Northgate 2–3 Southport (SO)',
    over('ice-hockey', 'SO', { ...kicks('SO'), score: { home: 2, away: 3 } }),
    '2–3 | Final',
    'Final',
    '',
    'Northgate 2–3 Southport',
  ],
  [
    '🎾 Match — Bo Slow d. Ann Swift (retired)',
    over('tennis', 'Retired', { ...players, score: { home: 1, away: 0 } }),
    '1–0 | Final | Bo Slow won, Ann Swift retired',
    'Final',
    'Bo Slow won, Ann Swift retired',
    'Ann Swift 1–0 Bo Slow (Bo Slow won, Ann Swift retired)',
  ],
  [
    '🎾 Match — Ann Swift d. Bo Slow (retired)',
    over('tennis', 'Retired', { ...players, score: { home: 1, away: 0 }, winnerSide: 'home' }),
    '1–0 | Final',
    'Final',
    '',
    'Ann Swift 1–0 Bo Slow',
  ],
  [
    '🎾 Match — Bo Slow d. Ann Swift (walkover)',
    over('tennis', 'Walkover', { ...players, score: {} }),
    'Final | Bo Slow won, Ann Swift withdrew',
    'Final',
    'Bo Slow won, Ann Swift withdrew',
    'Ann Swift W/O Bo Slow (Bo Slow won, Ann Swift withdrew)',
  ],
  [
    '🎾 Match — Ann Swift has a bye',
    over('tennis', undefined, { home: players.home, away: undefined, score: {}, winnerSide: 'home' }),
    'Final | Ann Swift has a bye',
    'Final',
    'Ann Swift has a bye',
    'Ann Swift has a bye',
  ],
  [
    '🏏 Result — Northgate 339 & 84 v Southport 300 & 124/3',
    over('cricket', 'Southport won by 7 wickets.', {
      segments: [innings(1, '339', '300'), innings(2, '84', '124/3')],
    }),
    '84–124/3 | Final | Southport won by 7 wickets',
    'Final',
    'Southport won by 7 wickets',
    'Northgate 339 & 84 v Southport 300 & 124/3 · Southport won by 7 wickets',
  ],
  [
    '🏎\ufe0f Race result — Bristol Grand Prix',
    over('formula-1', undefined, {
      stageName: 'Bristol Grand Prix',
      round: 'Race',
      results: ['Moss', 'Rao', 'Diaz'].map((name, place) => ({
        position: place + 1,
        driver: side(name, name),
      })),
    }),
    'Final',
    'Final',
    // The page lists all of them.
    '',
    'Bristol Grand Prix · Race · 1st Moss',
  ],
  [
    '🎮 Southport won vs Northgate',
    over('esports', 'Forfeit', { score: { home: 1, away: 0 } }),
    '1–0 | Final | Southport won (Forfeit)',
    'Final',
    'Southport won (Forfeit)',
    'Northgate 1–0 Southport (Southport won, forfeit) · Source: PandaScore',
  ],
  [
    '🎮 Southport won vs Northgate',
    over('esports', undefined, { resultOnly: true, score: { home: 0, away: 1 } }),
    'Final | Southport won',
    'Final',
    'Southport won',
    'Northgate v Southport (Southport won) · Source: PandaScore',
  ],
]

test.each(endings)('%s', (title, event, row, bar, page, digest) => {
  expect(notification(event)).toBe(title)
  // toMatchObject passes over "spoken", which has no column in the table. The spoken labels are
  // looked at only in the test of hidden results.
  expect(told(event)).toMatchObject({ row, bar, page, digest })
})

test('the names in the head leave room for the serve only while there is one', () => {
  const hasRoom = (event: Event) => {
    const { container } = render(<HeroBoard model={matchModel(appSnapshot(), event, systemInfo, now)} />)
    // The serve's place is an element right before the name's button. Without one the button is
    // the first child, and its previous sibling is null.
    return Array.from(container.querySelectorAll('[aria-label^="Open "]'), (name) =>
      Boolean(name.previousElementSibling),
    )
  }
  // Both names have the room though at most one side serves: the board sets "serving" to true or
  // false on either side during play, and leaves it out once the match is over.
  expect(hasRoom(match('tennis', 'live'))).toEqual([true, true])
  expect(hasRoom(over('tennis'))).toEqual([false, false])
})

test('none of it is told of a hidden result', () => {
  for (const [, event] of endings) {
    // Each ending is hidden by its own id, the way a person hides a single match.
    const shield = ShieldState.make({ events: new Set([event.id]) })
    // As one string, the row, the bar, the page, the digest and the spoken labels are searched
    // together, so a result that slips into a label for screen readers is found too.
    const words = JSON.stringify(told(event, { shield }))
    // The first part finds scores by their en dash, as in "2–1"; a score written with a plain
    // hyphen would go unnoticed. The rest are words taken from the endings above, in either case,
    // and the name of the race's winner. An ending with new words needs them added here.
    expect(words).not.toMatch(/\d–\d|won|pens|kicks|retired|walkover|awarded|forfeit|bye|Moss/i)
  }
})
