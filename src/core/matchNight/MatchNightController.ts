import type { AlarmController } from '../alarm/AlarmController'
import { Emitter } from '../base/Emitter'
import { lookUp } from '../base/lookUp'
import { copyOf } from '../base/values'
import type { Notifier } from '../desktop/Notifier'
import type { Event } from '../model/Event'
import { WatchTarget } from '../model/WatchTarget'
import { MatchNightState } from '../settings/MatchNightState'
import { otherSportsMuted } from '../settings/otherSportsMuted'
import type { SettingsStore } from '../settings/SettingsStore'
import type { AppState } from '../snapshot/AppState'
import { keepCopy } from '../snapshot/keepCopy'
import { ShortcutKey } from '../snapshot/ShortcutKey'
import type { SnapshotStore } from '../snapshot/SnapshotStore'
import { MatchViewLogic } from '../stream/MatchViewLogic'
import type { StreamTarget } from '../stream/StreamTarget'
import { type MatchNightEnd, MatchNightPlan } from './MatchNightPlan'

interface Deps {
  readonly settings: Pick<SettingsStore, 'settings' | 'saveMatchNight'>
  readonly snapshot: Pick<SnapshotStore, 'state' | 'update'>
  readonly state: Pick<AppState, 'registry'>
  readonly notifier: Pick<Notifier, 'deliver'>
  readonly alarms: Pick<
    AlarmController,
    'arm' | 'syncNow' | 'silence' | 'removeMatchNightAlarm' | 'requestKeepAwake'
  >
  readonly streamWindow: { open(eventId: string, target: StreamTarget): void }
  readonly now: () => number
  readonly openURL: (url: string) => void
  readonly region: () => string | undefined
}

/** Match night was asked for a second match while it runs for another. */
export interface MatchNightMove {
  readonly currentEventId: string
  readonly event: Event
  readonly openStream: boolean
}

export type MatchNightStart = { kind: 'started' } | { kind: 'alreadyRunning'; eventId: string }

/** Applies match night's plan, pass by pass. What must survive a restart stands in the settings. */
export class MatchNightController {
  private asked?: MatchNightMove
  private readonly changes = new Emitter()

  constructor(private readonly deps: Deps) {}

  /** The listener runs when a second match is asked for, and when that is answered. */
  onChange(listener: () => void): () => void {
    return this.changes.on(listener)
  }

  get pendingMove(): MatchNightMove | undefined {
    return this.asked
  }

  // --- the person's switches ---

  /** While it runs for another match, only the question is kept, unless this one is to replace it. */
  start(match: Event, openStream: boolean, replacing = false): MatchNightStart {
    const { settings, snapshot, now } = this.deps
    const running = settings.settings.matchNight
    if (running?.eventId === match.id) return { kind: 'started' }
    if (running && !replacing) {
      this.ask({ currentEventId: running.eventId, event: match, openStream })
      return { kind: 'alreadyRunning', eventId: running.eventId }
    }
    this.stop()
    keepCopy(snapshot, match)
    const matchNight = MatchNightState.make({ eventId: match.id, openStream, startedAt: now() })
    settings.settings = { ...settings.settings, matchNight }
    this.syncNow()
    return { kind: 'started' }
  }

  /** The match that was asked for takes match night. */
  move(): void {
    const { asked } = this
    if (!asked) return
    this.ask(undefined)
    this.start(asked.event, asked.openStream, true)
  }

  /** The running match keeps it. */
  keep(): void {
    this.ask(undefined)
  }

  stop(): void {
    const { settings, snapshot, now } = this.deps
    const running = settings.settings.matchNight
    if (running) this.end(running, lookUp(snapshot.state.baseline, running.eventId), 'off', now())
  }

  setOpenStream(openStream: boolean): void {
    const { settings } = this.deps
    const { matchNight } = settings.settings
    if (matchNight) settings.settings = { ...settings.settings, matchNight: { ...matchNight, openStream } }
  }

  // --- one pass ---

  syncNow(): void {
    const { baseline, shortcutRuns } = this.deps.snapshot.state
    this.sync(Object.values(baseline), this.deps.now(), shortcutRuns)
  }

  /** Stamps are saved quietly, since a notice starts the tick over that this runs in. */
  sync(events: readonly Event[], now: number, shortcutRuns: ReadonlySet<string>): void {
    const { settings, alarms } = this.deps
    const running = settings.settings.matchNight
    if (!running) {
      alarms.requestKeepAwake(undefined)
      return
    }
    this.dropOutdatedQuestion(events, now)
    const match = events.find(({ id }) => id === running.eventId)
    const plan = MatchNightPlan.actions(running, match, now)
    if (!match || plan.end !== undefined) {
      this.end(running, match, plan.end ?? 'unknown', now)
      return
    }

    const night = { ...running }
    if (match.status.phase === 'finished') night.fullTimeSeenAt ??= now
    if (plan.openStreamNow && this.openStream(match, now)) night.streamOpenedAt = now
    // The tick runs the Shortcut itself.
    if (plan.runShortcutNow && shortcutRuns.has(ShortcutKey.of(match.id, 'kickOff')))
      night.shortcutRanAt = now
    const alarm = lookUp(settings.settings.armedAlarms, match.id)
    // One that was dismissed before this night never rings again, and wakes nobody.
    const isArmed = night.armedAlarm || (alarm && (alarm.dismissedAt ?? now) >= night.startedAt)
    const arms = plan.armAlarm && !isArmed
    if (arms) night.armedAlarm = true
    settings.saveMatchNight(night)

    if (arms) alarms.arm(match, 0)
    const { temporaryMutes } = settings.settings
    const muted = otherSportsMuted(temporaryMutes, match.id, plan.muteOtherSportsUntil, now)
    settings.settings = { ...settings.settings, temporaryMutes: muted }
    alarms.requestKeepAwake(plan.muteOtherSportsUntil)
  }

  /** Whether there was anywhere to open it. */
  private openStream(match: Event, now: number): boolean {
    const { settings, streamWindow, openURL, region } = this.deps
    const inWindow = settings.settings.alarmOpensStream === 'window'
    const action = inWindow ? MatchViewLogic.openStream(match, now) : undefined
    if (action?.kind === 'open') {
      streamWindow.open(match.id, action.target)
      return true
    }
    const watch = WatchTarget.make(match, region())
    if (watch) openURL(watch.url)
    return watch !== undefined
  }

  private end(night: MatchNightState, match: Event | undefined, reason: MatchNightEnd, now: number): void {
    const { settings, alarms, notifier, state } = this.deps
    const { eventId } = night
    const next = copyOf(settings.settings)
    delete next.matchNight
    next.temporaryMutes = otherSportsMuted(next.temporaryMutes, eventId, undefined, now)
    const alarm = night.armedAlarm ? lookUp(next.armedAlarms, eventId) : undefined
    const hasRung = alarm?.firedAt !== undefined
    if (hasRung) {
      // Neither its snooze nor a follow's alarm rings the match again. What the clock alone has ended may yet ring,
      // should the clock prove wrong.
      const { snoozedUntil, ...rung } = alarm
      const isByClock = reason === 'fullTime'
      next.armedAlarms[eventId] = isByClock ? { ...rung, firedAt: now } : { dismissedAt: now, ...rung }
    }
    settings.settings = next
    this.ask(undefined)

    if (night.armedAlarm) alarms.silence(eventId)
    if (hasRung) alarms.syncNow()
    // One that the person turned off meanwhile stays off.
    else if (alarm && alarm.dismissedAt === undefined) alarms.removeMatchNightAlarm(eventId)
    alarms.requestKeepAwake(undefined)
    const notice = match && MatchNightPlan.notice(match, reason, state.registry.renderer(match.sport))
    if (notice) notifier.deliver(notice)
  }

  /** The match that was asked for may be called off or over by now. */
  private dropOutdatedQuestion(events: readonly Event[], now: number): void {
    if (!this.asked) return
    const { event, openStream } = this.asked
    const match = events.find(({ id }) => id === event.id) ?? event
    const night = MatchNightState.make({ eventId: match.id, openStream, startedAt: now })
    const canHaveIt = MatchNightPlan.offers(match) && !MatchNightPlan.actions(night, match, now).end
    if (!canHaveIt) this.ask(undefined)
  }

  private ask(move: MatchNightMove | undefined): void {
    if (move === this.asked) return
    this.asked = move
    this.changes.emit()
  }
}
