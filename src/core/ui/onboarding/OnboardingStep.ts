/*
 * Keeps the steps in one ordered tuple, from which the type, the codec and the moves between steps
 * are drawn.
 */
import { codecApi, enumCodec, type TypeOf } from '../../json/codec'

export const allOnboardingStep = ['welcome', 'sports', 'follow', 'week', 'calm', 'alerts'] as const

const step = codecApi(enumCodec(allOnboardingStep))
/** A step of the first-run flow. */
export type OnboardingStep = TypeOf<typeof step>

export const OnboardingStep = {
  ...step,
  next: (current: OnboardingStep): OnboardingStep | undefined =>
    allOnboardingStep[allOnboardingStep.indexOf(current) + 1],
  // For 'welcome' the index is -1, which reads as undefined and so ends the way back.
  previous: (current: OnboardingStep): OnboardingStep | undefined =>
    allOnboardingStep[allOnboardingStep.indexOf(current) - 1],
  /** From 1. */
  number: (current: OnboardingStep): number => allOnboardingStep.indexOf(current) + 1,
}
