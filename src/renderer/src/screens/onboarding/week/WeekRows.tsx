/*
 * Draws the week's part of the Following tab's items as headings and cards of matches. The items
 * are filtered before they are grouped, so what belongs to other parts of the tab never forms a
 * block. A block is then either a single heading item or a run of rows that share a card.
 */
import { type CSSProperties, memo } from 'react'
import { FollowingBoard, type FollowingItem } from '../../../../../core/ui/following/FollowingBoard'
import { type WeekEnvironment, weekRow } from '../../../app/match/boardRows'
import { rowTags } from '../../../app/match/rowTags'
import { MatchRow } from '../../../components/rows/MatchRow'
import { RowGroup } from '../../../components/rows/RowGroup'
import { BoardItem } from '../../following/BoardItem'
import { type Block, blockId, blocks, type RowItem } from '../../following/blocks'
import styles from './WeekRows.module.css'

interface WeekRowsProps {
  /** The Following tab's. */
  items: readonly FollowingItem[]
  environment: WeekEnvironment
}

/** My Week alone, to look at: nothing in it opens or rings. */
export const WeekRows = memo(function WeekRows({ items, environment }: WeekRowsProps) {
  return blocks(items.filter(isOfWeek)).map((block) => (
    <WeekBlock key={blockId(block)} block={block} environment={environment} />
  ))
})

/**
 * Days and leagues are kept along with the matches because they head them.
 */
function isOfWeek({ kind }: FollowingItem): boolean {
  return kind === 'day' || kind === 'league' || kind === 'week'
}

function WeekBlock({ block, environment }: { block: Block; environment: WeekEnvironment }) {
  if (block.kind === 'item') {
    return (
      <div className={styles.heading} data-kind={block.item.kind}>
        <BoardItem item={block.item} environment={environment} />
      </div>
    )
  }
  // The check also narrows the type, which Row needs for event and place.
  const rows = block.items.filter((item): item is WeekItem => item.kind === 'week')
  // The stylesheet gets the number of rows as --rows; the cast is needed because CSSProperties
  // knows no custom properties. The first row's heading names the whole group.
  return (
    <div className={styles.card} style={{ '--rows': rows.length } as CSSProperties}>
      <RowGroup label={rows[0]?.place.heading}>
        {rows.map((item) => (
          <Row key={FollowingBoard.itemId(item)} item={item} environment={environment} />
        ))}
      </RowGroup>
    </div>
  )
}

type WeekItem = Extract<RowItem, { kind: 'week' }>

function Row({ item: { event, place }, environment }: { item: WeekItem; environment: WeekEnvironment }) {
  // The chips are taken out since MatchRow wants them as tags, made by rowTags.
  const { chips, ...row } = weekRow(event, place, environment)
  return <MatchRow {...row} chips={rowTags(chips)} />
}
