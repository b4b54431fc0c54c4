/*
 * Exercises the logic behind a match page: the stream button, the estimated start, the recording
 * link, the sections, the hero and the other streams. Matches and sides come from the testing
 * helpers, and times are set from `kickOff`, which is 15:00 UTC on Sat 17 Oct. Many cases spread a
 * base match and change one field, so the expectation hangs on that field.
 */
import { describe, expect, it, test } from 'vitest'
import { kickOff, match, side } from '../../../testing/match'
import { FollowsState } from '../../follows/FollowsState'
import type { Event } from '../../model/Event'
import type { Segment } from '../../model/Segment'
import { RendererRegistry } from '../../renderers/RendererRegistry'
import { ShieldState } from '../../settings/ShieldState'
import { MatchViewLogic, StreamAction } from '../../stream/MatchViewLogic'
import { DAY, MINUTE } from '../../time/iso'
import { F1Results } from './F1Results'
import { HeroStrip } from './HeroStrip'
import { LineScoreGrid } from './LineScoreGrid'
import { MatchSections } from './MatchSections'
import { StreamList, StreamRow } from './StreamList'

const registry = new RendererRegistry()
/**
 * Finished unless `fields` says otherwise, since they are spread last.
 */
const segment = (index: number, label: string, fields: Partial<Segment> = {}): Segment => ({
  index,
  label,
  status: 'finished',
  ...fields,
})

describe('the stream button', () => {
  const streams = [{ url: 'https://www.twitch.tv/masters', official: true, main: true }]
  const series = match('esports', 'scheduled', { streams })
  // Minutes count from kick-off, so a negative number is before it.
  const open = (event: Event, minutes: number) => MatchViewLogic.openStream(event, kickOff + minutes * MINUTE)

  it('works from a quarter of an hour before the start', () => {
    // An hour ahead the button is already there, but it carries a hint.
    const early = open(series, -60)!
    expect(StreamAction.hint(early)).toBe('Opens when the match is live')
    // Exactly fifteen minutes before is the edge, and it counts as open.
    expect(open(series, -15)).toMatchObject({ kind: 'open', target: { label: 'Twitch' } })
    // After the end the button stays and turns unavailable; it doesn't vanish.
    expect(open({ ...series, status: { phase: 'finished' } }, 60)?.kind).toBe('unavailable')
  })

  it('is absent where the window could play nothing', () => {
    // Kick-off time would open a playable stream, so the address alone makes the button disappear.
    expect(open({ ...series, streams: [{ ...streams[0]!, url: 'https://tv.example/1' }] }, 0)).toBeUndefined()
  })
})

test('an estimated start says what it was made from, and no hidden score', () => {
  // `predecessorId` has to equal the key `before` in the map passed below, or the previous series
  // isn't found.
  const estimate = {
    startTime: kickOff + 40 * MINUTE,
    confidence: 'medium',
    basis: 'streamLive',
    at: kickOff,
    predecessorId: 'before',
  } as const
  // `before` patches the previous series, which stands at 1–1 by default. `hides` is the
  // callback's answer to whether a score is hidden.
  const line = (before: Partial<Event>, hides = false, phase: 'scheduled' | 'live' = 'scheduled') =>
    MatchViewLogic.estimateLine(
      match('esports', phase, { estimate }),
      { before: match('esports', 'live', { score: { home: 1, away: 1 }, ...before }) },
      'UTC',
      'twentyFourHour',
      () => hides,
    )
  // Forty minutes after 15:00 gives 15:40.
  const start = 'Next up, about 15:40 · medium confidence'
  const stream = 'stream is live on Twitch'
  expect(line({})).toBe(`${start} · previous series 1–1 in a Bo3 · ${stream}`)
  // Hiding the score removes the whole clause about the previous series, its "Bo3" included.
  expect(line({}, true)).toBe(`${start} · ${stream}`)
  // A score with one side missing is left out the same way, not printed by half.
  expect(line({ score: { home: 1 } })).toBe(`${start} · ${stream}`)
  // Once the match is live there is nothing left to estimate.
  expect(line({}, false, 'live')).toBeUndefined()
})

test('a recording is linked for who catches up on a series', () => {
  const series = match('esports', 'finished')
  // The recording is filed under the event's own id, so what decides is the shield, the address or
  // the sport.
  const link = (shield: Partial<ShieldState>, url = 'https://www.twitch.tv/videos/12', event = series) =>
    MatchViewLogic.replayURL(
      event,
      { shield: ShieldState.make(shield) },
      FollowsState.make(),
      kickOff + DAY,
      {
        [event.id]: { url, platform: 'twitch', at: kickOff },
      },
    )
  const watched = { watched: { [series.id]: kickOff } }
  // The recording exists, but the series isn't marked as watched, so no link is given.
  expect(link({})).toBeUndefined()
  expect(link(watched)).toBe('https://www.twitch.tv/videos/12')
  // One letter after the digits is enough to refuse the address.
  expect(link(watched, 'https://www.twitch.tv/videos/12a')).toBeUndefined()
  // `undefined` brings back the default address, the one accepted above; this time the match is
  // football.
  expect(link({ watched: { 'fb:m:1': kickOff } }, undefined, match('football', 'finished'))).toBeUndefined()
})

describe('the sections', () => {
  it('list the periods that have numbers, five to a row', () => {
    // Seven periods have numbers, and the eighth is live without any.
    const segments = Array.from({ length: 8 }, (_, i) =>
      segment(i + 1, `P${i + 1}`, i < 7 ? { home: 1, away: 0 } : { status: 'live' }),
    )
    const rows = (sport: Event['sport']) =>
      MatchSections.periodRows(MatchSections.periods(match(sport, 'live', { segments }))).map(
        (row) => row.length,
      )
    // Basketball drops the eighth and splits seven into 5 and 2. Esports keeps it, which makes 5
    // and 3. Tennis lists none here.
    expect([rows('basketball'), rows('esports'), rows('tennis')]).toEqual([[5, 2], [5, 3], []])
  })

  it('word a set and an innings', () => {
    // The texts win over the numbers: 7 and 6 alone would lose the "(3)".
    const set = segment(2, 'Set 2', { home: 7, away: 6, text: { home: '7', away: '6(3)' } })
    expect(MatchSections.setLine(set)).toBe('Set 2  7–6(3)')
    const innings = [
      segment(1, '1', { text: { home: '518/5d' } }),
      segment(2, '2', { text: { home: '124/3' } }),
    ]
    const lines = (segments: Segment[]) =>
      MatchSections.inningsLines(match('cricket', 'live', { segments }), registry.cricket)
    // Both innings are the home side's and are joined by "&". The away side has none, and the line
    // says so.
    expect(lines(innings)).toEqual(['Northgate 518/5d & 124/3', 'Southport yet to bat'])
    // Without any innings neither side gets a line, not even "yet to bat".
    expect(lines([])).toEqual([])
  })

  it('have a line score of nine innings or more', () => {
    // Innings 2 to 10 are missing on purpose, so the grid has to fill the gap.
    const segments = [segment(1, '1', { home: 0, away: 2 }), segment(11, '11', { home: 1, away: 0 })]
    const game = match('baseball', 'finished', { segments, score: { home: 3, away: 2 } })
    const grid = LineScoreGrid.make(game, registry.baseball)!
    expect(grid.columns.slice(-4)).toEqual(['11', 'R', 'H', 'E'])
    // One cell per inning: 2, nine dashes for innings 2 to 10, then 0. The last three are the
    // runs, hits and errors.
    expect(grid.away.join(' ')).toBe('2 – – – – – – – – – 0 2 – –')
    // The home innings given add up to 1, yet the total is 3: it comes from the match's score.
    expect(grid.home.slice(-3)).toEqual(['3', '–', '–'])
    const lineScore = { home: { hits: 7, errors: 0 }, away: { hits: 5, errors: 1 } }
    const { home, away } = LineScoreGrid.make({ ...game, lineScore }, registry.baseball)!
    // No errors reads "0", unlike the dash for an unknown number.
    expect([home, away].map((row) => row.slice(-3).join(' '))).toEqual(['3 7 0', '2 5 1'])
    // An absurd inning number must be ignored; taken at its word, it would ask for five billion
    // columns.
    const wrong = { ...game, segments: [...segments, segment(5_000_000_000, '5000000000', { home: 1 })] }
    expect(LineScoreGrid.make(wrong, registry.baseball)).toEqual(grid)
    expect(LineScoreGrid.make(match('baseball', 'postponed'), registry.baseball)).toBeUndefined()
  })

  it('tell a classification as it was sent', () => {
    const driver = side('d', 'Ines Northgate')
    // The same driver fills each place, so the lines differ by position, team and laps alone.
    const results = [
      { position: 1, driver, team: 'Comet', laps: 52 },
      { position: 2, driver, laps: 1 },
      { position: 3, driver },
      { driver, laps: 50, retired: true },
    ]
    // A missing team or lap count leaves an empty text, seen as nothing between the bars.
    // Retirement outweighs the 50 laps, and a missing position becomes a dash.
    expect(F1Results.lines({ results }).map((line) => Object.values(line).join('|'))).toEqual([
      '1|Ines Northgate|Comet|52 laps',
      '2|Ines Northgate||1 lap',
      '3|Ines Northgate||',
      '–|Ines Northgate||Ret',
    ])
    expect(F1Results.awaitsResults(match('formula-1', 'finished'))).toBe(true)
    expect(F1Results.awaitsResults(match('formula-1', 'live'))).toBe(false)
  })

  it('never name the winner of a session that is hidden', () => {
    const results = [{ position: 1, driver: side('d', 'Ines Northgate', 'Northgate') }]
    const race = match('formula-1', 'finished', { round: 'Race', results })
    const status = (showsDetail: boolean) =>
      MatchSections.sessionStatus(race, registry.formula1, 'UTC', kickOff, 'twentyFourHour', showsDetail)
    // Without the detail the status is the bare word. With it the test asks just for something
    // else, leaving the wording open.
    expect(status(false)).toBe('Final')
    expect(status(true)).not.toBe('Final')
  })
})

describe('the hero', () => {
  // `days` moves the present back, so 3 looks at the match from three days before.
  const hero = (event: Event, days = 0, stakes = event.stakes ?? []) =>
    HeroStrip.make({
      event,
      renderer: registry.renderer(event.sport),
      colours: {},
      artworkKinds: new Set(['teams']),
      timeZone: 'UTC',
      now: kickOff - days * DAY,
      stakes,
    })

  it('says what is at stake once, and another day than today', () => {
    // Two stakes are given, and the caption names the derby alone.
    expect(hero(match('football', 'live'), 0, ['opener', 'derby']).caption).toBe(
      'Football, First League, Derby',
    )
    // The round and the stake both say "Final", and the caption must carry it once.
    const final = match('football', 'live', { competitionName: 'Cup', round: 'Final' })
    expect(hero(final, 0, ['final']).caption).toBe('Football, Cup, Final')
    // Seen from another day, the caption ends with the date, while the hour stays in the clock
    // text.
    const later = hero(match('esports', 'scheduled', { title: undefined }), 3)
    expect(later.caption).toBe('Esports, First League, best of 3, Sat 17 Oct')
    expect(later.content.clockText).toBe('15:00')
    // On the day itself the date still appears, because the hour is open and the clock shows the
    // status text instead.
    const untimed = hero(match('esports', 'scheduled', { status: { detail: 'Time TBD' } }), 0)
    expect(untimed.caption).toMatch(/, Sat 17 Oct$/)
    expect(untimed.content.clockText).toBe('Time TBD')
  })

  it('shows a crest in place of a code beside a score', () => {
    const home = { ...side('a', 'Northgate'), artwork: { badge: '/v1/img/team/a' } }
    // The home side has a badge, so its code is emptied; the away side has none and keeps "SOU".
    expect(hero(match('football', 'live', { home })).content).toMatchObject({ homeCode: '', awayCode: 'SOU' })
    // The same badge before the start, with no score to sit beside, leaves the code in place.
    expect(hero(match('football', 'scheduled', { home })).content.homeCode).toBe('NOR')
  })
})

describe('the other streams', () => {
  // No `kind` is set, so a stream with neither flag counts as a co-stream.
  const stream = (name: string, language?: string, flags: { official?: true; main?: true } = {}) => ({
    url: `https://www.twitch.tv/${name}`,
    official: flags.official ?? false,
    main: flags.main ?? false,
    ...(language && { language }),
  })
  // Out of order on purpose, with one address twice and one that is no web link.
  const streams = [
    stream('co', 'en'),
    stream('german', 'de', { main: true }),
    stream('plain', undefined, { official: true }),
    stream('portuguese', 'pt', { official: true }),
    stream('english', 'en', { official: true }),
    stream('english', 'en'),
    { ...stream('socket'), url: 'rtmp://live.example/1' },
  ]

  it('go by rank and language, without the one that is offered already', () => {
    const titles = (list: Event['streams']) => StreamList.more(list).map(StreamRow.title)
    // "plain" is absent as the best stream, "english" appears once as official, and the socket
    // address is dropped. The main German stream ranks below the official ones.
    expect(titles(streams)).toEqual([
      'Twitch · English',
      'Twitch · Portuguese',
      'Twitch · German',
      'Twitch · English · co-stream',
    ])
    // A lone co-stream isn't taken for the best one, so it stays in the list.
    expect(titles([stream('co')])).toEqual(['Twitch · co-stream'])
  })

  it('are twenty at most, and of esports alone', () => {
    // Five co-streams stand before twenty official streams. Cutting before sorting would let them
    // in; sorting first leaves no room for them.
    const many = Array.from({ length: 25 }, (_, i) => stream(`s${i}`, 'en', i < 5 ? {} : { official: true }))
    expect(StreamList.rows(many, 'en_GB').every(({ isCostream }) => !isCostream)).toBe(true)
    // The same four as above, now through the check of the sport.
    expect(StreamList.moreFor(match('esports', 'live', { streams }))).toHaveLength(4)
    expect(StreamList.moreFor(match('football', 'live', { streams }))).toEqual([])
  })
})
