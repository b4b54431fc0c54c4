/*
 * Plays evenings through the match night controller: a test serves copies of two matches, turns
 * the clock, presses the alarm panel's buttons, and reads the settings, the desk and what was
 * heard. The clock starts at 18:00, two hours before both matches. A change has to be served
 * before the clock is turned, since a pass judges a match by the copies it is given.
 */
import { describe, expect, it } from 'vitest'
import { berlin as at, Evening } from '../../testing/Evening'
import { match } from '../../testing/match'
import { FollowedTeam } from '../follows/FollowedTeam'
import { FollowsState } from '../follows/FollowsState'
import type { Event, Phase } from '../model/Event'
import { AlarmConditions } from '../settings/AlarmConditions'
import type { AppSettings } from '../settings/AppSettings'
import { ShortcutKey } from '../snapshot/ShortcutKey'
import { MINUTE } from '../time/iso'

const start = at(24, 20)
const tonight = match('football', 'scheduled', { startTime: start })
const other = match('esports', 'scheduled', { startTime: start })
const northgate = FollowedTeam.make({
  id: 'fb:tm:1',
  name: 'Northgate',
  sport: 'football',
  alertKinds: new Set(),
})

function eveningOf(settings: Partial<AppSettings> = {}, matches: Event[] = [tonight, other]) {
  const defaultReminderRule = { enabled: false, leads: [] }
  const evening = new Evening(at(24, 18), FollowsState.make({ teams: [northgate] }), {
    defaultReminderRule,
    ...settings,
  })
  evening.serve(...matches)
  // Builds on the copy it is handed, not on the one served last, so a field from an earlier change
  // is lost unless it is passed again.
  const change = (copy: Event, phase: Phase, fields: Partial<Event> = {}) =>
    evening.serve({ ...copy, ...fields, status: { phase } })
  return Object.assign(evening, { change })
}

it('arms its match once, and leaves the person’s own alarm as it is', () => {
  const evening = eveningOf()
  const { alarms, matchNight, settings } = evening
  expect(matchNight.start(tonight, true)).toEqual({ kind: 'started' })
  expect(settings.settings).toMatchObject({
    armedAlarms: { [tonight.id]: { leadMinutes: 0 } },
    matchNight: { openStream: true, armedAlarm: true },
  })
  // The night keeps its armedAlarm flag, so a later pass takes the alarm as already armed and does
  // not bring it back.
  alarms.disarm(tonight.id)
  evening.turnTo(start + MINUTE)
  expect(evening.desk.panel.isShowing).toBe(false)

  const armed = eveningOf()
  // The person's alarm is in place first, so the pass arms nothing and leaves armedAlarm unset.
  // stop() then has no alarm of its own to remove.
  armed.alarms.arm(tonight, 15)
  armed.matchNight.start(tonight, false)
  armed.matchNight.stop()
  expect(armed.settings.settings.armedAlarms[tonight.id]).toMatchObject({ leadMinutes: 15 })
})

it('asks before it moves to a second match', () => {
  const { matchNight, settings } = eveningOf()
  const running = () => settings.settings.matchNight
  let questions = 0
  matchNight.onChange(() => {
    questions += 1
  })
  matchNight.start(tonight, false)
  const before = running()
  // Asking again for the running match changes nothing, not even openStream, which stays false.
  expect(matchNight.start(tonight, true)).toEqual({ kind: 'started' })
  expect(matchNight.start(other, true)).toEqual({ kind: 'alreadyRunning', eventId: tonight.id })
  expect(running()).toBe(before)
  expect(matchNight.pendingMove).toEqual({ currentEventId: tonight.id, event: other, openStream: true })
  matchNight.keep()
  matchNight.move()
  expect([matchNight.pendingMove, running()]).toEqual([undefined, before])

  matchNight.start(other, true)
  matchNight.move()
  expect(running()).toMatchObject({ eventId: other.id, openStream: true })
  expect(Object.keys(settings.settings.armedAlarms)).toEqual([other.id])
  // Asked, kept, asked, moved. The idle move() and the stop inside the replacing start find no
  // question left and emit nothing.
  expect(questions).toBe(4)
})

it('no longer asks once the question has no point', () => {
  const asked = (act: (evening: ReturnType<typeof eveningOf>) => void) => {
    const evening = eveningOf()
    evening.matchNight.start(tonight, false)
    evening.matchNight.start(other, false)
    act(evening)
    return evening.matchNight.pendingMove?.event.id
  }
  expect(asked((evening) => evening.turnTo(start))).toBe(other.id)
  // A finished match drops out because the switch is no longer offered for it, though its window
  // would stay open another half hour. A cancelled one ends the trial plan at once.
  for (const phase of ['finished', 'cancelled'] as const) {
    const change = (evening: ReturnType<typeof eveningOf>) => {
      evening.change(other, phase)
      evening.turnTo(start)
    }
    expect(asked(change)).toBeUndefined()
  }
  expect(asked(({ matchNight }) => matchNight.stop())).toBeUndefined()
})

it('takes its alarm back when it is turned off, or ends what still rings', () => {
  const followAlarms = { 'team:fb:tm:1': AlarmConditions.make(false, false) }
  const before = eveningOf({ followAlarms })
  before.matchNight.start(tonight, false)
  // It has not rung yet, so its record is removed outright and the follow's alarm is free to ring.
  before.matchNight.stop()
  expect(before.settings.settings.armedAlarms).toEqual({})
  before.turnTo(start)
  expect(before.desk.panel.isShowing).toBe(true)

  const off = eveningOf({ followAlarms })
  off.matchNight.start(tonight, false)
  off.alarms.disarm(tonight.id)
  // The person turned it off first, so stop() leaves the record, which holds back the follow's
  // alarm too.
  off.matchNight.stop()
  off.turnTo(start)
  expect(off.desk.panel.isShowing).toBe(false)

  const after = eveningOf({ followAlarms })
  after.matchNight.start(tonight, false)
  after.turnTo(start)
  after.desk.panel.press.onSnooze()
  // It has rung, so the record stays, without its snooze and marked as dismissed at the current
  // time, still start. That keeps the snooze and the follow's alarm quiet.
  after.matchNight.stop()
  after.turnTo(start + 10 * MINUTE)
  expect([after.desk.panel.isShowing, after.settings.settings.temporaryMutes]).toEqual([false, {}])
  expect(after.settings.settings.armedAlarms[tonight.id]).toMatchObject({ dismissedAt: start })
  expect(after.heard.length).toBe(1)
})

it('ends with a word when the match is postponed', () => {
  const evening = eveningOf()
  evening.matchNight.start(tonight, false)
  evening.turnTo(start - 30 * MINUTE)
  // The window opened at 19:00, so there are mutes to clear as well as an alarm. The notice bears
  // 19:30: the night ends when the change is served, not at 20:00.
  evening.change(tonight, 'postponed')
  evening.turnTo(start)
  expect(evening.heard).toEqual([
    'Sat 24 Oct 19:30 | Match night cancelled | Northgate v Southport is postponed · First League',
  ])
  expect(evening.settings.settings).toMatchObject({ armedAlarms: {}, temporaryMutes: {} })
})

it('wakes the person at the new start of a match whose alarm was dismissed at the old one', () => {
  const evening = eveningOf()
  const { desk, matchNight } = evening
  matchNight.start(tonight, false)
  evening.turnTo(start)
  desk.panel.press.onDismiss()
  evening.change(tonight, 'postponed')
  // These five minutes matter: the old alarm was dismissed at start, before the new night's
  // startedAt, so it no longer counts as armed and a new one is set. At the same instant it would
  // still count.
  evening.turnTo(start + 5 * MINUTE)
  const startTime = start + 120 * MINUTE
  evening.change(tonight, 'scheduled', { startTime })
  matchNight.start({ ...tonight, startTime }, false)
  evening.turnTo(startTime)
  expect(desk.panel.isShowing).toBe(true)
})

it.each([
  ['window', 'https://www.twitch.tv/first_league', 'stream of es:m:1'],
  ['browser', 'https://www.twitch.tv/first_league', 'https://www.twitch.tv/first_league'],
  ['window', 'https://streams.example/first', 'https://streams.example/first'],
] as const)('opens the stream once, in the %s: %s', (alarmOpensStream, url, opened) => {
  const evening = eveningOf({ alarmOpensStream })
  evening.matchNight.start(other, false)
  evening.matchNight.setOpenStream(true)
  evening.change(other, 'live')
  // Live, but with no stream yet: streamOpenedAt stays unset and a later pass tries again. After
  // the one opening, the stamp holds back the next.
  evening.turnTo(start)
  expect(evening.desk.opened).toEqual([])
  evening.change(other, 'live', { streams: [{ url, official: true, main: true }] })
  evening.turnTo(start + 10 * MINUTE)
  expect(evening.desk.opened).toEqual([opened])
})

describe('a stream that opens at kick-off', () => {
  const url = 'https://www.twitch.tv/first_league'
  const streamed = { streams: [{ url, official: true, main: true }] }
  const ringing = () => {
    const evening = eveningOf({ alarmOpensStream: 'browser' })
    evening.serve({ ...other, ...streamed })
    evening.matchNight.start(other, true)
    evening.turnTo(start)
    const { panel, sound, opened } = evening.desk
    const begin = () => {
      evening.change(other, 'live', streamed)
      evening.turnTo(start + MINUTE)
    }
    return { evening, panel, begin, state: () => [panel.isShowing, sound.isLooping, opened.length] }
  }

  it('leaves the alarm to the person', () => {
    const { evening, panel, begin, state } = ringing()
    begin()
    expect(state()).toEqual([true, true, 1])
    panel.press.onSnooze()
    evening.turnTo(start + 6 * MINUTE)
    expect(state()).toEqual([true, true, 1])
    panel.press.onDismiss()
    expect(state()).toEqual([false, false, 1])
  })

  it('is not opened again after “Watch”', () => {
    const { panel, begin, state } = ringing()
    panel.press.onWatch()
    begin()
    expect(state()).toEqual([false, false, 1])
  })
})

it('notes the Shortcut that the tick ran, and writes nothing when nothing changed', () => {
  const evening = eveningOf()
  const { matchNight, settings, snapshot } = evening
  matchNight.start(tonight, false)
  evening.change(tonight, 'live')
  evening.turnTo(start)
  // The plan wants the Shortcut run, but no run is recorded yet, so nothing is stamped.
  expect(settings.settings.matchNight).not.toHaveProperty('shortcutRanAt')
  snapshot.shortcutRuns.add(ShortcutKey.of(tonight.id, 'kickOff'))
  evening.tick()
  const noted = settings.settings
  expect(noted.matchNight?.shortcutRanAt).toBe(start)
  evening.turnTo(start + 30 * MINUTE)
  // While a night runs, sync() assigns a new settings object in each pass, so this holds only if
  // the store keeps its old object for equal values.
  expect(settings.settings).toBe(noted)
})
