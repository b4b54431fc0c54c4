import { type ComponentProps, memo, useDeferredValue } from 'react'
import { ClockStyle } from '../../../../core/time/ClockStyle'
import { MatchList } from '../match/MatchList'
import { readsAlike } from '../match/readsAlike'
import styles from './MatchSection.module.css'

type MatchSectionProps = ComponentProps<typeof MatchList>

/**
 * A match list that may hold hundreds. The first rows come with the page, the others while the person looks at them,
 * and most snapshots change nothing that they show.
 */
export function MatchSection(props: MatchSectionProps) {
  const { matches } = props
  const first = matches.length > 20 ? matches.slice(0, 20) : matches
  const drawn = useDeferredValue(props, { ...props, matches: first })
  return <Drawn {...drawn} />
}

const Drawn = memo(function Drawn(props: MatchSectionProps) {
  return (
    props.matches.length > 0 && (
      <div className={styles.section}>
        <MatchList {...props} />
      </div>
    )
  )
}, isDrawnAlike)

function isDrawnAlike(before: MatchSectionProps, after: MatchSectionProps): boolean {
  return (
    before.label === after.label &&
    before.matches === after.matches &&
    readsAlike(environmentOf(before), environmentOf(after))
  )
}

const environmentOf = ({ page }: MatchSectionProps) => ({ ...page, clock: ClockStyle.forLocale(page.locale) })
