import type { FollowMomentKind } from '../follows/FollowedMoment'

const plain = {
  alarmArmed: { kind: 'alarmArmed' },
  estimateShown: { kind: 'estimateShown' },
  clashResolved: { kind: 'clashResolved' },
  shieldOn: { kind: 'shieldOn' },
  calendarOn: { kind: 'calendarOn' },
  digestSent: { kind: 'digestSent' },
  shortcutRun: { kind: 'shortcutRun' },
  focusFilterSet: { kind: 'focusFilterSet' },
  discordOn: { kind: 'discordOn' },
} as const

/** One use of a feature, so that nobody else spells the name of an event. */
export type FeatureUse =
  (typeof plain)[keyof typeof plain] | { kind: 'momentFollowed'; momentKind: FollowMomentKind }

export const FeatureUse = {
  ...plain,
  momentFollowed: (momentKind: FollowMomentKind): FeatureUse => ({ kind: 'momentFollowed', momentKind }),
}
