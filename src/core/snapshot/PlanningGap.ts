import { codecApi, required, struct, type TypeOf } from '../json/codec'
import { isoCodec } from '../json/isoCodec'

/** A stretch in which nothing planned reminders: from the last planning before it to the one that ended it. */
export const PlanningGap = codecApi(struct({ from: required(isoCodec), to: required(isoCodec) }))
export type PlanningGap = TypeOf<typeof PlanningGap>
