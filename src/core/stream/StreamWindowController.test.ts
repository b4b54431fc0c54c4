/*
 * Drives the controller with a clock moved by hand and a shell that logs its calls, so that the
 * order of calls can be checked as well as the state. The shell and the match listener write to
 * one log, and reading it empties it, so each check sees just what happened since the last
 * reading.
 */
import { expect, it } from 'vitest'
import { HandClock } from '../../testing/HandClock'
import { kickOff } from '../../testing/match'
import { AppSettings } from '../settings/AppSettings'
import { StreamWindowSize } from '../settings/StreamWindowSize'
import { MINUTE } from '../time/iso'
import type { StreamTarget } from './StreamTarget'
import { StreamWindowController } from './StreamWindowController'

const base = 'https://api.example'
const page = (channel: string) => `${base}/embed?platform=twitch&channel=${channel}`
const twitch = (channel: string): StreamTarget => ({
  kind: { kind: 'twitch', channel },
  label: 'Twitch',
  eligible: true,
})

/** The controller with a window that writes down what it is told. */
function makeWindow() {
  const clock = new HandClock(kickOff)
  const store = { settings: AppSettings.make() }
  const told: string[] = []
  const tell =
    (name: string) =>
    (...values: unknown[]) =>
      told.push([name, ...values].join(' '))
  const shell = {
    isVisible: false,
    // Visibility has to follow the calls, since `open` and `close` choose their path by it.
    show: (label: string, url: string) => {
      shell.isVisible = true
      told.push(`show ${label} ${url}`)
    },
    // Reports back to the controller, as the shell's contract asks: `close` relies on this to
    // clear the state while the window is visible.
    closeWindow: () => {
      shell.isVisible = false
      controller.windowWillClose()
    },
    bringToFront: tell('front'),
    load: tell('load'),
    setPinned: tell('pin'),
    setSize: tell('size'),
    tearDown: tell('tear down'),
  }
  const controller = new StreamWindowController(store, base, shell, clock.schedule)
  controller.onMatchChange = () => told.push(`now ${controller.openEventId ?? 'closed'}`)
  const heard = () => told.splice(0)
  return { controller, clock, shell, store, heard }
}

it('plays one match at a time', () => {
  const { controller, heard } = makeWindow()
  controller.open('a', twitch('one'))
  expect(heard()).toEqual(['tear down', `show Twitch ${page('one')}`, 'now a'])
  // The second `true` changes nothing and loads nothing, so four calls give three loads.
  for (const muted of [true, true, false, true]) controller.setMuted(muted)
  const silent = `load ${page('one')}&muted=1`
  expect(heard()).toEqual([silent, `load ${page('one')}`, silent])
  const before = controller.state
  // The same match and target in a visible window just come to the front, and the mute stays on.
  controller.open('a', twitch('one'))
  expect([heard(), controller.state]).toEqual([['front'], before])
  // Another stream of the same match gets a new player, but no match change is reported.
  controller.open('a', twitch('two'))
  expect(heard()).toEqual(['tear down', `show Twitch ${page('two')}`])
  controller.open('b', twitch('two'))
  expect(heard()).toEqual(['tear down', `show Twitch ${page('two')}`, 'now b'])
  expect(controller.state.muted).toBe(false)
})

it('closes ten minutes after the match was first seen to be over', () => {
  const { controller, clock, heard } = makeWindow()
  // Nothing is open yet, so this must not start a countdown.
  controller.matchEnded(kickOff)
  controller.open('a', twitch('one'))
  controller.matchEnded(kickOff)
  clock.advance(300)
  // Five minutes later the end is reported again, but the closing time still counts from the first
  // report.
  controller.matchEnded(clock.now())
  expect([controller.state.closeAt, clock.due]).toEqual([kickOff + 10 * MINUTE, [kickOff + 10 * MINUTE]])
  // Opening another match cancels the countdown, or the timer of `a` would close `b`.
  controller.open('b', twitch('two'))
  expect([controller.state.closeAt, clock.due]).toEqual([undefined, []])

  controller.matchEnded(clock.now())
  heard()
  clock.advance(600)
  expect([heard(), controller.openEventId]).toEqual([['tear down', 'now closed'], undefined])
  // Closing what is closed tears down again but reports no match change.
  controller.close()
  expect(heard()).toEqual(['tear down'])
})

it('closes at a tick when its own timer was late', () => {
  const { controller, clock } = makeWindow()
  controller.open('a', twitch('one'))
  controller.matchEnded(kickOff)
  // One millisecond early keeps it open; the exact instant closes it and cancels the pending
  // timer.
  controller.closeIfDue(kickOff + 10 * MINUTE - 1)
  expect(controller.openEventId).toBe('a')
  controller.closeIfDue(kickOff + 10 * MINUTE)
  expect([controller.openEventId, clock.due]).toEqual([undefined, []])
})

it('keeps the pin and the size', () => {
  const { controller, store, heard } = makeWindow()
  const states: unknown[] = []
  controller.onChange = (state) => states.push(state)
  // The pin is already on by default, so this call leaves no trace in the log or the states.
  controller.setPinned(true)
  controller.setPinned(false)
  controller.setSize('large')
  // It may have been dragged to another size since.
  controller.setSize('large')
  // The repeated size reaches the shell again although the state, and so `onChange`, stays the
  // same.
  expect(heard()).toEqual(['pin false', 'size large', 'size large'])
  expect(store.settings).toMatchObject({ streamWindowPinned: false, streamWindowSize: 'large' })
  expect(states).toEqual([
    { muted: false, pinned: false, size: 'medium' },
    { muted: false, pinned: false, size: 'large' },
  ])
  const restored = [533, 534].map(
    (width) => StreamWindowSize.restoredContentSize({ width, height: 300 }).width,
  )
  expect(restored).toEqual([640, 534])
})

it('lets the player go nowhere else', () => {
  const { controller } = makeWindow()
  // Addresses must match the open target's page exactly, muted or not: an added `&x=1` is refused,
  // and with nothing open just the blank page passes.
  const allowed = () =>
    ['about:blank', page('one'), `${page('one')}&muted=1`, `${page('one')}&x=1`, page('two')].map((url) =>
      controller.allowsMainFrame(url),
    )
  expect(allowed()).toEqual([true, false, false, false, false])
  controller.open('a', twitch('one'))
  expect(allowed()).toEqual([true, true, true, false, false])
})
