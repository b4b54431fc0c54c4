import { AlarmMenuModel } from '../alarm/AlarmMenuModel'
import { AlarmPanelModel } from '../alarm/AlarmPanelModel'
import { ComposedAlert } from '../alerts/ComposedAlert'
import { creditFor } from '../alerts/pandaScoreCredit'
import { adding } from '../base/instants'
import { withoutUndefined } from '../base/values'
import { EffectiveStart } from '../model/EffectiveStart'
import { type Event, Phase } from '../model/Event'
import { MatchLength } from '../renderers/MatchLength'
import type { RendererRegistry } from '../renderers/RendererRegistry'
import type { SportRenderer } from '../renderers/SportRenderer'
import type { MatchNightState } from '../settings/MatchNightState'
import { otherSports } from '../settings/otherSportsMuted'
import { RenderText } from '../text/RenderText'
import type { ClockStyle } from '../time/ClockStyle'

/** Why match night ends. "unknown" is a match that is no longer among the copies; "off" is the person's word. */
export type MatchNightEnd = 'fullTime' | 'postponed' | 'cancelled' | 'unknown' | 'off'

/** What one pass has to do. */
export interface MatchNightActions {
  armAlarm: boolean
  keepAwake: boolean
  openStreamNow: boolean
  runShortcutNow: boolean
  muteOtherSportsUntil?: number
  end?: MatchNightEnd
}

export const MatchNightActions = {
  ended: (end: MatchNightEnd): MatchNightActions => ({
    armAlarm: false,
    keepAwake: false,
    openStreamNow: false,
    runShortcutNow: false,
    end,
  }),
}

type Registry = Pick<RendererRegistry, 'renderer'>

// In seconds.
/** The window, in which the other sports are muted and the computer stays awake, opens this long before the start. */
const windowLead = 3600
/** And closes this long after full time is seen. */
const afterFullTime = 1800
/** While full time is unseen, it stays open at least this long from the start. */
const fallbackFloor = 14_400
/** In cricket, this long past the first day's play. */
const afterFirstDay = 3600

/** The rules and words of match night: one match, for which the evening is made ready. */
export const MatchNightPlan = {
  fallbackLength: (match: Event): number =>
    match.sport === 'cricket'
      ? Math.max(fallbackFloor, (MatchLength.firstDay(match) ?? 0) + afterFirstDay)
      : fallbackFloor,

  /** Follows a match that moves, to the instant at which it was seen to begin. */
  start: (match: Event): number =>
    (Phase.isInPlay(match.status.phase) ? match.beganAt : undefined) ?? EffectiveStart.of(match),

  actions(state: MatchNightState, match: Event | undefined, now: number): MatchNightActions {
    if (!match) return MatchNightActions.ended('unknown')
    const { phase } = match.status
    if (Phase.isCalledOff(phase)) return MatchNightActions.ended(phase)
    const start = MatchNightPlan.start(match)
    const until = windowEnd(state, match, start, now)
    if (now >= until) return MatchNightActions.ended('fullTime')

    const isOpen = now >= adding(start, -windowLead)
    const inPlay = Phase.isInPlay(phase)
    return withoutUndefined({
      armAlarm: phase === 'scheduled' && now < start,
      keepAwake: isOpen,
      openStreamNow: inPlay && state.openStream && state.streamOpenedAt === undefined,
      runShortcutNow: inPlay && state.shortcutRanAt === undefined && MatchNightPlan.seesKickOff(state, match),
      muteOtherSportsUntil: isOpen ? until : undefined,
    })
  },

  /** Whether it was on before the match was to begin. */
  seesKickOff: ({ startedAt }: MatchNightState, { startTime }: Event): boolean => startedAt <= startTime,

  /** The match, if it takes the default reminder rule only because match night is on for it. */
  coveredByDefault: (state: MatchNightState | undefined, match: Event): Set<string> =>
    new Set(
      state && state.eventId === match.id && MatchNightPlan.seesKickOff(state, match) ? [match.id] : [],
    ),

  mutedSports: otherSports,

  /** Whether the switch is offered. */
  offers: (match: Event): boolean => AlarmMenuModel.offersAlarm(match) || Phase.isInPlay(match.status.phase),

  /** From the opening of the window until the match begins. */
  showsTonightMark(state: MatchNightState | undefined, match: Event, now: number): boolean {
    if (state?.eventId !== match.id || match.status.phase !== 'scheduled') return false
    return MatchNightPlan.actions(state, match, now).keepAwake
  },

  /** "Match night: Arsenal v Chelsea, about 20:45" */
  headerLine(
    match: Event | undefined,
    registry: Registry,
    timeZone: string,
    clock: ClockStyle,
    now: number,
  ): string {
    if (!match) return 'Match night'
    const about = EffectiveStart.of(match) === match.startTime ? '' : 'about '
    const time = RenderText.clockTime(MatchNightPlan.start(match), now, timeZone, clock)
    return `Match night: ${title(match, registry)}, ${about}${time}`
  },

  /** Asked when match night is switched on for a second match. */
  moveQuestion(current: Event | undefined, next: Event, registry: Registry): string {
    const running = current ? title(current, registry) : 'another match'
    return `Match night is on for ${running}. Move it to ${title(next, registry)}?`
  },

  noticeIdentifier: (eventId: string): string => `matchnight:${eventId}`,

  /** Only an evening that falls through is worth a word. */
  notice(match: Event, end: MatchNightEnd, renderer: SportRenderer): ComposedAlert | undefined {
    if (end !== 'postponed' && end !== 'cancelled') return undefined
    return ComposedAlert.make({
      identifier: MatchNightPlan.noticeIdentifier(match.id),
      title: 'Match night cancelled',
      body: `${AlarmPanelModel.title(match, renderer)} is ${end} · ${match.competitionName}${creditFor([match])}`,
      eventId: match.id,
      timeSensitive: false,
      category: 'CHANGE',
      subtitle: renderer.typeName(match.title),
    })
  },
}

function windowEnd({ fullTimeSeenAt }: MatchNightState, match: Event, start: number, now: number): number {
  const fallback = adding(start, MatchNightPlan.fallbackLength(match))
  if (match.status.phase !== 'finished') return fallback
  if (fullTimeSeenAt !== undefined) return adding(fullTimeSeenAt, afterFullTime)
  return now >= fallback ? fallback : adding(now, afterFullTime)
}

function title(match: Event, registry: Registry): string {
  return AlarmPanelModel.title(match, registry.renderer(match.sport))
}
