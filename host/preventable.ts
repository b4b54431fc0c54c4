import type { EventEmitter } from 'node:events'

/** Emits an event that a listener may refuse; true when none did. */
export function preventable(emitter: EventEmitter, name: string, ...values: unknown[]): boolean {
  const event = preventableEvent()
  emitter.emit(name, event, ...values)
  return !event.defaultPrevented
}

export function preventableEvent<Details extends object>(details = {} as Details) {
  return {
    ...details,
    defaultPrevented: false,
    preventDefault() {
      this.defaultPrevented = true
    },
  }
}
