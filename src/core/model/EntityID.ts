import type { Sport } from './Sport'

const sports: readonly (readonly [prefix: string, sport: Sport])[] = [
  ['fb:', 'football'],
  ['es:', 'esports'],
  ['nb:', 'basketball'],
  ['bk:', 'basketball'],
  ['af:', 'american-football'],
  ['ih:', 'ice-hockey'],
  ['cr:', 'cricket'],
  ['ru:', 'rugby'],
  ['hb:', 'handball'],
  ['vb:', 'volleyball'],
  ['bb:', 'baseball'],
  ['at:', 'tennis'],
  ['wt:', 'tennis'],
  ['fo:', 'formula-1'],
]

/** The service's ids are opaque and travel whole; only their sport is read. */
export const EntityID = {
  sport(id: string): Sport | undefined {
    return sports.find(([prefix]) => id.startsWith(prefix))?.[1]
  },
  isFootball(id: string): boolean {
    return EntityID.sport(id) === 'football'
  },
}
