import type { Event } from '../model/Event'
import type { ParticipantRef } from '../model/Participant'
import { BadgeCode } from './BadgeCode'
import { RoundLabel } from './RoundLabel'
import type { SportRenderer } from './SportRenderer'

/** A side's code on its block: "ARS"; "TBA" while undecided. */
export function code(participant: ParticipantRef | undefined, renderer: SportRenderer): string {
  return BadgeCode.make(participant, renderer).toUpperCase()
}

/** "Premier League, matchweek 8"; for Formula 1 the championship alone. */
export function competitionLine({ sport, competitionName, round, stageName }: Event): string {
  if (sport === 'formula-1') return competitionName
  return [competitionName, RoundLabel.long(round) || stageName].filter(Boolean).join(', ')
}
