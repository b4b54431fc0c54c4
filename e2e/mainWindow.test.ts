/*
 * Checks the main window from outside and inside: where it opens and closes, how it fits its title
 * bar and theme, how it recovers from a lost page, and what its page may do. Functions given to
 * the app run in its main process and those given to the page run there, so both get what they
 * need as arguments. The log serves as evidence where the order of events matters. Each test
 * starts an app of its own, and only the first starts two, on the same data folder, to see what is
 * kept.
 */
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { temporaryFolder } from '../src/testing/temporaryFolder'
import { App } from './App'
import { Evening, follow } from './Evening'

test('the window closes to the tray, comes back with the route of a second start, and reopens where it was', async () => {
  // Both starts use this folder, through which the window's place gets from one to the other.
  const data = temporaryFolder()
  const app = await App.start({ data })
  let main = await app.page('app')
  expect((await main.window()).bounds).toMatchObject({ width: 960, height: 680 })
  const place = { x: 120, y: 64, width: 800, height: 600 }
  await app.main(({ BrowserWindow }, place) => BrowserWindow.getAllWindows()[0]!.setBounds(place), place)
  // The window manager moves it a little later, and with it the close button.
  await expect.poll(async () => (await main.window()).bounds).toEqual(place)
  await main.closeByMouse()
  // Windows can't be handed over from the main process, but strings can.
  await expect
    .poll(() => app.main(({ BrowserWindow }) => BrowserWindow.getAllWindows().map(String)))
    .toEqual([])
  expect(await app.startAgain('--route=settings')).toBe(0)
  // The first window is gone, so its page is of no more use and the new one must be fetched.
  main = await app.page('app')
  await expect.poll(() => main.text('h1')).toBe('Settings')
  expect((await main.window()).bounds).toEqual(place)

  // A further start finds the window open and only moves it.
  expect(await app.startAgain('--route=browse')).toBe(0)
  await expect.poll(() => main.text('h1')).toBe('Browse')

  expect(await app.startAgain('--exit')).toBe(0)
  expect(await app.ended).toBe(0)
  const log = app.log()
  // The list is compared whole, so no line may be missing, added or out of order. If the first
  // line were absent, indexOf would give -1 and only the last line would be compared, which fails
  // as well.
  expect(log.slice(log.indexOf('Another instance asked Tallyfin to exit'))).toEqual([
    'Another instance asked Tallyfin to exit',
    'Quitting: before-quit',
    'Quitting: nothing new comes in',
    'Quitting: the snapshot publisher has stopped',
    'Quitting: the environment has stopped',
    "Quitting: the shell's services have stopped",
    'Quitting: the windows are destroyed',
    'Quitting: the tray is destroyed',
    'Quitting: will-quit',
    'Quitting: quit, exit code 0',
  ])

  await app.stop()
  const next = await App.start({ data })
  expect((await (await next.page('app')).window()).bounds).toEqual(place)

  // It has only just moved when the person signs out.
  const signOut = next.main(
    ({ BrowserWindow, person }, place) => {
      const [window] = BrowserWindow.getAllWindows()
      // Listens before the window is moved, so that the event can't be missed, and ends the
      // session at the first move.
      window!.once('move', () => person.endSession([window!]))
      window!.setBounds(place)
    },
    { ...place, x: 130 },
  )
  // The process may end before it has answered the call, so a rejection is expected here. The file
  // is complete only once the process has ended.
  await Promise.all([signOut.catch(() => {}), next.ended])
  expect(JSON.parse(readFileSync(join(data, 'windows.json'), 'utf8')).app.bounds.x).toBe(130)
})

test('the title bar leaves the system’s window buttons their room, on whichever side they stand', async () => {
  const app = await App.start()
  const main = await app.page('app')
  // The left edge of the first part of the title bar and the right edge of the last.
  const ends = () =>
    main.evaluate(() => {
      const parts = Array.from(document.querySelectorAll('header > *'), (part) =>
        part.getBoundingClientRect(),
      )
      return [parts.at(0)?.left, parts.at(-1)?.right]
    })
  // The stand-in tells its pages nothing of its buttons, which are 138 pixels wide.
  const end = await main.evaluate(() => {
    const { windowControlsOverlay } = navigator as unknown as {
      windowControlsOverlay: { getTitlebarAreaRect(): DOMRect }
    }
    // Without an overlay the rectangle is all zeros, and the right edge is then reckoned as 960 -
    // 138 = 822.
    return windowControlsOverlay.getTitlebarAreaRect().right || 960 - 138
  })
  await expect.poll(ends).toEqual([4, end])
  await main.evaluate(() => {
    document.documentElement.style.setProperty('--titlebar-x', '110px')
    document.documentElement.style.setProperty('--titlebar-width', '850px')
  })
  // The area now begins at 110 and ends at 110 + 850 = 960. The first part keeps its 4 pixels of
  // distance, so it starts at 114.
  expect(await ends()).toEqual([114, 960])
})

test('a window that was opened in a contrast theme loses all its colours with it', async () => {
  const app = await App.start()
  const main = await app.page('app')
  // A single pixel of the page as an image address. The same colour gives the same string, so two
  // moments can be compared without knowing the colour.
  const ground = () =>
    app.main(async ({ BrowserWindow }) => {
      const { webContents } = BrowserWindow.getAllWindows()[0]!
      return (await webContents.capturePage({ x: 40, y: 300, width: 1, height: 1 })).toDataURL()
    })
  const setContrast = (inForcedColorsMode: boolean) =>
    app.main(
      ({ nativeTheme }, mode) => {
        // Overwrites the property and sends the event by hand, so that the app reacts as if the
        // system's theme had changed.
        Object.assign(nativeTheme, mode).emit('updated')
      },
      { inForcedColorsMode },
    )
  const usual = await ground()
  await main.closeByMouse()
  // The window must be gone before the next start, which would otherwise find the old one instead
  // of opening one under the contrast theme.
  await expect.poll(() => app.main(({ BrowserWindow }) => BrowserWindow.getAllWindows().length)).toBe(0)
  await setContrast(true)
  await app.startAgain()
  await expect.poll(async () => (await app.page('app')).text('h1')).toBe('Following')
  await expect.poll(ground).not.toBe(usual)
  await setContrast(false)
  // The new window has never shown its usual colours, so anything fixed when it was opened would
  // show here.
  await expect.poll(ground).toBe(usual)
})

test('a page whose process is lost comes back once', async () => {
  const app = await App.start()
  const main = await app.page('app')
  await main.click('button', 'Competitions')
  await expect.poll(() => main.text('h1')).toBe('Competitions')
  const crash = () =>
    app.main(({ webContents }, id) => webContents.fromId(id)!.forcefullyCrashRenderer(), main.id)
  await crash()
  await expect.poll(() => app.log()).toContain('Reloading the page whose process is gone')
  // The heading is that of the start page and no longer Competitions, which shows that the page
  // was loaded anew.
  await expect.poll(() => main.text('h1')).toBe('Following')
  await crash()
  const lost = (line: string) => line.startsWith('A page process is gone')
  await expect.poll(() => app.log().filter(lost)).toHaveLength(2)
  // The loss is the last line, so no reload was logged after it. The poll for two losses must come
  // first, since until then the end of the log can still belong to the first one.
  expect(app.log().at(-1)).toSatisfy(lost)
})

test('what the person should know stands above every page until it is over', async () => {
  const app = await App.start(new Evening('19:50').options)
  const main = await app.page('app')
  await follow(main, 'Liverpool', 'fb:tm:40')
  const notice = { message: 'Line-ups come late tonight.' }
  app.service.fault({ envelope: { notice, stale: true } })
  // Waking up makes the app ask the service again, and so receive the changed envelope. The void
  // keeps the result of emit from being sent back.
  await app.main(({ powerMonitor }) => void powerMonitor.emit('resume'))
  const bars = () => main.texts('h1 + div p')
  await expect.poll(bars).toEqual([expect.stringContaining('Updated'), notice.message])
  await main.press('Control+k')
  await main.type('ars')
  await expect.poll(() => main.text('h1')).toBe('Browse')
  await main.click('button', 'Close')
  // This closed the notice: the other bar is still there with its button to try again.
  await expect.poll(bars).toHaveLength(1)
  app.service.fault({ envelope: { notice } })
  await main.click('button', 'Try again')
  // The service still sends the notice, only no longer as stale. An empty list therefore also
  // shows that a closed notice stays closed when the same one comes again.
  await expect.poll(bars).toEqual([])
})

test('links lead out of the window, and the page itself stays', async () => {
  const app = await App.start()
  const main = await app.page('app')
  await app.main(({ shell }) => {
    // Prints the address instead of opening a browser, so that the test can find it in the app's
    // output.
    shell.openExternal = async (address) => {
      console.log(`opened ${address}`)
    }
  })
  await expect.poll(() => main.text('h1')).toBe('Following')
  await main.evaluate(() => {
    location.href = 'https://example.com/news?id=1'
  })
  await expect.poll(() => app.output).toContain('opened https://example.com/news?id=1')
  // The log is a list of lines and one must be equal to this, so the address is logged without its
  // query.
  expect(app.log()).toContain('Refused navigation to https://example.com/news')
  expect(await main.evaluate(() => location.protocol)).toBe('file:')
  expect(await main.text('h1')).toBe('Following')
})

test('a page has no permission of its own', async () => {
  const app = await App.start()
  const main = await app.page('app')
  const states = await main.evaluate(() => {
    const names = ['clipboard-write', 'clipboard-read', 'notifications', 'camera'] as PermissionName[]
    return Promise.all(names.map(async (name) => (await navigator.permissions.query({ name })).state))
  })
  // Equal answers fall together in a set, so a single permission with another state would add a
  // second entry.
  expect(new Set(states)).toEqual(new Set(['denied']))
})

test('the window opens in a Wayland session too', async () => {
  const app = await App.start({ env: { XDG_SESSION_TYPE: 'wayland' } })
  const main = await app.page('app')
  await expect.poll(() => main.text('h1')).toBe('Following')
})
