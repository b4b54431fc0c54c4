/*
 * Runs ScoreBarShortcut against small hand-made registries and checks what it holds, reports and
 * logs over a row of apply calls. The first test lets the registry refuse the keys, grant them and
 * refuse them again; the second feeds what shortcutReach answers for several desktops into the
 * class.
 */
import { expect, test } from 'vitest'
import { ScoreBarShortcut, shortcutReach } from './scoreBarShortcut'

test('the shortcut holds its keys while it is on, and tells of taken ones once', () => {
  const logged: string[] = []
  let isTaken = true
  let held: string | undefined
  let changes = 0
  const shortcut = new ScoreBarShortcut({
    registry: {
      register(accelerator) {
        if (isTaken) return false
        held = accelerator
        return true
      },
      unregister() {
        held = undefined
        // The shortcut counts as released before the registry is asked, so this error is logged
        // once and the second apply(false) doesn't ask again.
        throw new Error('gone')
      },
    },
    run: () => {},
    onChange: () => {
      changes += 1
    },
    log: (line) => logged.push(line),
  })
  const refused = "The score bar's shortcut Ctrl+Alt+Shift+T is held by another app, so it does not work."
  shortcut.apply(true)
  shortcut.apply(true)
  expect([logged.splice(0), shortcut.working, changes]).toEqual([[refused], false, 0])
  isTaken = false
  shortcut.apply(true)
  expect([held, shortcut.working, changes]).toEqual(['Control+Alt+Shift+T', true, 1])
  shortcut.apply(false)
  shortcut.apply(false)
  expect([held, changes, logged.splice(0)]).toEqual([
    undefined,
    2,
    ["Unregistering the score bar's shortcut failed: Error: gone"],
  ])
  // Switching off has cleared the mark that a refusal was told, so the same line is logged anew.
  isTaken = true
  shortcut.apply(true)
  expect(logged).toEqual([refused])
})

test.each([
  ['an X11 session of GNOME', { waylandSession: false }, 'ubuntu:GNOME', true, true],
  ['GNOME on Wayland', { waylandSession: true }, 'ubuntu:GNOME', true, false],
  ['KDE on Wayland', { waylandSession: true }, 'KDE', true, true],
  ['a Wayland app', { waylandSession: true, nativeWayland: true }, 'KDE', false, false],
  ['Windows', undefined, undefined, true, true],
] as const)('%s', (_name, display, desktops, isHeld, works) => {
  let held = 0
  // A second registration would raise the count to 2 and fail the check for 1. With a reach of
  // 'none' nothing is registered or released, so it stays 0.
  const registry = { register: () => ++held === 1, unregister: () => held-- }
  const reach = shortcutReach(display && { nativeWayland: false, waylandChoice: false, ...display }, desktops)
  const shortcut = new ScoreBarShortcut({ registry, run: () => {}, reach })
  shortcut.apply(true)
  shortcut.apply(true)
  expect([held === 1, shortcut.working]).toEqual([isHeld, works])
  shortcut.dispose()
  expect(held).toBe(0)
})
