import { powerSaveBlocker } from 'electron'

/** One hold that keeps the computer from sleeping for idleness. The system drops it when the process ends. */
export class Blocker {
  private id: number | undefined

  constructor(private readonly log: (line: string) => void) {}

  get isHeld(): boolean {
    return this.id !== undefined && powerSaveBlocker.isStarted(this.id)
  }

  start(reason: string): void {
    if (this.isHeld) return
    try {
      this.id = powerSaveBlocker.start('prevent-app-suspension')
      this.log(`Holding the PC awake: ${reason}`)
    } catch (error) {
      this.id = undefined
      this.log(`Holding the PC awake failed: ${error}`)
    }
  }

  stop(): void {
    const { id, isHeld } = this
    this.id = undefined
    if (isHeld) powerSaveBlocker.stop(id!)
  }
}
