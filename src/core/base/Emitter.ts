import { Memo } from './Memo'

export type Listener<T> = (value: T) => void

/** The words of failures that were told of. */
const told = new Memo<string, void>(100)

/** The listeners of a store, a state or a controller. */
export class Emitter<T = void> {
  /** Hears of the listeners that fail. The main process and each page set it to their log. */
  static onFailure: (error: unknown) => void = () => {}

  private readonly listeners = new Set<Listener<T>>()

  get count(): number {
    return this.listeners.size
  }

  /** Adds a listener and gives back the function that removes it. */
  on(listener: Listener<T>): () => void {
    this.listeners.add(listener)
    return () => {
      this.listeners.delete(listener)
    }
  }

  /** Calls everyone who listens now. One listener's failure is no other's concern. */
  emit(value: T): void {
    for (const listener of [...this.listeners]) {
      try {
        listener(value)
      } catch (error) {
        // One that fails at every change says so once.
        told.value(String(error), () => Emitter.onFailure(error))
      }
    }
  }
}
