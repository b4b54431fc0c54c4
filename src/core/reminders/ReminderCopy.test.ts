/*
 * Pins the exact wording of reminders, bundles, schedule changes and catch-up notes. Three sample
 * events stand for the ways a fixture is named: full names in football, short names in esports,
 * and stage and round for a race. Fire dates and "now" are derived from `kickOff`, a Saturday at
 * 15:00 UTC, because the same start reads differently depending on the day it is told.
 */
import { expect, it } from 'vitest'
import { kickOff, match, side } from '../../testing/match'
import type { Event } from '../model/Event'
import { ReminderLead } from '../model/ReminderLead'
import { RendererRegistry } from '../renderers/RendererRegistry'
import type { ScheduleChange } from '../snapshot/ScheduleChange'
import { DAY, MINUTE } from '../time/iso'
import { ReminderCopy } from './ReminderCopy'

const registry = new RendererRegistry()
const football = match()
/**
 * Only the home side has a short name, so the expected "NGG v Southport" also covers falling back
 * to the full one.
 */
const series = match('esports', 'scheduled', {
  home: side('es:tm:1', 'Northgate Gaming', 'NGG'),
  away: side('es:tm:2', 'Southport'),
})
const race = match('formula-1', 'scheduled', { stageName: 'Lowland Grand Prix', round: 'Race' })

it('names a lead in words', () => {
  // 2000 minutes are 1440 + 540 + 20, so 1 day 9 h 20 min. Parts that come to zero are left out,
  // as in "in 1 h".
  const phrases = [-5, 0, 15, 60, 90, 1440, 2000, 10_080].map((minutes) =>
    ReminderCopy.leadPhrase(ReminderLead.make(minutes)),
  )
  expect(phrases).toEqual([
    'at start',
    'at start',
    'in 15 min',
    'in 1 h',
    'in 1 h 30 min',
    'in 1 day',
    'in 1 day 9 h 20 min',
    'in 7 days',
  ])
})

it('reminds of a match', () => {
  // `start` moves the fire date without touching the event, which is how a reminder planned from
  // an estimate differs from the others.
  const remind = (event: Event, minutes: number, options = {}, start = event.startTime) => {
    const fireDate = start - minutes * MINUTE
    const lead = ReminderLead.make(minutes)
    return ReminderCopy.reminder(event, lead, fireDate, registry, 'UTC', 'twentyFourHour', options)
  }
  expect(remind(football, 0)).toEqual({
    title: 'Northgate v Southport kicks off now',
    body: 'First League',
  })
  // A lead of 1440 minutes fires on Friday, so the start needs its weekday. The shorter leads fire
  // on the day itself and show the time alone.
  expect(remind(football, 1440).title).toBe('Northgate v Southport kicks off at Sat 15:00 (in 1 day)')
  expect(remind(race, 60).title).toBe('Lowland Grand Prix · Race starts at 15:00 (in 1 h)')
  expect(remind(series, 15)).toEqual({
    title: 'NGG v Southport starts at 15:00 (in 15 min)',
    body: 'First League · Source: PandaScore',
  })
  const estimatedStart = kickOff + 45 * MINUTE
  const shown = {
    ...football,
    broadcasts: [{ name: 'Sport One', country: 'DE', url: 'https://one.example' }],
  }
  // The event itself still says 15:00; both times in the text come from the estimate. The region
  // is matched to the broadcast's `DE` whatever its case.
  expect(remind(shown, 15, { region: 'de', estimatedStart }, estimatedStart)).toEqual({
    title: 'Northgate v Southport kicks off at 15:45 (in 15 min)',
    body: 'First League · about 15:45 · Sport One',
  })
})

it('bundles reminders under the earliest start', () => {
  const bundle = (matches: Event[], starts?: number[]) =>
    ReminderCopy.bundle(matches, registry, 'UTC', 'twelveHour', kickOff - 15 * MINUTE, starts)
  // The second match starts first, at 15:00 against 15:03. The title takes the earliest start,
  // while the body keeps the order given.
  expect(bundle([{ ...football, startTime: kickOff + 3 * MINUTE }, series])).toEqual({
    title: '2 matches at 3:00 PM',
    body: 'Northgate v Southport, NGG v Southport · Source: PandaScore',
  })
  // Given starts replace the events' own: both say 15:00, yet the title tells 3:04, the earlier of
  // 15:05 and 15:04.
  expect(bundle([football, race], [kickOff + 5 * MINUTE, kickOff + 4 * MINUTE]).title).toBe(
    '2 matches at 3:04 PM',
  )
})

it('tells what changed in the schedule', () => {
  const eventId = football.id
  // A day before the start, hence "Tomorrow" and the weekdays in the texts below.
  const now = kickOff - DAY
  const tell = (change: ScheduleChange, event = football, at = now, zone = 'UTC') => {
    const { title, body } = ReminderCopy.change(change, event, at, registry, zone, 'twentyFourHour', true)
    return `${title} | ${body}`
  }
  // The phase is `cancelled` in both uses; the detail makes it abandoned, and the score decides
  // between result and fixture.
  const abandoned = (more: Partial<Event>) =>
    match('football', 'cancelled', { ...more, status: { detail: 'Abandoned' } })
  const restored: ScheduleChange = { kind: 'restored', eventId, to: kickOff }
  const decided: ScheduleChange = { kind: 'sidesDecided', eventId, start: kickOff }
  expect([
    tell({ kind: 'moved', eventId, from: kickOff, to: kickOff + 90 * MINUTE }),
    tell({ kind: 'postponed', eventId, from: kickOff }, series),
    tell({ kind: 'cancelled', eventId }),
    tell({ kind: 'cancelled', eventId }, abandoned({ score: { home: 1, away: 0 } })),
    tell({ kind: 'cancelled', eventId }, abandoned({})),
    tell(restored),
    tell(decided, series),
    tell(decided, { ...football, status: { phase: 'scheduled', detail: 'Time TBD' } }),
  ]).toEqual([
    'Moved: Northgate v Southport now Sat 16:30 (was Sat 15:00) | First League',
    'Postponed: new date to come | NGG v Southport · First League · Source: PandaScore',
    'Cancelled | Northgate v Southport · First League',
    'Abandoned — Northgate 1–0 Southport | First League',
    'Abandoned — Northgate v Southport | First League',
    'Back on: Sat 15:00 | Northgate v Southport · First League',
    'Opponent decided: NGG v Southport | Tomorrow 15:00 · First League · Source: PandaScore',
    'Opponent decided: Northgate v Southport | Tomorrow · First League',
  ])

  // The clocks go back at 02:00 in New York: 01:30 comes twice.
  const first = Date.UTC(2026, 10, 1, 5, 30)
  // 05:30 UTC is 01:30 at UTC-4, and an hour later it is 01:30 again at UTC-5. Without the offsets
  // the text would say that nothing moved.
  const again: ScheduleChange = { kind: 'moved', eventId, from: first, to: first + 60 * MINUTE }
  expect(tell(again, football, first - 60 * MINUTE, 'America/New_York')).toBe(
    'Moved: Northgate v Southport now 01:30 UTC-5 (was 01:30 UTC-4) | First League',
  )
})

it('calls to catch up without a word about the result', () => {
  // The football note names no score, and the esports one promises a replay only for later.
  expect([football, series].map((event) => ReminderCopy.replayNote(event, registry))).toEqual([
    {
      title: 'Ready to catch up: Northgate v Southport',
      body: 'First League · result hidden until you mark it watched',
    },
    {
      title: 'Replay available later: NGG v Southport',
      body: 'First League · marked for catch-up · Source: PandaScore',
    },
  ])
})
