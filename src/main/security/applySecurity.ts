import { app, type Session, session, type WebContents } from 'electron'
import { loggable } from '../log'
import { openExternal } from './links'
import { isAppPage, mayRequest } from './pageRules'
import { lockStreamContents, ruleOfStream } from './streamSession'

interface Security {
  /** The application page's address. */
  appPage: () => string
  /** The service's address, read afresh for each request. */
  serviceAddress: () => string
  log: (message: string) => void
}

/** What any page may do, applied once before the first window. */
export function applySecurity(security: Security): void {
  app.whenReady().then(() => {
    lockSession(session.defaultSession)
    limitRequests(session.defaultSession, security)
  })
  app.on('web-contents-created', (_event, contents) => {
    const rule = ruleOfStream(contents.session)
    if (rule) lockStreamContents(contents, rule, security.log)
    else lockContents(contents, security)
  })
}

/** No page has any permission: copying is a command of the page's, which asks for none. */
function lockSession(pages: Session): void {
  pages.setPermissionRequestHandler((_contents, _permission, answer) => answer(false))
  pages.setPermissionCheckHandler(() => false)
  pages.setDevicePermissionHandler(() => false)
}

function limitRequests(pages: Session, { serviceAddress, log }: Security): void {
  pages.webRequest.onBeforeRequest((request, answer) => {
    // A request that no page made is the main process's own.
    const allowed =
      request.webContentsId === undefined ||
      mayRequest(request.url, { isPackaged: app.isPackaged, serviceAddress: serviceAddress() })
    if (!allowed) log(`Refused a request to a local port: ${loggable(request.url)}`)
    answer({ cancel: !allowed })
  })
}

/** A page of the program stays itself; a link in it that leads elsewhere opens in the browser. */
function lockContents(contents: WebContents, { appPage, log }: Security): void {
  contents.on('will-navigate', (event) => stay(event, event.url))
  contents.on('will-redirect', (event) => {
    if (event.isMainFrame) stay(event, event.url)
    else if (!isAppPage(event.url, appPage())) event.preventDefault()
  })
  contents.on('will-frame-navigate', (event) => {
    if (!event.isMainFrame && !isAppPage(event.url, appPage())) event.preventDefault()
  })
  contents.on('will-attach-webview', (event) => event.preventDefault())
  contents.setWindowOpenHandler(({ url }) => {
    openExternal(url, log)
    return { action: 'deny' }
  })

  function stay(event: { preventDefault(): void }, url: string): void {
    if (isAppPage(url, appPage())) return
    event.preventDefault()
    log(`Refused navigation to ${loggable(url)}`)
    openExternal(url, log)
  }
}
