import { decodePart } from '../base/queryItems'
import { sameValue } from '../base/values'
import { type Event, Phase } from '../model/Event'
import { WatchLink } from '../model/WatchLink'
import { SECOND } from '../time/iso'

export type StreamSource = { kind: 'twitch'; channel: string } | { kind: 'youtube'; videoId: string }

/** A match's stream as the stream window can play it. */
export interface StreamTarget {
  kind: StreamSource
  /** The platform's name. */
  label: string
  /** Whether it might open at the instant the target was made. */
  eligible: boolean
}

/** Seconds before its planned start from which a match opens. */
const openingBeforeStart = 900
/** Seconds past its planned start after which a copy that still reads scheduled is stale, not late. */
const lateStartLimit = 10_800

export const StreamTarget = {
  /** The match's best stream, if the window can play it. Made afresh for every decision, never kept. */
  make(event: Event, now: number): StreamTarget | undefined {
    const link = WatchLink.bestStream(event.streams)?.url
    const kind = link !== undefined && URL.canParse(link) ? kindOf(new URL(link)) : undefined
    if (link === undefined || kind === undefined) return undefined
    return { kind, label: WatchLink.platformName(link), eligible: mayOpen(event, now) }
  },

  equals: (a: StreamTarget | undefined, b: StreamTarget | undefined): boolean => sameValue(a, b),

  /** The service's page that plays the target. */
  embedURL({ kind }: StreamTarget, base: string, muted = false): string {
    const query =
      kind.kind === 'twitch'
        ? `platform=twitch&channel=${encodeURIComponent(kind.channel)}`
        : `platform=youtube&video=${encodeURIComponent(kind.videoId)}`
    const url = new URL(base)
    url.pathname = `${url.pathname.replace(/\/+$/, '')}/embed`
    url.search = muted ? `${query}&muted=1` : query
    return url.href
  },
}

const twitchHosts: readonly string[] = ['twitch.tv', 'www.twitch.tv', 'm.twitch.tv']
/** Pages of Twitch whose names look like a channel's. */
const twitchPages: readonly string[] = ['videos', 'directory']
const youtubeHosts: readonly string[] = ['youtube.com', 'www.youtube.com']
const youtubeShortHost = 'youtu.be'

export function kindOf(url: URL): StreamSource | undefined {
  const host = url.hostname.toLowerCase()
  const path = url.pathname
    .split('/')
    .filter((piece) => piece !== '')
    .map(decodePart)
  if (twitchHosts.includes(host)) {
    const channel = path.length === 1 ? path[0]!.toLowerCase() : ''
    const isChannel = /^[a-z0-9_]{3,25}$/.test(channel) && !twitchPages.includes(channel)
    return isChannel ? { kind: 'twitch', channel } : undefined
  }
  const videoId = videoIn(host, path, url.searchParams)
  return videoId && /^[A-Za-z0-9_-]{11}$/.test(videoId) ? { kind: 'youtube', videoId } : undefined
}

function videoIn(host: string, path: string[], query: URLSearchParams): string | null | undefined {
  if (host === youtubeShortHost) return path.length === 1 ? path[0] : undefined
  if (!youtubeHosts.includes(host)) return undefined
  if (path.length === 1 && path[0] === 'watch') return query.get('v')
  return path.length === 2 && (path[0] === 'live' || path[0] === 'shorts') ? path[1] : undefined
}

/** In play, or scheduled and about to start or late. The scheduled start counts, never an estimate. */
function mayOpen({ status, startTime }: Event, now: number): boolean {
  if (status.phase !== 'scheduled') return Phase.isInPlay(status.phase)
  return now >= startTime - openingBeforeStart * SECOND && now <= startTime + lateStartLimit * SECOND
}
