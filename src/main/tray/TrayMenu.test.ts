/*
 * Checks the tray menu by its text and by its clicks. A fake desk holds the state, the menu reads
 * it through getters, and the rendered rows are compared as strings. Each test builds a menu with
 * `menuOn`, takes a snapshot with `items()`, then reads it with `read` or clicks in it with
 * `choose`. A change to the desk shows in labels and ticks only after `items()` is called again.
 */
import { expect, it, vi } from 'vitest'
import type { TrayMenuItem } from '../menus/TrayMenuItem'
import { TrayMenu } from './TrayMenu'

function menuOn(platform: string) {
  const desk = {
    settings: { spoilerMode: false, islandEnabled: true, islandScenesOnly: false },
    isPaused: false,
    lines: ['Northgate 1–0 Southport'],
  }
  const actions = {
    openApp: vi.fn(),
    quickView: vi.fn(),
    openSettings: vi.fn(),
    quit: vi.fn(),
    pauseAlerts: vi.fn((length: string) => {
      // The one action that changes the desk, so that a menu built after the choice shows its
      // result. The others only record their calls.
      desk.isPaused = length !== 'off'
    }),
    setScoresHidden: vi.fn(),
    setScoreBarEnabled: vi.fn(),
    toggleScoreBar: vi.fn(),
    setOnlyAnimations: vi.fn(),
  }
  const menu = new TrayMenu({
    platform,
    // Getters rather than values, because the tests replace `desk.settings` and `desk.lines`
    // whole.
    settings: () => desk.settings,
    isPaused: () => desk.isPaused,
    scoreBarToggle: () => ({ label: 'hide', enabled: true }),
    liveLines: () => desk.lines,
    ...actions,
  })
  return { menu, desk, actions }
}

/** The menu as a person reads it. */
function read(items: readonly TrayMenuItem[]): string[] {
  return items.flatMap((item) => {
    if (item.kind === 'separator') return ['---']
    if (item.kind === 'submenu') return [item.label, ...read(item.items).map((line) => `  ${line}`)]
    const { label, checked, enabled, accelerator } = item
    // Parts that are `false` or `undefined` drop out before the join. Only an explicit `enabled:
    // false` is marked.
    return [[checked && '✓', label, accelerator, enabled === false && '(off)'].filter(Boolean).join(' ')]
  })
}

/**
 * Clicks by label at whatever depth. A label that isn't there does nothing, so a test has to check
 * the action as well.
 */
function choose(items: readonly TrayMenuItem[], label: string): void {
  for (const item of items) {
    if (item.kind === 'submenu') choose(item.items, label)
    else if (item.kind === 'item' && item.label === label) item.click?.()
  }
}

const pauses = ['Pause alerts', '  For 1 hour', '  Until tomorrow', '  ✓ Off']
const switches = [
  'Hide scores',
  '✓ Score bar',
  'Hide the score bar Ctrl+Alt+Shift+T',
  'Only for animations',
  'Settings',
]

it('offers the same on both platforms, and the live matches on Linux', () => {
  expect(read(menuOn('win32').menu.items())).toEqual([
    'Open Tallyfin',
    ...pauses,
    ...switches,
    '---',
    'Exit Tallyfin',
  ])
  const { menu, desk } = menuOn('linux')
  const always = ['Open Tallyfin', 'Quick view', ...pauses, ...switches, '---', 'Quit Tallyfin']
  expect(read(menu.items())).toEqual(['Northgate 1–0 Southport (off)', '---', ...always])
  desk.lines = []
  expect(read(menu.items())).toEqual(always)
  desk.settings = { spoilerMode: true, islandEnabled: false, islandScenesOnly: true }
  expect(read(menu.items())).toEqual(
    expect.arrayContaining(['✓ Hide scores', 'Score bar', '✓ Only for animations (off)']),
  )
})

it('ticks the length that was chosen here last', () => {
  const { menu, desk, actions } = menuOn('win32')
  const ticked = () => read(menu.items()).filter((line) => line.startsWith('  ✓'))
  // Paused without a choice in the menu, so the tick falls on the initial 'hour'.
  desk.isPaused = true
  expect(ticked()).toEqual(['  ✓ For 1 hour'])
  choose(menu.items(), 'Until tomorrow')
  expect(ticked()).toEqual(['  ✓ Until tomorrow'])
  choose(menu.items(), 'Off')
  expect(ticked()).toEqual(['  ✓ Off'])
  // Choosing 'Off' left the remembered length alone, so the next pause from elsewhere ticks 'Until
  // tomorrow' again.
  desk.isPaused = true
  expect(ticked()).toEqual(['  ✓ Until tomorrow'])
  expect(actions.pauseAlerts.mock.calls).toEqual([['tomorrow'], ['off']])
})

it('turns a setting from where it stands on Linux, and from where the menu showed it elsewhere', () => {
  for (const [platform, expected] of [
    ['linux', [false, true, false]],
    ['win32', [true, false, true]],
  ] as const) {
    const { menu, desk, actions } = menuOn(platform)
    const items = menu.items()
    // Changed after the menu was built. Windows negates the old false, true, false; Linux negates
    // the new true, false, true.
    desk.settings = { spoilerMode: true, islandEnabled: false, islandScenesOnly: true }
    for (const label of ['Hide scores', 'Score bar', 'Only for animations']) choose(items, label)
    const { setScoresHidden, setScoreBarEnabled, setOnlyAnimations } = actions
    const asked = [setScoresHidden, setScoreBarEnabled, setOnlyAnimations].map((ask) => ask.mock.calls[0]![0])
    expect(asked).toEqual(expected)
  }
})
