/*
 * Turns counts of waiting, missed and skipped scenes into short texts. Waiting scenes first become
 * a badge, from which the suffixes and the age are drawn; the catch-up and the overload go through
 * `shownSummary` to a single line, whose count the resting title shows. Nothing is stored here,
 * and a missing badge or summary means that there is nothing to tell.
 */
import { secondsBetween } from '../base/instants'
import { withoutUndefined } from '../base/values'
import { MomentKind } from '../moments/MomentKind'
import type { AnimationMode } from '../settings/AnimationMode'
import type { PresentationEntry } from './PresentationEntry'
import type { OverloadSummary } from './PresentationQueue'
import type { WaitingScenes } from './WaitingScenes'

/** What happened while nobody was there to see it. */
export interface CatchUpSummary {
  readonly count: number
  readonly since: number
}

/** The scenes that wait behind the one on the bar. */
export interface BacklogBadge {
  readonly count: number
  /** They take long enough for their age to be worth telling. */
  readonly delayed: boolean
  /** The latest may not be named. */
  readonly spoilerSafe: boolean
  readonly oldest?: number
  /** The latest. */
  readonly cue?: PresentationEntry
}

export interface BacklogSummary {
  readonly line: string
  readonly count: number
}

type Badge = BacklogBadge | undefined
type CatchUp = CatchUpSummary | undefined
type Overload = OverloadSummary | undefined

/** What the person is told of scenes that wait or never played. */
export const BacklogPlan = {
  badge(waiting: WaitingScenes, spoilerSafe: boolean): Badge {
    const { badgeCount: count, backlogOldest: oldest, backlogDelayed: delayed, latestCue: cue } = waiting
    // No badge at all for a count of zero, so the texts below need only ask whether there is one.
    return count > 0 ? withoutUndefined({ count, delayed, spoilerSafe, oldest, cue }) : undefined
  },

  // --- the badge ---

  countText(count: number): string | undefined {
    if (count <= 0) return undefined
    return count < 10 ? `+${count}` : '+9+'
  },

  // Relies on a badge's count being above zero, as `badge` ensures: for less, `countText` gives
  // undefined, which the template would print as a word.
  titleSuffix: (badge: Badge): string => (badge ? ` ${BacklogPlan.countText(badge.count)}` : ''),

  tooltipSuffix(badge: Badge): string {
    if (!badge) return ''
    const latest = latestTitle(badge)
    return ` · ${badge.count} waiting${latest === undefined ? '' : ` (latest: ${latest})`}`
  },

  accessibilitySuffix(badge: Badge): string {
    if (!badge) return ''
    const latest = latestTitle(badge)
    return `, ${badge.count} waiting${latest === undefined ? '' : `, latest ${latest}`}`
  },

  ageText(badge: Badge, now: number): string | undefined {
    if (!badge?.delayed || badge.oldest === undefined) return undefined
    // Held at zero in case `now` lies before the oldest scene. Minutes are the largest unit, so
    // 7200 seconds read "120m".
    const seconds = Math.max(0, Math.trunc(secondsBetween(now, badge.oldest)))
    return seconds < 60 ? `${seconds}s` : `${Math.trunc(seconds / 60)}m`
  },

  // --- the summary ---

  shownSummary(catchUp: CatchUp, overload: Overload): 'catchUp' | 'overload' | undefined {
    // The catch-up wins: with 3 missed and 4 skipped, the 4 go unmentioned.
    if (catchUp && catchUp.count > 0) return 'catchUp'
    return overload && overload.count > 0 ? 'overload' : undefined
  },

  /** Nothing where scenes don't play: nobody misses them there. */
  summary(
    catchUp: CatchUp,
    overload: Overload,
    scenesPlay: boolean,
    mode: AnimationMode,
  ): BacklogSummary | undefined {
    if (!scenesPlay || mode !== 'allEvents') return undefined
    const shown = BacklogPlan.shownSummary(catchUp, overload)
    if (!shown) return undefined
    // The assertions hold because `shownSummary` names only a summary that it found present with a
    // count above zero.
    return shown === 'catchUp' ? away(catchUp!) : skipped(overload!)
  },

  restingTitle(text: string, liveDot: string, summary: BacklogSummary | undefined): string {
    const resting = text === '' ? '' : ` ${liveDot}${text}`
    if (!summary) return resting
    // The dot parts the summary from a text before it, so it goes when there is none: " ●NOR 1–0 ·
    // 3 new", but " 3 new".
    return `${resting}${resting === '' ? '' : ' ·'} ${summary.count} new`
  },
}

function latestTitle({ spoilerSafe, cue }: BacklogBadge): string | undefined {
  return spoilerSafe || !cue ? undefined : MomentKind.title(cue.key.kind)
}

function away({ count }: CatchUpSummary): BacklogSummary {
  return { line: `While you were away: ${events(count)}`, count }
}

function skipped({ count, eventIds }: OverloadSummary): BacklogSummary {
  const verb = count === 1 ? 'skipped its scene' : 'skipped their scenes'
  // `count` is of events and `eventIds` of matches, so 4 events may come from 2 matches.
  const matches = eventIds.length === 1 ? '1 match' : `${eventIds.length} matches`
  return { line: `${events(count)} ${verb} (${matches})`, count }
}

function events(count: number): string {
  return count === 1 ? '1 event' : `${count} events`
}
