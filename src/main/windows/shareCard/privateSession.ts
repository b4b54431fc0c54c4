import { randomUUID } from 'node:crypto'
import { type Session, session } from 'electron'
import { appPageUrl } from '../pages'

let made: Session | undefined

/**
 * The session of every share card, kept in memory only. The zoom of a page is remembered for its session: this one
 * keeps the cards' from the program's own windows.
 */
export function privateSession(): Session {
  made ??= make()
  return made
}

function make(): Session {
  const pages = session.fromPartition(`tallyfin-share-${randomUUID()}`)
  pages.setPermissionRequestHandler((_contents, _permission, answer) => answer(false))
  pages.setPermissionCheckHandler(() => false)
  pages.setDevicePermissionHandler(() => false)
  pages.webRequest.onBeforeRequest(({ url }, answer) =>
    answer({ cancel: !mayCardRequest(url, appPageUrl()) }),
  )
  return pages
}

const ownSchemes = ['file:', 'data:', 'blob:', 'devtools:']

/** A card is handed everything it shows: beyond its own files there is only the development server. */
export function mayCardRequest(address: string, appPage: string): boolean {
  if (!URL.canParse(address)) return false
  if (ownSchemes.includes(new URL(address).protocol)) return true
  const { protocol, origin } = new URL(appPage)
  return protocol.startsWith('http') && address.startsWith(`${origin}/`)
}
