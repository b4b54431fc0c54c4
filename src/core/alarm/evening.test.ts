/*
 * Plays whole evenings through the `Evening` helper: matches are served, the clock is moved on,
 * and the checks look at what was heard, the panel, the sound and the hold on sleep. The steps
 * build on each other, as each starts from the state that the one before left behind, so neither
 * their order nor their times can be changed alone. Days and hours are given in Berlin time.
 */
import { expect, it } from 'vitest'
import { berlin as at, Evening } from '../../testing/Evening'
import { match, side } from '../../testing/match'
import { FollowedTeam } from '../follows/FollowedTeam'
import { FollowsState } from '../follows/FollowsState'
import { allSport } from '../model/Sport'
import { MINUTE } from '../time/iso'

const follow = (id: string, name: string, sport: 'football' | 'basketball') =>
  FollowedTeam.make({ id, name, sport, alertKinds: new Set() })
const follows = FollowsState.make({
  teams: [follow('fb:tm:1', 'Northgate', 'football'), follow('nb:tm:1', 'Easton', 'basketball')],
})
const tonight = match('football', 'scheduled', { startTime: at(24, 20) })
/**
 * The id comes from the start, so two games need different starts to count as two matches.
 */
const game = (startTime: number, opponent: string) =>
  match('basketball', 'scheduled', {
    id: `nb:m:${startTime}`,
    startTime,
    home: side('nb:tm:1', 'Easton'),
    away: side('nb:tm:9', opponent),
  })

it('wakes the person offline, in the night in which the clocks go back', () => {
  const atNight = game(at(25, 3), 'Lowland')
  // Reminders are off, so whatever is heard comes from the alarm.
  const evening = new Evening(at(24, 22), follows, { defaultReminderRule: { enabled: false, leads: [] } })
  const { alarms, desk, heard, notifier } = evening
  evening.serve(atNight)
  alarms.arm(atNight, 5)

  // An hour before the alarm, the clocks show the same time as when it rings.
  const rings = at(25, 3) - 5 * MINUTE
  // One millisecond before the last hour, nothing holds the computer awake yet.
  evening.offlineUntil(rings - 60 * MINUTE - 1)
  expect([desk.keepAwake.isHolding, heard]).toEqual([false, []])
  evening.offlineUntil(rings - 60 * MINUTE)
  expect([desk.keepAwake.isHolding, desk.panel.isShowing]).toEqual([true, false])
  evening.offlineUntil(rings)
  expect(heard).toEqual(['Sun 25 Oct 02:55 | Alarm: Easton v Lowland | Tips off at 03:00 · First League'])
  expect([desk.panel.model?.title, desk.sound.name]).toEqual(['Easton v Lowland', 'alarm-bell'])
  // Once the alarm rings, no later one is left to stay awake for.
  expect(desk.keepAwake.isHolding).toBe(false)

  desk.panel.press.onSnooze()
  // Snoozing closes the panel and stops the sound but leaves the notification; dismissing, further
  // down, clears that as well.
  expect([desk.panel.isShowing, desk.sound.isLooping, notifier.showing.size]).toEqual([false, false, 1])
  evening.offlineUntil(rings + 5 * MINUTE)
  expect(desk.panel.isShowing).toBe(true)
  desk.panel.press.onDismiss()
  expect([desk.panel.isShowing, desk.sound.isLooping, notifier.showing.size]).toEqual([false, false, 0])
  evening.turnTo(at(25, 12))
  // The second ring showed the panel without adding to what was heard, and nothing is left on the
  // clock.
  expect([heard.length, desk.panel.isShowing, evening.clock.due]).toEqual([1, false, []])
})

it('keeps match night to its match, and a pause of all alerts to its end', () => {
  const evening = new Evening(at(24, 18), follows, {})
  const { desk, heard, matchNight, settings } = evening
  // Basketball first, then football, the sport of the match night itself.
  const mutedUntil = () => [
    settings.settings.temporaryMutes.basketball,
    settings.settings.temporaryMutes.football,
  ]
  // One game's reminder comes before the match night's mute, two fall within it, and the last
  // comes after midnight.
  evening.serve(
    tonight,
    game(at(24, 18, 45), 'Milford'),
    game(at(24, 20, 30), 'Lowland'),
    game(at(24, 23), 'Westbury'),
    game(at(25, 0, 30), 'Highfield'),
  )
  matchNight.start(tonight, false)
  evening.turnTo(at(24, 19))
  // The other sport is muted until midnight, while the match's own sport stays audible.
  expect(mutedUntil()).toEqual([at(25, 0), undefined])
  expect(desk.keepAwake.isHolding).toBe(true)
  evening.turnTo(at(24, 20))
  expect(desk.panel.model?.title).toBe('Northgate v Southport')
  desk.panel.press.onDismiss()
  expect(heard).toEqual([
    'Sat 24 Oct 18:30 | Easton v Milford tips off at 18:45 (in 15 min) | First League',
    'Sat 24 Oct 19:45 | Northgate v Southport kicks off at 20:00 (in 15 min) | First League',
    'Sat 24 Oct 20:00 | Alarm: Northgate v Southport | Kicks off now · First League',
  ])

  evening.serve({ ...tonight, status: { phase: 'live' }, score: { home: 0, away: 0 } })
  evening.turnTo(at(24, 20, 10))
  // "Pause alerts" until tomorrow, after midnight
  const pause = Object.fromEntries(allSport.map((sport) => [sport, at(25, 0, 10)]))
  settings.settings = { ...settings.settings, temporaryMutes: pause }
  evening.turnTo(at(24, 21, 50))
  // The longer pause stands: match night does not cut basketball back to midnight.
  expect(mutedUntil()).toEqual([at(25, 0, 10), at(25, 0, 10)])

  evening.serve({ ...tonight, status: { phase: 'finished' }, score: { home: 2, away: 1 } })
  evening.turnTo(at(24, 22, 15))
  // Full time was noticed at 21:50, and 25 minutes later match night still holds the computer
  // awake.
  expect([settings.settings.matchNight?.fullTimeSeenAt, desk.keepAwake.isHolding]).toEqual([
    at(24, 21, 50),
    true,
  ])
  evening.turnTo(at(24, 22, 20))
  // Half an hour after full time it ends by itself and lets go of the computer.
  expect([settings.settings.matchNight, desk.keepAwake.isHolding]).toEqual([undefined, false])
  // Its end leaves the person's pause alone, for both sports.
  expect(mutedUntil()).toEqual([at(25, 0, 10), at(25, 0, 10)])

  evening.turnTo(at(25, 4))
  // The reminders due at 20:15 and 22:45 stayed silent; the one at 00:15 comes five minutes after
  // the pause has run out.
  expect(heard.slice(3)).toEqual([
    'Sun 25 Oct 00:15 | Easton v Highfield tips off at 00:30 (in 15 min) | First League',
  ])
})
