/*
 * Lays out the match page for football. Where to watch and rewards come first and stand whatever
 * is hidden; model.showsDetail then picks either the details or the note in their place. The
 * details read the event through core helpers and draw periods, timeline, line-ups and statistics
 * in that order, leaving out the last two when there is nothing for them.
 */
import { LiveStatsText } from '../../../../../core/content/LiveStatsText'
import { Event } from '../../../../../core/model/Event'
import { MatchPageCopy } from '../../../../../core/ui/match/MatchPageCopy'
import { TimelineSplit } from '../../../../../core/ui/match/TimelineSplit'
import type { MatchModel } from '../matchModel'
import { Lineups } from '../parts/Lineups'
import { StatBars } from '../parts/StatBars'
import { TwoSidedTimeline } from '../parts/TwoSidedTimeline'
import { HiddenNote, names, Periods } from './details'
import { Section } from './Section'
import styles from './sections.module.css'
import { Rewards, WhereToWatch } from './watching'

export function FootballSections({ model }: { model: MatchModel }) {
  return (
    <>
      <WhereToWatch model={model} />
      <Rewards model={model} />
      {model.showsDetail ? <Details model={model} /> : <HiddenNote model={model} />}
    </>
  )
}

/**
 * Mounted only when model.showsDetail holds, and does not check it again, so a new caller has to.
 */
function Details({ model }: { model: MatchModel }) {
  const { event, colours } = model
  const { lineups, status } = event
  // An empty list still draws the Timeline section, with a note whose words depend on whether the
  // match is still scheduled.
  const items = TimelineSplit.items(event)
  const stats = footballStats(event)
  return (
    <>
      <Periods model={model} />
      <Section title={MatchPageCopy.timeline}>
        {items.length > 0 ? (
          <TwoSidedTimeline items={items} names={names(model)} label={MatchPageCopy.events} />
        ) : (
          <p className={styles.note}>{MatchPageCopy.noEvents(status.phase === 'scheduled')}</p>
        )}
      </Section>
      {(lineups?.home || lineups?.away) && (
        <Section title={MatchPageCopy.lineups}>
          <Lineups event={event} names={names(model)} />
        </Section>
      )}
      {stats.length > 0 && (
        <Section title={MatchPageCopy.stats}>
          <StatBars rows={stats} colours={colours} />
        </Section>
      )}
    </>
  )
}

function footballStats(event: Event) {
  // Missing statistics become an empty list, so the caller's length check covers both cases.
  const stats = Event.liveStats(event)
  return stats ? LiveStatsText.footballRows(stats) : []
}
