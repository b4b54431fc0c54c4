// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { AppShell } from './AppShell'
import { NavigationPane } from './NavigationPane'

// Unmounting also takes the shell's listeners off the window, where they would answer the keys of
// later tests. The hover test fakes the timers, so the real ones are put back here.
afterEach(() => {
  cleanup()
  vi.useRealTimers()
})

/**
 * The textarea gives the tests a place to type outside the search box, which starts with three
 * letters in it.
 */
function show(canGoBack: boolean, bare = false) {
  const calls = { onNavigate: vi.fn(), onBack: vi.fn(), onSearchChange: vi.fn(), onSearchSubmit: vi.fn() }
  render(
    <AppShell selected="browse" canGoBack={canGoBack} bare={bare} search="ars" {...calls}>
      <textarea aria-label="Notes" />
    </AppShell>,
  )
  return calls
}

test.each([
  ['Alt and Left', { key: 'ArrowLeft', altKey: true }, 'Notes', true],
  ['Backspace', { key: 'Backspace' }, undefined, true],
  ['Backspace while typing', { key: 'Backspace' }, 'Notes', false],
  ['the keyboard’s Back', { key: 'BrowserBack' }, 'Notes', true],
  ['Left', { key: 'ArrowLeft' }, undefined, false],
])('%s', (_, key, label, goesBack) => {
  // Looked up anew at each call, because the second render below makes another textarea.
  const target = () => (label ? screen.getByLabelText(label) : document.body)
  const { onBack } = show(true)
  fireEvent.keyDown(target(), key)
  expect(onBack).toHaveBeenCalledTimes(goesBack ? 1 : 0)

  cleanup()
  // With nowhere to go back to, the key must keep its usual effect: `fireEvent` returns true only
  // where nobody called `preventDefault`.
  const nowhere = show(false)
  expect(fireEvent.keyDown(target(), key)).toBe(true)
  expect(nowhere.onBack).not.toHaveBeenCalled()
})

test('nothing goes back behind the welcome or a dialog', () => {
  const goBack = () => {
    fireEvent.keyDown(document.body, { key: 'ArrowLeft', altKey: true })
    fireEvent.mouseUp(document.body, { button: 3 })
  }
  // There is a page to go back to here, so only the bare frame can be what stops it.
  const welcome = show(true, true)
  goBack()
  cleanup()
  const { onBack } = show(true)
  // A plain element with `aria-modal` is enough, since the shell looks for one in the document at
  // each press. For the same reason going back works again as soon as it is removed, without a new
  // render.
  const dialog = document.body.appendChild(document.createElement('div'))
  dialog.setAttribute('aria-modal', 'true')
  goBack()
  dialog.remove()
  expect([welcome.onBack, onBack].map(({ mock }) => mock.calls.length)).toEqual([0, 0])
  goBack()
  // Once by the key and once by the mouse.
  expect(onBack).toHaveBeenCalledTimes(2)
})

test('the mouse goes back with its fourth button', () => {
  const { onBack } = show(true)
  fireEvent.mouseUp(document.body, { button: 0 })
  expect(onBack).not.toHaveBeenCalled()
  // Buttons count from 0, so 3 is the fourth.
  fireEvent.mouseUp(document.body, { button: 3 })
  expect(onBack).toHaveBeenCalledTimes(1)
})

test('the search box takes the focus from anywhere and empties on Escape', () => {
  const { onSearchChange, onSearchSubmit } = show(false)
  const box = screen.getByRole<HTMLInputElement>('searchbox', { name: 'Search teams, players and leagues' })
  fireEvent.keyDown(screen.getByLabelText('Notes'), { key: 'k', ctrlKey: true })
  expect(document.activeElement).toBe(box)
  // All three letters of "ars" are selected, so that typing replaces them.
  expect([box.selectionStart, box.selectionEnd]).toEqual([0, 3])
  fireEvent.keyDown(box, { key: 'Enter' })
  expect(onSearchSubmit).toHaveBeenCalledWith('ars')
  fireEvent.keyDown(box, { key: 'Escape' })
  // Exactly one call: if the box emptied itself as well, there would be a second.
  expect(onSearchChange.mock.calls).toEqual([['']])
})

test('only the folded pane names its items on hover', () => {
  vi.useFakeTimers()
  const pane = (rail: boolean) => (
    <NavigationPane name="Tallyfin" rail={rail} selected="browse" onNavigate={() => {}} />
  )
  const { rerender } = render(pane(false))
  // The 300 ms of fake time let the tooltip's delay run out, and `act` lets React draw the result
  // before it is read.
  const hover = (enters: boolean) => {
    const item = screen.getByRole('button', { name: 'Settings' })
    if (enters) fireEvent.pointerEnter(item)
    else fireEvent.pointerLeave(item)
    act(() => vi.advanceTimersByTime(300))
    return screen.queryByRole('tooltip')?.textContent
  }
  expect([hover(true), hover(false)]).toEqual([undefined, undefined])
  rerender(pane(true))
  // Folding by itself must not bring up a hint; it takes a new hover.
  expect(screen.queryByRole('tooltip')).toBeNull()
  expect([hover(true), hover(false)]).toEqual(['Settings', undefined])
})

test('the welcome has nothing to navigate with', () => {
  show(false, true)
  expect(screen.queryByRole('navigation')).toBeNull()
  // The Back button is left out and not just disabled, as a disabled one would still be found by
  // its role.
  expect(screen.queryAllByRole('button')).toEqual([])
  expect(screen.queryByRole('searchbox')).toBeNull()
  expect(screen.getByText('Tallyfin')).toBeDefined()
})
