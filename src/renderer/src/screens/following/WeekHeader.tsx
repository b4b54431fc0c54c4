/*
 * Heads My Week with its title, a "Today" action and the sport chips, the last two only while the
 * week has rows. It also reports over the bridge that the week was viewed.
 */
import { useEffect } from 'react'
import type { Sport } from '../../../../core/model/Sport'
import { LocalDay } from '../../../../core/time/LocalDay'
import { api, send } from '../../app/bridge'
import type { FollowingSources } from '../../app/FollowingSources'
import { nav } from '../../app/navigation/nav'
import { useWindowVisible } from '../../app/system/useWindowVisible'
import { SectionHeader } from '../../components/SectionHeader'
import { FollowingCopy } from './FollowingCopy'
import { SportChips } from './SportChips'

interface WeekHeaderProps {
  /** The sports with matches in the week. */
  inWeek: ReadonlySet<Sport>
  hasRows: boolean
  sources: FollowingSources
}

/** My Week's heading, the way to today, and a chip for each of its sports. */
export function WeekHeader({ inWeek, hasRows, sources }: WeekHeaderProps) {
  const isVisible = useWindowVisible()
  // Runs when the header mounts and whenever visibility changes, but reports only if the window is
  // visible. Hiding the window sends nothing, showing it again sends another view.
  useEffect(() => {
    if (isVisible) send(api.following.recordWeekViewed())
  }, [isVisible])

  // The clock is read at the click, so a header drawn before midnight still leads to the new day.
  const goToToday = () => nav.router.focusWeek(LocalDay.startOfDay(Date.now(), sources.timeZone))
  return (
    <>
      <SectionHeader
        title={FollowingCopy.myWeek}
        action={hasRows ? { label: FollowingCopy.today, onClick: goToToday } : undefined}
      />
      {hasRows && <SportChips inWeek={inWeek} sources={sources} />}
    </>
  )
}
