/*
 * Draws a chip with a crest that either follows or starts a search, as the caller decides. The
 * press itself is left to onPress; here the difference is only in what a screen reader hears.
 */
import { Crest } from '../../../components/identity/Crest'
import { Pill } from '../../../components/Pill'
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
  // A chip that searches isn't a toggle, so it gets a full label and no pressed state. For a
  // followed Arsenal that reads "Arsenal, followed. Searches for Arsenal".
  const meaning = searches
    ? { 'aria-label': StepCopy.searchChip(label, following) }
    : { 'aria-pressed': following }
  return (
    <Pill
      className={styles.chip}
      label={label}
      icon={<Crest name={label} src={crest} fill={fill} text={ink} size={18} />}
      data-following={following || undefined}
      onClick={onPress}
      {...meaning}
    >
      {following && <span aria-hidden="true">✓</span>}
    </Pill>
  )
}
