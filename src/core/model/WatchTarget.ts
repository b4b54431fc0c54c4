import { webURLParts } from '../base/webURLParts'
import { trimSeparators } from '../text/trims'
import type { Event } from './Event'
import { WatchLink } from './WatchLink'

/** Where a person can watch a match. */
export interface WatchTarget {
  /** Exactly as the service sent it. */
  url: string
  /** The platform or the broadcaster. */
  label: string
  /** Only streams of esports matches tell theirs. */
  language?: string
}

export const WatchTarget = {
  /** The best stream of an esports match; for every other sport the broadcaster of the person's region. */
  make: (event: Event, region: string | undefined, locale = 'en'): WatchTarget | undefined =>
    event.sport === 'esports' ? stream(event, locale) : broadcaster(event, region),

  title: ({ label, language }: WatchTarget): string =>
    `Watch on ${label}${language === undefined ? '' : ` (${language})`}`,

  /** The same text where it is a safe link: over HTTPS, to a host, with no user name in front of it. */
  safeURL(text: string | undefined): string | undefined {
    const parts = text === undefined ? undefined : webURLParts(text)
    const safe =
      parts && parts.scheme.toLowerCase() === 'https' && parts.host !== '' && !parts.hasUserOrPassword
    return safe ? text : undefined
  },
}

function stream(event: Event, locale: string): WatchTarget | undefined {
  const best = WatchLink.bestStream(event.streams)
  if (!best) return undefined
  const language = WatchLink.languageName(best.language, locale)
  return {
    url: best.url,
    label: WatchLink.platformName(best.url),
    ...(language !== undefined && { language }),
  }
}

function broadcaster(event: Event, region: string | undefined): WatchTarget | undefined {
  const { phase } = event.status
  if (region === undefined || phase === 'finished' || phase === 'cancelled') return undefined
  for (const { name, country, url } of event.broadcasts ?? []) {
    if (country?.toLowerCase() !== region.toLowerCase()) continue
    const label = trimSeparators(name)
    const safe = WatchTarget.safeURL(url)
    if (label !== '' && safe !== undefined) return { url: safe, label }
  }
  return undefined
}
