import { IslandContent } from '../../../../../core/content/IslandContent'
import { LiveStatsText } from '../../../../../core/content/LiveStatsText'
import { CricketRenderer } from '../../../../../core/renderers/CricketRenderer'
import { CricketScore } from '../../../../../core/renderers/CricketScore'
import { MatchSections } from '../../../../../core/ui/match/MatchSections'
import { VisuallyHidden } from '../../../components/VisuallyHidden'
import type { MatchModel } from '../matchModel'
import styles from './Hero.module.css'

/** What the board has no room for in cricket and esports. Other sports say it in sections of their own. */
export function HeroDetail({ model }: { model: MatchModel }) {
  const { event, renderer, hero } = model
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
      if (hero.content.pips.length === 0) {
        const result = IslandContent.resultWords(hero.content)
        return result && <p>{result}</p>
      }
      const line = LiveStatsText.esportsLine(event, renderer)
      const spoken = LiveStatsText.esportsSpoken(event)
      return line && spoken && <Figures text={line} spoken={spoken} />
    }
    default:
      return null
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
