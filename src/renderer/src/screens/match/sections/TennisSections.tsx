/*
 * Lays out a tennis match: where to watch, the order of play if a "not before" time is known, then
 * the sets or the note that hides them. The time stands outside the showsDetail switch, so it
 * shows with scores hidden too.
 */
import { TennisScore } from '../../../../../core/renderers/TennisScore'
import { WeekRowModel } from '../../../../../core/ui/following/WeekRowModel'
import { MatchPageCopy } from '../../../../../core/ui/match/MatchPageCopy'
import { MatchSections } from '../../../../../core/ui/match/MatchSections'
import type { MatchModel } from '../matchModel'
import { HiddenNote } from './details'
import { Section } from './Section'
import styles from './sections.module.css'
import { WhereToWatch } from './watching'

export function TennisSections({ model }: { model: MatchModel }) {
  const notBefore = WeekRowModel.notBeforeText(model.event)
  return (
    <>
      <WhereToWatch model={model} />
      {notBefore && (
        <Section title={MatchPageCopy.orderOfPlay}>
          <strong className={styles.strong}>{notBefore}</strong>
        </Section>
      )}
      {model.showsDetail ? <Sets model={model} /> : <HiddenNote model={model} />}
    </>
  )
}

function Sets({ model: { event } }: { model: MatchModel }) {
  const sets = TennisScore.sets(event)
  // No sets known yet means no section, rather than an empty heading.
  if (sets.length === 0) return null
  // Tones are for a live match only. With set 1 finished and set 2 live, set 1 is muted and set 2
  // strong; once the match is no longer live, no line gets a class.
  const isLive = event.status.phase === 'live'
  return (
    <Section title={MatchPageCopy.sets}>
      <ul className={styles.lines}>
        {sets.map((set) => (
          <li key={set.index} className={isLive ? toneOf(set.status === 'live') : undefined}>
            {MatchSections.setLine(set)}
          </li>
        ))}
      </ul>
    </Section>
  )
}

/**
 * Being a const, this exists only once the module has run to here; Sets uses it later, when it
 * renders.
 */
const toneOf = (isInPlay: boolean) => (isInPlay ? styles.strong : styles.muted)
