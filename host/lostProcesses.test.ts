/*
 * Checks what the app hears when browser processes die, and that pages work again afterwards.
 * Processes are lost in two ways: a page crashes its own renderer, or `kill` ends every process of
 * one type from outside.
 */
import { once } from 'node:events'
import { afterEach, expect, test } from 'vitest'
import { app } from './app'
import { BrowserWindow } from './BrowserWindow'
import { platform } from './platform'
import { onDisplay } from './testing/onDisplay'

onDisplay()

afterEach(() => {
  for (const window of BrowserWindow.getAllWindows()) window.destroy()
})

/**
 * Asks the browser for its processes and sends SIGKILL to those of the type. That signal has
 * number 9, which the tests expect as the exit code.
 */
async function kill(type: 'renderer' | 'GPU'): Promise<void> {
  const { root } = platform().browser
  const all = await root.send<{ processInfo: { type: string; id: number }[] }>('SystemInfo.getProcessInfo')
  for (const { id, type: one } of all.processInfo) if (one === type) process.kill(id, 'SIGKILL')
}

async function loaded() {
  const { webContents } = new BrowserWindow({ show: false })
  await webContents.loadURL('data:text/html,<title>Here</title>')
  return webContents
}

test('a lost page says why, and comes back when it is loaded again', async () => {
  const page = await loaded()
  // The script's promise never settles, so only the crash can end the call. The expectation is
  // attached before the crash, so that the rejection doesn't go unhandled.
  const refused = expect(page.executeJavaScript('new Promise(() => {})')).rejects.toThrow('crashed')
  page.forcefullyCrashRenderer()
  const [, details] = await once(page, 'render-process-gone')
  expect(details.reason).toBe('crashed')
  await refused
  page.reload()
  await once(page, 'did-finish-load')
  expect(await page.executeJavaScript('document.title')).toBe('Here')
})

test('windows open also after every page process has been killed', async () => {
  const page = await loaded()
  // Listens before the kill, as the event may come while `kill` is still awaited.
  const gone = once(app, 'render-process-gone')
  await kill('renderer')
  const [, lost, details] = await gone
  expect([lost, details]).toEqual([page, { reason: 'killed', exitCode: 9 }])
  expect(await (await loaded()).executeJavaScript('document.title')).toBe('Here')
})

test('the app hears of a lost process behind the pages', async () => {
  const gone = once(app, 'child-process-gone')
  await kill('GPU')
  expect((await gone)[1]).toMatchObject({ type: 'GPU', reason: 'killed', exitCode: 9 })
})
