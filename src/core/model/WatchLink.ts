import { Memo } from '../base/Memo'
import { webURLParts } from '../base/webURLParts'
import type { StreamLink } from './Event'

/** Which of a match's streams to offer, and how it is named. */
export const WatchLink = {
  best: (streams: readonly StreamLink[]): string | undefined => WatchLink.bestStream(streams)?.url,

  /** The official and main streams first. Co-streams and streams that are neither are never picked. */
  bestStream: (streams: readonly StreamLink[]): StreamLink | undefined =>
    streams
      .filter((stream) => stream.kind !== 'costream' && WatchLink.rank(stream) > 0)
      .sort((a, b) => WatchLink.rank(b) - WatchLink.rank(a))
      .find((stream) => WatchLink.webURL(stream.url) !== undefined),

  rank: ({ official, main }: StreamLink): number => (official ? 2 : 0) + (main ? 1 : 0),

  /** The same text where a browser can open it. */
  webURL(text: string): string | undefined {
    const parts = webURLParts(text)
    const usable = parts && /^https?$/.test(parts.scheme) && parts.host !== '' && !parts.hasUserOrPassword
    return usable ? text : undefined
  },

  /** "English" for "en"; a regional code that has no name of its own reads as its base language. */
  languageName(code: string | undefined, locale: string): string | undefined {
    const whole = code?.trim() ?? ''
    if (whole === '') return undefined
    const base = whole.split(/[-_]/).find((piece) => piece !== '')
    return nameOf(whole, locale) ?? (base === undefined || base === whole ? undefined : nameOf(base, locale))
  },

  /** "Twitch", "YouTube" or the host. */
  platformName(link: string): string {
    const host = hostOf(link).replace(/^www\./, '')
    if (host === '') return link
    if (isWithin(host, 'twitch.tv')) return 'Twitch'
    return isWithin(host, 'youtube.com') || isWithin(host, 'youtu.be') ? 'YouTube' : host
  },
}

/** Making one costs far more than asking it. */
const displayNames = new Memo<string, Intl.DisplayNames>(16)

function nameOf(code: string, locale: string): string | undefined {
  const tag = code.replaceAll('_', '-')
  try {
    const names = displayNames.value(
      locale,
      () =>
        new Intl.DisplayNames([locale.replaceAll('_', '-')], {
          type: 'language',
          languageDisplay: 'dialect',
          fallback: 'none',
        }),
    )
    const name = names.of(tag)
    return name && name.toLowerCase() !== tag.toLowerCase() ? name : undefined
  } catch {
    // A malformed code or locale names nothing.
    return undefined
  }
}

function hostOf(link: string): string {
  try {
    return new URL(link).hostname.toLowerCase()
  } catch {
    return ''
  }
}

function isWithin(host: string, domain: string): boolean {
  return host === domain || host.endsWith(`.${domain}`)
}
