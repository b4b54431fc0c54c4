/*
 * Tests the version comparison, the choice of notice that rests on it, and the words of a Focus.
 * The version cases include input that cannot be compared, since the notice rules depend on
 * getting undefined for it.
 */
import { expect, it } from 'vitest'
import { AppVersion } from './AppVersion'
import { FocusCopy } from './FocusCopy'
import { NoticeRules } from './NoticeRules'

it('compares versions number by number', () => {
  // Missing parts count as 0 and leading zeros are ignored. The two longest numbers that compare
  // differ by one and would be equal as JavaScript numbers, so they show that no precision is
  // lost.
  const cases: [string, string, boolean | undefined][] = [
    ['1.4.2', '1.5', true],
    ['1.2', '1.2.0', false],
    ['1.10', '1.9', false],
    ['2', '1.99.99', false],
    ['6', '007', true],
    ['1', '9223372036854775807', true],
    ['9223372036854775806', '9223372036854775807', true],
    ['1', '9223372036854775808', undefined],
    ['1', '1.5-beta', undefined],
    ['1', '1.5.0.1', undefined],
    ['1', '', undefined],
    ['dev', '1', undefined],
  ]
  for (const [version, than, expected] of cases) {
    // Both versions stand in the compared arrays so that a failure names its pair.
    expect([version, than, AppVersion.isOlder(version, than)]).toEqual([version, than, expected])
  }
})

it('shows a notice until its text is dismissed, and an update only to older builds', () => {
  const { presentation } = NoticeRules
  const update = { message: 'Please update', minVersion: '1.5', url: 'https://service.example' }
  expect(presentation(update, '1.4.2')).toEqual({
    kind: 'update',
    message: 'Please update',
    url: 'https://service.example',
  })
  // A build at minVersion itself needs no update.
  expect([presentation(update, '1.5'), presentation(update, 'dev')]).toEqual([undefined, undefined])
  // Only the exact text hides the notice: "Hello!" does not dismiss "Hello".
  expect([undefined, 'Hello!', 'Hello'].map((text) => presentation({ message: 'Hello' }, '1', text))).toEqual(
    [{ kind: 'announcement', message: 'Hello' }, { kind: 'announcement', message: 'Hello' }, undefined],
  )
})

it('words a Focus', () => {
  // Covers an override with every part, with one, and with `remindersOnly` false, which adds no
  // words.
  expect([
    FocusCopy.headerLine({ scores: 'justRemindMe', remindersOnly: true, muteSport: 'football' }),
    FocusCopy.headerLine({ scores: 'liveWithMe', remindersOnly: false }),
    FocusCopy.headerLine({ remindersOnly: false }),
    FocusCopy.filterSummary(undefined, true, 'esports'),
    FocusCopy.filterSummary(),
  ]).toEqual([
    'Focus: scores hidden · reminders only · football muted',
    'Focus: scores shown',
    undefined,
    'reminders only · esports muted',
    'Changes nothing',
  ])
})
