import { OnboardingCopy } from '../../../../core/ui/onboarding/OnboardingCopy'
import { allOnboardingStep, OnboardingStep } from '../../../../core/ui/onboarding/OnboardingStep'
import { StepCopy } from './StepCopy'
import styles from './StepProgress.module.css'

/** How far the person has come. */
export function StepProgress({ step }: { step: OnboardingStep }) {
  const position = OnboardingStep.number(step)
  const total = allOnboardingStep.length
  const label = OnboardingCopy.stepLabel(position, total)
  return (
    <>
      <div
        className={styles.bar}
        role="progressbar"
        aria-label={StepCopy.welcome}
        aria-valuemin={1}
        aria-valuemax={total}
        aria-valuenow={position}
        aria-valuetext={label}
      >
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
