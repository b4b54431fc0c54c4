/*
 * Defines which values an event's property may hold and checks them on reading. Fractions, null,
 * objects and mixed arrays raise a DecodingError.
 */
import type { Codec } from '../json/codec'
import { DecodingError } from '../json/DecodingError'

/** One property of a usage event. Numbers are whole. */
export type MetricValue = boolean | number | string | string[]

export const metricValueCodec: Codec<MetricValue> = {
  decode(raw) {
    if (typeof raw === 'boolean' || typeof raw === 'string') return raw
    if (typeof raw === 'number' && Number.isInteger(raw)) return raw
    // An empty array passes. Copies keep later changes to one array out of the other.
    if (Array.isArray(raw) && raw.every((element) => typeof element === 'string')) return [...raw]
    throw new DecodingError('Not a metric value')
  },
  encode: (value) => (Array.isArray(value) ? [...value] : value),
}
