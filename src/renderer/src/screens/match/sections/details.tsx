/*
 * Holds the parts that several sports' pages build on: side names, the note for hidden details,
 * the periods and the plays. Periods and PlaysSection draw whatever they are given, so the caller
 * has to check model.showsDetail first and show HiddenNote otherwise. Plays hands the flag on to
 * MatchSections.showsPlays and draws a PlaysSection from the event's play items.
 */
import { Button } from '@fluentui/react-components'
import { useRef, useState } from 'react'
import { ShieldControls } from '../../../../../core/shield/ShieldControls'
import { RenderText } from '../../../../../core/text/RenderText'
import { MatchPageCopy } from '../../../../../core/ui/match/MatchPageCopy'
import { MatchSections } from '../../../../../core/ui/match/MatchSections'
import type { TimelineItem } from '../../../../../core/ui/match/TimelineItem'
import { TimelineSplit } from '../../../../../core/ui/match/TimelineSplit'
import type { MatchModel } from '../matchModel'
import { TwoSidedTimeline } from '../parts/TwoSidedTimeline'
import { Section } from './Section'
import styles from './sections.module.css'

// What several sports share of the course of a match. All of it could tell the score.

/** As the match's sport names its sides. */
export function names({ event, renderer }: MatchModel): { home: string; away: string } {
  return { home: renderer.displayName(event.home), away: renderer.displayName(event.away) }
}

/** Stands where the details would be. */
export function HiddenNote({ model: { event, effective, follows } }: { model: MatchModel }) {
  return <p className={styles.note}>{ShieldControls.hiddenNote(event, effective, follows.all)}</p>
}

export function Periods({ model: { event } }: { model: MatchModel }) {
  // Segments without a score may be left out here: in the tests an eighth period with no score yet
  // does not show.
  const periods = MatchSections.periods(event)
  if (periods.length === 0) return null
  // The key reads row[0], so periodRows must not give an empty row. A side without a score counts
  // as 0. The "|| undefined" drops data-live altogether when the period is not live, since React
  // would write false out as the text "false".
  return (
    <Section title={event.sport === 'volleyball' ? MatchPageCopy.sets : MatchPageCopy.periods}>
      <div className={styles.periods}>
        {MatchSections.periodRows(periods).map((row) => (
          <div key={row[0]!.index} className={styles.periodRow}>
            {row.map(({ index, label, status, home = 0, away = 0 }) => (
              <div key={index} data-live={status === 'live' || undefined}>
                {label} {RenderText.score({ home, away })}
              </div>
            ))}
          </div>
        ))}
      </div>
    </Section>
  )
}

interface PlaysSectionProps {
  model: MatchModel
  title: string
  items: readonly TimelineItem[]
  /** The button that shows the rest. */
  more: string
}

/** Opens on the newest plays: some sports have hundreds. */
export function PlaysSection({ model, title, items, more }: PlaysSectionProps) {
  const [showsAll, setShowsAll] = useState(false)
  // The wrapper around the list outlives the button, and tabIndex -1 lets code focus it without
  // adding a Tab stop.
  const plays = useRef<HTMLDivElement>(null)
  const { home, away } = names(model)
  // firstPlays may return more rows than plays, as the marks between periods come along: the tests
  // see 12 plays and one "End Q1" row, 13 in all.
  const shown = showsAll ? items : MatchSections.firstPlays(items)
  const showAll = () => {
    setShowsAll(true)
    // The button goes, and would take the focus with it.
    plays.current?.focus({ preventScroll: true })
  }
  // The button shows only while something is held back. A short list never has one, and after
  // showAll both lengths are equal, so it goes.
  return (
    <Section title={title}>
      <div ref={plays} className={styles.plays} tabIndex={-1}>
        <TwoSidedTimeline
          items={shown}
          names={{ home, away }}
          label={MatchPageCopy.playsOf(title, home, away)}
        />
      </div>
      {shown.length < items.length && (
        <Button className={styles.more} onClick={showAll}>
          {more}
        </Button>
      )}
    </Section>
  )
}

/**
 * When showsPlays says no, nothing is drawn and the play items are not built.
 */
export function Plays({ model }: { model: MatchModel }) {
  const { event, showsDetail } = model
  return (
    MatchSections.showsPlays(event, showsDetail) && (
      <PlaysSection
        model={model}
        title={MatchPageCopy.plays}
        items={TimelineSplit.playItems(event)}
        more={MatchPageCopy.allPlays}
      />
    )
  )
}
