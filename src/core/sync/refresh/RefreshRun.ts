import { isPast } from '../../base/instants'
import { CancellationError } from '../../desktop/timers'
import { APIError } from '../../networking/APIError'
import { Cadence } from '../Cadence'
import { statusOf } from '../failures'
import type { SyncParts } from '../SyncParts'
import type { SyncTask } from '../SyncTask'
import type { Request } from './ServiceReader'

/** Refusals in a row after which nobody asks further. */
const mostRefusals = 2

/** The turn of the refreshes within a tick. What it has no time for is left to the next one. */
export class RefreshRun {
  readonly now: number
  readonly membershipVersion: number
  /** Answers carry paths only for the kinds of artwork that were served when they were read. */
  readonly artworkKinds: readonly string[]
  private refusals = 0
  private hasRunOut = false

  constructor(
    private readonly parts: SyncParts,
    readonly task: SyncTask,
    /** What failed before is worth another try: the service was down. */
    readonly wellSince = Number.NEGATIVE_INFINITY,
    /** In seconds. A request that was sent by then is waited for. */
    private readonly length: number = Cadence.readingTime,
  ) {
    this.now = parts.now()
    this.membershipVersion = parts.follows.membershipVersion
    this.artworkKinds = parts.state.artworkKinds
  }

  get servedArtworkKinds(): readonly string[] {
    return this.parts.state.artworkKinds
  }

  /** Whether the service would have answered more, had there been time. */
  get isCutShort(): boolean {
    return this.hasRunOut && this.refusals < mostRefusals
  }

  /** As `read` of `ServiceReader`. Once the turn is over, it fails as though the run had been given up. */
  async read<T>(request: Request<T>, onFailure: (error: unknown) => void): Promise<T | undefined> {
    const { service, now } = this.parts
    this.hasRunOut ||= isPast(this.now, this.length, now())
    if (this.hasRunOut || this.refusals >= mostRefusals) throw new CancellationError()
    let isRefused = false
    const data = await service.read(this.task, request, (error) => {
      isRefused = isRefusal(error)
      onFailure(error)
    })
    this.refusals = isRefused ? this.refusals + 1 : 0
    return data
  }
}

/** Whether the service, or the way to it, would fail at the next request as well. */
function isRefusal(error: unknown): boolean {
  const status = statusOf(error)
  return status === 429 || status === 503 || (APIError.is(error) && error.kind === 'transport')
}
