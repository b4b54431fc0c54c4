/*
 * Translates a composed alert into the fields of a desktop notification. A plain notice, one of
 * the default category without a match, loses its buttons, thread and user info together; other
 * alerts keep all three.
 */
import { withoutUndefined } from '../base/values'
import { isoWholeSeconds } from '../happenings/AlertCandidate'
import { type AlertCategory, ComposedAlert } from './ComposedAlert'
import { NotificationIDs, type UserInfo } from './NotificationIDs'
import { type NotificationSound, SoundCatalog } from './SoundCatalog'

/** What the desktop shows of an alert. An empty text stands for none. */
export interface NotificationContent {
  title: string
  body: string
  sound: NotificationSound
  /** Empty for a notification without buttons. */
  categoryIdentifier: AlertCategory | ''
  threadIdentifier: string
  subtitle: string
  userInfo: UserInfo
  interruptionLevel: 'active' | 'timeSensitive' | 'passive'
}

export const NotificationContentFactory = {
  make(alert: ComposedAlert): NotificationContent {
    const { title, body, subtitle = '', category, silent, timeSensitive } = alert
    // A notice about no match has nothing to open or to mute.
    const isPlain = alert.eventId === undefined && category === NotificationIDs.defaultCategory
    // `silent` wins twice: over a chosen sound and over `timeSensitive`, so such an alert is
    // `passive` whatever else it asks for.
    return {
      title,
      body,
      sound: silent ? { kind: 'none' } : SoundCatalog.notificationSound(alert.sound),
      categoryIdentifier: isPlain ? '' : category,
      threadIdentifier: (isPlain ? undefined : ComposedAlert.threadIdentifier(alert)) ?? '',
      subtitle,
      userInfo: isPlain ? {} : userInfoOf(alert),
      interruptionLevel: silent ? 'passive' : timeSensitive ? 'timeSensitive' : 'active',
    }
  },
}

function userInfoOf({ eventId, watchURL, detailsURL, clipURL, weekTime, digest }: ComposedAlert): UserInfo {
  // `weekTime` is compared with undefined, not tested for truth, so the instant 0 is still
  // written. It travels as text, which `NotificationIDs.weekTime` parses back.
  return withoutUndefined({
    eventId,
    watchURL,
    detailsURL,
    clipURL,
    weekTime: weekTime === undefined ? undefined : isoWholeSeconds(weekTime),
    digest,
  })
}
