/*
 * Pins down the short texts made from live numbers: an esports game in one line, gold leads,
 * football totals, captions of followed players and the pips of a series. Small builders turn
 * pairs of numbers into statistics, those into segments and the segments into an event, which the
 * tests hand to `LiveStatsText`, `PlayerCaption` and `SeriesPips`. Expected texts are written out
 * whole, so wording, rounding and the order of the parts are held together.
 */
import { describe, expect, test } from 'vitest'
import { match, side } from '../../testing/match'
import type { Event } from '../model/Event'
import type { Incident } from '../model/Incident'
import type { LiveStats } from '../model/LiveStats'
import type { Segment } from '../model/Segment'
import { RendererRegistry } from '../renderers/RendererRegistry'
import { LiveStatsText } from './LiveStatsText'
import { PlayerCaption } from './PlayerCaption'
import { SeriesPips } from './SeriesPips'

const { esports } = new RendererRegistry()

/** Statistics from pairs of numbers by key. */
function stats(lines: Record<string, [number?, number?]>, more: Partial<LiveStats> = {}): LiveStats {
  // A number left out leaves its member out too: `[5]` gives a home figure and no away one, which
  // is how the tests below make one-sided statistics.
  const rows = Object.entries(lines).map(([key, [home, away]]) => ({
    key,
    ...(home !== undefined && { home }),
    ...(away !== undefined && { away }),
  }))
  return { stats: rows, source: '', ...more }
}

const game = (index: number, more: Partial<Segment> = {}): Segment => ({
  index,
  label: `Game ${index}`,
  status: 'live',
  ...more,
})
const series = (...segments: Segment[]): Event =>
  match('esports', 'live', { home: side('es:tm:1', 'Northgate Wolves', 'NGW'), segments })

describe('a live game', () => {
  // The lead stands in the place of the side that has it, here the home side. 4290 seconds are
  // 71.5 minutes, and the texts say 71.
  const numbers = stats(
    { kills: [72, 1], netWorthLead: [32_250] },
    { clockSeconds: 4290, source: 'opendota' },
  )
  const event = series(game(1), game(2, { stats: numbers }))

  test('is told in one line, to the eye and to the ear', () => {
    expect(LiveStatsText.esportsLine(event, esports)).toBe('Game 2, 72–1 kills, NGW +32.2k gold, 71 min')
    expect(LiveStatsText.esportsSpoken(event)).toBe(
      'Game 2, Northgate Wolves 72 kills, Southport 1 kill, ' +
        'Northgate Wolves ahead by 32.2 thousand gold, 71 minutes',
    )
    const without = series(game(1), game(2, { stats: stats({ towers: [1, 2] }) }))
    expect([event, without].map(LiveStatsText.hasKills)).toEqual([true, false])
    expect([LiveStatsText.showsOpenDota([without, event]), LiveStatsText.showsOpenDota([without])]).toEqual([
      true,
      false,
    ])
  })

  test('stands under the names in the score bar', () => {
    const { home, away } = LiveStatsText.islandLines(event)
    expect(home.map(({ text }) => text)).toEqual(['72 kills', '+32.2k gold'])
    expect(away).toEqual([{ text: '1 kill', spoken: 'Southport 1 kill', isEmphasised: true }])
  })

  test('leaves out what it has no numbers for', () => {
    const line = (numbers: LiveStats) =>
      LiveStatsText.esportsLine(series(game(3, { label: '', stats: numbers })), esports)
    // The kills lack the away number and a lead of 0.4 rounds to 0, so just the clock is left: 720
    // / 60 = 12. With no statistics beside it, two lines on, the same clock makes no line.
    expect(line(stats({ kills: [5], netWorthLead: [0.4, 0] }, { clockSeconds: 720 }))).toBe('Game 3, 12 min')
    expect(line(stats({ towers: [1, 2] }))).toBeUndefined()
    expect(line(stats({}, { clockSeconds: 720 }))).toBeUndefined()
    expect(line(stats({ netWorthLead: [undefined, 950] }, { clockSeconds: -30 }))).toBe(
      'Game 3, SOU +950 gold, 0 min',
    )
  })
})

test('gold rounds to whole gold first, then to one decimal with ties to the even digit', () => {
  // 999.5 becomes 1000 before the unit is chosen, hence "+1.0k". 32.25 and 32.75 are exact ties
  // and go to the even 2 and 8. 32.35 and 1000.05 have no exact binary form and go by the stored
  // value, which for 1000.05 lies just below the tie.
  const leads = [-5, 0.4, 950, 999.5, 32_250, 32_750, 32_350, 1_000_050]
  const texts = [undefined, undefined, '+950', '+1.0k', '+32.2k', '+32.8k', '+32.4k', '+1000.0k']
  expect(leads.map(LiveStatsText.netWorth)).toEqual(texts.map((text) => text && `${text} gold`))
  expect(LiveStatsText.kills(game(1, { stats: stats({ kills: [12.5, 3] }) }))).toBe('13–3')
})

test('football totals: two at a glance, all of them as rows', () => {
  const totals = stats({
    xg: [1.25, 0],
    corners: [6, 3],
    possession: [57.5, 42.5],
    shots: [0, 0],
    shotsOnTarget: [5, 2],
    fouls: [4],
  })
  expect(LiveStatsText.footballLine(totals)).toBe('Possession 58–43, on target 5–2')
  expect(LiveStatsText.footballSpoken(totals)).toBe('possession 58 to 43 percent, shots on target 5 to 2')
  expect(LiveStatsText.footballLine(stats({ corners: [6, 3] }))).toBe('Corners 6–3')
  expect(LiveStatsText.footballLine(stats({ xg: [1, 2] }))).toBeUndefined()
  // Rows come in an order of their own, not that of the input, and the one-sided fouls get none.
  // The share is taken before rounding, 57.5 / 100 and not 58 / 101, and 0 to 0 gives an even half
  // where a division would give NaN.
  const rows = LiveStatsText.footballRows(totals)
  expect(rows.map(({ spoken, homeShare }) => [spoken, homeShare])).toEqual([
    ['Possession 58% to 43%', 0.575],
    ['Shots 0 to 0', 0.5],
    ['Shots on target 5 to 2', 5 / 7],
    ['Expected goals 1.2 to 0.0', 1],
    ['Corners 6 to 3', 6 / 9],
  ])
})

describe('followed players', () => {
  const player = (letter: string, teamIds = ['fb:tm:1']) => ({
    id: `fb:pl:${letter}`,
    name: letter,
    sport: 'football' as const,
    teamIds,
  })
  const [a, b, c, d] = ['A', 'B', 'C', 'D'].map((letter) => player(letter)) as [
    ReturnType<typeof player>,
    ReturnType<typeof player>,
    ReturnType<typeof player>,
    ReturnType<typeof player>,
  ]
  const incident = (type: Incident['type'], minute: number, more: Partial<Incident>): Incident => ({
    id: `${type}${minute}`,
    type,
    minute,
    side: 'home',
    ...more,
  })

  test('a sending-off counts most, then the latest substitution, then the line-up', () => {
    const on = incident('sub', 62, { playerId: a.id })
    const off = incident('sub', 90, { extra: 3, assistId: a.id })
    const red = incident('red', 67, { playerId: a.id })
    // The line-up says "absent" throughout, so "not in squad" shows that no incident counted: an
    // assist for a goal is not a substitution. The first case passes the later change first, so
    // minutes decide and not the order of the list.
    const caption = (...incidents: Incident[]) =>
      PlayerCaption.status(a, match('football', 'live', { incidents }), 'absent')
    expect(caption(off, on)).toBe("off 90+3'")
    expect(caption(on, incident('yellow', 70, { playerId: a.id }))).toBe("on 62'")
    expect(caption(red, off)).toBe("sent off 67'")
    expect(caption(incident('goal', 70, { assistId: a.id }))).toBe('not in squad')
  })

  test('one line names two of them', () => {
    const event = match('football', 'live', { incidents: [incident('sub', 62, { playerId: d.id })] })
    const stranger = player('E', ['fb:tm:9'])
    const statuses = {
      [event.id]: { [a.id]: 'starting', [b.id]: 'starting', [c.id]: 'bench', [stranger.id]: 'bench' },
    } as const
    // E is on the bench by the statuses but belongs to another team, so E is neither named nor
    // counted in "+1". D has no status and is known by the substitution alone.
    const line = (...players: (typeof a)[]) => PlayerCaption.line(event, players, statuses)
    expect(line(stranger)).toBeUndefined()
    expect(line(c)).toBe('C bench')
    expect(line(a, stranger, b, c)).toBe('A and B starting +1')
    expect(line(d, a)).toBe("D on 62', A starting")
    expect(PlayerCaption.line(event, [a, d], {})).toBe("D on 62'")
  })
})

test('a series has a pip for every game', () => {
  const kills = stats({ kills: [72, 35] })
  const event = series(
    game(1, {
      label: 'Map 1',
      name: 'Harbour',
      home: 13,
      away: 9,
      winnerSide: 'home',
      status: 'finished',
      stats: kills,
    }),
    game(2, { label: 'Map 2' }),
    game(3, { label: '', status: 'scheduled' }),
  )
  const red = { r: 1, g: 0, b: 0 }
  const full = SeriesPips.model(event, esports, { homeFill: red }, false, true)
  expect(full).toEqual([
    { id: 1, label: 'Map 1', detail: 'Harbour 13–9 72–35', fill: red, isLive: false, isScheduled: false },
    { id: 2, label: 'Map 2', isLive: true, isScheduled: false },
    { id: 3, label: 'Game 3', isLive: false, isScheduled: true },
  ])
  const compact = SeriesPips.model(event, esports, {}, true)
  // The compact form shortens "Map 1" to "M1" and drops the detail. An empty label falls back to
  // the game's index, "Game 3" in full and "G3" here.
  expect(compact.map(({ label, detail }) => [label, detail])).toEqual([
    ['M1', undefined],
    ['M2', undefined],
    ['G3', undefined],
  ])
})
