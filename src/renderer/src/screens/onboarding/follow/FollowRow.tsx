import { memo, useEffect, useRef } from 'react'
import { FollowButton } from '../../../components/FollowButton'
import { Crest } from '../../../components/identity/Crest'
import { RowWords } from '../../../components/rows/RowWords'
import frame from '../../../components/rows/row.module.css'
import styles from './FollowRow.module.css'
import type { FollowRowModel } from './rows'

interface FollowRowProps {
  row: FollowRowModel
  /** Of its Follow toggle. */
  id?: string
  /** The search's arrow keys have reached it. */
  selected?: boolean
}

/** One team or competition with its Follow toggle. Of hundreds, a key draws only those that change. */
export const FollowRow = memo(function FollowRow({ row, id, selected = false }: FollowRowProps) {
  const { name, caption, crest, fill, ink, following, onToggle } = row
  const element = useRef<HTMLDivElement>(null)
  useEffect(() => {
    if (selected) element.current?.scrollIntoView({ block: 'nearest' })
  }, [selected])
  return (
    <div
      ref={element}
      className={`${frame.row} ${styles.row}`}
      data-lines={caption ? 'two' : undefined}
      data-selected={selected || undefined}
    >
      <Crest name={name} src={crest} fill={fill} text={ink} size={28} />
      <RowWords name={name} caption={caption} />
      <FollowButton
        id={id}
        name={name}
        following={following}
        size="small"
        emphasis="standard"
        onToggle={onToggle}
      />
    </div>
  )
})
