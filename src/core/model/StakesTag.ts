/*
 * Gives each stakes tag its JSON form, title and weight, the weight being its position in
 * `allStakesTag`; reordering that list changes every comparison.
 */
import { codecApi, enumCodec, type TypeOf } from '../json/codec'

/** What is at stake in a match, the weightiest first. */
export const allStakesTag = ['final', 'semiFinal', 'elimination', 'derby', 'decider', 'opener'] as const

const tag = codecApi(enumCodec(allStakesTag))
export type StakesTag = TypeOf<typeof tag>

const titles: Record<StakesTag, string> = {
  final: 'Final',
  semiFinal: 'Semi-final',
  elimination: 'Knockout',
  derby: 'Derby',
  decider: 'Decider',
  opener: 'Opener',
}

export const StakesTag = {
  ...tag,
  rank: (value: StakesTag): number => allStakesTag.indexOf(value),
  // Negative when `a` is weightier: final (0) against derby (3) gives -3.
  compare: (a: StakesTag, b: StakesTag): number => StakesTag.rank(a) - StakesTag.rank(b),
  title: (value: StakesTag): string => titles[value],
}
