import { EntityID } from '../../model/EntityID'
import { APIError } from '../../networking/APIError'
import type { Envelope } from '../../networking/Envelope'
import type { FetchAPIClient } from '../../networking/FetchAPIClient'
import { isCancellation } from '../failures'
import { isForeign, type SourceSwitch } from '../SourceSwitch'
import type { SyncDeps } from '../SyncEngineOptions'
import type { SyncTask } from '../SyncTask'

export type Request<T> = (client: FetchAPIClient) => Promise<Envelope<T>>

/** The one way in which the sync engine asks the service. */
export class ServiceReader {
  requestsThisTick = 0

  constructor(
    private readonly deps: Pick<SyncDeps, 'client' | 'state' | 'follows'>,
    private readonly source: Pick<SourceSwitch, 'switchFootballGenerationIfNeeded'>,
  ) {}

  /**
   * What comes once the run was given up, answer or failure, reaches nobody. Whoever takes the whole envelope asks
   * `isForeign` before using what it says of football.
   */
  async fetch<T>(task: SyncTask, request: Request<T>): Promise<Envelope<T>> {
    const { client, state, follows } = this.deps
    this.requestsThisTick += 1
    task.throwIfCancelled()
    let envelope: Envelope<T>
    try {
      envelope = await request(client)
    } finally {
      task.throwIfCancelled()
    }
    state.applyArtwork(envelope.artwork)
    state.applyNotice(envelope.notice)
    await this.source.switchFootballGenerationIfNeeded(envelope)
    task.throwIfCancelled()
    if (!isForeign(envelope, follows)) state.applyGeneration(envelope.generation)
    return envelope
  }

  /** The data of the answer, or nothing after a failure, which the listener is told. */
  async read<T>(
    task: SyncTask,
    request: Request<T>,
    onFailure: (error: unknown) => void,
  ): Promise<T | undefined> {
    try {
      const envelope = await this.fetch(task, request)
      if (isForeign(envelope, this.deps.follows) && namesFootball(envelope.data)) {
        throw APIError.invalidResponse
      }
      return envelope.data
    } catch (error) {
      if (isCancellation(error)) throw error
      onFailure(error)
      return undefined
    }
  }
}

/** Whether an id of football stands anywhere in it. */
function namesFootball(value: unknown): boolean {
  if (typeof value === 'string') return EntityID.isFootball(value)
  return typeof value === 'object' && value !== null && Object.values(value).some(namesFootball)
}
