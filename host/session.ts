import type {
  CallbackResponse,
  Session as ElectronSession,
  OnBeforeRequestListenerDetails,
  WebRequestFilter,
} from 'electron'
import { ApiEmitter } from './ApiEmitter'
import { warnOfMissing } from './missing'
import { platform } from './platform'
import type { WebContents } from './webContents'

type RequestListener = (
  details: OnBeforeRequestListenerDetails,
  callback: (answer: CallbackResponse) => void,
) => void
type RequestHandler = Parameters<ElectronSession['setPermissionRequestHandler']>[0]
type CheckHandler = Parameters<ElectronSession['setPermissionCheckHandler']>[0]
type Permission = Parameters<NonNullable<CheckHandler>>[1]

/** What the browser calls the permissions that a session may grant. */
const permissions: [Permission, object][] = [
  ['clipboard-read', { name: 'clipboard-read' }],
  ['clipboard-sanitized-write', { name: 'clipboard-write' }],
  ['geolocation', { name: 'geolocation' }],
  ['idle-detection', { name: 'idle-detection' }],
  ['media', { name: 'camera' }],
  ['media', { name: 'microphone' }],
  ['midi', { name: 'midi' }],
  ['midiSysex', { name: 'midi', sysex: true }],
  ['notifications', { name: 'notifications' }],
]

/** What the pages of one store of data share: the data, the permissions, the filter of their requests. */
export class Session extends ApiEmitter {
  /** @internal How large pages are drawn, by their addresses. */
  readonly zooms = new Map<string, number>()
  private requestListener: RequestListener | undefined
  private hears: (url: string, type: string) => boolean = () => true
  private onRequest: RequestHandler = null
  private onCheck: CheckHandler = null
  private store: Promise<string> | undefined

  constructor(private readonly partition: string) {
    super('Session')
    if (partition.startsWith('persist:')) warnOfMissing(`store on disk for the session "${partition}"`)
  }

  readonly webRequest = {
    onBeforeRequest: (...args: [RequestListener | null] | [WebRequestFilter, RequestListener | null]) => {
      this.requestListener = args.at(-1) as RequestListener
      this.hears = args.length === 2 ? filterOf(args[0]) : () => true
    },
  }

  isPersistent(): boolean {
    return this.partition === '' || this.partition.startsWith('persist:')
  }

  setPermissionRequestHandler(handler: RequestHandler): void {
    this.onRequest = handler
    void this.store?.then((store) => this.grant(store))
  }

  setPermissionCheckHandler(handler: CheckHandler): void {
    this.onCheck = handler
    void this.store?.then((store) => this.grant(store))
  }

  /** No page here gets at any device. */
  setDevicePermissionHandler(_handler: unknown): void {}

  /** Data in memory goes with its store, which the next page makes anew. */
  async clearStorageData(): Promise<void> {
    const store = await this.store
    const { browser, pages } = platform()
    if (store === undefined) return
    if (store === '') {
      warnOfMissing('way to clear more than the cookies of the default session')
      return void (await browser.root.send('Storage.clearCookies'))
    }
    this.store = undefined
    await pages.forget(store)
    await browser.root.send('Target.disposeBrowserContext', { browserContextId: store })
  }

  async clearCache(): Promise<void> {
    const store = await this.store
    if (store !== undefined) await platform().pages.clearCache(store)
  }

  /** @internal Names the browser's store for the pages of this session; made for its first page. */
  open(): Promise<string> {
    this.store ??= this.begin()
    return this.store
  }

  /** @internal What the listener says to a request, if it hears of it at all. */
  isCancelled(details: OnBeforeRequestListenerDetails): Promise<boolean> {
    const { requestListener: listener } = this
    if (!listener || !this.hears(details.url, details.resourceType)) return Promise.resolve(false)
    return new Promise((resolve) => listener(details, ({ cancel = false }) => resolve(cancel)))
  }

  /** @internal A page may do what the check lets it ask for and the request then grants. */
  mayUse(permission: Permission, contents: WebContents | null = null): Promise<boolean> {
    const facts = { isMainFrame: true, requestingUrl: contents?.getURL() ?? '' }
    const page = contents as never
    if (this.onCheck?.(page, permission, facts.requestingUrl, facts) === false) return Promise.resolve(false)
    const { onRequest } = this
    if (!onRequest) return Promise.resolve(true)
    return new Promise((resolve) => onRequest(page, permission as never, resolve, facts as never))
  }

  private async begin(): Promise<string> {
    if (this.partition === '') {
      this.grant('')
      return ''
    }
    const { root } = platform().browser
    const { browserContextId } = await root.send<{ browserContextId: string }>('Target.createBrowserContext')
    this.grant(browserContextId)
    return browserContextId
  }

  /** The browser here asks nobody while its pages run, so each permission is settled before. */
  private grant(store: string): void {
    const { root } = platform().browser
    const context = store ? { browserContextId: store } : {}
    root.tell('Browser.setDownloadBehavior', { behavior: 'deny', eventsEnabled: true, ...context })
    for (const [name, permission] of permissions) {
      void this.mayUse(name).then((isGranted) => {
        const setting = isGranted ? 'granted' : 'denied'
        root.tell('Browser.setPermission', { permission, setting, ...context })
      })
    }
  }
}

function filterOf({ urls, excludeUrls = [], types }: WebRequestFilter) {
  const matches = (patterns: string[], url: string) => patterns.some((one) => patternOf(one).test(url))
  return (url: string, type: string) =>
    matches(urls, url) && !matches(excludeUrls, url) && (types?.includes(type as never) ?? true)
}

/** "*://*.example.com/*" stands for any scheme and path, and for the host with those below it. */
function patternOf(text: string): RegExp {
  if (text === '<all_urls>') return /./
  const escaped = text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')
  return new RegExp(`^${escaped.replace('://\\*\\.', '://(.*\\.)?').replaceAll('\\*', '.*')}$`)
}

const sessions = new Map([['', new Session('')]])

export const session = {
  get defaultSession(): Session {
    return this.fromPartition('')
  },

  fromPartition(name: string): Session {
    const found = sessions.get(name) ?? new Session(name)
    sessions.set(name, found)
    return found
  },
}
