/*
 * Opens the small view from the tray icon and checks what it says, how large it is and where it
 * stands, then that it goes when another window is clicked. A live match is followed first, so
 * that there is something to show, and the score bar is switched on, because the view's place
 * depends on it. The view is closed and opened once more to compare its bounds with the first
 * ones.
 */
import { expect, test } from 'vitest'
import type { Bridge } from '../src/shared/Bridge'
import { App } from './App'
import { Evening, follow } from './Evening'

const isOpen = (app: App) =>
  app.main(({ webContents }) =>
    webContents.getAllWebContents().some((page) => page.getURL().includes('view=flyout')),
  )

/**
 * Without the attribute, the style sheet applies as it does before the script has run. The
 * computed style is live, so the colour must be read before the attribute is put back.
 */
function groundBeforeScripts(): string {
  const { dataset } = document.documentElement
  const { view } = dataset
  delete dataset.view
  const ground = getComputedStyle(document.getElementById('root')!).backgroundColor
  dataset.view = view
  return ground
}

test('a click on the tray icon opens the quick look, which goes when the person turns to something else', async () => {
  const app = await App.start(new Evening('19:50').options)
  const main = await app.page('app')
  await follow(main, 'Liverpool', 'fb:tm:40')
  // It stands where the panel would, and lies over every other window, as do its scenes.
  await main.evaluate(() =>
    (globalThis as unknown as { tallyfin: Bridge }).tallyfin.call('bar.setShows', ['always']),
  )
  const scoreBar = await app.page('bar')
  await expect.poll(() => scoreBar.text('button')).toContain('LIV')
  // It would stand as a box until its script runs, and tells the style sheet which view this is.
  expect(await scoreBar.evaluate(groundBeforeScripts)).toBe('rgba(0, 0, 0, 0)')
  await app.main(({ person }) => person.clickTray())
  const flyout = await app.page('flyout')
  await expect.poll(() => flyout.text('h2')).toBe('Live now')
  const plate = () => document.querySelector('li button')?.getAttribute('aria-label')
  expect(await flyout.until('the live match', plate)).toMatch(/^Crystal Palace 0, Liverpool 1, \d+ minutes$/)
  // What the window has beyond a width of 360 and beyond the height of its content. Both must come
  // to 0, which takes a moment, as the content's height is known only once it is laid out.
  const spare = async () => {
    const { width, height } = (await flyout.window()).bounds
    return [width - 360, height - (await flyout.evaluate(() => document.body.offsetHeight))]
  }
  await expect.poll(spare).toEqual([0, 0])

  await flyout.click('[role=switch]')
  await expect.poll(() => flyout.text()).toMatch(/Alerts are paused until .*\d:\d\d/)
  await expect.poll(() => app.shown()).toContain('(x) For 1 hour')

  const { bounds } = await flyout.window()
  const scenes = (await app.main(() => tallyfinTest?.sceneFacts()))!.bounds
  // The right edge is at 1440 - 12 = 1428, and the lower edge 12 pixels above the top of the
  // scenes.
  expect([bounds.x + bounds.width, bounds.y + bounds.height]).toEqual([1440 - 12, scenes.y - 12])
  await flyout.press('Escape')
  // Its height is known from now on, and it is placed but once.
  await app.main(({ person }) => person.clickTray())
  const again = await app.page('flyout')
  expect((await again.window()).bounds).toEqual(bounds)

  // A click in the main window takes the focus away from the view.
  await main.click('h1')
  await expect.poll(() => isOpen(app)).toBe(false)
})
