/*
 * Checks the Following tab as a list of items: which sections appear, in what order, with what
 * ids, and what the rows say beside their competition's heading. Most cases compare ids, which
 * show order and presence at once, and look into the items only where their content matters. The
 * later tests cover the parts around the list: words in a heading, the groups and chips of For
 * you, and the sports offered above the week.
 */
import { describe, expect, it, test } from 'vitest'
import { kickOff, match } from '../../../testing/match'
import { WeekAgenda } from '../../calendar/WeekAgenda'
import { FollowedTeam } from '../../follows/FollowedTeam'
import { FollowsState } from '../../follows/FollowsState'
import type { Event } from '../../model/Event'
import type { Sport } from '../../model/Sport'
import { MINUTE } from '../../time/iso'
import { FollowingBoard } from './FollowingBoard'
import { ForYouBoard } from './ForYouBoard'
import { MyWeekSection } from './MyWeekSection'
import { SportChipCopy } from './SportChipCopy'
import { WeekRowPlace } from './WeekLeague'

/**
 * Minutes count from the shared kick-off, which sets the order within a day. The overrides come
 * last, so a whole match passed there also replaces the start time.
 */
const row = (id: string, minutes: number, overrides: Partial<Event> = {}): Event => ({
  ...match(),
  id,
  startTime: kickOff + minutes * MINUTE,
  ...overrides,
})
const cup = { competitionId: 'fb:lg:2', competitionName: 'Cup' }
const weekOf = (...matches: Event[]) => WeekAgenda.make(matches, kickOff, 'UTC')
/**
 * A day's id holds its start in whole seconds, in the zone used above. Months count from 0, so 9
 * is October.
 */
const day = `day:${Date.UTC(2026, 9, 17) / 1000}`
/**
 * Cricket comes first on purpose in this order: the tests below can then tell sorting by
 * favourites or served sports from simply keeping the order of the follows.
 */
const follows = FollowsState.decodeOrThrow({
  teams: [
    { id: 'cr:tm:1', name: 'Saffron', sport: 'cricket' },
    { id: 'fb:tm:1', name: 'Northgate', sport: 'football' },
    { id: 'fb:tm:2', name: 'Southport', sport: 'football' },
  ],
  moments: [{ kind: 'derbies', scope: 'fb:tm:1', name: 'Northgate' }],
})

describe('the Following tab', () => {
  const board = (input: Parameters<typeof FollowingBoard.make>[0]) => FollowingBoard.make(input).items
  const ids = (input: Parameters<typeof FollowingBoard.make>[0]) => board(input).map(FollowingBoard.itemId)

  it('always has its week and its credit', () => {
    expect(ids({})).toEqual(['section:week', 'week:empty', 'footer'])
  })

  it('says so when the whole week is on now, or filtered out', () => {
    // The same match is both live and the whole of the week, so taking it out of the week leaves
    // no rows, though the week itself isn't empty.
    const live = row('a', 0, match('football', 'live', { id: 'a' }))
    const items = board({ live: [live], week: weekOf(live) })
    expect(items.map(FollowingBoard.itemId)).toEqual([
      'label:live',
      'live:a',
      'section:week',
      'week:all-live',
      'footer',
    ])
    // The header still offers football, since its sports come from the whole week, while the rows
    // left after removing the live match decide the flag.
    expect(items[2]).toEqual({ kind: 'weekHeader', sports: new Set(['football']), hasRows: false })
    // With nothing live the week header is item 0, so item 1 is what stands in place of the rows.
    expect(board({ week: weekOf(row('a', 0)), filter: 'tennis' })[1]).toEqual({
      kind: 'weekFilteredOut',
      sport: 'tennis',
    })
  })

  it('puts the rows of a day under their competitions, which say what all of them have in common', () => {
    const round = (number: number) => ({ round: `Regular Season - ${number}` })
    // The two competitions alternate in time, a and c in one, b and d in the other, so sorting by
    // time alone would mix them. Both rows of the first share round 8, but only b of the cup has a
    // round given here.
    const week = weekOf(
      row('a', 0, round(8)),
      row('b', 5, { ...cup, ...round(1) }),
      row('c', 10, round(8)),
      row('d', 15, cup),
    )
    const items = board({ week })
    expect(items.slice(1, -1).map(FollowingBoard.itemId)).toEqual([
      day,
      `${day}|league:fb:lg:1`,
      `${day}|a`,
      `${day}|c`,
      `${day}|league:fb:lg:2`,
      `${day}|b`,
      `${day}|d`,
    ])
    // What all rows share moves into the heading, so matchweek 8 is said there and not in the
    // rows. In the cup the round belongs to b alone and stays as its detail.
    expect(items.flatMap((item) => (item.kind === 'week' ? item.place : []))).toEqual([
      { first: true, heading: 'First League, matchweek 8' },
      { first: false, heading: 'First League, matchweek 8' },
      { first: true, heading: 'Cup', detail: 'matchweek 1' },
      { first: false, heading: 'Cup' },
    ])
  })

  it('shows a match that is over once: in the week, to catch up on, or as recent', () => {
    const over = ['a', 'b', 'c'].map((id) => match('football', 'finished', { id }))
    // All three matches are passed as recent, but a is already in the week and b in the catch-up
    // list, which leaves only c.
    const shown = ids({ week: weekOf(over[0]!), catchUp: [{ event: over[1]! }], recent: over })
    // The first four items are the week's header, the day, the league and the row of a.
    expect(shown.slice(4)).toEqual(['label:catchup', 'catchup:b', 'section:recent', 'recent:c', 'footer'])
  })

  it('names every chip inside its items', () => {
    const { teams, moments } = follows
    // There are no favourites here and only football is served, which puts it before cricket
    // although cricket was followed first.
    const made = FollowingBoard.make({ forYou: ForYouBoard.make(teams, [], ['football']), moments })
    expect(FollowingBoard.animationIds(made)).toEqual([
      'foryou',
      'foryou:football',
      'chip:team:fb:tm:1',
      'chip:team:fb:tm:2',
      'foryou:cricket',
      'chip:team:cr:tm:1',
      'section:week',
      'week:empty',
      'label:moments',
      'chips:moments',
      'chip:moment:derbies:fb:tm:1',
      'footer',
    ])
  })
})

test('a header says a word whatever its spelling', () => {
  // Neither the hyphen nor the capitals keep these two spellings apart.
  expect(WeekRowPlace.headingNames('Semi-final', 'Masters, SEMIFINAL, Bo3')).toBe(true)
  expect(WeekRowPlace.headingNames('Derby', 'First League')).toBe(false)
  // A lone dash has no letters to look for. Reduced to an empty text it would be found in any
  // header, so it has to count as not named.
  expect(WeekRowPlace.headingNames('–', 'First League')).toBe(false)
})

test('For you goes by favourites, then by what is served, and keeps every followed team', () => {
  const rows = (favourites: Parameters<typeof ForYouBoard.make>[1], served: typeof favourites) =>
    ForYouBoard.make(follows.teams, favourites, served).map(
      (group) => `${group.sport} ${group.teams.length} ${group.isServed ? ForYouBoard.addTitle(group) : '-'}`,
    )
  // Basketball has no team but is a favourite and served, so it invites a first one. Tennis is a
  // favourite that is neither served nor followed, and rugby is merely served, so both are left
  // out. Cricket isn't served, yet its followed team keeps it in.
  expect(rows(['basketball', 'football', 'tennis'], ['football', 'rugby', 'basketball'])).toEqual([
    'basketball 0 Find a team',
    'football 2 Add a team',
    'cricket 1 -',
  ])
  // Even with nothing served, followed teams stay, and the favourite still goes first.
  expect(rows(['football'], [])).toEqual(['football 2 -', 'cricket 1 -'])
  // Players are followed in tennis, and nobody in Formula 1.
  expect(rows(['tennis', 'formula-1'], ['formula-1', 'tennis'])).toEqual([
    'tennis 0 Find a player',
    'cricket 1 -',
    'football 2 -',
  ])
  // A break counts as live and a scheduled match doesn't, so the followed cricket team isn't in
  // the result.
  const live = [match('football', 'break'), match('cricket', 'scheduled')]
  expect(ForYouBoard.liveTeamIds(new Set(['fb:tm:1', 'cr:tm:1']), live)).toEqual(new Set(['fb:tm:1']))
})

test('teams of one name are told apart by their games, or by their sports', () => {
  const team = (name: string, title?: string, sport: Sport = 'esports') =>
    FollowedTeam.make({ id: `${name} ${title} ${sport}`, name, sport, title, alertKinds: new Set() })
  // One name shared within esports, one shared across two sports, and two names that are unique
  // and so need nothing added.
  const teams = [
    team('Natus Vincere', 'cs-go'),
    team('Natus Vincere', 'dota-2'),
    team('T1', 'valorant'),
    team('England', undefined, 'football'),
    team('England', undefined, 'cricket'),
    team('India', undefined, 'cricket'),
  ]
  expect(teams.map((each) => ForYouBoard.chipTitle(each, { teams }))).toEqual([
    'Natus Vincere CS2',
    'Natus Vincere DOTA',
    'T1',
    'England (football)',
    'England (cricket)',
    'India',
  ])
})

test('a sport keeps its chip while anything can be done with it', () => {
  const sports = ['football', 'tennis', 'rugby', 'cricket', 'baseball'] as const
  // Each argument after the list keeps a single sport: baseball, cricket, tennis and rugby in
  // turn. Football is in none of them and loses its chip, and the rest keep the order of the list.
  const chips = MyWeekSection.chipSports(
    sports,
    new Set(['baseball']),
    ['cricket'],
    new Set(['tennis']),
    'rugby',
  )
  expect(chips).toEqual(['tennis', 'rugby', 'cricket', 'baseball'])
  // The first text takes a name ready to show, while the second takes the sport's id and turns its
  // hyphen into a space.
  const menu = [SportChipCopy.showOnly('Hockey'), SportChipCopy.mute('ice-hockey')]
  expect(menu).toEqual(['Show only Hockey', 'Mute ice hockey reminders and alerts'])
})
