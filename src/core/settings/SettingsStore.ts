import { Emitter } from '../base/Emitter'
import { lookUp } from '../base/lookUp'
import { copyOf, sameValue } from '../base/values'
import { FollowKey } from '../follows/FollowKey'
import type { AlertLevel } from '../model/AlertLevel'
import type { Event } from '../model/Event'
import type { ReminderRule } from '../model/ReminderRule'
import type { Sport } from '../model/Sport'
import type { RenumberedClubs } from '../nicknames/curatedClubs'
import { MatchLength } from '../renderers/MatchLength'
import type { JSONFileStore } from '../store/JSONFileStore'
import { SECOND } from '../time/iso'
import { AppSettings } from './AppSettings'
import type { ArmedAlarm } from './ArmedAlarm'
import { EffectiveSettings } from './EffectiveSettings'
import type { FocusOverride } from './FocusOverride'
import type { MatchNightState } from './MatchNightState'
import { ShieldState } from './ShieldState'
import { type Clash, watchThis } from './watchThis'

/** Seconds that muting one match lasts. */
export const muteDuration = 28_800

/** Seconds after its last known start that a match's own rule is kept once the match is no longer known. */
export const matchOverrideRetention = 2_592_000

/**
 * The person's settings: the one place that changes them, and the only writer of their file. Their own
 * changes are told to the listeners; what a sync tick keeps in order is saved quietly, since a notice would
 * start the tick over.
 */
export class SettingsStore {
  private stored: AppSettings
  private readonly changes = new Emitter()

  constructor(
    private readonly file: Pick<JSONFileStore<AppSettings>, 'load' | 'saveLogged'>,
    now: number,
    region?: string,
  ) {
    this.stored = file.load(now) ?? AppSettings.make(region)
  }

  /** The listener runs after every change that isn't quiet. */
  onChange(listener: () => void): () => void {
    return this.changes.on(listener)
  }

  /** The stored value itself: copy it, edit the copy and assign that. */
  get settings(): AppSettings {
    return this.stored
  }

  set settings(next: AppSettings) {
    if (this.keep(copyOf(next))) this.changes.emit()
  }

  /** A fresh copy with the focus override applied. */
  get effective(): AppSettings {
    return EffectiveSettings.apply(this.stored)
  }

  /** Takes over the value it is given. */
  saveQuietly(next: AppSettings): void {
    this.keep(next)
  }

  // --- the person's changes ---

  setFocusOverride(override: FocusOverride | undefined): void {
    this.change((settings) => put(settings, 'focusOverride', override))
  }

  setDefaultAlertLevel(level: AlertLevel): void {
    this.settings = { ...this.stored, defaultAlertLevel: level }
  }

  /** Without a level, the sport takes the app's. */
  setSportAlertLevel(level: AlertLevel | undefined, sport: Sport): void {
    this.change((settings) => put(settings.sportAlertLevels, sport, level))
  }

  setFavouriteSports(sports: readonly Sport[]): void {
    this.settings = { ...this.stored, favouriteSports: [...new Set(sports)] }
  }

  /** Counted from the expected end of a match to come, which may be muted on the day before. */
  mute(eventId: string, now: number, match?: Event): void {
    const running = Object.entries(this.stored.mutedUntil).filter(([, until]) => until > now)
    const until = Math.max(now, match ? MatchLength.end(match) : now) + muteDuration * SECOND
    this.settings = { ...this.stored, mutedUntil: { ...Object.fromEntries(running), [eventId]: until } }
  }

  unmute(eventId: string): void {
    this.change(({ mutedUntil }) => put(mutedUntil, eventId, undefined))
  }

  /**
   * Gives a match its own reminder rule, or takes it away. The other rules follow their matches to new starts
   * meanwhile, and those of matches long gone are dropped.
   */
  setMatchReminder(
    rule: ReminderRule | undefined,
    eventId: string,
    startTime: number,
    now: number,
    knownStarts: Readonly<Record<string, number>>,
  ): void {
    const oldest = now - matchOverrideRetention * SECOND
    const kept = Object.entries(this.stored.matchReminderRules).flatMap(([id, override]) => {
      const known = lookUp(knownStarts, id)
      if (known !== undefined) return [[id, { ...override, startTime: known }] as const]
      return override.startTime >= oldest ? [[id, override] as const] : []
    })
    const matchReminderRules = Object.fromEntries(kept)
    put(matchReminderRules, eventId, rule && { rule, startTime })
    this.settings = { ...this.stored, matchReminderRules }
  }

  /** Hides the results of a match ("Watch later") or of a follow, or shows them again. */
  setShield(on: boolean, target: string | FollowKey): void {
    this.change(({ shield }) => {
      if (typeof target !== 'string') {
        const others = shield.follows.filter((key) => !FollowKey.equals(key, target))
        shield.follows = on ? [...others, target] : others
      } else if (on) {
        shield.events.add(target)
        delete shield.watched[target]
      } else {
        shield.events.delete(target)
        shield.catchUp.delete(target)
      }
    })
  }

  markWatched(eventId: string, now: number): void {
    this.change(({ shield }) => put(shield.watched, eventId, now))
  }

  clearWatchHistory(): void {
    this.change(({ shield }) => ShieldState.clearWatched(shield))
  }

  /** Of a clash, one match is watched live and the others go to catch up. */
  watchThis(groupKey: string, pick: string, group: Clash): void {
    this.change((settings) => watchThis(groupKey, pick, group, settings))
  }

  // --- quiet changes, made inside a sync tick ---

  dropFootballMatches(renumbered?: RenumberedClubs): void {
    this.changeQuietly((settings) => AppSettings.dropFootballMatches(settings, renumbered))
  }

  saveArmedAlarms(alarms: Readonly<Record<string, ArmedAlarm>>): void {
    this.saveQuietly({ ...this.stored, armedAlarms: copyOf(alarms) })
  }

  saveMatchNight(night: MatchNightState | undefined): void {
    this.changeQuietly((settings) => put(settings, 'matchNight', copyOf(night)))
  }

  pruneWatched(now: number): void {
    this.changeQuietly(({ shield }) => ShieldState.pruneWatched(shield, now))
  }

  dropClashPicks(groupKeys: readonly string[]): void {
    this.changeQuietly(({ clashPicks }) => {
      for (const key of groupKeys) delete clashPicks[key]
    })
  }

  /** What "Watch this" sent to catch up among these comes back. */
  endWait(eventIds: readonly string[]): void {
    this.changeQuietly(({ shield }) => {
      for (const id of eventIds) if (shield.catchUp.delete(id)) shield.events.delete(id)
    })
  }

  // --- how every change is made ---

  private change(edit: (settings: AppSettings) => void): void {
    const next = copyOf(this.stored)
    edit(next)
    this.settings = next
  }

  private changeQuietly(edit: (settings: AppSettings) => void): void {
    const next = copyOf(this.stored)
    edit(next)
    this.saveQuietly(next)
  }

  /** Whether the value differed from the stored one, and so was saved. */
  private keep(next: AppSettings): boolean {
    if (sameValue(next, this.stored)) return false
    this.stored = next
    this.file.saveLogged(next)
    return true
  }
}

/** Sets a member, or takes it away when there is no value. */
function put<T extends object, Key extends keyof T>(record: T, key: Key, value: T[Key] | undefined): void {
  if (value === undefined) delete record[key]
  else record[key] = value
}
