/*
 * Checks which display server Tallyfin is to run under, by calling the rules with made-up command
 * lines and environments, so no program is started. Two constants for the switches and one session
 * are shared by the cases, which change one fact at a time. Only the last test touches the disk,
 * through display.json in a folder of its own.
 */
import { writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, it, test } from 'vitest'
import { temporaryFolder } from '../../testing/temporaryFolder'
import {
  displaySwitchRelaunch,
  nativeWayland,
  readDisplayChoice,
  relaunchDecision,
  writeDisplayChoice,
} from './display'

const x11 = '--ozone-platform=x11'
const wayland = '--ozone-platform=wayland'
/**
 * Holds both variables that a relaunch under X11 needs. Rows drop one or add another to reach a
 * different answer.
 */
const session = { XDG_SESSION_TYPE: 'wayland', DISPLAY: ':0' }

// An expected string is the reason to stay; an expected list is the new command line, without the
// executable.
test.each([
  ['a Wayland session', [], session, false, [x11]],
  ['arguments kept in order', ['--hidden', 'a'], session, false, [x11, '--hidden', 'a']],
  ['a switch behind "--"', ['--', wayland], session, false, [x11, '--', wayland]],
  ['no X11 display', [], { XDG_SESSION_TYPE: 'wayland' }, false, 'no X11 display to use'],
  ['an X11 session', [], { DISPLAY: ':0' }, false, 'not a Wayland session'],
  ['a display server named', [x11], session, false, 'the command line names a display server'],
  ['the variable', [], { ...session, TALLYFIN_WAYLAND: '1' }, false, 'TALLYFIN_WAYLAND is set'],
  ['another value of it', [], { ...session, TALLYFIN_WAYLAND: 'yes' }, false, [x11]],
  ['--exit', ['--exit'], session, false, 'this process only hands its line to a running Tallyfin'],
  ['the choice', [], session, true, 'run as a Wayland app is on'],
  ['the choice, from the menu entry', ['a', x11, 'b'], session, true, ['a', wayland, 'b']],
] as const)('%s', (_name, args, environment, choice, expected) => {
  // The executable stands first because relaunchDecision cuts off the first argument. The
  // AppImage's path then wins over it as execPath.
  const facts = { platform: 'linux', args: ['/tallyfin', ...args], environment, choice: { wayland: choice } }
  expect(relaunchDecision(facts, '/tallyfin', '/T.AppImage')).toEqual(
    typeof expected === 'string'
      ? { kind: 'stay', reason: expected }
      : { kind: 'relaunch', execPath: '/T.AppImage', args: expected },
  )
})

it('tells a Wayland client by its switch, else by the session', () => {
  const facts = (...args: string[]) => ({ platform: 'linux', args: ['/t', ...args], environment: session })
  expect(nativeWayland(facts())).toBe(true)
  expect(nativeWayland(facts(x11))).toBe(false)
  expect(nativeWayland({ ...facts(), platform: 'win32' })).toBe(false)
})

it('starts again after a change of the choice without what was asked for once', () => {
  // The display switch, `--hidden`, the route and the link go, the link although it stands in
  // quotes. With no AppImage, execPath stays '/t'.
  const args = ['/t', x11, '/app', '--hidden', '--route=flyout', '"tallyfin://browse"', '--user-data-dir=/d']
  expect(displaySwitchRelaunch(args, '/t', undefined)).toEqual({
    execPath: '/t',
    args: ['/app', '--user-data-dir=/d'],
  })
})

it('reads back the choice, and none from anything else', () => {
  const folder = temporaryFolder()
  expect(readDisplayChoice(folder)).toEqual({ wayland: false })
  writeDisplayChoice(folder, { wayland: true })
  expect(readDisplayChoice(folder)).toEqual({ wayland: true })
  // The text "true" isn't the boolean, null parses but has no field, and a lone brace makes the
  // parser throw. All three end as false.
  for (const text of ['{"wayland":"true"}', 'null', '{']) {
    writeFileSync(join(folder, 'display.json'), text)
    expect(readDisplayChoice(folder)).toEqual({ wayland: false })
  }
})
