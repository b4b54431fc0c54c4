/*
 * Checks the time helpers with real zones and dates: ISO text to instant and back, wall clock to
 * instant, and instants to the words shown on screen. Nearly all inputs go through `parseIso`, so
 * a fault there shows in the later groups as well. The zone cases sit on days when clocks change,
 * because on other days a plain sum of hours would pass too. Expected values are written in UTC.
 */
import { describe, expect, it } from 'vitest'
import { RenderText } from '../text/RenderText'
import { ClockStyle } from './ClockStyle'
import { formatIso, parseIso } from './iso'
import { instantOfWall, LocalDay } from './LocalDay'

/**
 * The `!` hides a refusal: a mistyped text gives undefined, and `formatIso` would then throw on an
 * invalid date.
 */
const at = (text: string) => parseIso(text)!
const iso = (instant: number) => formatIso(instant)

describe('instants as text', () => {
  it('reads any offset and cuts the fraction to the millisecond', () => {
    const instant = Date.UTC(2026, 9, 13, 19, 50)
    // Each text is 19:50 UTC, so 14:20 at -05:30 is 14:20 plus 5:30. The last has 0.9 ms, which is
    // cut to 0 and not rounded to 1.
    for (const text of ['19:50:00Z', '21:50:00+02:00', '21:50:00+0200', '14:20:00-05:30', '19:50:00.0009Z']) {
      expect(parseIso(`2026-10-13T${text}`), text).toBe(instant)
    }
    // Three digits are read, so .1239 gives 123. A shorter fraction is scaled up: .5 is 5 times 10
    // to the power of 2, or 500.
    expect(iso(at('2026-10-13T19:50:00.1239Z'))).toBe('2026-10-13T19:50:00.123Z')
    expect(iso(at('2026-10-13T19:50:00.5Z'))).toBe('2026-10-13T19:50:00.500Z')
    expect(at('2026-10-13T24:00:00.000Z')).toBe(at('2026-10-14T00:00:00Z'))
    expect(iso(at('0099-03-01T00:00:00Z'))).toBe('0099-03-01T00:00:00.000Z')
  })

  // The pattern alone stops the first few. 2026-02-29 fits the pattern and fails on the length of
  // the month, as 2026 is no leap year.
  it.each([
    '2026-10-13',
    '2026-10-13T19:50Z',
    '2026-10-13t19:50:00Z',
    '2026-10-13 19:50:00Z',
    '2026-10-13T19:50:00+2:00',
    '2026-10-13T25:00:00Z',
    '2026-10-13T24:00:01Z',
    '2026-10-13T24:00:00.01Z',
    '2026-02-29T00:00:00Z',
    '2026-10-13T19:50:00+02:60',
    '2026-10-13T19:60:00Z',
    '2026-10-13T19:50:60Z',
    '2026-13-13T19:50:00Z',
    '2026-10-13T19:50:00',
    ' 2026-10-13T19:50:00Z',
    // They would be written in a longer form, which nobody reads.
    '9999-12-31T23:30:00-01:00',
    '9999-12-31T24:00:00Z',
    '0000-01-01T00:30:00+01:00',
  ])('refuses %j', (text) => expect(parseIso(text)).toBeUndefined())
})

describe('local days across clock changes', () => {
  const berlin = 'Europe/Berlin' // forward on 28 March 2027 at 02:00, back on 25 October 2026 at 03:00
  it('gives the first of two equal times and the end of a gap', () => {
    // The wall time goes in written as if it were UTC. 02:30 comes twice that night, at 00:30Z
    // with +02:00 and at 01:30Z with +01:00, and the earlier is wanted.
    expect(iso(instantOfWall(berlin, at('2026-10-25T02:30:00Z')))).toBe('2026-10-25T00:30:00.000Z')
    // 02:30 does not exist that night, so the answer is 01:00Z, the moment clocks jump from 02:00
    // to 03:00.
    expect(iso(instantOfWall(berlin, at('2027-03-28T02:30:00Z')))).toBe('2027-03-28T01:00:00.000Z')
  })

  it('keeps the time of day and the milliseconds', () => {
    // 07:00Z is 09:00 in Berlin at +02:00. The next day 09:00 is at +01:00, hence 08:00Z: 25 hours
    // pass, not 24.
    expect(iso(LocalDay.addDays(at('2026-10-24T07:00:00.250Z'), 1, berlin))).toBe('2026-10-25T08:00:00.250Z')
    expect(iso(LocalDay.addDays(at('2026-01-31T08:00:00Z'), 1, 'UTC'))).toBe('2026-02-01T08:00:00.000Z')
  })

  it('starts a day after the gap where midnight is skipped', () => {
    // Clocks in Cairo jump from 00:00 to 01:00 that night, so the day begins at 01:00 with +03:00,
    // which is 22:00Z the day before.
    expect(iso(LocalDay.startOfDay(at('2026-04-24T12:00:00Z'), 'Africa/Cairo'))).toBe(
      '2026-04-23T22:00:00.000Z',
    )
  })

  it('carries a day past the end of its month', () => {
    expect(iso(LocalDay.atHour(2026, 1, 32, 6, 'UTC'))).toBe('2026-02-01T06:00:00.000Z')
  })
})

describe('times in words', () => {
  it('names the day as far as it is needed', () => {
    const now = at('2026-10-12T22:50:00Z') // Monday 23:50 in London
    const text = (instant: string) => RenderText.clockTime(at(instant), now, 'Europe/London')
    expect(text('2026-10-12T10:00:00Z')).toBe('11:00')
    // Only twenty minutes later, but past midnight in London, so the weekday is needed.
    expect(text('2026-10-12T23:10:00Z')).toBe('Tue 00:10')
    // Six days ahead a weekday is still clear. Twelve days ahead, or yesterday, it would be
    // mistaken for another day, so the date joins it.
    expect(text('2026-10-18T14:00:00Z')).toBe('Sun 15:00')
    expect(text('2026-10-24T14:00:00Z')).toBe('Sat 24 Oct 15:00')
    expect(text('2026-10-11T14:00:00Z')).toBe('Sun 11 Oct 15:00')
  })

  it('writes hours the way people of the locale do', () => {
    const times = [0, 12, 19].map((hour) => RenderText.time(hour, 5, ClockStyle.forLocale('en-US')))
    expect(times).toEqual(['12:05 AM', '12:05 PM', '7:05 PM'])
    expect(RenderText.time(0, 0, ClockStyle.forLocale('en-GB'))).toBe('00:00')
    // With an underscore this is no valid language tag, and the style falls back to 24 hours.
    expect(ClockStyle.forLocale('en_US')).toBe('twentyFourHour')
  })

  it.each([
    ['2026-07-01T00:00:00Z', 'America/New_York', 'UTC-4'],
    ['2026-01-01T00:00:00Z', 'Europe/London', 'UTC'],
    ['2026-01-01T00:00:00Z', 'Asia/Kathmandu', 'UTC+5:45'],
    ['1960-01-01T00:00:00Z', 'Africa/Monrovia', 'UTC-0:44'],
  ])('tells the offset at %s in %s', (instant, zone, text) => {
    // Monrovia stood 44 minutes and 30 seconds behind UTC in 1960; the seconds are left out.
    expect(RenderText.utcOffset(at(instant), zone)).toBe(text)
  })

  it('writes scores and minutes', () => {
    // A side without a score counts as 0, and added time of 0 leaves no "+0".
    expect([
      RenderText.score({ home: 3 }),
      RenderText.minuteText(45, 2),
      RenderText.minuteText(90, 0),
    ]).toEqual(['3–0', "45+2'", "90'"])
  })
})
