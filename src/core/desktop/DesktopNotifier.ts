import type { NotificationPermission } from './NotificationPermission'
import type { NotificationState } from './NotificationState'
import type { Notifier } from './Notifier'

/** The notifications with what the system says of them. */
export interface DesktopNotifier extends Notifier {
  /** Asks the person where the system has a question for that. Whether they may be shown. */
  requestAuthorization(): Promise<boolean>
  authorizationStatus(): Promise<NotificationPermission>
  notificationState(): Promise<NotificationState>
}
