// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { SettingsCard } from './SettingsCard'
import { SettingsExpander, SettingsExpanderItem } from './SettingsExpander'
import { SettingsSwitch } from './SettingsSwitch'

// Unmounts what a test rendered, so that the next test's queries don't find it as well.
afterEach(cleanup)

test('a switch bears its card’s words and shows what its caller holds', () => {
  const onChange = vi.fn()
  const card = (description?: string) => (
    <SettingsCard
      title="Goals"
      description={description}
      control={(ids) => <SettingsSwitch {...ids} checked={false} onChange={onChange} />}
    />
  )
  // The caller holds `checked` at false and never follows the click, so the switch must ask for
  // true and still stay off.
  const { rerender, container } = render(card('Every goal.'))
  const toggle = () => screen.getByRole<HTMLInputElement>('switch', { name: 'Goals' })
  expect(document.getElementById(toggle().getAttribute('aria-describedby')!)?.textContent).toBe('Every goal.')
  fireEvent.click(toggle())
  expect(onChange.mock.calls).toEqual([[true]])
  // The text runs together because it joins title, description and state word; "Off" counts here
  // although it is hidden from screen readers.
  expect([toggle().checked, container.textContent]).toEqual([false, 'GoalsEvery goal.Off'])
  // Without a description the attribute must go, or it would point at an id that no element bears.
  rerender(card())
  expect(toggle().hasAttribute('aria-describedby')).toBe(false)
})

// The first click lands on the words and bubbles up to the button; the second meets the disabled
// button, so the count stays at one.
test('a card that is a button takes no click while disabled', () => {
  const onClick = vi.fn()
  const { rerender } = render(<SettingsCard title="Hide scores" onClick={onClick} />)
  fireEvent.click(screen.getByText('Hide scores'))
  rerender(<SettingsCard title="Hide scores" onClick={onClick} disabled />)
  fireEvent.click(screen.getByRole('button', { name: 'Hide scores' }))
  expect(onClick).toHaveBeenCalledTimes(1)
})

test('an expander opens by its header and its chevron, not by its control', () => {
  const [onChange, onExpandedChange] = [vi.fn(), vi.fn()]
  // Called without an argument it leaves `expanded` undefined, and the expander holds its own
  // state; with a boolean the caller holds it.
  const expander = (expanded?: boolean) => (
    <SettingsExpander
      title="Reminders"
      control={(ids) => <SettingsSwitch {...ids} checked onChange={onChange} />}
      expanded={expanded}
      onExpandedChange={onExpandedChange}
    >
      <SettingsExpanderItem title="Sound" />
    </SettingsExpander>
  )
  const { rerender } = render(expander())
  // Queries by role pass over hidden elements, so a closed group isn't found.
  const isOpen = () => screen.queryByRole('group', { name: 'Reminders' }) !== null
  const chevron = screen.getByRole('button', { name: 'Reminders' })
  // The switch is on, so its click asks for false. The wrapper round the control stops that click
  // before the header can toggle.
  fireEvent.click(screen.getByRole('switch'))
  expect([onChange.mock.calls, isOpen()]).toEqual([[[false]], false])
  fireEvent.click(screen.getByText('Reminders'))
  expect([isOpen(), chevron.getAttribute('aria-expanded')]).toEqual([true, 'true'])
  // The chevron has no handler of its own: its click bubbles to the header, which toggles once.
  fireEvent.click(chevron)
  expect(isOpen()).toBe(false)
  expect(onExpandedChange.mock.calls).toEqual([[true], [false]])

  // Now the caller holds it shut: the click reports true, yet nothing opens.
  rerender(expander(false))
  fireEvent.click(chevron)
  expect(isOpen()).toBe(false)
  expect(onExpandedChange).toHaveBeenLastCalledWith(true)
})
