/*
 * Drives ToastNotifier on a fake clock and looks at the notifications that come of it. The desktop
 * helper builds a notifier whose callbacks and log all write into one list, told, so a test can
 * check the order of events across them. The person object plays the clicks and dismissals, and
 * records holds what is on show. A delivered alert appears only after the current run of work, so
 * tests wait for endOfRun before they look.
 */
import { Notification } from 'electron'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { person } from '../../../host/person'
import { records } from '../../../host/records'
import { ComposedAlert } from '../../core/alerts/ComposedAlert'
import { MINUTE } from '../../core/time/iso'
import { type CrestFetch, ToastNotifier } from './ToastNotifier'

/**
 * Months count from zero: this is 17 October 2026, 15:00 UTC.
 */
const start = Date.UTC(2026, 9, 17, 15)

beforeEach(() => {
  vi.useFakeTimers({ now: start })
})

afterEach(() => {
  // The loop runs over a copy, because closing a notification can shorten the list.
  for (const notification of [...records.notifications]) notification.close()
  vi.useRealTimers()
  vi.restoreAllMocks()
})

/**
 * The identifier is also the title, which is how titles() and the person's clicks find an alert.
 * The event's id brings the "Mute match" button with it.
 */
function alert(identifier: string, fields: Partial<ComposedAlert> = {}): ComposedAlert {
  return ComposedAlert.make({
    identifier,
    title: identifier,
    body: 'Body',
    eventId: 'fb:m:1',
    timeSensitive: false,
    ...fields,
  })
}

function desktop(platform: string, crestFetch?: CrestFetch) {
  const told: string[] = []
  const notifier = new ToastNotifier({
    graceSeconds: 300,
    platform,
    icon: 'app.png',
    crestFetch,
    onActivate: (id, action, info) => told.push(`press ${id} ${action} ${JSON.stringify(info)}`),
    playSound: (file) => told.push(`sound ${file}`),
    onShown: (id) => told.push(`shown ${id}`),
    onMiss: (alerts) => told.push(`missed ${alerts.map(({ identifier }) => identifier)}`),
    log: (line) => told.push(line),
  })
  return { notifier, told }
}

/** The run of work is over in which they were delivered. */
const endOfRun = () => vi.advanceTimersByTimeAsync(0)
const titles = () => records.notifications.map(({ title }) => title)

describe('on Linux', () => {
  it('shows an alert with its crest, its buttons and its sound, and hands its clicks on', async () => {
    const { notifier, told } = desktop('linux', async () => 'crest.png')
    notifier.deliver(alert('a', { subtitle: 'Lund', sound: 'horn', timeSensitive: true }))
    await endOfRun()
    const [shown] = records.notifications
    // The subtitle becomes the first line of the body. The notification itself is silent because
    // the alert's own sound is played through playSound; otherwise two would be heard.
    expect(shown).toMatchObject({
      title: 'a',
      body: 'Lund\nBody',
      silent: true,
      icon: 'crest.png',
      urgency: 'critical',
      actions: [
        { type: 'button', text: 'Open' },
        { type: 'button', text: 'Mute match' },
      ],
    })
    expect(told).toEqual(['sound horn.wav', 'shown a'])
    person.clickNotification('a', 'Mute match')
    notifier.deliver(alert('b'))
    await endOfRun()
    person.clickNotification('b')
    expect(told.filter((line) => line.startsWith('press'))).toEqual([
      'press a MUTE {"eventId":"fb:m:1"}',
      'press b undefined {"eventId":"fb:m:1"}',
    ])
    // A click lets go of the notification, so nothing is held after both were clicked.
    expect(notifier.heldCount).toBe(0)
  })

  it('plays the sound of the system, or none, for what has none of its own', async () => {
    const { notifier } = desktop('linux')
    notifier.deliver(alert('plain', { eventId: undefined }))
    notifier.deliver(alert('silent', { silent: true }))
    notifier.deliver(alert('alarm', { category: 'ALARM' }))
    await endOfRun()
    const shown = records.notifications.map(({ silent, urgency, actions }) => [
      silent,
      urgency,
      actions.length,
    ])
    // The alert without an event has no buttons. The alarm is critical though it isn't marked
    // time-sensitive, and has one button instead of two.
    expect(shown).toEqual([
      [false, 'normal', 0],
      [true, 'normal', 2],
      [false, 'critical', 1],
    ])
    expect(records.notifications[0]).toMatchObject({ icon: 'app.png' })
  })

  it('holds a notification until it closes, for a day at most', async () => {
    const { notifier } = desktop('linux')
    for (const identifier of ['a', 'b', 'c']) notifier.deliver(alert(identifier))
    await endOfRun()
    person.dismissNotification('a')
    expect(notifier.heldCount).toBe(2)
    // After a day the notifier lets go of b and c, but they stay on show; stop does the same with
    // d.
    vi.advanceTimersByTime(24 * 60 * MINUTE)
    expect([notifier.heldCount, titles()]).toEqual([0, ['b', 'c']])
    notifier.deliver(alert('d'))
    await endOfRun()
    notifier.stop()
    expect([notifier.heldCount, titles()]).toEqual([0, ['b', 'c', 'd']])
  })
})

describe('an alert', () => {
  it('takes the place of a shown, a scheduled and a waiting one of its name', async () => {
    // Each waiting crest leaves its resolve function here, so the test decides when it arrives. A
    // body of "at once" has no crest to wait for.
    const crests: ((path?: string) => void)[] = []
    const { notifier } = desktop('linux', ({ body }) =>
      body === 'at once' ? undefined : new Promise((resolve) => crests.push(resolve)),
    )
    const settle = async () => {
      for (const crest of crests.splice(0)) crest()
      await endOfRun()
    }
    const bodies = () => records.notifications.map(({ body }) => body)
    notifier.schedule(alert('a', { body: 'scheduled' }), start + MINUTE)
    notifier.deliver(alert('a', { body: 'first' }))
    notifier.deliver(alert('a', { body: 'second' }))
    // Delivering a also takes back the one scheduled under the same name.
    expect(await notifier.pendingIdentifiers()).toEqual([])
    await settle()
    expect(bodies()).toEqual(['second'])

    notifier.deliver(alert('a', { body: 'third' }))
    // This one overtakes the third, which still waits for its crest. When that crest arrives, the
    // third must not replace the newer alert.
    notifier.deliver(alert('a', { body: 'at once' }))
    await settle()
    expect(bodies()).toEqual(['at once'])

    notifier.deliver(alert('b'))
    notifier.deliver(alert('c'))
    // Both b and c still wait for their crests here, so either way of removing has to reach a
    // waiting alert; a is already on show.
    notifier.removePending(['b'])
    notifier.removeDelivered(['a', 'c'])
    await settle()
    expect(bodies()).toEqual([])
  })

  it('is shown once the run of work is over that tells of it, and what is known of it is saved', async () => {
    const told: string[] = []
    const notifier = new ToastNotifier({
      graceSeconds: 300,
      onActivate: () => {},
      beforeShow: () => told.push(`saved, with ${titles().length} shown`),
      onShown: (id) => told.push(`shown ${id}`),
    })
    notifier.deliver(alert('a'))
    told.push('the end of the run')
    await endOfRun()
    // beforeShow runs while nothing is on show yet, so what it saves is there before the person
    // can see or click the alert.
    expect(told).toEqual(['the end of the run', 'saved, with 0 shown', 'shown a'])
  })

  it('can be taken back while it is among the last 200', async () => {
    const { notifier } = desktop('linux')
    // The loop delivers 201 alerts. That puts a0 outside the last 200, so it can't be taken back,
    // while a1 can: 200 remain, with a0 first.
    for (let i = 0; i <= 200; i++) notifier.deliver(alert(`a${i}`))
    await endOfRun()
    notifier.removeDelivered(['a0', 'a1'])
    expect([titles().length, titles()[0]]).toEqual([200, 'a0'])
  })

  it('comes at its time, late by up to five minutes after a sleep', async () => {
    const { notifier, told } = desktop('linux')
    for (const [identifier, minutes] of [
      ['c', 9],
      ['b', 5],
      ['a', 1],
      ['taken back', 8],
    ] as const) {
      notifier.schedule(alert(identifier), start + minutes * MINUTE)
    }
    notifier.removePending(['taken back'])
    expect(await notifier.pendingIdentifiers()).toEqual(['a', 'b', 'c'])
    // Setting the clock fires no timers, just as in a sleep. At minute 7, a is 6 minutes late, or
    // 360 s against the allowed 300, and is dropped; b is 2 minutes late and is shown; c has 2
    // minutes to go.
    vi.setSystemTime(start + 7 * MINUTE)
    notifier.wake()
    expect(told).toEqual(['Dropped a: its time passed 360 s ago', 'missed a', 'shown b'])
    vi.advanceTimersByTime(2 * MINUTE)
    expect(titles()).toEqual(['b', 'c'])
  })

  it('is not shown where the desktop has no notifications, or refuses it', async () => {
    const { notifier, told } = desktop('linux')
    expect(await notifier.notificationState()).toEqual({
      permission: 'allowed',
      alertStyle: 'banner',
      timeSensitive: 'notSupported',
    })
    // Only the first show throws. The failure is logged, and "shown a" is not told.
    vi.spyOn(Notification.prototype, 'show').mockImplementationOnce(() => {
      throw new Error('no bus')
    })
    notifier.deliver(alert('a'))
    await endOfRun()
    vi.spyOn(Notification, 'isSupported').mockReturnValue(false)
    notifier.deliver(alert('b'))
    await endOfRun()
    expect(told).toEqual(['Toast a failed: Error: no bus', 'Toasts are not supported here; b was not shown'])
    expect([await notifier.requestAuthorization(), await notifier.authorizationStatus()]).toEqual([
      false,
      'denied',
    ])
  })
})

describe('on Windows', () => {
  it('gives a document, whose texts come back for a click and for each button', async () => {
    const { notifier, told } = desktop('win32')
    notifier.start()
    // The name is longer than the id given to Windows, which keeps 47 of its characters before a
    // "~". The click must still report all 70, so the name can't be read from that id.
    const name = 'a'.repeat(70)
    notifier.deliver(alert(name, { timeSensitive: true }))
    await endOfRun()
    const [shown] = records.notifications
    expect(shown).toMatchObject({
      id: expect.stringMatching(/^a{47}~/),
      groupId: 'fb:m:1',
      urgency: 'critical',
    })
    // A failure told after the toast was shown is only logged; the click that follows still
    // counts.
    shown!.emit('failed', {}, 'blocked')
    person.clickNotification(name)
    notifier.deliver(alert('b'))
    await endOfRun()
    person.clickNotification('b', 'Mute match')
    expect(told).toEqual([
      `shown ${name}`,
      `Toast ${name} failed: blocked`,
      `A toast was activated: ${name}, a click on the toast itself`,
      `press ${name} undefined {"eventId":"fb:m:1"}`,
      'shown b',
      'A toast was activated: b, MUTE',
      'press b MUTE {"eventId":"fb:m:1"}',
    ])
  })

  it('counts a click once that is told of twice', async () => {
    const { notifier, told } = desktop('win32')
    notifier.start()
    const click = async () => {
      notifier.deliver(alert('a'))
      await endOfRun()
      person.clickNotification('a')
      return told.filter((line) => line.startsWith('press')).length
    }
    // endOfRun moves the clock by 0 ms, so both clicks fall in the same instant and count as one,
    // although the alert was delivered anew. A second later the same click counts again.
    expect([await click(), await click()]).toEqual([1, 1])
    vi.advanceTimersByTime(1000)
    expect(await click()).toBe(2)
  })

  it('hears of the click that started the program, and of none that is not its own', async () => {
    const { notifier, told } = desktop('win32')
    // This text has no info part, so the click arrives with an empty userInfo.
    person.clickOldNotification('id=a&action=WATCH')
    notifier.start()
    // Without an id, parseToastArguments gives nothing, so the click is logged and not handed on.
    // The second start doesn't report the first click again.
    person.clickOldNotification('someone=else')
    notifier.start()
    notifier.deliver(alert('b'))
    await endOfRun()
    expect(told).toEqual([
      'A toast was activated: a, WATCH',
      'press a WATCH {}',
      'Ignored a toast activation Tallyfin did not write (click)',
      'shown b',
    ])
  })
})

it('bears with a click that can not be handled', async () => {
  const log: string[] = []
  const notifier = new ToastNotifier({
    graceSeconds: 300,
    platform: 'linux',
    // The error must end in the log and not reach the code that reported the click.
    onActivate: () => {
      throw new Error('too early')
    },
    log: (line) => log.push(line),
  })
  notifier.deliver(alert('a'))
  await endOfRun()
  person.clickNotification('a')
  expect(log.at(-1)).toBe('Handling the toast a failed: Error: too early')
})
