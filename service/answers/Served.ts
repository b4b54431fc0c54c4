import type { Codec } from '../../src/core/json/codec'
import { arrayCodec } from '../../src/core/json/codec'
import { Event } from '../../src/core/model/Event'
import type { Sport } from '../../src/core/model/Sport'
import type { Season } from '../season/Season'

/** What a path answers: its data as JSON, and the sports whose providers it came from. */
export interface Served {
  data: unknown
  sports: Iterable<Sport>
}

/** What is asked of a path. */
export interface Ask {
  season: Season
  /** The last segment of a path with an id. */
  id: string
  query: URLSearchParams
}

/** Why a request is turned down. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly code: string,
    message: string,
  ) {
    super(message)
  }
}

export const notFound = () => new Refusal(404, 'not_found', 'There is nothing under this address.')

export function served<T>(codec: Codec<T>, data: T, sports: Iterable<Sport>): Served {
  return { data: codec.encode(data), sports }
}

const eventRows = arrayCodec(Event.codec)

export const servedMatches = (matches: Event[]): Served =>
  served(eventRows, matches, new Set(matches.map(({ sport }) => sport)))

/** The ids of a comma-separated item. */
export function idsOf(query: URLSearchParams, name: string): string[] {
  return (query.get(name) ?? '').split(',').filter((id) => id !== '')
}
