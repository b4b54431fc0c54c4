/*
 * Lays out the tab's blocks in the order given, choosing for each whether it becomes a card of
 * rows, a list of live plates or a single item. The snapshot and environment are passed on
 * unchanged to the parts that need them. The board is memoised, so it skips a render only while
 * its parent hands over the same blocks, snapshot and environment objects.
 */
import { memo } from 'react'
import { FollowingBoard } from '../../../../core/ui/following/FollowingBoard'
import type { AppSnapshot } from '../../../../shared/AppSnapshot'
import type { WeekEnvironment } from '../../app/match/boardRows'
import styles from './Board.module.css'
import { BoardItem } from './BoardItem'
import { type Block, blockId } from './blocks'
import { FollowingCopy } from './FollowingCopy'
import { LivePlate } from './LivePlate'
import { RowCard } from './RowCard'

interface BoardProps {
  blocks: readonly Block[]
  snapshot: AppSnapshot
  environment: WeekEnvironment
}

/** All of the tab, from top to bottom. */
export const Board = memo(function Board({ blocks, ...shared }: BoardProps) {
  return (
    <div className={styles.board}>
      {blocks.map((block) => (
        <BoardBlock key={blockId(block)} block={block} {...shared} />
      ))}
    </div>
  )
})

function BoardBlock({ block, snapshot, environment }: Omit<BoardProps, 'blocks'> & { block: Block }) {
  // There is no default: a new kind of block needs its own case here, or it returns nothing to
  // draw.
  switch (block.kind) {
    case 'rows':
      return <RowCard items={block.items} environment={environment} />
    case 'plates':
      return (
        <ul className={styles.plates} aria-label={FollowingCopy.liveNow}>
          {block.items.map(({ event }) => (
            <li key={event.id} className={styles.plate}>
              <LivePlate match={event} snapshot={snapshot} environment={environment} />
            </li>
          ))}
        </ul>
      )
    // The wrapper carries the id that FollowingBoard derives from the item, so the item can be
    // found in the document by it.
    case 'item': {
      const { item } = block
      return (
        <div id={FollowingBoard.itemId(item)} className={styles.item} data-kind={item.kind}>
          <BoardItem item={item} environment={environment} />
        </div>
      )
    }
  }
}
