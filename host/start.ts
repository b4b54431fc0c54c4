/*
 * Connects to the display, starts the browser and puts the shared platform in place before the app
 * is told that it is ready. The order matters: the window catcher needs the desktop, and the page
 * opener needs both the browser and the catcher. The exit hook that is set on the way undoes this
 * again, browser first and display last.
 */
import { mkdirSync } from 'node:fs'
import { join } from 'node:path'
import { app } from './app'
import { Chromium } from './browser/Chromium'
import { watchProcesses } from './browser/lostProcesses'
import { PageOpener } from './browser/PageOpener'
import { RequestGate } from './browser/RequestGate'
import { openChildWindows } from './childWindows'
import { Desktop } from './desktop/Desktop'
import { WindowCatcher } from './desktop/WindowCatcher'
import { readKeyboard } from './globalShortcut'
import { Menu } from './Menu'
import { warnOfMissing } from './missing'
import { setPlatform } from './platform'
import { screen } from './screen'

/** Starts the browser and makes the app ready, unless it has asked to end by now. */
export async function start(): Promise<void> {
  if (!app.wantsToRun) return
  if (!Menu.isApplicationMenuSet) warnOfMissing('default menu, whose keys reload, zoom and close pages')
  const profile = join(app.getPath('userData'), 'Chromium')
  mkdirSync(profile, { recursive: true })
  const desktop = await Desktop.connect(process.env.DISPLAY)
  const windows = await WindowCatcher.start(desktop)
  const browser = new Chromium(profile, app.getPath('crashDumps'), app.commandLine.forBrowser)
  windows.ofProcess = browser.pid
  const kill = () => browser.kill()
  // Covers an exit that skips `onExit`, which would otherwise leave the browser running.
  process.once('exit', kill)
  let isEnding = false
  app.onExit = async () => {
    // Set before the browser closes, so that its end isn't taken for an unexpected one.
    isEnding = true
    await browser.close()
    process.off('exit', kill)
    desktop.X.terminate()
  }
  void browser.ended.then(() => {
    if (isEnding) return
    console.error('The browser has ended unexpectedly.')
    process.exit(1)
  })
  watchProcesses(browser)
  openChildWindows()
  const pages = new PageOpener(browser, windows)
  // The first look at the locale takes a while, and most apps take it as soon as they are ready.
  app.getLocale()
  await Promise.all([
    pages.ready(),
    new RequestGate(browser.root).start(),
    screen.begin(desktop),
    readKeyboard(desktop),
  ])
  setPlatform({ desktop, windows, browser, pages })
  // Asked again, because the app may have asked to end during the waits above.
  if (app.wantsToRun) app.becomeReady()
}
