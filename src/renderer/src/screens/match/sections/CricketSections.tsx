/*
 * Lays out a cricket match: where to watch, then the innings and the wickets, or a note in their
 * place when detail is hidden. Each of the two detailed sections appears only if there is
 * something for it to show.
 */
import { CricketScore } from '../../../../../core/renderers/CricketScore'
import { MatchPageCopy } from '../../../../../core/ui/match/MatchPageCopy'
import { MatchSections } from '../../../../../core/ui/match/MatchSections'
import { TimelineSplit } from '../../../../../core/ui/match/TimelineSplit'
import { VisuallyHidden } from '../../../components/VisuallyHidden'
import type { MatchModel } from '../matchModel'
import { HiddenNote, PlaysSection } from './details'
import { Section } from './Section'
import styles from './sections.module.css'
import { WhereToWatch } from './watching'

export function CricketSections({ model }: { model: MatchModel }) {
  return (
    <>
      <WhereToWatch model={model} />
      {model.showsDetail ? <Details model={model} /> : <HiddenNote model={model} />}
    </>
  )
}

/**
 * Drawn only when showsDetail is true, so the innings need no check of their own; the wickets
 * still ask showsPlays, which also looks at the event.
 */
function Details({ model }: { model: MatchModel }) {
  const { event, renderer, showsDetail } = model
  // Each line is drawn twice: as written for the eye, hidden from screen readers, and in its
  // spoken form for them alone.
  const innings = MatchSections.inningsLines(event, renderer)
  return (
    <>
      {innings.length > 0 && (
        <Section title={MatchPageCopy.innings}>
          <ul className={styles.lines}>
            {innings.map((line) => (
              <li key={line}>
                <span aria-hidden="true">{line}</span>
                <VisuallyHidden>{CricketScore.spoken(line)}</VisuallyHidden>
              </li>
            ))}
          </ul>
        </Section>
      )}
      {MatchSections.showsPlays(event, showsDetail) && (
        <PlaysSection
          model={model}
          title={MatchPageCopy.wickets}
          items={TimelineSplit.wicketItems(event)}
          more={MatchPageCopy.allWickets}
        />
      )}
    </>
  )
}
