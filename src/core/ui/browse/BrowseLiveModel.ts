import { withoutUndefined } from '../../base/values'
import type { Event } from '../../model/Event'
import type { FetchAPIClient } from '../../networking/FetchAPIClient'
import { SECOND } from '../../time/iso'
import { RemotePage } from '../remote/RemotePage'
import type { ServiceNews } from '../remote/RemoteValue'

/** Every match in play, as one read of the service told it. */
export interface BrowseLiveAnswer {
  events: readonly Event[]
  isStale: boolean
  /** When the read began; absent when it brought no answer. */
  fetchedAt?: number
  updatedAt?: number
  error?: string
}

/** Seconds. From this age on an answer shows nothing: its matches may be over. */
const maxAge = 150

/** Browse's own feed of matches in play. They never mix with the followed ones. */
export const BrowseLiveModel = {
  /** Seconds between an answer and the next read. */
  refreshInterval: 60,
  nothing: { events: [], isStale: false } as BrowseLiveAnswer,

  async load(
    client: Pick<FetchAPIClient, 'live'>,
    state: ServiceNews,
    now: number,
  ): Promise<BrowseLiveAnswer> {
    const { value, isStale, updatedAt, error } = await RemotePage.load(state, () => client.live([], []))
    const fetchedAt = value && now
    return withoutUndefined({ events: value ?? [], isStale, fetchedAt, updatedAt, error })
  },

  /** What a page holds once an answer has come. A failed read keeps the matches, which then don't show. */
  taking: (held: BrowseLiveAnswer, answer: BrowseLiveAnswer): BrowseLiveAnswer =>
    answer.error === undefined ? answer : { ...held, error: answer.error },

  /**
   * The matches that may be shown as live. `now` must be a fresh instant, or old matches pass for live ones.
   * It is the page that reads the clock: every minute, and every hour while it is covered, so it has to read
   * it at once when it is uncovered.
   */
  visibleLive({ events, fetchedAt, error }: BrowseLiveAnswer, now: number, isOffline: boolean) {
    const isCurrent = fetchedAt !== undefined && now - fetchedAt < maxAge * SECOND
    return isCurrent && error === undefined && !isOffline ? events : []
  },
}
