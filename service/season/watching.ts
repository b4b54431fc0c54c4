/*
 * Makes up where matches can be watched: streams for a series, worked out from its competition and
 * match, and a fixed list of broadcasters built once at load. The main stream and its language
 * channels share a name derived from the competition, while the choice of further streams hangs on
 * the match.
 */
import type { Broadcast, StreamLink } from '../../src/core/model/Event'
import { Random } from './Random'
import type { Competition } from './World'

/** Where a series is streamed: the main stream, others in their languages and who watches along. */
export function streamsOf({ id, name }: Competition, matchId: string): StreamLink[] {
  const random = new Random('streams', matchId)
  // "Northern Pro Circuit" becomes "northern_pro_circu": a run of other characters turns into one
  // underscore, and the cut at 18 comes before a language is appended, so "_es" survives.
  const channel = name
    .toLowerCase()
    .replace(/[^a-z]+/g, '_')
    .slice(0, 18)
  const twitch = (path: string) => `https://www.twitch.tv/${path}`
  // Seeded by the competition, not the match, so its matches share one video.
  const video = new Random('video', id).whole(10_000_000, 99_999_999)
  const more: StreamLink[] = [
    { url: twitch(`${channel}_es`), language: 'es', official: true, main: false, kind: 'official' },
    {
      url: `https://www.youtube.com/watch?v=tly${video}`,
      language: 'pt',
      official: true,
      main: false,
      kind: 'official',
    },
    { url: twitch(`${channel}_de`), language: 'de', official: false, main: false, kind: 'costream' },
    { url: twitch('watchalong_en'), language: 'en', official: false, main: false, kind: 'costream' },
  ]
  // The main stream stays outside the shuffle and so comes first.
  return [
    { url: twitch(channel), language: 'en', official: true, main: true, kind: 'main' },
    ...random.shuffled(more).slice(0, random.whole(1, more.length)),
  ]
}

const channels: readonly (readonly [country: string, name: string, language: string])[] = [
  ['GB', 'Albion Sport', 'en'],
  ['US', 'Liberty Sports', 'en'],
  ['DE', 'Sportkanal Eins', 'de'],
  ['FR', 'Canal Stade', 'fr'],
  ['ES', 'Teledeporte Uno', 'es'],
  ['IT', 'Arena Sport', 'it'],
  ['SE', 'Sportkanalen', 'sv'],
  ['BR', 'Esporte Vivo', 'pt'],
  ['IN', 'Maidan Sports', 'en'],
  ['JP', 'Sakura Sports', 'ja'],
]

/** The broadcasters of every other sport. */
export const broadcasts: readonly Broadcast[] = channels.map(([country, name, language]) => ({
  name,
  country,
  url: `https://${name.toLowerCase().replaceAll(' ', '-')}.example/live`,
  language,
}))
