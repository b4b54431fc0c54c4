/*
 * Moves, clicks, resizes and covers the score bar of a running app, and checks what becomes of its
 * window. The tests begin with startWithBar, which follows a team and lets the bar show always, so
 * that it stays put until a test changes that. Pointer actions go through the app's mouse in
 * screen coordinates, while settings go through the page's bridge. The window answers a moment
 * later, so most results are polled for rather than read once.
 */
import { expect, test } from 'vitest'
import { previewPresentation } from '../src/renderer/src/gallery/previewPresentation'
import { BarScene } from '../src/shared/BarScene'
import type { Bridge } from '../src/shared/Bridge'
import { temporaryFolder } from '../src/testing/temporaryFolder'
import { App, type AppOptions } from './App'
import { Evening, follow } from './Evening'
import { openFullScreenWindow } from './fullScreenWindow'
import type { Page } from './Page'
import { needs } from './realRuntime'

const monitors = {
  left: { x: 0, y: 0, width: 1100, height: 800 },
  right: { x: 1100, y: 0, width: 1100, height: 800 },
}

/** An app with the score bar of a live match on screen, which stays there. */
async function startWithBar(options: AppOptions = {}) {
  const evening = new Evening('19:40')
  // Both sides may set variables, and spreading the options alone would drop the evening's. So the
  // two are merged first and put last: with TALLYFIN_BAR_OFFERS given, the evening's own are still
  // there.
  const env = { ...evening.options.env, ...options.env }
  const app = await App.start({ ...evening.options, ...options, env })
  const main = await app.page('app')
  await follow(main, 'Liverpool', 'fb:tm:40')
  await call(main, 'bar.setShows', 'always')
  const bar = await app.page('bar')
  await expect.poll(() => bar.text('button')).toContain('LIV')
  return { app, main, bar, evening }
}

function call(page: Page, path: string, value: unknown): Promise<unknown> {
  return page.evaluate(
    (path, value) => (globalThis as unknown as { tallyfin: Bridge }).tallyfin.call(path, [value]),
    path,
    value,
  )
}

/** Drags from where the pointer lies, each step only once the window has followed the one before. */
async function drag(app: App, bar: Page, x: number, y: number): Promise<void> {
  const pointer = () => app.main(({ screen }) => screen.getCursorScreenPoint())
  const start = await pointer()
  await bar.evaluate(() => {
    addEventListener('pointermove', ({ screenX: x, screenY: y }) =>
      Object.assign(globalThis, { heard: { x, y } }),
    )
  })
  app.mouse.press()
  // The bar follows from the first step on, and the last one tells it of a pointer that has long been there.
  for (const [dx, dy] of [
    [0, 5],
    [x, y + 5],
    [x, y + 6],
  ] as const) {
    // Steps count from the start, not from the step before: a drag by -150, -28 goes to 0, 5, then
    // to -150, -23, then to -150, -22.
    const next = { x: start.x + dx, y: start.y + dy }
    app.mouse.move(next.x, next.y)
    // The main process may know the pointer's new place before the page has heard of it, so both
    // are waited for.
    await expect.poll(pointer).toEqual(next)
    await expect.poll(() => bar.evaluate(() => (globalThis as { heard?: object }).heard)).toEqual(next)
    // Its answer comes after all that the page has told before.
    await call(bar, 'bar.hover', true)
  }
  app.mouse.release()
}

/** To so near a corner of a display that the bar snaps into it. */
async function dragTo(app: App, bar: Page, x: number, y: number): Promise<void> {
  await bar.point('button')
  // The pointer keeps to the same spot of the bar, so the way the window has to go is also the
  // pointer's: from x 784 to 6 it is -778.
  const bounds = await boundsOf(bar)
  await drag(app, bar, x - bounds.x, y - bounds.y)
}

const boundsOf = async (page: Page) => (await page.window()).bounds
const hasBar = (app: App) =>
  app.main(({ BrowserWindow }) =>
    BrowserWindow.getAllWindows().some((window) => window.getTitle() === 'Tallyfin score bar'),
  )

test('the bar stays where it was dragged, at an edge and on another display, also after a restart', async () => {
  // Skipping ends the test here, before an app is started for it.
  needs('displays')
  const place = { data: temporaryFolder(), size: { width: 2200, height: 800 }, monitors }
  const { app, main, bar, evening } = await startWithBar(place)
  // Its first place leaves 16 px to the edges of the left display: 784 + 300 = 1084 of 1100, and
  // 728 + 56 = 784 of 800.
  expect(await boundsOf(bar)).toEqual({ x: 784, y: 728, width: 300, height: 56 })
  await dragTo(app, bar, 6, 300)
  await expect.poll(() => boundsOf(bar)).toMatchObject({ x: 0 })
  // 1894 is 6 px short of 1900, where a bar 300 px wide touches the right edge of the second
  // display at 2200.
  await dragTo(app, bar, 1894, 6)
  const corner = { x: 1900, y: 0, width: 300, height: 56 }
  await expect.poll(() => boundsOf(bar)).toEqual(corner)

  // No drag has opened the match, and a click does.
  expect(await main.text('h1')).toBe('Following')
  await bar.click('button')
  await expect.poll(() => main.text('h1')).toMatch(/Match|Liverpool/)

  await app.stop()
  // Nothing is followed or set again: the team, the setting and the place have to come from the
  // same data folder.
  const next = await App.start({ ...evening.options, ...place, args: ['--hidden'] })
  expect(await boundsOf(await next.page('bar'))).toEqual(corner)
})

test('a click reaches the bar through the scene that plays over it', async () => {
  const { app, main, bar } = await startWithBar()
  const presentation = BarScene.wire(previewPresentation({ recipeId: 'football.goal.v1' })!)
  await app.main((_runtime, presentation) => tallyfinTest?.playScene(presentation), presentation)
  const scene = await app.page('scene')
  await expect.poll(() => scene.text('[data-scene=open]')).toContain('GOAL')
  expect(await app.main(() => tallyfinTest?.sceneFacts())).toMatchObject({ isVisible: true })
  // The scene is known to be visible at this point, so the click has to pass through it.
  await bar.click('button')
  await expect.poll(() => main.text('h1')).toMatch(/Match|Liverpool/)
})

test("the bar's menu goes by Escape and as the person turns to something else", async () => {
  const { app, main, bar } = await startWithBar()
  const openMenu = async () => {
    await bar.click('button', '', 'right')
    await expect.poll(() => app.shown()).toContain('Hide for 1 hour')
  }
  const hasMenu = async () => (await app.shown()).includes('Hide for 1 hour')
  await openMenu()
  app.keyboard.press('Escape')
  await expect.poll(hasMenu).toBe(false)
  // The focus goes back to where it was.
  await expect.poll(() => main.evaluate(() => document.hasFocus())).toBe(true)
  const { x, y } = await main.place('h1')
  await openMenu()
  app.mouse.move(x, y)
  app.mouse.click()
  await expect.poll(hasMenu).toBe(false)
})

test('a full-screen application hides the bar and gives it back', async () => {
  const { app } = await startWithBar()
  const close = await openFullScreenWindow(app.screen)
  await expect.poll(() => hasBar(app)).toBe(false)
  close()
  // hasBar looks through hidden windows as well, so the old window is gone and its page has to be
  // fetched anew.
  const bar = await app.page('bar')
  await expect.poll(() => bar.text('button')).toContain('LIV')
  expect(await boundsOf(bar)).toMatchObject({ width: 300 })
  // The window for its scenes takes no click, and isn't there while none plays.
  const scene = { ignoresMouse: true, isFocusable: false, isVisible: false, generation: 2 }
  await expect.poll(() => app.main(() => tallyfinTest?.sceneFacts())).toMatchObject(scene)
})

test('the bar is shown over full screen, kept, resized and put away by the mouse', async () => {
  const { app, main, bar } = await startWithBar({ env: { TALLYFIN_BAR_OFFERS: '1' } })
  // What is pointed at stays: here the offer, and then the bar itself.
  await bar.point('button')
  // No real window is opened: the main process is told that one as large as the primary display
  // fills the screen.
  await app.main(({ screen }) => tallyfinTest?.setFullScreenWindow(screen.getPrimaryDisplay().bounds))
  await bar.click('button', 'Show this time')
  await expect.poll(() => bar.text('button')).toContain('LIV')
  await app.main(() => tallyfinTest?.setFullScreenWindow(undefined))

  // The pointer has to be on the bar before the setting changes: with 'moments' the bar no longer
  // stays by itself, and being pointed at holds it until it is kept.
  await bar.point('button')
  await call(main, 'bar.setShows', 'moments')
  await bar.click('button', 'Keep the score bar on screen')
  await expect.poll(() => bar.evaluate(() => document.querySelectorAll('[aria-pressed=true]').length)).toBe(1)

  const { x, y, width, height } = await boundsOf(bar)
  await bar.point('[title="Drag to change the size"]')
  await drag(app, bar, -150, -28)
  const larger = await boundsOf(bar)
  expect(larger.width).toBeGreaterThan(400)
  // The size is pulled from the upper left, so the sums that give the lower right corner must not
  // change.
  expect([larger.x + larger.width, larger.y + larger.height]).toEqual([x + width, y + height])

  await bar.click('button', '', 'right')
  await expect.poll(() => app.shown()).toContain('[x] Keep on screen')
  await app.main(({ person }) => person.choose('Hide for 1 hour'))
  await expect.poll(() => hasBar(app)).toBe(false)
})
