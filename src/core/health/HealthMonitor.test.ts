import { expect, it } from 'vitest'
import { HandClock, settled } from '../../testing/HandClock'
import { kickOff } from '../../testing/match'
import { temporaryFolder } from '../../testing/temporaryFolder'
import type { LaunchOutcome } from '../app/LaunchAtLogin'
import type { NotificationState } from '../desktop/NotificationState'
import { AppSettings } from '../settings/AppSettings'
import { SettingsStore } from '../settings/SettingsStore'
import { SnapshotState } from '../snapshot/SnapshotState'
import { SnapshotStore } from '../snapshot/SnapshotStore'
import { JSONFileStore } from '../store/JSONFileStore'
import { DAY } from '../time/iso'
import { HealthMonitor } from './HealthMonitor'

/**
 * A state that raises no notification issue: banners are on, and "notSupported" isn't the
 * "disabled" that the check looks for.
 */
const allowed: NotificationState = {
  permission: 'allowed',
  alertStyle: 'banner',
  timeSensitive: 'notSupported',
}

function computer() {
  const directory = temporaryFolder()
  const clock = new HandClock(kickOff)
  const settings = new SettingsStore(
    new JSONFileStore({ directory, fileName: 'settings.json', codec: AppSettings }),
    kickOff,
  )
  const snapshot = new SnapshotStore(
    new JSONFileStore({ directory, fileName: 'snapshot.json', codec: SnapshotState }),
    kickOff,
  )
  // The monitor holds this same object, so setting lastError on it later acts as a failed sync.
  const state: { lastError?: string; isOffline: boolean } = { isOffline: false }
  const asked: string[] = []
  const log: string[] = []
  // The readers look these members up at each call, so a test can replace one after the monitor
  // has been built.
  const system = {
    notifications: async () => allowed,
    zone: () => 'Europe/Berlin',
    login: 'enabled' as 'enabled' | 'notRegistered',
    outcome: { kind: 'applied' } as LaunchOutcome,
  }
  // Makes an action that only records its name, so the tests can compare which ones ran and in
  // which order.
  const note = (name: string) => () => {
    asked.push(name)
  }
  const monitor = new HealthMonitor({
    readers: {
      notifications: () => system.notifications(),
      login: () => system.login,
      calendarAccess: async () => 'denied',
      deviceZone: () => system.zone(),
    },
    actions: {
      requestNotifications: async () => note('permission')(),
      openNotificationSettings: note('notification settings'),
      registerLogin: () => system.outcome,
      openLoginItems: note('login items'),
      requestCalendar: async () => note('calendar')(),
      openCalendarPrivacy: note('calendar privacy'),
      retrySync: note('sync'),
    },
    settings,
    state,
    snapshot,
    // This keeps the "denied" calendar access above from raising an issue in each test.
    calendarWanted: () => false,
    sleeper: clock.sleeper,
    now: clock.now,
    platform: 'windows',
    log: (line) => log.push(line),
  })
  let changes = 0
  monitor.onChange(() => changes++)
  const kinds = () => monitor.issues.map(({ kind }) => kind)
  // The count goes out as a function, since a plain number would stay at the 0 it has here.
  return { clock, settings, snapshot, state, system, asked, log, monitor, kinds, changes: () => changes }
}

it('reads the system every 15 minutes, and follows each sync in between', async () => {
  const { clock, state, monitor, kinds, changes } = computer()
  monitor.reevaluate()
  // Before the first reading there is nothing to evaluate, so this neither finds an issue nor
  // emits.
  expect([kinds(), changes()]).toEqual([[], 0])
  monitor.start()
  // The second start must have no effect. A second loop would add its own events to the count
  // below.
  monitor.start()
  await clock.run(1800)
  // Checks run at 0, 900 and 1800 seconds. Each completed check emits, even though the list stays
  // the same after the first, which makes three.
  expect([kinds(), changes(), monitor.lastChecked]).toEqual([['sleepNote'], 3, clock.now()])

  const lastChecked = clock.now()
  clock.advance(60)
  monitor.reevaluate()
  // An equal list emits nothing. This look still moves the last good moment to now, from which the
  // wait of the coming error counts.
  expect(changes()).toBe(3)
  state.lastError = 'Server error 500'
  monitor.reevaluate()
  // Half an hour ago there was nobody to ask about.
  expect(changes()).toBe(3)
  // Now exactly 1800 seconds have passed since the last good look, which is just enough. The issue
  // appears without a reading of the system, so lastChecked stays where it was.
  clock.advance(1800)
  monitor.reevaluate()
  expect([kinds(), changes(), monitor.lastChecked]).toEqual([
    ['serverUnreachable', 'sleepNote'],
    4,
    lastChecked,
  ])
})

it('goes on checking after a check that failed, and says so', async () => {
  const { clock, system, monitor, kinds, log } = computer()
  // The zone is read during the evaluation, after the other answers have arrived, so this shows
  // that a failure there is caught as well.
  system.zone = () => {
    throw new Error('no zone')
  }
  monitor.start()
  await clock.run(60)
  expect([kinds(), monitor.lastChecked]).toEqual([[], undefined])
  expect(log).toEqual(['Checking the reminders failed: Error: no zone'])
  // The loop has outlived the failure, and its next round finds the zone readable again.
  system.zone = () => 'Europe/Berlin'
  await clock.run(900)
  expect(kinds()).toEqual(['sleepNote'])
})

it('drops the answer of a check that a newer one has overtaken', async () => {
  const { system, monitor, kinds } = computer()
  // The promise below puts its own resolve function here, which lets the test choose when the
  // first check gets its answer.
  let answerLate = (_: NotificationState) => {}
  system.notifications = () => new Promise((resolve) => (answerLate = resolve))
  const first = monitor.recheck()
  // The first check has already asked by now, because an async function runs up to its first await
  // at once. Only the second check gets this quick answer.
  system.notifications = async () => allowed
  await monitor.recheck()
  answerLate({ ...allowed, permission: 'denied' })
  await first
  // Had the late answer counted, notificationsDenied would stand in this list.
  expect(kinds()).toEqual(['sleepNote'])
})

it('runs what the person presses, and remembers what they dismiss', async () => {
  const { settings, snapshot, asked, monitor, kinds } = computer()
  settings.settings = { ...settings.settings, timeZoneId: 'America/New_York' }
  snapshot.update((state) => {
    // The gap spans nine days and ended one day ago, recent enough to be told.
    state.planningGap = { from: kickOff - 10 * DAY, to: kickOff - DAY }
  })
  await monitor.recheck()
  expect(kinds()).toEqual(['zoneMismatch', 'missedWindow', 'sleepNote'])
  // Each fix ends with a new check, so the list can be compared right after the await.
  await monitor.fix('dismissSleepNote')
  await monitor.fix('dismissMissedWindow')
  expect(kinds()).toEqual(['zoneMismatch'])
  await monitor.fix('keepZone')
  expect(kinds()).toEqual([])
  expect(snapshot.state.healthDismissals).toEqual({
    sleepNoteSeen: true,
    missedWindowEnd: kickOff - DAY,
    keptZones: 'America/New_York|Europe/Berlin',
  })
  await monitor.fix('useDeviceZone')
  expect(settings.settings.timeZoneId).toBeUndefined()

  const others = ['askNotifications', 'openNotificationSettings', 'openLoginItems', 'askCalendar'] as const
  // These fixes do nothing but call their action, so the recorded names must come in the same
  // order. The start at login has a test of its own.
  for (const fix of [...others, 'openCalendarPrivacy', 'retryNow'] as const) await monitor.fix(fix)
  const opened = [
    'permission',
    'notification settings',
    'login items',
    'calendar',
    'calendar privacy',
    'sync',
  ]
  expect(asked).toEqual(opened)
})

it('says what came of the start at sign-in', async () => {
  const { settings, system, monitor } = computer()
  settings.settings = { ...settings.settings, launchAtLogin: false }
  const press = async (outcome: LaunchOutcome) => {
    system.outcome = outcome
    await monitor.fix('registerLogin')
    return [settings.settings.launchAtLogin, monitor.fixMessage]
  }
  // A failure leaves the setting off. A pending approval turns it on and keeps the message, and
  // the last press clears that message because each fix starts without one.
  expect(await press({ kind: 'failed', message: 'Not here.' })).toEqual([false, 'Not here.'])
  expect(await press({ kind: 'needsApproval', message: 'Approve it.' })).toEqual([true, 'Approve it.'])
  expect(await press({ kind: 'applied' })).toEqual([true, undefined])
  await settled()
})
