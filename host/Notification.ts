import { EventEmitter } from 'node:events'
import type { NotificationConstructorOptions } from 'electron'
import { forget, records } from './records'

/** A notification that nobody sees; tests fire its `click`, `action` and `close`. */
export class Notification extends EventEmitter {
  constructor(readonly options: NotificationConstructorOptions = {}) {
    super()
  }

  static isSupported(): boolean {
    return true
  }

  get title(): string {
    return this.options.title ?? ''
  }

  get body(): string {
    return this.options.body ?? ''
  }

  get actions() {
    return this.options.actions ?? []
  }

  show(): void {
    records.notifications.push(this as never)
    this.emit('show', {})
  }

  close(): void {
    forget(records.notifications, this as never)
    this.emit('close', {})
  }
}
