import { arrayCodec, type Codec, codecApi, stringCodec } from '../json/codec'

/** The identifiers of everything the person has been told: the one guard against telling it twice. */
export interface DeliveredLog {
  /** Oldest first. */
  order: string[]
  lookup: Set<string>
}

const capacity = 5000
const identifiers = arrayCodec(stringCodec)

const codec: Codec<DeliveredLog> = {
  decode(raw) {
    const order = [...new Set(identifiers.decode(raw))].slice(-capacity)
    return { order, lookup: new Set(order) }
  },
  encode: ({ order }) => order,
}

export const DeliveredLog = {
  ...codecApi(codec),
  capacity,
  make: (): DeliveredLog => ({ order: [], lookup: new Set() }),
  count: (log: DeliveredLog): number => log.order.length,
  contains: (log: DeliveredLog, identifier: string): boolean => log.lookup.has(identifier),

  /** An identifier that is there already keeps its place. */
  insert(log: DeliveredLog, identifier: string): void {
    if (log.lookup.has(identifier)) return
    log.lookup.add(identifier)
    log.order.push(identifier)
    if (log.order.length > capacity) log.lookup.delete(log.order.shift()!)
  },

  /** Lets what the predicate names be told again. */
  removeAll(log: DeliveredLog, predicate: (identifier: string) => boolean): void {
    const removed = new Set(log.order.filter(predicate))
    if (removed.size === 0) return
    log.order = log.order.filter((identifier) => !removed.has(identifier))
    log.lookup = new Set(log.order)
  },

  /** Whether the banner was only remembered and never shown. */
  isQuiet: (log: DeliveredLog, banner: string): boolean => log.lookup.has(`${banner}:quiet`),
}
