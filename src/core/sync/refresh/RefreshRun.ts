import { isPast } from '../../base/instants'
import { CancellationError } from '../../desktop/timers'
import type { BySport, Sport } from '../../model/Sport'
import { APIError } from '../../networking/APIError'
import { Cadence } from '../Cadence'
import { statusOf } from '../failures'
import type { Spell } from '../Outages'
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
  /** Whether the service would have answered more, had there been time. */
  isCutShort = false
  // Both count those in a row: of whatever was asked, and of each sport.
  private refusals = 0
  private readonly refusalsOf: BySport<number> = {}

  constructor(
    private readonly parts: SyncParts,
    readonly task: SyncTask,
    readonly spell: Spell = {},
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

  /** Whether anybody may ask about this sport, or about what belongs to none. */
  accepts(sport?: Sport): boolean {
    if (sport) return (this.refusalsOf[sport] ?? 0) < mostRefusals
    // One sport may refuse while the service is well.
    return this.refusals < mostRefusals || this.spell.service === 'well'
  }

  /** As `read` of `ServiceReader`. Once the turn is over, it fails as though the run had been given up. */
  async read<T>(
    request: Request<T>,
    onFailure: (error: unknown) => void,
    sport?: Sport,
  ): Promise<T | undefined> {
    const { service, now } = this.parts
    if (!this.accepts(sport)) throw new CancellationError()
    this.isCutShort ||= isPast(this.now, this.length, now())
    if (this.isCutShort) throw new CancellationError()
    let isRefused = false
    const data = await service.read(this.task, request, (error) => {
      isRefused = isRefusal(error)
      onFailure(error)
    })
    const counted = (refusals = 0) => (isRefused ? refusals + 1 : 0)
    this.refusals = counted(this.refusals)
    if (sport) this.refusalsOf[sport] = counted(this.refusalsOf[sport])
    return data
  }
}

/** Whether the service, or the way to it, would fail at the next request as well. */
function isRefusal(error: unknown): boolean {
  const status = statusOf(error)
  return status === 429 || status === 503 || (APIError.is(error) && error.kind === 'transport')
}
