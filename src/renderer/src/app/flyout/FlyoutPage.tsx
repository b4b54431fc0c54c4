/*
 * Fills the quick look's window from the snapshot and the clock, and sends what is pressed there
 * to the main process. One FollowingSources is made for a snapshot and time zone, and both the
 * live and the upcoming matches are read from it. The callbacks set no state here; each sends a
 * request. The height of the content is measured and reported apart from all this.
 */
import { useEffect, useLayoutEffect, useMemo, useRef } from 'react'
import { RenderText } from '../../../../core/text/RenderText'
import { ClockStyle } from '../../../../core/time/ClockStyle'
import { FlyoutCopy } from '../../components/flyout/FlyoutCopy'
import { FlyoutFrame } from '../../components/flyout/FlyoutFrame'
import { Announcer } from '../Announcer'
import { api, send } from '../bridge'
import { FollowingSources } from '../FollowingSources'
import { snapshotStore } from '../snapshot/SnapshotStore'
import { useSnapshot, whole } from '../snapshot/useSnapshot'
import { useSystem } from '../system/systemInfo'
import { useNow } from '../system/useNow'
import styles from './FlyoutPage.module.css'
import { liveMatches, nextMatches } from './flyoutMatches'

/** The quick look's window. It is made anew every time it opens. */
export function FlyoutPage() {
  const snapshot = useSnapshot(whole)
  const { timeZone, locale } = useSystem()
  // Time alone can change the page: both lists depend on it, and a pause ends at the first tick
  // that reaches its end, without a new snapshot.
  const now = useNow(30)
  const clock = ClockStyle.forLocale(locale)
  const sources = useMemo(() => new FollowingSources(snapshot, timeZone), [snapshot, timeZone])
  const live = useMemo(() => liveMatches(snapshot, sources, now), [snapshot, sources, now])
  const upcoming = useMemo(() => nextMatches(snapshot, sources, now, clock), [snapshot, sources, now, clock])
  // Without a pause this is 0, which lies before any present moment, so alertsPaused is false.
  const pausedUntil = snapshot.alertsPausedUntil ?? 0
  const page = useReportedHeight()
  // A team's own page may know of a match what nothing else does.
  useEffect(() => void snapshotStore.askForDetails(), [])
  return (
    <div ref={page} className={styles.page}>
      <FlyoutFrame
        {...live}
        upcoming={upcoming}
        isUnread={sources.isUnread}
        alertsPaused={pausedUntil > now}
        pausedNote={FlyoutCopy.pausedUntil(RenderText.clockTime(pausedUntil, now, sources.timeZone, clock))}
        onPauseChange={(isPaused) => send(api.quick.pauseAlerts(isPaused ? 'hour' : 'off'))}
        onOpenApp={() => send(api.shell.openApp())}
        onOpenSettings={() => send(api.shell.openSettings())}
        onOpenMatch={(id) => send(api.shell.openMatch(id))}
        onToggleWatchLater={(id) => send(api.following.toggleWatchLater(id))}
      />
      <Announcer />
    </div>
  )
}

/** The window is as high as the frame, the page's first element. */
function useReportedHeight() {
  const page = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    // Relies on FlyoutFrame being drawn first and as one element; the Announcer has to stay after
    // it.
    const frame = page.current!.firstElementChild!
    // Starts undefined so that the first height is sent whatever it is, even 0.
    let told: number | undefined
    const tell = () => {
      // Rounded up so that no part of a pixel is cut off. Heights of 300.2 and 300.9 both give
      // 301, and the second is not sent.
      const height = Math.ceil(frame.getBoundingClientRect().height)
      if (height !== told) send(api.shell.flyoutHeight(height))
      told = height
    }
    tell()
    const observer = new ResizeObserver(tell)
    observer.observe(frame)
    return () => observer.disconnect()
  }, [])
  return page
}
