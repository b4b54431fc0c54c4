/*
 * Tells the sport of an id from its prefix alone. An id with no listed prefix has no sport, and so
 * isn't football either.
 */
import type { Sport } from './Sport'

/**
 * Being a record over every sport, it stops compiling when a sport is added without its prefixes.
 */
const prefixes: Record<Sport, readonly string[]> = {
  football: ['fb:'],
  esports: ['es:'],
  basketball: ['nb:', 'bk:'],
  'american-football': ['af:'],
  'ice-hockey': ['ih:'],
  cricket: ['cr:'],
  rugby: ['ru:'],
  handball: ['hb:'],
  volleyball: ['vb:'],
  baseball: ['bb:'],
  tennis: ['at:', 'wt:'],
  'formula-1': ['fo:'],
}

/**
 * Flattened to pairs, so basketball appears twice, once for each of its prefixes.
 */
const sports = (Object.keys(prefixes) as Sport[]).flatMap((sport) =>
  prefixes[sport].map((prefix) => [prefix, sport] as const),
)

/** The service's ids are opaque and travel whole; only their sport is read. */
export const EntityID = {
  sport(id: string): Sport | undefined {
    return sports.find(([prefix]) => id.startsWith(prefix))?.[1]
  },
  isFootball(id: string): boolean {
    return EntityID.sport(id) === 'football'
  },
}
