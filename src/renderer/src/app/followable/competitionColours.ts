import type { CompetitionSummary } from '../../../../core/model/CompetitionSummary'
import { BlockColour } from '../../../../core/theme/BlockColour'
import { BlockTextColour } from '../../../../core/theme/BlockTextColour'
import { IdentityResolver } from '../../../../core/theme/IdentityResolver'
import { hex } from '../plates/sideColours'

/** A competition as a block of colour, each written "#RRGGBB". */
export interface CompetitionColours {
  fill: string
  ink: string
  /** The other colour of its scarf. */
  band: string
}

/** The lists of a thousand competitions ask for the same ones at every drawing. */
const known = new WeakMap<CompetitionSummary, CompetitionColours>()

export function competitionColours(competition: CompetitionSummary): CompetitionColours {
  const kept = known.get(competition)
  if (kept) return kept
  const { primary, secondary } = IdentityResolver.competitionFromSummary(competition)
  const fill = BlockColour.lifted(primary)
  const colours = { fill: hex(fill), ink: hex(BlockTextColour.on(fill)), band: hex(secondary) }
  known.set(competition, colours)
  return colours
}
