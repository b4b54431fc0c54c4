import { Emitter } from '../../core/base/Emitter'
import type { Schedule } from '../../core/desktop/timers'
import type { JSONFileStore } from '../../core/store/JSONFileStore'

/** Seconds. Whoever holds a file for a moment has let go by the first try. */
const pauses = { first: 1, later: 10 }

/**
 * Writes each file once, at the end of the run of work that changed it: the whole program stands still until the disk
 * has answered. What the disk refuses is tried again until it takes it.
 */
export class SaveQueue {
  private readonly waiting = new Map<object, () => void>()
  private readonly files: {
    file: Pick<JSONFileStore<unknown>, 'isUnsaved' | 'saveAgain'>
    isPersons: boolean
  }[] = []
  private readonly changes = new Emitter()
  private cancelRetry: (() => void) | undefined
  private isRefused = false

  constructor(private readonly schedule: Schedule) {}

  /** The file as its owner has it, who may save as often as it likes. `isPersons` if a person filled it. */
  file<T>(file: JSONFileStore<T>, { isPersons = false } = {}): Pick<JSONFileStore<T>, 'load' | 'saveLogged'> {
    this.files.push({ file, isPersons })
    return {
      load: (now) => file.load(now),
      saveLogged: (value) => {
        if (this.waiting.size === 0) queueMicrotask(() => this.save())
        this.waiting.set(file, () => file.saveLogged(value))
        return true
      },
    }
  }

  /** Whether the disk goes on refusing what the person has changed. */
  get isStuck(): boolean {
    return this.isRefused
  }

  /** The listener runs when it gets stuck, and when it no longer is. */
  onChange(listener: () => void): () => void {
    return this.changes.on(listener)
  }

  /** Writes now what waits for the end of the run: what a person is told must be on the disk before. */
  save(): void {
    if (this.waiting.size === 0) return
    const saves = [...this.waiting.values()]
    this.waiting.clear()
    for (const save of saves) save()
    // Whoever holds a file for a moment is no reason to alarm anybody.
    this.judge(this.isRefused)
    if (this.isAnyUnsaved) this.cancelRetry ??= this.schedule(pauses.first, () => this.saveAgain())
  }

  /** Writes that, and what the disk refused before. */
  saveAgain(): void {
    this.save()
    for (const { file } of this.files) file.saveAgain()
    this.judge(true)
    this.cancelRetry?.()
    this.cancelRetry = this.isAnyUnsaved ? this.schedule(pauses.later, () => this.saveAgain()) : undefined
  }

  private get isAnyUnsaved(): boolean {
    return this.files.some(({ file }) => file.isUnsaved)
  }

  private judge(mayBeStuck: boolean): void {
    const isRefused = mayBeStuck && this.files.some(({ file, isPersons }) => isPersons && file.isUnsaved)
    if (isRefused === this.isRefused) return
    this.isRefused = isRefused
    this.changes.emit()
  }
}
