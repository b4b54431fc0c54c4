/*
 * Checks that the zone list has no duplicates, gives today's names for outdated ones, includes UTC
 * and holds only names that `calendarOf` accepts.
 */
import { expect, test } from 'vitest'
import { calendarOf } from '../../../../core/time/ZoneCalendar'
import { knownTimeZones } from './knownTimeZones'

test("every zone is offered once, by today's name, and so is UTC", () => {
  const zones = knownTimeZones()
  expect(new Set(zones).size).toBe(zones.length)
  expect(zones).toEqual(expect.arrayContaining(['UTC', 'Asia/Kolkata', 'Europe/Kyiv', 'Asia/Ho_Chi_Minh']))
  expect(zones).not.toContain('Asia/Calcutta')
  for (const zone of zones) expect(() => calendarOf(zone), zone).not.toThrow()
})
