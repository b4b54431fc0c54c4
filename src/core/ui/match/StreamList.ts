/*
 * Builds the list of a match's streams. `rows` drops links that don't pass as web addresses, sorts
 * the rest by rank and language, keeps one row per address and cuts the list to its limit. `more`
 * takes that list without the best stream, and `moreFor` offers it for esports alone.
 */
import { Memo } from '../../base/Memo'
import type { Event, StreamLink } from '../../model/Event'
import { WatchLink } from '../../model/WatchLink'

/** One of a match's streams in a list. Its link is its id. */
export interface StreamRow {
  url: string
  platform: string
  language?: string
  isCostream: boolean
}

const costreamMark = ' · co-stream'

export const StreamRow = {
  costreamMark,
  id: ({ url }: StreamRow): string => url,
  /** "Twitch · English" */
  name: ({ platform, language }: StreamRow): string =>
    language === undefined ? platform : `${platform} · ${language}`,
  /** "YouTube · Portuguese · co-stream" */
  title: (row: StreamRow): string => `${StreamRow.name(row)}${row.isCostream ? costreamMark : ''}`,
}

/** The most rows of a list. */
const limit = 20

export const StreamList = {
  /** The official streams first, the co-streams last, each kind by language. */
  rows(streams: readonly StreamLink[], locale: string): StreamRow[] {
    const compare = collatorOf(locale).compare
    // Higher ranks come first, and -1 puts a co-stream behind any stream ranked zero or more.
    const ranked = streams
      .filter(({ url }) => WatchLink.webURL(url) !== undefined)
      .map((stream) => ({
        row: rowOf(stream, locale),
        rank: isCostream(stream) ? -1 : WatchLink.rank(stream),
      }))
      .sort((a, b) => b.rank - a.rank || byLanguage(a.row, b.row, compare))
    // The first row of an address wins, so this has to follow the sort: an address listed as
    // official and as co-stream stays official.
    const rows = new Map<string, StreamRow>()
    for (const { row } of ranked) if (!rows.has(row.url)) rows.set(row.url, row)
    return [...rows.values()].slice(0, limit)
  },

  /** All but the one that the "Watch on" link opens. */
  more(streams: readonly StreamLink[], locale = 'en'): StreamRow[] {
    // The cut to twenty has happened before this one is taken out, so a long list can end with
    // nineteen.
    const best = WatchLink.best(streams)
    return StreamList.rows(streams, locale).filter(({ url }) => url !== best)
  },

  moreFor: ({ sport, streams }: Event, locale = 'en'): StreamRow[] =>
    sport === 'esports' ? StreamList.more(streams, locale) : [],
}

function rowOf(stream: StreamLink, locale: string): StreamRow {
  const language = WatchLink.languageName(stream.language, locale)
  return {
    url: stream.url,
    platform: WatchLink.platformName(stream.url),
    ...(language !== undefined && { language }),
    isCostream: isCostream(stream),
  }
}

/** Older services don't say what kind a stream is. */
function isCostream({ kind, official, main }: StreamLink): boolean {
  // A given `kind` decides alone, whatever the two flags say.
  return kind === undefined ? !official && !main : kind === 'costream'
}

function byLanguage(a: StreamRow, b: StreamRow, compare: Intl.Collator['compare']): number {
  if (a.language !== undefined && b.language !== undefined) return compare(a.language, b.language)
  // A row without a language goes after one that has it. Two without give 0, and the stable sort
  // keeps their given order.
  return Number(a.language === undefined) - Number(b.language === undefined)
}

const collators = new Memo<string, Intl.Collator>(16)

function collatorOf(locale: string): Intl.Collator {
  return collators.value(locale, () => {
    // Accents count in the order, upper and lower case don't.
    const options = { sensitivity: 'accent' } as const
    try {
      // Intl wants hyphens, so "en_GB" becomes "en-GB". A malformed tag throws, and English order
      // is used instead.
      return new Intl.Collator(locale.replaceAll('_', '-'), options)
    } catch {
      return new Intl.Collator('en', options)
    }
  })
}
