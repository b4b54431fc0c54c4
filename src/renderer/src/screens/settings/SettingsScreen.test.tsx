// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen, within } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { FollowedTeam } from '../../../../core/follows/FollowedTeam'
import { FollowsState } from '../../../../core/follows/FollowsState'
import type { HealthIssue } from '../../../../core/health/HealthIssue'
import { ReminderLead } from '../../../../core/model/ReminderLead'
import { ReminderRule } from '../../../../core/model/ReminderRule'
import { AppSettings } from '../../../../core/settings/AppSettings'
import { DigestSettings } from '../../../../core/settings/DigestSettings'
import { type AppStateData, initialData } from '../../../../core/snapshot/AppStateData'
import type { SnapshotSections } from '../../../../shared/AppSnapshot'
import { appSnapshot, snapshotSections } from '../../../../testing/snapshot'
import { nav } from '../../app/navigation/nav'
import { snapshotStore } from '../../app/snapshot/SnapshotStore'
import { SettingsScreen } from './SettingsScreen'

// Fixes the list of zones, so the tests don't depend on the machine. Vitest lifts this call above
// the imports, which is why it works from here.
vi.mock('../../app/system/knownTimeZones', () => ({ knownTimeZones: () => ['Asia/Tokyo', 'Europe/London'] }))

const base = snapshotSections()
/**
 * Counts on through all tests, since they share one snapshot store.
 */
let revision = 0
/**
 * What the screen asked of the main process, each entry being the path followed by its arguments.
 */
let calls: unknown[][]
/**
 * What the stub answers, by path. A path that isn't here gives undefined, an Error is thrown, and
 * a promise keeps the call open until it settles.
 */
let answers: Record<string, unknown>

beforeEach(() => {
  calls = []
  answers = { 'startup.state': 'enabled', 'settings.displays': [] }
  const call = async (path: string, args: unknown[]) => {
    calls.push([path, ...args])
    const answer = answers[path]
    if (answer instanceof Error) throw answer
    return answer
  }
  vi.stubGlobal('tallyfin', { call })
})
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

/**
 * Sends a whole snapshot built from the defaults plus what is given. Nothing carries over from an
 * earlier call, so a second one that leaves a setting out puts it back to its default.
 */
function receive(
  settings: Partial<AppSettings> = {},
  sections: Partial<SnapshotSections> = {},
  state: Partial<AppStateData> = {},
) {
  revision += 1
  // Marks all of these sections as new each time, so a test needn't say which of them it changed.
  const versions = Object.fromEntries(
    ['settings', 'health', 'follows', 'scoreBar', 'build', 'state.sports'].map((name) => [name, revision]),
  )
  // The usage notice counts as seen unless a test says otherwise. If not, the About group would
  // send a call of its own on mounting.
  const stored = { ...AppSettings.make(), usageNoticeSeen: true, ...settings }
  // Settings and state come after the spread, so they win over anything of the same name in the
  // sections.
  const whole = { ...sections, settings: stored, state: { ...initialData, ...state } }
  act(() => snapshotStore.receive(appSnapshot(whole, revision, versions)))
}

/**
 * Mounting makes calls of its own, such as the health check. They are dropped here, so that a test
 * sees just those that its own actions cause.
 */
async function show(...news: Parameters<typeof receive>) {
  receive(...news)
  await act(async () => void render(<SettingsScreen />))
  calls = []
}

/**
 * A switch is a checkbox input with a role, so plain checkboxes are those without one. Buttons
 * with aria-expanded, which open something, are left out.
 */
const kinds = {
  button: 'button:not([aria-expanded])',
  checkbox: 'input[type=checkbox]:not([role])',
  field: 'input[readonly]',
  select: 'select',
  slider: 'input[type=range]',
  switch: 'input[role=switch]',
}

/** By the words that a screen reader has for it. Asking for roles would take seconds on a page of this size. */
function control(kind: keyof typeof kinds, name: string, card?: string): HTMLInputElement {
  // Looks through one kind of control for an exact name. The same name can stand in several cards,
  // as "Esports" does under "Your sports" and "Alert levels", so a card narrows the search to the
  // nearest group with that name. Anything but a single hit fails the test, with the kind and name
  // in the message.
  const all = Array.from(document.querySelectorAll<HTMLInputElement>(kinds[kind]))
  const inCard = (element: Element) =>
    card === undefined || wordsOf(element.closest('[role=group]') ?? element) === card
  const found = all.filter((element) => wordsOf(element) === name && inCard(element))
  expect(found, `${kind} "${name}"`).toHaveLength(1)
  return found[0]!
}

/**
 * An aria-label wins, then the element that aria-labelledby points to, then the first label of an
 * input, and last the element's own text.
 */
function wordsOf(element: Element): string | null | undefined {
  const label = document.getElementById(element.getAttribute('aria-labelledby') ?? '')
  const words = label ?? (element as HTMLInputElement).labels?.[0] ?? element
  return element.getAttribute('aria-label') ?? words.textContent
}

/**
 * Changing a list is synchronous, whereas a press has to be awaited, because what follows a click
 * may depend on an answer.
 */
const choose = (name: string, value: string, card?: string) =>
  fireEvent.change(control('select', name, card), { target: { value } })
const press = (kind: keyof typeof kinds, name: string, card?: string) =>
  act(async () => void fireEvent.click(control(kind, name, card)))

test('each control asks for the one thing it is about', async () => {
  // Starts as on, so that pressing the switch asks for false.
  const bar = { ...base.scoreBar, hidesOverFullScreen: true }
  // Three muted matches give the button its "(3)", and the sound set for esports is the one that
  // its play button must preview.
  await show(
    { mutedUntil: { a: 0, b: 0, c: 0 }, sportSounds: { esports: 'gong' } },
    { scoreBar: bar, build: { ...base.build, discordConfigured: true } },
  )

  await press('switch', 'Esports', 'Your sports')
  choose('Scores', 'justRemindMe')
  choose('Time zone', 'Asia/Tokyo')
  choose('Teams and players', 'silent')
  choose('Custom reminder', '45')
  choose('Open the stream at kick-off:', 'window')
  choose('Sound for football', 'horn')
  choose('Show the score bar', 'animations')
  // The slider counts in percent and the call in a factor: 130 is sent as 1.3.
  fireEvent.change(control('slider', 'Size of the score bar'), { target: { value: '130' } })
  choose('Football', 'everyMoment', 'Alert levels')
  // The preset is sent in minutes, so one hour goes out as 60.
  await press('checkbox', '1 h before')
  for (const name of [
    'Show logos and flags',
    'Weekly plan',
    'Quiet hours',
    'Mute Football reminders and alerts',
    'Hide the score bar while an app is full screen',
    'Show my match on Discord',
  ]) {
    await press('switch', name)
  }
  await press('button', 'Unmute all matches (3)')
  await press('button', 'Play Sound for esports')
  // Compares the whole list in order, so a control that sends twice, or sends something extra,
  // fails too. Digests and quiet hours send just the field that changed, not the whole object.
  expect(calls).toEqual([
    ['onboarding.toggleFavourite', 'esports'],
    ['quick.setScoresHidden', true],
    ['settings.set', 'timeZoneId', 'Asia/Tokyo'],
    ['settings.setDefaultAlertLevel', 'silent'],
    ['settings.chooseCustomReminder', 45],
    ['settings.set', 'alarmOpensStream', 'window'],
    ['settings.setSportSound', 'football', 'horn'],
    ['bar.setShows', 'animations'],
    ['bar.setScale', 1.3],
    ['settings.setSportAlertLevel', 'everyMoment', 'football'],
    ['settings.toggleReminderPreset', 60],
    ['settings.set', 'showArtwork', false],
    ['settings.set', 'digests', { weeklyEnabled: true }],
    ['settings.set', 'quietHours', { enabled: true }],
    ['following.setSportMuted', 'football', true],
    ['bar.setHidesOverFullScreen', false],
    ['settings.set', 'discordPresence', true],
    ['settings.unmuteAllMatches'],
    ['shell.previewSound', 'gong'],
  ])
})

test('a choice of none or of the system goes as null, a time as its minute, a day as its number', async () => {
  // Values that the lists may not offer by themselves: a zone outside the mocked two, a lead of 20
  // minutes, and 1381 minutes, which is 23:01.
  await show({
    timeZoneId: 'Mars/Olympus',
    sportSounds: { esports: 'bell' },
    sportAlertLevels: { esports: 'silent' },
    quietHours: { enabled: true, startMinutes: 1381, endMinutes: 420 },
    digests: { ...DigestSettings.make(), weeklyEnabled: true, overnightEnabled: true },
    defaultReminderRule: ReminderRule.make([ReminderLead.make(20)], true),
  })
  // The text of the picked option, where the value alone wouldn't tell what a person reads.
  const shown = (name: string) =>
    (control('select', name) as unknown as HTMLSelectElement).selectedOptions[0]!.text
  // What only the settings file can hold shows as it is.
  expect(control('select', 'Time zone').value).toBe('Mars/Olympus')
  expect(shown('Custom reminder')).toBe('20 min before')
  expect(control('select', 'From').value).toBe('1381')
  choose('Time zone', '')
  choose('Sound for esports', '')
  // Times are minutes since midnight: 450 is 7:30, 1320 is 22:00 and 390 is 6:30.
  choose('To', '450')
  choose('Esports', 'inherit', 'Alert levels')
  choose('Custom reminder', '-1')
  choose('From', '1320')
  choose('Overnight results time', '390')
  // Days are numbered from 1 for Sunday, which makes 6 Friday.
  choose('Weekly plan day', '6')
  // No new snapshot has come since the pick, so this also shows that the list keeps it meanwhile.
  expect(shown('Weekly plan day')).toBe('Friday')
  expect(calls).toEqual([
    ['settings.set', 'timeZoneId', null],
    ['settings.setSportSound', 'esports', null],
    ['settings.set', 'quietHours', { endMinutes: 450 }],
    ['settings.setSportAlertLevel', null, 'esports'],
    ['settings.chooseCustomReminder', null],
    ['settings.set', 'quietHours', { startMinutes: 1320 }],
    ['settings.set', 'digests', { overnightMinute: 390 }],
    ['settings.set', 'digests', { weeklyDay: 6 }],
  ])
})

test('a list stays at the last pick until its answer has come', async () => {
  const level = () => control('select', 'Teams and players').value
  // Starts from a level that is neither of the two picks.
  await show({ defaultAlertLevel: 'everyMoment' })
  choose('Teams and players', 'bigMoments')
  choose('Teams and players', 'startAndResult')
  // The answer to the first pick arrives after the second was made. Following it would make the
  // list jump back for a moment.
  receive({ defaultAlertLevel: 'bigMoments' })
  expect(level()).toBe('startAndResult')
  // Now the last pick is confirmed, so the list follows the settings again, and a later change
  // from elsewhere shows.
  receive({ defaultAlertLevel: 'startAndResult' })
  receive({ defaultAlertLevel: 'silent' })
  expect(level()).toBe('silent')
})

test('what can’t be changed now is disabled, and says why', async () => {
  // Goes through control, so a row that is missing altogether fails instead of counting as
  // disabled.
  const usable = (...found: Parameters<typeof control>) => !control(...found).disabled
  const barRows = () => [
    usable('switch', 'Hide the score bar while an app is full screen'),
    usable('switch', 'Show the next match in the last hour before it starts'),
    usable('slider', 'Size of the score bar'),
    usable('switch', 'Show or hide the score bar with Ctrl+Alt+Shift+T'),
  ]
  // With the score bar off, its rows are disabled except the shortcut.
  await show({ spoilerMode: true, islandEnabled: false })
  expect(barRows()).toEqual([false, false, false, true])
  expect(usable('switch', 'Overnight results at')).toBe(false)
  // getByText throws when nothing matches, so these lines are checks without an expect.
  screen.getByText('Overnight results are off while scores are hidden.')
  screen.getByText('Goal, card and result alerts are off while scores are hidden.')
  for (const name of ['Copy pack link', 'Clear watch history']) expect(usable('button', name)).toBe(false)

  // Hidden scores are back at their default here, since receive starts afresh. What is tested is a
  // bar kept for scenes while animations are off: the next-match row has no use, and the words say
  // that the bar never appears.
  receive({ islandScenesOnly: true, animationsEnabled: false })
  expect(barRows()).toEqual([true, false, true, true])
  expect(usable('switch', 'Celebrate and commiserate with your teams')).toBe(false)
  screen.getByText(/so the score bar never appears/)
})

test('a shortcut that another program holds says so, until it works', async () => {
  const told = () => screen.queryByText(/uses? this shortcut/) !== null
  await show()
  // The snapshot's default shortcut isn't working, so the notice is there from the start.
  expect(told()).toBe(true)
  const shortcut = { ...base.scoreBar.shortcut, working: true }
  receive({}, { scoreBar: { ...base.scoreBar, shortcut } })
  expect(told()).toBe(false)
})

test('the words on hidden results name only the switch that there is', async () => {
  await show()
  // The caret ties the words to the start of the text, so nothing may come before them.
  screen.getByText(/^Watch later on a match keeps its result hidden/)
  expect(screen.queryByText(/Hide results/)).toBeNull()
})

test('sports come in the person’s order, under the service’s names', async () => {
  // The service names two sports, one of them differently from the app: cricket comes as "Test
  // cricket".
  const sports = [
    { key: 'cricket', name: 'Test cricket', live: true },
    { key: 'tennis', name: 'Tennis', live: true },
  ] as unknown as AppStateData['sports']
  // Noon UTC is 17:45 in Kathmandu, which is 5 hours 45 minutes ahead, hence "5:45 PM" below. The
  // far year keeps the mute from running out.
  const settings = { temporaryMutes: { tennis: Date.UTC(2100, 0, 1, 12) }, timeZoneId: 'Asia/Kathmandu' }
  await show({ favouriteSports: ['cricket', 'football'], ...settings }, {}, { sports })
  // In document order. The first select in a group is the general level, and the next four are the
  // sports: the favourites in their own order, then the rest.
  const levels = Array.from(document.querySelectorAll('[role=group] select'))
  const names = levels.slice(0, 5).map(wordsOf)
  expect(names).toEqual(['Teams and players', 'Test cricket', 'Football', 'Esports', 'Tennis'])
  screen.getByText('Cricket, Football')
  screen.getByText('Muted until 5:45 PM')
})

// A pack link carries football and esports, so a fan of tennis alone has nothing to put in one and
// reads what to follow instead.
test.each([
  ['tennis', /^Follow a football or esports team or competition to make a pack link/],
  ['football', /^Holds your football and esports teams and competitions. A file holds those of every sport/],
] as const)('the words on the pack link of a fan of %s say what travels in it', async (sport, words) => {
  const id = sport === 'tennis' ? 'at:tm:1' : 'fb:tm:1'
  const team = FollowedTeam.make({ id, name: 'One', sport, alertKinds: new Set() })
  await show({}, { follows: FollowsState.make({ teams: [team] }) })
  screen.getByText(words)
})

test('follows travel as files, one at a time', async () => {
  await show()
  // Takes the promise's resolve function below. That way the test decides when the export ends,
  // and can press other buttons while it is still open.
  let answer = (_: unknown) => {}
  answers['packs.exportFollows'] = new Promise((done) => {
    answer = done
  })
  await press('button', 'Export follows…')
  // The export hasn't been answered yet, so this press must not send anything.
  await press('button', 'Import follows…')
  expect(calls).toEqual([['packs.exportFollows']])
  await act(async () => answer('saved'))
  expect(screen.getByText('Your follows were saved to the file.').role).toBe('status')

  // The file can't be read, so the message has to appear in the same card as the description of
  // the files.
  answers['packs.importFollows'] = { kind: 'unreadable' }
  await press('button', 'Import follows…')
  const card = screen.getByText('That file is not a Tallyfin follows file.').parentElement!
  expect(card.textContent).toMatch(/^Save your follows to a file/)
  const preview = { followed: [] }
  answers['packs.importFollows'] = { kind: 'preview', preview }
  await press('button', 'Import follows…')
  // A readable file changes no follows here. Its preview opens as a page on the stack, and the
  // earlier failure message goes away.
  expect(nav.stack).toEqual([{ kind: 'followPack', preview }])
  expect(screen.queryByText('That file is not a Tallyfin follows file.')).toBeNull()
})

test('the start at sign-in is read again after each change', async () => {
  answers['startup.state'] = 'notRegistered'
  await show()
  const toggle = () => control('switch', 'Start Tallyfin when I sign in')
  // The answer to a change and the state read afterwards are set apart, so the test can tell which
  // of them the switch believes.
  answers['startup.setEnabled'] = { kind: 'failed', message: 'The start file is locked.' }
  await press('switch', 'Start Tallyfin when I sign in')
  screen.getByText('The start file is locked.')
  // The change failed and the state still reads as not registered, so the switch must not stay on.
  expect(toggle().checked).toBe(false)
  answers['startup.setEnabled'] = { kind: 'applied' }
  // "applied" alone carries no state. The switch can be on below only if the state was read anew.
  answers['startup.state'] = 'enabled'
  await press('switch', 'Start Tallyfin when I sign in')
  expect(toggle().checked).toBe(true)
  screen.getByText('Reminders and alerts only reach you while Tallyfin is running.')
})

test('health stands above everything while something is wrong', async () => {
  const issue = (kind: HealthIssue['kind'], fixes: HealthIssue['fixes']): HealthIssue => ({
    kind,
    fixes,
    severity: 'warning',
    ...{ title: `Title of ${kind}`, detail: 'Detail' },
  })
  // Doesn't use show, which would empty the calls: the one health check made on mounting is what
  // the next lines count.
  receive()
  await act(async () => void render(<SettingsScreen />))
  expect(calls.filter(([path]) => path === 'settings.recheckHealth')).toHaveLength(1)
  expect(screen.queryByText('Reminders health')).toBeNull()
  // One issue with two fixes and one with none, which still has to show its title.
  const issues = [issue('zoneMismatch', ['useDeviceZone', 'keepZone']), issue('keepingAwake', [])]
  receive({}, { health: { issues, fixMessage: 'Try once more.', lastChecked: Date.now() } })
  // Forgets the check made on mounting, so that the list below holds the two clicks alone.
  calls = []
  const card = within(screen.getByRole('region', { name: 'Reminders health' }))
  for (const text of ['Try once more.', 'Title of keepingAwake', /^Checked \d/]) card.getByText(text)
  fireEvent.click(card.getByRole('button', { name: "Keep Tallyfin's Zone" }))
  fireEvent.click(card.getByRole('button', { name: 'Check Now' }))
  expect(calls).toEqual([['banners.fixHealth', 'keepZone'], ['settings.recheckHealth']])
})

test('“Copied” is said only of what was copied', async () => {
  const team = FollowedTeam.make({
    id: 'fb:tm:42',
    name: 'Arsenal',
    sport: 'football',
    alertKinds: new Set(),
  })
  await show({ timeZoneId: 'Europe/London' }, { follows: FollowsState.make({ teams: [team] }) })
  // The feed names the followed team by its id and carries the chosen time zone.
  expect(control('field', 'Calendar feed').value).toBe(
    'https://service.test/ics?follow=fb:tm:42&tz=Europe/London&g=1',
  )
  // Stands for a copy that the browser refuses. The button must then keep its words.
  const copy = vi.fn(() => false)
  Object.assign(document, { execCommand: copy })
  await press('button', 'Copy link')
  control('button', 'Copy link')
  const clipboardData = new DataTransfer()
  // Acts as a browser would, sending a copy event with a clipboard to fill. dispatchEvent returns
  // false when a listener prevents the default, so this reports success only if the app took the
  // event over.
  copy.mockImplementation(() => {
    const event = Object.assign(new Event('copy', { cancelable: true }), { clipboardData })
    return !window.dispatchEvent(event)
  })
  await press('button', 'Copy link')
  control('button', 'Copied')
  // Checks what landed on the clipboard, not just what the button says.
  expect(clipboardData.getData('text/plain')).toContain('/ics?follow=fb:tm:42')
})
