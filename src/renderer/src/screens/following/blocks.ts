import { FollowingBoard, type FollowingItem } from '../../../../core/ui/following/FollowingBoard'

type ItemOf<Kind extends FollowingItem['kind']> = Extract<FollowingItem, { kind: Kind }>

export const rowKinds = ['week', 'catchUp', 'recent', 'refollow'] as const
export type RowItem = ItemOf<(typeof rowKinds)[number]>
export type LiveItem = ItemOf<'live'>
export type SingleItem = Exclude<FollowingItem, RowItem | LiveItem>

export interface RowBlock {
  kind: 'rows'
  items: [RowItem, ...RowItem[]]
}

/** What stands together: a card of rows, a grid of plates, or an item by itself. */
export type Block =
  RowBlock | { kind: 'plates'; items: [LiveItem, ...LiveItem[]] } | { kind: 'item'; item: SingleItem }

/** The board's items, in order, as the screen places them. */
export function blocks(items: readonly FollowingItem[]): Block[] {
  const made: Block[] = []
  for (const item of items) {
    const last = made.at(-1)
    if (isRow(item)) {
      if (last?.kind === 'rows' && last.items[0].kind === item.kind && !isFirst(item)) last.items.push(item)
      else made.push({ kind: 'rows', items: [item] })
    } else if (item.kind === 'live') {
      if (last?.kind === 'plates') last.items.push(item)
      else made.push({ kind: 'plates', items: [item] })
    } else made.push({ kind: 'item', item })
  }
  return made
}

/** Stays the same while the block's first item does. */
export function blockId(block: Block): string {
  return FollowingBoard.itemId(block.kind === 'item' ? block.item : block.items[0])
}

function isRow(item: FollowingItem): item is RowItem {
  return (rowKinds as readonly string[]).includes(item.kind)
}

/** Each league of a day and each section begins a card of its own. */
function isFirst(item: RowItem): boolean {
  return item.kind === 'week' ? item.place.first : item.first
}
