// @vitest-environment happy-dom
import { act, cleanup, createEvent, fireEvent, render, screen, within } from '@testing-library/react'
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { FollowsState } from '../../../../core/follows/FollowsState'
import { ReminderLead } from '../../../../core/model/ReminderLead'
import { ReminderRule } from '../../../../core/model/ReminderRule'
import { AppSettings } from '../../../../core/settings/AppSettings'
import { initialData } from '../../../../core/snapshot/AppStateData'
import type { SnapshotSections } from '../../../../shared/AppSnapshot'
import { appSnapshot } from '../../../../testing/snapshot'
import { withoutMotion } from '../../../../testing/withoutMotion'
import { snapshotStore } from '../../app/snapshot/SnapshotStore'
import { OnboardingScreen } from './OnboardingScreen'

// The pictures are laid among the resources by the build.
vi.mock('../../components/identity/flagUrl', () => ({ flagUrl: () => undefined }))

/** What the page asked of the main process, and what it is answered. */
let calls: unknown[][]
/**
 * Handlers by call path, run anew at each call. A path without one is answered with undefined.
 */
let answers: Record<string, () => unknown>
/**
 * Not set back between tests: the snapshot store is shared by the whole module, so each snapshot
 * needs a higher number than the last, also across tests.
 */
let revision = 0

beforeAll(withoutMotion)
beforeEach(() => {
  calls = []
  answers = {}
  // Stands in for the bridge. The call is noted before it is answered, so a test can read it at
  // once, and since the function is async a handler that throws becomes a rejected promise.
  vi.stubGlobal('tallyfin', {
    call: async (path: string, args: unknown[]) => {
      calls.push([path, ...args])
      return answers[path]?.()
    },
  })
})
// Unmounting comes first, so that effects clean up while the fake timers and the stubbed bridge
// are still in place.
afterEach(() => {
  cleanup()
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

type Run = SnapshotSections['onboarding']

/**
 * Sends the page a whole new snapshot. Nothing carries over from the one before, so a test that
 * needs the same settings or follows afterwards has to pass them again.
 */
function receive(run: Partial<Run>, sections: Partial<SnapshotSections> = {}): void {
  revision += 1
  // The sections that these tests change are all stamped with the new revision.
  const versions = {
    onboarding: revision,
    settings: revision,
    follows: revision,
    'state.catalogError': revision,
  }
  const onboarding = { ...appSnapshot().onboarding, isActive: true, ...run }
  act(() =>
    snapshotStore.receive(appSnapshot({ state: initialData, ...sections, onboarding }, revision, versions)),
  )
}

/**
 * The snapshot goes in before the render, so the first thing drawn is already the wanted step. The
 * async act lets answers to the opening calls settle.
 */
async function open(run: Partial<Run>, sections?: Partial<SnapshotSections>): Promise<void> {
  receive(run, sections)
  await act(async () => void render(<OnboardingScreen />))
}

const heading = () => screen.getByRole('heading', { level: 2 })
const click = (element: Element) => act(async () => void fireEvent.click(element))
/**
 * The arguments are dropped, for tests that only care which calls were made and in what order.
 */
const paths = () => calls.map(([path]) => path)

test('every step opens at its heading, and comes in from where the person is going', async () => {
  // Undefined means that no element around the heading carries data-entry, as on the first step
  // shown, which comes from nowhere.
  const entry = () => heading().closest('[data-entry]')?.getAttribute('data-entry')
  await open({ step: 'follow' })
  expect([document.activeElement, entry()]).toEqual([heading(), undefined])
  receive({ step: 'sports', movedForward: false })
  expect([document.activeElement?.textContent, entry()]).toEqual(['Step 2 of 6, What do you follow?', 'back'])
  receive({ step: 'follow', movedForward: true })
  expect([document.activeElement?.textContent, entry()]).toEqual([
    'Step 3 of 6, Follow your teams',
    'forward',
  ])
  expect(screen.getByRole('progressbar', { name: 'Welcome' }).getAttribute('aria-valuetext')).toBe(
    'Step 3 of 6',
  )
})

test('a network that wants a sign-in is the reason for empty steps', async () => {
  const sentence = 'This network may want you to sign in first.'
  // The error is part of the state section, so it is laid over the initial state rather than given
  // to the onboarding run.
  await open({ step: 'sports' }, { state: { ...initialData, catalogError: sentence } })
  expect(screen.getByRole('status').textContent).toBe(sentence)
})

test('Enter goes on from wherever it has no other use, once a press', async () => {
  await open({ step: 'calm' })
  // Returns whether the key press was taken over, followed by the calls it made. The event is
  // built by hand because defaultPrevented has to be read after it was sent.
  const enter = (target: Element, keys: KeyboardEventInit = {}) => {
    calls = []
    const press = createEvent.keyDown(target, { key: 'Enter', ...keys })
    fireEvent(target, press)
    return [press.defaultPrevented, ...paths()]
  }
  const radio = screen.getByRole('radio', { name: /Silent/ })
  // In order: the heading and a radio go on; a held key is swallowed without a call; a key that is
  // composing text is left alone; Back keeps Enter for itself; and a held key on Next is
  // swallowed, so the button is not pressed over and over.
  expect([
    enter(heading()),
    enter(radio),
    enter(heading(), { repeat: true }),
    enter(heading(), { isComposing: true }),
    enter(screen.getByRole('button', { name: 'Back' })),
    enter(screen.getByRole('button', { name: 'Next' }), { repeat: true }),
  ]).toEqual([[true, 'onboarding.next'], [true, 'onboarding.next'], [true], [false], [false], [true]])
  // This is the last step, so the same key finishes instead of asking for a next one.
  receive({ step: 'alerts' })
  expect(enter(heading())).toEqual([true, 'onboarding.finish'])
})

test('a double click goes on by one step', async () => {
  await open({ step: 'welcome' })
  // Drops whatever opening the step asked for, so that only the clicks are counted.
  calls = []
  // The detail is the browser's click count, 2 for the second half of a double click. No new
  // snapshot arrives in between, so the button is still there for both and the second has to be
  // ignored by the page.
  for (const detail of [1, 2])
    fireEvent.click(screen.getByRole('button', { name: 'Get started' }), { detail })
  expect(paths()).toEqual(['onboarding.next'])
})

test('“Skip” ends the first run', async () => {
  await open({ step: 'welcome' })
  calls = []
  await click(screen.getByRole('button', { name: 'Skip' }))
  expect(paths()).toEqual(['onboarding.finish'])
})

test('a search asks once the typing rests, and its rows are followed by the arrow keys and Enter', async () => {
  // Has to come before the page is opened, so that the timers it sets are the fake ones.
  vi.useFakeTimers()
  const team = (name: string) => ({ id: `fb:tm:${name}`, name, sport: 'football', country: 'Malta' })
  // Holds the resolvers in the order of the calls, so answers can be given late and out of turn.
  const waiting: ((answer: unknown) => void)[] = []
  answers['onboarding.search'] = () => new Promise((answer) => waiting.push(answer))
  await open({ step: 'follow' })
  const field = screen.getByRole('searchbox', { name: 'Search teams and competitions in football' })
  const type = async (value: string, milliseconds: number) => {
    await act(async () => void fireEvent.change(field, { target: { value } }))
    await act(() => vi.advanceTimersByTimeAsync(milliseconds))
  }
  const answer = (index: number, names: string[]) =>
    act(async () => waiting[index]!({ teams: names.map(team), competitions: [], stale: false }))
  const rows = () =>
    screen.queryAllByRole('button', { name: /^Follow / }).map((row) => row.getAttribute('aria-label'))
  const said = () => document.querySelector('div[aria-live]')!.textContent

  // The pause needed lies above 300 ms and is at most 400: "vall" is replaced after 300 and never
  // asked for. "valle " with a trailing space has the same key as "valle", so it does not ask
  // again. That leaves three calls, numbered 0 to 2.
  await type('val', 400)
  await type('vall', 300)
  await type('valle', 400)
  await type('valle ', 400)
  await type('vallet', 400)
  expect(calls).toEqual([
    ['onboarding.search', 'val', 'football'],
    ['onboarding.search', 'valle', 'football'],
    ['onboarding.search', 'vallet', 'football'],
  ])
  // The answer for "valle" comes when "vallet" is already being asked for, so it is dropped and
  // the page goes on searching.
  await answer(1, ['Valley'])
  expect([rows(), said()]).toEqual([[], 'Searching…'])
  await answer(2, ['Valletta', 'Valletta B'])
  // The oldest search answers last and must not replace the rows of the newest.
  await answer(0, ['Valencia'])
  expect([rows(), said()]).toEqual([['Follow Valletta', 'Follow Valletta B'], '2 results'])

  calls = []
  // The first Enter has no row to act on. Three steps down over two rows stop at the second, so
  // the last Enter toggles Valletta B, and that is the only call.
  for (const key of ['Enter', 'ArrowDown', 'ArrowDown', 'ArrowDown', 'Enter'])
    fireEvent.keyDown(field, { key })
  // The sport travels as an argument of its own and the country is not sent. The closing undefined
  // is the title, which this team lacks.
  const { country: _, sport, ...ref } = team('Valletta B')
  expect(calls).toEqual([['onboarding.toggleTeam', ref, sport, undefined]])
  // The focus stays in the field; the row reached is known only by the id that the field points
  // to.
  const reached = () => document.getElementById(field.getAttribute('aria-activedescendant') ?? '')
  expect(reached()?.getAttribute('aria-label')).toBe('Follow Valletta B')
  // Changing the text and changing it back, with no time passing, still lets go of the row
  // reached, so Enter cannot follow a row picked before the edit.
  await type('vallett', 0)
  await type('vallet', 0)
  expect(reached()).toBeNull()

  answers['onboarding.search'] = () => Promise.reject(new Error('Down'))
  await type('zebbug', 400)
  expect(said()).toBe("Tallyfin can't reach the server right now. Try again in a moment.")
  answers['onboarding.search'] = () => ({ teams: [team('Zebbug')], competitions: [], stale: false })
  // A failed search is tried again within these ten seconds. The new try restarts the effect and
  // its pause, hence the further 400 ms before the answer is in.
  await act(() => vi.advanceTimersByTimeAsync(10_000))
  await act(() => vi.advanceTimersByTimeAsync(400))
  expect(rows()).toEqual(['Follow Zebbug'])
})

test('a competition that a search finds promises no more than a popular one', async () => {
  vi.useFakeTimers()
  const row = (id: string, name: string) => ({ id, name, sport: 'football' })
  answers['onboarding.search'] = () => ({
    teams: [row('fb:tm:1', 'Nationals')],
    competitions: [row('fb:lg:1', 'National League')],
    stale: false,
  })
  await open({ step: 'follow' })
  fireEvent.change(screen.getByRole('searchbox'), { target: { value: 'nation' } })
  await act(() => vi.advanceTimersByTimeAsync(400))
  // The parent of the note holds the note and the rows it speaks for, so finding the league alone
  // there also shows that the team Nationals is not under it.
  const found = within(screen.getByText(/^On the score bar only/).parentElement!)
  expect(found.getAllByRole('button').map((button) => button.getAttribute('aria-label'))).toEqual([
    'Follow National League',
  ])
})

test('the teams of one organisation get their levels by their games', async () => {
  // Both teams have the same name, so only the title tells them apart: cs-go is shown as CS2 and
  // dota-2 as DOTA.
  const team = (id: string, title: string) => ({ id, name: 'Natus Vincere', sport: 'esports', title })
  const follows = FollowsState.decodeOrThrow({ teams: [team('a', 'cs-go'), team('b', 'dota-2')] })
  await open({ step: 'calm', runTeamIds: ['a', 'b'] }, { follows })
  const levels = screen.getAllByRole('button', { name: /^Alert level for/ })
  // What follows the colon is cut off, leaving the part that names the team.
  expect(levels.map((button) => button.getAttribute('aria-label')?.split(':')[0])).toEqual([
    'Alert level for Natus Vincere CS2',
    'Alert level for Natus Vincere DOTA',
  ])
  calls = []
  await click(levels[1]!)
  await click(screen.getByRole('menuitemradio', { name: 'Silent' }))
  // The second button must change team b, not the first team of that name.
  expect(calls).toEqual([['onboarding.setLevel', 'silent', 'b']])
})

test('an organisation is looked for, and another sport then begins with an empty field', async () => {
  await open({ step: 'follow' })
  const sports = within(screen.getByRole('group', { name: 'Sport' }))
  const field = screen.getByRole<HTMLInputElement>('searchbox')
  await click(sports.getByRole('button', { name: 'Esports' }))
  await click(screen.getByRole('button', { name: 'Fnatic. Searches for Fnatic' }))
  // The chip writes its label into the field and moves the focus there.
  expect([field.value, document.activeElement]).toEqual(['Fnatic', field])
  await click(sports.getByRole('button', { name: 'Football' }))
  // Text that came from a chip goes when the sport changes, while the typed "Roma" further down
  // survives the same change.
  expect(field.value).toBe('')
  await act(async () => void fireEvent.change(field, { target: { value: 'Roma' } }))
  await click(sports.getByRole('button', { name: 'Esports' }))
  expect(field.value).toBe('Roma')
})

test('a picked time zone stays without waiting for the main process, and the system’s can be picked again', async () => {
  await open({ step: 'week' })
  const zones = screen.getByRole<HTMLSelectElement>('combobox', { name: 'Change time zone' })
  // No snapshot answers this change, so the value can only stay if the page remembers the pick
  // itself.
  fireEvent.change(zones, { target: { value: 'Europe/London' } })
  expect([zones.value, calls.at(-1)]).toEqual(['Europe/London', ['onboarding.setTimeZone', 'Europe/London']])
  // The option for the system's zone is found by its text, as its value is the page's own affair.
  // Picking it sends null, not the name of a zone.
  const { value } = within(zones).getByText<HTMLOptionElement>(/^This (PC|computer)/)
  fireEvent.change(zones, { target: { value } })
  expect(calls.at(-1)).toEqual(['onboarding.setTimeZone', null])
})

test('the ticked reminder can be chosen when it only stands for the stored one', async () => {
  // The stored 30 minutes is not what gets ticked: 15 min stands for it.
  const rule = ReminderRule.make([ReminderLead.make(30)], true)
  await open({ step: 'alerts' }, { settings: { ...AppSettings.make(), defaultReminderRule: rule } })
  const ticked = screen.getByRole<HTMLInputElement>('radio', { name: '15 min' })
  expect(ticked.checked).toBe(true)
  calls = []
  // A radio that is already checked fires no change event when clicked, yet the choice must be
  // sent, or the stored 30 could never become 15.
  await click(ticked)
  await click(screen.getByRole('radio', { name: '1 h' }))
  expect(calls).toEqual([
    ['onboarding.setDefaultReminder', { minutes: 15 }],
    ['onboarding.setDefaultReminder', { minutes: 60 }],
  ])
})

test('scores are shown until “Just remind me” is chosen', async () => {
  await open({ step: 'alerts' })
  // Nothing has been chosen in this run, so the tick shows the default.
  expect(screen.getByRole<HTMLInputElement>('radio', { name: /^Live with me/ }).checked).toBe(true)
  calls = []
  await click(screen.getByRole('radio', { name: /^Just remind me/ }))
  expect(calls).toEqual([['onboarding.setScores', 'justRemindMe']])
})

test('after "Silent" no reminder is asked for, unless a team is louder', async () => {
  const settings = { ...AppSettings.make(), defaultAlertLevel: 'silent' } as const
  const teams = [{ id: 'fb:tm:1', name: 'Rovers', sport: 'football', level: 'remindersOnly' }]
  // Pairs whether the reminder choice is offered with the sentence below it. The pattern fits both
  // "No reminders" and "Reminders".
  const told = () => [
    screen.queryByRole('radiogroup', { name: 'Remind me before each match' }) !== null,
    screen.getByText(/^(No r|R)eminders .*come/).textContent,
  ]
  await open({ step: 'alerts' }, { settings })
  expect(told()).toEqual([false, 'No reminders or alerts come for what you follow.'])
  // The default is still silent, but Rovers has a level of its own that allows reminders, and this
  // one team is enough to bring the choice back.
  receive({ step: 'alerts' }, { settings, follows: FollowsState.decodeOrThrow({ teams }) })
  expect(told()).toEqual([true, 'Reminders come as notifications.'])
})

test('where notifications are off, the way to the system’s settings stands in place of a test', async () => {
  await open({ step: 'alerts', permission: 'denied' })
  // Hides the imported test inside this body; here it looks up the button, anew at every call.
  const test = () => screen.queryByRole('button', { name: 'Send a test alert' })
  expect([test(), screen.queryByText('Notifications are off')?.tagName]).toEqual([null, 'STRONG'])
  calls = []
  // Coming back to the window is when the permission may have been changed in the system's
  // settings, so it is asked for again.
  fireEvent.focus(window)
  expect(paths()).toEqual(['onboarding.refreshPermission'])
  receive({ step: 'alerts', permission: 'allowed' })
  await click(test()!)
  expect(screen.getByText(/^Sent\./).role).toBe('status')
})

test('the start at sign-in shows what the system made of it', async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  // Read by the startup.state handler at each call, so a later change is what the page sees when
  // it asks again.
  let state = 'notRegistered'
  answers['startup.managedByWindows'] = () => false
  answers['startup.state'] = () => state
  await open({ step: 'alerts' })
  const startAtSignIn = screen.getByRole<HTMLInputElement>('switch', {
    name: 'Start Tallyfin when I sign in',
  })
  // The second value is undefined as long as no message about the switch is shown.
  const told = () => [
    startAtSignIn.checked,
    screen.queryByText(/turned off|could not change|would not change/)?.role,
  ]
  // The throw reaches the page as a rejected call: the switch stays off and a message says so.
  answers['startup.setEnabled'] = () => {
    throw new Error('refused')
  }
  await click(startAtSignIn)
  expect(told()).toEqual([false, 'status'])
  // Waiting for approval counts as switched on, but the message stays to say that something is
  // still to be done.
  answers['startup.setEnabled'] = () => {
    state = 'requiresApproval'
    return { kind: 'needsApproval', message: '' }
  }
  await click(startAtSignIn)
  expect(told()).toEqual([true, 'status'])
})
