import { type ReactNode, useId } from 'react'
import type { ArtworkKind } from '../../../../core/model/Artwork'
import { FollowButton } from '../../components/FollowButton'
import { Flag } from '../../components/identity/Flag'
import frame from '../../components/rows/row.module.css'
import styles from './ListRow.module.css'

export interface ListRowProps {
  /** Stands before the name: a crest, a colour, initials. */
  mark: ReactNode
  name: string
  /** What the row's button says to a screen reader. */
  label: string
  caption?: string | undefined
  countryCode?: string | undefined
  kinds: ReadonlySet<ArtworkKind>
  /** Whom or what the toggle follows. */
  followName: string
  following: boolean
  onOpen: () => void
  onToggle: () => void
}

/** One thing to follow. The search keys find it by its marks, in the order in which the rows are drawn. */
export function ListRow(props: ListRowProps) {
  const { mark, name, caption, countryCode, kinds, followName, following, onToggle } = props
  return (
    <div className={`ty-list-row ${frame.row} ${styles.row}`} data-clickable>
      {mark}
      <button
        id={useId()}
        type="button"
        className={`ty-list-row__open ${frame.open} ${styles.words}`}
        aria-label={props.label}
        onClick={props.onOpen}
      >
        <span className={styles.title}>
          <span className={styles.name}>{name}</span>
          <Flag code={countryCode} kinds={kinds} />
        </span>
        {caption && <span className={styles.caption}>{caption}</span>}
      </button>
      <div className={styles.follow}>
        <FollowButton
          name={followName}
          following={following}
          size="small"
          emphasis="standard"
          onToggle={onToggle}
        />
      </div>
    </div>
  )
}
