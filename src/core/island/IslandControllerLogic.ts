import { RecipeDurations } from '../animations/RecipeDurations'
import { compareTuples } from '../base/compareTuples'
import { adding, earliest } from '../base/instants'
import { lookUp } from '../base/lookUp'
import { IslandContent } from '../content/IslandContent'
import { IslandMetrics } from '../content/IslandMetrics'
import { EffectiveStart } from '../model/EffectiveStart'
import { Event, Phase } from '../model/Event'
import type { AppSettings } from '../settings/AppSettings'
import { LocalDay } from '../time/LocalDay'
import { calendarOf } from '../time/ZoneCalendar'
import type { IslandPlacement } from './IslandScreens'
import type { IslandScene, IslandState } from './IslandState'

export type QuickToggle = 'turnOn' | 'show' | 'hide' | 'nothing'

type Events = readonly Event[]

/** Seconds between two passes while a countdown can show: its minutes move with the clock, not with the data. */
const refreshInterval = 30
/** Seconds of "Hide for 1 hour". */
const hideHourSeconds = 3600
/** Seconds more that a pointer on a scene asks for, and the least between two such requests. */
const hoverHoldExtension = 1.5
const hoverHoldInterval = 0.5
/** When "today" ends for somebody who is still up. */
const dayEndHour = 4

/** What the score bar's controller decides, with every fact handed in. */
export const IslandControllerLogic = {
  hideHourSeconds,

  // --- which matches ---

  /** A pinned match leaves the bar at full time, as any other does. */
  notchCandidates: (candidates: Events): Event[] =>
    candidates.filter(({ status }) => status.phase === 'scheduled' || Phase.isInPlay(status.phase)),

  unhidden: (events: Events, hiddenEventIds: ReadonlySet<string>): Event[] =>
    events.filter(({ id }) => !hiddenEventIds.has(id)),

  /** What to show in turn: a match that has just finished passes with its final score before the next one. */
  featuredSteps(
    featured: Event | undefined,
    liveEvents: Events,
    lastAppliedEventId: string | undefined,
  ): (Event | undefined)[] {
    const isOver = ({ id, status }: Event) => id === lastAppliedEventId && status.phase === 'finished'
    const finished = featured?.id === lastAppliedEventId ? undefined : liveEvents.find(isOver)
    return finished ? [finished, featured] : [featured]
  },

  /** While matches rotate, the widest wing serves them all: the bar's edges stand still. */
  sharedWing: (contents: readonly IslandContent[]): number | undefined =>
    contents.length < 2
      ? undefined
      : Math.max(...contents.flatMap(({ leftWingWidth, rightWingWidth }) => [leftWingWidth, rightWingWidth])),

  sharing: (content: IslandContent, wing = 0): IslandContent => ({
    ...content,
    leftWingWidth: Math.max(content.leftWingWidth, wing),
    rightWingWidth: Math.max(content.rightWingWidth, wing),
  }),

  /** Of the fixtures to come, the first by the start that is expected for which there is a content. */
  firstWaiting(
    next: Events,
    content: (event: Event) => IslandContent | undefined,
  ): IslandContent | undefined {
    const order = (event: Event) => [EffectiveStart.of(event), event.id]
    for (const event of next.toSorted((a, b) => compareTuples(order(a), order(b)))) {
      const found = content(event)
      if (found) return found
    }
    return undefined
  },

  /** When a fixture next becomes due or stops being so; the service's answers may not change then. */
  nextKickoffBoundary: (next: Events, now: number): number | undefined =>
    earliest(...next.map((event) => kickoffBoundary(event, now))),

  /** The bar above a scene, which keeps the scene's match even after it has left the feed. */
  sceneContent(
    { entry, spoilerSafe }: IslandScene,
    match: Event | undefined,
    eventContent: (event: Event) => IslandContent,
  ): IslandContent {
    const { eventId, context, key } = entry
    const content = match
      ? eventContent(match)
      : IslandContent.makeFromContext({ context, eventId, sport: key.sport, title: key.title })
    return IslandContent.sceneBar(content, spoilerSafe)
  },

  /** A match as the app knows it: the live feed's copy is the newest. */
  knownMatch: (id: string, liveEvents: Events, knownEvents: Readonly<Record<string, Event>>) =>
    liveEvents.find((event) => event.id === id) ?? lookUp(knownEvents, id),

  // --- whether at all ---

  /** Turning the bar off ends a timed hide, so that turning it on again shows the bar. */
  activeHide: (until: number | undefined, islandEnabled: boolean, now: number): number | undefined =>
    until !== undefined && islandEnabled && now < until ? until : undefined,

  /** The next 04:00 on the computer's clock. */
  endOfToday(now: number, timeZone: string): number {
    const { year, month, day } = calendarOf(timeZone).parts(now)
    const today = LocalDay.atHour(year, month, day, dayEndHour, timeZone)
    return now < today ? today : LocalDay.atHour(year, month, day + 1, dayEndHour, timeZone)
  },

  /** Whether a hidden match would be on the bar now. */
  hiddenMatchWaits: (hiddenEventIds: ReadonlySet<string>, drawableIds: readonly string[]): boolean =>
    drawableIds.some((id) => hiddenEventIds.has(id)),

  /** What the shortcut and the tray's item do now. */
  quickToggle(islandEnabled: boolean, hidden: boolean, showing: boolean): QuickToggle {
    if (!islandEnabled) return 'turnOn'
    if (hidden) return 'show'
    return showing ? 'hide' : 'nothing'
  },

  /** The settings to write for "Only for animations", if it changes any. */
  onlyAnimations(settings: AppSettings, on: boolean): AppSettings | undefined {
    const { islandEnabled, islandScenesOnly, animationsEnabled } = settings
    if (!on) return islandScenesOnly ? { ...settings, islandScenesOnly: false } : undefined
    if (islandEnabled && islandScenesOnly && animationsEnabled) return undefined
    return { ...settings, islandEnabled: true, islandScenesOnly: true, animationsEnabled: true }
  },

  // --- the pointer on a scene ---

  /** Before the action ends there is nothing to hold. */
  hoverHoldActionEnd({ recipe, variant, startedAt }: IslandScene): number {
    const { notchAction, compact } = recipe.durations
    const { reducedMotionDissolve } = RecipeDurations
    return adding(startedAt, { full: notchAction, compact, reducedMotion: reducedMotionDissolve }[variant])
  },

  /** Until when to ask the scene to stay. A last request that is yet to come is from before the clock was set back. */
  hoverHoldRequest(now: number, lastRequest: number | undefined): number | undefined {
    const isRecent =
      lastRequest !== undefined && now >= lastRequest && now < adding(lastRequest, hoverHoldInterval)
    return isRecent ? undefined : adding(now, hoverHoldExtension)
  },

  /** A pointer that rests sends nothing, so the controller wakes to ask again. */
  hoverHoldRetry(
    presentation: IslandScene,
    hovering: boolean,
    lastRequest: number | undefined,
  ): number | undefined {
    if (!hovering) return undefined
    const actionEnd = IslandControllerLogic.hoverHoldActionEnd(presentation)
    return lastRequest === undefined ? actionEnd : Math.max(actionEnd, adding(lastRequest, hoverHoldInterval))
  },

  // --- when to look again ---

  needsPeriodicRefresh(
    placement: IslandPlacement | undefined,
    { islandEnabled, islandCountdown }: AppSettings,
    { kind }: IslandState,
  ): boolean {
    return placement !== undefined && (kind === 'countdown' || (islandEnabled && islandCountdown))
  },

  nextWake: (modelDeadline: number | undefined, lastRefresh: number, periodic: boolean): number | undefined =>
    earliest(modelDeadline, periodic ? adding(lastRefresh, refreshInterval) : undefined),
}

function kickoffBoundary(event: Event, now: number): number | undefined {
  if (event.status.phase !== 'scheduled' || !Event.hasConfirmedStartTime(event)) return undefined
  const start = EffectiveStart.of(event)
  if (start > now) return start <= adding(now, IslandMetrics.countdownWindow) ? start : undefined
  const end = adding(start, IslandMetrics.kickoffDueWindow)
  return end > now ? end : undefined
}
