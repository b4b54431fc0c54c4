import type { Envelope } from '../src/core/networking/Envelope'

/** What goes wrong with the service, or is out of the ordinary. */
export interface Fault {
  /** Only for paths that begin so, such as "v1/replays". */
  on?: string
  /** Seconds before each answer. */
  slow?: number
  /** Connections are cut. */
  down?: boolean
  /** Every answer has this status, such as 503. */
  status?: number
  /** Answers end in the middle. */
  brokenJSON?: boolean
  /** Lists hold a row of a sport that nobody asked for. */
  unknownSport?: boolean
  /** 2: football comes from another source, which numbers everything anew. */
  footballGeneration?: 1 | 2
  /** Members of every envelope: a notice, stale data, the artwork that can be had. */
  envelope?: Partial<Pick<Envelope<unknown>, 'notice' | 'stale' | 'artwork'>>
}

const unknown = 'curling'

/** The data with a copy of the first row of each list, as though it were of another sport. */
export function withUnknownSport(data: unknown): unknown {
  if (Array.isArray(data)) {
    const [first] = data
    const key = ['sport', 'key'].find((name) => typeof first?.[name] === 'string')
    return key === undefined ? data : [...data, { ...first, id: 'cu:m:1', [key]: unknown }]
  }
  if (typeof data !== 'object' || data === null) return data
  return Object.fromEntries(
    Object.entries(data).map(([name, member]) => [
      name,
      Array.isArray(member) ? withUnknownSport(member) : member,
    ]),
  )
}
