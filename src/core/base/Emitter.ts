export type Listener<T> = (value: T) => void

/** The listeners of a store, a state or a controller. */
export class Emitter<T = void> {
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
      } catch {
        // A listener answers for its own failures.
      }
    }
  }
}
