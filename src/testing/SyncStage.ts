import type { AcceptedMoment } from '../core/animations/PresentationEntry'
import { FollowStore } from '../core/follows/FollowStore'
import { FollowsState } from '../core/follows/FollowsState'
import type { CodecApi } from '../core/json/codec'
import { FetchAPIClient } from '../core/networking/FetchAPIClient'
import { ReminderScheduler } from '../core/reminders/ReminderScheduler'
import { AppSettings } from '../core/settings/AppSettings'
import { SettingsStore } from '../core/settings/SettingsStore'
import { AppState } from '../core/snapshot/AppState'
import { SnapshotState } from '../core/snapshot/SnapshotState'
import { SnapshotStore } from '../core/snapshot/SnapshotStore'
import { JSONFileStore } from '../core/store/JSONFileStore'
import { SyncEngine } from '../core/sync/SyncEngine'
import type { SyncEngineOptions } from '../core/sync/SyncEngineOptions'
import { HandClock, settled } from './HandClock'
import { kickOff } from './match'
import { RecordingNotifier } from './RecordingNotifier'
import { ScriptedService } from './ScriptedService'
import { temporaryFolder } from './temporaryFolder'

/** Opens one of the program's files. */
export type OpenFile = <T>(
  codec: CodecApi<T>,
  fileName: string,
) => Pick<JSONFileStore<T>, 'load' | 'saveLogged'>

/** A sync engine with everything it needs, on one clock, beside a service that says what the test wants. */
export class SyncStage {
  readonly clock: HandClock
  readonly service = new ScriptedService()
  readonly notifier = new RecordingNotifier()
  readonly log: string[] = []
  /** What was handed to the scenes. */
  readonly presented: AcceptedMoment[] = []
  /** How many moments each summary after an absence counted. */
  readonly missed: number[] = []
  /** Each change of what the system is told about live matches. */
  readonly polling: boolean[] = []

  follows!: FollowStore
  settings!: SettingsStore
  snapshot!: SnapshotStore
  state!: AppState
  engine!: SyncEngine
  private readonly directory = temporaryFolder()

  constructor(
    follows: Partial<FollowsState> = {},
    /** What a test gives the engine itself, asked for at every start of the program. */
    private readonly options: (stage: SyncStage) => Partial<SyncEngineOptions> = () => ({}),
    start = kickOff,
    private readonly openFile: OpenFile = (codec, fileName) => {
      const log = (line: string) => this.log.push(line)
      return new JSONFileStore({ directory: this.directory, fileName, codec, log })
    },
  ) {
    this.clock = new HandClock(start)
    openFile(FollowsState, 'follows.json').saveLogged(FollowsState.make(follows))
    this.restart()
  }

  /** The program starts anew, with nothing but its files. */
  restart(): void {
    this.engine?.stop()
    const now = this.clock.now()
    this.follows = new FollowStore(this.openFile(FollowsState, 'follows.json'), now)
    this.settings = new SettingsStore(this.openFile(AppSettings, 'settings.json'), now)
    this.snapshot = new SnapshotStore(this.openFile(SnapshotState, 'snapshot.json'), now)
    this.state = new AppState()
    this.engine = new SyncEngine({
      client: new FetchAPIClient('http://service.test', this.service.fetch),
      follows: this.follows,
      settings: this.settings,
      snapshot: this.snapshot,
      state: this.state,
      notifier: this.notifier,
      reminders: new ReminderScheduler({ notifier: this.notifier }),
      now: this.clock.now,
      sleeper: this.clock.sleeper,
      activity: { setLivePolling: (isActive) => this.polling.push(isActive) },
      coordinator: {
        accept: (accepted) => this.presented.push(...accepted),
        acceptCatchUp: (count) => this.missed.push(count),
      },
      log: (line) => this.log.push(line),
      ...this.options(this),
    })
  }

  change(fields: Partial<AppSettings>): void {
    this.settings.settings = { ...this.settings.settings, ...fields }
  }

  /** A tick that many seconds after the last one. */
  async tickAfter(seconds = 0): Promise<void> {
    this.clock.advance(seconds)
    await this.engine.tick()
  }

  /** Lets everything that waits for an answer go on. */
  async settle(): Promise<void> {
    for (let round = 0; round < 50; round++) await settled()
  }

  /** The titles of the notifications since the last look. */
  takeTold(): string[] {
    return this.notifier.delivered.splice(0).map(({ title }) => title)
  }
}
