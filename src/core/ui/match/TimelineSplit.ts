import type { Event } from '../../model/Event'
import { footballItems } from './footballTimeline'
import { inningItems, playItems, wicketItems } from './playTimeline'
import type { TimelineItem, TimelineRow } from './TimelineItem'

/** What happened in a match, by side and the newest first. */
export const TimelineSplit = {
  /** Of a football match. */
  items: footballItems,

  /** Its newest row. */
  latest: (match: Event): TimelineRow | undefined =>
    footballItems(match).flatMap((item) => (item.kind === 'row' ? item.row : []))[0],

  /** Of a sport played in periods or innings. */
  playItems: (match: Event): TimelineItem[] =>
    match.sport === 'baseball' ? inningItems(match) : playItems(match),

  wicketItems,

  /** Unique within one timeline. */
  itemId(item: TimelineItem): string {
    if (item.kind === 'row') return item.row.id
    return item.kind === 'halfTime' ? 'half-time' : item.id
  },
}
