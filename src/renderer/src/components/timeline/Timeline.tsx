/*
 * Draws a match's incidents and periods as one ordered list, in the order given. Each incident is
 * there twice: as a sentence that only screen readers get, and as drawn parts that are hidden from
 * them. Both take what the incident doesn't bring itself from `incidents`, by its type. A period
 * is plain text, seen and read alike.
 */
import type { ReactNode } from 'react'
import { spokenClock } from '../live/clockWords'
import { VisuallyHidden } from '../VisuallyHidden'
import { type IncidentType, incidents } from './incidents'
import styles from './Timeline.module.css'

export interface TimelineIncident {
  kind: 'incident'
  /**
   * The key in the list, so it must be unique among incidents and periods together.
   */
  id: string
  /** "23'", "45+2'" */
  minute: string
  /**
   * Chooses the team's name in the sentence, and the style sheet gets it as `data-side`.
   */
  side: 'home' | 'away'
  type: IncidentType
  text: string
  detail?: string | undefined
  /** These three stand in place of what the type brings; an empty word says nothing. */
  icon?: ReactNode
  spoken?: string | undefined
  chip?: string | undefined
}

export interface TimelinePeriod {
  kind: 'period'
  id: string
  text: string
}

/**
 * `kind` tells the two apart, and lets the compiler allow an incident's fields only on an
 * incident.
 */
export type TimelineEntry = TimelineIncident | TimelinePeriod

interface TimelineProps {
  /** In the order to draw. */
  items: readonly TimelineEntry[]
  homeName: string
  awayName: string
  label?: string | undefined
}

/** What happened in a match, the home side's on the left and the away side's on the right. */
export function Timeline({ items, homeName, awayName, label = 'Match events' }: TimelineProps) {
  return (
    <div className={styles.card}>
      <ol className={styles.list} aria-label={label}>
        {items.map((item) =>
          item.kind === 'period' ? (
            <li key={item.id} className={styles.period}>
              <span className={styles.periodText}>{item.text}</span>
            </li>
          ) : (
            <li key={item.id} className={styles.incident}>
              <VisuallyHidden>{sentence(item, item.side === 'home' ? homeName : awayName)}</VisuallyHidden>
              <Incident incident={item} />
            </li>
          ),
        )}
      </ol>
    </div>
  )
}

/**
 * Falls back on the type only for null or undefined, so an empty icon stays empty and doesn't
 * bring back the type's own.
 */
function Incident({ incident }: { incident: TimelineIncident }) {
  const { minute, side, type, text, detail, icon, chip } = incident
  return (
    <>
      <span className={styles.side} data-side={side} aria-hidden="true">
        <span className={styles.icon}>{icon ?? incidents[type].icon}</span>
        <span className={styles.words}>
          <span className={styles.text}>{text}</span>
          {detail && <span className={styles.detail}>{detail}</span>}
        </span>
      </span>
      <span className={styles.minute} data-chip={chip ?? incidents[type].chip} aria-hidden="true">
        {minute}
      </span>
    </>
  )
}

/**
 * Says minute, team, what it was, text and detail, in that order: "45+2'" with a second yellow for
 * Brandt of United gives "45 plus 2 minutes, United, second yellow card, Brandt". Empty and absent
 * parts are dropped before the joining, or they would leave stray commas.
 */
function sentence({ minute, type, text, detail, spoken }: TimelineIncident, team: string): string {
  const parts = [spokenClock(minute), team, spoken ?? incidents[type].spoken, text, detail]
  return parts.filter(Boolean).join(', ')
}
