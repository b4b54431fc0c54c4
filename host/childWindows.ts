/*
 * Answers a page's wish for a new window by creating one, or letting the app create it, and then
 * loading the address there. It hooks into the creation of page contents, so it has to be called
 * before the first page that should be able to open windows.
 */
import type { BrowserWindowConstructorOptions, HandlerDetails, WindowOpenHandlerResponse } from 'electron'
import { app } from './app'
import { BrowserWindow } from './BrowserWindow'
import { warnOfMissing } from './missing'
import type { WebContents } from './webContents'

/** From now on a window opens for each page that asks for one, where the app allows it. */
export function openChildWindows(): void {
  app.on('web-contents-created', (_event, contents: WebContents) => {
    contents.on('-window', (details, answer) => open(contents, details, answer))
  })
}

function open(
  opener: WebContents,
  details: HandlerDetails,
  { createWindow, overrideBrowserWindowOptions: chosen, outlivesOpener }: WindowOpenHandlerResponse,
): void {
  warnOfMissing('link between a page and a window that it opens (window.opener)')
  // Later entries win: if the page asks for width=300 and the app chose 500, it is 500.
  // webPreferences are merged on their own, because the app's would otherwise replace the opener's
  // session even when they name none.
  const options: BrowserWindowConstructorOptions = {
    ...placeIn(details.features),
    ...chosen,
    webPreferences: { session: opener.session as never, ...chosen?.webPreferences },
  }
  // With createWindow the app builds the window itself and returns its contents; did-create-window
  // isn't emitted then.
  const window = createWindow ? undefined : new BrowserWindow(options)
  const contents = window?.webContents ?? (createWindow?.(options) as unknown as WebContents)
  // The child may have been closed long before its opener goes, hence the check at that moment.
  if (!outlivesOpener) opener.once('destroyed', () => contents.isDestroyed() || contents.destroy())
  if (window) opener.emit('did-create-window', window, { ...details, options })
  // Loading starts after the event, so its listeners have the window before the load is under way.
  // A failed load is ignored here.
  contents.loadURL(details.url, { httpReferrer: details.referrer }).catch(() => {})
}

/** "width=300,left=20" as options. */
function placeIn(features: string): BrowserWindowConstructorOptions {
  const names: Record<string, 'x' | 'y' | 'width' | 'height'> = {
    left: 'x',
    top: 'y',
    width: 'width',
    height: 'height',
  }
  const found = features.split(',').map((feature) => feature.split('='))
  // "width=300,left=20,resizable" becomes width 300 and x 20. Names outside the table and values
  // that aren't numbers are dropped, and an empty text gives no options.
  return Object.fromEntries(
    found.flatMap(([name = '', value]) =>
      names[name] && Number(value) ? [[names[name], Number(value)]] : [],
    ),
  )
}
