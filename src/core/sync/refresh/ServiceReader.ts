import type { Envelope } from '../../networking/Envelope'
import type { FetchAPIClient } from '../../networking/FetchAPIClient'
import { isCancellation } from '../failures'
import type { SourceSwitch } from '../SourceSwitch'
import type { SyncDeps } from '../SyncEngineOptions'
import type { SyncTask } from '../SyncTask'

type Request<T> = (client: FetchAPIClient) => Promise<Envelope<T>>

/** The one way in which the sync engine asks the service. */
export class ServiceReader {
  requestsThisTick = 0

  constructor(
    private readonly deps: Pick<SyncDeps, 'client' | 'state'>,
    private readonly source: Pick<SourceSwitch, 'switchIfNeeded'>,
  ) {}

  /** What comes once the run was given up, answer or failure, reaches nobody. */
  async fetch<T>(task: SyncTask, request: Request<T>): Promise<Envelope<T>> {
    const { client, state } = this.deps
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
    state.applyGeneration(envelope.generation)
    await this.source.switchIfNeeded()
    task.throwIfCancelled()
    return envelope
  }

  /** The data of the answer, or nothing after a failure, which the listener is told. */
  async read<T>(
    task: SyncTask,
    request: Request<T>,
    onFailure: (error: unknown) => void,
  ): Promise<T | undefined> {
    try {
      return (await this.fetch(task, request)).data
    } catch (error) {
      if (isCancellation(error)) throw error
      onFailure(error)
      return undefined
    }
  }
}
