/*
 * Draws one competition as a button row, with a swatch in its fill colour beside its name, and
 * hands the whole summary to openCompetition on a click; it keeps no state.
 */
import type { CompetitionSummary } from '../../../../core/model/CompetitionSummary'
import { competitionColours } from '../../app/followable/competitionColours'
import { openCompetition } from '../../app/navigation/openPages'
import { ColourSwatch } from '../../components/identity/ColourSwatch'
import { RowButton } from '../../components/rows/RowButton'
import { RowWords } from '../../components/rows/RowWords'

/** A row that leads to a competition of the team's. */
export function CompetitionLink({ competition }: { competition: CompetitionSummary }) {
  return (
    <RowButton onClick={() => openCompetition(competition)}>
      <ColourSwatch colour={competitionColours(competition).fill} />
      <RowWords name={competition.name} />
    </RowButton>
  )
}
