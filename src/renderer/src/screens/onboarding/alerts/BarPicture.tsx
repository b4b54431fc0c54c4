import { OnboardingCopy } from '../../../../../core/ui/onboarding/OnboardingCopy'
import type { BarChoice } from '../../../../../core/ui/settings/BarChoice'
import '../../../theme/board.css'
import styles from './BarPicture.module.css'

/** A small desktop on which the score bar comes and goes as it would. */
export function BarPicture({ choice }: { choice: BarChoice }) {
  return (
    // Another choice begins anew, so that what comes and goes does so together.
    <div key={choice} className={styles.screen} data-choice={choice} aria-hidden="true">
      <div className={`${styles.window} ${styles.behind}`} />
      <div className={`${styles.window} ${styles.front}`} />
      {choice === 'animations' && <div className={`${styles.scene} ${styles.passing}`} />}
      {choice !== 'off' && (
        <div className={`${styles.plate} ${choice === 'always' ? '' : styles.passing}`}>
          {OnboardingCopy.barPictureScore}
        </div>
      )}
      <div className={styles.taskbar}>
        <i />
        <i />
        <i />
        <b />
      </div>
    </div>
  )
}
