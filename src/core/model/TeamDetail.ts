/*
 * Describes a team's page: the team, its matches, its competitions and its players. An answer
 * without players reads as an empty list, while the other fields have no default.
 */
import { arrayCodec, codecApi, required, struct, type TypeOf, withDefault } from '../json/codec'
import { competitionRows } from './CompetitionSummary'
import { eventRows } from './Event'
import { Participant } from './Participant'
import { Player } from './Player'

/** A team's page. */
export const TeamDetail = codecApi(
  struct({
    team: required(Participant.codec),
    next: required(eventRows),
    last: required(eventRows),
    competitions: required(competitionRows),
    players: withDefault(arrayCodec(Player.codec), () => []),
  }),
)
export type TeamDetail = TypeOf<typeof TeamDetail>
