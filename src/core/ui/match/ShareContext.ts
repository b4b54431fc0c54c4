import { CalendarPlan } from '../../calendar/CalendarPlan'
import type { MatchSource } from '../../content/matchParts'
import type { Event } from '../../model/Event'
import { ShareCard } from './ShareCard'
import { ShareLinks } from './ShareLinks'

/** What one share of a match carries. */
export interface ShareContext {
  url: string
  title: string
  card: ShareCard
  /** The service's address that the link was made from. */
  base: string
  /** Where the crests that the card names are read from. */
  homeCrestPath?: string
  awayCrestPath?: string
}

export const ShareContext = {
  /** A card without either side would tell nobody anything. */
  offersShare: ({ home, away }: Event): boolean => home !== undefined || away !== undefined,

  make(
    source: Omit<MatchSource, 'now'> & { timeZone: string; base: string; shareId: string },
  ): ShareContext | undefined {
    const { event, base, shareId } = source
    if (!ShareLinks.isShareable(base) || !ShareContext.offersShare(event)) return undefined
    const card = ShareCard.make(source)
    return {
      url: ShareLinks.matchURL(base, event.id, shareId),
      title: CalendarPlan.title(event),
      card,
      base,
      ...(card.homeCrestId && { homeCrestPath: event.home?.artwork?.badge }),
      ...(card.awayCrestId && { awayCrestPath: event.away?.artwork?.badge }),
    }
  },
}
