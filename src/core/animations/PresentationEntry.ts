import { copyOf, withoutUndefined } from '../base/values'
import type { Score } from '../model/Event'
import type { Side } from '../model/Incident'
import type { AnimationReason } from '../moments/AnimationEligibility'
import type { MomentContext } from '../moments/MomentContext'
import type { MomentKey } from '../moments/MomentKey'
import { MomentKind } from '../moments/MomentKind'
import type { MomentPriority } from '../moments/MomentPriority'
import type { SportsMoment } from '../moments/SportsMoment'

/** A moment that the ledger took, with why it may animate for this person. */
export interface AcceptedMoment {
  readonly moment: SportsMoment
  readonly reasons: ReadonlySet<AnimationReason>
}

/** One scene that waits or plays. */
export interface PresentationEntry {
  /** The id of its first moment, by which the presentation is known everywhere. */
  readonly id: string
  /** Every moment it stands for: whatever replaces one of them replaces the scene. */
  readonly momentIds: readonly string[]
  readonly key: MomentKey
  readonly priority: MomentPriority
  readonly eventId: string
  readonly involvedPlayerIds: readonly string[]
  readonly createdAt: number
  readonly context: MomentContext
  /** The match's score hasn't counted this goal yet. */
  readonly scorePending: boolean
  readonly reasons: ReadonlySet<AnimationReason>
  readonly isCorrection: boolean
  readonly isDetailUpdate: boolean
  readonly supersedesMomentIds: readonly string[]
  readonly scoreAfter?: Score
  readonly actorId?: string
  readonly actorName?: string
  readonly assisterId?: string
  readonly assisterName?: string
  /** Whom the moment is about, and who gains by it. */
  readonly side?: Side
  readonly beneficiarySide?: Side
  readonly incidentId?: string
}

export const PresentationEntry = {
  /** Shares nothing with the moment, which the ledger goes on using. */
  make(moment: SportsMoment, reasons: ReadonlySet<AnimationReason>): PresentationEntry {
    const { id, key, supersedesMomentId, observedAt, ...copied } = copyOf(moment)
    return withoutUndefined({
      id,
      momentIds: [id],
      key,
      priority: MomentKind.priority(key.kind),
      eventId: copied.eventId,
      involvedPlayerIds: copied.involvedPlayerIds,
      createdAt: observedAt,
      context: copied.context,
      scorePending: copied.scorePending,
      reasons: new Set(reasons),
      isCorrection: MomentKind.isCorrection(key.kind),
      isDetailUpdate: copied.isDetailUpdate,
      supersedesMomentIds: supersedesMomentId === undefined ? [] : [supersedesMomentId],
      scoreAfter: copied.scoreAfter,
      actorId: copied.actorId,
      actorName: copied.actorName,
      assisterId: copied.assisterId,
      assisterName: copied.assisterName,
      side: copied.side,
      beneficiarySide: copied.beneficiarySide,
      incidentId: copied.incidentId,
    })
  },

  /** The same scene once its moment is credited to another player. */
  recredited(entry: PresentationEntry, { moment, reasons }: AcceptedMoment): PresentationEntry {
    const { id, involvedPlayerIds, incidentId, beneficiarySide } = moment
    const { actorId, actorName, assisterId, assisterName } = moment
    return withoutUndefined({
      ...entry,
      momentIds: [...new Set([...entry.momentIds, id])],
      involvedPlayerIds: [...involvedPlayerIds],
      reasons: new Set(reasons),
      actorId,
      actorName,
      assisterId,
      assisterName,
      incidentId: incidentId ?? entry.incidentId,
      beneficiarySide: beneficiarySide ?? entry.beneficiarySide,
    })
  },
}
