import { StarRegular } from '@fluentui/react-icons/svg/star'
import { useDeferredValue, useMemo, useState } from 'react'
import { ClockStyle } from '../../../../core/time/ClockStyle'
import { nav, useNavigation } from '../../app/navigation'
import { usePage } from '../../app/remote/usePage'
import { useSystem } from '../../app/system'
import { EmptyState } from '../../components/EmptyState'
import { Board } from './Board'
import { blocks } from './blocks'
import { FollowingCopy } from './FollowingCopy'
import { useFocusScroll } from './useFocusScroll'

/** More than a window shows. The rest of a long week follows when the person can see and scroll already. */
const firstBlocks = 24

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
  const [first] = useState(() => ({ ...latest, blocks: latest.blocks.slice(0, firstBlocks) }))
  // Hundreds of rows are drawn bit by bit, while the page answers the person.
  const drawn = useDeferredValue(latest, first)
  useFocusScroll({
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
