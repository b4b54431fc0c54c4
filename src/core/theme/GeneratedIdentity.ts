import {
  type CompetitionIdentity,
  type GeneratedPatternKind,
  generatedPatternKinds,
  type TeamIdentity,
} from './Identity'
import { OKLCH } from './OKLCH'
import type { RGB } from './RGB'
import { StableHash } from './StableHash'

/** Colours for a team or competition that no table knows, from its id alone. */
export const GeneratedIdentity = {
  hue: (id: string): number => Number(StableHash.fnv1a64(id) % 360n),

  patternKind: (id: string): GeneratedPatternKind =>
    generatedPatternKinds[Number((StableHash.fnv1a64(id) >> 9n) % BigInt(generatedPatternKinds.length))]!,

  identity(competitionId: string): CompetitionIdentity {
    const hue = GeneratedIdentity.hue(competitionId)
    return {
      primary: colour(0.42, 0.15, hue),
      secondary: colour(0.82, 0.1, hue + 150),
      pattern: {
        kind: GeneratedIdentity.patternKind(competitionId),
        seed: StableHash.fnv1a64(competitionId),
      },
      source: 'generated',
    }
  },

  team(teamId: string): TeamIdentity {
    const hue = GeneratedIdentity.hue(teamId)
    return {
      primary: colour(0.62, 0.17, hue),
      secondary: colour(0.4, 0.12, hue + 150),
      source: 'generated',
    }
  },
}

/** Clipped, not gamut-mapped: teams keep the colours that people know them by. */
const colour = (l: number, c: number, h: number): RGB => OKLCH.rgb(OKLCH.make(l, c, h))
