/*
 * Builds matches with the testing helpers, turns them into score bar content and compares the
 * resulting fields. Most cases go through the local make, which adds a renderer, colours and a
 * fixed time to an event; the fixture cases feed the same source with a time of their own, and the
 * last case starts from a bare context instead of an event. The blocks helper reduces content to
 * the two side blocks and the centre, so one array states all three. The cases share a counter
 * that numbers incidents, but no expectation depends on its value.
 */
import { describe, expect, it } from 'vitest'
import { kickOff, match, side } from '../../testing/match'
import type { Event } from '../model/Event'
import type { Incident } from '../model/Incident'
import type { Segment } from '../model/Segment'
import { RendererRegistry } from '../renderers/RendererRegistry'
import { IslandContent } from './IslandContent'

const registry = new RendererRegistry()
const white = { r: 1, g: 1, b: 1 }

/**
 * Times are in milliseconds: unless a case passes its own, now is one hour after kick-off.
 */
function source(event: Event, now = kickOff + 3_600_000) {
  return {
    event,
    renderer: registry.renderer(event.sport),
    colours: { homeBlock: white, homeFill: white },
    artworkKinds: new Set(['teams'] as const),
    timeZone: 'UTC',
    now,
  }
}

const make = (event: Event, extra: { playerLine?: string; hidesScores?: boolean } = {}) =>
  IslandContent.make({ ...source(event), ...extra })

const blocks = ({ homeScore, score, awayScore }: IslandContent) => [homeScore, score, awayScore]

let incidents = 0
/**
 * The id cannot be passed in, so two incidents never share one. The other defaults describe a home
 * goal in minute 1, and a case names only what differs.
 */
const incident = (fields: Omit<Partial<Incident>, 'id'>): Incident => ({
  id: `${++incidents}`,
  type: 'goal',
  minute: 1,
  side: 'home',
  ...fields,
})

/**
 * The incidents stand out of playing order: 45+2 comes before 45, and minute 20 after minute 55.
 * The expected lines therefore hold only if they are sorted by minute and then by added time. The
 * yellow card must appear in neither list, and the own goal belongs to the side it is filed under,
 * here away.
 */
const football = match('football', 'live', {
  home: { ...side('fb:tm:1', 'Northgate'), artwork: { badge: '/v1/img/t/1' } },
  score: { home: 2, away: 1 },
  status: { clock: "63'", periodLabel: '2H' },
  stats: { stats: [{ key: 'possession', home: 58, away: 42 }], source: '' },
  incidents: [
    incident({ minute: 45, extra: 2, player: 'Ito', type: 'penaltyGoal' }),
    incident({ minute: 45, player: 'Berg' }),
    incident({ minute: 50, side: 'away', type: 'red' }),
    incident({ minute: 55, side: 'away', type: 'red', player: 'Ode' }),
    incident({ minute: 20, side: 'away', type: 'ownGoal', player: 'Berg' }),
    incident({ minute: 10, type: 'yellow', player: 'Ito' }),
  ],
})

describe('a match in play', () => {
  it('has its digits, scorers, numbers and crests', () => {
    const content = make(football)
    expect(content).toMatchObject({
      homeCode: 'NOR',
      awayCode: 'SOU',
      clockText: "63'",
      clockIsRunning: true,
      isLive: true,
      isFinished: false,
      periodText: 'Second half',
      competitionLine: 'First League',
      scoreHome: 2,
      scoreAway: 1,
      homeLines: ["Berg 45'", "Ito 45+2' pen"],
      awayLines: ["Berg 20' og", "Red card 50'", "Ode 55' red"],
      statsLine: 'Possession 58–42',
      statsSpoken: 'possession 58 to 42 percent',
      homeCrest: '/v1/img/t/1',
      homeColour: white,
      typeName: 'Football',
      leftWingWidth: 133,
      rightWingWidth: 120,
      tonight: false,
    })
    expect(blocks(content)).toEqual(['2', '2–1', '1'])
    // An unknown field has to be left out, not set to undefined. toMatchObject looks only at the
    // fields it is given, so this needs a check of its own.
    expect(Object.values(content)).not.toContain(undefined)
    // A player line takes the place of the stats line; the two are not shown together.
    expect(make(football, { playerLine: 'Ito starting' }).statsLine).toBeUndefined()
  })

  it('says with scores hidden who plays and that they play', () => {
    const hidden = make(football, { playerLine: 'Ito starting', hidesScores: true })
    const { eventId, sport, homeCrest, homeColour, typeName, competitionLine } = make(football)
    // Fields not named here are left to the defaults of fromFields. Because toEqual compares
    // everything, a leftover score, period, stats line or player line in the hidden content would
    // fail the case. The clock reads "Live" because a minute would already say more than that they
    // play.
    expect(hidden).toEqual(
      IslandContent.fromFields({
        ...{ eventId, sport, homeCrest, homeColour, typeName, competitionLine },
        homeCode: 'NOR',
        awayCode: 'SOU',
        homeName: 'Northgate',
        awayName: 'Southport',
        clockText: 'Live',
        clockIsRunning: true,
        isLive: true,
        isFinished: false,
        homeLines: [],
        awayLines: [],
        score: 'vs',
        pips: [],
        leftWingWidth: 130,
      }),
    )
    const coming = match()
    // Before the start there is no score to hide, so the setting must change nothing.
    expect(make(coming, { hidesScores: true })).toEqual(make(coming))
  })

  it('loses its score, not its clock, above a scene that may not tell it', () => {
    const content = make(football)
    // This takes away less than hidesScores does: the digits and scorers go, but the minute and
    // the period stay. With false the very same object comes back, which toBe checks by identity.
    const bar = IslandContent.sceneBar(content, true)
    expect(blocks(bar)).toEqual([undefined, 'vs', undefined])
    expect(bar).toMatchObject({ clockText: "63'", periodText: 'Second half', homeLines: [] })
    expect(bar).not.toHaveProperty('scoreHome')
    expect(IslandContent.sceneBar(content, false)).toBe(content)
  })
})

describe('the blocks of', () => {
  it('cricket show the latest innings, or that a side has yet to bat', () => {
    // Only the home side has an innings. Its total fills both its own block and the centre, while
    // the away side gets a dash. The stats line is the status detail without its full stop.
    const innings: Segment = { index: 1, label: '1', status: 'live', text: { home: '147/7' } }
    const event = match('cricket', 'live', {
      segments: [innings],
      status: { detail: 'Northgate chose to bat.' },
    })
    expect(blocks(make(event))).toEqual(['147/7', '147/7', '–'])
    expect(make(event).statsLine).toBe('Northgate chose to bat')
  })

  it('tennis show sets, and nothing after a walkover', () => {
    // The away score is missing on purpose of the expectation: with one number known, the other
    // counts as 0, giving "1–0".
    const event = match('tennis', 'live', { score: { home: 1 }, serving: 'away' })
    expect(blocks(make(event))).toEqual(['1', '1–0', '0'])
    expect(make(event).servingSide).toBe('away')
    // With no score at all, the centre says how the match ended. The server is dropped although
    // the event still names one, since nobody serves in a finished match.
    const walkover = match('tennis', 'finished', {
      score: {},
      serving: 'away',
      status: { detail: 'Walkover' },
    })
    expect(blocks(make(walkover))).toEqual([undefined, 'W/O', undefined])
    expect(make(walkover).servingSide).toBeUndefined()
  })

  it('Formula 1 show the session, with an empty centre always', () => {
    const driver = (surname: string, position?: number) => ({
      driver: side(surname, `Ana ${surname}`, surname),
      position,
    })
    // The third driver has no position and so stays out of the stats line, which lists "1 Rask · 2
    // Dahl".
    const event = match('formula-1', 'finished', {
      competitionName: 'Formula 1',
      round: 'Race',
      results: [driver('Rask', 1), driver('Dahl', 2), driver('Berg')],
    })
    const content = make({ ...event, stageName: 'Northern Grand Prix' })
    expect(content).toMatchObject({
      homeCode: 'F1',
      awayCode: 'RACE',
      homeName: 'Race',
      awayName: '',
      competitionLine: 'Northern Grand Prix',
      statsLine: '1 Rask · 2 Dahl',
      statsSpoken: '1 Rask, 2 Dahl',
    })
    expect(make(event).competitionLine).toBe('')
    // The centre is an empty string here and not "vs", because a session has no two sides. That
    // must also hold for the two paths that would otherwise put "vs" there: hidden scores and the
    // scene bar.
    for (const each of [content, make(event, { hidesScores: true }), IslandContent.sceneBar(content, true)]) {
      expect(blocks(each)).toEqual([undefined, '', undefined])
    }
    expect(IslandContent.accessibilityLabel(content)).toBe('Formula 1, Northern Grand Prix, Race, final')
  })

  it('a match of which only the result is known show letters at the end', () => {
    // The winner is set in both matches, yet only the finished one may show letters. Hiding scores
    // must also remove resultSide, which would give the result away just as digits would.
    const result = { resultOnly: true, winnerSide: 'home' } as const
    const finished = match('esports', 'finished', result)
    expect(blocks(make(finished))).toEqual(['W', 'vs', 'L'])
    expect(IslandContent.resultWords(make(finished))).toBe('Northgate won')
    expect(blocks(make(match('esports', 'live', result)))).toEqual([undefined, 'vs', undefined])
    expect(make(finished, { hidesScores: true })).not.toHaveProperty('resultSide')
    expect(make(finished)).not.toHaveProperty('scoreHome')
  })
})

it('carries the numbers of the live game, and room for kills through the series', () => {
  // 599 seconds are 9 minutes and 59 seconds; minutes are rounded down, so the bar says 9 and not
  // 10.
  const kills = { stats: [{ key: 'kills', home: 7, away: 12 }], source: '', clockSeconds: 599 }
  const games: Segment[] = [
    { index: 1, label: 'Game 1', status: 'finished', winnerSide: 'home', stats: kills },
    { index: 2, label: 'Game 2', status: 'live', stats: kills },
  ]
  const live = make(match('esports', 'live', { title: 'dota-2', segments: games }))
  expect(live).toMatchObject({ homeKills: 7, awayKills: 12, liveMinute: 9, gameMinuteText: '9 min' })
  // A pip is filled with the colour of the side that won its game. Game 2 has no winner yet and
  // gets no fill.
  expect(live.pips.map(({ label, fill }) => [label, fill])).toEqual([
    ['G1', white],
    ['G2', undefined],
  ])
  // Between games only the finished game is left. Its kills are not shown as live numbers, but the
  // room for them stays, so the wings keep their width until the next game starts.
  const between = make(match('esports', 'break', { segments: games.slice(0, 1) }))
  expect([between.reservesKills, between.homeKills, between.homeKeyLines]).toEqual([true, undefined, []])
})

it('lists the last two scores of American football, the newest first', () => {
  const play = (points: number | undefined, clock: string) =>
    incident({ type: 'score', points, period: 2, clock })
  // Of these five plays two remain: the six points at 0:30 and the six at 4:15. The single point
  // at 4:15 and the play without points make no line, and the three points at 9:00 are the oldest.
  const plays = [play(3, '9:00'), play(6, '4:15'), play(1, '4:15'), play(undefined, '3:00'), play(6, '0:30')]
  const event = match('american-football', 'live', { incidents: plays })
  expect(make(event).homeLines).toEqual(['TD Q2 0:30', 'TD Q2 4:15'])
  // The same incidents under another sport give no lines, so the sport decides and not the
  // incident type.
  expect(make({ ...event, sport: 'basketball' }).homeLines).toEqual([])
})

describe('a fixture to come', () => {
  // Asks for both contents at one moment, given in seconds from kick-off, so a case can show that
  // one ends where the other begins.
  const at = (seconds: number, event = match()) => {
    const given = source(event, kickOff + seconds * 1000)
    return [IslandContent.countdown(given)?.clockText, IslandContent.kickoffDue(given)?.clockText]
  }

  it('counts down for an hour, then is due for twenty minutes', () => {
    // Both windows include their outer edge: 3600 seconds before still counts down and 1200
    // seconds after is still due, while one millisecond further gives nothing. At 0 the countdown
    // has already handed over. Minutes round up, so 30 seconds read "1m" and not "0m".
    expect([-3600.001, -3600, -30, 0, 1200, 1200.001].map((seconds) => at(seconds))).toEqual([
      [undefined, undefined],
      ['1h 0m', undefined],
      ['1m', undefined],
      [undefined, 'KO'],
      [undefined, 'KO'],
      [undefined, undefined],
    ])
    expect(at(0, match('basketball'))).toEqual([undefined, 'Start'])
  })

  it('does neither without a start to count from, and follows the estimate', () => {
    // The first two are scheduled but their detail says that the start time is not fixed, and the
    // third is postponed. Each is asked a minute before and a minute after the listed start, once
    // for each window.
    for (const event of [
      match('football', 'scheduled', { status: { detail: 'Time TBD' } }),
      match('tennis', 'scheduled', { status: { detail: 'Not before 2:00 PM' } }),
      match('football', 'postponed'),
    ]) {
      expect([at(-60, event), at(60, event)]).toEqual([
        [undefined, undefined],
        [undefined, undefined],
      ])
    }
    const estimate = {
      startTime: kickOff + 600_000,
      confidence: 'high',
      basis: 'predecessor',
      at: kickOff,
    } as const
    // The estimate moves the start to ten minutes after the listed one. One minute past the listed
    // start, nine minutes remain, so the match still counts down where it would otherwise be due.
    expect(at(60, match('esports', 'scheduled', { estimate }))).toEqual(['9m', undefined])
  })

  it('names the match in amber, without a score', () => {
    // 960,000 milliseconds before the start are 16 minutes. The clock counts as running although
    // the match is not live.
    expect(IslandContent.countdown(source(match(), kickOff - 960_000))).toMatchObject({
      clockText: '16m',
      clockIsRunning: true,
      isLive: false,
      score: 'vs',
      homeCode: 'NOR',
      homeColour: white,
      typeName: 'Football',
    })
  })
})

it('makes a bar from a moment whose match has left the feed', () => {
  const context = {
    homeName: 'Northgate',
    awayName: 'Southport',
    homeCode: 'NOR',
    awayCode: 'SOU',
    competitionLine: 'First League',
    score: { home: 1 },
    periodLabel: 'HT',
  }
  // There is no event to read here, so the names, codes and score all come from the context. Its
  // one-sided score is completed with 0, as for an event, but an empty score stays "vs" and does
  // not become "0–0".
  const made = { eventId: 'preview:goal', sport: 'football' } as const
  const content = IslandContent.makeFromContext({ ...made, context })
  expect(blocks(content)).toEqual(['1', '1–0', '0'])
  expect(content).toMatchObject({ clockText: 'HT', clockIsRunning: false, periodText: 'Half time' })
  const unscored = IslandContent.makeFromContext({ ...made, context: { ...context, score: {} } })
  expect(blocks(unscored)).toEqual([undefined, 'vs', undefined])
})
