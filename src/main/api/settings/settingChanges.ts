/*
 * Maps the name of a setting to a function that checks a page's value and returns the part of the
 * settings to change. Nothing is stored here: a caller lays the returned part over the settings.
 * Switches and single choices need only the value, while quiet hours and digests are merged with
 * what is stored, and the display choice also looks at the connected screens. A value that fails
 * its check ends in refuse, so no part is returned for it.
 */
import type { IslandScreen } from '../../../core/island/IslandScreens'
import { isObject } from '../../../core/json/codec'
import { AlarmStreamOpening } from '../../../core/settings/AlarmStreamOpening'
import type { AppSettings } from '../../../core/settings/AppSettings'
import { DigestSettings } from '../../../core/settings/DigestSettings'
import type { IslandDisplayChoice } from '../../../core/settings/IslandDisplayChoice'
import type { SettingValues } from '../../../shared/RemoteApi'
import { decoded, flag, isId, isText, isTimeZone, refuse } from '../checks'

/** Reads the value for a setting, strictly: settings files are read leniently, pages are not. */
type Change = (
  value: unknown,
  settings: AppSettings,
  screens: readonly IslandScreen[],
) => Partial<AppSettings>

/** The settings that a page may change by their name alone. */
export const settingChanges: Readonly<Record<keyof SettingValues, Change>> = {
  // flag takes true and false alone: 1 and 'true' are refused, with the text given here as the
  // reason.
  showArtwork: (value) => ({ showArtwork: flag(value, 'the logos and flags switch') }),
  timeSensitive: (value) => ({ timeSensitive: flag(value, 'the time-sensitive switch') }),
  islandEnabled: (value) => ({ islandEnabled: flag(value, 'the score bar switch') }),
  islandCountdown: (value) => ({ islandCountdown: flag(value, 'the score bar countdown switch') }),
  islandShortcut: (value) => ({ islandShortcut: flag(value, 'the score bar shortcut switch') }),
  islandOverFullScreen: (value) => ({ islandOverFullScreen: flag(value, 'the keep on top switch') }),
  animationsEnabled: (value) => ({ animationsEnabled: flag(value, 'the scenes switch') }),
  moodAnimations: (value) => ({ moodAnimations: flag(value, 'the mood switch') }),
  allowAtStartInQuietHours: (value) => ({
    allowAtStartInQuietHours: flag(value, 'the at-start reminders switch'),
  }),
  rewardAlerts: (value) => ({ rewardAlerts: flag(value, 'the reward alerts switch') }),
  keepAwakeForAlarms: (value) => ({ keepAwakeForAlarms: flag(value, 'the keep awake switch') }),
  alarmOpensStream: (value) => ({
    alarmOpensStream: decoded(AlarmStreamOpening, value, 'a place to open the stream it does not offer'),
  }),
  // Whoever turns the switch has read what it is about.
  shareUsageData: (value) => ({
    shareUsageData: flag(value, 'the usage data switch'),
    usageNoticeSeen: true,
  }),
  discordPresence: (value) => ({ discordPresence: flag(value, 'the Discord switch') }),
  // Null clears the choice, while undefined goes on to the check and is refused.
  timeZoneId: (value) => ({ timeZoneId: value === null ? undefined : timeZone(value) }),
  quietHours: (value, { quietHours }) => ({ quietHours: patched(value, quietHours, quietHoursParts) }),
  digests: (value, { digests }) => ({ digests: patched(value, digests, digestParts) }),
  islandDisplay: (value, { islandDisplay }, screens) => ({
    islandDisplay: displayChoice(value, islandDisplay, screens),
  }),
}

function timeZone(value: unknown): string {
  // Length and emptiness are tested first, so isTimeZone sees only short text that is not empty.
  const isKnown = isText(value, 100) && value !== '' && isTimeZone(value)
  return isKnown ? value : refuse('a time zone it does not know')
}

// --- settings that are changed in part ---

interface Parts<T> {
  readonly unreadable: string
  /**
   * Mapped over the members of T, so a required member added to such a setting does not compile
   * until it has a check here.
   */
  readonly checks: { readonly [Name in keyof T]: (value: unknown) => T[Name] }
}

const quietHoursParts: Parts<AppSettings['quietHours']> = {
  unreadable: 'quiet hours it cannot read',
  checks: {
    enabled: (value) => flag(value, 'the quiet hours switch'),
    // Zero is midnight and is accepted; 1440 would be the next day's midnight and is refused.
    startMinutes: (value) => minuteOfDay(value, 'a quiet hours start outside the day'),
    endMinutes: (value) => minuteOfDay(value, 'a quiet hours end outside the day'),
  },
}

const digestParts: Parts<DigestSettings> = {
  unreadable: 'digests it cannot read',
  checks: {
    weeklyEnabled: (value) => flag(value, 'the weekly plan switch'),
    // Days count from 1 to 7, so 0 is refused.
    weeklyDay: (value) => within(DigestSettings.days, value, 'a weekly plan day it does not offer'),
    weeklyMinute: (value) => minuteOfDay(value, 'a weekly plan time outside the day'),
    overnightEnabled: (value) => flag(value, 'the overnight results switch'),
    overnightMinute: (value) => minuteOfDay(value, 'an overnight results time outside the day'),
  },
}

/** The stored value with what the person touched laid over it, so that two quick changes never undo each other. */
function patched<T extends object>(value: unknown, stored: T, { unreadable, checks }: Parts<T>): T {
  const names = isObject(value) ? Object.keys(value) : []
  // One unknown name refuses the whole patch, even beside good ones, and so does an empty object.
  // Object.hasOwn matters: with the in operator, the inherited 'constructor' would pass for a
  // check.
  if (!isObject(value) || names.length === 0 || !names.every((name) => Object.hasOwn(checks, name))) {
    return refuse(unreadable)
  }
  // A check that fails throws out of the map, so a patch is taken whole or not at all.
  const read = names.map((name) => [name, checks[name as keyof T](value[name])])
  // With { startMinutes: 0 } laid over a stored end of 420, the start becomes 0 and the end stays
  // 420.
  return { ...stored, ...Object.fromEntries(read) }
}

function minuteOfDay(value: unknown, what: string): number {
  return within(DigestSettings.minutesOfDay, value, what)
}

function within({ first, last }: { first: number; last: number }, value: unknown, what: string): number {
  // Number.isInteger refuses text, fractions and NaN without converting, which is what makes the
  // casts to number hold. Both ends of the range are included.
  const isWithin = Number.isInteger(value) && (value as number) >= first && (value as number) <= last
  return isWithin ? (value as number) : refuse(what)
}

/** The display that was chosen before may be away. */
function displayChoice(
  value: unknown,
  stored: IslandDisplayChoice,
  screens: readonly IslandScreen[],
): IslandDisplayChoice {
  if (!isObject(value)) return refuse('a display it does not know')
  const { kind, id, name } = value
  // Returns the kind alone, so an id sent along with it is not stored.
  if (kind === 'automatic') return { kind }
  // The name may be empty text, but it has to be there.
  if (kind !== 'display' || !isId(id) || !isText(name, 200)) return refuse('a display it does not know')
  // The stored display passes by its id without being connected, so its name can still change
  // while it is away. Any other display has to be among the screens.
  const isStored = stored.kind === 'display' && stored.id === id
  if (!isStored && !screens.some(({ displayId }) => displayId === id)) {
    refuse('a display that is not connected')
  }
  return { kind, id, name }
}
