import { useEffect, useRef } from 'react'
import { WeekAgenda } from '../../../../core/calendar/WeekAgenda'
import { FollowingBoard } from '../../../../core/ui/following/FollowingBoard'
import { nav } from '../../app/navigation/nav'

interface Drawn {
  /** Whether the board has all its sections: before, what was asked for may be missing. */
  isWhole: boolean
  /** Absent while the tab has nothing to scroll in. */
  board: FollowingBoard | undefined
  /** Whether the page shows the board already. */
  isDrawn: boolean
  timeZone: string
  reducedMotion: boolean
}

/** Brings into view what a notification, a digest or "Today" asked for. */
export function useFocusScroll({ isWhole, board, isDrawn, timeZone, reducedMotion }: Drawn): void {
  const target = useRef<string>(undefined)
  useEffect(() => {
    if (!isWhole) return
    const filter = nav.router.weekSport
    target.current = takeTarget(board, timeZone) ?? target.current
    // What was asked for may stand only in the whole week, which is drawn next.
    if (target.current === undefined || !isDrawn || filter !== nav.router.weekSport) return
    const element = document.getElementById(target.current)
    target.current = undefined
    element?.scrollIntoView({ behavior: reducedMotion ? 'instant' : 'smooth', block: 'start' })
  })
}

/** The anchor that the router's request leads to. Each is taken once, whether or not it leads anywhere. */
function takeTarget(board: FollowingBoard | undefined, timeZone: string): string | undefined {
  const { router } = nav
  const time = router.takeWeekFocus()
  if (time !== undefined) {
    router.weekSport = undefined
    return board && WeekAgenda.scrollTarget(board.week, time, timeZone)
  }
  if (router.takeWeekTopFocus()) return FollowingBoard.weekAnchor
  if (!router.takeRecentFocus()) return undefined
  const { recentAnchor, weekAnchor } = FollowingBoard
  return board?.items.some((item) => FollowingBoard.itemId(item) === recentAnchor) ? recentAnchor : weekAnchor
}
