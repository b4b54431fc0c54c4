// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { Event, StreamLink } from '../../../../core/model/Event'
import { AppSettings } from '../../../../core/settings/AppSettings'
import { MINUTE } from '../../../../core/time/iso'
import { kickOff, match } from '../../../../testing/match'
import { appSnapshot } from '../../../../testing/snapshot'
import { withoutMotion } from '../../../../testing/withoutMotion'
import { snapshotStore } from '../snapshot/SnapshotStore'
import { AlarmControl, RowBell } from './MatchControls'
import { MatchMenu } from './MatchMenu'
import { copyMatchImage, copyMatchLink, offersShare } from './matchSharing'

/**
 * Every test looks from this instant, 60 minutes before the fixture's kick-off, so a scheduled
 * match is still to come.
 */
const now = kickOff - 60 * MINUTE
let calls: unknown[][]
/**
 * Read anew at each call, so a test can change what the bridge answers halfway through.
 */
let answer: () => unknown
/**
 * Not set back between tests: they share one `snapshotStore`, and each snapshot goes in with a
 * higher number than the last.
 */
let revision = 0

beforeAll(withoutMotion)
beforeEach(() => {
  calls = []
  answer = () => undefined
  // Notes the call before answering, so one that is refused is recorded too. An entry is the
  // call's name and its argument list, such as `['pins.pin', [event.id]]`. Being async, it turns a
  // throwing answer into a rejection.
  const call = async (...made: unknown[]) => {
    calls.push(made)
    return answer()
  }
  vi.stubGlobal('tallyfin', { call })
})
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

/**
 * Builds the settings from the defaults each time, so a change from an earlier `receive` is gone
 * unless it is passed again. `act` lets views that are already mounted draw the new snapshot
 * before the test goes on.
 */
function receive(changed: Partial<AppSettings> = {}) {
  revision += 1
  const settings = { ...AppSettings.make(), ...changed }
  act(() => snapshotStore.receive(appSnapshot({ settings }, revision, { settings: revision })))
}

/**
 * Right-clicks the row and returns the labels of the open menu in document order, with ", ticked"
 * or ", off" added from the ARIA state. It throws when no menu has opened.
 */
function openMenu(event: Event, props: Omit<Partial<Parameters<typeof MatchMenu>[0]>, 'event'>) {
  render(
    <MatchMenu event={event} now={now} {...props}>
      <p>Row</p>
    </MatchMenu>,
  )
  fireEvent.contextMenu(screen.getByText('Row'))
  // The prefix selector takes in `menuitemcheckbox` and `menuitemradio` as well as plain items.
  return screen.getAllByRole('menu').flatMap((menu) =>
    Array.from(menu.querySelectorAll('[role^=menuitem]'), (item) => {
      const isTicked = item.getAttribute('aria-checked') === 'true'
      const isOff = item.getAttribute('aria-disabled') === 'true'
      return `${item.textContent}${isTicked ? ', ticked' : ''}${isOff ? ', off' : ''}`
    }),
  )
}

const stream = (url: string, kind: 'official' | 'costream'): StreamLink => ({
  url,
  language: 'en',
  official: kind === 'official',
  main: kind === 'official',
})
const twitch = stream('https://twitch.tv/league', 'official')
const guest = stream('https://youtube.com/guest', 'costream')
const series = (streams: StreamLink[]) => match('esports', 'finished', { streams })
/**
 * With this pick the table below expects "Watch this" checked and disabled. The click test puts
 * 'b' in its place, so that the item can be chosen.
 */
const clash = { key: 'a+b', eventIds: ['fb:m:1', 'b'], catchUp: ['b'], picked: 'fb:m:1' }
const pin = 'Pin to system tray and score bar'
const always = ['Watch later', 'Copy link', pin]
const night = ['Match night', 'Open the stream at kick-off, off']

// Each case gives the title's ending, the match, the menu's props and the exact labels in order,
// so an additional or misplaced item fails too. With `full`, the alarm is offered only before the
// match, match night before and during it, and neither once it is over. Without `full`, only the
// pin is left, plus "Watch later" where `watchLater` asks for it.
test.each<[string, Event, Omit<Partial<Parameters<typeof MatchMenu>[0]>, 'event'>, string[]]>([
  ['to come', match(), { full: true }, [...always, 'Alarm for this match', ...night]],
  ['in play', match('football', 'live'), { full: true }, [...always, ...night]],
  ['over', match('football', 'finished'), { full: true }, always],
  [
    'picked in a clash',
    match('football', 'live'),
    { full: true, clash },
    ['✓ Watch this, off', ...always, ...night],
  ],
  ['with one stream', series([twitch]), { full: true }, ['Watch on Twitch (English)', ...always]],
  [
    'with more streams',
    series([twitch, guest]),
    { full: true },
    ['Watch on Twitch (English)', 'More streams', ...always],
  ],
  ['on a tile', match(), { watchLater: true }, ['Watch later', pin]],
  ['in a short menu', match(), {}, [pin]],
])('the menu of a match %s', (_, event, props, items) => {
  receive()
  expect(openMenu(event, props)).toEqual(items)
})

test('each item is one call, and shows what the next snapshot says', () => {
  receive()
  const event = match('esports', 'scheduled', { streams: [twitch, guest] })
  openMenu(event, { full: true, clash: { ...clash, picked: 'b' } })
  // The guest stream is listed in this submenu, so it must be open before the loop clicks its
  // first item.
  fireEvent.click(screen.getByText('More streams'))
  // The menu is opened again after each click, ready for the next label. The clicks change no
  // setting, because the bridge only records them; the whole round runs against the first
  // snapshot.
  for (const item of [
    'YouTube · English · co-stream',
    'Watch this',
    'Watch later',
    pin,
    'Alarm for this match',
    'Match night',
  ]) {
    fireEvent.click(screen.getByText(item))
    fireEvent.contextMenu(screen.getByText('Row'))
  }
  // One entry for each click, in the same order. The clash travels whole beside the chosen match's
  // id, and the alarm item arms with a lead of 0, where the match page's control further down
  // sends 15.
  expect(calls).toEqual([
    ['shell.openExternal', [guest.url]],
    ['following.watchThis', [{ ...clash, picked: 'b' }, event.id]],
    ['following.setShield', [true, event.id]],
    ['pins.pin', [event.id]],
    ['match.armAlarm', [event.id, 0]],
    ['match.startMatchNight', [event.id]],
  ])

  // The bridge looks `calls` up when it is called, so a new array is enough to begin the second
  // round.
  calls = []
  const matchNight = { eventId: event.id, openStream: true, startedAt: now, armedAlarm: false }
  const shield = { ...AppSettings.make().shield, events: new Set([event.id]) }
  // The match is now shielded, pinned and the one of match night, so the same places in the menu
  // must send the opposite calls.
  receive({ pinnedEventIds: [event.id], matchNight, shield })
  // "Open the stream at kick-off" can be clicked now that match night is on; in the table above it
  // is off. The snapshot has `openStream: true`, so the click sends false.
  for (const item of [
    'Watch later',
    'Unpin from system tray and score bar',
    'Open the stream at kick-off',
    'Match night',
  ]) {
    fireEvent.click(screen.getByText(item))
    fireEvent.contextMenu(screen.getByText('Row'))
  }
  expect(calls).toEqual([
    ['following.setShield', [false, event.id]],
    ['pins.unpin', [event.id]],
    ['match.setMatchNightOpenStream', [false]],
    ['match.stopMatchNight', []],
  ])
})

test('a row’s bell sets the match’s own rule and drops it again', () => {
  receive()
  const event = match()
  const open = () =>
    fireEvent.click(screen.getByRole('button', { name: 'Reminders for Northgate v Southport' }))
  render(<RowBell event={event} now={now} fixture="Northgate v Southport" />)
  open()
  fireEvent.click(screen.getByText('Off'))
  // The click was only recorded, so the new rule has to arrive in a snapshot before the menu can
  // offer the way back to the follows' setting.
  receive({ matchReminderRules: { [event.id]: { rule: { leads: [], enabled: false }, startTime: kickOff } } })
  open()
  fireEvent.click(screen.getByText("Use your follows' setting (Off)"))
  // A rule with `enabled: false` silences this match alone, while null removes its own rule. The
  // two must stay distinct.
  expect(calls).toEqual([
    ['reminders.setMatchReminder', [event.id, { leads: [], enabled: false }]],
    ['reminders.setMatchReminder', [event.id, null]],
  ])
})

test('the match page’s alarm is armed for the chosen time', () => {
  receive()
  const event = match()
  render(<AlarmControl event={event} now={now} />)
  fireEvent.click(screen.getByRole('button', { name: 'Alarm, Off' }))
  fireEvent.click(screen.getByText('15 min before'))
  expect(calls).toEqual([['match.armAlarm', [event.id, 15]]])
})

test('a link counts as copied only when it is on the clipboard', async () => {
  const warning = vi.spyOn(console, 'warn').mockImplementation(() => {})
  let clipboard: string | undefined
  let isAllowed = true
  // Fires a copy event whose `setData` keeps the text in `clipboard`. While copying is not allowed
  // it fires nothing and returns false, as a browser that refuses the command does.
  document.execCommand = () => {
    const event = Object.assign(new window.Event('copy', { cancelable: true }), {
      clipboardData: { setData: (_: string, text: string) => (clipboard = text) },
    })
    if (isAllowed) document.body.dispatchEvent(event)
    return isAllowed
  }
  answer = () => 'https://service.test/m/1'
  // Array elements are evaluated from left to right, so `clipboard` is read after the copy has
  // finished.
  expect([await copyMatchLink('1'), clipboard]).toEqual([true, 'https://service.test/m/1'])
  isAllowed = false
  expect(await copyMatchLink('1')).toBe(false)
  // No link at all gives false without a warning, which is why the list at the end has three lines
  // for four failed links and images.
  answer = () => undefined
  expect(await copyMatchLink('1')).toBe(false)
  answer = () => Promise.reject(new Error('Refused.'))
  // The same rejection goes through both functions: each catches it, warns once and returns false
  // instead of throwing.
  expect([await copyMatchLink('1'), await copyMatchImage('1')]).toEqual([false, false])
  expect(warning.mock.calls.flat()).toEqual([
    '[tallyfin] The link could not be copied.',
    '[tallyfin] Refused.',
    '[tallyfin] Refused.',
  ])
})

test('a match is shared only with a side and from a web address', () => {
  const race = match('formula-1')
  // Swaps the server's address alone and keeps the rest of the build as the snapshot helper makes
  // it.
  const at = (serverBaseURL: string) => appSnapshot({ build: { ...appSnapshot().build, serverBaseURL } })
  // Each refusal breaks one condition: the race has no sides but a web address, and the last match
  // has sides but a `file:` address.
  expect([
    offersShare(at('https://service.test'), match()),
    offersShare(at('https://service.test'), race),
    offersShare(at('file:///service'), match()),
  ]).toEqual([true, false, false])
})
