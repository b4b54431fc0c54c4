/*
 * Draws the live matches of a sport under a heading that counts them all, even while the list
 * below is cut short. Whether the list is expanded is kept for each sport in a set on the router,
 * outside the component, so the choice outlasts an unmount and a change of sport.
 */
import { Button } from '@fluentui/react-components'
import { useState } from 'react'
import { StaleText } from '../../../../core/health/StaleText'
import type { Event } from '../../../../core/model/Event'
import type { Sport } from '../../../../core/model/Sport'
import { BrowseCopy } from '../../../../core/ui/browse/BrowseCopy'
import { BrowseDiscover } from '../../../../core/ui/browse/BrowseDiscover'
import type { BrowseLiveAnswer } from '../../../../core/ui/browse/BrowseLiveModel'
import { RecentMatchRow } from '../../app/match/RecentMatchRow'
import { nav } from '../../app/navigation/nav'
import type { PageReads } from '../../app/remote/usePage'
import { LiveChip } from '../../components/live/LiveChip'
import { RowGroup } from '../../components/rows/RowGroup'
import { SectionHeader } from '../../components/SectionHeader'
import { ViewCopy } from '../../components/ViewCopy'
import styles from './LiveSection.module.css'

interface LiveSectionProps {
  page: PageReads
  /** The best first. */
  matches: readonly Event[]
  live: BrowseLiveAnswer
  sport: Sport
}

/** A sport's matches in play: a few, and the others on demand. */
export function LiveSection({ page, matches, live, sport }: LiveSectionProps) {
  // The state's value is never read. React doesn't notice a set that is changed in place, so the
  // toggle stores a new object here, which never equals the last one and so forces a render that
  // reads the set again.
  const [, drawAgain] = useState({})
  const { liveExpanded } = nav.router.browse
  const isExpanded = liveExpanded.has(sport)
  const toggle = BrowseDiscover.liveToggle(matches.length, isExpanded)
  // The note needs both a stale answer and the time of its last update. If either is absent, this
  // is falsy and no paragraph is drawn.
  const staleText = live.isStale && live.updatedAt && StaleText.make(live.updatedAt, true, false, page.now)
  const onToggle = () => {
    if (isExpanded) liveExpanded.delete(sport)
    else liveExpanded.add(sport)
    drawAgain({})
  }
  const title = BrowseCopy.sections.liveNow
  return (
    <section aria-label={title}>
      <SectionHeader title={title} aside={<LiveChip>{ViewCopy.liveCount(matches.length)}</LiveChip>} />
      {staleText && <p className={styles.note}>{staleText}</p>}
      <RowGroup label={title}>
        {BrowseDiscover.shownLive(matches, isExpanded).map((match) => (
          <RecentMatchRow key={match.id} page={page} match={match} />
        ))}
      </RowGroup>
      {toggle && (
        <Button className={styles.toggle} aria-label={toggle.accessibilityLabel} onClick={onToggle}>
          {toggle.title}
        </Button>
      )}
    </section>
  )
}
