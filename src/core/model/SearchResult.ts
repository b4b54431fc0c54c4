/*
 * Describes a search answer as lists of teams, competitions and players. Players alone have a
 * default, so an answer that leaves them out reads as an empty list.
 */
import { codecApi, required, struct, type TypeOf, withDefault } from '../json/codec'
import { competitionRows } from './CompetitionSummary'
import { KnownSportRows } from './lists'
import { Participant } from './Participant'
import { Player } from './Player'

export const SearchResult = codecApi(
  struct({
    teams: required(KnownSportRows.codec(Participant.codec, 'Participant')),
    competitions: required(competitionRows),
    players: withDefault(KnownSportRows.codec(Player.codec, 'Player'), () => []),
  }),
)
export type SearchResult = TypeOf<typeof SearchResult>
