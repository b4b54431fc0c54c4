/*
 * Turns each question to the service into a path, query items and a codec, and hands them to
 * `get`, where all calls meet. `get` builds the address, sends it with the tag of the last answer
 * held for it, and either decodes the new text or returns the held envelope on a 304. The tag
 * cache is the only state that changes between calls, and its key is the full address. Failures of
 * the exchange pass through `requestFailure`, refusals through `httpError`, and unreadable text is
 * turned into an `APIError` by `decode`.
 */
import type { Fetch } from '../desktop/Fetch'
import { CancellationError } from '../desktop/timers'
import type { FollowMomentKind } from '../follows/FollowedMoment'
import { type Codec, required, stringCodec, struct } from '../json/codec'
import { DecodingError } from '../json/DecodingError'
import { JSONCoding } from '../json/JSONCoding'
import { CompetitionDetail } from '../model/CompetitionDetail'
import { type CompetitionSummary, competitionRows } from '../model/CompetitionSummary'
import { Event, eventRows } from '../model/Event'
import { Health } from '../model/Health'
import { KnownSportRows, LenientArray } from '../model/lists'
import { PlayerDetail } from '../model/Player'
import { ReplayRow } from '../model/Replay'
import { RewardCampaign } from '../model/RewardCampaign'
import { SearchResult } from '../model/SearchResult'
import { ServedPack } from '../model/ServedPack'
import { allSport, type Sport } from '../model/Sport'
import { SportInfo } from '../model/SportInfo'
import { TeamDetail } from '../model/TeamDetail'
import { AliasTable } from '../nicknames/AliasRow'
import { SearchQuery } from '../nicknames/SearchQuery'
import { APIError } from './APIError'
import { Envelope } from './Envelope'
import { ETagCache } from './ETagCache'
import { bodyWithin, exchange } from './exchange'
import { fitsPath, joinPath, type QueryItem, queryString } from './requestURL'

/** What the service answered, before it is read. */
export interface ServiceAnswer {
  status: number
  /** Empty for "not modified". */
  text: string
  /**
   * As the header gives it, quotes included; missing where the answer has none.
   */
  etag?: string
}

/** Far above any answer that the service gives. */
const mostBytes = 16 * 1024 * 1024
/**
 * Can be shared, since each call without the stream option starts afresh. Bytes that aren't UTF-8
 * become replacement characters instead of an error.
 */
const utf8 = new TextDecoder()

/** Lists of rows of several sports: the service leaves out any sport that this build can't read. */
const sportsGatedPaths: ReadonlySet<string> = new Set([
  'v1/live',
  'v1/events',
  'v1/sports',
  'v1/competitions',
  'v1/search',
])
/**
 * The order is part of the address and so of the cache key; joining once keeps it the same for all
 * calls.
 */
const sportsParameter = allSport.join(',')

const sportRows = KnownSportRows.codec(SportInfo.codec, 'SportInfo', 'key')
const rewardRows = LenientArray.codec(RewardCampaign.codec)
const packRows = LenientArray.codec(ServedPack.codec)
const replayRows = LenientArray.codec(ReplayRow.codec)

/**
 * Both fields are required: a refusal with a code but no message is reported by its status alone.
 */
const errorDocument = struct({
  error: required(struct({ code: required(stringCodec), message: required(stringCodec) })),
})

/** Reads from the service. Every call fails with an `APIError`, or with `CancellationError` when given up. */
export class FetchAPIClient {
  /**
   * Holds envelopes already decoded. A 304 gives the caller the same object as before, so a caller
   * that changed it would change later answers too.
   */
  private readonly etags = new ETagCache()

  constructor(
    private readonly baseURL: string,
    private readonly fetchFn: Fetch,
  ) {}

  // --- what the service offers ---

  live(eventIds: readonly string[], teamIds: readonly string[]): Promise<Envelope<Event[]>> {
    return this.get(
      'v1/live',
      undefined,
      [...given('events', eventIds), ...given('teams', teamIds)],
      eventRows,
    )
  }

  /** The matches of one calendar day ("2026-10-17") in a time zone. */
  events(date: string, timeZone: string, sport?: Sport): Promise<Envelope<Event[]>> {
    const items = [item('date', date), item('tz', timeZone), ...given('sport', sport)]
    return this.get('v1/events', undefined, items, eventRows)
  }

  eventsByIds(ids: readonly string[]): Promise<Envelope<Event[]>> {
    // `item` rather than `given`: without ids this still sends `events=`, which keeps the question
    // apart from one that names no events at all.
    return this.get('v1/events', undefined, [item('events', ids.join(','))], eventRows)
  }

  event(id: string): Promise<Envelope<Event>> {
    return this.get('v1/event', id, [], Event.codec)
  }

  sports(): Promise<Envelope<SportInfo[]>> {
    return this.get('v1/sports', undefined, [], sportRows)
  }

  competitions(sport: Sport): Promise<Envelope<CompetitionSummary[]>> {
    return this.get('v1/competitions', undefined, [item('sport', sport)], competitionRows)
  }

  competition(id: string, seasonId?: string, stageId?: string): Promise<Envelope<CompetitionDetail>> {
    const items = [...given('season', seasonId), ...given('stage', stageId)]
    return this.get('v1/competition', id, items, CompetitionDetail.codec)
  }

  team(id: string): Promise<Envelope<TeamDetail>> {
    return this.get('v1/team', id, [], TeamDetail.codec)
  }

  player(id: string): Promise<Envelope<PlayerDetail>> {
    return this.get('v1/player', id, [], PlayerDetail.codec)
  }

  search(query: string, sport?: Sport): Promise<Envelope<SearchResult>> {
    // Normalized before the address is built, so texts that differ only in what normalizing
    // removes share one cached answer.
    const items = [item('q', SearchQuery.normalized(query)), ...given('sport', sport)]
    return this.get('v1/search', undefined, items, SearchResult.codec)
  }

  searchPlayers(query: string, sport?: Sport): Promise<Envelope<SearchResult>> {
    const items = [item('q', SearchQuery.normalized(query)), item('type', 'player'), ...given('sport', sport)]
    return this.get('v1/search', undefined, items, SearchResult.codec)
  }

  rewards(): Promise<Envelope<RewardCampaign[]>> {
    return this.get('v1/rewards', undefined, [], rewardRows)
  }

  aliases(): Promise<Envelope<AliasTable>> {
    return this.get('v1/aliases', undefined, [], AliasTable.codec)
  }

  packs(): Promise<Envelope<ServedPack[]>> {
    return this.get('v1/packs', undefined, [], packRows)
  }

  replays(ids: readonly string[]): Promise<Envelope<ReplayRow[]>> {
    return this.get('v1/replays', undefined, [item('events', ids.join(','))], replayRows)
  }

  moments(kind: FollowMomentKind, scope: string): Promise<Envelope<Event[]>> {
    return this.get('v1/moments', undefined, [item('kind', kind), item('scope', scope)], eventRows)
  }

  health(): Promise<Envelope<Health>> {
    return this.get('v1/health', undefined, [], Health.codec)
  }

  // --- one request ---

  /** The answer to a GET, taken from the last one where the service says that nothing changed. */
  async get<T>(
    path: string,
    id: string | undefined,
    items: readonly QueryItem[],
    payload: Codec<T>,
  ): Promise<Envelope<T>> {
    // Matched against the bare path, without an id: `v1/competitions` gets the sports,
    // `v1/competition` doesn't.
    const gated = sportsGatedPaths.has(path) ? [item('sports', sportsParameter)] : []
    const url = this.makeURL(path, id, [...items, ...gated])
    // Looking it up also marks it as just used. The local reference stays valid even if other
    // calls push the entry out of the cache while this one waits.
    const held = this.etags.entry(url)
    const answer = await this.send(url, held?.etag)
    if (answer.status === 200) {
      // Decoding comes before storing: if it throws, the last good answer and its tag stay. The
      // other way round, a later 304 would confirm an answer that nobody could read.
      const envelope = this.decode(answer.text, payload)
      if (answer.etag) this.etags.store({ etag: answer.etag, envelope }, url)
      return envelope
    }
    if (answer.status !== 304) throw this.httpError(answer.status, answer.text)
    // The cast holds only while an address is always asked with the same codec. A new call that
    // shares a path and query with another must share its payload type too.
    if (held) return held.envelope as Envelope<T>

    // A 304 with nothing held to show: the question is put once more without a tag. A second 304
    // is thrown as an HTTP error, so this can't loop, and the second answer is not stored.
    this.etags.remove(url)
    const whole = await this.send(url)
    if (whole.status !== 200) throw this.httpError(whole.status, whole.text)
    return this.decode(whole.text, payload)
  }

  makeURL(path: string, id: string | undefined, items: readonly QueryItem[]): string {
    // Thrown inside the async `get`, so callers see a rejected promise and no request is sent. An
    // empty id is refused as well; only undefined means a path without one.
    if (id !== undefined && !fitsPath(id)) throw APIError.invalidResponse
    return joinPath(this.baseURL, id === undefined ? path : `${path}/${id}`) + queryString(items)
  }

  async send(url: string, etag?: string): Promise<ServiceAnswer> {
    const headers = {
      Accept: 'application/json',
      // The platform leaves out its own cache, but tells none on the way to do so.
      'Cache-Control': 'no-cache',
      ...(etag !== undefined && { 'If-None-Match': etag }),
    }
    try {
      // The body is read inside the callback, so the time limit of `exchange` covers it and not
      // just the headers.
      return await exchange(this.fetchFn, url, headers, async (answer) => {
        const { status } = answer
        if (typeof status !== 'number') throw APIError.invalidResponse
        const body = await bodyWithin(mostBytes, answer)
        // Only a body over the limit is undefined. An empty one, as with a 304, is an array of
        // length zero, which is truthy and passes.
        if (!body) throw APIError.invalidResponse
        const tag = answer.headers.get('ETag')
        return { status, text: utf8.decode(body), ...(tag !== null && { etag: tag }) }
      })
    } catch (failure) {
      throw requestFailure(failure)
    }
  }

  decode<T>(text: string, payload: Codec<T>): Envelope<T> {
    // JSON can't begin with "<", so a 200 that does is a web page, such as the sign-in page of a
    // public network. Checked first, as it would otherwise be reported as unreadable data.
    if (text.trimStart().startsWith('<')) throw APIError.webPage
    try {
      return JSONCoding.decode(text, Envelope.codec(payload))
    } catch (failure) {
      throw failure instanceof DecodingError ? APIError.decoding(failure.message) : failure
    }
  }

  /** What the service says about a refusal, where it says something. */
  httpError(status: number, text: string): APIError {
    try {
      const { error } = JSONCoding.decode(text, errorDocument)
      return APIError.http(status, error.code, error.message)
    } catch {
      // Reached for a body that is empty, HTML or of another shape: failing to read the
      // explanation must not hide the status.
      return APIError.http(status)
    }
  }
}

function item(name: string, value: string): QueryItem {
  return { name, value }
}

/** An item only where there is something to name. */
function given(name: string, value: string | readonly string[] | undefined): QueryItem[] {
  // The length covers both an empty text and an empty list. A list of "a" and "b" becomes the
  // single value "a,b".
  if (value === undefined || value.length === 0) return []
  return [item(name, typeof value === 'string' ? value : value.join(','))]
}

function requestFailure(failure: unknown): unknown {
  // Errors thrown while the answer was read, such as `invalidResponse`, arrive here too and must
  // keep their kind.
  if (APIError.is(failure) || failure instanceof CancellationError) return failure
  const { name, message } = failure instanceof Error ? failure : { name: '', message: String(failure) }
  // Has to be told apart from `AbortError`: a timeout is a failure to report, while a request
  // given up is a cancellation and no `APIError`.
  if (name === 'TimeoutError') return APIError.transport('The request timed out.')
  return name === 'AbortError' ? new CancellationError() : APIError.transport(message)
}
