import type { MatchModel } from '../matchModel'
import styles from './Hero.module.css'
import { HeroBoard } from './HeroBoard'
import { HeroDetail } from './HeroDetail'
import { MatchToolbar } from './MatchToolbar'
import { ShieldRow } from './ShieldRow'

/** The head of the match page: the score, what it is about, and what can be done with the match. */
export function Hero({ model }: { model: MatchModel }) {
  const { hero, estimate, players, showsDetail } = model
  return (
    <div className={styles.hero}>
      <HeroBoard model={model} />
      <div className={styles.captions}>
        <p>{hero.caption}</p>
        {estimate && <p>{estimate}</p>}
        {players && <p>{players}</p>}
        {showsDetail && <HeroDetail model={model} />}
      </div>
      <MatchToolbar model={model} />
      <ShieldRow model={model} />
    </div>
  )
}
