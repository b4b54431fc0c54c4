/*
 * Tests pausing all alerts, which is stored as a temporary mute of every sport, and how that gets
 * along with longer mutes, match night and changes of the clock.
 */
import { expect, it } from 'vitest'
import { berlin } from '../../testing/Evening'
import { allSport } from '../model/Sport'
import { AlertPause } from './AlertPause'
import { AppSettings } from './AppSettings'
import { MatchNightState } from './MatchNightState'

const now = berlin(24, 21, 15)

it('pauses every sport until one end, and leaves longer mutes and match night alone', () => {
  const settings = AppSettings.make()
  const end = AlertPause.end('hour', now, 'Europe/Berlin')
  settings.temporaryMutes = { tennis: end + 1 }
  // Tennis alone is muted; the other sports count as 0, so the earliest end lies in the past.
  expect(AlertPause.pausedUntil(settings, now)).toBeUndefined()
  AlertPause.pause(settings, end)
  expect([AlertPause.pausedUntil(settings, now), settings.temporaryMutes.tennis]).toEqual([end, end + 1])
  expect(AlertPause.pausedUntil(settings, end)).toBeUndefined()

  settings.matchNight = MatchNightState.make({ eventId: 'fb:m:1', openStream: false, startedAt: now })
  AlertPause.resume(settings)
  // A football match night keeps the other sports muted through a resume and frees football alone.
  expect(Object.keys(settings.temporaryMutes).sort()).toEqual(
    allSport.filter((sport) => sport !== 'football').sort(),
  )
  delete settings.matchNight
  AlertPause.resume(settings)
  expect(settings.temporaryMutes).toEqual({})
})

it('takes the place of the pause before it, also when it ends sooner', () => {
  const settings = AppSettings.make()
  const midnight = AlertPause.end('tomorrow', now, 'Europe/Berlin')
  settings.temporaryMutes = { tennis: midnight + 1 }
  AlertPause.pause(settings, midnight)
  const end = AlertPause.end('hour', now, 'Europe/Berlin')
  // The other sports end exactly with the pause being replaced and move to the sooner end. Tennis
  // lasts 1 ms longer than that pause, so it counts as a mute of its own.
  AlertPause.pause(settings, end)
  expect(settings.temporaryMutes).toEqual({
    ...Object.fromEntries(allSport.map((sport) => [sport, end])),
    tennis: midnight + 1,
  })
})

it('lasts until midnight on a day of 25 hours too', () => {
  expect(AlertPause.end('tomorrow', now, 'Europe/Berlin')).toBe(berlin(25, 0))
  // From 00:30 it is 24.5 hours to the next midnight, since the clocks go back; adding 24 hours
  // would stop at 23:30.
  expect(AlertPause.end('tomorrow', berlin(25, 0, 30), 'Europe/Berlin')).toBe(berlin(26, 0))
})

it('lasts no day longer where the next evening has no such hour', () => {
  // Greenland's clocks go from 23:00 on Saturday to midnight.
  const friday = Date.parse('2026-03-27T23:30-02:00')
  // 23:30 doesn't exist on Saturday, so stepping a day ahead by the clock could land beyond the
  // midnight wanted.
  expect(AlertPause.end('tomorrow', friday, 'America/Nuuk')).toBe(Date.parse('2026-03-28T00:00-02:00'))
})
