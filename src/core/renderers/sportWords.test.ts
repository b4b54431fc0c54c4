/*
 * Checks the words that belong to a single sport: tennis sets, cricket innings, racing sessions,
 * half-innings, volleyball sets and esports series. Events come from the shared match and side
 * builders, with segments added by a local helper, and are read through the renderers of one
 * registry or through the static functions those sports offer. The same event is often spread into
 * a variant with one field changed, so the difference between two expected lines shows what that
 * field decides. Several functions are handed to map or filter on their own, so they have to work
 * without their class as the receiver.
 */
import { describe, expect, test } from 'vitest'
import { kickOff, match, side } from '../../testing/match'
import type { Event } from '../model/Event'
import type { Segment } from '../model/Segment'
import { allSport } from '../model/Sport'
import { BaseballRenderer } from './BaseballRenderer'
import { CricketRenderer } from './CricketRenderer'
import { CricketScore } from './CricketScore'
import { EsportsRenderer } from './EsportsRenderer'
import { Formula1Renderer } from './Formula1Renderer'
import { HandballRenderer } from './HandballRenderer'
import { PeriodText } from './PeriodText'
import { RendererRegistry } from './RendererRegistry'
import { RoundLabel } from './RoundLabel'
import { RugbyRenderer } from './RugbyRenderer'
import { TennisScore } from './TennisScore'
import { VolleyballRenderer } from './VolleyballRenderer'

/**
 * Built without a served list, so it knows just the built-in esports titles. The tests below share
 * it and pass it fresh events.
 */
const registry = new RendererRegistry()

function segment(index: number, home?: number, away?: number, more: Partial<Segment> = {}): Segment {
  const made: Segment = { index, label: `Set ${index}`, status: 'finished', ...more }
  // Spreading false adds nothing, so a side without a score has no key at all. The test against
  // undefined keeps a score of 0, which a plain truth test would drop.
  return { ...made, ...(home !== undefined && { home }), ...(away !== undefined && { away }) }
}

test('the registry keeps one renderer a sport and names the esports titles that only the service knows', () => {
  // Covers the ways a served title can lose: titles under another sport are not used, the later of
  // two entries with one slug wins, a built-in name beats a served one, and an empty name falls
  // back to the name of the sport.
  const served = new RendererRegistry([
    { key: 'football', name: 'Football', titles: [{ slug: 'kart', name: 'Wrong' }] },
    {
      key: 'esports',
      name: 'Esports',
      titles: [
        { slug: 'kart', name: 'Kart' },
        { slug: 'kart', name: 'Kart 2' },
        { slug: 'cs-go', name: 'Other' },
        { slug: 'blank', name: '' },
      ],
    },
  ])
  for (const sport of allSport) {
    // toBe compares identity, so a renderer made anew on each call would fail here.
    expect(served.renderer(sport)).toBe(served.renderer(sport))
    expect(served.renderer(sport).sport).toBe(sport)
  }
  const names = ['kart', 'cs-go', 'blank', undefined].map(served.esports.typeName)
  expect(names).toEqual(['Kart 2', 'Counter-Strike 2', 'Esports', 'Esports'])
  // Served titles belong to their own registry; the shared one still doesn't know this slug.
  expect(registry.esports.typeName('kart')).toBe('Esports')
  // The titles have to survive as plain data: a bare Map would turn into "{}" here and lose the
  // name.
  expect(JSON.stringify(served.esports.titleNames)).toContain('Kart 2')
})

test('the text "constructor" is a title, period, round and session like any other', () => {
  const named = new RendererRegistry([
    { key: 'esports', name: 'Esports', titles: [{ slug: 'constructor', name: 'Builders' }] },
  ])
  expect(named.esports.titleName('constructor')).toBe('Builders')
  // Both words exist on the prototype of every ordinary object. A lookup that doesn't check for
  // own keys would return a function or an object here in place of text.
  for (const word of ['constructor', '__proto__']) {
    expect(registry.esports.titleName(word)).toBe('Esports')
    expect(PeriodText.long(word)).toBe(word)
    expect(RoundLabel.long(word)).toBe(word)
    expect(Formula1Renderer.sessionName(word)).toBe(word)
  }
})

describe('tennis', () => {
  // The double space is kept where the full name is shown, and the code still finds the last word.
  // The other player has a short name, which gives PORT and not SOUTHPORT.
  const players = { home: side('at:pl:1', 'Ana  Northgate'), away: side('at:pl:2', 'Eva Southport', 'Port') }

  test('a finished match reads from the winner, its sets in the order they were played', () => {
    // The sets are served as 3, 1, 2, 4, so the order in the text has to come from their index.
    // Set 4 was never played and must not appear, even though its home side has a 0.
    const event = match('tennis', 'finished', {
      ...players,
      winnerSide: 'away',
      score: { home: 1, away: 2 },
      segments: [
        segment(3, 4, 6),
        segment(1, 7, 6, { text: { home: '7(7)', away: '6(3)' } }),
        segment(2, 6, 7, { text: { home: '6(10)', away: '7(12)' } }),
        segment(4, 0, undefined, { status: 'scheduled' }),
      ],
    })
    // Each set is turned to the winner's view: 7–6 in the first becomes 6–7. The bracket holds the
    // points of whoever lost the tiebreak, 3 in the first set and 10 in the second, so it stays
    // the same from either side.
    const line = 'Eva Southport d. Ana  Northgate 6–7(3) 7–6(10) 6–4'
    expect(registry.tennis.awaySummaryLine(event)).toBe(line)
    expect(registry.tennis.menuBarText(event)).toBe('NORTHGATE 1–2 PORT · Final')
    expect(registry.tennis.awaySummaryLine({ ...event, winnerSide: 'home' })).toBe(
      'Ana  Northgate d. Eva Southport 7–6(3) 6–7(10) 4–6',
    )
    // With neither side as the winner there is no view to tell the sets from, so the line falls
    // back to the tray title.
    expect(registry.tennis.awaySummaryLine({ ...event, winnerSide: 'draw' })).toBe(
      'NORTHGATE 1–2 PORT · Final',
    )
  })

  test('the set in play is told with its games and points', () => {
    const event = match('tennis', 'live', {
      ...players,
      score: {},
      status: { periodLabel: 'Set 1', clock: '30–15' },
      segments: [segment(1, 3, 2, { status: 'live' })],
    })
    // The games of the live set go between its label and the points. The match score is empty, so
    // the tray and the row show no 0–0.
    expect(registry.tennis.statusText(event, kickOff, 'UTC')).toBe('Set 1 · 3–2 · 30–15')
    expect(registry.tennis.menuBarText(event)).toBe('NORTHGATE v PORT · 3–2 30–15')
    expect(registry.tennis.rowScoreText(event)).toBe('vs')
  })

  test('a walkover has no score', () => {
    const event = match('tennis', 'finished', { status: { detail: 'Walkover' } })
    expect(registry.tennis.rowScoreText(event)).toBe('W/O')
    expect(registry.tennis.menuBarText(event)).toBe('NORTHGATE v SOUTHPORT · Walkover')
  })

  test('a code is a surname of up to nine letters, never an abbreviation', () => {
    const long = side('p', 'Bo van der Longername')
    // The last word has ten letters and is cut to nine.
    expect(TennisScore.code(long)).toBe('LONGERNAM')
    expect(registry.tennis.menuBarNamesText(match('tennis', 'live', { ...players, home: long }))).toBe(
      'LONGERNAM v PORT',
    )
    // The capital form of "ß" is "SS", so four letters become five. The empty short name is passed
    // over in favour of the surname.
    expect(TennisScore.code(side('p', 'Bo Groß', ''))).toBe('GROSS')
    expect(TennisScore.code(undefined)).toBe('TBA')
  })

  test('only a decided tiebreak shows points', () => {
    const text = { home: '7(7)', away: '6(x)' }
    // The loser's points can't be read as a number, so the bracket is left out. The next set has
    // points on both sides but stands at 6–6, so nobody has won it yet.
    expect(TennisScore.setText(segment(1, 7, 6, { text }))).toBe('7–6')
    expect(TennisScore.setText(segment(1, 6, 6, { text: { home: '6(3)', away: '6(2)' } }))).toBe('6–6')
  })
})

describe('cricket', () => {
  // parseInt stops at the first character that isn't a digit, so "518/5d" gives 518 runs and the
  // wickets stay in the text.
  const runs = (text?: string) => (text === undefined ? undefined : Number.parseInt(text, 10))
  const innings = (index: number, status: Segment['status'], home?: string, away?: string): Segment =>
    segment(index, runs(home), runs(away), {
      label: index === 1 ? '1st inns' : '2nd inns',
      status,
      text: { home, away },
    })

  test('a Test in its fourth innings: the side that chases bats', () => {
    // The totals add up over both innings: 518 + 124 = 642 and 302 + 124 = 426. Southport is 216
    // behind and so needs 217. The second innings is served first.
    const event = match('cricket', 'live', {
      score: { home: 642, away: 426 },
      status: { periodLabel: 'Day 5', clock: '42.3 ov', detail: 'Southport need 217 runs.' },
      segments: [innings(2, 'live', '124/3d', '124/6'), innings(1, 'finished', '518/5d', '302')],
    })
    const { cricket } = registry
    // The innings are told in order of their index, while the labels further down keep the order
    // in which they were served.
    expect(cricket.awaySummaryLine(event)).toBe('Northgate 518/5d & 124/3d v Southport 302 & 124/6')
    expect(cricket.rowScoreText(event)).toBe('124/3d–124/6')
    expect(cricket.menuBarText(event)).toBe('NOR 124/3d v SOU 124/6 (42.3 ov)')
    // The new status replaces the old one as a whole, so the overs go with it and the label takes
    // their place.
    const atStumps: Event = { ...event, status: { phase: 'break', periodLabel: 'Stumps' } }
    expect(cricket.menuBarText(atStumps)).toBe('NOR 124/3d v SOU 124/6 · Stumps')
    expect(cricket.menuBarCompactText(event)).toBe('NOR 124/3d v SOU 124/6')
    expect(cricket.segmentLabels(event)).toEqual(['2nd inns', '1st inns'])
    // Both sides have 124 in this innings, so its runs alone don't tell who bats. The away side
    // does: Northgate has declared, and Southport trails in the match.
    expect(CricketScore.battingLine(event)).toBe('124/6 (42.3 ov)')
    expect(CricketRenderer.heroLine(event)).toBe('Southport need 217 runs')
    expect(CricketScore.spoken('518/5d & 124/3')).toBe('518 for 5 declared and 124 for 3')
    expect(CricketScore.spoken('26.2 ov')).toBe('26.2 overs')
    expect(CricketScore.spoken('–')).toBe('yet to bat')
  })

  test('who bats follows from the innings in play', () => {
    // The match score is empty unless a case passes one, so most cases rest on the innings alone.
    const batting = (segments: Event['segments'], score: Event['score'] = {}) =>
      CricketScore.battingSide(match('cricket', 'live', { segments, score }))
    // Only one side has batted.
    expect(batting([innings(1, 'live', undefined, '12/0')])).toBe('away')
    // One side is all out.
    expect(batting([innings(1, 'live', '90', '120/3')])).toBe('away')
    // A total without wickets, here 90, stands for a side that is all out, so the other one bats,
    // whichever is ahead.
    expect(batting([innings(1, 'live', '120/3', '90')])).toBe('home')
    // Both are open: the side behind chases.
    expect(batting([innings(1, 'live', '171/3', '120/2')])).toBe('away')
    expect(batting([innings(1, 'live', '120/3', '171/2')])).toBe('home')
    // Level on runs with both still open, neither side is chasing, and the answer is undefined,
    // not a guess.
    expect(batting([innings(1, 'live', '171/3', '171/2')])).toBeUndefined()
    // The innings has text but no numeric runs, so the match score decides who is behind: 8
    // against 9 means away. With one of the two totals absent there is nothing to compare.
    const withoutRuns = [
      segment(1, undefined, undefined, { status: 'live', text: { home: '9/1', away: '8/1' } }),
    ]
    expect(batting(withoutRuns, { home: 9, away: 8 })).toBe('away')
    expect(batting(withoutRuns, { home: 9 })).toBeUndefined()
    // Between innings, and before the first ball.
    expect(batting([innings(1, 'finished', '171/3')])).toBeUndefined()
    expect(batting([innings(1, 'live')])).toBeUndefined()
  })

  test('a result loses one full stop, and a lone one is no result', () => {
    const status = (detail: string) => ({ phase: 'finished', detail }) as const
    // One stop is taken off the end, so two leave one. A lone stop leaves nothing, and the general
    // word steps in.
    expect(CricketRenderer.resultText(status('Match drawn..'))).toBe('Match drawn.')
    expect(CricketRenderer.resultText(status('.'))).toBe('Finished')
  })
})

describe('formula 1', () => {
  test('a session has a name, a code and a length, however it is served', () => {
    // Each row is the round as served, its name, its code and its length in seconds. Spaces around
    // it and capitals don't matter, and "02" loses its zero. An unfamiliar name is kept and gives
    // its first four letters as the code: "Shakedown" becomes SHAK. The race alone is given two
    // hours.
    const sessions: [string | undefined, string, string, number][] = [
      [undefined, 'Session', 'SESS', 3600],
      ['  ', 'Session', 'SESS', 3600],
      [' race ', 'Race', 'RACE', 7200],
      ['Qual', 'Qualifying', 'QUAL', 3600],
      ['Sprint', 'Sprint', 'SPR', 3600],
      ['Sprint Shootout', 'Sprint qualifying', 'SQ', 3600],
      ['fp02', 'Practice 2', 'FP2', 3600],
      ['Practice 2', 'Practice 2', 'FP2', 3600],
      ['FP', 'FP', 'FP', 3600],
      ['Shakedown', 'Shakedown', 'SHAK', 3600],
    ]
    const { sessionName, sessionCode, sessionLength, isPractice } = Formula1Renderer
    const rounds = sessions.map(([round]) => round)
    expect(
      rounds.map((round) => [round, sessionName(round), sessionCode(round), sessionLength(round)]),
    ).toEqual(sessions)
    // "FP" without a number keeps its name and code, but doesn't count as a practice session.
    expect(rounds.filter(isPractice)).toEqual(['fp02', 'Practice 2'])
  })

  test('a session is told by its podium once it has one', () => {
    // An empty list of results is treated like none, so the line ends in the state until a driver
    // is placed.
    const event = match('formula-1', 'finished', { round: 'Race', stageName: '', results: [] })
    expect(registry.formula1.awaySummaryLine(event)).toBe('First League · Race · Finished')
    const results = [{ position: 1, driver: side('d', 'Ada First', 'First') }]
    expect(registry.formula1.awaySummaryLine({ ...event, results })).toBe('First League · Race: 1 First')
    // "1st" is the position and "First" the driver's short name. The names-only text below must
    // leave out both, since a podium gives the result away.
    expect(registry.formula1.menuBarText({ ...event, results })).toBe('F1 Race · 1st First')
    expect(registry.formula1.menuBarNamesText({ ...event, results })).toBe('F1 Race')
    expect(registry.formula1.awaySummaryLine(match('formula-1'))).toBe('First League · Session')
  })
})

test('baseball speaks of half-innings', () => {
  const { compactInning, halfInningWords } = BaseballRenderer
  // The two functions differ on what they can't read: the compact one hands the label back, except
  // that an empty one becomes undefined, while the one for words gives undefined. "Top 0th" still
  // shortens to T0 but has no words, and "05th" keeps its zero in B05 but is spoken as 5th.
  const labels = ['Top 5th', 'Bot 11th', 'Bottom 05th', 'Top 0th', 'top 5th', 'Rain delay', '', undefined]
  expect(labels.map(compactInning)).toEqual([
    'T5',
    'B11',
    'B05',
    'T0',
    'top 5th',
    'Rain delay',
    undefined,
    undefined,
  ])
  expect(labels.map(halfInningWords)).toEqual([
    'Top of the 5th',
    'Bottom of the 11th',
    'Bottom of the 5th',
    ...Array(5).fill(undefined),
  ])
  // 11, 12 and 13 take "th" despite their last digit, and so do 111 and 112, while 21 and 101
  // follow it.
  const ordinals = [0, 1, 2, 3, 4, 11, 12, 13, 21, 101, 111, 112].map(BaseballRenderer.ordinal)
  expect(ordinals.join(' ')).toBe('0th 1st 2nd 3rd 4th 11th 12th 13th 21st 101st 111th 112th')

  const lineScore = { home: { hits: 7, errors: 0 }, away: { hits: 5, errors: 1 } }
  const status = { periodLabel: 'Top 5th', clock: '2 out' }
  const event = match('baseball', 'live', { status, lineScore })
  expect(registry.baseball.menuBarText(event)).toBe('NOR 0–0 SOU T5 · 2 out')
  expect(BaseballRenderer.hitsErrorsLine(event)).toBe('H 7–5 · E 0–1')
  expect(BaseballRenderer.hitsErrorsSpoken(event)).toBe('hits 7 to 5, errors 0 to 1')
})

test('volleyball tells the points of the set in play, and every set once it is over', () => {
  // The winner is set while the match is still live, and the line must not mention it yet.
  const event = match('volleyball', 'live', {
    score: { home: 2, away: 0 },
    winnerSide: 'home',
    status: { periodLabel: 'Set 3' },
    segments: [segment(1, 25, 21), segment(2, 25, 23), segment(3, 7, 6, { status: 'live' })],
  })
  expect(registry.volleyball.awaySummaryLine(event)).toBe('NOR 2–0 SOU Set 3 7–6')
  // The finished phase switches to full names and lists every set with a score, even the third,
  // whose own status still says live.
  const over: Event = { ...event, status: { phase: 'finished' } }
  expect(registry.volleyball.awaySummaryLine(over)).toBe('Northgate 2–0 Southport · 25–21 25–23 7–6')
  expect(registry.volleyball.awaySummaryLine({ ...over, segments: [] })).toBe('NOR 2–0 SOU Final')
  // By the sets alone, 2–0 would read as a home win, so the line names the winner and the reason.
  const forfeited: Event = { ...over, status: { phase: 'finished', detail: 'Forfeit' }, winnerSide: 'away' }
  expect(registry.volleyball.awaySummaryLine(forfeited)).toBe(
    'Northgate 2–0 Southport (Southport won, forfeit) · 25–21 25–23 7–6',
  )
  // Without sets the line goes back to the short codes, and the note stands where "Final" would.
  expect(registry.volleyball.awaySummaryLine({ ...forfeited, segments: [] })).toBe(
    'NOR 2–0 SOU (Southport won, forfeit)',
  )
})

test('the score bar has room for a short state', () => {
  // Each row is a status, then its tail in rugby and in volleyball. Volleyball shortens a set with
  // one digit, so "Set 10" stays whole. In a break "Suspended" replaces the label, but
  // "Interrupted" in live play gives way to "Live". After the end rugby keeps AET, while Pens
  // becomes FT in both.
  const tails: [Event['status'], string, string][] = [
    [{ phase: 'live', periodLabel: '1st half' }, '1H', '1st half'],
    [{ phase: 'live', periodLabel: '2nd half' }, '2H', '2nd half'],
    [{ phase: 'live', periodLabel: 'Set 5' }, 'Set 5', 'S5'],
    [{ phase: 'live', periodLabel: 'Set 10' }, 'Set 10', 'Set 10'],
    [{ phase: 'live', periodLabel: '', detail: 'Interrupted' }, 'Live', 'Live'],
    [{ phase: 'break' }, 'Break', 'Break'],
    [{ phase: 'break', periodLabel: 'Half time' }, 'HT', 'Half time'],
    [{ phase: 'break', periodLabel: 'Half time', detail: 'Suspended' }, 'Suspended', 'Suspended'],
    [{ phase: 'finished', detail: 'AET' }, 'AET', 'FT'],
    [{ phase: 'finished', detail: 'Pens' }, 'FT', 'FT'],
    [{ phase: 'scheduled' }, '', ''],
  ]
  const statuses = tails.map(([status]) => status)
  expect(
    statuses.map((status) => [
      status,
      RugbyRenderer.islandTail(status),
      VolleyballRenderer.islandTail(status),
    ]),
  ).toEqual(tails)
  // Handball must agree with rugby on every row, so it has no column of its own.
  expect(statuses.map(HandballRenderer.islandTail)).toEqual(statuses.map(RugbyRenderer.islandTail))
})

describe('esports', () => {
  test('a label of a word and a number is shortened', () => {
    // The number is read as a whole number with an optional sign: "+03" becomes 3 and "-1" keeps
    // its minus. The first letter keeps its case, and a third word rules the short form out.
    const labels = ['Map 2', 'Game +03', 'map 10', 'Game -1', 'Grand final', 'Map 2 b', 'Decider', '']
    const short = ['M2', 'G3', 'm10', 'G-1', 'Grand final', 'Map 2 b', 'Decider', '']
    expect(labels.map(EsportsRenderer.abbreviatePeriod)).toEqual(short)
  })

  test('a series that was missed is told by its winner', () => {
    // The score is turned to the winner's view, so 1–2 from the home side reads 2–1.
    const event = match('esports', 'finished', { score: { home: 1, away: 2 }, winnerSide: 'away' })
    expect(registry.esports.awaySummaryLine(event)).toBe('Southport won 2–1')
  })

  test('a match that only reports its result never shows a score', () => {
    const { esports } = registry
    const home = side('es:tm:1', 'Northgate Wolves', 'NGW')
    const event = match('esports', 'finished', {
      home,
      resultOnly: true,
      winnerSide: 'home',
      score: { home: 1, away: 0 },
    })
    // The order is list row, tray title, compact tray title, summary. The slices below rely on it
    // to pick the first two.
    const texts = (each: Event) => [
      esports.rowScoreText(each),
      esports.menuBarText(each),
      esports.menuBarCompactText(each),
      esports.awaySummaryLine(each),
    ]
    expect(texts(event)).toEqual(['NGW won', 'NGW won v Southport', 'NGW v Southport', 'NGW won'])
    // Both sides now share the code NGW, which wouldn't tell who won, so the full name is used.
    expect(texts({ ...event, away: side('es:tm:2', 'Nightgale', 'NGW') })[0]).toBe('Northgate Wolves won')
    expect(texts({ ...event, winnerSide: 'draw' })).toEqual([
      'Draw',
      'NGW v Southport · Draw',
      'NGW v Southport',
      'NGW v Southport · Draw',
    ])
    // The winner leads the tray title, so the sides swap places there, while the compact title
    // keeps home first and tells no result.
    expect(texts({ ...event, winnerSide: 'away' })).toEqual([
      'SOU won',
      'Southport won v NGW',
      'NGW v Southport',
      'Southport won',
    ])
    // Taking the field out by destructuring removes the key itself. Without a winner the match can
    // just be called final.
    const { winnerSide: _, ...open } = event
    expect(texts(open).slice(0, 2)).toEqual(['Final', 'NGW v Southport · Final'])
    // The winner is still set here, but nothing may tell it before the match is finished.
    expect(texts({ ...event, status: { phase: 'live' } }).slice(0, 2)).toEqual([
      'vs',
      'NGW v Southport · Live',
    ])
  })
})
