import type { NotificationConstructorOptions } from 'electron'
import type { ComposedAlert } from '../../core/alerts/ComposedAlert'
import { actionsOf, type NotificationAction } from '../../core/alerts/NotificationActions'
import type { NotificationContent } from '../../core/alerts/NotificationContentFactory'
import { buildToastXml } from './buildToastXml'
import { toastTag } from './toastTag'

interface Shown {
  alert: ComposedAlert
  content: NotificationContent
  /** The image of the side that the person follows. */
  crestPath?: string
  /** The program's own. */
  icon?: string
}

/** The buttons of a notification, in order. */
export function buttonsOf({ categoryIdentifier }: NotificationContent): NotificationAction[] {
  return categoryIdentifier === '' ? [] : actionsOf(categoryIdentifier)
}

/**
 * The runtime tells what was clicked only where the text of the click names its type. Any other reaches the notification
 * alone, without its text.
 */
const typeOfClick = 'type=action&amp;'

/** What the desktop is given of an alert: a document on Windows, the plain members elsewhere. */
export function notificationOptions(platform: string, shown: Shown): NotificationConstructorOptions {
  const { alert, content, crestPath, icon } = shown
  const { title, subtitle, body, sound, threadIdentifier, interruptionLevel } = content
  const { identifier, category } = alert
  const isUrgent = interruptionLevel === 'timeSensitive'
  if (platform === 'win32') {
    const toastXml = buildToastXml({ content, identifier, actions: buttonsOf(content), crestPath })
    return {
      id: toastTag(identifier),
      ...(threadIdentifier && { groupId: toastTag(threadIdentifier) }),
      toastXml: toastXml.replace(/ (launch|arguments)="/g, `$&${typeOfClick}`),
      ...(isUrgent && { urgency: 'critical' }),
    }
  }
  const plain: NotificationConstructorOptions = {
    title,
    silent: sound.kind !== 'default',
    actions: buttonsOf(content).map((action) => ({ type: 'button', text: action.title })),
  }
  if (platform !== 'linux') return { ...plain, body, ...(subtitle && { subtitle }), icon }
  return {
    ...plain,
    body: subtitle === '' ? body : `${subtitle}\n${body}`,
    icon: crestPath ?? icon,
    urgency: isUrgent || category === 'ALARM' ? 'critical' : 'normal',
  }
}
