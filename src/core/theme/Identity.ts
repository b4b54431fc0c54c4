import type { RGB } from './RGB'

/** The patterns that an id can be given. */
export const generatedPatternKinds = [
  'stripes',
  'bands',
  'halves',
  'chevrons',
  'slash',
  'pinstripe',
  'dotGrid',
  'hexDots',
  'scanlines',
  'tacticalGrid',
] as const
export type GeneratedPatternKind = (typeof generatedPatternKinds)[number]
export type PatternKind = GeneratedPatternKind | 'starfield' | 'ember'

export interface IdentityPattern {
  kind: PatternKind
  /** The hash of the competition's id, whichever table its colours come from. */
  seed: bigint
}

/** A table of our own, the flag of the competition's country, or the id alone. */
export type IdentitySource = 'curated' | 'country' | 'generated'

export interface CompetitionIdentity {
  primary: RGB
  secondary: RGB
  accent?: RGB
  pattern: IdentityPattern
  source: IdentitySource
}

export interface TeamIdentity {
  primary: RGB
  secondary: RGB
  source: IdentitySource
}
