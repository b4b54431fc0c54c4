import { decodePart, decodeStrictly, queryItems, queryValueOf } from '../base/queryItems'
import { siteDomain } from '../networking/ServerConfig'
import { type PackLink, readPackLink } from '../packs/PackLink'

/** What a link opens. */
export type LinkTarget =
  { kind: 'match'; id: string } | { kind: 'browse' } | { kind: 'followPack'; pack: PackLink }

const webHosts: readonly string[] = [siteDomain, `www.${siteDomain}`]

/** Reads the links that Tallyfin is asked to open: its own, and those of the pages that a share names. */
export const DeepLink = {
  webHosts,

  parse(link: string): LinkTarget | undefined {
    const parts = components(link)
    if (parts?.scheme === 'https') return webLink(parts)
    if (parts?.scheme !== 'tallyfin') return undefined
    switch (parts.host) {
      case 'match':
        return matchTarget(linkedMatchId(parts))
      case 'browse':
        return { kind: 'browse' }
      case 'follow':
        return packTarget(link)
      default:
        return undefined
    }
  },
}

interface LinkParts {
  link: string
  scheme: string
  host: string
  percentEncodedPath: string
  search: string
}

function components(link: string): LinkParts | undefined {
  try {
    // The standard keeps the case of a host whose scheme it doesn't know.
    const { protocol, hostname, pathname, search } = new URL(link)
    return {
      link,
      scheme: protocol.slice(0, -1).toLowerCase(),
      host: hostname.toLowerCase(),
      percentEncodedPath: pathname,
      search,
    }
  } catch {
    return undefined
  }
}

/** "tallyfin://match?id=<id>" or "tallyfin://match/<id>". */
function linkedMatchId({ search, percentEncodedPath }: LinkParts): string {
  return queryValueOf(queryItems(search), 'id') || decodePart(percentEncodedPath).replace(/^\//, '')
}

/** "/m/<id>" is a match and "/f" a pack; "/m/<id>.ics" is the match's calendar file. */
function webLink({ link, host, percentEncodedPath }: LinkParts): LinkTarget | undefined {
  if (!webHosts.includes(host)) return undefined
  if (percentEncodedPath === '/f') return packTarget(link)
  const id = /^\/m\/([^/]+)$/.exec(percentEncodedPath)?.[1]
  return id === undefined || id.endsWith('.ics') ? undefined : matchTarget(decodeStrictly(id))
}

function matchTarget(id: string | undefined): LinkTarget | undefined {
  return id ? { kind: 'match', id } : undefined
}

function packTarget(link: string): LinkTarget | undefined {
  const pack = readPackLink(link)
  return pack && { kind: 'followPack', pack }
}
