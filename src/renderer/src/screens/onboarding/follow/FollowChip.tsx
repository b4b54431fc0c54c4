import { Crest } from '../../../components/identity/Crest'
import { StepCopy } from '../StepCopy'
import styles from './FollowChip.module.css'

interface FollowChipProps {
  label: string
  crest: string | undefined
  fill: string
  ink: string
  following: boolean
  /** It looks for its label; else it follows. */
  searches?: boolean
  onPress: () => void
}

/** A well-known club or organisation. */
export function FollowChip({ label, crest, fill, ink, following, searches, onPress }: FollowChipProps) {
  const meaning = searches
    ? { 'aria-label': StepCopy.searchChip(label, following) }
    : { 'aria-pressed': following }
  return (
    <button
      type="button"
      className={styles.chip}
      data-following={following || undefined}
      onClick={onPress}
      {...meaning}
    >
      <Crest name={label} src={crest} fill={fill} text={ink} size={18} />
      <span className={styles.label}>{label}</span>
      {following && <span aria-hidden="true">✓</span>}
    </button>
  )
}
