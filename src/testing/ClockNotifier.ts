import type { ComposedAlert } from '../core/alerts/ComposedAlert'
import type { DesktopNotifier } from '../core/desktop/DesktopNotifier'
import type { NotificationPermission } from '../core/desktop/NotificationPermission'
import type { NotificationState } from '../core/desktop/NotificationState'
import { SECOND } from '../core/time/iso'
import type { HandClock } from './HandClock'
import { RecordingNotifier } from './RecordingNotifier'

/** Seconds. The desktop drops an alert that a sleeping computer is later for than this. */
const grace = 300

interface Listeners {
  onShow: (alert: ComposedAlert) => void
  onMiss: (identifier: string) => void
}

/** Shows scheduled alerts as the clock reaches them. */
export class ClockNotifier extends RecordingNotifier implements DesktopNotifier {
  permission: NotificationPermission = 'allowed'
  /** How often the person was asked. */
  timesAsked = 0
  /** By identifier, what takes back its timer. */
  private readonly timers = new Map<string, () => void>()

  constructor(
    private readonly clock: HandClock,
    public listeners?: Listeners,
  ) {
    super()
  }

  override deliver(alert: ComposedAlert): void {
    super.deliver(alert)
    this.listeners?.onShow(alert)
  }

  override schedule(alert: ComposedAlert, fireDate: number): void {
    super.schedule(alert, fireDate)
    // A plan that is made anew each minute would leave thousands.
    this.timers.get(alert.identifier)?.()
    const takeBack = this.clock.schedule((fireDate - this.clock.now()) / SECOND, () => {
      if (this.pending.get(alert.identifier)?.alert !== alert) return
      this.pending.delete(alert.identifier)
      if (this.clock.now() - fireDate <= grace * SECOND) this.deliver(alert)
      else this.listeners?.onMiss(alert.identifier)
    })
    this.timers.set(alert.identifier, takeBack)
  }

  async requestAuthorization(): Promise<boolean> {
    this.timesAsked += 1
    return this.permission === 'allowed'
  }

  async authorizationStatus(): Promise<NotificationPermission> {
    return this.permission
  }

  async notificationState(): Promise<NotificationState> {
    return { permission: this.permission, alertStyle: 'banner', timeSensitive: 'notSupported' }
  }
}
