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
  expect(AlertPause.pausedUntil(settings, now)).toBeUndefined()
  AlertPause.pause(settings, end)
  expect([AlertPause.pausedUntil(settings, now), settings.temporaryMutes.tennis]).toEqual([end, end + 1])
  expect(AlertPause.pausedUntil(settings, end)).toBeUndefined()

  settings.matchNight = MatchNightState.make({ eventId: 'fb:m:1', openStream: false, startedAt: now })
  AlertPause.resume(settings)
  expect(Object.keys(settings.temporaryMutes).sort()).toEqual(
    allSport.filter((sport) => sport !== 'football').sort(),
  )
  delete settings.matchNight
  AlertPause.resume(settings)
  expect(settings.temporaryMutes).toEqual({})
})

it('lasts until midnight on a day of 25 hours too', () => {
  expect(AlertPause.end('tomorrow', now, 'Europe/Berlin')).toBe(berlin(25, 0))
  expect(AlertPause.end('tomorrow', berlin(25, 0, 30), 'Europe/Berlin')).toBe(berlin(26, 0))
})
