import { AlertContext } from '../../alerts/AlertContext'
import type { AcceptedMoment } from '../../animations/PresentationEntry'
import type { FootballSighting } from '../../metrics/ReminderAccuracy'
import type { Event } from '../../model/Event'
import type { FiredReminder } from '../../reminders/FiredReminder'
import type { AppSettings } from '../../settings/AppSettings'
import { SnapshotState } from '../../snapshot/SnapshotState'
import type { LiveAnswer } from '../live/LiveRead'
import type { SyncParts } from '../SyncParts'

/** What one tick knows once the service has answered. Its steps run in one go and hand on their results here. */
export interface Tick {
  readonly now: number
  /** Absent when the live read failed: the planning goes on without it. */
  readonly answer?: LiveAnswer
  /** The matches of the answer before it. */
  readonly lastLiveIds: ReadonlySet<string>
  /** The effective ones. */
  readonly settings: AppSettings
  readonly context: AlertContext
  /** The snapshot as it will be; the steps change it in place. */
  readonly next: SnapshotState
  /** The stored copies of matches, with the answer's among them once it is taken in. */
  matches: readonly Event[]
  /** The stored copies that alerts and moments compare the answer with. */
  readonly previous: readonly Event[]
  /** The football matches first seen in play. */
  sightings: Readonly<Record<string, FootballSighting>>
  readonly detected: AcceptedMoment[]
  readonly scheduled: AcceptedMoment[]
  /** After an absence: the ids of the details that make a moment worth showing. */
  readonly newsworthyDetails: Set<string>
  fired: readonly FiredReminder[]
}

/** One thing that a tick does with what it knows. None of them waits. */
export type TickStep = (tick: Tick, parts: SyncParts) => void

export const Tick = {
  begin(
    { follows, settings: store, snapshot, state }: SyncParts,
    now: number,
    answer: LiveAnswer | undefined,
    lastLiveIds: ReadonlySet<string>,
  ): Tick {
    const settings = store.effective
    const next = SnapshotState.copy(snapshot.state)
    const resultsOnly = (state.catalog.football ?? []).filter(({ capabilities }) => !capabilities.live)
    const context = AlertContext.make({
      follows: follows.active,
      settings,
      now,
      lastTickAt: next.lastLiveTickAt,
      resultsOnlyCompetitionIds: new Set(resultsOnly.map(({ id }) => id)),
      playerStatus: next.playerStatus,
      goals: next.goals,
      allFollows: follows.state,
    })
    return {
      now,
      answer,
      lastLiveIds,
      settings,
      context,
      next,
      matches: Object.values(next.baseline),
      previous: SnapshotState.alertBaseline(next),
      sightings: {},
      detected: [],
      scheduled: [],
      newsworthyDetails: new Set(),
      fired: [],
    }
  },
}
