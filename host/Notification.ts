/*
 * Keeps a notification as an entry in `records` instead of drawing it. `show` adds the object
 * itself and `close` takes it out; both call `recordsChanged` before they emit their event, so a
 * listener finds the records up to date.
 */
import { randomUUID } from 'node:crypto'
import type { ActivationArguments, NotificationConstructorOptions } from 'electron'
import { ApiEmitter } from './ApiEmitter'
import { forget, records, recordsChanged } from './records'
import { handleActivations, registerForClicks } from './toasts'

/** A notification that nobody sees: `records` tells of it and `person` clicks it. */
export class Notification extends ApiEmitter {
  readonly id: string
  readonly groupId: string
  title: string
  body: string
  silent: boolean
  urgency: NonNullable<NotificationConstructorOptions['urgency']>
  timeoutType: NonNullable<NotificationConstructorOptions['timeoutType']>
  actions: NonNullable<NotificationConstructorOptions['actions']>
  toastXml: string
  readonly icon: NotificationConstructorOptions['icon']

  constructor(options: NotificationConstructorOptions = {}) {
    super('Notification')
    registerForClicks()
    // An empty id is replaced as well, unlike the other options, where only a missing value gets
    // the default.
    this.id = options.id || randomUUID()
    this.groupId = options.groupId ?? ''
    this.title = options.title ?? ''
    this.body = options.body ?? ''
    this.silent = options.silent ?? false
    this.urgency = options.urgency ?? 'low'
    this.timeoutType = options.timeoutType ?? 'default'
    this.actions = options.actions ?? []
    this.toastXml = options.toastXml ?? ''
    this.icon = options.icon
  }

  static isSupported(): boolean {
    registerForClicks()
    return true
  }

  /** Only Windows tells of clicks here: on a notification that is a document, see `person`. */
  static handleActivation(callback: (details: ActivationArguments) => void): void {
    handleActivations(callback)
  }

  show(): void {
    // Showing it again must not list it twice: the second call emits `close` and then `show`. The
    // first time, `close` finds no entry and stays silent.
    this.close()
    records.notifications.push(this as never)
    recordsChanged()
    this.emit('show', {})
  }

  close(): void {
    if (!forget(records.notifications, this as never)) return
    recordsChanged()
    this.emit('close', {})
  }
}
