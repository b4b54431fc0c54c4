import { Notification } from 'electron'
import type { ComposedAlert } from '../../core/alerts/ComposedAlert'
import { NotificationContentFactory } from '../../core/alerts/NotificationContentFactory'
import type { DesktopNotifier } from '../../core/desktop/DesktopNotifier'
import type { NotificationPermission } from '../../core/desktop/NotificationPermission'
import type { NotificationState } from '../../core/desktop/NotificationState'
import { DAY, SECOND } from '../../core/time/iso'
import { buttonsOf, notificationOptions } from './notificationOptions'
import { parseToastArguments, type ToastActivation } from './ToastActivation'
import { ToastScheduler } from './ToastScheduler'

/** The file of an alert's crest once it is there, or nothing where there is none to wait for. It never fails. */
export type CrestFetch = (alert: ComposedAlert) => Promise<string | undefined> | undefined

interface Options {
  /** How late an alert may still be shown after the computer slept through its instant. */
  graceSeconds: number
  onActivate: (
    notificationId: string,
    actionId: string | undefined,
    userInfo: ToastActivation['userInfo'],
  ) => void
  /** Plays one of the program's own sounds, by its file name. */
  playSound?: (fileName: string) => void
  /** The program's icon, a file. */
  icon?: string
  crestFetch?: CrestFetch
  /** An alert is about to be shown. */
  beforeShow?: () => void
  /** An alert is on the screen, or as good as. */
  onShown?: (identifier: string) => void
  /** These alerts came due too late, and are never shown. */
  onMiss?: (alerts: readonly ComposedAlert[]) => void
  log?: (line: string) => void
  platform?: string
  notificationClass?: typeof Notification
  now?: () => number
}

/** How many notifications can be replaced or taken back. Older ones stay where the system keeps them. */
const shownLimit = 200
/** A Linux notification hands its clicks to its object, so the object must live for as long as anybody may click. */
const linuxHoldMs = DAY
/** Windows may tell of one click in two ways, one right after the other. */
const sameClickMs = SECOND

/** Shows the program's alerts as notifications of the desktop, now or at their time, and hands clicks on. */
export class ToastNotifier implements DesktopNotifier {
  private readonly scheduler: ToastScheduler<ComposedAlert>
  /** The notification last shown under each identifier, the oldest first. */
  private readonly shown = new Map<string, Notification>()
  private readonly held = new Map<Notification, NodeJS.Timeout>()
  /** The latest wait under each identifier. An earlier one has nothing to show any more. */
  private readonly waitingForCrest = new Map<string, symbol>()
  private activationRegistered = false
  private lastClick: { readonly text: string; readonly at: number } | undefined
  private readonly now: () => number
  private readonly platform: string
  private readonly notificationClass: typeof Notification
  private readonly log: (line: string) => void

  constructor(private readonly options: Options) {
    const { graceSeconds, platform = process.platform, notificationClass = Notification } = options
    this.now = options.now ?? Date.now
    this.platform = platform
    this.notificationClass = notificationClass
    this.log = options.log ?? (() => {})
    this.scheduler = new ToastScheduler({
      now: this.now,
      schedule: (seconds, run) => {
        const timer = setTimeout(run, seconds * SECOND).unref()
        return () => clearTimeout(timer)
      },
      graceMs: graceSeconds * SECOND,
      onFire: (_, alert) => this.show(alert),
      onMiss: (identifier, alert, late) => {
        this.log(`Dropped ${identifier}: its time passed ${Math.round(late / SECOND)} s ago`)
        options.onMiss?.([alert])
      },
    })
  }

  /** Windows hands every click to one handler, also the click that started the program. */
  start(): void {
    if (this.platform !== 'win32' || this.activationRegistered) return
    this.activationRegistered = true
    this.notificationClass.handleActivation(({ type, arguments: text }) => {
      if (this.isSameClick(text)) return
      const activation = parseToastArguments(text)
      if (activation) this.activate(activation)
      else this.log(`Ignored a toast activation Tallyfin did not write (${type})`)
    })
    // The runtime registers with Windows at the first such question. Until then Windows keeps the click to itself.
    this.notificationClass.isSupported()
  }

  // --- what the system says of them ---

  async requestAuthorization(): Promise<boolean> {
    return this.notificationClass.isSupported()
  }

  async authorizationStatus(): Promise<NotificationPermission> {
    return this.notificationClass.isSupported() ? 'allowed' : 'denied'
  }

  async notificationState(): Promise<NotificationState> {
    const permission = await this.authorizationStatus()
    return { permission, alertStyle: 'banner', timeSensitive: 'notSupported' }
  }

  // --- alerts ---

  deliver(alert: ComposedAlert): void {
    this.scheduler.remove([alert.identifier])
    // Once the run of work is over that tells of it, and has been saved.
    this.show(alert, this.options.crestFetch?.(alert) ?? Promise.resolve(undefined))
  }

  schedule(alert: ComposedAlert, fireDate: number): void {
    this.scheduler.schedule(alert.identifier, fireDate, alert)
  }

  removePending(identifiers: readonly string[]): void {
    this.scheduler.remove(identifiers)
    for (const identifier of identifiers) this.waitingForCrest.delete(identifier)
  }

  removeDelivered(identifiers: readonly string[]): void {
    for (const identifier of identifiers) {
      this.waitingForCrest.delete(identifier)
      this.takeBack(identifier)
    }
  }

  async pendingIdentifiers(): Promise<string[]> {
    return this.scheduler.pendingIdentifiers()
  }

  /** The computer woke. */
  wake(): void {
    this.scheduler.rearm()
  }

  /** The program quits. What is shown stays. */
  stop(): void {
    this.scheduler.clear()
    this.waitingForCrest.clear()
    for (const notification of [...this.held.keys()]) this.release(notification)
  }

  get heldCount(): number {
    return this.held.size
  }

  // --- one notification ---

  private show(alert: ComposedAlert, crest = this.options.crestFetch?.(alert)): void {
    const { identifier } = alert
    this.waitingForCrest.delete(identifier)
    if (!crest) {
      this.display(alert)
      return
    }
    const wait = Symbol(identifier)
    this.waitingForCrest.set(identifier, wait)
    const go = (crestPath?: string) => {
      if (this.waitingForCrest.get(identifier) !== wait) return
      this.waitingForCrest.delete(identifier)
      this.display(alert, crestPath)
    }
    crest.then(go, () => go())
  }

  private display(alert: ComposedAlert, crestPath?: string): void {
    const { identifier } = alert
    if (!this.notificationClass.isSupported()) {
      this.log(`Toasts are not supported here; ${identifier} was not shown`)
      return
    }
    try {
      this.put(alert, crestPath)
    } catch (error) {
      this.log(`Toast ${identifier} failed: ${error}`)
    }
  }

  private put(alert: ComposedAlert, crestPath: string | undefined): void {
    const { identifier } = alert
    const { icon, playSound, beforeShow, onShown } = this.options
    beforeShow?.()
    const content = NotificationContentFactory.make(alert)
    const { sound } = content
    this.takeBack(identifier)
    const notification = new this.notificationClass(
      notificationOptions(this.platform, { alert, content, crestPath, icon }),
    )
    notification.on('failed', (_, error) => this.log(`Toast ${identifier} failed: ${error}`))
    if (sound.kind === 'named') notification.once('show', () => playSound?.(sound.fileName))
    if (this.platform === 'linux') this.hold(notification, identifier)
    if (this.platform !== 'win32') {
      const { userInfo } = content
      const buttons = buttonsOf(content)
      notification.on('click', () => this.activate({ notificationId: identifier, userInfo }))
      notification.on('action', ({ actionIndex }) => {
        const actionId = buttons[actionIndex]?.identifier
        if (actionId) this.activate({ notificationId: identifier, actionId, userInfo })
      })
    }
    this.remember(notification, identifier)
    notification.show()
    onShown?.(identifier)
  }

  private isSameClick(text: string): boolean {
    const { lastClick, now } = this
    const at = now()
    if (text === lastClick?.text && Math.abs(at - lastClick.at) < sameClickMs) return true
    this.lastClick = { text, at }
    return false
  }

  private activate({ notificationId, actionId, userInfo }: ToastActivation): void {
    this.log(`A toast was activated: ${notificationId}, ${actionId ?? 'a click on the toast itself'}`)
    try {
      this.options.onActivate(notificationId, actionId, userInfo)
    } catch (error) {
      this.log(`Handling the toast ${notificationId} failed: ${error}`)
    }
  }

  private remember(notification: Notification, identifier: string): void {
    this.shown.set(identifier, notification)
    const [oldest] = this.shown.keys()
    if (this.shown.size > shownLimit) this.shown.delete(oldest!)
  }

  private takeBack(identifier: string): void {
    const notification = this.shown.get(identifier)
    if (!notification) return
    this.shown.delete(identifier)
    notification.close()
    this.release(notification)
  }

  private hold(notification: Notification, identifier: string): void {
    this.held.set(notification, setTimeout(() => this.release(notification), linuxHoldMs).unref())
    notification.on('close', () => {
      this.release(notification)
      if (this.shown.get(identifier) === notification) this.shown.delete(identifier)
    })
  }

  private release(notification: Notification): void {
    clearTimeout(this.held.get(notification))
    this.held.delete(notification)
  }
}
