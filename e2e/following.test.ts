/*
 * Follows a team, opens its match, sets an alarm, reads the live score, hides it and copies a
 * link, once by mouse and once by keyboard. The evening supplies the options for the start and is
 * then moved on, which brings the score into the running app. The alarm must be set before that,
 * while the match is still to come. Labels serve as the checks, since they hold the state as well
 * as the name.
 */
import { expect, test } from 'vitest'
import { App } from './App'
import { Evening } from './Evening'
import type { Page } from './Page'
import { paste } from './paste'

/** So early that no alarm rings before its test is over: the match starts a minute and a half later. */
const start = '18:00'
const match = 'Crystal Palace v Liverpool'

test('a match of the week is opened, read live, hidden and shared, all by mouse', async () => {
  const evening = new Evening(start)
  const app = await App.start(evening.options)
  const main = await app.page('app')
  await main.click('header input')
  await main.type('the reds')
  await main.click('button', 'Follow Liverpool')
  await main.click('nav button', 'Following')
  await main.click('main li button', match)
  await expect.poll(() => main.text('h1')).toBe(match)

  // The label includes the state, so the button has another name once a time is chosen.
  await main.click('button', 'Alarm, Off')
  await main.click('[role=menuitemcheckbox]', 'At start')
  await expect.poll(() => alarm(main)).toBe('Alarm, At start')

  await evening.goOn('19:50', app)
  await expect.poll(() => board(main)).toContain('Liverpool 1')
  await main.click('main label', 'Watch later')
  await expect.poll(() => main.text('main')).toContain('Results hidden until you mark it watched.')
  // No digit at all may be left, neither of the score nor of the minutes. This is checked once, so
  // the wait for the message above must come first.
  expect(await board(main)).not.toMatch(/\d/)

  await main.click('button', 'Share')
  await main.click('[role=menuitem]', 'Copy link')
  // With a string, toMatch looks for a part of the text, so the rest of the match's address is
  // left open.
  await expect.poll(() => copied(app)).toMatch(`${app.service.url}/m/fb:m:`)
})

test('a match of the week is opened, read live, hidden and shared, all by keyboard', async () => {
  const evening = new Evening(start)
  const app = await App.start(evening.options)
  const main = await app.page('app')
  await main.arrives()
  await main.press('Control+k')
  await main.type('the reds')
  await expect.poll(() => main.text('main li')).toContain('Liverpool')
  await main.reach('Follow Liverpool')
  await main.press(' ')
  await main.reach('Competitions', 'Shift+Tab')
  // One more step back from Competitions is the entry for the followed teams.
  await main.press('Shift+Tab')
  await main.press('Enter')
  await expect.poll(() => main.text('main')).toContain(match)
  await main.reach(match)
  await main.press('Enter')
  await expect.poll(() => main.text('h1')).toBe(match)

  // From this button the right arrow leads along the others to the alarm.
  await main.reach('Pin')
  await main.reach('Alarm, Off', 'ArrowRight')
  await main.press('Enter')
  await main.reach('At start', 'ArrowDown')
  await main.press('Enter')
  await expect.poll(() => alarm(main)).toBe('Alarm, At start')

  await evening.goOn('19:50', app)
  await expect.poll(() => board(main)).toContain('Liverpool 1')
  // The arrow starts from wherever the focus is, so this also needs the focus to be back at these
  // buttons after the alarm's menu has closed.
  await main.reach('Share', 'ArrowRight')
  await main.press('Enter')
  await main.reach('Copy link', 'ArrowDown')
  await main.press('Enter')
  await expect.poll(() => copied(app)).toMatch(`${app.service.url}/m/fb:m:`)

  await main.reach('Watch later')
  await main.press(' ')
  await expect.poll(() => main.text('main')).toContain('Results hidden until you mark it watched.')
  expect(await board(main)).not.toMatch(/\d/)
})

/**
 * Undefined while no plate is there, so a poll goes on.
 */
const board = (main: Page) =>
  main.evaluate(() => document.querySelector('main .ty-plate--hero')?.getAttribute('aria-label'))

/**
 * Matches the start of the label only, as its end changes with the chosen time.
 */
const alarm = (main: Page) =>
  main.evaluate(() => document.querySelector('main [aria-label^=Alarm]')?.getAttribute('aria-label'))

/**
 * Reads the clipboard through the screen, not through the app, as another program would when
 * pasting.
 */
const copied = async (app: App) => String(await paste(app.screen, 'UTF8_STRING'))
