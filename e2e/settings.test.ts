/*
 * Works the settings page by mouse, by keyboard and from inside, and checks that changes last and
 * that the page holds still under the person's hands. openSettings hands the page over once its
 * late parts are there. The restart test runs settings in the page, first to read and then to
 * change, and compares the second result with what a new start on the same data shows. The
 * feedback test follows a message from the key presses to the service's received requests, and to
 * the X clipboard while the service is down.
 */
import { expect, test } from 'vitest'
import { temporaryFolder } from '../src/testing/temporaryFolder'
import { App, type AppOptions } from './App'
import type { Page } from './Page'
import { paste } from './paste'

const place: AppOptions = {
  args: ['--route=settings'],
  env: { TALLYFIN_DISCORD_APPLICATION_ID: '1', TALLYFIN_SUPPORT_EMAIL: 'help@tallyfin.test' },
  monitors: {
    left: { x: 0, y: 0, width: 960, height: 900 },
    right: { x: 960, y: 0, width: 480, height: 900 },
  },
}

async function openSettings(options: AppOptions = {}): Promise<{ app: App; page: Page }> {
  const app = await App.start({ ...place, ...options })
  const page = await app.page('app')
  // With one display the page isn't expected to offer 'Show on', so the wait must not ask for it.
  const displays = await app.main(({ screen }) => screen.getAllDisplays().length)
  // The service's sports and the displays are told a little later.
  const late = ['Mute Formula 1', ...(displays > 1 ? ['Show on'] : [])]
  await page.until(
    'all settings',
    (late) => late.every((words) => document.body.textContent.includes(words)),
    late,
  )
  return { app, page }
}

test('every setting can be changed, and is found again after a restart', async () => {
  const data = temporaryFolder()
  const { app, page } = await openSettings({ data })
  // The first list lies at the window's lower edge. A page that scrolls under the press closes it.
  await page.click('select')
  await page.until('the open list', () => document.querySelector('select:open') !== null)
  // Still at 0: opening the list has not scrolled the page.
  expect(await page.evaluate(() => document.querySelector('main')!.scrollTop)).toBe(0)
  await page.press('Escape')

  const before = await page.evaluate(settings, false)
  const after = await page.evaluate(settings, true)
  // Compares by name: a setting that couldn't be changed has the same value in both readings.
  const unchanged = Object.keys(before).filter((name) => after[name] === before[name])
  // Only an installed program can start with the session.
  expect(unchanged).toEqual(['Start Tallyfin when I sign in'])
  await app.stop()

  const next = await openSettings({ data })
  expect(await next.page.evaluate(settings, false)).toEqual(after)
})

test('the list just used stays in its place, and takes quick keys', async () => {
  const monitors = {
    left: { x: 0, y: 0, width: 960, height: 1200 },
    right: { x: 960, y: 0, width: 480, height: 1200 },
  }
  const { app, page } = await openSettings({ size: { width: 1440, height: 1200 }, monitors })
  // The list is seen at the very top of the page, where the browser holds nothing in its place by itself.
  await app.main(({ BrowserWindow }) => BrowserWindow.getAllWindows()[0]!.maximize())
  await page.until('a tall window', () => innerHeight > 1000)
  await page.evaluate(() => {
    const lists = Array.from(document.querySelectorAll('select'))
    // Without preventScroll the focus could move the page away from its top, the one case that
    // this test is about.
    lists.find(({ value }) => value === '')!.focus({ preventScroll: true })
  })
  // Runs in the page: the chosen entry, and the list's distance from the upper edge of the window.
  const list = () => {
    const { selectedIndex } = document.activeElement as HTMLSelectElement
    return [selectedIndex, document.activeElement!.getBoundingClientRect().top]
  }
  const [index, top] = await page.evaluate(list)
  for (const key of Array(3).fill('ArrowDown')) await page.press(key)
  // The page says above the list that this isn't the system's zone.
  await page.until('the advice', () => document.body.textContent.includes('Tallyfin uses Africa/Addis_Ababa'))
  // Three presses move the choice on by three, and the advice that came in above has not pushed
  // the list down.
  await expect.poll(() => page.evaluate(list)).toEqual([index! + 3, top])
})

test('feedback is sent by the keyboard alone, and offered for copying while the service is down', async () => {
  const { app, page } = await openSettings()
  await page.click('button', 'About')
  // Depends on where the focus lies: one Tab has to reach the button that opens the form, and
  // three lead from the text to the one that sends it.
  const write = async (text: string) => {
    await page.press('Tab')
    await page.press('Enter')
    await page.until('the form', () => document.activeElement?.matches('textarea'))
    await page.type(text)
    for (const key of ['Tab', 'Tab', 'Tab', 'Enter']) await page.press(key)
  }
  await write('Lovely bar.')
  await expect.poll(() => page.text('[role=dialog] h2')).toBe('Thank you')
  const feedback = app.service.received.filter(({ path }) => path === 'v1/feedback')
  expect(feedback).toEqual([
    { path: 'v1/feedback', body: expect.objectContaining({ kind: 'feedback', message: 'Lovely bar.' }) },
  ])
  await page.press('Enter')
  await expect.poll(() => page.text('[role=dialog]')).toBeUndefined()

  app.service.fault({ down: true })
  // Closing the dialog gave the focus back to the button. One step back lets the Tab in write land
  // on it again.
  await page.press('Shift+Tab')
  await write('Hello?')
  await expect.poll(() => page.text('[role=alert]')).toContain('copy it into an email to help@tallyfin.test')
  await page.click('button', 'Copy Message')
  await expect
    .poll(() => page.texts('[role=dialog] [role=status]'))
    .toEqual([expect.stringMatching(/^Message copied/)])
  // Where the clipboard has no text, paste gives undefined, which becomes a word here and fails
  // the match.
  expect(String(await paste(app.screen, 'UTF8_STRING'))).toMatch(
    /^To: help@tallyfin\.test\nSubject: Tallyfin feedback, .*\n\nHello\?\n\nApp version: /,
  )
})

/**
 * Runs in the page: what each setting shows, by its name. `change` gives every one that can be changed another value
 * first, and waits until the main process has taken it.
 */
async function settings(change: boolean): Promise<Record<string, string>> {
  type Control = HTMLInputElement | HTMLSelectElement
  const controls = () =>
    Array.from(document.querySelectorAll<Control>('main :is(select, input:not([readonly]))'))
  const shown = (control: Control) =>
    control.type === 'checkbox' ? String(control.matches(':checked')) : control.value
  // A group's name goes in front, as in 'Group: Setting', so that equal labels in two groups stay
  // two entries. For the group itself closest finds the same element again, which ends the
  // recursion.
  const nameOf = (element: Element): string => {
    const label = document.getElementById(element.getAttribute('aria-labelledby') ?? '')
    const words = label ?? (element as Control).labels?.[0]
    const group = element.closest('[role=group]')
    const own = element.getAttribute('aria-label') ?? words?.textContent ?? ''
    return group && group !== element ? `${nameOf(group)}: ${own}` : own
  }
  const all = () => Object.fromEntries(controls().map((control) => [nameOf(control), shown(control)]))
  const move = (control: Control) => {
    if (control instanceof HTMLSelectElement) {
      // Goes round at the end: with three entries, the third is followed by the first.
      control.selectedIndex = (control.selectedIndex + 1) % control.options.length
      control.dispatchEvent(new Event('change', { bubbles: true }))
    } else if (control.type === 'range') {
      // stepUp changes nothing at the maximum, so the range has to lie below it, or the wait for a
      // new value would not end.
      control.stepUp()
      control.dispatchEvent(new Event('input', { bubbles: true }))
    } else control.click()
  }

  const changed = new Set<string>()
  // A round takes the controls that are enabled and not yet done. They are remembered by name and
  // looked up afresh, as a change may enable others. It ends when none is left, and with false no
  // round begins.
  while (change) {
    const open = controls().filter((control) => !control.disabled && !changed.has(nameOf(control)))
    if (open.length === 0) break
    // Hidden scores turn other settings off, so they come last.
    const wave = open.filter((control) => nameOf(control) !== 'Scores')
    // Has to be read before the first move, as the wait below looks for values that differ from
    // these.
    const before = all()
    const names = (wave.length > 0 ? wave : open).map((control) => {
      move(control)
      return nameOf(control)
    })
    const isTaken = (now: Record<string, string>) => names.every((name) => now[name] !== before[name])
    while (!isTaken(all())) await new Promise((resolve) => setTimeout(resolve, 10))
    for (const name of names) changed.add(name)
  }
  return all()
}
