/*
 * Plays whole evenings against the alarms: matches are served and armed, the clock is moved on,
 * put to sleep or set wrong, and the panel, the sound, the pending notifications and the stored
 * alarms are checked after it. Evening holds the parts together, with a desk that stands in for
 * the computer. What a test serves takes effect once time moves on or `tick` is called, so the
 * order of serving, moving and looking matters throughout.
 */
import { describe, expect, it } from 'vitest'
import { berlin as at, Evening } from '../../testing/Evening'
import { match, side } from '../../testing/match'
import { FollowedTeam } from '../follows/FollowedTeam'
import { FollowsState } from '../follows/FollowsState'
import type { FeatureUse } from '../metrics/FeatureUse'
import type { Event } from '../model/Event'
import type { Sport } from '../model/Sport'
import { AlarmConditions } from '../settings/AlarmConditions'
import type { AppSettings } from '../settings/AppSettings'
import { MINUTE, SECOND } from '../time/iso'
import { AlarmController } from './AlarmController'

const start = at(24, 20)
/**
 * The home side's name doubles as the match's id, which is why alarms are looked up as 'Aston' and
 * notifications as 'alarm:Aston'. The team id made from it is the one that the followed team below
 * carries, so a follow of Aston covers this match.
 */
const game = (home: string, startTime = start, sport: Sport = 'football') =>
  match(sport, 'scheduled', { id: home, startTime, home: side(`fb:tm:${home}`, home) })

const aston = FollowedTeam.make({
  id: 'fb:tm:Aston',
  name: 'Aston',
  sport: 'football',
  alertKinds: new Set(),
})
/**
 * Keyed by the follow, which is "team:" and the team's id, not by a match.
 */
const followAlarms = { 'team:fb:tm:Aston': AlarmConditions.make(false, false) }

/** An evening on which each of the matches has an alarm at its start. */
function eveningOf(matches: Event[], settings: Partial<AppSettings> = {}, follows = FollowsState.make()) {
  // Without reminders, what is pending or heard comes from the alarms alone. A test's own settings
  // are spread later and win.
  const defaultReminderRule = { enabled: false, leads: [] }
  const evening = new Evening(at(24, 18), follows, { defaultReminderRule, ...settings })
  evening.serve(...matches)
  for (const each of matches) evening.alarms.arm(each, 0)
  return evening
}

describe('the panel', () => {
  // Bexley and Aston come due at 20:01 and 20:02 while the computer sleeps, and ring together on
  // waking at 20:05, the earlier one in the title. Corby joins at 20:06 without changing the
  // sound, though rugby has a drum. By 20:08 the sound has run out while the panel still waits;
  // Derby, due at 20:09, has to start it again, and takes the title and its own horn with it.
  it('lists the alarms that ring together, and lets none ring silent', () => {
    const joining = game('Corby', start + 6 * MINUTE, 'rugby')
    const late = game('Derby', start + 9 * MINUTE, 'handball')
    const evening = eveningOf(
      [game('Bexley', start + MINUTE), game('Aston', start + 2 * MINUTE), joining, late],
      {
        sportSounds: { football: 'whistle', rugby: 'drum', handball: 'horn' },
      },
    )
    const { panel, sound } = evening.desk
    const rings = () => [panel.model?.title, panel.model?.others, sound.name]

    evening.sleepUntil(start + 5 * MINUTE)
    expect(rings()).toEqual(['Bexley v Southport', ['Aston v Southport'], 'whistle'])
    evening.offlineUntil(start + 6 * MINUTE)
    expect(rings()).toEqual(['Bexley v Southport', ['Aston v Southport', 'Corby v Southport'], 'whistle'])
    evening.offlineUntil(start + 8 * MINUTE)
    expect(sound.name).toBeUndefined()
    evening.offlineUntil(start + 9 * MINUTE)
    expect(rings()).toEqual([
      'Derby v Southport',
      ['Bexley v Southport', 'Aston v Southport', 'Corby v Southport'],
      'horn',
    ])
    // All of them come due together now.
    evening.alarms.snooze()
    // Snoozed at 20:09 for five minutes, the four share 20:14 as their time. With no earlier one
    // among them they stand in alphabetical order, so Aston leads now and its whistle plays.
    evening.offlineUntil(start + 14 * MINUTE)
    expect(rings()).toEqual([
      'Aston v Southport',
      ['Bexley v Southport', 'Corby v Southport', 'Derby v Southport'],
      'whistle',
    ])
  })

  // With a lead of 15 the alarm rings at 19:45. Arming it for the start meanwhile closes the
  // panel, so the dismissal that follows finds nothing ringing. Were it booked on the new alarm,
  // 20:00 would stay silent.
  it('takes no answer for an alarm that was armed anew while it rang', () => {
    const evening = eveningOf([game('Aston')])
    const { alarms, desk } = evening
    alarms.arm(game('Aston'), 15)
    evening.turnTo(start - 15 * MINUTE)
    expect(desk.panel.isShowing).toBe(true)
    alarms.arm(game('Aston'), 0)
    expect(desk.panel.isShowing).toBe(false)
    alarms.dismiss()
    evening.turnTo(start)
    expect(desk.panel.isShowing).toBe(true)
  })

  // Finished and cancelled both count as over. Two alarms share the panel here, so that the end of
  // the first match is seen to take away its own line and leave the other ringing.
  it('lets go of an alarm that nobody answered once the match is over', () => {
    const evening = eveningOf([game('Aston'), game('Bexley', start + MINUTE)])
    const { panel } = evening.desk
    evening.turnTo(start + MINUTE)
    evening.serve({ ...game('Aston'), status: { phase: 'finished' } })
    evening.turnTo(start + 120 * MINUTE)
    expect([panel.model?.title, panel.model?.others]).toEqual(['Bexley v Southport', []])
    evening.serve({ ...game('Bexley', start + MINUTE), status: { phase: 'cancelled' } })
    evening.turnTo(start + 130 * MINUTE)
    expect(panel.isShowing).toBe(false)
  })

  // Armed at 19:50 with a lead of 15, the alarm would have been due at 19:45. It neither rings at
  // once nor gets lost, but falls back to the start.
  it('rings at the start when the chosen lead has passed', () => {
    const evening = eveningOf([])
    evening.serve(game('Aston'))
    evening.turnTo(start - 10 * MINUTE)
    evening.alarms.arm(game('Aston'), 15)
    evening.turnTo(start - MINUTE)
    expect(evening.desk.panel.isShowing).toBe(false)
    evening.turnTo(start)
    expect(evening.desk.panel.isShowing).toBe(true)
  })

  // On waking at 20:40 Aston is 40 minutes late and is passed over, while Bexley, due at 20:20, is
  // 20 minutes late and rings. The one passed over is still stamped as fired at the time of
  // waking, so it doesn't come up again.
  it('rings half an hour late when the computer wakes, and no later', () => {
    const evening = eveningOf([game('Aston'), game('Bexley', start + 20 * MINUTE)])
    evening.sleepUntil(start + 40 * MINUTE)
    expect(evening.desk.panel.model).toMatchObject({ title: 'Bexley v Southport', others: [] })
    expect(evening.settings.settings.armedAlarms.Aston?.firedAt).toBe(start + 40 * MINUTE)
  })

  it('rings in time after a clock that ran hours ahead, whatever rang or was missed by it', () => {
    const evening = eveningOf(['Aston', 'Bexley', 'Corby'].map((home) => game(home)))
    const { alarms, clock, desk } = evening
    const { panel, sound } = desk
    // Sets the clock wrong, lets the alarms react to it, gives an answer if there is one, and then
    // sets it right to 19:00, an hour before the start. What is returned is the state after the
    // correction.
    const isWrongFor = (minutes: number, answer = () => {}) => {
      clock.jumpTo(start + minutes * MINUTE)
      evening.tick()
      answer()
      clock.jumpTo(start - 60 * MINUTE)
      evening.tick()
      return [panel.isShowing, alarms.armedEventIds]
    }
    // Three hours ahead, the alarms count as missed; ten minutes ahead, they ring and can be
    // answered. Once the clock is right, both have to be undone, for the start is still to come.
    // Turning an alarm off is different: it doesn't depend on the time, so Bexley stays off.
    expect(isWrongFor(180)).toEqual([false, ['Aston', 'Bexley', 'Corby']])
    expect(isWrongFor(10, () => panel.press.onSnooze())).toEqual([false, ['Aston', 'Bexley', 'Corby']])
    expect(isWrongFor(10, () => alarms.disarm('Bexley'))).toEqual([false, ['Aston', 'Corby']])
    evening.turnTo(start)
    expect([panel.model?.title, panel.model?.others, sound.isLooping]).toEqual([
      'Aston v Southport',
      ['Corby v Southport'],
      true,
    ])
  })

  // By ten hours, match night is over as well.
  it.each([
    [3, 'before'],
    [3, 'after'],
    [10, 'before'],
  ])('rings again after a clock ran %i hours ahead, snoozed %s that', (hours, when) => {
    // No match is served or armed: the alarm comes from match night alone. It rings at 20:00 as it
    // should, and is snoozed either then or under the wrong clock.
    const evening = eveningOf([])
    const { clock, desk, matchNight } = evening
    matchNight.start(game('Aston'), false)
    evening.offlineUntil(start)
    if (when === 'before') desk.panel.press.onSnooze()
    clock.jumpTo(start + hours * 60 * MINUTE)
    evening.tick()
    if (when === 'after') desk.panel.press.onSnooze()
    expect(desk.panel.isShowing).toBe(false)
    // Two minutes after the start by the right clock, the alarm rings straight away. A snooze
    // pressed at 20:00 would have lasted until 20:05, but it isn't waited for, since the wrong
    // clock had run past it.
    clock.jumpTo(start + 2 * MINUTE)
    evening.tick()
    expect(desk.panel.isShowing).toBe(true)
  })

  // The lid is opened after the old start, and nobody knows yet that the match was put off.
  it.each<[string, (evening: Evening) => void, Partial<Event>, boolean]>([
    ['was snoozed', ({ desk }) => desk.panel.press.onSnooze(), {}, true],
    ['rings still', () => {}, {}, true],
    ['rings still, the new start unknown yet', () => {}, { status: { phase: 'postponed' } }, true],
    ['was dismissed', ({ desk }) => desk.panel.press.onDismiss(), {}, false],
    ['was turned off', ({ alarms }) => alarms.disarm('Aston'), {}, false],
  ])('knows whether to ring at the new start of a match whose alarm %s', (_, answer, copy, rings) => {
    // The same alarm in its other form: it comes from following the team, and nothing is stored
    // for the match until it rings or is turned off. Both evenings have to end alike, so the loop
    // takes them through the same steps.
    const byFollow = eveningOf([], { followAlarms }, FollowsState.make({ teams: [aston] }))
    byFollow.serve(game('Aston'))
    byFollow.tick()
    for (const evening of [eveningOf([game('Aston')]), byFollow]) {
      const { panel } = evening.desk
      // Woken 25 minutes late, which is within the half hour in which an alarm still rings.
      evening.sleepUntil(start + 25 * MINUTE)
      expect(panel.isShowing).toBe(true)
      answer(evening)
      const later = game('Aston', start + 45 * MINUTE)
      // The start moves from 20:00 to 20:45, far enough to be a new one, and the panel closes
      // whatever the answer was. A postponed match closes it too, though its start can't be relied
      // on until the next copy is served as scheduled. At 20:45 the alarm rings again if it was
      // snoozed or unanswered; a dismissal or turning it off holds for the new start as well.
      evening.serve({ ...later, ...copy })
      evening.tick()
      expect(panel.isShowing).toBe(false)
      evening.serve(later)
      evening.turnTo(start + 44 * MINUTE)
      expect(panel.isShowing).toBe(false)
      evening.turnTo(start + 45 * MINUTE)
      expect(panel.isShowing).toBe(rings)
    }
  })

  // The match is listed for 20:00 but estimated for 20:40, and the alarm goes by the estimate.
  // When 20:40 is then set as the start, it must not pass for a postponement: the snooze pressed
  // at 20:40 goes on, and 20:44 is still quiet.
  it('rings once for a start that was estimated first and set later', () => {
    const startTime = start + 40 * MINUTE
    const estimate = { startTime, confidence: 'high', basis: 'predecessor', at: start } as const
    const evening = eveningOf([{ ...game('Aston'), estimate }])
    const { panel } = evening.desk
    evening.turnTo(startTime)
    expect(panel.isShowing).toBe(true)
    panel.press.onSnooze()
    evening.serve(game('Aston', startTime))
    evening.turnTo(startTime + 4 * MINUTE)
    expect(panel.isShowing).toBe(false)
  })

  // Twenty minutes are too few to count as a new start, unlike the 45 in the test above, so the
  // ringing isn't broken off.
  it('rings on though its match is put off by some minutes', () => {
    const evening = eveningOf([game('Aston')])
    evening.turnTo(start)
    evening.serve(game('Aston', start + 20 * MINUTE))
    evening.tick()
    expect(evening.desk.panel.isShowing).toBe(true)
  })

  // The notification was left with the desktop for 20:00 and is delivered on waking at 20:02,
  // beside the panel. Exactly one is heard: the panel neither withdraws it nor sends another.
  it('leaves the notification of an alarm that it rings late to the desktop', () => {
    const evening = eveningOf([game('Aston')])
    evening.sleepUntil(start + 2 * MINUTE)
    expect(evening.desk.panel.isShowing).toBe(true)
    expect(evening.heard).toEqual([
      'Sat 24 Oct 20:02 | Alarm: Aston v Southport | Kicks off now · First League',
    ])
  })

  it('snoozes three times, all of its alarms or none', () => {
    const evening = eveningOf([game('Aston'), game('Bexley', start + 15 * MINUTE)])
    const { panel } = evening.desk
    // Aston rings at 20:00, 20:05 and 20:10, and is snoozed each time, which uses up its three.
    for (const minutes of [0, 5, 10]) {
      evening.offlineUntil(start + minutes * MINUTE)
      expect(panel.model).toMatchObject({ snoozeEnabled: true, others: [] })
      // Nobody else awaits what is played by now.
      delete evening.snapshot.baseline.Aston
      panel.press.onSnooze()
      expect(panel.isShowing).toBe(false)
    }
    // Bexley comes due just as Aston returns from its last snooze. Bexley could still be snoozed,
    // but the button answers for the whole panel, so it is disabled, and pressing it anyway must
    // leave the stored alarms as they were.
    evening.offlineUntil(start + 15 * MINUTE)
    const before = evening.settings.settings.armedAlarms
    panel.press.onSnooze()
    expect(panel.model).toMatchObject({ title: 'Aston v Southport', others: ['Bexley v Southport'] })
    expect([panel.model?.snoozeEnabled, evening.settings.settings.armedAlarms]).toEqual([false, before])
    panel.press.onDismiss()
    evening.offlineUntil(at(25, 12))
    expect(panel.isShowing).toBe(false)
  })

  // Three alarms ring at once and are ended one by one, each in its own way. The next in line
  // moves up to the title without a break in the sound, and the score bar is told twice in all:
  // when the ringing begins and when the last alarm is gone, not at the changes between.
  it('ends for the match alone whose alarm is turned off, or whose match night ends', () => {
    const evening = eveningOf([game('Bexley'), game('Corby')])
    const { alarms, desk, matchNight } = evening
    const { panel, sound } = desk
    const flashes: boolean[] = []
    alarms.onFlash = (isRinging) => flashes.push(isRinging)
    const rings = () => [panel.model?.title, panel.model?.others, sound.isLooping]
    const night = game('Aston')
    matchNight.start(night, false)
    evening.offlineUntil(start)
    expect(rings()).toEqual(['Aston v Southport', ['Bexley v Southport', 'Corby v Southport'], true])
    matchNight.stop()
    expect(rings()).toEqual(['Bexley v Southport', ['Corby v Southport'], true])
    alarms.disarm('Corby')
    expect(rings()).toEqual(['Bexley v Southport', [], true])
    alarms.disarm('Bexley')
    expect([...rings(), flashes]).toEqual([undefined, undefined, false, [true, false]])
  })

  it('opens the match where it can be watched', () => {
    const url = 'https://www.twitch.tv/first_league'
    const series = { ...game('Aston', start, 'esports'), streams: [{ url, official: true, main: true }] }
    // Starts a fresh evening for each press, lets the alarm ring at the start, waits on if asked
    // to, and returns what was opened. The panel has to be closed afterwards even where nothing
    // could be opened, as for a match without streams.
    const opensWith = (press: 'onWatch' | 'onOpenInTallyfin', copy: Event, minutesLater = 0) => {
      const evening = eveningOf([copy])
      evening.offlineUntil(start)
      evening.offlineUntil(start + minutesLater * MINUTE)
      evening.desk.panel.press[press]()
      expect(evening.desk.panel.isShowing).toBe(false)
      return evening.desk.opened
    }
    expect(opensWith('onWatch', series)).toEqual([url])
    expect(opensWith('onWatch', game('Aston'))).toEqual([])
    expect(opensWith('onOpenInTallyfin', series)).toEqual(['stream of Aston'])
    expect(opensWith('onOpenInTallyfin', series, 181)).toEqual([])
  })
})

describe('arming', () => {
  // The match is handed to `arm` and never served, so the alarm has to live on that copy. Arming
  // it again with another lead replaces the time, 20:00 by 19:45, and isn't counted as a new use;
  // arming after it was turned off is, which makes two.
  it('reaches a match that no list carries, and counts what is new', () => {
    const evening = eveningOf([])
    const uses: FeatureUse[] = []
    evening.alarms.recordFeature = (use) => uses.push(use)
    const found = game('Aston')
    evening.alarms.arm(found, 0)
    evening.alarms.arm(found, 15)
    expect(evening.alarms.pendingFireDates).toEqual({ Aston: start - 15 * MINUTE })
    expect([evening.alarms.armedEventIds, uses.length]).toEqual([['Aston'], 1])
    evening.alarms.disarm('Aston')
    expect([evening.alarms.armedEventIds, evening.alarms.pendingFireDates]).toEqual([[], {}])
    evening.alarms.arm(found, 0)
    expect(uses).toEqual([{ kind: 'alarmArmed' }, { kind: 'alarmArmed' }])
  })

  // A follow covers the match without storing anything for it. Turning the alarm off therefore has
  // to write a record, dismissed at 18:00, the time of the evening: without it, the follow would
  // cover the match again at the next look.
  it('leaves a follow’s alarm off that the person turned off', () => {
    const evening = eveningOf([], { followAlarms }, FollowsState.make({ teams: [aston] }))
    const { alarms, settings } = evening
    const covered = game('Aston')
    evening.serve(covered)
    evening.tick()
    expect([alarms.hasLiveAlarm(covered), settings.settings.armedAlarms]).toEqual([true, {}])
    alarms.disarm('Aston')
    expect([alarms.hasLiveAlarm(covered), settings.settings.armedAlarms.Aston?.dismissedAt]).toEqual([
      false,
      at(24, 18),
    ])
    evening.turnTo(start + MINUTE)
    expect(evening.desk.panel.isShowing).toBe(false)
  })

  // The follow's alarms are switched off after the ring, so nothing but the stored record tells
  // that this one has fired. It is kept for the hour that follows and dropped once the match is
  // finished, which keeps the settings from filling up.
  it('remembers that a follow’s alarm rang until the match is over', () => {
    const evening = eveningOf([], { followAlarms }, FollowsState.make({ teams: [aston] }))
    const { settings } = evening
    evening.serve(game('Aston'))
    evening.turnTo(start)
    settings.settings = { ...settings.settings, followAlarms: {} }
    evening.turnTo(start + 60 * MINUTE)
    expect(settings.settings.armedAlarms.Aston?.firedAt).toBe(start)
    evening.serve({ ...game('Aston'), status: { phase: 'finished' } })
    evening.tick()
    expect(settings.settings.armedAlarms).toEqual({})
  })

  // A match that hasn't begun has no score to give away, so it may flash even with spoilers
  // hidden. Just the two together, hidden spoilers and a live match, forbid it.
  it('flashes the score bar unless that could show a hidden score', () => {
    const { settings } = eveningOf([]).settings
    const flashes = (spoilerMode: boolean, phase: 'scheduled' | 'live') =>
      AlarmController.flashes(match('football', phase), { ...settings, spoilerMode }, FollowsState.make())
    expect([flashes(true, 'scheduled'), flashes(false, 'live'), flashes(true, 'live')]).toEqual([
      true,
      true,
      false,
    ])
  })
})

// Five alarms ten minutes apart, one more than there are places. `moved` puts a match off against
// its first start and returns by how many seconds its notification has followed.
it('keeps a notification ready for each of the nearest four alarms', async () => {
  const games = ['A', 'B', 'C', 'D', 'E'].map((name, i) => game(name, start + i * 10 * MINUTE))
  const evening = eveningOf(games)
  const { notifier } = evening
  const moved = (index: number, by: number) => {
    evening.serve({ ...games[index]!, startTime: games[index]!.startTime + by })
    evening.tick()
    return (notifier.pending.get(`alarm:${games[index]!.id}`)!.fireDate - games[index]!.startTime) / SECOND
  }
  expect(await notifier.pendingIdentifiers()).toEqual(['alarm:A', 'alarm:B', 'alarm:C', 'alarm:D'])
  // A shift of 60 seconds is still tolerated and leaves the notification where it was, hence 0;
  // 120 is beyond that and schedules it anew.
  expect([moved(1, 60 * SECOND), moved(1, 120 * SECOND)]).toEqual([0, 120])
  // A has rung and frees its place, which E takes. When C is turned off and D postponed after
  // that, no further alarm is left to move up, and the list shrinks.
  evening.offlineUntil(start)
  expect(await notifier.pendingIdentifiers()).toEqual(['alarm:B', 'alarm:C', 'alarm:D', 'alarm:E'])
  evening.alarms.disarm('C')
  expect(await notifier.pendingIdentifiers()).toEqual(['alarm:B', 'alarm:D', 'alarm:E'])
  evening.serve({ ...games[3]!, status: { phase: 'postponed' } })
  evening.tick()
  expect(await notifier.pendingIdentifiers()).toEqual(['alarm:B', 'alarm:E'])
})

it('words that notification for where the person is by now, and with the opponent once known', () => {
  const evening = eveningOf([{ ...game('Aston'), away: undefined }])
  const { alarms, notifier, settings } = evening
  const words = () => {
    evening.tick()
    const { title, body } = notifier.pending.get('alarm:Aston')!.alert
    return `${title} | ${body}`
  }
  // The copy armed here names the opponent already, but the served one doesn't, and that one
  // decides the words: "TBA" stays until the full match is served. A changed time zone has to
  // reach the pending notification as well, although its time is the same: 20:00 in Berlin is
  // 14:00 in New York.
  alarms.arm(game('Aston'), 15)
  expect(words()).toBe('Alarm: Aston v TBA | Kicks off at 20:00 · First League')
  settings.settings = { ...settings.settings, timeZoneId: 'America/New_York' }
  expect(words()).toBe('Alarm: Aston v TBA | Kicks off at 14:00 · First League')
  evening.serve(game('Aston'))
  expect(words()).toBe('Alarm: Aston v Southport | Kicks off at 14:00 · First League')
})

it('holds a plugged-in computer awake before an alarm, and through match night whatever the switch says', () => {
  const evening = eveningOf([game('Aston')], { keepAwakeForAlarms: false })
  const { alarms, desk, settings, clock } = evening
  const changes: number[] = []
  alarms.onHealthChange = () => changes.push(clock.now())
  // Puts what the alarms report beside what the desk really holds, so that the two can't drift
  // apart unnoticed. `toEqual` passes over undefined fields, which is why the later states name
  // just two.
  const state = () => ({ ...alarms.health, awake: desk.keepAwake.isHolding, active: desk.activity.isHolding })
  const health = { next: start, window: start, holding: false, onMains: true }

  // Half an hour before the start, the switch alone keeps the computer from being held awake. The
  // activity is held regardless, as an alarm is pending. Changing the setting takes effect with
  // `syncNow`, without the clock moving.
  evening.offlineUntil(start - 30 * MINUTE)
  expect(state()).toEqual({ ...health, awake: false, active: true })
  settings.settings = { ...settings.settings, keepAwakeForAlarms: true }
  alarms.syncNow()
  expect(state()).toEqual({ ...health, holding: true, awake: true, active: true })
  // On battery the hold is let go although the switch is on.
  desk.power.onMains = false
  evening.offlineUntil(start - 29 * MINUTE)
  expect(state()).toEqual({ ...health, onMains: false, awake: false, active: true })
  desk.power.onMains = true
  settings.settings = { ...settings.settings, keepAwakeForAlarms: false }
  // Match night asks for the time until 21:00. That overrules the switch, which is off again, and
  // extends the window, while the next alarm stays at 20:00.
  alarms.requestKeepAwake(start + 60 * MINUTE)
  expect(state()).toEqual({
    ...health,
    window: start + 60 * MINUTE,
    holding: true,
    awake: true,
    active: true,
  })

  // Takes the request back, so that what follows depends on the alarm alone. Snoozed, it still
  // needs the activity to return at 20:05; once dismissed, nothing is held and no timer is left on
  // the clock.
  alarms.requestKeepAwake(undefined)
  evening.offlineUntil(start)
  desk.panel.press.onSnooze()
  expect(state()).toEqual({ awake: false, active: true })
  evening.offlineUntil(start + 5 * MINUTE)
  desk.panel.press.onDismiss()
  expect([state(), clock.due]).toEqual([{ awake: false, active: false }, []])
  expect(changes.length).toBe(6)
})
