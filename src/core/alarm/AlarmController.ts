import { AlertComposer } from '../alerts/AlertComposer'
import { compareTuples } from '../base/compareTuples'
import { adding, earliest, secondsBetween } from '../base/instants'
import { lookUp } from '../base/lookUp'
import { sameValue } from '../base/values'
import type { Notifier } from '../desktop/Notifier'
import type { AlarmActivityHolding, KeepAwake, PowerSource } from '../desktop/power'
import type { Schedule } from '../desktop/timers'
import type { FollowStore } from '../follows/FollowStore'
import type { FollowsState } from '../follows/FollowsState'
import type { AlarmHealth } from '../health/HealthInput'
import { FeatureUse } from '../metrics/FeatureUse'
import { EffectiveStart } from '../model/EffectiveStart'
import { type Event, Phase } from '../model/Event'
import { ReminderPolicy } from '../reminders/ReminderPolicy'
import { ReminderRuleResolver } from '../reminders/ReminderRuleResolver'
import type { AppSettings } from '../settings/AppSettings'
import { ArmedAlarm } from '../settings/ArmedAlarm'
import type { SettingsStore } from '../settings/SettingsStore'
import { settingsTimeZone } from '../settings/settingsTimeZone'
import { ScoresVisibility } from '../shield/ScoresVisibility'
import type { AppState } from '../snapshot/AppState'
import { keepCopy } from '../snapshot/keepCopy'
import type { SnapshotStore } from '../snapshot/SnapshotStore'
import { MatchViewLogic } from '../stream/MatchViewLogic'
import type { StreamWindowController } from '../stream/StreamWindowController'
import type { ClockStyle } from '../time/ClockStyle'
import { MINUTE } from '../time/iso'
import { AlarmBackups } from './AlarmBackups'
import { AlarmHolds } from './AlarmHolds'
import { AlarmPanelModel, type AlarmPanelPresenting } from './AlarmPanelModel'
import { AlarmPlanner } from './AlarmPlanner'
import { AlarmRinging } from './AlarmRinging'
import type { AlarmSounding } from './AlarmSound'

interface Deps {
  readonly settings: Pick<SettingsStore, 'settings' | 'saveArmedAlarms' | 'saveMatchNight'>
  readonly follows: Pick<FollowStore, 'active'>
  readonly state: Pick<AppState, 'registry'>
  readonly snapshot: Pick<SnapshotStore, 'state' | 'update'>
  readonly notifier: Notifier
  readonly panel: AlarmPanelPresenting
  readonly sound: AlarmSounding
  readonly keepAwake: KeepAwake
  readonly power: PowerSource
  readonly activity: AlarmActivityHolding
  readonly streamWindow: Pick<StreamWindowController, 'open' | 'playsStreams'>
  readonly now: () => number
  readonly openURL: (url: string) => void
  readonly region: () => string | undefined
  readonly clock: () => ClockStyle
  readonly systemTimeZone: () => string
  readonly schedule: Schedule
}

// In seconds.
const snoozeLength = 300
/** Mains power that returns is noticed within this time. */
const powerReadInterval = 60

/**
 * Rings the armed alarms. They are the person's explicit choice: no mute, pause, quiet hours or level reaches
 * them. A sync tick may be minutes apart and offline there is none, so the controller also wakes by itself.
 */
export class AlarmController {
  onHealthChange?: () => void
  recordFeature?: (use: FeatureUse) => void
  /** Given each match whose alarm starts to ring; `flashes` says whether the score bar may show it. */
  flashIsland?: (match: Event) => void
  onFlash?: (isRinging: boolean) => void

  /** The alarms in force, those made by follows included. */
  private armed: Readonly<Record<string, ArmedAlarm>> = {}
  private fireDates: Readonly<Record<string, number>> = {}
  private readonly ringing: AlarmRinging
  private matchNightUntil?: number
  private lastHealth?: AlarmHealth
  private readonly backups: AlarmBackups
  private readonly holds: AlarmHolds
  private cancelTimer = () => {}

  constructor(private readonly deps: Deps) {
    this.backups = new AlarmBackups(deps.notifier)
    this.holds = new AlarmHolds(deps)
    this.ringing = new AlarmRinging({
      panel: deps.panel,
      sound: deps.sound,
      modelOf: (matches) => this.panelOf(matches),
      answers: {
        onSnooze: () => this.snooze(),
        onDismiss: () => this.dismiss(),
        onWatch: () => this.watch(),
        onOpenInTallyfin: () => this.openInTallyfin(),
      },
      soundName: (match) => this.soundName(match),
      onRing: (match) => this.flashIsland?.(match),
      onChange: (isRinging) => this.onFlash?.(isRinging),
    })
  }

  /** Whether a ring may flash the score bar, which could draw a score that the person hides. */
  static flashes(match: Event, settings: AppSettings, follows: FollowsState): boolean {
    if (!Phase.isInPlay(match.status.phase)) return true
    return !ScoresVisibility.hidesScores(ScoresVisibility.for(match, settings, follows))
  }

  /** The matches of the stored alarms that are not done, by start. */
  get armedEventIds(): string[] {
    const order = ([id, { startTime, armedAt }]: [string, ArmedAlarm]) => [startTime ?? armedAt, id]
    return Object.entries(this.stored)
      .filter(([, alarm]) => !ArmedAlarm.isDone(alarm))
      .sort((a, b) => compareTuples(order(a), order(b)))
      .map(([id]) => id)
  }

  /** By match, when each alarm that may still ring does so. */
  get pendingFireDates(): Readonly<Record<string, number>> {
    return this.fireDates
  }

  get health(): AlarmHealth | undefined {
    return this.lastHealth
  }

  // --- one pass ---

  /** Inside a sync tick the stored copies are still those of the tick before. */
  syncNow(): void {
    this.sync(Object.values(this.deps.snapshot.state.baseline), this.deps.now())
  }

  handleDidWake(): void {
    this.syncNow()
  }

  sync(events: readonly Event[], now: number): void {
    const { settings: store } = this.deps
    const matches = Object.fromEntries(events.map((match) => [match.id, match]))
    const armedAlarms = AlarmPlanner.corrected(this.stored, matches, now)
    // What rang by a wrong clock, or for an old start, has yet to ring.
    for (const id of Object.keys(armedAlarms)) if (armedAlarms[id] !== this.stored[id]) this.silence(id)
    const settings = { ...store.settings, armedAlarms }
    const armed = this.alarmsInForce(settings, events, matches, now)
    const due = AlarmPlanner.due(armed, matches, now)
    for (const id of due) armed[id] = { firedAt: now, ...withoutSnooze(armed[id]!) }
    // Stamped anew where it was snoozed: only so is it found again when the clock was wrong.
    for (const id of AlarmPlanner.missed(armed, matches, now)) {
      armed[id] = { ...withoutSnooze(armed[id]!), firedAt: now }
    }
    this.armed = armed
    this.fireDates = AlarmPlanner.pendingFireDates(armed, matches)
    const storedIds = Object.keys(this.stored)
    store.saveArmedAlarms(Object.fromEntries(Object.entries(armed).filter(([, alarm]) => isStored(alarm))))

    this.ringing.refresh(matches)
    this.ringing.join(due.map((id) => matches[id]!))
    this.backups.syncBackups({
      armed,
      fireDates: this.fireDates,
      storedIds,
      now,
      alertOf: (id) => this.backupOf(matches[id]!),
    })
    const health = this.holds.applyHolds({
      armed,
      matches,
      fireDates: this.fireDates,
      isSwitchOn: settings.keepAwakeForAlarms,
      matchNightUntil: this.matchNightUntil,
      now,
    })
    this.armTimer(now, health?.window !== undefined)
    if (sameValue(health, this.lastHealth)) return
    this.lastHealth = health
    this.onHealthChange?.()
  }

  private alarmsInForce(
    settings: AppSettings,
    events: readonly Event[],
    matches: Readonly<Record<string, Event>>,
    now: number,
  ): Record<string, ArmedAlarm> {
    // A follow's alarm that rang keeps its stamps until the match goes, even once the follow is gone.
    const rung = Object.entries(settings.armedAlarms).filter(
      ([, { fromFollow, firedAt }]) => fromFollow && firedAt !== undefined,
    )
    const armed = {
      ...Object.fromEntries(rung),
      ...AlarmPlanner.armedEvents(settings, this.deps.follows.active, events, now, this.timeZone),
    }
    for (const id of AlarmPlanner.disarmed(armed, matches, now)) delete armed[id]
    return armed
  }

  private armTimer(now: number, readsPower: boolean): void {
    this.cancelTimer()
    // The computer has to be held awake before it falls asleep, and offline nobody else looks in time.
    const wakes = Object.values(this.fireDates).flatMap((date) => [
      adding(date, -AlarmPlanner.keepAwakeLead),
      date,
    ])
    if (readsPower) wakes.push(adding(now, powerReadInterval))
    const next = earliest(...wakes.filter((at) => at > now))
    if (next !== undefined) {
      this.cancelTimer = this.deps.schedule(secondsBetween(next, now), () => this.syncNow())
    }
  }

  private panelOf([main, ...others]: readonly Event[]): AlarmPanelModel {
    const { state, clock, region, now, streamWindow } = this.deps
    const rendererOf = (match: Event) => state.registry.renderer(match.sport)
    return AlarmPanelModel.make({
      match: main!,
      // All of them are snoozed together, so the one snoozed most decides.
      alarm: { snoozes: this.mostSnoozes(this.armed) },
      renderer: rendererOf(main!),
      timeZone: this.timeZone,
      clock: clock(),
      region: region(),
      now: now(),
      others: others.map((match) => AlarmPanelModel.title(match, rendererOf(match))),
      playsStreams: streamWindow.playsStreams,
    })
  }

  // --- the panel's answers ---

  /** Five more minutes for every alarm that rings, three times at most. */
  snooze(): void {
    if (this.mostSnoozes(this.stored) >= AlarmPanelModel.maxSnoozes) return
    const snoozedUntil = adding(this.deps.now(), snoozeLength)
    // Once it is played, the copy of a match that only has an alarm may be gone.
    for (const match of this.ringing.all) keepCopy(this.deps.snapshot, match)
    this.answer((alarm) => ({ ...alarm, snoozes: alarm.snoozes + 1, snoozedUntil }))
  }

  dismiss(): void {
    const dismissedAt = this.deps.now()
    const { ids } = this.ringing
    if (ids.length > 0) this.backups.removeBackups(ids)
    this.answer((alarm) => ({ ...withoutSnooze(alarm), dismissedAt }))
  }

  watch(): void {
    const { first, watchURL: url } = this.ringing
    this.dismiss()
    if (!first || url === undefined) return
    this.deps.openURL(url)
    this.noteStreamOpened(first.id)
  }

  openInTallyfin(): void {
    const { snapshot, streamWindow, now } = this.deps
    const ringing = this.ringing.first
    if (!ringing) return
    const match = lookUp(snapshot.state.baseline, ringing.id) ?? ringing
    this.dismiss()
    // Decided afresh: the panel may have stood for a while.
    const action = MatchViewLogic.openStream(match, now())
    if (action?.kind !== 'open') return
    streamWindow.open(match.id, action.target)
    this.noteStreamOpened(match.id)
  }

  /** Or match night would open it once more. */
  private noteStreamOpened(eventId: string): void {
    const { settings, now } = this.deps
    const { matchNight } = settings.settings
    if (matchNight?.eventId === eventId) settings.saveMatchNight({ ...matchNight, streamOpenedAt: now() })
  }

  private answer(edit: (alarm: ArmedAlarm) => ArmedAlarm): void {
    if (!this.ringing.first) return
    const { settings } = this.deps
    const answered = Object.entries(this.stored).map(
      ([id, alarm]) => [id, this.ringing.has(id) ? edit(alarm) : alarm] as const,
    )
    settings.saveArmedAlarms(Object.fromEntries(answered))
    this.ringing.stopRinging()
    this.syncNow()
  }

  private mostSnoozes(alarms: Readonly<Record<string, ArmedAlarm>>): number {
    return Math.max(0, ...this.ringing.ids.map((id) => lookUp(alarms, id)?.snoozes ?? 0))
  }

  // --- the person's alarms ---

  /** The lead is in minutes. One that has passed would ring at once: then it rings at the start. */
  arm(match: Event, lead: number): void {
    const { snapshot, now } = this.deps
    const isNew = !this.hasLiveAlarm(match)
    keepCopy(snapshot, match)
    const { id: eventId, startTime } = match
    const leadMinutes = EffectiveStart.of(match) - lead * MINUTE > now() ? lead : 0
    const alarm = ArmedAlarm.make({ eventId, leadMinutes, armedAt: now(), snoozes: 0, startTime })
    this.commit({ ...this.stored, [eventId]: alarm })
    this.syncNow()
    // The panel may still stand for the alarm before, and an answer there would end this one.
    if (Object.hasOwn(this.fireDates, eventId)) this.ringing.end(eventId)
    if (isNew) this.recordFeature?.(FeatureUse.alarmArmed)
  }

  /** Whether an alarm will still ring for the match. */
  hasLiveAlarm(match: Event): boolean {
    const { settings, follows, now } = this.deps
    const inForce = () =>
      AlarmPlanner.armedEvents(settings.settings, follows.active, [match], now(), this.timeZone)
    const alarm = lookUp(this.stored, match.id) ?? lookUp(inForce(), match.id)
    return alarm !== undefined && !ArmedAlarm.isDone(alarm)
  }

  /** The person's Off. It stays on record as dismissed, or a follow would arm the match again. */
  disarm(eventId: string): void {
    const now = this.deps.now()
    const fresh = ArmedAlarm.make({ eventId, leadMinutes: 0, armedAt: now, snoozes: 0 })
    const known = lookUp(this.stored, eventId) ?? lookUp(this.armed, eventId) ?? fresh
    const alarm = { ...withoutSnooze(known), dismissedAt: now, fromFollow: true }
    this.commit({ ...this.stored, [eventId]: alarm })
    this.silence(eventId)
    this.syncNow()
  }

  /** Ends the ringing of one match; others that ring go on. */
  silence(eventId: string): void {
    this.backups.removeBackups([eventId])
    this.ringing.end(eventId)
  }

  // --- match night ---

  /** Match night's alarm goes without a trace, so that a follow's may ring instead. */
  removeMatchNightAlarm(eventId: string): void {
    const { [eventId]: removed, ...others } = this.stored
    this.commit(others)
    this.silence(eventId)
    this.syncNow()
  }

  /** Keeps the computer awake until then, whatever the switch for alarms says, or no longer. */
  requestKeepAwake(until: number | undefined): void {
    if (until === this.matchNightUntil) return
    this.matchNightUntil = until
    this.syncNow()
  }

  // --- reading ---

  private get stored(): Readonly<Record<string, ArmedAlarm>> {
    return this.deps.settings.settings.armedAlarms
  }

  private get timeZone(): string {
    return settingsTimeZone(this.deps.settings.settings, this.deps.systemTimeZone)
  }

  private commit(armedAlarms: Record<string, ArmedAlarm>): void {
    const { settings } = this.deps
    settings.settings = { ...settings.settings, armedAlarms }
  }

  /** The match's own alert sound, whatever the alert levels. */
  private soundName(match: Event): string | undefined {
    const { follows, snapshot } = this.deps
    const { settings } = this.deps.settings
    const policy = ReminderPolicy.make(settings)
    const { playerStatus } = snapshot.state
    return ReminderRuleResolver.sound(match, follows.active, policy, settings, playerStatus, true)
  }

  private backupOf(match: Event) {
    const { state, clock } = this.deps
    const alarm = this.armed[match.id]!
    const sound = this.soundName(match)
    return AlertComposer.alarm(match, alarm, state.registry, this.timeZone, clock(), sound)
  }
}

function withoutSnooze({ snoozedUntil, ...alarm }: ArmedAlarm): ArmedAlarm {
  return alarm
}

/** What a follow makes is derived again at every pass, so the file holds only what happened to it. */
function isStored({ fromFollow, firedAt, dismissedAt }: ArmedAlarm): boolean {
  return !fromFollow || firedAt !== undefined || dismissedAt !== undefined
}
