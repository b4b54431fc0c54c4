/*
 * Pauses the requests of the pages and decides for each whether it goes on. judge() answers a
 * paused request with what refusalOf() finds: a reason to fail it, or undefined to let it
 * continue. For a navigation the page is asked first, and the filter of its session only after
 * that. Downloads are announced on the same connection and are only passed on to the session as an
 * event.
 */
import type { OnBeforeRequestListenerDetails } from 'electron'
import { warnOfMissing } from '../missing'
import { openContents } from '../openObjects'
import { preventableEvent } from '../preventable'
import type { WebFrameMain } from '../WebFrameMain'
import type { WebContents } from '../webContents'
import type { Session as Line } from './Chromium'

interface Paused {
  requestId: string
  request: { url: string; method: string; headers: Record<string, string> }
  frameId: string
  resourceType: string
  /** The first request of a chain of redirects. */
  redirectedRequestId?: string
}

interface Download {
  frameId: string
  url: string
  suggestedFilename: string
}

const resourceTypes: Record<string, OnBeforeRequestListenerDetails['resourceType']> = {
  Stylesheet: 'stylesheet',
  Script: 'script',
  Image: 'image',
  Font: 'font',
  XHR: 'xhr',
  Fetch: 'xhr',
  Ping: 'ping',
  CSPViolationReport: 'cspReport',
  Media: 'media',
}

/**
 * Every request of every page stops here, for the listeners that may refuse a navigation and for the
 * filter of the page's session. What the main process requests itself never comes by.
 */
export class RequestGate {
  private lastId = 0

  constructor(private readonly root: Line) {
    // Requests are judged side by side, so a slow filter holds up only its own request.
    root.on<Paused>('Fetch.requestPaused', (paused) => void this.judge(paused))
    root.on<Download>('Browser.downloadWillBegin', tellOfDownload)
  }

  async start(): Promise<void> {
    // Nothing is paused before this call. The listener has been there since the constructor, so
    // even the first paused request gets its answer.
    await this.root.send('Fetch.enable', { patterns: [{ urlPattern: '*' }] })
  }

  private async judge(paused: Paused): Promise<void> {
    const { requestId } = paused
    const refusal = await this.refusalOf(paused)
    if (refusal) this.root.tell('Fetch.failRequest', { requestId, errorReason: refusal })
    else this.root.tell('Fetch.continueRequest', { requestId })
  }

  private async refusalOf(paused: Paused): Promise<string | undefined> {
    const { request, frameId, resourceType, redirectedRequestId } = paused
    const [contents, frame] = ownerOf(frameId)
    // A request whose frame belongs to no open page goes on without anybody being asked.
    if (!contents) return undefined
    const isNavigation = resourceType === 'Document'
    // Documents of inner frames count as navigations too. A refused one ends here: it gets no
    // number and the session's filter doesn't hear of it.
    if (isNavigation && !contents.mayNavigate(frame, request.url, redirectedRequestId !== undefined)) {
      return 'Aborted'
    }
    // The browser's types are narrowed to those of the API: 'XHR' and 'Fetch' both become 'xhr',
    // and one that isn't in the table, such as 'WebSocket', becomes 'other'.
    const type = isNavigation
      ? frame?.parent
        ? 'subFrame'
        : 'mainFrame'
      : (resourceTypes[resourceType] ?? 'other')
    // Counted up before the await below, so requests judged at the same time still get different
    // ids.
    this.lastId += 1
    const details = {
      id: this.lastId,
      url: request.url,
      method: request.method,
      resourceType: type,
      webContentsId: contents.id,
      referrer: request.headers.Referer ?? '',
      timestamp: Date.now(),
      uploadData: [],
    }
    // The page sees this reason as ERR_BLOCKED_BY_CLIENT, and a refused navigation as ERR_ABORTED.
    return (await contents.session.isCancelled(details)) ? 'BlockedByClient' : undefined
  }
}

/** Every download is refused; its session hears of it all the same. */
function tellOfDownload({ frameId, url, suggestedFilename }: Download): void {
  const [contents] = ownerOf(frameId)
  const item = { getURL: () => url, getFilename: () => suggestedFilename, cancel: () => {} }
  const event = preventableEvent()
  contents?.session.emit('will-download', event, item, contents)
  // A listener that prevents the event has dealt with the download, so the warning is left out.
  if (!event.defaultPrevented) warnOfMissing('downloads')
}

/**
 * Asks the open pages one by one. The empty result leaves both names undefined where callers take
 * it apart.
 */
function ownerOf(frameId: string): [WebContents, WebFrameMain | undefined] | [] {
  for (const contents of openContents) {
    const frame = contents.frameOf(frameId)
    if (frame) return [contents, frame]
  }
  return []
}
