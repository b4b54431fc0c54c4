import { arrayCodec, codecApi, required, struct, type TypeOf, withDefault } from '../json/codec'
import { KnownSportRows } from '../json/lists'
import { CompetitionSummary } from './CompetitionSummary'
import { Event } from './Event'
import { Participant } from './Participant'
import { Player } from './Player'

/** A team's page. */
export const TeamDetail = codecApi(
  struct({
    team: required(Participant.codec),
    next: required(KnownSportRows.codec(Event.codec, 'Event')),
    last: required(KnownSportRows.codec(Event.codec, 'Event')),
    competitions: required(KnownSportRows.codec(CompetitionSummary.codec, 'CompetitionSummary')),
    players: withDefault(arrayCodec(Player.codec), () => []),
  }),
)
export type TeamDetail = TypeOf<typeof TeamDetail>
