/*
 * Shows the progress through the steps twice over. Screen readers get a hidden progress bar with a
 * value and a label; the eye gets segments and the same label, both hidden from readers so that
 * nothing is said twice.
 */
import { OnboardingCopy } from '../../../../core/ui/onboarding/OnboardingCopy'
import { allOnboardingStep, OnboardingStep } from '../../../../core/ui/onboarding/OnboardingStep'
import { VisuallyHidden } from '../../components/VisuallyHidden'
import { StepCopy } from './StepCopy'
import styles from './StepProgress.module.css'

/** How far the person has come. */
export function StepProgress({ step }: { step: OnboardingStep }) {
  // A segment is done when its number is at most this position, so the current step counts as
  // done: at position 3 the segments numbered 1 to 3 are filled.
  const position = OnboardingStep.number(step)
  const total = allOnboardingStep.length
  const label = OnboardingCopy.stepLabel(position, total)
  return (
    <>
      {/* Another one for each step: a reader would tell of the change, as the step's heading does already. */}
      <VisuallyHidden key={step}>
        <span
          role="progressbar"
          aria-label={StepCopy.welcome}
          aria-valuemin={0}
          aria-valuemax={total}
          aria-valuenow={position}
          aria-valuetext={label}
        />
      </VisuallyHidden>
      <div className={styles.bar} aria-hidden="true">
        {allOnboardingStep.map((each) => (
          <span
            key={each}
            className={styles.segment}
            data-done={OnboardingStep.number(each) <= position || undefined}
          />
        ))}
      </div>
      <span className={styles.count} aria-hidden="true">
        {label}
      </span>
    </>
  )
}
