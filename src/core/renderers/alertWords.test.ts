/*
 * Checks the wording of notifications and away summaries across the sports, going through the
 * registry as a caller would. The words helper turns an alert kind and an event into a title and
 * body pair, and the live and finished helpers build matches between the same two sides at 2–1
 * unless told otherwise. Tables cover starts, results and period ends, followed by cricket pauses,
 * lead changes, map results and football's own alerts. The last test crosses the sports with the
 * alert kinds to catch gaps in the wording and scores that slip out while hidden.
 */
import { describe, expect, test } from 'vitest'
import { match, side } from '../../testing/match'
import { AlertCandidate } from '../happenings/AlertCandidate'
import { AlertKind, allAlertKind } from '../model/AlertKind'
import type { Event } from '../model/Event'
import type { Incident } from '../model/Incident'
import { allSport, type Sport } from '../model/Sport'
import { RendererRegistry } from './RendererRegistry'

const registry = new RendererRegistry()

/** The title and the body of one notification. */
function words(kind: AlertKind, event: Event, extra: Partial<AlertCandidate> = {}): string[] {
  // The extra fields are spread last, so a test can replace what forEvent filled in, such as the
  // detail or the incident.
  const copy = registry.renderer(event.sport).alertCopy({ ...AlertCandidate.forEvent(kind, event), ...extra })
  return [copy.title, copy.body]
}

const score = { home: 2, away: 1 }
/**
 * Overrides replace whole top-level fields: passing score as an empty object leaves no trace of
 * the default 2–1, which is how a match without a score is made.
 */
const live = (sport: Sport, overrides: Parameters<typeof match>[2] = {}) =>
  match(sport, 'live', { score, ...overrides })
/**
 * The detail sits inside status, so an override that brings its own status would drop the detail
 * given here.
 */
const finished = (sport: Sport, detail?: string, overrides: Parameters<typeof match>[2] = {}) =>
  match(sport, 'finished', { score, status: { detail }, ...overrides })
const inningsOf = (home: string, away: string): Event['segments'] => [
  { index: 1, label: '1st inns', status: 'finished', text: { home, away } },
]

// The expected rows follow the order of allSport, and toEqual compares the whole list, so adding
// or moving a sport there means changing this table too.
test('every sport announces its start', () => {
  const starts = allSport.map((sport) => {
    const round = sport === 'formula-1' ? 'race' : undefined
    // Football and esports announce the start under kinds of their own. footballAlertCopy, for
    // one, has kick-off words for "kickoff" but would answer "start" with the plain score line.
    const kind = sport === 'football' ? 'kickoff' : sport === 'esports' ? 'matchLive' : 'start'
    return [sport, ...words(kind, live(sport, { round, stageName: 'Harbour Grand Prix' }))]
  })
  expect(starts).toEqual([
    ['football', '⚽ Kick-off — Northgate vs Southport', 'First League'],
    ['esports', '🎮 Live — Northgate vs Southport', "First League · Bo3 · may not match the stream's timing"],
    ['basketball', '🏀 Tip-off — Northgate v Southport', 'First League'],
    ['american-football', '🏈 Kick-off — Northgate v Southport', 'First League'],
    ['ice-hockey', '🏒 Face-off — Northgate v Southport', 'First League'],
    ['cricket', '🏏 First ball — Northgate v Southport', 'First League'],
    ['rugby', '🏉 Kick-off — Northgate v Southport', 'First League'],
    ['handball', '🤾 Throw-off — Northgate v Southport', 'First League'],
    ['volleyball', '🏐 First serve — Northgate v Southport', 'First League'],
    ['baseball', '⚾ First pitch — Northgate v Southport', 'First League'],
    ['tennis', '🎾 On court — Northgate v Southport', 'First League'],
    ['formula-1', '🏎\ufe0f Race starts — Harbour Grand Prix', 'First League'],
  ])
})

/**
 * The full stop at the end of the detail is deliberate input: both the result and the away summary
 * are expected without it.
 */
const reported = finished('cricket', 'Northgate won by 5 runs.', { segments: inningsOf('205', '200/8') })
/**
 * The results are out of order on purpose, and one driver has no position. The expected body is "1
 * Ada First · 3 Cy Third · 2 Bo Second", so the given order is kept, the driver without a position
 * is passed over and the fourth place is left out.
 */
const classified = match('formula-1', 'finished', {
  round: 'Race',
  stageName: 'Harbour Grand Prix',
  results: [
    { driver: side('fo:dr:9', 'Did Not Start') },
    { position: 1, driver: side('fo:dr:1', 'Ada First', 'First') },
    { position: 3, driver: side('fo:dr:3', 'Cy Third', 'Third') },
    { position: 2, driver: side('fo:dr:2', 'Bo Second', 'Second') },
    { position: 4, driver: side('fo:dr:4', 'Di Fourth', 'Fourth') },
  ],
})

// Columns are the case name, the kind, the event, the title and, where it differs from the league
// alone, the body. Several rows pin down exceptions: an empty detail adds no brackets, baseball
// leaves "Awarded" out where volleyball shows it, and a resultOnly series hides the default 2–1. A
// series won by the away side at 1–2 is told from the winner's side, as 2–1.
test.each<[string, AlertKind, Event, string, string?]>([
  ['football', 'fullTime', finished('football'), '⚽ Full time — Northgate 2–1 Southport'],
  [
    'pens',
    'fullTime',
    finished('football', 'Penalties'),
    '⚽ Full time — Northgate 2–1 Southport (Penalties)',
  ],
  ['overtime', 'final', finished('basketball', 'OT'), '🏀 Final — Northgate 2–1 Southport (OT)'],
  ['empty', 'final', finished('ice-hockey', ''), '🏒 Final — Northgate 2–1 Southport'],
  ['rugby', 'final', finished('rugby', 'AET'), '🏉 Full time — Northgate 2–1 Southport (AET)'],
  ['handball', 'final', finished('handball', 'Pens'), '🤾 Full time — Northgate 2–1 Southport (Pens)'],
  ['volleyball', 'final', finished('volleyball', 'Awarded'), '🏐 Final — Northgate 2–1 Southport (Awarded)'],
  ['baseball', 'final', finished('baseball', 'Awarded'), '⚾ Final — Northgate 2–1 Southport'],
  [
    'cricket',
    'final',
    reported,
    '🏏 Result — Northgate 205 v Southport 200/8',
    'Northgate won by 5 runs · First League',
  ],
  [
    'session',
    'final',
    classified,
    '🏎\ufe0f Race result — Harbour Grand Prix',
    '1 Ada First · 3 Cy Third · 2 Bo Second',
  ],
  [
    'walkover',
    'final',
    finished('tennis', 'Walkover', { score: {}, winnerSide: 'away', round: '1/8-finals' }),
    '🎾 Match — Southport d. Northgate (walkover)',
    'First League · Round of 16',
  ],
  [
    'series',
    'seriesResult',
    finished('esports', undefined, { score: { home: 1, away: 2 }, winnerSide: 'away' }),
    '🎮 Southport won 2–1 vs Northgate',
  ],
  [
    'forfeit',
    'seriesResult',
    finished('esports', 'Forfeit', { resultOnly: true, winnerSide: 'home' }),
    '🎮 Northgate won vs Southport',
    'First League · Forfeit',
  ],
  [
    'drawn',
    'seriesResult',
    finished('esports', undefined, { winnerSide: 'draw' }),
    '🎮 Draw — Northgate 2–1 Southport',
  ],
  [
    'open',
    'seriesResult',
    finished('esports', undefined, { resultOnly: true }),
    '🎮 Final — Northgate vs Southport',
  ],
])('the result: %s', (_name, kind, event, title, body = 'First League') => {
  // A row without a fifth column expects the league name as its whole body, through the parameter
  // default.
  expect(words(kind, event)).toEqual([title, body])
})

test('a summary of the time away names the winner where the score does not', () => {
  // The match itself is level and has no winnerSide, so the winner must come from this segment.
  // Its 4 and 5 are told winner first, as "5–4 on penalties".
  const kicks: Event['segments'] = [{ index: 5, label: 'PEN', home: 4, away: 5, status: 'finished' }]
  const results = [
    finished('football', 'Penalties', { score: { home: 0, away: 0 }, segments: kicks }),
    finished('handball', 'Awarded', { score: {}, winnerSide: 'home' }),
    finished('tennis', 'Retired', { score: { home: 1, away: 0 }, winnerSide: 'away' }),
    reported,
    finished('esports', 'Forfeit', { score: { home: 1, away: 0 }, winnerSide: 'away' }),
    finished('football', 'AET'),
    finished('cricket', 'Match tied (Southport won the Super Over)', { segments: inningsOf('171', '171') }),
  ]
  // The remark appears where the score leaves the winner open. A football match that ends 2–1
  // after extra time gets just "FT", while the tennis and esports rows, whose 1–0 for the home
  // side contradicts an away winner, name the winner and drop the score. In the last row the
  // brackets inside the cricket detail become a comma, so that they don't nest.
  expect(results.map((event) => registry.renderer(event.sport).awaySummaryLine(event))).toEqual([
    'NOR 0–0 SOU (Southport won 5–4 on penalties)',
    'NOR v SOU (Northgate won, awarded)',
    'Southport d. Northgate',
    'Northgate 205 v Southport 200/8 (Northgate won by 5 runs)',
    'Southport won',
    'NOR 2–1 SOU FT',
    'Northgate 171 v Southport 171 (Match tied, Southport won the Super Over)',
  ])
})

test('the end of a period is named by the period, or as half time', () => {
  // The period that ended, the words, and the label of the match by now.
  const ends: [Sport, string | undefined, string, string?][] = [
    ['basketball', 'Q2', 'Half time'],
    ['basketball', '1H', 'Half time'],
    ['basketball', '2H', 'End of 2nd half'],
    ['american-football', 'Q2', 'Half time'],
    ['american-football', 'Q3', 'Half time', 'Half'],
    ['ice-hockey', '2nd', 'End of 2nd'],
    ['ice-hockey', undefined, 'End of period'],
    ['rugby', '1st half', 'Half time', '2nd half'],
    ['rugby', undefined, 'Half time'],
    ['rugby', 'Interval', 'Half time', 'Half time'],
    ['rugby', 'ET', 'End of extra time'],
    ['handball', '2nd half', 'End of 2nd half'],
    ['volleyball', 'Set 2', 'End of set 2'],
    ['volleyball', undefined, 'End of set'],
  ]
  // The ended period goes into the candidate and the present label into the match. They differ on
  // purpose: rugby's "1st half" must still read "Half time" once the match says "2nd half", while
  // American football's "Q3" gives way to the match label "Half".
  const titles = ends.map(([sport, detail, , periodLabel]) => {
    const [title] = words('periodEnd', live(sport, { status: { periodLabel } }), { detail })
    // Cuts the sport's emoji and the space after it, so that the table can list words alone.
    return title?.replace(/^\S+ /, '')
  })
  expect(titles).toEqual(ends.map(([, , ended]) => `${ended} — Northgate 2–1 Southport`))
})

// The candidate's detail wins over the match label: "Stumps|Day 2|2" gives "Stumps" although the
// match now says "Lunch". Without a detail the label is used. The body comes from the match in
// both cases.
test('a cricket pause is named by its alert, whatever the match says since', () => {
  const event = match('cricket', 'break', {
    status: { periodLabel: 'Lunch', detail: 'Northgate lead by 5 runs.' },
    segments: inningsOf('205', '200'),
  })
  const line = 'Northgate 205 v Southport 200'
  const body = 'Northgate lead by 5 runs · First League'
  expect(words('periodEnd', event, { detail: 'Stumps|Day 2|2' })).toEqual([`🏏 Stumps — ${line}`, body])
  expect(words('periodEnd', event)).toEqual([`🏏 Lunch — ${line}`, body])
})

test('a lead change names the side ahead', () => {
  const status = { periodLabel: 'Q2', clock: '3:10' }
  expect(words('leadChange', live('basketball', { status }))).toEqual([
    '🏀 Lead change — Northgate 2–1 Southport',
    'Northgate ahead · Q2 3:10 · First League',
  ])
  // At 2–2 nobody is ahead, so the body starts with the period and clock instead of naming a side.
  const level = live('basketball', { status, score: { home: 2, away: 2 } })
  expect(words('leadChange', level)[1]).toBe('Q2 3:10 · First League')
  // At a break there is no running clock, and the label "Q1" is expected as "End Q1".
  const paused = match('basketball', 'break', { score, status: { periodLabel: 'Q1' } })
  expect(words('leadChange', paused)[1]).toBe('Northgate ahead · End Q1 · First League')
})

// The map is found by its index field and not by its place in the array: the single segment here
// stands first but has index 2. The body gives the series score, 2–1, and not the map's 8 and 13.
test('a map result names the map, its winner and the series score', () => {
  const segments: Event['segments'] = [
    { index: 2, label: '', name: 'Harbour', status: 'finished', winnerSide: 'away', home: 8, away: 13 },
  ]
  const event = live('esports', { title: 'valorant', segments })
  expect(words('mapResult', event, { segmentIndex: 2 })).toEqual([
    '🎮 Map 2 — Southport won',
    'Northgate 2–1 Southport · Harbour',
  ])
  // No segment has index 3, so the winner falls back to "TBA" and the map name is left out of the
  // body.
  expect(words('mapResult', event, { segmentIndex: 3 })).toEqual([
    '🎮 Map 3 — TBA won',
    'Northgate 2–1 Southport',
  ])
})

describe('football', () => {
  const incident: Incident = {
    id: 'i1',
    type: 'goal',
    minute: 45,
    extra: 2,
    side: 'home',
    player: 'Bo Striker',
    playerId: 'fb:pl:1',
    assist: 'Al Winger',
  }
  // The clock says 46' while the incident happened at 45+2', so the expected bodies show which of
  // the two was used: the first goal alert takes the clock, later ones the incident's minute.
  const event = live('football', { status: { clock: "46'" } })
  const line = 'Northgate 2–1 Southport'

  // A missing player and the placeholder " ? " both count as unknown and become "Goal", while the
  // own goal tag stays: "Goal (OG) 45+2'".
  test.each<[string, Partial<AlertCandidate>, string, string]>([
    ['score first', { goalStage: 'scoreFirst', goalSide: 'home' }, `⚽ GOAL — ${line}`, "Northgate 46'"],
    ['scorer', { goalStage: 'scorer', incident }, `⚽ GOAL — ${line}`, "Bo Striker 45+2'"],
    [
      'penalty',
      { goalStage: 'scorer', incident: { ...incident, type: 'penaltyGoal' } },
      `⚽ GOAL — ${line}`,
      "Bo Striker (pen) 45+2'",
    ],
    [
      'goal of nobody known yet',
      { goalStage: 'scorer', incident: { ...incident, player: undefined } },
      `⚽ GOAL — ${line}`,
      "Goal 45+2'",
    ],
    [
      'own goal of nobody known',
      { goalStage: 'scorer', incident: { ...incident, type: 'ownGoal', player: ' ? ' } },
      `⚽ GOAL — ${line}`,
      "Goal (OG) 45+2'",
    ],
    [
      'disallowed',
      { goalStage: 'disallowed', goalSide: 'away' },
      `🚫 Goal disallowed — ${line}`,
      "Southport's goal was ruled out.",
    ],
  ])('goal: %s', (_name, candidate, title, body) => {
    expect(words('goal', event, candidate)).toEqual([title, body])
  })

  test('a red card names the player and the team', () => {
    const title = `🟥 Red card — ${line}`
    // The incident still has the type "goal"; the red card body reads the player, minute and side
    // and doesn't look at the type.
    expect(words('redCard', event, { incident })).toEqual([title, "Bo Striker 45+2' · Northgate"])
    const unnamed = { ...incident, player: undefined }
    expect(words('redCard', event, { incident: unnamed })).toEqual([title, "Player 45+2' · Northgate"])
  })

  // The playerId column decides the direction of a substitution. By default it matches the
  // incident's player, who came on; "fb:pl:2" in the last row does not, so the same incident reads
  // as "Bo off".
  test.each<[AlertKind, Incident['type'], string, string, string?]>([
    ['playerGoal', 'goal', '⚽ BO SCORES', "45+2' · First League"],
    ['playerGoal', 'penaltyGoal', '⚽ BO SCORES', "45+2' (pen) · First League"],
    ['playerGoal', 'ownGoal', 'Bo own goal', "45+2' · First League"],
    ['playerCard', 'yellow', '🟨 Bo booked', "45+2' · First League"],
    ['playerCard', 'red', '🟥 Bo sent off', "45+2' · First League"],
    ['playerSub', 'sub', '🔁 Bo on', "45+2' for Al Winger"],
    ['playerSub', 'sub', 'Bo off', "45+2', Bo Striker on", 'fb:pl:2'],
  ])('%s: %s, %s', (kind, type, title, body, playerId = 'fb:pl:1') => {
    // The candidate's "Bo" differs from the incident's "Bo Striker", which proves that the title
    // takes the followed player's name from the candidate.
    const candidate = { incident: { ...incident, type }, playerId, playerName: 'Bo' }
    expect(words(kind, event, candidate)).toEqual([`${title} — ${line}`, body])
  })

  test('a line-up tells where the player is and how long it is to kick-off', () => {
    const lineup = (fields: Partial<AlertCandidate>) =>
      words('playerLineup', event, { playerName: 'Bo', ...fields })
    const fixture = 'Northgate vs Southport'
    expect(lineup({ playerStatus: 'starting', minutesToStart: 55 })).toEqual([
      `🟢 Bo starts — ${fixture}`,
      'Kick-off in 55 min · First League',
    ])
    expect(lineup({ playerStatus: 'bench' })).toEqual([`🪑 Bo on the bench — ${fixture}`, 'First League'])
    // Without a playerStatus the player counts as absent from the squad.
    expect(lineup({})[0]).toBe(`Bo not in the squad — ${fixture}`)
  })
})

test('every sport words every kind, and no score where scores are hidden', () => {
  for (const sport of allSport) {
    // The digit 7 is planted in the score, label, clock, detail and segment. A single search for
    // it then finds a leak from whichever field it came.
    const event = live(sport, {
      score: { home: 78, away: 79 },
      status: { periodLabel: 'P77', clock: '77', detail: '77' },
      segments: [{ index: 1, label: 'P77', status: 'live', home: 78, away: 79, text: { home: '78/7' } }],
    })
    // Football and esports have kinds of their own, and tell the score for those of other sports.
    const own = [...AlertKind.offered(sport), ...AlertKind.playerOffered(sport)]
    const hasOwnKinds = sport === 'football' || sport === 'esports'
    for (const kind of allAlertKind) {
      // No extra fields are given, so the wording must also cope with a missing incident, player
      // name or goal stage.
      const [title, body] = words(kind, event)
      expect(title, `${sport} ${kind}`).not.toMatch(/undefined|^$/)
      // For football and esports the check is limited to the kinds they offer, because other kinds
      // fall back to a line with the score.
      const isHidden = AlertKind.keptWhenScoresHidden.has(kind) && (!hasOwnKinds || own.includes(kind))
      if (isHidden) expect(title + body!, `${sport} ${kind}`).not.toContain('7')
    }
    const summary = AlertCandidate.awaySummary(0, [], [])
    // A summary of the time away belongs to no match, so the sport makes no difference to this
    // copy.
    expect(registry.renderer(sport).alertCopy(summary)).toEqual({ title: 'Tallyfin', body: '' })
  }
})
