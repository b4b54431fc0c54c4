import type { ServedPack } from '../../src/core/model/ServedPack'

/** Curated sets of follows. */
export const packs: readonly ServedPack[] = [
  {
    id: 'london',
    name: 'London football',
    description: 'The capital’s clubs and their league.',
    sport: 'football',
    ids: ['fb:tm:42', 'fb:tm:49', 'fb:tm:47', 'fb:tm:52', 'fb:tm:48', 'fb:lg:39'],
  },
  {
    id: 'european-nights',
    name: 'European nights',
    description: 'The three cups of the continent.',
    sport: 'football',
    ids: ['fb:lg:2', 'fb:lg:3', 'fb:lg:848'],
  },
  {
    id: 'clasico',
    name: 'Spain’s rivals',
    description: 'Madrid, Barcelona and Seville.',
    sport: 'football',
    ids: ['fb:tm:541', 'fb:tm:530', 'fb:tm:529', 'fb:tm:536', 'fb:tm:543'],
  },
  {
    id: 'counter-strike',
    name: 'Counter-Strike at its best',
    description: 'The biggest organisations and both competitions.',
    sport: 'esports',
    ids: ['es:tm:3210', 'es:tm:3212', 'es:tm:115', 'es:lg:1', 'es:lg:2'],
  },
]
