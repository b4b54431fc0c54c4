/*
 * Goes through the steps of a first run with key presses only, then compares the week shown there
 * with the one under Following. Each step is awaited by its heading, since a key pressed too early
 * would go to the step before. Options are chosen by moving the focus to them and pressing the
 * space bar, teams by a search and Enter. Both weeks are read by the same function, so that they
 * can be compared line by line.
 */
import { expect, test } from 'vitest'
import { App } from './App'
import type { Page } from './Page'

test('a newcomer is led by the keyboard alone to three teams and the week that Following then shows', async () => {
  const service = { at: Date.UTC(2026, 9, 14, 9) }
  const app = await App.start({ service, firstRun: true })
  const main = await app.page('app')
  const opens = (title: string) => expect.poll(() => main.text('[data-step-heading]')).toContain(title)
  const sums = (summary: string) => expect.poll(() => main.text('footer p')).toBe(summary)

  await opens('Tallyfin')
  await main.press('Enter')
  await opens('What do you follow?')
  await choose(main, 'Football')
  await choose(main, 'Cricket', 'ArrowRight')
  // The summary keeps the order in which the sports were chosen.
  await sums('Football first, then Cricket')
  await choose(main, 'Next')

  await opens('Follow your teams')
  await findAndFollow(main, 'Liverpool')
  await findAndFollow(main, 'Arsenal')
  // Steps back first, so that the arrow key can go on to Cricket from there.
  await main.press('Shift+Tab')
  await choose(main, 'Cricket', 'ArrowRight')
  await findAndFollow(main, 'India')
  await sums('3 teams followed')
  await choose(main, 'Next')

  await opens('Your week')
  // The week may fill up team by team, and what is read from it too early would lack matches that
  // Following shows later.
  await main.until('a match of each team', () => {
    const rows = document.querySelector('main')!.textContent
    return ['Liverpool', 'Arsenal', 'India'].every((name) => rows.includes(name))
  })
  // Must be read before Enter leaves this step.
  const promised = await main.evaluate(weekUnder, 'Your week')
  await main.press('Enter')
  await opens('How many alerts do you want?')
  await main.press('Enter')

  await opens('Your settings')
  await main.reach('Live with me')
  await main.press('ArrowDown')
  await expect.poll(() => main.text()).toContain('Reminders come as notifications.')
  await main.press('Enter')

  await expect.poll(() => main.text('h1')).toBe('Following')
  await expect.poll(() => main.evaluate(weekUnder, 'My Week')).toEqual(promised)
})

/** Follows the first team that a search finds. */
async function findAndFollow(main: Page, name: string): Promise<void> {
  await main.reach('Search teams')
  // Selects the last name, so that typing replaces it. Otherwise the second search would be for
  // "liverpoolarsenal".
  await main.press('Control+a')
  await main.type(name.toLowerCase())
  const first = () =>
    main.evaluate(() => document.querySelector('main li button')?.getAttribute('aria-label'))
  await expect.poll(first).toBe(`Follow ${name}`)
  // The first row is known to be the right team by now, so Enter can't follow one left from the
  // last search.
  await main.press('ArrowDown')
  await main.press('Enter')
  await expect.poll(first).toBe(`Following ${name}`)
}

async function choose(main: Page, name: string, key?: string): Promise<void> {
  await main.reach(name, key)
  await main.press(' ')
}

// This runs in the page.

/** The days under a heading, each match with its time. */
function weekUnder(title: string): string[] {
  const lines: string[] = []
  let isUnder = false
  for (const element of document.querySelectorAll('main :is(h2, h3, li)')) {
    // Each h2 switches the collecting on or off, so it stops at the next heading that doesn't end
    // with the title.
    if (element.matches('h2')) isUnder = element.textContent.endsWith(title)
    else if (isUnder && element.matches('h3')) lines.push(element.textContent)
    else if (isUnder) {
      // Takes the innermost elements only, as an outer one would repeat their text. Of these,
      // names with " v " and times stay: "15:00", "Football" and "Arsenal v Chelsea" give "15:00
      // Arsenal v Chelsea".
      const texts = [...element.querySelectorAll(':not(:has(*))')].map(({ textContent }) => textContent)
      lines.push(texts.filter((text) => / v |^\d+:\d\d/.test(text)).join(' '))
    }
  }
  return lines
}
