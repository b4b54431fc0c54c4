import { withoutUndefined } from '../base/values'
import type { AlertKind } from '../model/AlertKind'
import type { Event } from '../model/Event'
import type { Incident, Side } from '../model/Incident'
import type { PlayerStatus } from '../model/PlayerStatus'
import { formatIso, MINUTE } from '../time/iso'

/** How far a football goal has been told: its score first, its scorer later. */
export type GoalStage = 'scoreFirst' | 'scorer' | 'disallowed'

/** One notification that the rules consider. Its id is what the delivered log remembers. */
export interface AlertCandidate {
  id: string
  kind: AlertKind
  /** Absent, like `event`, only on the away summary. */
  eventId?: string
  event?: Event
  incident?: Incident
  segmentIndex?: number
  detail?: string
  goalStage?: GoalStage
  goalSide?: Side
  summaryEvents: Event[]
  /** Further identifiers that count as told together with `id`. */
  coveredIds: string[]
  /** What the notification goes out under when that isn't `id`. */
  notificationIdentifier?: string
  silent?: boolean
  /** When false, the candidate is only remembered. */
  notifies?: boolean
  playerId?: string
  playerName?: string
  playerStatus?: PlayerStatus
  minutesToStart?: number
}

const starts: readonly AlertKind[] = ['kickoff', 'matchLive', 'start']
const results: ReadonlySet<AlertKind> = new Set(['fullTime', 'final', 'seriesResult'])

type Fields = Omit<AlertCandidate, 'summaryEvents' | 'coveredIds'> & Partial<AlertCandidate>
type NamedPlayer = { readonly id: string; readonly name: string }

export const AlertCandidate = {
  make(fields: Fields): AlertCandidate {
    return withoutUndefined({
      ...fields,
      summaryEvents: fields.summaryEvents ?? [],
      coveredIds: fields.coveredIds ?? [],
    })
  },

  /** Whether it tells how a match ended. */
  isResult: ({ kind }: AlertCandidate): boolean => results.has(kind),

  identifier: (eventId: string, kind: AlertKind, detail?: string): string =>
    `${eventId}:${kind}:${detail ?? '-'}`,

  /** One of them is that of the match's start, whatever its sport. */
  startIdentifiers: (eventId: string): string[] =>
    starts.map((kind) => AlertCandidate.identifier(eventId, kind)),

  soonIdentifier: (eventId: string): string => `soon:${eventId}`,

  awayIdentifier: (at: number): string => `away:${isoWholeSeconds(at)}`,

  forEvent(
    kind: AlertKind,
    event: Event,
    options: { incident?: Incident; segmentIndex?: number; detail?: string } = {},
  ): AlertCandidate {
    const { incident, segmentIndex, detail } = options
    const named = detail ?? incident?.id ?? segmentIndex?.toString()
    return AlertCandidate.make({
      id: AlertCandidate.identifier(event.id, kind, named),
      kind,
      eventId: event.id,
      event,
      incident,
      segmentIndex,
      detail,
    })
  },

  /** A side's score rose and nobody knows the scorer yet. */
  scoreFirst: (event: Event, side: Side): AlertCandidate =>
    stagedGoal(event, side, 'scoreFirst', `score-${side}${event.score[side] ?? 0}`),

  /** A side's score fell from that many goals. */
  goalDisallowed: (event: Event, side: Side, previousCount: number): AlertCandidate =>
    stagedGoal(event, side, 'disallowed', `off-${side}${previousCount}`),

  awaySummary: (at: number, events: Event[], covered: string[]): AlertCandidate =>
    AlertCandidate.make({
      id: AlertCandidate.awayIdentifier(at),
      kind: 'awaySummary',
      summaryEvents: events,
      coveredIds: covered,
    }),

  forPlayer: (kind: AlertKind, event: Event, incident: Incident, player: NamedPlayer): AlertCandidate => ({
    ...AlertCandidate.forEvent(kind, event, { incident }),
    playerId: player.id,
    playerName: player.name,
  }),

  playerLineup: (event: Event, player: NamedPlayer, status: PlayerStatus, now: number): AlertCandidate =>
    AlertCandidate.make({
      id: AlertCandidate.identifier(event.id, 'playerLineup', player.id),
      kind: 'playerLineup',
      eventId: event.id,
      event,
      playerId: player.id,
      playerName: player.name,
      playerStatus: status,
      minutesToStart: Math.max(0, Math.ceil((event.startTime - now) / MINUTE)),
    }),
}

function stagedGoal(event: Event, side: Side, goalStage: GoalStage, detail: string): AlertCandidate {
  return AlertCandidate.make({
    id: `${event.id}:goal:${detail}@${event.status.clock ?? '-'}`,
    kind: 'goal',
    eventId: event.id,
    event,
    goalStage,
    goalSide: side,
  })
}

/** "2026-10-13T19:50:00Z": the milliseconds are dropped, not rounded. */
export function isoWholeSeconds(instant: number): string {
  return formatIso(instant).replace(/\.\d{3}Z$/, 'Z')
}
