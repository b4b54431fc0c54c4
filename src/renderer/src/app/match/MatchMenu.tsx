/*
 * Builds the menu of a match from the current snapshot and the system's region, locale and time
 * zone. The pin is in each menu, "Watch later" in the full one or on request, and the rest in the
 * full one alone. Toggles are worked out from the snapshot that was drawn, so a click writes the
 * opposite of what its item showed, and the change goes out through send.
 */
import type { ReactNode } from 'react'
import { AlarmMenuModel } from '../../../../core/alarm/AlarmMenuModel'
import { MatchNightPlan } from '../../../../core/matchNight/MatchNightPlan'
import type { Event } from '../../../../core/model/Event'
import { WatchTarget } from '../../../../core/model/WatchTarget'
import type { ClashGroup } from '../../../../core/shield/ClashPlanner'
import { ShieldControls } from '../../../../core/shield/ShieldControls'
import { ShieldCopy } from '../../../../core/shield/ShieldCopy'
import { PinCopy } from '../../../../core/ui/match/PinCopy'
import { StreamList, StreamRow } from '../../../../core/ui/match/StreamList'
import type { AppSnapshot } from '../../../../shared/AppSnapshot'
import type { SystemInfo } from '../../../../shared/SystemInfo'
import { RowMenu } from '../../components/menus/RowMenu'
import { RowMenuItems, type RowMenuItemsProps } from '../../components/menus/RowMenuItems'
import { api, send } from '../bridge'
import { useSnapshot, whole } from '../snapshot/useSnapshot'
import { useSystem } from '../system/systemInfo'
import { alarmOf } from './matchAlarm'
import { copyMatchLink, offersShare } from './matchSharing'

interface MatchMenuProps {
  event: Event
  now: number
  /** The clash that the match is part of. */
  clash?: ClashGroup | undefined
  /** Everything that can be done with the match; otherwise it can only be pinned. */
  full?: boolean
  /** Offers "Watch later" in the short menu too. */
  watchLater?: boolean
  children: ReactNode
}

/** A match's menu, over whatever shows the match. */
export function MatchMenu({ children, ...match }: MatchMenuProps) {
  // Items reads the snapshot itself, so a new snapshot does not by itself redraw MatchMenu or the
  // children under it.
  return <RowMenu items={<Items {...match} />}>{children}</RowMenu>
}

function Items(props: Omit<MatchMenuProps, 'children'>) {
  const { event, full = false, watchLater = false } = props
  const snapshot = useSnapshot(whole)
  const system = useSystem()
  // Without full the spread is of false, which adds no props, and alarmOf is not even run.
  return (
    <RowMenuItems
      shield={full || watchLater ? shieldOf(snapshot, event.id) : undefined}
      pin={pinOf(snapshot, event.id)}
      {...(full && fullItems(props, snapshot, system))}
    />
  )
}

/** "Watch later" keeps the match's score hidden until the person has watched it. */
export function toggleWatchLater(snapshot: AppSnapshot, eventId: string): void {
  // Asks for the match's own entry, the same one that setShield writes for this id. If it is on,
  // the call sends false.
  const isOn = ShieldControls.isOn({ kind: 'event', id: eventId }, snapshot.settings)
  send(api.following.setShield(!isOn, eventId))
}

function shieldOf(snapshot: AppSnapshot, id: string): RowMenuItemsProps['shield'] {
  return {
    on: ShieldControls.isOn({ kind: 'event', id }, snapshot.settings),
    onToggle: () => toggleWatchLater(snapshot, id),
  }
}

function pinOf({ settings }: AppSnapshot, id: string): RowMenuItemsProps['pin'] {
  const isPinned = settings.pinnedEventIds.includes(id)
  return {
    title: PinCopy.full(isPinned),
    onToggle: () => send(isPinned ? api.pins.unpin(id) : api.pins.pin(id)),
  }
}

function fullItems(
  { event, now, clash }: Omit<MatchMenuProps, 'children'>,
  snapshot: AppSnapshot,
  system: SystemInfo,
): Partial<RowMenuItemsProps> {
  // One reading serves both the alarm and the match night items, so the two agree on the same
  // moment and snapshot. Whether each is offered is a separate question, put to the event below.
  const { alarmSwitch, matchNight } = alarmOf(snapshot, event, now, system.timeZone)
  // Undefined stands for an item that this match does not offer; a match without a clash, for
  // example, gives clash: undefined.
  return {
    clash: clash && clashOf(clash, event.id),
    watch: watchOf(event, system),
    onCopyLink: offersShare(snapshot, event) ? () => void copyMatchLink(event.id) : undefined,
    alarm: AlarmMenuModel.offersAlarm(event) ? alarmSwitch : undefined,
    matchNight: MatchNightPlan.offers(event) ? matchNight : undefined,
  }
}

function clashOf(clash: ClashGroup, id: string): RowMenuItemsProps['clash'] {
  // Changes the title only: a click sends the same choice whether or not this match is already the
  // picked one.
  const picked = clash.picked === id
  return {
    picked,
    title: ShieldCopy.watchThisTitle(picked),
    // The whole group goes along with the id, since the choice is made among its matches.
    onWatchThis: () => send(api.following.watchThis(clash, id)),
  }
}

function watchOf(match: Event, { region, locale }: SystemInfo): RowMenuItemsProps['watch'] {
  const target = WatchTarget.make(match, region, locale)
  // Without a main target the other streams are dropped as well, since they are listed only as
  // part of this item.
  if (!target) return undefined
  // Takes the address now and returns the click handler, so nothing opens while the menu is being
  // built.
  const open = (url: string) => () => send(api.shell.openExternal(url))
  return {
    title: WatchTarget.title(target),
    onOpen: open(target.url),
    more: StreamList.moreFor(match, locale).map((row) => ({
      key: StreamRow.id(row),
      title: StreamRow.title(row),
      onOpen: open(row.url),
    })),
  }
}
