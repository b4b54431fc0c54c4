import { sameValue } from '../base/values'
import type { Sleeper } from '../desktop/timers'
import { SECOND } from '../time/iso'
import type { DiscordConnection } from './DiscordConnection'
import { DiscordIPC } from './DiscordIPC'
import type { Presence } from './PresenceText'

interface Options {
  /** Empty when the build names none; then nothing ever connects. */
  applicationId: string
  makeConnection: () => DiscordConnection
  pid: number
  now: () => number
  sleeper: Sleeper
  newNonce: () => string
}

// In seconds.
/** Between two changes that Discord is told of. */
const sendInterval = 15
/** Between two tries while no Discord client answers. */
const retryInterval = 60

/** Keeps what Discord shows in step with the match in play, over one connection, while there is one to show. */
export class DiscordPresence {
  private wanted: Presence | undefined
  private connection: DiscordConnection | undefined
  /** The last one told on this connection. */
  private sent: { presence: Presence; at: number } | undefined
  /** Ends the search for a client. */
  private search: AbortController | undefined
  /** Ends the wait before the next change is told. */
  private pause: AbortController | undefined

  constructor(private readonly options: Options) {}

  /** The id that a build carries, unless it is a variable that the build never filled in. */
  static applicationId(carried: string | undefined): string {
    return carried?.includes('$(') ? '' : (carried?.trim() ?? '')
  }

  get isConfigured(): boolean {
    return this.options.applicationId !== ''
  }

  update(presence: Presence | undefined): void {
    if (!this.isConfigured) return
    this.wanted = presence
    if (!presence) this.clear()
    else if (this.connection) this.flush()
    else void this.connect()
  }

  stop(): void {
    this.wanted = undefined
    this.clear()
  }

  private async connect(): Promise<void> {
    if (this.search) return
    const search = new AbortController()
    this.search = search
    do {
      const connection = this.options.makeConnection()
      const isReady = await connection.connect(this.options.applicationId)
      if (search.signal.aborted) return connection.close()
      // It may have closed again in the very moment it was ready.
      if (isReady && connection.isOpen) return this.adopt(connection)
    } while (await this.sleepUnlessCancelled(retryInterval, 5, search))
  }

  private adopt(connection: DiscordConnection): void {
    this.search = undefined
    this.connection = connection
    connection.onClose = () => {
      this.forgetConnection()
      if (this.wanted) void this.connect()
    }
    this.flush()
  }

  /** Tells the change now, or when the last one is long enough ago. */
  private flush(): void {
    if (!this.connection || !this.wanted || sameValue(this.wanted, this.sent?.presence)) return
    const now = this.options.now()
    const age = this.sent ? (now - this.sent.at) / SECOND : sendInterval
    // A clock that was set back holds nothing up.
    if (age >= 0 && age < sendInterval) return void this.flushIn(sendInterval - age)
    this.sent = { presence: this.wanted, at: now }
    this.tell(this.wanted)
  }

  private async flushIn(seconds: number): Promise<void> {
    if (this.pause) return
    const pause = new AbortController()
    this.pause = pause
    if (!(await this.sleepUnlessCancelled(seconds, 1, pause))) return
    this.pause = undefined
    this.flush()
  }

  private clear(): void {
    this.search?.abort()
    this.search = undefined
    if (this.connection) this.tell(undefined)
    this.connection?.close()
    this.forgetConnection()
  }

  private forgetConnection(): void {
    this.connection = undefined
    this.sent = undefined
    this.pause?.abort()
    this.pause = undefined
  }

  private tell(presence: Presence | undefined): void {
    const { pid, newNonce } = this.options
    this.connection?.send(DiscordIPC.setActivity(presence, pid, newNonce()))
  }

  /** Whether the wait ran its course; it doesn't when it is given up or the program stops. */
  private async sleepUnlessCancelled(
    seconds: number,
    tolerance: number,
    token: AbortController,
  ): Promise<boolean> {
    try {
      await this.options.sleeper.sleep(seconds, tolerance, token.signal)
      return !token.signal.aborted
    } catch {
      return false
    }
  }
}
