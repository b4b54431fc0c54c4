import { EventEmitter } from 'node:events'
import type { CallbackResponse, Session as ElectronSession, OnBeforeRequestListenerDetails } from 'electron'
import { platform } from './platform'

type RequestFilter = (
  details: OnBeforeRequestListenerDetails,
  callback: (answer: CallbackResponse) => void,
) => void
type PermissionCheck = Parameters<ElectronSession['setPermissionCheckHandler']>[0]
type Permission = Parameters<NonNullable<PermissionCheck>>[1]

/** What the browser calls the permissions that a check may grant. */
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
export class Session extends EventEmitter {
  /** @internal */
  requestFilter: RequestFilter | undefined
  private mayUse: PermissionCheck = null
  private store: Promise<string> | undefined

  constructor(private readonly partition: string) {
    super()
  }

  readonly webRequest = {
    onBeforeRequest: (...args: [RequestFilter | null] | [object, RequestFilter | null]) => {
      this.requestFilter = (args.at(-1) as RequestFilter | null) ?? undefined
    },
  }

  isPersistent(): boolean {
    return this.partition === '' || this.partition.startsWith('persist:')
  }

  /** The browser here never asks, so the check alone decides. */
  setPermissionRequestHandler(_handler: unknown): void {}

  setPermissionCheckHandler(handler: PermissionCheck): void {
    this.mayUse = handler
    void this.store?.then((store) => this.setUp(store))
  }

  setDevicePermissionHandler(_handler: unknown): void {}

  /** Data in memory goes with its store, which the next page makes anew. */
  async clearStorageData(): Promise<void> {
    const store = await this.store
    const { browser, pages } = platform()
    if (store === undefined) return
    if (store === '') return void (await browser.root.send('Storage.clearCookies'))
    this.store = undefined
    pages.forget(store)
    await browser.root.send('Target.disposeBrowserContext', { browserContextId: store })
  }

  async clearCache(): Promise<void> {}

  /** @internal Names the browser's store for the pages of this session; made for its first page. */
  open(): Promise<string> {
    this.store ??= this.begin()
    return this.store
  }

  private async begin(): Promise<string> {
    if (this.partition === '') {
      this.setUp('')
      return ''
    }
    const { root } = platform().browser
    const { browserContextId } = await root.send<{ browserContextId: string }>('Target.createBrowserContext')
    this.setUp(browserContextId)
    return browserContextId
  }

  private setUp(store: string): void {
    const { root } = platform().browser
    const context = store ? { browserContextId: store } : {}
    root.tell('Browser.setDownloadBehavior', { behavior: 'deny', eventsEnabled: true, ...context })
    for (const [name, permission] of permissions) {
      const granted = this.mayUse?.(null, name, '', { isMainFrame: true, requestingUrl: '' }) ?? true
      root.tell('Browser.setPermission', {
        permission,
        setting: granted ? 'granted' : 'denied',
        ...context,
      })
    }
  }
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
