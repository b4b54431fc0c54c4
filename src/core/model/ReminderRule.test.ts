/*
 * Pins down how reminder rules are decoded, encoded, normalised and compared. `lead` turns plain
 * minutes into records, so the tables can list numbers.
 */
import { expect, it } from 'vitest'
import { ReminderLead } from './ReminderLead'
import { ReminderRule } from './ReminderRule'
import { ShortcutAction } from './ShortcutAction'

const lead = ReminderLead.make

it('a stored rule keeps what it can', () => {
  expect(ReminderRule.decode({})).toStrictEqual(ReminderRule.standard)
  // A wrong sound or a blank shortcut name is dropped alone; the rest of the rule survives.
  const odd = { leads: [30], sound: 7, shortcut: { name: ' ', at: 'kickOff' } }
  expect(ReminderRule.decode(odd)).toStrictEqual(ReminderRule.make([lead(30)], true))
  // Leads have a default but no leniency: 15.5 isn't whole, so the entire rule fails.
  expect(ReminderRule.decode({ leads: [15.5] })).toBeUndefined()
  expect(ReminderRule.encode(ReminderRule.make([lead(60)], true, 'Bell'))).toStrictEqual({
    leads: [60],
    enabled: true,
    sound: 'Bell',
  })
  expect(() => ShortcutAction.decodeOrThrow({ name: '', at: 'kickOff' })).toThrow('no Shortcut name')
  expect(() => ShortcutAction.decodeOrThrow({ name: 'Lights', at: 'kickoff' })).toThrow(
    'Unknown case: kickoff',
  )
})

// In the first row the second 60 is a duplicate, 20,000 exceeds 10,080, and 45 takes the single
// custom place before 30. Sorting then gives 15, 45, 60.
it.each([
  [[60, 15, 60, 20_000, 45, 30], true, [15, 45, 60], true],
  [[10_080, 0], true, [0, 10_080], true],
  [[-5], true, [], false],
  [[15], false, [15], false],
])('leads %j, on: %j, read as %j, on: %j', (stored, enabled, leads, isOn) => {
  const rule = ReminderRule.make(stored.map(lead), enabled, 'Bell')
  expect(ReminderRule.normalised(rule)).toStrictEqual(ReminderRule.make(leads.map(lead), isOn, 'Bell'))
  expect(ReminderRule.effectiveLeads(rule)).toEqual(isOn ? leads.map(lead) : [])
})

it('rules are equal when they say the same in the same order', () => {
  const rule = (...minutes: number[]) => ReminderRule.make(minutes.map(lead), true)
  expect(ReminderRule.equals(rule(15, 60), { ...rule(15, 60), sound: undefined })).toBe(true)
  expect(ReminderRule.equals(rule(15, 60), rule(60, 15))).toBe(false)
})
