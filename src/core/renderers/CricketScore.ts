import type { Event } from '../model/Event'
import type { Side } from '../model/Incident'
import type { ParticipantRef } from '../model/Participant'
import type { Segment } from '../model/Segment'
import { RenderText } from '../text/RenderText'
import { joined } from './joined'

/** Reads a match from the text of each innings: "171/3" is open, "205" all out, "336/8d" declared. */
export const CricketScore = {
  /** What a side made, innings by innings; those it has not batted are left out. */
  innings: (match: Event, side: Side): string[] => inOrder(match).flatMap(({ text }) => text?.[side] || []),

  sideText: (match: Event, side: Side): string | undefined =>
    CricketScore.present(CricketScore.innings(match, side).join(' & ')),

  latest: (match: Event, side: Side): string | undefined => CricketScore.innings(match, side).at(-1),

  /** The service names no batting side: it follows from the innings in play. */
  battingSide(match: Event): Side | undefined {
    const text = inOrder(match).findLast(({ status }) => status === 'live')?.text
    if (!text?.home || !text.away) return text?.home ? 'home' : text?.away ? 'away' : undefined
    const isHomeOpen = isOpen(text.home)
    const isAwayOpen = isOpen(text.away)
    if (isHomeOpen !== isAwayOpen) return isHomeOpen ? 'home' : 'away'
    return isHomeOpen ? sideBehind(match) : undefined
  },

  /** "245/6 (42.3 ov)" */
  battingLine(match: Event): string | undefined {
    const side = CricketScore.battingSide(match)
    const text = side && CricketScore.latest(match, side)
    return text && match.status.clock ? `${text} (${match.status.clock})` : text
  },

  /** What a screen reader says for a text of an innings. */
  spoken(text: string): string {
    if (text === RenderText.dash) return 'yet to bat'
    return text
      .replaceAll(' & ', ' and ')
      .replace(/(\d)\/(\d+)d\b/g, '$1 for $2 declared')
      .replace(/(\d)\/(\d)/g, '$1 for $2')
      .replace(/(\d) ov\b/g, '$1 overs')
  },

  /** "Home 518/5d & 124/3 v Away 302" */
  line(match: Event, name: (side?: ParticipantRef) => string): string {
    const part = (side: Side) => joined(' ', name(match[side]), CricketScore.sideText(match, side))
    return `${part('home')} v ${part('away')}`
  },

  /** An empty text counts as none. */
  present: (text?: string): string | undefined => text || undefined,
}

function inOrder({ segments }: Event): Segment[] {
  return segments.toSorted((a, b) => a.index - b.index)
}

function isOpen(innings: string): boolean {
  return /^\d+\/\d+$/.test(innings)
}

/** While both innings are open, the side behind is chasing: with more runs it would have won. */
function sideBehind(match: Event): Side | undefined {
  const home = totalRuns(match, 'home')
  const away = totalRuns(match, 'away')
  if (home === undefined || away === undefined || home === away) return undefined
  return home < away ? 'home' : 'away'
}

function totalRuns({ segments, score }: Event, side: Side): number | undefined {
  const runs = segments.map((segment) => segment[side]).filter((value) => value !== undefined)
  return runs.length > 0 ? runs.reduce((sum, value) => sum + value, 0) : score[side]
}
