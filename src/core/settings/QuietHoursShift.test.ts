import { expect, it } from 'vitest'
import { DAY, MINUTE } from '../time/iso'
import { QuietHoursShift } from './QuietHoursShift'

// In New York the clocks jump from 02:00 to 03:00 on 8 March 2026, and go back from 02:00 to 01:00 on 1 November.
const newYork = 'America/New_York'
const iso = (instant: number | undefined) => instant && new Date(instant).toISOString().slice(5, 16)

it('waits for the end of quiet hours, whatever the clocks do that night', () => {
  const end = (after: number, endMinutes = 420, enabled = true, zone = newYork) =>
    iso(QuietHoursShift.end({ enabled, startMinutes: 23 * 60, endMinutes }, after, zone))
  const evening = Date.UTC(2026, 2, 8, 4, 30)
  const autumnEvening = Date.UTC(2026, 10, 1, 3, 30)
  expect([end(evening), end(autumnEvening)]).toEqual(['03-08T11:00', '11-01T12:00'])
  // A skipped end is read by the old clock; of a repeated one, the next is meant.
  expect([end(evening, 150), end(autumnEvening, 90)]).toEqual(['03-08T07:30', '11-01T05:30'])
  expect(end(Date.UTC(2026, 10, 1, 6), 90)).toBe('11-01T06:30')
  const morning = Date.UTC(2026, 9, 18, 7)
  expect([end(morning - MINUTE, 420, true, 'UTC'), end(morning, 420, true, 'UTC')]).toEqual([
    '10-18T07:00',
    '10-18T07:00',
  ])
  expect(end(morning - DAY / 4, 420, false, 'UTC')).toBe('10-18T01:00')
})
