import type { DiscordSocket } from '../desktop/DiscordSocket'
import type { Schedule } from '../desktop/timers'
import { type DiscordFrame, DiscordIPC } from './DiscordIPC'

/** One try at an endpoint, and the open connection that may come of it. */
interface Link {
  socket: DiscordSocket
  /** What has arrived of the next frame. */
  buffer: Uint8Array
  cancelTimeout: () => void
  /** Whoever waits for the endpoint's answer; nobody once it is ready. */
  answer: ((isReady: boolean) => void) | undefined
}

/** Seconds for an endpoint to accept and to say that it is ready. */
const attemptTimeout = 3
/** More bytes than this without a whole frame are not the Discord client's. */
const maxBuffered = 1_048_576

/** Finds the running Discord client and keeps one connection to it. It never connects again by itself. */
export class DiscordConnection {
  /** Told when the other side ends the open connection. */
  onClose: (() => void) | undefined
  private link: Link | undefined
  /** Changes with every `close`, which ends a `connect` that is under way. */
  private round = {}

  constructor(
    private readonly makeSocket: () => DiscordSocket,
    private readonly paths: readonly string[],
    private readonly schedule: Schedule,
  ) {}

  get isOpen(): boolean {
    return this.link !== undefined && this.link.answer === undefined
  }

  /** Tries one endpoint after another; false when none is ready. */
  async connect(applicationId: string): Promise<boolean> {
    this.close()
    const { round } = this
    for (const path of this.paths) {
      if (await this.tryEndpoint(path, applicationId)) return true
      if (round !== this.round) return false
    }
    return false
  }

  send(bytes: Uint8Array): void {
    if (this.isOpen) this.link?.socket.write(bytes)
  }

  close(): void {
    this.round = {}
    this.letGo()
  }

  private tryEndpoint(path: string, applicationId: string): Promise<boolean> {
    return new Promise((answer) => {
      const socket = this.makeSocket()
      const cancelTimeout = this.schedule(attemptTimeout, () => this.end(link))
      const link: Link = { socket, buffer: new Uint8Array(), cancelTimeout, answer }
      this.link = link
      socket.onData = (bytes) => this.receive(link, bytes)
      socket.onClose = () => this.end(link)
      socket.connect(path).then(
        (isAccepted) => {
          if (!isAccepted) this.end(link)
          else if (link === this.link) socket.write(DiscordIPC.handshake(applicationId))
        },
        () => this.end(link),
      )
    })
  }

  private receive(link: Link, bytes: Uint8Array): void {
    if (link !== this.link) return
    link.buffer = joined(link.buffer, bytes)
    let frame = DiscordIPC.parse(link.buffer)
    while (frame) {
      link.buffer = frame.rest
      this.handle(link, frame)
      if (link !== this.link) return
      frame = DiscordIPC.parse(link.buffer)
    }
    if (link.buffer.length > maxBuffered) this.end(link)
  }

  private handle(link: Link, { opcode, payload }: DiscordFrame): void {
    if (opcode === DiscordIPC.pingOpcode) {
      link.socket.write(DiscordIPC.frame(DiscordIPC.pongOpcode, payload))
    } else if (opcode === DiscordIPC.closeOpcode) {
      this.end(link)
    } else if (opcode === DiscordIPC.frameOpcode && link.answer && DiscordIPC.isReady(payload)) {
      link.cancelTimeout()
      link.answer(true)
      link.answer = undefined
    }
  }

  /** The endpoint failed, or the other side has closed. */
  private end(link: Link): void {
    if (link !== this.link) return
    const wasOpen = this.isOpen
    this.letGo()
    if (wasOpen) this.onClose?.()
  }

  private letGo(): void {
    const { link } = this
    this.link = undefined
    if (!link) return
    link.cancelTimeout()
    link.socket.onData = undefined
    link.socket.onClose = undefined
    link.socket.close()
    link.answer?.(false)
  }
}

function joined(first: Uint8Array, second: Uint8Array): Uint8Array {
  const bytes = new Uint8Array(first.length + second.length)
  bytes.set(first)
  bytes.set(second, first.length)
  return bytes
}
