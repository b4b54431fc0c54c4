/*
 * Draws one entry of the Following board and decides when it may skip drawing. The wrapper gives
 * the entry its anchor id, a switch on `item.kind` picks the component, and that component turns
 * the item and the shared environment into props for `MatchRow` inside a `MatchMenu`; re-follow
 * entries go to `RefollowRow` instead. Because the row is memoized with its own comparison,
 * whatever a row reads from the environment must also be covered by that comparison, or the row
 * goes stale.
 */
import { Button, Link } from '@fluentui/react-components'
import { memo } from 'react'
import { lookUp } from '../../../../core/base/lookUp'
import { sameValue } from '../../../../core/base/values'
import { WeekAgenda } from '../../../../core/calendar/WeekAgenda'
import type { Event } from '../../../../core/model/Event'
import { ShieldCopy } from '../../../../core/shield/ShieldCopy'
import { FollowingBoard } from '../../../../core/ui/following/FollowingBoard'
import { api, send } from '../../app/bridge'
import { catchUpRow, recentRow, type WeekEnvironment, weekRow } from '../../app/match/boardRows'
import { RowBell } from '../../app/match/MatchControls'
import { MatchMenu } from '../../app/match/MatchMenu'
import { markWatched } from '../../app/match/markWatched'
import { readsAlike } from '../../app/match/readsAlike'
import { rowTags } from '../../app/match/rowTags'
import { openMatch } from '../../app/navigation/openPages'
import { fixture } from '../../components/identity/fixture'
import { MatchRow } from '../../components/rows/MatchRow'
import styles from './BoardRow.module.css'
import type { RowItem } from './blocks'
import { RefollowRow } from './RefollowRow'

interface BoardRowProps {
  item: RowItem
  environment: WeekEnvironment
}

/** One row of a card. */
export const BoardRow = memo(function BoardRow(props: BoardRowProps) {
  return (
    <div id={FollowingBoard.itemId(props.item)} className={styles.row}>
      <Drawn {...props} />
    </div>
  )
}, isDrawnAlike)

function Drawn({ item, environment }: BoardRowProps) {
  // `item.kind` narrows the union, so each branch hands over an item of exactly the type that its
  // component takes. A new kind in `RowItem` needs its case here.
  switch (item.kind) {
    case 'week':
      return <WeekRow item={item} environment={environment} />
    case 'catchUp':
      return <CatchUpRow item={item} environment={environment} />
    case 'recent':
      return <RecentRow item={item} environment={environment} />
    case 'refollow':
      return (
        <RefollowRow entry={item.entry} generation={environment.sources.follows.all.footballGeneration} />
      )
  }
}

/**
 * Picks the one member of the `RowItem` union with this kind, which lets the row components
 * destructure `event`, `entry` or `place` without checking the kind again.
 */
type PropsOf<Kind extends RowItem['kind']> = {
  item: Extract<RowItem, { kind: Kind }>
  environment: WeekEnvironment
}

function WeekRow({ item: { event, place, dayId }, environment }: PropsOf<'week'>) {
  const { now } = environment
  // `bell` and `chips` are taken out because they need elements built from them; the rest is
  // spread onto `MatchRow` unchanged.
  const { bell, chips, ...row } = weekRow(event, place, environment)
  // A row without a bell keeps the room of one, so that the times of all rows line up.
  const reminders = bell ? <RowBell event={event} now={now} fixture={fixture(row.home, row.away)} /> : true
  return (
    <MatchMenu event={event} now={now} clash={clashOf(event.id, environment)} full>
      <MatchRow
        {...row}
        dayId={dayId}
        chips={rowTags(chips)}
        reminderMenu={reminders}
        onOpen={() => openMatch(event)}
      />
    </MatchMenu>
  )
}

function CatchUpRow({ item: { entry }, environment }: PropsOf<'catchUp'>) {
  const { sources, now } = environment
  // `chips` is taken out only to keep it from the spread: this row passes no tags on.
  const { marksWatched, replay, chips, ...row } = catchUpRow(entry, environment)
  const mark = marksWatched && (
    <Button size="small" onClick={() => markWatched(entry.event, sources.timeZone, now)}>
      {ShieldCopy.markAsWatched}
    </Button>
  )
  return (
    <MatchMenu event={entry.event} now={environment.now}>
      <MatchRow
        {...row}
        // A time in this list names its day.
        when={row.time === undefined ? dayOf(entry.event, environment) : undefined}
        accessory={mark}
        onOpen={() => openMatch(entry.event)}
      />
      {replay && (
        <p className={styles.replay}>
          <Link as="button" onClick={() => send(api.shell.openExternal(replay))}>
            {ShieldCopy.replayOnTwitch}
          </Link>
          {ShieldCopy.replayNote}
        </p>
      )}
    </MatchMenu>
  )
}

function RecentRow({ item: { event }, environment }: PropsOf<'recent'>) {
  // The tags come back as elements through `rowTags`, so the raw `chips` must not reach `MatchRow`
  // with the spread.
  const { chips, ...row } = recentRow(event, environment)
  return (
    <MatchMenu event={event} now={environment.now}>
      <MatchRow
        {...row}
        when={dayOf(event, environment)}
        chips={rowTags(chips)}
        onOpen={() => openMatch(event)}
      />
    </MatchMenu>
  )
}

/** The lists without a heading for each day reach weeks back. */
function dayOf(match: Event, { sources }: WeekEnvironment): string {
  return WeekAgenda.dayText(match, sources.timeZone)
}

function clashOf(id: string, { context }: WeekEnvironment) {
  return lookUp(context.clashes, id)
}

/** Whether a row that was drawn once need not be drawn again. */
export function isDrawnAlike(before: BoardRowProps, after: BoardRowProps): boolean {
  // Compares by value, since a new snapshot can bring equal data in new objects. True means that
  // the drawn row stays.
  if (!readsAlike(before.environment, after.environment) || !sameValue(before.item, after.item)) return false
  const { item } = after
  if (item.kind !== 'week') return true
  // Only week rows show a clash. The comparison looks up this match's own entry, so a clash
  // between two other matches doesn't redraw the row.
  return sameValue(clashOf(item.event.id, before.environment), clashOf(item.event.id, after.environment))
}
