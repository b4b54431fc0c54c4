import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import type { Bridge } from '../src/shared/Bridge'
import { temporaryFolder } from '../src/testing/temporaryFolder'
import { App, type AppOptions } from './App'
import { Evening } from './Evening'
import { Page } from './Page'
import { needs } from './realRuntime'

/** A series that is live, and streamed. */
const series = { id: 'es:m:2483049002', team: { id: 'es:tm:548002', name: 'Cloud9' } }

/** An app that plays the stream of a live series. */
async function startWithStream(options: AppOptions) {
  needs('streams')
  const app = await App.start(options)
  const main = await app.page('app')
  await call(main, 'follows.followTeam', series.team, 'esports')
  await expect.poll(() => hasFocus(main)).toBe(true)
  // Refused until the app has heard of the match.
  await expect.poll(() => call(main, 'match.openStream', series.id).catch(String)).toBe('opened')
  const id = await app.until('the player', () =>
    app.main(({ webContents }) => {
      const pages = webContents.getAllWebContents()
      return pages.find((page) => page.getURL().includes('/embed?') && !page.isLoading())?.id
    }),
  )
  const strip = await app.page('stream')
  // Its window comes up without the focus, which may pass through it.
  await expect.poll(() => hasFocus(main)).toBe(true)
  return { app, player: new Page(app, id), strip }
}

function call(page: Page, path: string, ...values: unknown[]): Promise<unknown> {
  return page.evaluate(
    (path, values) => (globalThis as unknown as { tallyfin: Bridge }).tallyfin.call(path, values),
    path,
    values,
  )
}

const hasFocus = (page: Page) => page.evaluate(() => document.hasFocus())
const focused = (page: Page) => page.text(':focus')
/** As the app has them. */
const streamBounds = (app: App) =>
  app.main(({ BaseWindow }) =>
    BaseWindow.getAllWindows()
      .find((window) => window.getTitle() === 'Twitch')
      ?.getBounds(),
  )
const above = '_NET_WM_STATE_ABOVE'
/** The window manager rounds the proportions that the window keeps. */
const nearly = (height: number) => expect.closeTo(height, -1)

test('the stream plays beside what the person does, and its size, pin and place survive a restart', async () => {
  const evening = new Evening('19:40')
  const options = { ...evening.options, data: temporaryFolder() }
  const { app, player, strip } = await startWithStream(options)
  expect(await player.text()).toContain('Sound on')
  expect(await player.window()).toMatchObject({
    bounds: { width: 640, height: nearly(360) },
    states: expect.arrayContaining([above]),
  })

  await player.point('h1')
  await strip.click('button', 'Mute')
  await expect.poll(() => player.text()).toContain('Sound off')
  await strip.click('button', 'Unmute')
  await expect.poll(() => player.text()).toContain('Sound on')
  await strip.click('button', 'Unpin')
  await strip.click('button', 'L')
  await expect.poll(() => strip.texts('[aria-checked=true]')).toEqual(['L'])

  const { x, y } = await strip.place('svg')
  app.mouse.move(x, y)
  const { bounds } = await player.window()
  const place = { ...bounds, x: bounds.x - 150, y: bounds.y - 120 }
  app.mouse.press()
  // The window manager takes it up a little after the press, and follows the moves from then on.
  let step = 0
  await expect
    .poll(async () => {
      step += 1
      app.mouse.move(x - step, y)
      return (await player.window()).bounds
    })
    .not.toEqual(bounds)
  app.mouse.move(x - 150, y - 120)
  await expect.poll(async () => (await player.window()).bounds).toEqual(place)
  app.mouse.release()

  // What plays in it comes from elsewhere: it has no way to the program, and stays on its page.
  expect(await player.evaluate(() => 'tallyfin' in globalThis)).toBe(false)
  await player.evaluate(() => location.assign('/f'))
  await expect.poll(() => app.log()).toContain(`Refused a stream navigation to ${app.service.url}/f`)

  await expect.poll(() => streamBounds(app)).toEqual(place)
  await app.stop()
  const next = await startWithStream({ ...evening.options, data: options.data })
  const { bounds: restored, states } = await next.player.window()
  expect(restored).toEqual(place)
  // Not what the window manager had made of it.
  expect(next.app.log().join('\n')).toMatch(/asked for 960 by 540 .* after it was made/)
  expect(states).not.toContain(above)
  await expect.poll(() => next.strip.texts('button')).toEqual(['Mute', 'Pin', 'S', 'M', 'L', 'Close'])

  // It is the only window, and has only just been made smaller, when the person signs out.
  await next.app.main(({ BrowserWindow }) => {
    for (const window of BrowserWindow.getAllWindows()) if (!window.isDestroyed()) window.destroy()
  })
  const signOut = next.app.main(({ BaseWindow, person }) => {
    const windows = BaseWindow.getAllWindows()
    const stream = windows.find((window) => window.getTitle() === 'Twitch')
    stream!.once('resize', () => setImmediate(() => person.endSession(windows)))
  })
  await Promise.all([signOut, next.strip.click('button', 'S').catch(() => {}), next.app.ended])
  const stored = JSON.parse(readFileSync(join(options.data, 'windows.json'), 'utf8'))
  expect(stored.stream.width).toBe(560)
})

test('the strip is worked by the keyboard, and closes the window', async () => {
  const { app, player, strip } = await startWithStream(new Evening('19:40').options)
  await player.click('h1')
  await expect.poll(() => hasFocus(player)).toBe(true)
  app.keyboard.press('F6')
  await expect.poll(() => hasFocus(strip)).toBe(true)

  await strip.press('Tab')
  await strip.press('ArrowRight')
  await strip.press('Enter')
  await expect.poll(() => focused(strip)).toBe('Pin')
  for (const key of ['ArrowRight', 'ArrowRight', 'ArrowRight', ' ']) await strip.press(key)
  const large = { width: 960, height: nearly(540) }
  await expect.poll(async () => (await player.window()).bounds).toMatchObject(large)

  app.keyboard.press('F6')
  await expect.poll(() => hasFocus(player)).toBe(true)
  app.keyboard.press('F6')
  await expect.poll(() => focused(strip)).toBe('L')
  await strip.press('ArrowRight')
  app.keyboard.press('Enter')
  await expect.poll(() => streamBounds(app)).toBeUndefined()
})
