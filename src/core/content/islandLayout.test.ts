/*
 * Pins down the widths of the bar's wings, the fit of the clock and the short wordings around
 * them. The widths are exact pixel sums, so a change to the metrics or to the formula shows up
 * here at once. One finished esports series serves as the base for the wing tests, which copy it
 * with changes.
 */
import { describe, expect, it } from 'vitest'
import { match } from '../../testing/match'
import { RendererRegistry } from '../renderers/RendererRegistry'
import { IslandContent } from './IslandContent'
import { IslandRemoteButton } from './IslandRemoteButton'

const { fromFields, fitted, wingWidth } = IslandContent
const registry = new RendererRegistry()

/**
 * "Final" has five characters, so this content gets the wide tail unless a test changes the clock
 * or reserves kills.
 */
const series = fromFields({
  eventId: 'es:m:1',
  sport: 'esports',
  homeCode: 'NAVI',
  awayCode: 'G2',
  homeScore: '1',
  awayScore: '0',
  homeName: 'NAVI',
  awayName: 'G2',
  clockText: 'Final',
  clockIsRunning: false,
  isLive: false,
  isFinished: true,
  competitionLine: 'Major',
  homeLines: [],
  awayLines: [],
  score: '1–0',
  pips: [],
})

describe('wings', () => {
  it('are as wide as their parts, within 120 and 160 pixels', () => {
    // Tail 48, crest 26 and block 24 + 8 × 3 + 11 = 59 make 133. Without the crest it is 107,
    // raised to 120. The third sum is exactly 160, and the last, 173, is cut to it.
    expect(wingWidth('ARS', '2', true, 48)).toBe(133)
    expect(wingWidth('ARS', '2', false, 48)).toBe(120)
    expect(wingWidth('NAVI', '12', true, 56)).toBe(160)
    expect(wingWidth('DJOKOVIC', '2', true, 48)).toBe(160)
  })

  it('take one tail width: the wide one for a clock of more than three characters', () => {
    // NAVI needs 56 + 24 + 32 + 11 = 123; G2 needs only 107 and is raised to 120.
    expect(fitted(series)).toMatchObject({ leftWingWidth: 123, rightWingWidth: 120 })
    expect(fitted({ ...series, awayCrest: '/v1/img/t/2' }).rightWingWidth).toBe(133)
  })

  it('keep room for two digits of kills through a whole series, beside the narrow tail', () => {
    // Nine kills take the same box as ten, 12 + 6 × 2 = 24, on top of 48 + 67. A third digit adds
    // 6.
    const widths = [9, 10, 100].map(
      (awayKills) => fitted({ ...series, reservesKills: true, homeKills: 1, awayKills }).leftWingWidth,
    )
    expect(widths).toEqual([139, 139, 145])
    expect(IslandContent.barClockText({ ...series, reservesKills: true, clockText: 'Map 2' })).toBe('M2')
    expect(IslandContent.barClockText({ ...series, clockText: 'Map 2' })).toBe('Map 2')
  })

  it('keep room for the dot of a tennis server in every phase', () => {
    const tennis = { ...series, sport: 'tennis' as const, clockText: 'FT' }
    // The dot takes 10 pixels, yet the difference is 5: football's sum of 115 is raised to 120,
    // while tennis reaches 125.
    expect(fitted(tennis).leftWingWidth - fitted({ ...tennis, sport: 'football' }).leftWingWidth).toBe(5)
    expect(fitted({ ...tennis, homeCode: 'ALCARAZ', homeScore: '1' }).leftWingWidth).toBe(149)
  })
})

it('measures a clock by the widths of its characters', () => {
  // The limit is 48 pixels at size 13, about 3692 thousandths. "Suspended" comes to 3655 and
  // "Abandoned" to 3746, though both have nine letters. Seven characters outside the table count
  // 500 each, 3500 in all.
  const fitting = ['Suspended', 'Q3 7:42', '字字字字字字字'].map(IslandContent.clockFits)
  const tooWide = ['Abandoned', 'Innings break'].map(IslandContent.clockFits)
  expect([fitting, tooWide]).toEqual([
    [true, true, true],
    [false, false],
  ])
  expect(["63'", 'Map 2', 'FT pens'].map(IslandContent.clockMayScale)).toEqual([false, false, true])
})

it('words the competition and the codes', () => {
  const line = (round?: string, stageName?: string) =>
    IslandContent.competitionLine(match('football', 'live', { round, stageName }))
  // A numbered round is worded as a matchweek; one without a number gives way to the stage.
  expect(line('Regular Season - 8')).toBe('First League, matchweek 8')
  expect(line('regular-season', 'Group A')).toBe('First League, Group A')
  expect(line()).toBe('First League')
  expect(IslandContent.competitionLine(match('formula-1', 'live', { round: 'Race' }))).toBe('First League')

  const code = (name: string | undefined, sport: 'football' | 'tennis') =>
    IslandContent.code(name === undefined ? undefined : { id: '1', name }, registry.renderer(sport))
  expect([code('Real Madrid', 'football'), code('Carlos Alcaraz', 'tennis')]).toEqual(['RMA', 'ALCARAZ'])
  expect([code(undefined, 'football'), code(undefined, 'tennis')]).toEqual(['TBA', 'TBA'])
})

it('offers the stream window’s buttons for the match it shows alone', () => {
  const window = { eventId: 'fb:m:1', muted: true, pinned: false }
  const offered = IslandContent.remoteButtons({ id: 'fb:m:1' }, window)
  // The titles name what a press would do, so a muted window offers "Unmute".
  expect(offered.map((button) => IslandRemoteButton.title(button, window))).toEqual(['Unmute', 'Pin'])
  expect(IslandContent.remoteButtons({ id: 'fb:m:2' }, window)).toEqual([])
})
