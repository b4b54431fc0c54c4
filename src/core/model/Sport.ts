import { codecApi, enumCodec, type TypeOf } from '../json/codec'

/** The twelve sports, in the order in which they are listed, stored and walked everywhere. */
export const allSport = [
  'football',
  'esports',
  'basketball',
  'american-football',
  'ice-hockey',
  'cricket',
  'rugby',
  'handball',
  'volleyball',
  'baseball',
  'tennis',
  'formula-1',
] as const

export const Sport = codecApi(enumCodec(allSport))
export type Sport = TypeOf<typeof Sport>

/** A map keyed by sport. A sport without an entry has no member. */
export type BySport<T> = { [S in Sport]?: T }

export function isSport(value: unknown): value is Sport {
  return (allSport as readonly unknown[]).includes(value)
}
