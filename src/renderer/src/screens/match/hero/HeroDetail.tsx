import { LiveStatsText } from '../../../../../core/content/LiveStatsText'
import { CricketRenderer } from '../../../../../core/renderers/CricketRenderer'
import { CricketScore } from '../../../../../core/renderers/CricketScore'
import { Outcome } from '../../../../../core/renderers/Outcome'
import { MatchSections } from '../../../../../core/ui/match/MatchSections'
import { VisuallyHidden } from '../../../components/VisuallyHidden'
import type { MatchModel } from '../matchModel'
import styles from './Hero.module.css'

/** What the board has no room for: who won, where its figures don't tell, and how cricket and esports stand. */
export function HeroDetail({ model: { event, renderer } }: { model: MatchModel }) {
  const outcome = Outcome.sentence(event)
  switch (MatchSections.of(event.sport)) {
    case 'cricket': {
      const batting = CricketScore.battingLine(event)
      const report = CricketRenderer.heroLine(event)
      return (
        <>
          {batting && <Figures text={batting} spoken={CricketScore.spoken(batting)} />}
          {report && <p>{report}</p>}
        </>
      )
    }
    case 'esports': {
      const line = LiveStatsText.esportsLine(event, renderer)
      const spoken = LiveStatsText.esportsSpoken(event)
      // A map that was broken off stays open in a match that was forfeited.
      if (outcome) return <p>{outcome}</p>
      return line && spoken && <Figures text={line} spoken={spoken} />
    }
    case 'formula1':
      return null
    default:
      return outcome && <p>{outcome}</p>
  }
}

function Figures({ text, spoken }: { text: string; spoken: string }) {
  return (
    <p className={styles.figures}>
      <span aria-hidden="true">{text}</span>
      <VisuallyHidden>{spoken}</VisuallyHidden>
    </p>
  )
}
