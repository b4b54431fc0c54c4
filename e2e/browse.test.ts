/*
 * Finds and follows clubs in a started app, by mouse and by keyboard, then checks a table in a
 * narrow window and what a search looks for after one among players. Each test starts its own app
 * and works on its page; they share only the moment at which the service stands. A click or key
 * merely sets off work, so nearly every step is followed by a poll of the page's text or labels
 * before the next one relies on it. The helpers at the end read labels and headings for these
 * polls.
 */
import { expect, test } from 'vitest'
import type { Route } from '../src/core/shell/Route'
import { App } from './App'
import type { Page } from './Page'

/**
 * Date.UTC counts months from 0, so the 9 is October.
 */
const service = { at: Date.UTC(2026, 9, 17, 15) }

test('a club is found by its nickname and followed, all by mouse', async () => {
  const app = await App.start({ service })
  const main = await app.page('app')
  await main.click('button', 'Browse')
  await catalogueLoaded(main)
  await main.click('header input')
  await main.type('gunners')
  await main.click('button', 'Follow Arsenal')
  await expect.poll(() => followed(main)).toEqual(['Arsenal'])

  // The search is emptied with its own button before a competition is followed from the page.
  await main.click('header input')
  await main.click('header [aria-label]', 'Clear search')
  await main.click('button', 'Follow UEFA Champions League')
  await main.click('nav button', 'Competitions')
  await main.click('button', 'UEFA Champions League')
  await expect.poll(() => main.text('h1')).toBe('UEFA Champions League')
  // The competition was opened from Competitions, so Back must lead there and not to Browse.
  await main.click('button', 'Back')
  await expect.poll(() => main.text('h1')).toBe('Competitions')
})

test('a club is found by its nickname, opened and followed, all by keyboard', async () => {
  const app = await App.start({ service })
  const main = await app.page('app')
  await main.arrives()
  await main.press('Control+k')
  await main.type('gunners')
  // Gives undefined while there is no row, so the poll below goes on until the first result is in.
  const first = () =>
    main.evaluate(() => document.querySelector('.ty-list-row__open')?.getAttribute('aria-label'))
  await expect.poll(first).toBe('Arsenal, Football, England')
  // Only after the poll above, or the keys could choose a row from before the search had its
  // results.
  await main.press('ArrowDown')
  await main.press('Enter')
  await expect.poll(() => main.text('h1')).toBe('Arsenal')
  // One step back from the club is the search page, although the search was begun by a shortcut
  // and not from there.
  await main.press('Alt+ArrowLeft')
  await expect.poll(() => main.text('h1')).toBe('Browse')

  // From the search box on: its button, the pages, the sports, the scopes, the row and its toggle.
  for (let steps = 0; steps < 15 && (await focused(main)) !== 'Follow Arsenal'; steps += 1) {
    // The focus is read before each Tab, so the loop ends with the toggle focused. It gives up
    // after 15 steps, so that a toggle out of reach can't keep the test here for good.
    await main.press('Tab')
  }
  await main.press(' ')
  await expect.poll(() => followed(main)).toEqual(['Arsenal'])
})

test('the narrowest window cuts no column that a table is read for', async () => {
  const app = await App.start({ service })
  const main = await app.page('app')
  await app.main(({ BrowserWindow }) => BrowserWindow.getAllWindows()[0]!.setSize(420, 680))
  // The page learns of its new size a little after setSize, and measuring earlier would use the
  // old layout.
  await main.until('a narrow window', () => innerWidth === 420)
  /** The last column of a page's first table, as far as it is seen. */
  const lastColumn = async (route: Route) => {
    // The function runs in the main process and sees nothing of this scope, so the page's id and
    // the route go along as arguments.
    await app.main(
      ({ webContents }, id, route) => webContents.fromId(id)!.send('navigate', { how: 'show', route }),
      main.id,
      route,
    )
    return main.until('the table', () => {
      // The page may still be loading, so without a table there is nothing to measure yet.
      const table = document.querySelector('main table')
      if (!table) return undefined
      // The table can be wider than the element around it, whose right edge is therefore the
      // limit. If that edge is at 420, a cell that ends at 432 counts as cut and is left out.
      const { right } = table.parentElement!.getBoundingClientRect()
      const cells = Array.from(table.querySelectorAll<HTMLElement>('tr > :last-child'))
      // A cell of no width is hidden, and would otherwise pass as seen.
      const seen = cells.filter((cell) => cell.offsetWidth > 0 && cell.getBoundingClientRect().right <= right)
      return seen.map((cell) => cell.textContent).filter(Boolean)
    })
  }
  // Without points, teams are ranked by the matches that they won and lost.
  expect(await lastColumn({ kind: 'competition', id: 'bk:lg:102904' })).toContain('LLost')
  expect(await lastColumn({ kind: 'event', id: 'fo:m:367081004' })).toContain('57 laps')
})

test('after a search among players, other pages search for teams again, by mouse and by keyboard', async () => {
  const app = await App.start({ service })
  const main = await app.page('app')
  const first = () => main.text('.ty-list-row')
  const searchPlayers = async () => {
    await main.click('nav button', 'Browse')
    // What is live may come in above it, and move it from under the pointer.
    await expect
      .poll(async () => {
        // Click and check are one round of the poll, so a click that missed its button is made
        // again.
        await main.click('button', 'Players')
        return main.text('[aria-label="Search scope"] [aria-pressed=true]')
      })
      .toBe('Players')
    await main.press('Control+k')
    await main.type('sakai')
    await expect.poll(first).toContain('Sakai')
    // Leaves the page while the search is still one for players, which is the state that the next
    // search must not inherit.
    await main.click('nav button', 'Following')
  }
  await searchPlayers()
  await main.click('header input')
  await main.click('header [aria-label]', 'Clear search')
  await main.type('arsenal')
  await expect.poll(first).toContain('Arsenal')

  await searchPlayers()
  await main.press('Control+k')
  await main.type('chelsea')
  await expect.poll(first).toContain('Chelsea')

  // In one breath, while the last club is still in sight.
  await main.press('Control+a')
  // These three aren't awaited one by one, so Enter may come before the results for the new name
  // do.
  app.keyboard.type('arsenal')
  app.keyboard.press('ArrowDown')
  app.keyboard.press('Enter')
  await expect
    .poll(async () => {
      // The early Enter may have opened nothing, so each round chooses again until the heading is
      // the right club's.
      await main.press('ArrowDown')
      await main.press('Enter')
      return main.text('h1')
    })
    .toBe('Arsenal')
})

/**
 * A toggle that is on is labelled "Following Arsenal", which becomes "Arsenal" here. Other pressed
 * buttons in the main part would keep their label, so comparing the whole list also shows that
 * there are none.
 */
const followed = (main: Page) =>
  main.evaluate(() =>
    Array.from(document.querySelectorAll('main button[aria-pressed=true]'), (button) =>
      button.getAttribute('aria-label')?.replace('Following ', ''),
    ).filter(Boolean),
  )

/**
 * Null if the focused element has no label, which differs from the name looked for, so the Tab
 * loop goes on.
 */
const focused = (main: Page) => main.evaluate(() => document.activeElement?.getAttribute('aria-label'))

/**
 * Waits for the heading above the full list, which shows that the catalogue is on the page.
 */
async function catalogueLoaded(main: Page): Promise<void> {
  await expect.poll(() => main.texts('main h2')).toContain('All competitions')
}
