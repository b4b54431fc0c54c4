/*
 * Defines how a pending reward notification is stored and compared: it equals another only if
 * campaign and fire date both match, so a changed date makes them differ.
 */
import { codecApi, required, stringCodec, struct, type TypeOf } from '../json/codec'
import { isoCodec } from '../json/isoCodec'

const reward = codecApi(struct({ campaignId: required(stringCodec), fireDate: required(isoCodec) }))

/** A viewing-reward notification that is still to come. */
export type ScheduledReward = TypeOf<typeof reward>

export const ScheduledReward = {
  ...reward,
  equals: (a: ScheduledReward, b: ScheduledReward): boolean =>
    a.campaignId === b.campaignId && a.fireDate === b.fireDate,
}
