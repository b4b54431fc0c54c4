/*
 * Decides whether a notice from the service is shown, and whether as an update or as an
 * announcement.
 */
import { withoutUndefined } from '../../base/values'
import type { ServerNotice } from '../../networking/Envelope'
import { AppVersion } from './AppVersion'

export interface NoticePresentation {
  kind: 'update' | 'announcement'
  message: string
  url?: string
}

export const NoticeCopy = {
  update: 'Update…',
  learnMore: 'Learn More',
  dismiss: 'Dismiss',
}

export const NoticeRules = {
  /** How the service's notice shows in a build of that version, unless this very text was dismissed. */
  presentation(
    notice: ServerNotice | undefined,
    version: string,
    dismissed?: string,
  ): NoticePresentation | undefined {
    // Dismissal goes by the text alone: the same message with another minVersion or url stays
    // hidden, and a reworded one shows again.
    if (!notice || notice.message === dismissed) return undefined
    const { message, minVersion, url } = notice
    if (minVersion === undefined) return withoutUndefined({ kind: 'announcement', message, url })
    // Only a plain true shows the update. A version that cannot be compared, such as "dev", gives
    // undefined and so no notice.
    return AppVersion.isOlder(version, minVersion)
      ? withoutUndefined({ kind: 'update', message, url })
      : undefined
  },
}
