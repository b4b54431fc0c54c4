import type { ParticipantRef } from '../model/Participant'
import { ShortName } from './ShortName'
import type { SportRenderer } from './SportRenderer'
import { TennisScore } from './TennisScore'

/** A side's code on badges and score bar blocks: "ARS", "NAVI", a tennis player's surname. */
export const BadgeCode = {
  make(participant: ParticipantRef | undefined, renderer: SportRenderer): string {
    if (renderer.sport === 'tennis') return TennisScore.code(participant)
    const shortName = renderer.shortName(participant)
    return ShortName.badge(shortName, participant?.name ?? shortName)
  },
}
