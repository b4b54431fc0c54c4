import {
  boolCodec,
  codecApi,
  intCodec,
  lenient,
  lenientDefault,
  required,
  struct,
  type TypeOf,
} from '../json/codec'
import { isoCodec } from '../json/isoCodec'
import { Event, Phase } from '../model/Event'

const entry = codecApi(
  struct({
    /** The start the person was last told, or the first one seen. */
    start: required(isoCodec),
    phase: lenientDefault(Phase.codec, () => 'scheduled'),
    confirmed: lenientDefault(boolCodec, () => true),
    /** A new start that a second read has yet to confirm. */
    heldStart: lenient(isoCodec),
    heldPolls: lenientDefault(intCodec, () => 0),
    /** A side was still to be decided. */
    undecided: lenientDefault(boolCodec, () => false),
  }),
)

/** What is known of a watched match's schedule. */
export type ChangeWatchEntry = TypeOf<typeof entry>

export const ChangeWatchEntry = {
  ...entry,

  make: (match: Event): ChangeWatchEntry => ({
    start: match.startTime,
    phase: match.status.phase,
    confirmed: Event.hasConfirmedStartTime(match),
    heldPolls: 0,
    undecided: missesASide(match),
  }),
}

export function namesBothSides({ home, away }: Event): boolean {
  return home !== undefined && away !== undefined
}

/** A Formula 1 session has no sides to miss. */
export function missesASide(match: Event): boolean {
  return match.sport !== 'formula-1' && !namesBothSides(match)
}
