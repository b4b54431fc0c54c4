import { codecApi, enumCodec, optional, required, stringCodec, struct, type TypeOf } from '../json/codec'
import { Sport } from '../model/Sport'
import { MomentKind } from './MomentKind'

/** `assist`: a plain goal that a followed player set up. */
export const MomentVariant = codecApi(enumCodec(['assist']))
export type MomentVariant = TypeOf<typeof MomentVariant>

const key = codecApi(
  struct({
    sport: required(Sport.codec),
    /** The slug of the esports title. */
    title: optional(stringCodec),
    kind: required(MomentKind.codec),
    variant: optional(MomentVariant.codec),
  }),
)

/** What a moment is, whatever match it happens in. */
export type MomentKey = TypeOf<typeof key>

/** The esports titles that have scenes of their own. */
const esportsTitles: readonly string[] = [
  'cs-go',
  'league-of-legends',
  'dota-2',
  'valorant',
  'r6-siege',
  'mlbb',
  'kog',
  'ow',
  'starcraft-2',
  'rl',
  'cod-mw',
  'fifa',
]

export const MomentKey = {
  ...key,
  esportsTitles,

  /** The name by which scenes, disabled animations and the ledger know the moment. */
  eventKey({ sport, title, kind, variant }: MomentKey): string {
    if (sport === 'football') return `football.${variant ?? kind}`
    if (sport === 'esports') {
      const hasScenes = kind !== 'update' && title !== undefined && esportsTitles.includes(title)
      return hasScenes ? `esports.${title}.${kind}` : 'esports.update'
    }
    return `${sport}.${MomentKind.supported(sport).includes(kind) ? kind : 'update'}`
  },
}
