import { StarRegular } from '@fluentui/react-icons/svg/star'
import { useDeferredValue, useEffect, useMemo, useState } from 'react'
import { ClockStyle } from '../../../../core/time/ClockStyle'
import { nav, useNavigation } from '../../app/navigation/nav'
import { usePage } from '../../app/remote/usePage'
import { snapshotStore } from '../../app/snapshot/SnapshotStore'
import { useSystem } from '../../app/system/systemInfo'
import { EmptyState } from '../../components/EmptyState'
import { Board } from './Board'
import { blocks } from './blocks'
import { FollowingCopy } from './FollowingCopy'
import { useFocusScroll } from './useFocusScroll'

/** More than a window shows. The rest of a long week follows, as many at a time, when the person can scroll already. */
const blocksAtOnce = 24

/** The person's week: what is live, what comes and what they missed. */
export function FollowingScreen({ covered }: { covered: boolean }) {
  useNavigation()
  const { snapshot, sources, now, locale, base } = usePage(covered ? 3600 : 60)
  const { reducedMotion } = useSystem()
  const filter = nav.router.weekSport

  const isEmpty = useMemo(() => sources.showsEmptyState(now), [sources, now])
  const board = useMemo(() => sources.board(now, filter), [sources, now, filter])
  const environment = useMemo(() => {
    const context = sources.rowContext(board.week, now)
    return { sources, context, now, clock: ClockStyle.forLocale(locale), base }
  }, [sources, board, now, locale, base])

  const latest = useMemo(
    () => ({ blocks: blocks(board.items), snapshot, environment }),
    [board, snapshot, environment],
  )
  const [room, setRoom] = useState(blocksAtOnce)
  const within = useMemo(
    () => (latest.blocks.length <= room ? latest : { ...latest, blocks: latest.blocks.slice(0, room) }),
    [latest, room],
  )
  // Rows are drawn while the page answers the person. A drawing that a snapshot interrupts begins anew, so none may be
  // long: after the start of the program snapshots come ten times a second.
  const drawn = useDeferredValue(within)
  useEffect(() => {
    if (drawn.blocks.length === room) setRoom(room + blocksAtOnce)
  }, [drawn, room])
  useEffect(() => void snapshotStore.askForDetails(), [])
  useFocusScroll({
    isWhole: sources.hasDetails,
    board: isEmpty ? undefined : board,
    isDrawn: isEmpty || drawn === latest,
    timeZone: sources.timeZone,
    reducedMotion,
  })
  return isEmpty ? <NothingFollowed /> : <Board {...drawn} />
}

function NothingFollowed() {
  return (
    <EmptyState
      icon={<StarRegular />}
      title={FollowingCopy.emptyTitle}
      description={FollowingCopy.emptyText}
      action={{ label: FollowingCopy.browse, onClick: () => nav.select('browse') }}
    />
  )
}
