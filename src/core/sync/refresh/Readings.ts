import { isPast } from '../../base/instants'
import { sameValue } from '../../base/values'
import type { Sport } from '../../model/Sport'
import { retryDelay } from './Refresh'
import type { RefreshRun } from './RefreshRun'
import type { Request } from './ServiceReader'

interface Reading {
  readonly run: RefreshRun
  /** Why it failed. */
  readonly failure?: unknown
  readonly artworkKinds: readonly string[]
}

/** Remembers of each thing that a refresh reads when it was read: a failure has nothing else read again. */
export class Readings {
  private known = new Map<string, Reading>()

  /** Seconds after which a thing is read again. */
  constructor(private readonly period: number) {}

  isDue(key: string, run: RefreshRun): boolean {
    const reading = this.known.get(key)
    if (!reading) return true
    const { failure, artworkKinds } = reading
    const { now, spell } = reading.run
    if (reading.run === run) return false
    if (!sameValue(artworkKinds, run.artworkKinds)) return true
    if (failure === undefined) return isPast(now, this.period, run.now)
    return spell.service === 'wellAgain' || isPast(now, retryDelay, run.now)
  }

  /** The listener is told of a failure, and says whether another try may help. */
  async read<T>(
    key: string,
    run: RefreshRun,
    request: Request<T>,
    onFailure: (error: unknown) => boolean,
    sport?: Sport,
  ): Promise<T | undefined> {
    let failure: unknown
    const noteFailure = (error: unknown) => {
      if (onFailure(error)) failure = error
    }
    const data = await run.read(request, noteFailure, sport)
    // The answer itself may have had everything forgotten: then this goes with it.
    this.known.set(key, { run, failure, artworkKinds: run.servedArtworkKinds })
    return data
  }

  /** Why something couldn't be read that another try may bring. */
  get failure(): unknown {
    return [...this.known.values()].findLast(({ failure }) => failure !== undefined)?.failure
  }

  forget(isGone: (key: string) => boolean = () => true): void {
    this.known = new Map([...this.known].filter(([key]) => !isGone(key)))
  }
}
