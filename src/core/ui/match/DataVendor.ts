import type { Sport } from '../../model/Sport'
import { SportStyle } from '../../model/SportStyle'

/** Whose data the service relays, in the order of every list that names them. */
export const allDataVendor = ['apiFootball', 'highlightly', 'ballDontLie', 'pandaScore'] as const
export type DataVendor = (typeof allDataVendor)[number]

const vendors: Record<DataVendor, { name: string; sourceKey: string; lineName?: string }> = {
  apiFootball: { name: 'API-Football', sourceKey: 'api-football' },
  highlightly: { name: 'Highlightly', sourceKey: 'highlightly' },
  ballDontLie: {
    name: 'BALLDONTLIE',
    sourceKey: 'balldontlie',
    lineName: 'BALLDONTLIE (not official ATP, WTA or Formula 1 data)',
  },
  pandaScore: { name: 'PandaScore', sourceKey: 'pandascore' },
}

const byKey: Readonly<Record<Sport, DataVendor>> = {
  football: 'highlightly',
  esports: 'pandaScore',
  basketball: 'highlightly',
  'american-football': 'highlightly',
  'ice-hockey': 'highlightly',
  cricket: 'highlightly',
  rugby: 'highlightly',
  handball: 'highlightly',
  volleyball: 'highlightly',
  baseball: 'highlightly',
  tennis: 'ballDontLie',
  'formula-1': 'ballDontLie',
}

export const DataVendor = {
  name: (vendor: DataVendor): string => vendors[vendor].name,
  /** What the service calls the vendor in its `sources`. */
  sourceKey: (vendor: DataVendor): string => vendors[vendor].sourceKey,
  /** The name in the sentences about where data comes from. */
  lineName: (vendor: DataVendor): string => vendors[vendor].lineName ?? vendors[vendor].name,

  /** The service took its football from another vendor before its second generation of football ids. */
  of: (sport: Sport, footballGeneration?: number): DataVendor =>
    sport === 'football' && footballGeneration !== 2 ? 'apiFootball' : byKey[sport],

  /** The sport in a sentence about data, which names rugby in full. */
  word: (sport: Sport): string => (sport === 'rugby' ? 'rugby union' : SportStyle.of(sport).inSentence),
}
