import { isLocalNetworkHost, isLoopbackHost } from './localNetwork'
import { parseAddress } from './parseAddress'

/** The only origins that the embed page's own frame may show. */
export const streamPlayerOrigins = ['https://player.twitch.tv', 'https://www.youtube-nocookie.com']

/** Whether an address is the application page, whatever its query or fragment. */
export function isAppPage(address: string, appPage: string): boolean {
  const page = withoutQuery(address)
  return page !== undefined && page === withoutQuery(appPage)
}

export interface BuildFacts {
  isPackaged: boolean
  serviceAddress: string
}

/** Whether a page's request may go out: an installed program reaches no port of this computer but its service's. */
export function mayRequest(address: string, { isPackaged, serviceAddress }: BuildFacts): boolean {
  if (!isPackaged) return true
  const url = parseAddress(address)
  if (!url) return false
  if (!['http:', 'https:', 'ws:', 'wss:'].includes(url.protocol)) return true
  return !isLoopbackHost(url.hostname) || isOfOrigin(url, serviceAddress)
}

/** Whether the stream player may send a request. */
export function mayStreamRequest(address: string, serviceAddress: string): boolean {
  const url = parseAddress(address)
  if (!url) return false
  if (url.protocol === 'blob:' || url.protocol === 'data:') return true
  const service = parseAddress(serviceAddress)
  if (service && isLoopbackHost(service.hostname) && isOfOrigin(url, serviceAddress)) return true
  return (url.protocol === 'https:' || url.protocol === 'wss:') && !isLocalNetworkHost(url.hostname)
}

/** Whether a frame of the stream's page may navigate; the embed page's own frame has depth 1. */
export function mayStreamFrame(address: string, depth: number): boolean {
  if (depth < 1) return false
  // The blank page that a player writes into.
  if (depth > 1 && address === 'about:blank') return true
  const url = parseAddress(address)
  if (url?.protocol !== 'https:' || url.username !== '' || url.password !== '') return false
  return depth === 1 ? streamPlayerOrigins.includes(url.origin) : !isLocalNetworkHost(url.hostname)
}

export function streamPermission(permission: string): boolean {
  return permission === 'fullscreen'
}

function withoutQuery(address: string): string | undefined {
  const url = parseAddress(address)
  if (!url) return undefined
  // A page's own address always names its Windows drive by a capital, a path as it was typed.
  const path = url.pathname.replace(/^\/[a-z]:/, (drive) => drive.toUpperCase())
  return `${url.protocol}//${url.host}${path || '/'}`
}

function isOfOrigin(url: URL, address: string): boolean {
  const origin = parseAddress(address)?.origin
  return origin !== undefined && origin !== 'null' && url.origin === origin
}
