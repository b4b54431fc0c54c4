/** Lowest first. */
export const allMomentPriority = ['routine', 'important', 'decisive'] as const

export type MomentPriority = (typeof allMomentPriority)[number]

export const MomentPriority = {
  // The place in the list is the rank, from 0 for routine, so reordering that list changes every
  // comparison.
  rank: (priority: MomentPriority): number => allMomentPriority.indexOf(priority),
  compare: (a: MomentPriority, b: MomentPriority): number => MomentPriority.rank(a) - MomentPriority.rank(b),
}
