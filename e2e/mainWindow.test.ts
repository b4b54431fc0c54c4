import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { afterEach, expect, test, vi } from 'vitest'
import { temporaryFolder } from '../src/testing/temporaryFolder'
import { App, type Page } from './App'

let app: App
afterEach(() => app?.stop())

const showsHeading = (page: Page, heading: string) =>
  page.until((text) => document.querySelector('h1')?.textContent === text, heading)

/** The log's lines without their time stamps. */
function logOf(data: string): string[] {
  const lines = readFileSync(join(data, 'logs/tallyfin.log'), 'utf8').trimEnd().split('\n')
  return lines.map((line) => line.slice(line.indexOf(' ') + 1))
}

test('the window closes to the tray, comes back with the route of a second start, and reopens where it was', async () => {
  const data = temporaryFolder()
  app = await App.start({ data })
  let main = await app.page('app')
  expect((await main.window()).bounds).toMatchObject({ width: 960, height: 680 })
  const place = { x: 120, y: 64, width: 800, height: 600 }
  await app.main(({ BrowserWindow }, place) => BrowserWindow.getAllWindows()[0]!.setBounds(place), place)
  // The window manager moves it a little later, and with it the close button.
  await vi.waitFor(async () => expect((await main.window()).bounds).toEqual(place), { timeout: 15_000 })
  await main.closeByMouse()
  await app.until('the window to close', () =>
    app.main(({ BrowserWindow }) => BrowserWindow.getAllWindows().length === 0),
  )
  expect(await app.startAgain('--route=settings')).toBe(0)
  main = await app.page('app')
  await showsHeading(main, 'Settings')
  expect((await main.window()).bounds).toEqual(place)

  // A further start finds the window open and only moves it.
  expect(await app.startAgain('--route=browse')).toBe(0)
  await showsHeading(main, 'Browse')

  expect(await app.startAgain('--exit')).toBe(0)
  expect(await app.ended).toBe(0)
  const log = logOf(data)
  expect(log.slice(log.indexOf('Another instance asked Tallyfin to exit'))).toEqual([
    'Another instance asked Tallyfin to exit',
    'Quitting: before-quit',
    'Quitting: nothing new comes in',
    'Quitting: the snapshot publisher has stopped',
    "Quitting: the shell's services have stopped",
    'Quitting: the windows are destroyed',
    'Quitting: will-quit',
    'Quitting: quit, exit code 0',
  ])

  await app.stop()
  app = await App.start({ data })
  expect((await (await app.page('app')).window()).bounds).toEqual(place)
})

test('a page whose process is lost comes back once', async () => {
  app = await App.start()
  const main = await app.page('app')
  await main.click('button', 'Competitions')
  await showsHeading(main, 'Competitions')
  const crash = () =>
    app.main(({ webContents }, id) => webContents.fromId(id)!.forcefullyCrashRenderer(), main.id)
  await crash()
  await app.until('the reload', async () =>
    logOf(app.data).includes('Reloading the page whose process is gone'),
  )
  await showsHeading(main, 'Following')
  await crash()
  const lost = (line: string) => line.startsWith('A page process is gone')
  await app.until('the second loss', async () => logOf(app.data).filter(lost).length === 2)
  expect(logOf(app.data).at(-1)).toSatisfy(lost)
})

test('links lead out of the window, and the page itself stays', async () => {
  app = await App.start()
  const main = await app.page('app')
  await app.main(({ shell }) => {
    shell.openExternal = async (address) => {
      console.log(`opened ${address}`)
    }
  })
  await main.evaluate(() => {
    location.href = 'https://example.com/news?id=1'
  })
  await app.until('the browser', async () => app.output.includes('opened https://example.com/news?id=1'))
  expect(logOf(app.data)).toContain('Refused navigation to https://example.com/news')
  expect(await main.evaluate(() => location.protocol)).toBe('file:')
  expect(await main.evaluate(() => document.querySelector('h1')?.textContent)).toBe('Following')
})

test('a click may copy text, and a page reads nothing from the clipboard', async () => {
  app = await App.start()
  const main = await app.page('app')
  await main.until(() => document.hasFocus())
  await main.evaluate(() => {
    document.querySelector('h1')!.onclick = () =>
      navigator.clipboard.writeText('Arsenal').then(
        () => document.body.setAttribute('data-copied', 'yes'),
        (error) => document.body.setAttribute('data-copied', error.message),
      )
  })
  await main.click('h1')
  expect(await main.until(() => document.body.dataset.copied)).toBe('yes')
  const reading = await main.evaluate(
    async () => (await navigator.permissions.query({ name: 'clipboard-read' as PermissionName })).state,
  )
  expect(reading).toBe('denied')
})

test('the window opens in a Wayland session too', async () => {
  app = await App.start({ env: { XDG_SESSION_TYPE: 'wayland' } })
  await showsHeading(await app.page('app'), 'Following')
})
