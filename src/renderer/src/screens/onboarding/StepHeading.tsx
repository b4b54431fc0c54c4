/*
 * Draws the title of a step, with the step's place in the run hidden before it for screen readers,
 * and a line below if there is one. The place comes from the snapshot, so callers pass words
 * alone.
 */
import { OnboardingCopy } from '../../../../core/ui/onboarding/OnboardingCopy'
import { allOnboardingStep, OnboardingStep } from '../../../../core/ui/onboarding/OnboardingStep'
import { useSnapshot } from '../../app/snapshot/useSnapshot'
import { HeadingWords } from '../../components/shell/HeadingWords'
import { VisuallyHidden } from '../../components/VisuallyHidden'
import styles from './StepHeading.module.css'

interface StepHeadingProps {
  title: string
  line?: string
}

/** What a step opens with. The frame gives it the focus, so that everybody starts at the top. */
export function StepHeading({ title, line }: StepHeadingProps) {
  const position = useSnapshot(({ onboarding }) => OnboardingStep.number(onboarding.step))
  const step = OnboardingCopy.stepLabel(position, allOnboardingStep.length)
  // The tabIndex of -1 lets code put the focus on the heading while the Tab key passes it by.
  return (
    <div className={styles.heading}>
      <h2 className={styles.title} tabIndex={-1} data-step-heading="">
        <HeadingWords>
          <VisuallyHidden>{step},</VisuallyHidden> {title}
        </HeadingWords>
      </h2>
      {line && <p className={styles.line}>{line}</p>}
    </div>
  )
}
