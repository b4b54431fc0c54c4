import { withoutUndefined } from '../base/values'
import {
  arrayCodec,
  boolCodec,
  type Codec,
  isObject,
  lenient,
  lenientDefault,
  required,
  stringCodec,
  struct,
} from '../json/codec'
import { DecodingError } from '../json/DecodingError'
import { isoCodec } from '../json/isoCodec'
import { AwaitingStart } from './AwaitingStart'
import { MetricEvent } from './MetricEvent'

const installId: Codec<string> = {
  decode(raw) {
    if (typeof raw === 'string' && MetricsState.isInstallId(raw)) return raw
    throw new DecodingError('Not an install id')
  },
  encode: (id) => id,
}
const flag = () => lenientDefault(boolCodec, () => false)

const fields = struct({
  /** Random, and all that tells one installation from another. Empty only until a fresh one replaces a bad one. */
  installId: lenientDefault(installId, () => ''),
  /** The events not yet sent, oldest first. */
  queue: lenientDefault(arrayCodec(MetricEvent.codec), () => []),
  /** Oldest first. */
  awaitingStart: lenientDefault(arrayCodec(AwaitingStart.codec), () => []),
  firstLaunchRecorded: flag(),
  followsSelectedRecorded: flag(),
  notificationsGrantedRecorded: flag(),
  /** Whether the wait after the person was told about usage data has begun. */
  noticeArmed: flag(),
  /** The last try, or the start of the wait before the first. */
  lastSentAt: lenient(isoCodec),
  lastWeekViewedAt: lenient(isoCodec),
  /** UTC days. */
  lastActiveDay: lenient(stringCodec),
  lastOpenedDay: lenient(stringCodec),
})

/** What "metrics.json" keeps: the events that wait, and what was recorded already. */
export type MetricsState = ReturnType<typeof fields.decode>

export const MetricsState = {
  make: (id: string): MetricsState => ({ ...fields.decode({}), installId: id }),

  isInstallId: (text: string): boolean => /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/.test(text),

  /** Whatever can be read is kept, and a bad id is replaced; then the wait before the first send starts over. */
  decode(raw: unknown, newInstallId: () => string): MetricsState {
    if (!isObject(raw)) throw new DecodingError('metrics.json is not an object')
    const state = fields.decode(raw)
    if (state.installId !== '') return state
    return withoutUndefined({ ...state, installId: newInstallId(), lastSentAt: undefined })
  },

  encode: fields.encode,

  codec: (newInstallId: () => string): Codec<MetricsState> => ({
    decode: (raw) => MetricsState.decode(raw, newInstallId),
    encode: fields.encode,
  }),
}

const batch = struct({ installId: required(stringCodec), events: required(arrayCodec(MetricEvent.codec)) })

/** What one request carries to the service. */
export type MetricsBatch = ReturnType<typeof batch.decode>
export const MetricsBatch = { encode: batch.encode }
