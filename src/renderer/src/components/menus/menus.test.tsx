// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeAll, expect, test, vi } from 'vitest'
import { ReminderLead } from '../../../../core/model/ReminderLead'
import { ReminderRule } from '../../../../core/model/ReminderRule'
import { withoutMotion } from '../../../../testing/withoutMotion'
import { AlarmMenuButton, type AlarmMenuProps } from './AlarmMenuButton'
import { ReminderMenuButton } from './ReminderButtons'
import { RowMenu } from './RowMenu'
import { RowMenuItems } from './RowMenuItems'

beforeAll(withoutMotion)
afterEach(cleanup)

/**
 * No minutes also makes the second argument false, so `ruleOf([])` is the rule of a match whose
 * reminders are off.
 */
const ruleOf = (minutes: number[], sound?: string) =>
  ReminderRule.make(minutes.map(ReminderLead.make), minutes.length > 0, sound)
/**
 * The tests' titles and expected rules rest on this lead: a first choice of 1 h gives 15 and 60.
 */
const inherited = ruleOf([15])

/**
 * Clicks in the order given, so a submenu's title has to come before an item inside it. A title
 * that is missing, or there twice, throws.
 */
const choose = (...titles: string[]) => {
  for (const name of titles) fireEvent.click(screen.getByText(name))
}
/**
 * Throws when nothing is ticked, so it suits only menus with at least one tick.
 */
const ticked = () =>
  screen.getAllByRole('menuitemcheckbox', { checked: true }).map((item) => item.textContent)

/**
 * Opens the menu and returns the spy that the choices end in. The summary is fixed, so the button
 * has the same name whatever the rule.
 */
function openReminders(rule?: ReminderRule, isMuted = false) {
  const onSet = vi.fn()
  const menu = { rule, inherited, allowsInherit: true, sounds: true, isMuted, onSet }
  render(<ReminderMenuButton state={{ bell: 'on', summary: 'Default (15 min)' }} menu={menu} />)
  fireEvent.click(screen.getByRole('button', { name: 'Reminders, Default (15 min)' }))
  return onSet
}

const inherits = 'Use default (15 min)'

// The last column holds the arguments of the one call expected. `[undefined]` is a call that
// passes undefined, as when the last thing of its own is taken away; `[]` is a call without
// arguments, as the way back to the inherited rule makes it; 'nothing' is no call at all. A custom
// lead replaces the custom one before it and leaves the presets: 15 and 30 become 15 and 120.
test.each<[string, ReminderRule | undefined, string[], (ReminderRule | undefined)[] | 'nothing']>([
  ['a first choice starts from what is inherited', undefined, ['1 h before'], [ruleOf([15, 60])]],
  ['the only lead taken away turns reminders off', ruleOf([60]), ['1 h before'], [ruleOf([])]],
  ['off while inheriting', undefined, ['Off'], [ruleOf([])]],
  ['off when it is off', ruleOf([]), ['Off'], 'nothing'],
  ['off keeps the sound', ruleOf([60], 'horn'), ['Off'], [ruleOf([], 'horn')]],
  ['inherits again', ruleOf([60]), [inherits], []],
  ['inherits already', undefined, [inherits], 'nothing'],
  ['another custom lead', ruleOf([15, 30]), ['Custom', '2 h before'], [ruleOf([15, 120])]],
  ['the same custom lead', ruleOf([30]), ['Custom', '30 min before'], [ruleOf([])]],
  ['a sound', undefined, ['Sound', 'Horn'], [ruleOf([15], 'horn')]],
  ['the same sound', ruleOf([60], 'horn'), ['Sound', 'Horn'], 'nothing'],
  [
    'the default sound, and nothing is its own any more',
    ruleOf([15], 'horn'),
    ['Sound', 'Default'],
    [undefined],
  ],
])('reminders: %s', (_, rule, titles, expected) => {
  const onSet = openReminders(rule)
  choose(...titles)
  // Compares the whole list of calls, so a second call fails as well.
  expect(onSet.mock.calls).toEqual(expected === 'nothing' ? [] : [expected])
})

// Without the mute the same click does nothing, as the row 'inherits already' has it.
test('what a muted match inherits can be chosen though it is ticked', () => {
  const onSet = openReminders(undefined, true)
  choose(inherits)
  expect(onSet).toHaveBeenCalledOnce()
})

test('the reminder menu bears the name of its button, and ticks what is in effect', () => {
  openReminders()
  expect(screen.getByRole('menu', { name: 'Reminders, Default (15 min)' })).toBeDefined()
  expect(ticked()).toEqual([inherits, '15 min before'])
  cleanup()
  openReminders(ruleOf([], 'horn'))
  // The horn has its tick inside the sound submenu, which is closed here.
  expect(ticked()).toEqual(['Off'])
})

const off = { isOn: false, disabled: false }

/**
 * Opens the alarm's menu by its button's name. `props` are spread last, so a case can replace what
 * is set here. What comes back clicks one title and lists the calls made so far.
 */
function openAlarm(name: string, props: Partial<AlarmMenuProps>) {
  const calls = {
    onArm: vi.fn(),
    onDisarm: vi.fn(),
    onStart: vi.fn(),
    onStop: vi.fn(),
    onSetOpenStream: vi.fn(),
  }
  const { partOfMatchNight = false } = props
  // `openStream` is true throughout: with match night off it still shows no tick, and with it on a
  // click asks for false.
  const matchNight = { isOn: partOfMatchNight, openStream: true, ...calls }
  render(
    <AlarmMenuButton
      switchState={off}
      offersAlarm
      partOfMatchNight={partOfMatchNight}
      matchNight={matchNight}
      {...calls}
      {...props}
    />,
  )
  fireEvent.click(screen.getByRole('button', { name }))
  return (title: string) => {
    choose(title)
    // Each call becomes its spy's name and then its arguments, such as `['onArm', 15]`. They are
    // grouped by spy, not by time, and add up from press to press.
    return Object.entries(calls).flatMap(([call, { mock }]) => mock.calls.map((args) => [call, ...args]))
  }
}

// The columns are the button's name, the props, the ticks before the click, the title clicked and
// the calls it makes. The alarm for the match itself is armed with a lead of 0.
test.each<[string, Partial<AlarmMenuProps>, string[], string, unknown[][]]>([
  ['Alarm, Off', {}, [], 'Alarm for this match', [['onArm', 0]]],
  ['Alarm, Off', {}, [], '15 min before', [['onArm', 15]]],
  ['Alarm, Off', {}, [], 'Open the stream at kick-off', []],
  [
    'Alarm, 5 min before',
    { leadMinutes: 5, switchState: { isOn: true, disabled: false } },
    ['Alarm for this match', '5 min before'],
    'Alarm for this match',
    [['onDisarm']],
  ],
  ['Alarm, 5 min before', { leadMinutes: 5 }, ['5 min before'], '5 min before', []],
  [
    'Alarm, Match night',
    { partOfMatchNight: true },
    ['Match night', 'Open the stream at kick-off'],
    'Open the stream at kick-off',
    [['onSetOpenStream', false]],
  ],
])('%s', (name, props, ticks, title, calls) => {
  const press = openAlarm(name, props)
  expect(
    screen.queryAllByRole('menuitemcheckbox', { checked: true }).map((item) => item.textContent),
  ).toEqual(ticks)
  expect(press(title)).toEqual(calls)
})

test('match night holds on to its alarm, and says so', () => {
  const switchState = { isOn: true, disabled: true, caption: 'Part of match night' }
  const press = openAlarm('Alarm, Match night', { leadMinutes: 0, partOfMatchNight: true, switchState })
  const item = screen.getByRole('menuitemcheckbox', {
    name: 'Alarm for this match',
    description: 'Part of match night',
  })
  // The item is still in the menu and can be clicked, so the last line has to show that the click
  // does nothing.
  expect(item.getAttribute('aria-disabled')).toBe('true')
  const description = 'Rings at the start and mutes other sports.'
  expect(screen.getByRole('menuitemcheckbox', { name: 'Match night', description })).toBeDefined()
  expect([press('Alarm for this match'), press('15 min before')]).toEqual([[], []])
})

test('a row’s menu opens by the mouse and the keyboard, and gives the focus back', () => {
  const onToggle = vi.fn()
  const onOpen = vi.fn()
  render(
    <RowMenu items={<RowMenuItems pin={{ title: 'Pin', onToggle }} />}>
      <button type="button" onClick={onOpen}>
        Match
      </button>
    </RowMenu>,
  )
  const row = screen.getByRole('button')
  // The row needs the focus before the menu opens, or there would be nothing to give back.
  row.focus()
  for (const open of [
    () => fireEvent.contextMenu(row),
    () => fireEvent.keyDown(row, { key: 'F10', shiftKey: true }),
  ]) {
    // On the second pass this also shows that the choice closed the menu.
    expect(screen.queryByRole('menu')).toBeNull()
    open()
    const item = screen.getByRole('menuitem', { name: 'Pin' })
    // A fired click moves no focus, so it is put into the menu by hand.
    item.focus()
    fireEvent.click(item)
    expect(document.activeElement).toBe(row)
  }
  // One pin for each way of opening, and the row's own button was never clicked.
  expect([onToggle.mock.calls.length, onOpen.mock.calls.length]).toEqual([2, 0])
})
