/*
 * Checks which matches make up someone's week and how they fall into local days. The agenda tests
 * pass events and a fixed now to `WeekAgenda.make` and read the days back as text through `lines`.
 * The later group starts a step earlier, with `MyWeekSection.events` choosing among several copies
 * of one match by what is followed or pinned. The closing table tries the lapse rule of
 * `WeekSource` alone, with now counted in minutes from the start.
 */
import { describe, expect, it, test } from 'vitest'
import { match, side } from '../../../testing/match'
import { WeekAgenda } from '../../calendar/WeekAgenda'
import { FollowsState } from '../../follows/FollowsState'
import type { Event, Phase } from '../../model/Event'
import { RenderText } from '../../text/RenderText'
import { DAY, MINUTE } from '../../time/iso'
import { MyWeekSection } from './MyWeekSection'
import { WeekSource } from './WeekSource'

const london = 'Europe/London'
/** Thursday; British clocks go back in the night to Sunday. */
const thursday = Date.UTC(2026, 9, 22, 8)
/**
 * Hours are UTC, so London reads one more until the clocks change: `at('eve', 24, 22)` is 23:00
 * there. The spread comes first so that the given id and start replace those of `made`.
 */
const at = (id: string, day: number, hour: number, made = match()): Event => ({
  ...made,
  id,
  startTime: Date.UTC(2026, 9, day, hour),
})
const untimed = match('football', 'scheduled', { status: { detail: 'Time TBD' } })
const fiveDays = match('cricket', 'scheduled', { playDates: ['1', '2', '3', '4', '5'] })

const lines = (agenda: WeekAgenda, now = thursday, zone = london) =>
  agenda.days.map(({ start, events }) => {
    // The start doubles as now, which leaves the bare time, "10:00", on whatever day the match is.
    const time = ({ startTime }: Event) => RenderText.clockTime(startTime, startTime, zone)
    const rows = events.map((event) => `${event.id} ${WeekAgenda.isUntimed(event) ? '-' : time(event)}`)
    return `${WeekAgenda.dayTitle(start, now, zone)}: ${rows.join(', ')}`
  })

describe('the week', () => {
  // Given out of order, so the expected rows prove the sorting too. Both edges are crossed: 22:00
  // UTC on the 21st is still Wednesday in London, and 00:00 UTC on the 29th is the first moment
  // after the seven days.
  const week = WeekAgenda.make(
    [
      at('test', 23, 9, fiveDays),
      at('tbd', 25, 0, untimed),
      at('eve', 24, 22),
      at('sunday', 25, 15),
      at('earlier', 22, 1, match('football', 'finished')),
      at('postponed', 22, 11, match('football', 'postponed')),
      at('last', 28, 23),
      at('too late', 29, 0),
      at('yesterday', 21, 22, match('football', 'live')),
    ],
    thursday,
    london,
  )

  it('is laid out by local day over a clock change, a match of five days on each of its own', () => {
    // A row without a time closes its day: tbd falls at 01:00 in London yet stands below 15:00.
    // The five-day match reads 10:00 on Monday too, though 09:00 UTC is 09:00 there by then.
    expect(lines(week)).toEqual([
      'Today: earlier 02:00, postponed -',
      'Tomorrow: test 10:00',
      'Sat 24 Oct: test 10:00, eve 23:00',
      'Sun 25 Oct: test 10:00, sunday 15:00, tbd -',
      'Mon 26 Oct: test 10:00',
      'Tue 27 Oct: test 10:00',
      'Wed 28 Oct: last 23:00',
    ])
    const [saturday, sunday] = week.days.slice(2)
    expect((sunday!.start - saturday!.start) / DAY).toBe(1)
    // Sunday lasts from 23:00 UTC on the 24th to 00:00 UTC on the 26th, 25 hours, so adding 24
    // hours to a day's start would miss the next one.
    expect((week.days[4]!.start - sunday!.start) / DAY).toBe(25 / 24)
    expect(sunday!.id).toBe(`day:${sunday!.start / 1000}`)
  })

  it('scrolls to the first row to come, or to the title above it', () => {
    const target = (day: number, hour: number) =>
      WeekAgenda.scrollTarget(week, Date.UTC(2026, 9, day, hour), london)
    const [today, , saturday, sunday] = week.days.map(({ id }) => id)
    expect(target(21, 23)).toBe(today)
    expect(target(22, 9)).toBe(`${today}|postponed`)
    expect(target(24, 12)).toBe(`${saturday}|eve`)
    // The start of tbd, 00:00 UTC, is long past at 16:00, but an unconfirmed time still counts as
    // to come.
    expect(target(25, 16)).toBe(`${sunday}|tbd`)
    // The Test's later rows keep its first start, so Wednesday holds the next match to come.
    expect(target(26, 1)).toBe(week.days[6]!.id)
  })

  it('can be cut to a sport, or lose matches, and drops the days left empty', () => {
    expect(lines(WeekAgenda.filtered(week, 'cricket'))).toHaveLength(5)
    expect(lines(WeekAgenda.leavingOut(week, new Set(['test', 'last'])))).toHaveLength(3)
    // Read from `week` after both cuts: each of them returns a new agenda and leaves this one
    // whole.
    expect(WeekAgenda.sports(week)).toEqual(new Set(['football', 'cricket']))
  })
})

test.each(['America/Los_Angeles', 'UTC', 'Asia/Kolkata', 'Pacific/Auckland'])(
  'a start that is not confirmed stays on the date it was announced for: %s',
  (zone) => {
    const match = at('tbd', 25, 0, untimed)
    // In Los Angeles this start is 17:00 on Saturday the 24th. The row stays on Sunday because the
    // date of an unconfirmed start is taken in UTC.
    expect(lines(WeekAgenda.make([match], thursday, zone), thursday, zone)).toEqual(['Sun 25 Oct: tbd -'])
    expect(WeekAgenda.dayText(match, zone)).toBe('Sun 25 Oct')
  },
)

test('the week ends at midnight though today began an hour late', () => {
  // Beirut skips from 00:00 to 01:00 on this day, so today starts at 22:00 UTC on the 28th. Seven
  // times 24 hours from there would end at 01:00 on 5 April and let in this match at 00:30; an
  // hour earlier, 23:30, is inside.
  const now = Date.UTC(2026, 2, 29, 10)
  const next = { ...match(), startTime: Date.UTC(2026, 3, 4, 21, 30) }
  expect(WeekAgenda.make([next], now, 'Asia/Beirut').days).toEqual([])
  expect(
    WeekAgenda.make([{ ...next, startTime: next.startTime - 60 * MINUTE }], now, 'Asia/Beirut').days,
  ).toHaveLength(1)
})

test('a match of several days that is resting is listed on the days to come, one that is over on its first', () => {
  // Its days are the 20th to the 24th. During a break today's row goes as well, which leaves the
  // 23rd and 24th.
  const resting = at('test', 20, 9, { ...fiveDays, status: { phase: 'break' } })
  expect(lines(WeekAgenda.make([resting], thursday, london))).toEqual([
    'Tomorrow: test 10:00',
    'Sat 24 Oct: test 10:00',
  ])
  const over = at('test', 22, 9, { ...fiveDays, status: { phase: 'finished' } })
  expect(lines(WeekAgenda.make([over], thursday, london))).toEqual(['Today: test 10:00'])
})

describe('the matches of the week', () => {
  const state = {
    liveEvents: [] as Event[],
    teamDetails: {},
    playerDetails: {},
    competitionDetails: {},
    momentEvents: {},
    knownEvents: {},
    playerStatus: {},
  }
  const follows = FollowsState.decodeOrThrow({
    teams: [{ id: 'fb:tm:1', name: 'Northgate', sport: 'football' }],
    players: [{ id: 'ines', name: 'Ines', sport: 'football', teamIds: ['fb:tm:7'] }],
    moments: [
      { kind: 'derbies', scope: 'fb:tm:1', name: 'Northgate', eventIds: ['derby'] },
      { kind: 'nationalTeams', scope: 'GB', name: 'Britain', eventIds: ['derby'] },
    ],
  })
  const copy = (phase: Phase, detail = '') => match('football', phase, { status: { detail } })
  // Now is set from the fixture's start, an hour after it by default, so a live copy has not
  // lapsed.
  const week = (more: Partial<typeof state>, pinned: string[] = [], minutes = 60) =>
    MyWeekSection.events({ ...state, ...more }, follows, pinned, match().startTime + minutes * MINUTE)

  it('come from the copy that is furthest along, then from the newest answer', () => {
    const page = (phase: Phase) => ({ teamDetails: { t: { next: [copy(phase, 'page')], last: [] } } })
    const knownEvents = { 'fb:m:1': copy('live', 'known') }
    const liveEvents = [copy('live', 'answer')]
    const details = (more: object) => week(more).map(({ status }) => status.detail)
    expect(details({ ...page('scheduled'), knownEvents, liveEvents })).toEqual(['answer'])
    expect(details({ ...page('finished'), knownEvents, liveEvents })).toEqual(['page'])
    // The cancelled copy wins over the scheduled one and then drops the match from the list; one
    // marked "Abandoned" wins too, but stays listed.
    expect(details({ ...page('scheduled'), knownEvents: { 'fb:m:1': copy('cancelled') } })).toEqual([])
    const brokenOff = { 'fb:m:1': copy('cancelled', 'Abandoned') }
    expect(details({ ...page('live'), knownEvents: brokenOff })).toEqual(['Abandoned'])
    const putOff = { 'fb:m:1': copy('postponed', 'known') }
    // A postponed copy beats a break, but loses to a live answer and to a finished page.
    expect(details({ ...page('break'), knownEvents: putOff })).toEqual(['known'])
    expect(details({ ...page('break'), knownEvents: putOff, liveEvents })).toEqual(['answer'])
    expect(details({ ...page('finished'), knownEvents: putOff })).toEqual(['page'])
  })

  it('leave out those of a player who is not in the line-up, unless pinned', () => {
    // Westhaven is the player's team and not a followed one, so the match is here through Ines
    // alone and goes when she is absent.
    const his = match('football', 'scheduled', { home: side('fb:tm:7', 'Westhaven') })
    const answer = { liveEvents: [his], playerStatus: { 'fb:m:1': { ines: 'absent' } } }
    expect(week({ liveEvents: [his] })).toEqual([his])
    expect(week(answer)).toEqual([])
    expect(week(answer, ['fb:m:1'])).toEqual([his])
  })

  it('leave out one that was last heard of in play, once it must be over', () => {
    const knownEvents = { 'fb:m:1': copy('live') }
    // With no live answer to confirm it, a football match counts as in play at 239 minutes and as
    // over at 241.
    expect([239, 241].map((minutes) => week({ knownEvents }, [], minutes).length)).toEqual([1, 0])
  })

  it('know the moments that they belong to', () => {
    expect(MyWeekSection.momentKinds(follows)).toEqual({ derby: ['derbies', 'nationalTeams'] })
  })
})

test.each([
  ['football', 'live', {}, 239, false],
  ['football', 'live', {}, 241, true],
  ['cricket', 'live', {}, 9999, false],
  ['esports', 'live', {}, 9999, false],
  ['baseball', 'break', { periodLabel: 'Rain delay' }, 9999, false],
  ['football', 'break', { detail: 'Interrupted' }, 9999, false],
  ['football', 'finished', {}, 9999, false],
] as const)('%s %s %o, %i min after its start and in no live answer: lapsed %s', (...row) => {
  const [sport, phase, status, minutes, isLapsed] = row
  const event = match(sport, phase, { status })
  expect(WeekSource.isLapsed(event, new Set(), event.startTime + minutes * MINUTE)).toBe(isLapsed)
  // An id among the live answers keeps even the 241-minute row from lapsing.
  expect(WeekSource.isLapsed(event, new Set([event.id]), event.startTime + minutes * MINUTE)).toBe(false)
})
