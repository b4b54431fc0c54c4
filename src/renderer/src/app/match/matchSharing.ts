import type { Event } from '../../../../core/model/Event'
import { ShareContext } from '../../../../core/ui/match/ShareContext'
import { ShareLinks } from '../../../../core/ui/match/ShareLinks'
import type { AppSnapshot } from '../../../../shared/AppSnapshot'
import { api } from '../bridge'
import { copyText } from '../system/copyText'
import { warn } from '../warn'

export function offersShare({ build }: Pick<AppSnapshot, 'build'>, match: Event): boolean {
  return ShareLinks.isShareable(build.serverBaseURL) && ShareContext.offersShare(match)
}

/** Puts the match's link on the clipboard, and tells whether it is there. */
export async function copyMatchLink(eventId: string): Promise<boolean> {
  try {
    const link = await api.match.shareLink(eventId)
    if (link === undefined) return false
    if (copyText(link)) return true
    warn('The link could not be copied.')
  } catch (error) {
    warn(error)
  }
  return false
}

/** Puts the match's share card on the clipboard, and tells whether it is there. */
export async function copyMatchImage(eventId: string): Promise<boolean> {
  try {
    return await api.match.copyCardImage(eventId)
  } catch (error) {
    warn(error)
    return false
  }
}
