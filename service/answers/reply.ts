/*
 * Turns an address into a full HTTP answer. Football ids in it are first brought to the numbering
 * of the first source, which the routes work with, and a JSON body is moved to the generation in
 * force once it is written. The data travels in an envelope with its time of change and its
 * sources. Refusals and unreadable addresses become error bodies, while any other failure goes on
 * to the caller.
 */
import { createHash } from 'node:crypto'
import { withoutUndefined } from '../../src/core/base/values'
import { allArtworkKind } from '../../src/core/model/Artwork'
import { Envelope } from '../../src/core/networking/Envelope'
import { type Fault, withUnknownSport } from '../Fault'
import type { Season } from '../season/Season'
import type { ChangeTimes } from './ChangeTimes'
import { withFirstFootballIds, withFootballIdsOf } from './footballIds'
import { route } from './routes'
import { Refusal } from './Served'

export interface Reply {
  status: number
  headers: Readonly<Record<string, string>>
  body: string
}

/** Its data has been through its own codec already. */
const envelope = Envelope.codec<unknown>({ decode: (raw) => raw, encode: (data) => data })

/** Answers a GET. `known` is the ETag of the answer that the client still holds. */
export function reply(
  season: Season,
  changes: ChangeTimes,
  url: string,
  fault: Fault,
  known?: string,
): Reply {
  const generation = season.footballGeneration
  try {
    const { pathname, searchParams } = new URL(url, 'http://localhost')
    // Decoding has to come before the renumbering, which looks for plain colons and would pass
    // over fb%3Atm%3A42. The outer slashes go because the routes are written without them.
    const path = withFirstFootballIds(generation, decodeURIComponent(pathname).replace(/^\/+|\/+$/g, ''))
    // Writing the parameters out as text turns colons into %3A, so they are put back before the
    // ids are sought.
    const query = new URLSearchParams(
      withFirstFootballIds(generation, searchParams.toString().replaceAll('%3A', ':')),
    )
    const answer = route(path, { season, query })
    if ('text' in answer) {
      // Pictures and pages may be kept for a day, which is 86400 seconds.
      return tagged(answer.text, { 'Content-Type': answer.type, 'Cache-Control': 'max-age=86400' }, known)
    }
    const body = JSON.stringify(
      envelope.encode({
        data: fault.unknownSport ? withUnknownSport(answer.data) : answer.data,
        updatedAt: changes.updatedAt(url, answer.data, season.clock.ofClock(season.clock.now)),
        stale: false,
        sources: [...new Set(Array.from(answer.sports, (sport) => season.vendor(sport)))],
        artwork: [...allArtworkKind],
        generation: { football: generation },
        ...withoutUndefined(fault.envelope ?? {}),
      }),
    )
    // The nickname table is written in the ids of the second source.
    return tagged(path === 'v1/aliases' ? body : withFootballIdsOf(generation, body), json, known)
  } catch (failure) {
    if (failure instanceof Refusal) return refused(failure)
    // A broken escape in the path, such as a lone %, makes decodeURIComponent throw this, so it is
    // the client's mistake and not a failure of the service.
    if (failure instanceof URIError)
      return refused(new Refusal(400, 'bad_address', 'The address can not be read.'))
    throw failure
  }
}

/**
 * Clients may store the answer but have to ask again before they use it, which is when the ETag
 * comes back.
 */
const json = { 'Content-Type': 'application/json; charset=utf-8', 'Cache-Control': 'no-cache' }

export function refused({ status, code, message }: Refusal): Reply {
  return { status, headers: json, body: JSON.stringify({ error: { code, message } }) }
}

function tagged(body: string, headers: Readonly<Record<string, string>>, known?: string): Reply {
  // Taken from the body as it is sent, after the renumbering. The quotes belong to an ETag, so the
  // known one has to arrive with them.
  const etag = `"${createHash('sha1').update(body).digest('base64url')}"`
  const isKnown = known === etag
  return { status: isKnown ? 304 : 200, headers: { ...headers, ETag: etag }, body: isKnown ? '' : body }
}
