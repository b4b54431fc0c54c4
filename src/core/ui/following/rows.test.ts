/*
 * Checks the words, scores and tags that the row models make of a match, from the week's rows and
 * the plain list to compact rows and matches to catch up on. Matches come from the shared test
 * builder, renderers from one registry, and times are counted from `kickOff`, which reads 15:00 in
 * UTC. The weekRow helper fills in a default context that a test overrides in part, and listRow
 * builds on it, since a list row is made from a week row and a clock.
 */
import { describe, expect, it, test } from 'vitest'
import { kickOff, match, side } from '../../../testing/match'
import { IslandContent } from '../../content/IslandContent'
import { FollowsState } from '../../follows/FollowsState'
import type { Event } from '../../model/Event'
import type { RewardCampaign } from '../../model/RewardCampaign'
import { RendererRegistry } from '../../renderers/RendererRegistry'
import { AppSettings } from '../../settings/AppSettings'
import { ShieldState } from '../../settings/ShieldState'
import { DAY, MINUTE } from '../../time/iso'
import { CatchUpRowModel } from './CatchUpRowModel'
import { MatchListRowModel } from './MatchListRowModel'
import { MatchRow } from './MatchRow'
import { WeekRowItem } from './WeekRowItem'
import { WeekRowModel } from './WeekRowModel'
import { WeekTimeStatus } from './WeekTimeStatus'

const registry = new RendererRegistry()
/**
 * An hour before the start, so that a scheduled match isn't delayed unless a test moves the clock.
 */
const now = kickOff - 60 * MINUTE
/**
 * Forty minutes after a 15:00 kick-off, hence the 15:40 in the expected words.
 */
const estimate = {
  startTime: kickOff + 40 * MINUTE,
  confidence: 'medium',
  basis: 'schedule',
  at: now,
} as const

/**
 * The context is spread last, so a test's own values replace the defaults.
 */
function weekRow(event: Event, context: Partial<Parameters<typeof WeekRowModel.make>[2]> = {}): WeekRowModel {
  return WeekRowModel.make(event, registry.renderer(event.sport), {
    now,
    timeZone: 'UTC',
    clock: 'twentyFourHour',
    showsResults: true,
    ...context,
  })
}

/**
 * The two flags are separate, as in the app code: `showsResults` governs scores and the clock's
 * words, `shielded` the word "Hidden".
 */
function listRow(event: Event, showsResults = true, shielded = false): MatchListRowModel {
  const renderer = registry.renderer(event.sport)
  const clock = IslandContent.clock(event, renderer, 'UTC', now, !showsResults)
  return MatchListRowModel.make(
    event,
    renderer,
    weekRow(event, { showsResults, shielded }),
    clock,
    showsResults,
  )
}

describe('when a match starts', () => {
  // Words are "time | status", with "-" for an absent part; the third entry moves the clock. The
  // TBD match carries an estimate too, which shows that an unconfirmed start goes before any
  // estimate. "Not before 2:00 PM" keeps its own wording under a 24-hour clock, and gives way to
  // 15:00 once the match is under way, where a break counts as live.
  it.each<[string, Event, (number | undefined)?]>([
    ['15:00 | -', match()],
    ['- | TBD', match('football', 'scheduled', { status: { detail: 'Time TBD' }, estimate })],
    ['15:00 | about 15:40', match('esports', 'scheduled', { estimate })],
    ['15:00 | Delayed', match(), kickOff + 11 * MINUTE],
    ['Not before 2:00 PM | -', match('tennis', 'scheduled', { status: { detail: 'Not before 2:00 PM' } })],
    ['- | Postponed', match('football', 'postponed')],
    ['15:00 | Live', match('tennis', 'break', { status: { detail: 'Not before 2:00 PM' } })],
    ['15:00 | -', match('football', 'cancelled')],
  ])('reads "%s"', (words, event, instant = now) => {
    const { time, status } = weekRow(event, { now: instant })
    expect(`${time ?? '-'} | ${status ? WeekTimeStatus.accessibilityLabel(status) : '-'}`).toBe(words)
  })

  it('follows the clock of the person', () => {
    const row = weekRow(match('esports', 'scheduled', { estimate }), { clock: 'twelveHour' })
    expect([row.time, row.status]).toEqual(['3:00 PM', { kind: 'estimated', text: '~3:40 PM' }])
  })
})

test('a row has a score once there is one to show', () => {
  // It has a score of 1–0 from the start, so a live row without one shows that the flag withholds
  // it, not a lack of figures.
  const resultOnly = {
    resultOnly: true,
    bestOf: undefined,
    winnerSide: 'home',
    score: { home: 1, away: 0 },
  } as const
  const scores = [match(), match('football', 'live'), match('esports', 'live', resultOnly)].map(
    (event) => weekRow(event).score,
  )
  expect(scores).toEqual([undefined, '0–0', undefined])
  expect(weekRow(match('esports', 'finished', resultOnly)).score).toBeDefined()
  // Results off removes the score, and the shield puts "Hidden" in its place.
  const hidden = weekRow(match('football', 'finished'), { showsResults: false, shielded: true })
  expect([hidden.score, hidden.status?.kind, WeekRowModel.trailingText(hidden)]).toEqual([
    undefined,
    'finished',
    'Hidden',
  ])
  // A scheduled match on time has no status, so the shield finds nothing to hide and the missing
  // score stays missing.
  expect(WeekRowModel.trailingText(weekRow(match(), { shielded: true }))).toBeUndefined()
})

test('the tags of a row say what its header does not, each once', () => {
  // It ends exactly a day after kick-off, the instant to which the last case below moves the
  // clock.
  const campaign = { competitionId: 'fb:lg:1', startsAt: now, endsAt: kickOff + DAY } as RewardCampaign
  const tags = (event: Event, heading: string, context = {}) => {
    const row = weekRow(event, {
      stakes: ['derby', 'final'],
      moments: ['topTier', 'derbies', 'grandFinals'],
      clash: true,
      campaigns: [campaign],
      ...context,
    })
    return WeekRowItem.tags(row, event, heading)
  }
  // Final comes before Derby though the stakes list them the other way round, because the
  // weightiest one becomes the stakes chip. The moments follow in their own fixed order, without
  // the one that would say Final again.
  expect(tags(match(), 'First League')).toEqual(['Clash', 'Final', 'Derby', 'Top tier', 'Drops'])
  // Once live, the clash no longer matters. The heading folds to "cupfinal", which contains
  // "final", so that tag goes too.
  expect(tags(match('football', 'live'), 'Cup, Final')).toEqual(['Derby', 'Top tier', 'Drops'])
  // The derby is both a stake and a moment but is named once. Drops is gone because a campaign
  // counts only while `now` is below its end, and here the two are equal.
  expect(
    tags(match(), 'First League', { now: kickOff + DAY, stakes: ['derby'], moments: ['derbies'] }),
  ).toEqual(['Clash', 'Derby'])
})

describe('a list row', () => {
  // Only the home side has a text, so the row reads 124/3 against a dash although the score itself
  // is empty.
  const innings = { index: 1, label: 'Innings 1', status: 'live', text: { home: '124/3' } } as const
  const won = { score: { home: 2, away: 1 }, winnerSide: 'home' } as const

  // Each entry gives the kind of state, the spoken line and the match. An empty tennis score
  // leaves both figures out, while a score for one side makes the other 0. A session without sides
  // is spoken by its title, and a single missing side reads TBA.
  it.each<[string, string, Event]>([
    ['upcoming', 'Northgate, Southport, 15:00', match()],
    ['upcoming', 'Northgate, Southport, about 15:40', match('esports', 'scheduled', { estimate })],
    ['note', 'Northgate, Southport, TBD', match('rugby', 'scheduled', { status: { detail: 'Time TBD' } })],
    ['note', 'Northgate, Southport, Cancelled', match('football', 'cancelled')],
    [
      'note',
      'Northgate, Southport, Abandoned',
      match('football', 'cancelled', { status: { detail: 'Abandoned' } }),
    ],
    ['live', "Northgate 0, Southport 0, 63'", match('football', 'live', { status: { clock: "63'" } })],
    ['paused', 'Northgate 0, Southport 0, HT', match('football', 'break', { status: { periodLabel: 'HT' } })],
    ['ended', 'Northgate 2, Southport 1, FT', match('football', 'finished', won)],
    [
      'live',
      'Northgate 124/3, Southport –, Live',
      match('cricket', 'live', { segments: [innings], score: {} }),
    ],
    ['live', 'Northgate, Southport, Live', match('tennis', 'live', { score: {} })],
    ['live', 'Northgate 1, Southport 0, Live', match('tennis', 'live', { score: { home: 1 } })],
    ['upcoming', 'First League · Race, 15:00', match('formula-1', 'scheduled', { round: 'Race' })],
    ['upcoming', 'Northgate, TBA, 15:00', match('football', 'scheduled', { away: undefined })],
  ])('%s: "%s"', (kind, spoken, event) => {
    expect(listRow(event)).toMatchObject({ state: { kind }, spoken })
  })

  it('marks the loser and shows the crest', () => {
    const home = { ...side('a', 'Northgate'), artwork: { badge: '/v1/img/team/a' } }
    const row = listRow(match('football', 'finished', { ...won, home }))
    // The winner is home, so only the away side is marked as lost. Figures are strings here, ready
    // to show.
    expect(row.home).toEqual({ name: 'Northgate', lost: false, crest: '/v1/img/team/a', score: '2' })
    expect(row.away).toEqual({ name: 'Southport', lost: true, score: '1' })
  })
})

test('the words of a compact row', () => {
  const title = (event: Event, team?: string) => MatchRow.title(event, registry.renderer(event.sport), team)
  expect(title(match())).toBe('Northgate v Southport')
  // The id is the home side's, so only the opponent is named. An away id gives "at", except in
  // tennis and esports, where nobody plays at home, and an id of neither side falls back to the
  // full fixture.
  expect(title(match(), 'fb:tm:1')).toBe('v Southport')
  expect(title(match('basketball'), 'nb:tm:2')).toBe('at Northgate')
  expect(title(match('tennis'), 'at:tm:2')).toBe('v Northgate')
  expect(title(match(), 'fb:tm:9')).toBe('Northgate v Southport')
  expect(MatchRow.subtitle(match('esports'))).toBe('First League, best of 3')
  const session = match('formula-1', 'scheduled', { competitionName: 'Formula 1' })
  // The sport's name and the subtitle are the same words here, so they are said once.
  expect(MatchRow.typedSubtitle(session, registry.formula1)).toBe('Formula 1')
})

// OT and SO count only in a sport played in periods, so football gets no caption for OT while ice
// hockey keeps SO.
test.each([
  ['football', 'Penalties', 'pens'],
  ['football', 'AET', 'AET'],
  ['football', 'OT', undefined],
  ['ice-hockey', 'SO', 'SO'],
] as const)('a %s match that finished "%s" is marked %s', (sport, detail, caption) => {
  const event = match(sport, 'finished', { status: { detail }, winnerSide: 'away' })
  // The followed team is home and the winner away, hence the loss. The caption is spread in only
  // where one is expected.
  expect(MatchRow.finishedExtras(event, new Set([event.home!.id]), false)).toEqual({
    outcome: 'loss',
    ...(caption && { caption }),
  })
  expect(MatchRow.finishedExtras(event, new Set([event.home!.id]), true)).toEqual({})
})

test('who wins the shoot-out has won, whoever won the match before it', () => {
  // Home leads 2–1 and is named the winner, but loses the shoot-out 4–5, and the shoot-out decides
  // the outcome for its follower.
  const segments: Event['segments'] = [{ index: 5, label: 'PEN', home: 4, away: 5, status: 'finished' }]
  const event = match('football', 'finished', { score: { home: 2, away: 1 }, winnerSide: 'home', segments })
  expect(MatchRow.finishedExtras(event, new Set([event.home!.id]), false).outcome).toBe('loss')
})

test('a match to catch up on names its day, and tells nothing until it was watched', () => {
  const replay = { url: 'https://www.twitch.tv/videos/12', platform: 'twitch', at: now }
  const event = match('esports', 'finished', { score: { home: 2, away: 1 } })
  // Only the shield and the link vary between calls. The clock stands three days after kick-off,
  // which is why the time below names its day.
  const row = (shield: Partial<ShieldState>, link = replay) =>
    CatchUpRowModel.make(
      { event, replay: link },
      registry.esports,
      { ...AppSettings.make(), shield: ShieldState.make(shield) },
      FollowsState.make(),
      kickOff + 3 * DAY,
      'UTC',
      'twentyFourHour',
    )
  // The shield lists this match, so the 2–1 must not reach the row, while the replay link and the
  // offer to mark it watched do.
  const hidden = row({ events: new Set([event.id]) })
  expect(hidden).toMatchObject({ id: event.id, marksWatched: true, replay: replay.url })
  expect([hidden.row.time, hidden.row.score, hidden.row.shielded]).toEqual([
    'Sat 17 Oct 15:00',
    undefined,
    true,
  ])
  // Now the match is listed as watched, so its score shows and there is nothing left to mark.
  const seen = row({ watched: { [event.id]: now } }, { ...replay, url: `${replay.url}?t=3` })
  expect([seen.marksWatched, seen.replay, seen.row.score]).toEqual([false, undefined, '2–1'])
})
