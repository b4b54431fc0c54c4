import { expect, it } from 'vitest'
import { ZonedCalendar } from './ZonedCalendar'

// In New York the clocks jump from 02:00 to 03:00 on 8 March 2026, and go back from 02:00 to 01:00 on 1 November.
const newYork = 'America/New_York'
const iso = (instant: number | undefined) => instant && new Date(instant).toISOString().slice(5, 16)

it('finds when a local time next comes round', () => {
  const noon = Date.UTC(2026, 9, 17, 12)
  const next = (after: number, hour: number, minute: number, weekday?: number, zone = 'UTC') =>
    iso(ZonedCalendar.nextDate(after, { hour, minute, weekday }, zone))
  expect([
    next(noon, 12, 1),
    next(noon, 12, 0),
    next(noon, 12, 0, 7),
    next(noon, 9, 0, 2),
    next(Date.UTC(2026, 2, 8, 5), 2, 30, undefined, newYork),
    next(Date.UTC(2026, 10, 1, 4), 1, 30, undefined, newYork),
  ]).toEqual(['10-17T12:01', '10-18T12:00', '10-24T12:00', '10-19T09:00', '03-08T07:00', '11-01T05:30'])
})
