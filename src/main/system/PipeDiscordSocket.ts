import { lstatSync } from 'node:fs'
import { connect, type Socket } from 'node:net'
import type { DiscordSocket } from '../../core/desktop/DiscordSocket'

/** After `close`, for a client that has stopped reading. */
const lingerMs = 1000

/** The pipe or socket of a Discord client that runs on this computer. */
export class PipeDiscordSocket implements DiscordSocket {
  onData: DiscordSocket['onData']
  onClose: DiscordSocket['onClose']
  private current: Socket | undefined

  connect(path: string): Promise<boolean> {
    this.close()
    if (!sharedTmpAllows(path, process.getuid?.())) return Promise.resolve(false)
    const socket = connect(path)
    this.current = socket
    return new Promise((resolve) => {
      let hasAnswered = false
      const answer = (isConnected: boolean) => {
        hasAnswered = true
        resolve(isConnected)
      }
      socket.on('connect', () => answer(true))
      socket.on('error', () => answer(false))
      socket.on('data', (bytes) => {
        if (socket === this.current) this.onData?.(bytes)
      })
      socket.on('close', () => {
        const wasCurrent = socket === this.current
        if (wasCurrent) this.current = undefined
        if (!hasAnswered) answer(false)
        else if (wasCurrent) this.onClose?.()
      })
    })
  }

  write(bytes: Uint8Array): void {
    if (this.current && !this.current.destroyed) this.current.write(bytes)
  }

  close(): void {
    const socket = this.current
    this.current = undefined
    if (!socket) return
    socket.end()
    setTimeout(() => socket.destroy(), lingerMs).unref()
  }
}

/** Anyone can put a file into the shared "/tmp", so there only a socket of the person's own is spoken to. */
export function sharedTmpAllows(path: string, user: number | undefined): boolean {
  if (!path.startsWith('/tmp/')) return true
  try {
    const facts = lstatSync(path)
    return user !== undefined && facts.isSocket() && facts.uid === user
  } catch {
    return false
  }
}
