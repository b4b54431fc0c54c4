/*
 * Adapts a match's timeline items to the shared Timeline, converting each one and passing the
 * names and label on. The order is kept, so callers must supply the newest first.
 */
import type { TimelineItem } from '../../../../../core/ui/match/TimelineItem'
import { Timeline } from '../../../components/timeline/Timeline'
import { timelineItems } from './timelineItems'

interface TwoSidedTimelineProps {
  /** The newest first. */
  items: readonly TimelineItem[]
  names: { home: string; away: string }
  label: string
}

export function TwoSidedTimeline({ items, names, label }: TwoSidedTimelineProps) {
  return <Timeline items={timelineItems(items)} homeName={names.home} awayName={names.away} label={label} />
}
