import { withoutUndefined } from '../../base/values'
import type { Event } from '../../model/Event'
import type { Envelope } from '../../networking/Envelope'
import { Cadence } from '../../sync/Cadence'
import { RemoteValue, type ServiceNews } from './RemoteValue'

/** One read of the service as plain data for a page: with a value, with an error, or with neither when given up. */
export interface RemotePage<T> {
  sources: readonly string[]
  isStale: boolean
  value?: T
  updatedAt?: number
  error?: string
}

export const RemotePage = {
  async load<T>(state: ServiceNews, fetch: () => Promise<Envelope<T>>): Promise<RemotePage<T>> {
    const remote = new RemoteValue<T>()
    await remote.load(state, fetch)
    const { sources, isStale, value, updatedAt, error } = remote
    return withoutUndefined({ sources, isStale, value, updatedAt, error })
  },
}

/** What a page holds of its read while later ones come and go. */
export interface RemoteState<T> extends RemotePage<T> {
  isLoading: boolean
}

export const RemoteState = {
  /** `seed` is what the application holds of the same page; it shows until the answer comes. */
  make: <T>(seed?: T): RemoteState<T> =>
    withoutUndefined({ sources: [], isStale: false, isLoading: true, value: seed }),

  /** The last value stays on screen while the next one comes. */
  loading: <T>(state: RemoteState<T>): RemoteState<T> => ({ ...state, isLoading: true }),

  answered<T>(state: RemoteState<T>, page: RemotePage<T>): RemoteState<T> {
    if (page.value !== undefined) return { ...page, isLoading: false }
    return withoutUndefined({ ...state, error: page.error, isLoading: false })
  },

  refused: <T>(state: RemoteState<T>, message: string): RemoteState<T> => ({
    ...state,
    error: message,
    isLoading: false,
  }),

  /** After a read that nobody asked for. Over what is on screen, its failure says nothing. */
  refreshed<T>(state: RemoteState<T>, page: RemotePage<T>): RemoteState<T> {
    const { value, error } = page
    if (value !== undefined) return { ...page, isLoading: state.isLoading }
    return state.value === undefined && error !== undefined ? { ...state, error } : state
  },

  /** Seconds until a page that stays open reads again: soon while it has nothing to show, or a failure. */
  refreshInterval<T>(
    { value, error }: RemoteState<T>,
    matchesOf: (value: T) => readonly Event[],
    now: number,
  ): number {
    const isSettled =
      value !== undefined && error === undefined && !Cadence.isLiveMode(matchesOf(value), false, now)
    return isSettled ? Cadence.idleInterval : Cadence.openPageInterval
  },
}
