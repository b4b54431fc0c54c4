import { compareTuples } from '../base/compareTuples'
import { Event, Phase } from '../model/Event'
import type { RendererRegistry } from '../renderers/RendererRegistry'
import type { MenuBarMode } from '../settings/MenuBarMode'
import type { ClockStyle } from '../time/ClockStyle'
import { NextMatch } from './NextMatch'

interface TitleOptions {
  liveEvents: readonly Event[]
  pinnedEventIds: readonly string[]
  registry: RendererRegistry
  mode?: MenuBarMode
  /** How many matches the title may name. */
  maxMatches?: number
  /** Every match reads as its names only. */
  hidesScores?: boolean
  /** Whether a match's own shield hides its scores. */
  hides?: (match: Event) => boolean
  now: number
  timeZone: string
  clock?: ClockStyle
  /** What the countdown counts down to. */
  nextMatch?: Event
  followedTeamIds?: ReadonlySet<string>
}

/** Which matches come first, and in what words. The tray, the score bar and Discord all follow this order. */
export const MenuBarTitle = {
  text(options: TitleOptions): string {
    const { mode = 'liveScore', registry, now, timeZone, clock, nextMatch, followedTeamIds } = options
    if (mode === 'iconOnly') return ''
    const shown = MenuBarTitle.candidates(options.liveEvents, options.pinnedEventIds)
    if (mode === 'liveScore') return liveTextOf(shown, options)
    const inPlay = shown.filter(isInPlay)
    if (inPlay.length > 0 || !nextMatch) return liveTextOf(inPlay, options)
    const renderer = registry.renderer(nextMatch.sport)
    return NextMatch.countdownText(nextMatch, renderer, now, timeZone, clock, followedTeamIds)
  },

  /** The pinned matches in their order, whatever their phase, then those in play by start time, a resting one last. */
  candidates(liveEvents: readonly Event[], pinnedEventIds: readonly string[]): Event[] {
    const pins = new Set(pinnedEventIds)
    const pinned = [...pins].flatMap((id) => liveEvents.find((match) => match.id === id) ?? [])
    const others = liveEvents
      .filter((match) => isInPlay(match) && !pins.has(match.id))
      .sort((a, b) => compareTuples(order(a), order(b)))
    return [...pinned, ...others]
  },

  featured: (liveEvents: readonly Event[], pinnedEventIds: readonly string[]): Event | undefined =>
    MenuBarTitle.candidates(liveEvents, pinnedEventIds)[0],

  /** The match of the open stream window counts as pinned while the window is open. */
  pins: (pinnedEventIds: readonly string[], streamEventId?: string): string[] =>
    streamEventId === undefined || pinnedEventIds.includes(streamEventId)
      ? [...pinnedEventIds]
      : [...pinnedEventIds, streamEventId],

  hasLiveEvent: (liveEvents: readonly Event[]): boolean => liveEvents.some(isInPlay),
}

/** One match in full, or several in short. */
export function liveText(
  shown: readonly Event[],
  registry: RendererRegistry,
  maxMatches: number,
  hidesScores: boolean,
  hides: (match: Event) => boolean,
): string {
  const isShort = maxMatches > 1 && shown.length > 1
  return shown
    .slice(0, isShort ? maxMatches : 1)
    .map((match) => {
      const renderer = registry.renderer(match.sport)
      if (hidesScores || hides(match)) return renderer.menuBarNamesText(match)
      return isShort ? renderer.menuBarCompactText(match) : renderer.menuBarText(match)
    })
    .join(' · ')
}

function liveTextOf(shown: readonly Event[], options: TitleOptions): string {
  const { registry, maxMatches = 1, hidesScores = false, hides = () => false } = options
  return liveText(shown, registry, maxMatches, hidesScores, hides)
}

function order(match: Event) {
  return [Number(Event.restsOvernight(match)), match.startTime, match.id]
}

function isInPlay({ status }: Event): boolean {
  return Phase.isInPlay(status.phase)
}
