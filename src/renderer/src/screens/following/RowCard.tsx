import { type CSSProperties, memo } from 'react'
import { FollowingSections } from '../../../../core/calendar/FollowingSections'
import { ShieldCopy } from '../../../../core/shield/ShieldCopy'
import { FollowingBoard } from '../../../../core/ui/following/FollowingBoard'
import { WeekRowPlace } from '../../../../core/ui/following/WeekLeague'
import { WeekRowModel } from '../../../../core/ui/following/WeekRowModel'
import type { WeekEnvironment } from '../../app/match/boardRows'
import { RowGroup } from '../../components/rows/RowGroup'
import { BoardRow, isDrawnAlike } from './BoardRow'
import type { RowBlock, RowItem } from './blocks'
import { FollowingCopy } from './FollowingCopy'
import styles from './RowCard.module.css'

interface RowCardProps {
  items: RowBlock['items']
  environment: WeekEnvironment
}

/** The names of the cards, for those who can't see the headings over them. */
const names: Record<RowItem['kind'], string> = {
  week: FollowingCopy.myWeek,
  catchUp: ShieldCopy.catchUp,
  recent: FollowingCopy.recent,
  refollow: FollowingSections.needsRefollowTitle,
}

/** Rows that stand together: a league's matches of a day, or a section. */
export const RowCard = memo(function RowCard({ items, environment }: RowCardProps) {
  return (
    <div className={styles.card} style={{ '--height': `${usualHeight(items)}px` } as CSSProperties}>
      <RowGroup label={names[items[0].kind]}>
        {items.map((item) => (
          <BoardRow key={FollowingBoard.itemId(item)} item={item} environment={environment} />
        ))}
      </RowGroup>
    </div>
  )
}, holdsAlike)

/**
 * What a card is most likely to measure, for as long as it has not been in sight. The better the guess, the closer a
 * scroll to a far row comes.
 */
function usualHeight(items: readonly RowItem[]): number {
  const edges = items.length + 1
  return items.reduce((height, item) => height + (isOneLine(item) ? 48 : 60), edges)
}

function isOneLine(item: RowItem): boolean {
  if (item.kind !== 'week') return item.kind === 'refollow'
  const { detail, heading } = item.place
  const tag = WeekRowModel.stakesChip({ stakes: item.event.stakes ?? [] })
  return detail === undefined && (tag === undefined || WeekRowPlace.headingNames(tag, heading))
}

function holdsAlike(before: RowCardProps, after: RowCardProps): boolean {
  return (
    before.items.length === after.items.length &&
    after.items.every((item, index) =>
      isDrawnAlike(
        { item: before.items[index]!, environment: before.environment },
        { item, environment: after.environment },
      ),
    )
  )
}
