import { lookUp } from '../base/lookUp'
import type { ArtworkKind } from '../model/Artwork'
import type { Sport } from '../model/Sport'
import { SportStyle } from '../model/SportStyle'

export type SportMarkKind = 'symbol' | 'asset' | 'tag'

/** What stands for a sport or a game in a drawing: a glyph's name, a title's drawing or its tag. */
export interface SportMark {
  kind: SportMarkKind
  value: string
}

/** An esports title that the system has its own name, and perhaps its own drawing, for. */
export interface KnownTitle {
  slug: string
  name: string
  tag: string
  asset?: string
}

const titles: readonly KnownTitle[] = [
  { slug: 'cs-go', name: 'Counter-Strike 2', tag: 'CS2', asset: 'title-cs-go' },
  { slug: 'league-of-legends', name: 'League of Legends', tag: 'LOL', asset: 'title-league-of-legends' },
  { slug: 'dota-2', name: 'Dota 2', tag: 'DOTA', asset: 'title-dota-2' },
  { slug: 'valorant', name: 'Valorant', tag: 'VAL', asset: 'title-valorant' },
  { slug: 'r6-siege', name: 'Rainbow Six Siege', tag: 'R6' },
  { slug: 'mlbb', name: 'Mobile Legends: Bang Bang', tag: 'MLBB', asset: 'title-mlbb' },
  { slug: 'kog', name: 'King of Glory', tag: 'KOG' },
  { slug: 'ow', name: 'Overwatch', tag: 'OW', asset: 'title-ow' },
  { slug: 'starcraft-2', name: 'StarCraft 2', tag: 'SC2', asset: 'title-starcraft-2' },
  { slug: 'rl', name: 'Rocket League', tag: 'RL' },
  { slug: 'cod-mw', name: 'Call of Duty', tag: 'COD' },
  { slug: 'fifa', name: 'EA Sports FC', tag: 'EAFC', asset: 'title-fifa' },
]

/** Other slugs of the same titles. */
const aliases: Readonly<Record<string, string>> = { 'ea-sports-fc': 'fifa' }

const esportsSymbol = 'gamecontroller'
const footballName = 'Football'
const esportsName = 'Esports'

const symbol = (value: string): SportMark => ({ kind: 'symbol', value })
const asset = (value: string): SportMark => ({ kind: 'asset', value })
const tag = (value: string): SportMark => ({ kind: 'tag', value })

export const SportMark = {
  footballName,
  esportsName,
  titles,

  title(slug: string | undefined): KnownTitle | undefined {
    const own = slug === undefined ? undefined : (lookUp(aliases, slug) ?? slug)
    return titles.find((title) => title.slug === own)
  },

  /** `artwork` holds the kinds of artwork that may be shown now. */
  resolve(sport: Sport, slug: string | undefined, artwork: ReadonlySet<ArtworkKind>): SportMark {
    if (sport !== 'esports') return symbol(SportStyle.of(sport).glyph)
    const title = SportMark.title(slug)
    if (!title) return symbol(esportsSymbol)
    return title.asset !== undefined && artwork.has('titles') ? asset(title.asset) : tag(title.tag)
  },

  /** The drawing's path within the resources. */
  assetFile: (name: string): string => `titles/${name.replace(/^title-/, '')}.svg`,

  /** The sport, or the game of an esports match, in words. A raw slug is never shown. */
  typeName(
    sport: Sport,
    slug: string | undefined,
    servedNames: Readonly<Record<string, string>> = {},
  ): string {
    if (sport !== 'esports') return SportStyle.of(sport).name
    const served = slug ? lookUp(servedNames, slug) : undefined
    return SportMark.title(slug)?.name ?? (served || esportsName)
  },
}
