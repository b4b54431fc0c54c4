import type { CompetitionSummary } from '../../../../core/model/CompetitionSummary'
import { competitionColours } from '../../app/followable/competitionColours'
import { openCompetition } from '../../app/openPages'
import styles from './CompetitionLink.module.css'

/** A row that leads to a competition of the team's. */
export function CompetitionLink({ competition }: { competition: CompetitionSummary }) {
  return (
    <button type="button" className={styles.link} onClick={() => openCompetition(competition)}>
      <span className={styles.swatch} style={{ background: competitionColours(competition).fill }} />
      <span className={styles.name}>{competition.name}</span>
    </button>
  )
}
