// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { FeedbackKind } from '../../../../../core/ui/settings/FeedbackKind'
import { appSnapshot, snapshotSections } from '../../../../../testing/snapshot'
import { withoutMotion } from '../../../../../testing/withoutMotion'
import { closeFeedback, openFeedback } from '../../../app/feedbackForm'
import { snapshotStore } from '../../../app/snapshot/SnapshotStore'
import { FeedbackHost } from './FeedbackHost'

// Drives the feedback form through the page with a fake bridge behind it. A test calls show, which
// puts a snapshot in the store, renders the host and opens the form. What the form sends lands in
// sent, and the test decides through answer when and how the bridge replies. The store and the
// open form live outside the rendered tree, so the hooks around the tests and the growing revision
// keep one test from disturbing the next.
withoutMotion()

const details = { appVersion: '1.2.0', build: '1', macOS: '10', model: 'X1', hasNotch: false, installId: 'i' }
const derby: FeedbackKind = { kind: 'derby', home: 'Ajax', away: 'Feyenoord', competition: 'Eredivisie' }
/**
 * Never set back between tests, so that each snapshot is newer than the one the shared store got
 * before.
 */
let revision = 0
let sent: unknown[][]
let answer: (isTaken: boolean) => void

beforeEach(() => {
  sent = []
  const call = async (path: string, args: unknown[]) => {
    // Answered at once and not recorded, so that sent counts the feedback alone.
    if (path === 'settings.feedbackDetails') return details
    sent.push(args)
    // Stays open until the test calls answer, which holds the form in its sending phase for as
    // long as needed.
    return new Promise((done) => {
      answer = done
    })
  }
  vi.stubGlobal('tallyfin', { call })
  localStorage.clear()
})
afterEach(() => {
  // Comes before the cleanup, while the host is still there to draw the closing.
  act(closeFeedback)
  cleanup()
  vi.unstubAllGlobals()
})

async function show(kind?: FeedbackKind, supportEmail = 'help@tallyfin.test') {
  revision += 1
  const { build } = snapshotSections()
  act(() =>
    snapshotStore.receive(appSnapshot({ build: { ...build, supportEmail } }, revision, { build: revision })),
  )
  render(<FeedbackHost />)
  await open(kind)
}

const open = (kind?: FeedbackKind) => act(async () => openFeedback(kind))
// The kit hides what lies around an open dialog a little later, sometimes after the next one has opened.
const hidden = true
const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name, hidden })
const press = (name: string) => act(async () => void fireEvent.click(button(name)))
const write = (name: RegExp, value: string) => fireEvent.change(field(name), { target: { value } })
const field = (name: RegExp) => screen.getByRole<HTMLInputElement>('textbox', { name, hidden })
/**
 * The message box is named by its prompt, which begins differently for plain feedback and for a
 * derby.
 */
const [message, address] = [/^(Tell us|Eredivisie)/, /^Your email/]

test('only what can be read and answered is sent', async () => {
  await show()
  const canSend = () => !button('Send').disabled
  expect(canSend()).toBe(false)
  // Blanks, a line break and a control character do not make a message.
  write(message, ' \n\u0007 ')
  expect(canSend()).toBe(false)
  // The emoji takes two UTF-16 units, so the text has 4001. The cut drops the emoji whole and
  // leaves 3999, not 4000 with half a character at the end.
  write(message, `${'x'.repeat(3999)}👍`)
  expect([field(message).value.length, canSend()]).toEqual([3999, true])
  write(address, 'me@home')
  screen.getByText('Check the email address.')
  expect(canSend()).toBe(false)
  // Blanks are trimmed to no address at all, which is allowed.
  write(address, '  ')
  expect(canSend()).toBe(true)
})

test('what was not taken is kept to be tried again, and the address is remembered once it was', async () => {
  await show(derby)
  screen.getByText('Suggest a derby: Ajax v Feyenoord')
  write(address, ' me@home.test ')
  await press('Send')
  // A derby can go without a message, and the address goes out trimmed.
  expect(sent).toEqual([['', 'me@home.test', derby]])
  // Nothing closes the form now.
  fireEvent.keyDown(button('Sending…'), { key: 'Escape' })
  // The button keeps the focus while sending, so it can still be pressed, but that must not send a
  // second time.
  await press('Sending…')
  expect([sent.length, button('Cancel').disabled]).toEqual([1, true])
  await act(async () => answer(false))
  expect(screen.getByRole('alert', { hidden }).textContent).toContain(
    'copy it into an email to help@tallyfin.test.',
  )
  await press('Cancel')
  await open(derby)
  // The refused try stored no address, so the new opening finds none.
  expect(field(address).value).toBe('')

  write(message, 'Since 1921.')
  write(address, 'me@home.test')
  await press('Send')
  await act(async () => answer(true))
  screen.getByText('Thank you')
  await press('Done')
  expect(document.querySelector('[role=dialog]')).toBeNull()
  await open()
  // The message starts empty again, while the address comes back from localStorage.
  expect([field(message).value, field(address).value]).toEqual(['', 'me@home.test'])
})

test('without a support address there is no form', async () => {
  await show(undefined, '')
  expect(document.querySelector('[role=dialog]')).toBeNull()
})
