/*
 * Reads the service's report on its two data providers. Both must be present, and each must say
 * whether it is degraded; the counters, last poll and last error may be absent, which is not the
 * same as zero.
 */
import {
  boolCodec,
  codecApi,
  intCodec,
  optional,
  required,
  stringCodec,
  struct,
  type TypeOf,
} from '../json/codec'
import { isoCodec } from '../json/isoCodec'

/** How the service stands with one of its data providers. */
export const ProviderHealth = codecApi(
  struct({
    usedToday: optional(intCodec),
    limitDay: optional(intCodec),
    usedLastHour: optional(intCodec),
    lastPollAt: optional(isoCodec),
    lastError: optional(stringCodec),
    degraded: required(boolCodec),
    lineupCallsToday: optional(intCodec),
  }),
)
export type ProviderHealth = TypeOf<typeof ProviderHealth>

export const Health = codecApi(
  struct({ apiFootball: required(ProviderHealth.codec), pandascore: required(ProviderHealth.codec) }),
)
export type Health = TypeOf<typeof Health>
