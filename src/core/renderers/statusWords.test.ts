/*
 * Checks what each sport says about the state of a match, in its status text, tray title and list
 * row. One match per sport is built from the same status and rendered through a shared registry,
 * and the answers are gathered in a record keyed by sport, so one comparison covers all sports and
 * names the one that differs. Expected records start from a common phrase, and the exceptions are
 * spread over it; a later entry wins, so the common phrase has to come first. Time is passed in as
 * a number counted from the kick-off, so no result depends on the real clock.
 */
import { expect, test } from 'vitest'
import { kickOff, match, side } from '../../testing/match'
import type { EventStatus } from '../model/Event'
import { allSport, type BySport, type Sport } from '../model/Sport'
import { RendererRegistry } from './RendererRegistry'
import type { SportRenderer } from './SportRenderer'

const registry = new RendererRegistry()

/**
 * One status with the words expected from all sports. The phase inside the status is also the
 * phase of the match that gets built.
 */
interface Row {
  status: EventStatus
  /** Seconds past the start; none by default. */
  late?: number
  /** What every sport says that isn't named. */
  words: { all: string } & BySport<string>
}

/**
 * These three share their wording for breaks and overtime, such as "End Half time" and "Final/OT".
 * The const assertion keeps the literal names, so the list fits where sports are asked for.
 */
const periodSports = ['basketball', 'american-football', 'ice-hockey'] as const
/** What every sport says. */
function bySport(say: (renderer: SportRenderer, sport: Sport) => string): Record<string, string> {
  // The sport is passed along with its renderer because the caller has to build a match of that
  // same sport.
  return Object.fromEntries(allSport.map((sport) => [sport, say(registry.renderer(sport), sport)]))
}

/** The same words for several sports. */
function each(sports: readonly Sport[], words: string): BySport<string> {
  return Object.fromEntries(sports.map((sport) => [sport, words]))
}

/**
 * Without a detail, a late start turns into "Delayed" once a limit is passed, not when it is
 * reached: football at 600 seconds, most sports at 900. Cricket still shows the start just after
 * 900 but not just after 1800, and esports and tennis keep it in both rows. A detail that is
 * present, even an empty one, stops this guess, so 7200 seconds late can still read 15:00.
 * Football prints an empty text as it stands, and esports does so once play has begun, where most
 * others fall back to a general word.
 */
const rows: Row[] = [
  { status: { phase: 'scheduled' }, late: 600, words: { all: '15:00' } },
  { status: { phase: 'scheduled' }, late: 600.001, words: { all: '15:00', football: 'Delayed' } },
  { status: { phase: 'scheduled' }, late: 900, words: { all: '15:00', football: 'Delayed' } },
  {
    status: { phase: 'scheduled' },
    late: 900.001,
    words: { all: 'Delayed', ...each(['esports', 'cricket', 'tennis'], '15:00') },
  },
  {
    status: { phase: 'scheduled' },
    late: 1800.001,
    words: { all: 'Delayed', ...each(['esports', 'tennis'], '15:00') },
  },
  { status: { phase: 'scheduled', detail: '' }, late: 7200, words: { all: '15:00', football: '' } },
  {
    status: { phase: 'scheduled', detail: 'Time TBD' },
    late: 7200,
    words: { all: 'Time TBD' },
  },
  {
    status: { phase: 'scheduled', detail: 'Delayed' },
    words: { all: '15:00', ...each(['football', 'esports', 'cricket', 'tennis', 'formula-1'], 'Delayed') },
  },
  {
    status: { phase: 'scheduled', detail: 'Not before 2:00 PM' },
    late: 7200,
    words: { all: '15:00', ...each(['football', 'tennis'], 'Not before 2:00 PM') },
  },
  { status: { phase: 'live' }, words: { all: 'Live' } },
  {
    status: { phase: 'live', periodLabel: '', clock: '', detail: '' },
    words: { all: 'Live', football: '', esports: '' },
  },
  {
    status: { phase: 'live', periodLabel: 'Q3', clock: '7:42', detail: 'Interrupted' },
    words: {
      all: 'Q3',
      football: '7:42',
      basketball: 'Q3 7:42',
      'american-football': 'Q3 7:42',
      cricket: 'Q3 · 7:42',
      baseball: 'Q3 · 7:42',
      tennis: 'Q3 · 7:42',
      'formula-1': 'Live',
    },
  },
  {
    status: { phase: 'live', periodLabel: '', detail: 'Interrupted' },
    words: {
      all: 'Live',
      ...each(['rugby', 'handball', 'volleyball'], 'Interrupted'),
      ...each(['football', 'esports'], ''),
    },
  },
  { status: { phase: 'break' }, words: { all: 'Break' } },
  {
    status: { phase: 'break', periodLabel: '', detail: '' },
    words: { all: 'Break', football: '', esports: '' },
  },
  {
    status: { phase: 'break', periodLabel: 'Half time' },
    words: { all: 'Half time', ...each(periodSports, 'End Half time') },
  },
  { status: { phase: 'break', periodLabel: 'Half' }, words: { all: 'Half' } },
  { status: { phase: 'break', periodLabel: 'Int.' }, words: { all: 'Int.' } },
  {
    status: { phase: 'break', periodLabel: 'HT', detail: 'Suspended' },
    words: { all: 'HT', ...each([...periodSports, 'rugby', 'handball', 'volleyball'], 'Suspended') },
  },
  {
    status: { phase: 'break', detail: 'Rain' },
    words: { all: 'Rain', ...each(['esports', 'cricket', 'baseball', 'formula-1'], 'Break') },
  },
  {
    status: { phase: 'finished' },
    words: {
      all: 'Final',
      football: 'FT',
      ...each(['rugby', 'handball'], 'Full time'),
      ...each(['cricket', 'formula-1'], 'Finished'),
    },
  },
  {
    status: { phase: 'finished', detail: '' },
    words: {
      all: 'Final',
      football: '',
      esports: '',
      ...each(['rugby', 'handball'], 'Full time'),
      ...each(['cricket', 'formula-1'], 'Finished'),
    },
  },
  {
    status: { phase: 'finished', detail: 'OT' },
    words: {
      all: 'OT',
      ...each(periodSports, 'Final/OT'),
      ...each(['baseball', 'tennis'], 'Final'),
      'formula-1': 'Finished',
    },
  },
  {
    status: { phase: 'finished', detail: 'SO' },
    words: {
      all: 'SO',
      ...each(periodSports, 'Final/SO'),
      ...each(['baseball', 'tennis'], 'Final'),
      'formula-1': 'Finished',
    },
  },
  {
    status: { phase: 'finished', detail: 'AET' },
    words: {
      all: 'AET',
      ...each(['rugby', 'handball'], 'Full time (AET)'),
      ...each(['baseball', 'tennis'], 'Final'),
      'formula-1': 'Finished',
    },
  },
  {
    status: { phase: 'finished', detail: 'Pens' },
    words: {
      all: 'Pens',
      handball: 'Full time (Pens)',
      ...each(['baseball', 'tennis'], 'Final'),
      'formula-1': 'Finished',
    },
  },
  {
    status: { phase: 'finished', detail: 'Penalties' },
    words: {
      all: 'Penalties',
      football: 'FT (pens)',
      ...each(['baseball', 'tennis'], 'Final'),
      'formula-1': 'Finished',
    },
  },
  {
    status: { phase: 'finished', detail: 'Retired' },
    words: { all: 'Retired', baseball: 'Final', 'formula-1': 'Finished' },
  },
  { status: { phase: 'postponed', detail: 'Rain' }, words: { all: 'Postponed' } },
  { status: { phase: 'cancelled' }, words: { all: 'Cancelled' } },
  { status: { phase: 'cancelled', detail: 'Abandoned' }, words: { all: 'Abandoned' } },
  {
    status: { phase: 'cancelled', detail: '' },
    words: { all: '', ...each(['cricket', 'tennis', 'formula-1'], 'Cancelled') },
  },
]

// The row is printed as JSON in the name of the test, so a failing status can be read from the
// report.
test.each(rows)('%j', ({ status, late = 0, words }) => {
  const now = kickOff + late * 1000
  // The common words are split off so that just names of sports remain; left in, "all" would be
  // compared as if it were a sport.
  const { all, ...own } = words
  expect(
    bySport((renderer, sport) => renderer.statusText(match(sport, status.phase, { status }), now, 'UTC')),
  ).toEqual({ ...each(allSport, all), ...own })
})

test('a plain kick-off is a confirmed start without a delay, and never a match that has begun', () => {
  // Gives the sports that call this status a plain kick-off, in the order of the full list, which
  // the comparisons below depend on.
  const plain = (status: EventStatus, late = 0) =>
    allSport.filter((sport) =>
      registry.renderer(sport).isPlainKickOff(match(sport, status.phase, { status }), kickOff + late * 1000),
    )
  const without = (...sports: Sport[]) => allSport.filter((sport) => !sports.includes(sport))
  expect(plain({ phase: 'scheduled' })).toEqual(allSport)
  // At 1801 seconds every sport but these two has passed its limit and speaks of a delay.
  expect(plain({ phase: 'scheduled' }, 1801)).toEqual(['esports', 'tennis'])
  expect(plain({ phase: 'scheduled', detail: 'Time TBD' })).toEqual([])
  // A detail that isn't recognised keeps most sports plain, even two hours late, since its
  // presence rules out the guess of a delay. Football and tennis show such a detail as their text,
  // so theirs is no longer plain.
  expect(plain({ phase: 'scheduled', detail: 'Unknown' }, 7200)).toEqual(without('football', 'tennis'))
  // Football would show the empty detail itself, so there is no start time left to call plain.
  expect(plain({ phase: 'scheduled', detail: '' })).toEqual(without('football'))
  expect(plain({ phase: 'live' })).toEqual([])
})

test('every sport tells the start in the time zone and by the clock of the person', () => {
  // The kick-off is 15:00 in UTC and 17:00 in Paris, two hours apart, so it lies in summer time.
  // Moved to a winter date, it would read 4:00 PM here.
  expect(
    bySport((renderer, sport) => renderer.statusText(match(sport), kickOff, 'Europe/Paris', 'twelveHour')),
  ).toEqual(each(allSport, '5:00 PM'))
})

test('the tray title carries the state of a match that has begun, and hides everything with the scores', () => {
  const trays = (phase: EventStatus['phase'], status: Partial<EventStatus> = {}) =>
    bySport((renderer, sport) => {
      // The round matters to Formula 1 alone, where it names the session. The score is given in
      // every phase, so a title that shows it too early would fail.
      const event = match(sport, phase, { status, score: { home: 2, away: 1 }, round: 'Race' })
      // The score is 2–1, but a 1 can't be searched for because "F1" contains one. The 2 is enough
      // to catch it, and the digits of "Q3" and "7:42" are caught as well.
      expect(renderer.menuBarNamesText(event)).not.toMatch(/[2-9]/)
      return renderer.menuBarText(event)
    })
  // Cricket takes its runs from the innings, and there are none here, so the total of 2–1 doesn't
  // appear. Tennis shows the clock and leaves out the period.
  expect(trays('live', { periodLabel: 'Q3', clock: '7:42' })).toEqual({
    ...each(allSport, 'NOR 2–1 SOU Q3'),
    football: 'NOR 2–1 SOU 7:42',
    esports: 'Northgate 2–1 Southport · Q3',
    basketball: 'NOR 2–1 SOU Q3 7:42',
    'american-football': 'NOR 2–1 SOU Q3 7:42',
    cricket: 'NOR v SOU',
    baseball: 'NOR 2–1 SOU Q3 · 7:42',
    tennis: 'NORTHGATE 2–1 SOUTHPORT · 7:42',
    'formula-1': 'F1 Race · Live',
  })
  // Just the two named sports are compared. With no period or clock they add nothing after the
  // score, not even "Live".
  expect(trays('live')).toMatchObject({ football: 'NOR 2–1 SOU', esports: 'Northgate 2–1 Southport' })
  // Label and detail compete here: most sports let "Suspended" win, while football, baseball,
  // cricket, tennis, esports and Formula 1 stay with the label, which esports shortens to M2.
  expect(trays('break', { periodLabel: 'Map 2', detail: 'Suspended' })).toEqual({
    ...each(allSport, 'NOR 2–1 SOU Suspended'),
    ...each(['football', 'baseball'], 'NOR 2–1 SOU Map 2'),
    esports: 'Northgate 2–1 Southport · M2',
    cricket: 'NOR v SOU · Map 2',
    tennis: 'NORTHGATE 2–1 SOUTHPORT · Map 2',
    'formula-1': 'F1 Race · Map 2',
  })
  // The tray has words of its own in places: cricket says "Result" here, but "Finished" in its
  // status text.
  expect(trays('finished')).toEqual({
    ...each(allSport, 'NOR 2–1 SOU Final'),
    football: 'NOR 2–1 SOU FT',
    esports: 'Northgate 2–1 Southport · Final',
    cricket: 'NOR v SOU · Result',
    ...each(['rugby', 'handball'], 'NOR 2–1 SOU Full time'),
    tennis: 'NORTHGATE 2–1 SOUTHPORT · Final',
    'formula-1': 'F1 Race · Finished',
  })
  const before = {
    ...each(allSport, 'NOR v SOU'),
    esports: 'Northgate v Southport',
    tennis: 'NORTHGATE v SOUTHPORT',
    'formula-1': 'F1 Race',
  }
  // A match that was postponed or cancelled is titled like one that hasn't started, so the 2–1 it
  // was given stays hidden.
  for (const phase of ['scheduled', 'postponed', 'cancelled'] as const) expect(trays(phase)).toEqual(before)
})

test('a list row has the score of a match that has begun, an unknown side counting as 0', () => {
  // Just the home side has a score, so the 0 in "3–0" has to be filled in by the renderer.
  const scores = (phase: EventStatus['phase']) =>
    bySport((renderer, sport) => renderer.rowScoreText(match(sport, phase, { score: { home: 3 } })))
  // Cricket has no innings to read runs from, and a racing session has no two sides to set against
  // each other.
  const own = { cricket: 'vs', 'formula-1': '' }
  expect(scores('break')).toEqual({ ...each(allSport, '3–0'), ...own })
  expect(scores('postponed')).toEqual({ ...each(allSport, 'vs'), ...own })
})

test('a side goes by the code that the service sends, even an empty one, and an undecided side by "TBA"', () => {
  const texts = (shortName: string) =>
    bySport((renderer, sport) => {
      // The names-only title goes by the short name and the fixture by the full one, so joining
      // the two shows both choices in one string.
      const event = match(sport, 'scheduled', { home: side('x', 'Northgate', shortName), away: undefined })
      return `${renderer.menuBarNamesText(event)}, ${renderer.fixtureText(event)}`
    })
  const session = { 'formula-1': 'F1 Session, First League · Session' }
  expect(texts('NTH')).toEqual({
    ...each(allSport, 'NTH v TBA, Northgate v TBA'),
    ...session,
  })
  // An empty code is used as it is, which leaves the title starting with a space. Tennis alone
  // turns to the surname instead.
  expect(texts('')).toEqual({
    ...each(allSport, ' v TBA, Northgate v TBA'),
    tennis: 'NORTHGATE v TBA, Northgate v TBA',
    ...session,
  })
})

test('a match that waits for another is delayed, and names the planned start until then', () => {
  // The estimate is half an hour after the planned start, yet the expected text is 15:00 and not
  // 15:30: the status text names the plan.
  const estimate = {
    startTime: kickOff + 30 * 60_000,
    confidence: 'medium',
    basis: 'predecessor',
    at: kickOff,
  } as const
  // Called without an argument, this sets the detail to undefined explicitly, which has to count
  // as no detail.
  const words = (detail?: string) =>
    registry.esports.statusText(
      match('esports', 'scheduled', { status: { detail }, estimate }),
      kickOff,
      'UTC',
    )
  expect([words(), words('Delayed')]).toEqual(['15:00', 'Delayed'])
})
