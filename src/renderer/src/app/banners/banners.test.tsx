// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { PendingCrash } from '../../../../core/app/CrashOffer'
import type { HealthIssue } from '../../../../core/health/HealthIssue'
import type { Event } from '../../../../core/model/Event'
import { AppSettings } from '../../../../core/settings/AppSettings'
import { type AppStateData, initialData } from '../../../../core/snapshot/AppStateData'
import { MINUTE } from '../../../../core/time/iso'
import type { SnapshotSections } from '../../../../shared/AppSnapshot'
import { kickOff, match, side } from '../../../../testing/match'
import { appSnapshot } from '../../../../testing/snapshot'
import { useFeedback } from '../feedbackForm'
import { nav } from '../navigation/nav'
import { snapshotStore } from '../snapshot/SnapshotStore'
import { Banners } from './Banners'

// Not in the computer's own zone.
const settings = { ...AppSettings.make(), timeZoneId: 'Asia/Kathmandu' }
const crash: PendingCrash = { reportDate: 1, crashedAt: 1 }
/**
 * Each call to the main process as a pair of its path and its arguments.
 */
let calls: unknown[][]
/**
 * Answers to crash.offer, taken from the front. Once they run out, the answer is a wait of 0
 * without a crash, which stops the asking.
 */
let offers: { crash?: PendingCrash; waitMs: number }[]
/**
 * Not reset between tests, as the store they share lives on. Each snapshot so has a higher number
 * than the one before it.
 */
let revision = 0

beforeEach(() => {
  // The clock starts at kick-off, so a time of kickOff - 12 * MINUTE is twelve minutes old when
  // the bars are drawn.
  vi.useFakeTimers({ now: kickOff })
  calls = []
  offers = []
  const call = async (...made: [path: string, args: unknown[]]) => {
    calls.push(made)
    return made[0] === 'crash.offer' ? (offers.shift() ?? { waitMs: 0 }) : undefined
  }
  vi.stubGlobal('tallyfin', { call })
})
afterEach(() => {
  cleanup()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/**
 * Whatever is not passed falls back to its initial value, not to what the last call gave. Every
 * section and every state key gets the new revision as its version, so all of them count as
 * changed.
 */
function receive(sections: Partial<SnapshotSections> = {}, state: Partial<AppStateData> = {}) {
  revision += 1
  const names = ['settings', 'health', 'presentation', 'matchNight', 'unsaved', 'appWindowShown']
  const paths = [...names, ...Object.keys(initialData).map((key) => `state.${key}`)]
  const versions = Object.fromEntries(paths.map((path) => [path, revision]))
  const snapshot = appSnapshot(
    { settings, ...sections, state: { ...initialData, ...state } },
    revision,
    versions,
  )
  act(() => snapshotStore.receive(snapshot))
}

/**
 * The asynchronous form also lets promises settle, so pass(0) is enough for the answer to
 * crash.offer to arrive.
 */
const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms))
/**
 * A bar's text runs into its button labels, hence "8:45 PMOff". The order is that of the document.
 */
const bars = () =>
  Array.from(document.querySelectorAll('[role=status], [role=alert]'), (bar) => bar.textContent)
const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }))

/**
 * The kind is the same whatever the title says, as the bars are told apart by title, severity and
 * fixes.
 */
const issue = (
  severity: HealthIssue['severity'],
  title: string,
  ...fixes: HealthIssue['fixes']
): HealthIssue => ({
  kind: 'zoneMismatch',
  severity,
  title,
  detail: '',
  fixes,
})
const cup = match('football', 'scheduled', { id: 'fb:m:2', home: side('fb:tm:3', 'Eastbank') })
/**
 * Names its match by id only. The bar can tell the teams just where knownEvents holds "fb:m:1".
 */
const night = { eventId: 'fb:m:1', openStream: false, startedAt: kickOff, armedAlarm: false }

// Kathmandu is 5:45 ahead of UTC, so 8:45 PM is a kick-off at 15:00 UTC. Both errors are set, but
// only lastError appears. Of the two health issues the first gives the title and the button, and
// the other is merely counted.
test('everything at once stands in its order, each with its one call', async () => {
  offers = [{ crash, waitMs: 0 }]
  receive(
    {
      unsaved: true,
      settings: {
        ...settings,
        matchNight: night,
        focusOverride: { scores: 'justRemindMe', remindersOnly: true },
      },
      matchNight: { pendingMove: { currentEventId: 'fb:m:1', event: cup, openStream: false } },
      health: { issues: [issue('warning', 'Zones differ', 'useDeviceZone'), issue('warning', 'No sync')] },
      presentation: { badgeCount: 0, summary: { line: '3 moments while you were away', count: 3 } },
    },
    {
      knownEvents: { 'fb:m:1': match() },
      updatedAt: kickOff - 12 * MINUTE,
      notice: { message: 'Finals week.', url: 'https://service.test/finals' },
      lastError: 'No answer.',
      referenceError: 'No answer either.',
    },
  )
  render(<Banners />)
  await pass(0)
  expect(bars()).toEqual([
    expect.stringMatching(/^Tallyfin quit unexpectedly Tell us .*Send Report…Not Now$/),
    "Changes can't be saved. The disk may be full or read-only.",
    'Match night: Northgate v Southport, 8:45 PMOff',
    'Match night is on for Northgate v Southport. Move it to Eastbank v Southport?Move',
    'Focus: scores hidden · reminders only',
    'Zones differ, and 1 moreUse Device Zone',
    'Updated 12 min agoTry again',
    'Finals week.Learn More',
    '3 moments while you were away',
    'No answer.',
  ])
  // Drops the crash.offer made on mounting, so that only the presses below are compared.
  calls = []
  for (const name of ['Off', 'Move', 'Use Device Zone', 'Try again', 'Learn More']) press(name)
  // Three bars can be closed: the move question, the notice and the summary. Their calls follow in
  // that order after the five actions. No bar goes in between, since the stub sends no new
  // snapshot.
  for (const close of screen.getAllByRole('button', { name: 'Close' })) fireEvent.click(close)
  expect(calls).toEqual([
    ['banners.stopMatchNight', []],
    ['banners.moveMatchNight', []],
    ['banners.fixHealth', ['useDeviceZone']],
    ['quick.refreshNow', []],
    ['shell.openExternal', ['https://service.test/finals']],
    ['banners.keepMatchNight', []],
    ['banners.dismissNotice', []],
    ['banners.dismissSummary', []],
  ])
})

test('the page scrolls to each question that a press has raised, and to nothing else', () => {
  const scrolledTo: string[] = []
  // A function and not an arrow, because the element that is scrolled to comes as this.
  vi.spyOn(Element.prototype, 'scrollIntoView').mockImplementation(function (this: Element) {
    scrolledTo.push(this.textContent)
  })
  const askFor = (event: Event) =>
    receive({
      settings: { ...settings, matchNight: night },
      matchNight: { pendingMove: { currentEventId: 'fb:m:1', event, openStream: false } },
    })
  // The first snapshot has no question, so the match night bar mounts without a scroll. Asking
  // about the same cup twice scrolls once, and a new event scrolls again. No known events are
  // given, hence "another match".
  receive({ settings: { ...settings, matchNight: night } })
  render(<Banners />)
  askFor(cup)
  askFor(cup)
  askFor({ ...cup, id: 'fb:m:3', home: side('fb:tm:4', 'Westhaven') })
  expect(scrolledTo).toEqual([
    'Match night is on for another match. Move it to Eastbank v Southport?Move',
    'Match night is on for another match. Move it to Westhaven v Southport?Move',
  ])
})

test('what changes nothing, or is only good to know, takes no room', async () => {
  // Each part is present yet has nothing to tell: an override that overrides nothing, a notice
  // whose text was dismissed, a health issue that is mere information, and data as fresh as the
  // clock.
  const idle = { ...settings, focusOverride: { remindersOnly: false }, dismissedNotice: 'Seen.' }
  receive(
    { settings: idle, health: { issues: [issue('info', 'The PC sleeps', 'dismissSleepNote')] } },
    { updatedAt: kickOff, notice: { message: 'Seen.' } },
  )
  const { container } = render(<Banners />)
  await pass(0)
  expect(container.innerHTML).toBe('')
  receive(
    {
      settings: { ...settings, matchNight: night },
      health: { issues: [issue('warning', 'The PC may sleep')] },
    },
    { updatedAt: kickOff, referenceError: 'No answer.' },
  )
  // What each bar falls back to: no teams for an unknown match, a way to the settings for an issue
  // without a fix, and the reference error once there is no lastError.
  expect(bars()).toEqual([
    'Match nightOff',
    'The PC may sleepSettings',
    "Couldn't refresh follows: No answer.",
  ])
  press('Settings')
  expect(nav.section).toBe('settings')
  // The data was fetched at kick-off, so 11.5 minutes later its age is rounded down to 11. No
  // snapshot arrives in between; the passing time alone brings up the bar.
  await pass(11.5 * MINUTE)
  expect(bars()).toContain('Updated 11 min agoTry again')
  // Or a screen reader would read it out every minute.
  expect(screen.getByText('Updated 11 min ago').closest('[role=status]')?.getAttribute('aria-live')).toBe(
    'off',
  )
})

/**
 * Makes the kind of the open feedback form readable, as Banners itself does not draw the form.
 */
function Form() {
  return <output>{useFeedback()?.kind}</output>
}

test('a crash is asked for while the window shows, and offered until it is answered', async () => {
  const asked = () => calls.filter(([path]) => path === 'crash.offer').length
  receive({ appWindowShown: false })
  render(
    <>
      <Banners />
      <Form />
    </>,
  )
  await pass(MINUTE)
  expect(asked()).toBe(0)
  // The first answer asks for a wait of 1000 ms, to which the hook adds 20. At 1019 ms there has
  // been one request and no bar; one more millisecond brings the second request and the crash.
  offers = [{ waitMs: 1000 }, { crash, waitMs: 0 }]
  receive()
  await pass(1019)
  expect([asked(), bars()]).toEqual([1, []])
  await pass(1)
  expect([asked(), bars().length]).toEqual([2, 1])
  // Hiding and showing the window would start the asking again, but not while a crash is held: the
  // count stays at 2 and the bar stays too.
  receive({ appWindowShown: false })
  receive()
  await pass(MINUTE)
  expect([asked(), bars().length]).toEqual([2, 1])

  // Settling clears the held crash, so the hook asks once more. By now offers is empty, and the
  // answer without a crash leaves the bar away.
  press('Send Report…')
  await pass(0)
  expect([bars(), document.querySelector('output')!.textContent]).toEqual([[], 'crash'])
  expect(calls.map(([path]) => path)).toContain('crash.settle')
})
