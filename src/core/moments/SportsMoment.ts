import { withoutUndefined } from '../base/values'
import {
  arrayCodec,
  boolCodec,
  codecApi,
  enumCodec,
  intCodec,
  optional,
  required,
  stringCodec,
  struct,
  type TypeOf,
} from '../json/codec'
import { isoCodec } from '../json/isoCodec'
import { Score } from '../model/Event'
import { Side } from '../model/Incident'
import { MomentContext } from './MomentContext'
import { MomentKey } from './MomentKey'

/** What a moment was read from. */
export const MomentEvidence = codecApi(
  enumCodec(['explicitIncident', 'explicitStatus', 'snapshotDelta', 'lineupStatus', 'schedule']),
)
export type MomentEvidence = TypeOf<typeof MomentEvidence>

export const MomentCertainty = codecApi(enumCodec(['reported', 'provisional', 'corrected']))
export type MomentCertainty = TypeOf<typeof MomentCertainty>

const moment = codecApi(
  struct({
    id: required(stringCodec),
    eventId: required(stringCodec),
    key: required(MomentKey.codec),
    /** Whom the moment is about. */
    side: optional(Side.codec),
    /** Who gains by it: for an own goal, the other side. */
    beneficiarySide: optional(Side.codec),
    incidentId: optional(stringCodec),
    segmentIndex: optional(intCodec),
    actorId: optional(stringCodec),
    actorName: optional(stringCodec),
    assisterId: optional(stringCodec),
    assisterName: optional(stringCodec),
    involvedPlayerIds: required(arrayCodec(stringCodec)),
    /** The score right after the moment. */
    scoreAfter: optional(Score.codec),
    /** A goal that the match's score hasn't counted yet. */
    scorePending: required(boolCodec),
    /** Adds to the moment of `supersedesMomentId` instead of being a new happening. */
    isDetailUpdate: required(boolCodec),
    evidence: required(MomentEvidence.codec),
    certainty: required(MomentCertainty.codec),
    /** The accepted moment that this one replaces, withdraws or adds to. */
    supersedesMomentId: optional(stringCodec),
    /** Other ids under which the same happening may be found. */
    aliases: required(arrayCodec(stringCodec)),
    observedAt: required(isoCodec),
    context: required(MomentContext.codec),
  }),
)

/** One notable happening in one match. The same happening always has the same id. */
export type SportsMoment = TypeOf<typeof moment>

type Defaulted = 'involvedPlayerIds' | 'scorePending' | 'isDetailUpdate' | 'certainty' | 'aliases'

export const SportsMoment = {
  ...moment,

  make(fields: Omit<SportsMoment, Defaulted> & Partial<Pick<SportsMoment, Defaulted>>): SportsMoment {
    return withoutUndefined({
      involvedPlayerIds: [],
      scorePending: false,
      isDetailUpdate: false,
      certainty: 'reported',
      aliases: [],
      ...fields,
    })
  },

  /** A copy whose kind, players and aliases can be changed by themselves. */
  copy(value: SportsMoment): SportsMoment {
    return {
      ...value,
      key: { ...value.key },
      involvedPlayerIds: [...value.involvedPlayerIds],
      aliases: [...value.aliases],
    }
  },
}
