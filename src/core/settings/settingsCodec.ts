import {
  boolCodec,
  type Codec,
  lenient,
  lenientDefault,
  optional,
  stringCodec,
  struct,
  withDefault,
} from '../json/codec'
import { isoCodec } from '../json/isoCodec'
import { AlertKind } from '../model/AlertKind'
import { AlertLevel } from '../model/AlertLevel'
import { LenientSportPairs } from '../model/lists'
import { ReminderRule } from '../model/ReminderRule'
import { Sport } from '../model/Sport'
import { defaultOf, dictCodec, dictOfReadable, setCodec, sportPairsCodec } from '../store/valueCodecs'
import { AlarmStreamOpening } from './AlarmStreamOpening'
import { AnimationMode } from './AnimationMode'
import { ArmedAlarm } from './ArmedAlarm'
import { DigestSettings } from './DigestSettings'
import { FocusOverride } from './FocusOverride'
import { IslandDisplayChoice } from './IslandDisplayChoice'
import { MatchNightState } from './MatchNightState'
import { MatchReminderOverride } from './MatchReminderOverride'
import { MenuBarMode } from './MenuBarMode'
import { QuietHours } from './QuietHours'
import { SceneLength } from './SceneLength'
import { ShieldState } from './ShieldState'
import { StreamWindowSize } from './StreamWindowSize'
import {
  favouriteSportsCodec,
  followAlarmsCodec,
  pinsField,
  sceneSecondsCodec,
  timeZoneCodec,
} from './settingsFields'
import { UsageDataDefault } from './UsageDataDefault'

export type AppSettings = ReturnType<ReturnType<typeof settingsCodec>['decode']>

/**
 * Every choice of the person's that isn't a follow. A bad value of a `withDefault` or `optional` key refuses
 * the file; a bad value of a `lenient` one takes only its default.
 */
export function settingsCodec(region?: string) {
  return struct({
    quietHours: withDefault(QuietHours.codec, QuietHours.make),
    /** Absent, the system's zone. */
    timeZoneId: optional(timeZoneCodec),
    launchAtLogin: off,
    /** Alerts may break through Do Not Disturb. */
    timeSensitive: off,
    pinnedEventIds: pinsField,

    /** Files from before there were levels alerted on everything; a new install starts quieter. */
    defaultAlertLevel: lenientDefault(AlertLevel.codec, () => 'everyMoment'),
    sportAlertLevels: lenientDefault(LenientSportPairs.codec(AlertLevel.codec), () => ({})),
    favouriteSports: lenientDefault(favouriteSportsCodec, () => []),
    mutedUntil: withDefault(dictCodec(isoCodec), () => ({})),

    // The score bar.
    islandEnabled: on,
    islandCountdown: off,
    islandScenesOnly: off,
    islandShortcut: on,
    islandDisplay: lenientDefault(IslandDisplayChoice.codec, () => ({ kind: 'automatic' })),
    islandOverFullScreen: on,

    onboardingCompletedAt: optional(isoCodec),
    showArtwork: on,

    // Scenes.
    animationsEnabled: on,
    /** "Just remind me": every score and result is hidden. */
    spoilerMode: off,
    moodAnimations: on,

    /** The text of the service's notice that the person dismissed. */
    dismissedNotice: optional(stringCodec),

    defaultReminderRule: lenientDefault(ReminderRule.codec, () => defaultOf(ReminderRule)),
    matchReminderRules: lenientDefault(
      dictOfReadable(MatchReminderOverride.codec, 'reminder of'),
      () => ({}),
    ),
    mutedSports: lenientDefault(setCodec(Sport.codec), () => new Set()),
    allowAtStartInQuietHours: off,
    shareUsageData: lenientDefault(boolCodec, () => UsageDataDefault.isOn(region)),
    usageNoticeSeen: lenientDefault(boolCodec, () => false),
    rewardAlerts: lenientDefault(boolCodec, () => true),
    sportSounds: lenientDefault(sportPairsCodec(stringCodec), () => ({})),
    streamWindowSize: lenientDefault(StreamWindowSize.codec, () => 'medium'),
    streamWindowPinned: lenientDefault(boolCodec, () => true),
    shield: lenientDefault(ShieldState.codec, () => defaultOf(ShieldState)),
    /** The match picked in each clash, by the ids of the clash's matches, sorted and joined by "+". */
    clashPicks: lenientDefault(dictCodec(stringCodec), () => ({})),
    armedAlarms: lenientDefault(dictOfReadable(ArmedAlarm.codec, 'alarm of'), () => ({})),
    followAlarms: lenientDefault(followAlarmsCodec, () => ({})),
    keepAwakeForAlarms: lenientDefault(boolCodec, () => true),
    alarmOpensStream: lenientDefault(AlarmStreamOpening.codec, () => 'browser'),
    matchNight: lenient(MatchNightState.codec),
    temporaryMutes: lenientDefault(sportPairsCodec(isoCodec), () => ({})),
    digests: lenientDefault(DigestSettings.codec, DigestSettings.make),
    discordPresence: lenientDefault(boolCodec, () => false),

    // No control sets these: they hold what a file brings, and the last four do nothing.
    /** What follows without a level still alert with. */
    footballAlertDefaults: withDefault(kindsCodec, () => AlertKind.defaults('football')),
    esportsAlertDefaults: withDefault(kindsCodec, () => AlertKind.defaults('esports')),
    periodSportAlertDefaults: lenientDefault(sportPairsCodec(kindsCodec), () => ({})),
    islandExpandsOnHover: on,
    islandFlashes: on,
    menuBarAnimations: on,
    animationMode: lenientDefault(AnimationMode.codec, () => 'allEvents'),
    compactUnderLoad: on,
    disabledAnimationKeys: withDefault(setCodec(stringCodec), () => new Set()),
    sceneSeconds: lenientDefault(sceneSecondsCodec, () => SceneLength.standard),
    focusOverride: lenient(FocusOverride.codec),
    calendarEnabled: off,
    calendarIdentifier: optional(stringCodec),
    ignoresLaunchLocation: off,
    menuBarMode: lenientDefault(MenuBarMode.codec, () => 'liveScore'),
  })
}

const kindsCodec: Codec<Set<AlertKind>> = setCodec(AlertKind.codec)

const on = withDefault(boolCodec, () => true)
const off = withDefault(boolCodec, () => false)
