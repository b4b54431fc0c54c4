import { Notification, screen } from 'electron'
import { afterEach, expect, it, test, vi } from 'vitest'
import { TestProgram } from '../../testing/TestProgram'
import { temporaryFolder } from '../../testing/temporaryFolder'
import { testSeams } from '../../testing/testSeams'
import { barTipsOn, barToastOnAppear } from '../bar/scoreBarNotices'
import type { LaunchTarget } from '../launch/LaunchTarget'
import { DesktopSystemMonitors } from '../system/monitors/DesktopSystemMonitors'
import { encodeToastArguments } from '../toast/ToastActivation'
import { ToastNotifier } from '../toast/ToastNotifier'
import { WindowStateStore } from '../windows/WindowStateStore'
import { followBarSettings } from './followBarSettings'
import { followSystem } from './followSystem'
import { heldBack } from './heldBack'
import { monitorsOf } from './monitorsOf'
import { openTarget } from './openTarget'
import { takeDown } from './quitPath'
import { scoreBarAppeared } from './scoreBarAppeared'
import { TrayUpkeep } from './TrayUpkeep'
import { trayMenuOf } from './trayMenuOf'

// Fake timers and spies on Electron's shared objects would otherwise reach into the next test.
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

it('handles the clicks that started the program once it stands, in their order', () => {
  const told: string[] = []
  const log = (line: string) => void told.push(line)
  // The handler throws for one id, to show that a failing click is logged and doesn't keep back
  // those after it.
  const clicks = heldBack((id: string) => {
    if (id === 'lost') throw new Error('no such match')
    told.push(`opened ${id}`)
  }, log)
  let click: (id: string) => void = () => {}
  // Three clicks arrive while the handler is still being registered, as for a program started by a
  // click. `click` is kept so that the test can send another one later.
  vi.spyOn(Notification, 'handleActivation').mockImplementation((handle) => {
    click = (id) =>
      handle({ type: 'click', arguments: encodeToastArguments({ notificationId: id, userInfo: {} }) })
    for (const id of ['goal', 'lost', 'final']) click(id)
  })
  new ToastNotifier({ graceSeconds: 300, platform: 'win32', onActivate: clicks.call }).start()
  // Starting the notifier has already passed on three clicks, yet none may be handled before
  // `letGo`.
  expect(told).toEqual([])
  clicks.letGo()
  // After `letGo` a click goes straight through, so "next" comes last.
  click('next')
  expect(told).toEqual([
    'opened goal',
    'What came before the start had ended failed: Error: no such match',
    'opened final',
    'opened next',
  ])
})

it('ends everything in order, whatever fails to', () => {
  const told: string[] = []
  const end = (name: string) => () => void told.push(name)
  // It stands first in its stage, so the line "timers" proves that the rest of the stage still
  // runs after an error, and "files" that the next stage does too.
  const fail = () => {
    throw new Error('stuck')
  }
  takeDown(
    [
      ['the core has stopped', [fail, end('timers')]],
      ['the files are written', [end('files')]],
    ],
    (line) => told.push(line),
  )
  expect(told).toEqual([
    'Quitting: something failed to end: Error: stuck',
    'timers',
    'Quitting: the core has stopped',
    'files',
    'Quitting: the files are written',
  ])
})

it('brings the tray up to date once for a burst of changes', () => {
  vi.useFakeTimers()
  const { environment } = new TestProgram(testSeams())
  const tray = { setLive: vi.fn(), setTooltip: vi.fn(), refreshMenu: vi.fn() }
  const upkeep = new TrayUpkeep({ environment, tray, taskbar: { setLive: vi.fn() }, window: () => undefined })
  const pass = (ms: number) => {
    vi.advanceTimersByTime(ms)
    return tray.refreshMenu.mock.calls.length
  }
  // The fake clock stands still during the loop, so all 50 changes fall into the same moment.
  for (let change = 0; change < 50; change++) environment.changed()
  // The counts add up over the passes and are taken from left to right: none after 99 ms, one at
  // 100 ms, and still one after another second.
  expect([pass(99), pass(1), pass(1000)]).toEqual([0, 1, 1])
  environment.changed()
  // A change is waiting when `stop` comes. Neither it nor the later `refresh` may touch the menu,
  // so the count stays at 1.
  upkeep.stop()
  upkeep.refresh()
  expect(pass(1000)).toBe(1)
})

it('tells the core last that the computer woke or moved', () => {
  const told: string[] = []
  const tell = (line: string) => () => void told.push(line)
  const monitors = new DesktopSystemMonitors()
  const core = monitorsOf({
    monitors,
    notifier: { wake: tell('notifier') },
    system: { refresh: tell('readings') },
  })
  // Nobody listens yet.
  monitors.onDidWake?.()
  // The core sets its handlers only after `monitorsOf` has returned. The wake before this line
  // reached the notifier and the readings alone, which is why the expected list begins with that
  // pair on its own.
  core.onDidWake = tell('core woke')
  core.onTimeZoneChange = tell('core moved')
  monitors.onDidWake?.()
  // Another time zone refreshes the readings before the core hears of it, but doesn't wake the
  // notifier.
  monitors.onTimeZoneChange?.()
  expect(told).toEqual([
    'notifier',
    'readings',
    'notifier',
    'readings',
    'core woke',
    'readings',
    'core moved',
  ])
})

it('tells the core of another time zone, of reduced motion and of displays', () => {
  const told: string[] = []
  let info = { timeZone: 'Europe/Paris', reducedMotion: false, theme: 'dark' }
  let listen: (next: typeof info) => void = () => {}
  // Each call keeps the earlier fields and hands on a new object, so that old and new values can
  // be compared.
  const change = (fields: Partial<typeof info>) => {
    info = { ...info, ...fields }
    listen(info)
  }
  const stop = followSystem({
    system: {
      info,
      // Keeps the one listener, and gives back a function whose line "forgotten" shows that `stop`
      // has ended the listening.
      onChange(listener: typeof listen) {
        listen = listener
        return () => told.push('forgotten')
      },
    } as never,
    environment: {
      systemTimeZoneChanged: () => told.push('zone'),
      systemLookChanged: () => told.push('look'),
    },
    tellWindows: ({ theme }) => told.push(`windows: ${theme}`),
  })
  // Windows hear of each of the three changes. The theme goes to them alone, the time zone also to
  // the core as "zone", and reduced motion as "look".
  change({ theme: 'light' })
  change({ timeZone: 'Asia/Tokyo' })
  change({ reducedMotion: true })
  // A new display counts as a change of look, which gives the second "look" in a row. The removal
  // after `stop` must add nothing.
  screen.emit('display-added')
  stop()
  screen.emit('display-removed')
  expect(told).toEqual([
    'windows: light',
    'windows: light',
    'zone',
    'windows: light',
    'look',
    'look',
    'forgotten',
  ])
})

it('keeps the score bar and its shortcut as the person sets them', () => {
  const { settingsStore: settings } = new TestProgram(testSeams()).environment
  const bar: Record<string, unknown> = {}
  // Makes a setter that keeps the last value under the given name, so `bar` shows the state that
  // was reached and not the number of calls.
  const keep = (name: string) => (value: unknown) => {
    bar[name] = value
  }
  followBarSettings({
    settings,
    scoreBar: { setKeepOnTop: keep('onTop'), showOn: keep('display') },
    shortcut: { apply: keep('shortcut') } as never,
    platform: 'win32',
  })
  // `toEqual` passes over keys that hold undefined, so this allows `showOn` to have been called
  // with no display.
  expect(bar).toEqual({ onTop: true, shortcut: true })
  const display = { kind: 'display', id: '2', name: 'Second' } as const
  const off = { islandOverFullScreen: false, islandShortcut: false }
  // The settings are replaced as a whole object; the follower has to take up all three changes
  // from this one assignment.
  settings.settings = { ...settings.settings, ...off, islandDisplay: display }
  expect(bar).toEqual({ onTop: false, shortcut: false, display })
})

it('turns "Only for animations" on and off from the tray', () => {
  const { environment } = new TestProgram(testSeams())
  const menu = trayMenuOf({ environment, appWindow: {} as never, flyout: {} as never })
  const choose = () => {
    // The items are asked for at each choice, and the item is found by its label, so another
    // wording would leave the setting untouched.
    for (const item of menu.items()) {
      if (item.kind === 'item' && item.label === 'Only for animations') item.click?.()
    }
    return environment.settingsStore.settings.islandScenesOnly
  }
  // The first click turns the setting on and the second turns it off, which works only if the item
  // goes by the present setting.
  expect([choose(), choose()]).toEqual([true, false])
})

// For a link, the log may hold only its beginning, while the handler gets the whole of it. The
// window is shown before the link is handled.
test.each<[LaunchTarget, string[]]>([
  [{ kind: 'route', route: 'browse' }, ['show {"how":"show","route":{"kind":"browse"}}']],
  [
    { kind: 'link', url: 'tallyfin://event/fb:m:1' },
    ['Opening a link: tallyfin://event…', 'show', 'handle "tallyfin://event/fb:m:1"'],
  ],
])('a command line opens %j', (target, expected) => {
  const told: string[] = []
  const tell = (name: string) => (value?: unknown) =>
    void told.push(value === undefined ? name : `${name} ${JSON.stringify(value)}`)
  // Answers any property with a recorder of that name, so one object can stand for the window, the
  // flyout and the environment. A method called without an argument leaves its bare name.
  const parts = new Proxy({}, { get: (_, name: string) => tell(name) }) as never
  openTarget(target, { appWindow: parts, flyout: parts, environment: parts, log: (line) => told.push(line) })
  expect(told).toEqual(expected)
})

it('tells of the score bar once, and those who knew it what has changed', () => {
  const { environment, seams } = new TestProgram(testSeams())
  const state = new WindowStateStore(temporaryFolder(), console.log)
  // `splice(0)` empties the notifier's list, so each call gives only the toasts that came since
  // the one before.
  const told = (tipsOn = true) => {
    scoreBarAppeared({ environment, state, tipsOn })
    return seams.notifier.delivered.splice(0).map(({ body }) => body)
  }
  // With tips off, nothing is delivered and nothing is marked as shown, so the tip can still come
  // below.
  expect(told(false)).toEqual([])
  // This setting goes before the mode when the tip is chosen.
  environment.settingsStore.settings = { ...environment.settingsStore.settings, islandScenesOnly: true }
  expect(told()).toEqual(['It shows only while a goal animation plays.'])
  // Delivering the tip marks the note as shown too: whoever has just met the bar isn't told
  // afterwards what changed about it.
  expect([told(), state.barMomentsNoteShown]).toEqual([[], true])

  // Someone who has seen the tip but not the note gets the note in the mode "moments", and nothing
  // in "always".
  const updated = { tipsOn: true, tipShown: true, noteShown: false }
  expect(barToastOnAppear({ ...updated, mode: 'moments' })).toBe('note')
  expect(barToastOnAppear({ ...updated, mode: 'always' })).toBeUndefined()
})

// Test hooks or motion set to "off" silence the tips of a development run, and the intro variable
// brings them back in spite of the hooks.
test.each([
  [{}, true],
  [{ TALLYFIN_TEST_HOOKS: '1' }, false],
  [{ TALLYFIN_TEST_MOTION: 'off' }, false],
  [{ TALLYFIN_TEST_HOOKS: '1', TALLYFIN_BAR_INTRO: '1' }, true],
])('a development run in %j tells of the score bar: %s', (environment, isOn) => {
  expect(barTipsOn(environment, false)).toBe(isOn)
  // A packaged run tells of the bar whatever these variables say.
  expect(barTipsOn(environment, true)).toBe(true)
})
