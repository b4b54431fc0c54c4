/*
 * Fixes, purely as types, which functions a page can call in the main process and what they take
 * and answer. One interface holds the plain signatures by area, and two mapped types derive both
 * ends from it: the caller's, where answers come as promises, and the handler's, where arguments
 * arrive as unknown. A function added to the interface therefore appears on both sides at once,
 * and the compiler rejects a handler object that lacks it. Nothing here exists at run time, so
 * these types check no argument that a page really sends.
 */
import type { PendingCrash } from '../core/app/CrashOffer'
import type { LaunchOutcome } from '../core/app/LaunchAtLogin'
import type { LoginStatus } from '../core/desktop/LoginItemService'
import type { NotificationPermission } from '../core/desktop/NotificationPermission'
import type { FollowedMoment } from '../core/follows/FollowedMoment'
import type { FollowedPlayer } from '../core/follows/FollowedPlayer'
import type { FollowKey } from '../core/follows/FollowKey'
import type { FollowAnswer } from '../core/follows/FollowStore'
import type { HealthFix } from '../core/health/HealthIssue'
import type { AlertLevel } from '../core/model/AlertLevel'
import type { CompetitionDetail } from '../core/model/CompetitionDetail'
import type { CompetitionSummary } from '../core/model/CompetitionSummary'
import type { Event } from '../core/model/Event'
import type { ParticipantRef } from '../core/model/Participant'
import type { PlayerDetail } from '../core/model/Player'
import type { ReminderLead } from '../core/model/ReminderLead'
import type { ReminderRule } from '../core/model/ReminderRule'
import type { SearchResult } from '../core/model/SearchResult'
import type { Sport } from '../core/model/Sport'
import type { TeamDetail } from '../core/model/TeamDetail'
import type { Envelope } from '../core/networking/Envelope'
import type { SearchScope } from '../core/nicknames/SearchScope'
import type { ImportResult } from '../core/packs/FollowPackImporter'
import type { PackPreview } from '../core/packs/PackPreview'
import type { AlarmStreamOpening } from '../core/settings/AlarmStreamOpening'
import type { DigestSettings } from '../core/settings/DigestSettings'
import type { IslandDisplayChoice } from '../core/settings/IslandDisplayChoice'
import type { QuietHours } from '../core/settings/QuietHours'
import type { ScoresChoice } from '../core/settings/ScoresChoice'
import type { StreamWindowSize } from '../core/settings/StreamWindowSize'
import type { Route } from '../core/shell/Route'
import type { ClashGroup } from '../core/shield/ClashPlanner'
import type { BrowseLiveAnswer } from '../core/ui/browse/BrowseLiveModel'
import type { BrowseSearchAnswer } from '../core/ui/browse/search/BrowseSearch'
import type { RemotePage } from '../core/ui/remote/RemotePage'
import type { BarChoice } from '../core/ui/settings/BarChoice'
import type { FeedbackDetails } from '../core/ui/settings/FeedbackDetails'
import type { FeedbackKind } from '../core/ui/settings/FeedbackKind'
import type { AlarmView } from './AlarmView'

/**
 * Three of these have a field beside them in `AlarmView` that can be absent or false:
 * `snoozeEnabled`, `watch` and `openInTallyfin`. Only "dismiss" has none.
 */
export type AlarmAction = 'snooze' | 'dismiss' | 'watch' | 'openInTallyfin'
/** How long all alerts rest; "off" ends the pause. */
export type PauseLength = 'hour' | 'tomorrow' | 'off'
/** The plain pages that a small window may open in the main one. */
export type PageRoute = Extract<
  Route,
  { kind: 'following' | 'competitions' | 'browse' | 'settings' | 'event' }
>

export interface DisplayRow {
  id: string
  name: string
  isPrimary: boolean
}

/** The settings that one switch or list changes, with what each takes. */
export interface SettingValues {
  showArtwork: boolean
  timeSensitive: boolean
  islandEnabled: boolean
  islandCountdown: boolean
  islandShortcut: boolean
  islandOverFullScreen: boolean
  animationsEnabled: boolean
  moodAnimations: boolean
  allowAtStartInQuietHours: boolean
  rewardAlerts: boolean
  keepAwakeForAlarms: boolean
  alarmOpensStream: AlarmStreamOpening
  shareUsageData: boolean
  discordPresence: boolean
  /** Null follows the computer's own zone. */
  timeZoneId: string | null
  /** Only what the person touched. */
  quietHours: Partial<QuietHours>
  /** Only what the person touched. */
  digests: Partial<DigestSettings>
  islandDisplay: IslandDisplayChoice
}

/**
 * Makes a union of pairs, one for each setting, such as `['showArtwork', boolean] | ['timeZoneId',
 * string | null]`. The lookup by `keyof SettingValues` at the end turns the mapped type into that
 * union. Because key and value share one tuple, a call can't join one setting's key with another's
 * value, which two separate union parameters would allow.
 */
type SettingChange = {
  [Key in keyof SettingValues]: [key: Key, value: SettingValues[Key]]
}[keyof SettingValues]

/** What the pages may ask of the main process, area by area, as they call it. Null stands where "none" is a choice. */
interface RemoteFunctions {
  alarm: {
    current(): AlarmView | undefined
    act(action: AlarmAction): void
  }
  /**
   * Following a team, a player or a competition gives an answer that the page should read;
   * following an event and the unfollow calls here give none.
   */
  follows: {
    followTeam(team: ParticipantRef, sport: Sport, title?: string): FollowAnswer
    unfollowTeam(teamId: string): void
    followPlayer(player: PlayerToFollow): FollowAnswer
    unfollowPlayer(playerId: string): void
    followCompetition(competitionId: string): FollowAnswer
    unfollowCompetition(competitionId: string): void
    followEvent(eventId: string): void
    unfollowEvent(eventId: string): void
    unfollowMoment(momentId: string): void
    dismissUnmatched(entryId: string): void
    clearUnmatchedNotice(): void
  }
  pins: {
    pin(eventId: string): void
    unpin(eventId: string): void
  }
  reminders: {
    /** Without a rule the match follows the inherited one. */
    setMatchReminder(eventId: string, rule?: ReminderRule | null): void
    muteMatch(eventId: string): void
  }
  following: {
    recordWeekViewed(): void
    setSportMuted(sport: Sport, muted: boolean): void
    markWatched(eventId: string): void
    watchThis(group: ClashGroup, pick: string): void
    toggleWatchLater(eventId: string): void
    /** A match by its id, or a follow. */
    setShield(on: boolean, target: string | FollowKey): void
  }
  quick: {
    /**
     * The page sends a word and not a time, so the end of the pause is worked out in the main
     * process. Pages read it back as `alertsPausedUntil` in the snapshot.
     */
    pauseAlerts(length: PauseLength): void
    setScoresHidden(hidden: boolean): void
    setScoreBarEnabled(on: boolean): void
    refreshNow(): void
  }
  banners: {
    stopMatchNight(): void
    /**
     * Names no match: the move meant is the one that the main process holds, which pages see as
     * `matchNight.pendingMove`.
     */
    moveMatchNight(): void
    keepMatchNight(): void
    fixHealth(fix: HealthFix): void
    dismissNotice(): void
    dismissSummary(): void
  }
  detail: {
    event(eventId: string): Envelope<Event>
    /**
     * The stage comes after the season, so a caller with a stage alone has to pass undefined for
     * the season.
     */
    competition(competitionId: string, seasonId?: string, stageId?: string): Envelope<CompetitionDetail>
    team(teamId: string): Envelope<TeamDetail>
    player(playerId: string): Envelope<PlayerDetail>
    search(text: string, sport?: Sport): Envelope<SearchResult>
    searchPlayers(text: string, sport?: Sport): Envelope<SearchResult>
    /**
     * Unlike the lookups above it answers with nothing, so whatever comes of it must reach the
     * page another way.
     */
    askReplays(eventIds: readonly string[]): void
  }
  shell: {
    /**
     * The type admits five kinds of route. The handler still gets an unknown value and has to
     * check the kind itself.
     */
    openApp(route?: PageRoute): void
    openSettings(): void
    openMatch(eventId: string): void
    showFlyout(): void
    hideFlyout(): void
    /** In CSS pixels. */
    flyoutHeight(height: number): void
    /** Whether the link was handed to the system. */
    openExternal(url: string): boolean
    previewSound(name: string): void
  }
  bar: {
    /**
     * The drag and resize calls carry no position. The page only reports that something moved, and
     * the main process has to find out where the pointer is.
     */
    dragStart(): void
    dragMove(): void
    dragEnd(): void
    dragLost(): void
    open(): void
    hide(): void
    setShows(choice: BarChoice): void
    setHidesOverFullScreen(hides: boolean): void
    showThisTime(): void
    keep(): void
    turnOff(): void
    pageReady(): void
    sceneReady(generation: number): void
    /**
     * `cycle` is the number that came with the scene's message. Sending it back lets a late answer
     * about an earlier scene be told from one about the present scene.
     */
    sceneClosed(cycle: number): void
    sceneStarted(cycle: number, presentationId: string): void
    resizeStart(): void
    resizeMove(): void
    resizeEnd(): void
    setScale(scale: number): void
    reset(): void
    showMenu(): void
    watchLater(): void
    hover(inside: boolean): void
  }
  startup: {
    state(): LoginStatus
    setEnabled(on: boolean): LaunchOutcome
    managedByWindows(): boolean
    openSettings(): void
  }
  match: {
    load(eventId: string): Envelope<Event>
    /** Minutes before the start: 0, 5 or 15. */
    armAlarm(eventId: string, lead: number): void
    disarmAlarm(eventId: string): void
    startMatchNight(eventId: string): void
    stopMatchNight(): void
    setMatchNightOpenStream(on: boolean): void
    /**
     * A stream that can't be opened is an ordinary answer and not a failed promise, so a caller
     * that only catches errors would miss it.
     */
    openStream(eventId: string): 'opened' | 'unavailable'
    followMatch(eventId: string): void
    unfollowMatch(eventId: string): void
    shareLink(eventId: string): string | undefined
    copyCardImage(eventId: string): boolean
    recordEstimateShown(): void
  }
  /**
   * Teams, competitions and players can also be had under `detail`, but there they come in an
   * `Envelope` and here as a `RemotePage`, so a caller can't swap one for the other.
   */
  browse: {
    team(teamId: string): RemotePage<TeamDetail>
    competition(competitionId: string, seasonId?: string, stageId?: string): RemotePage<CompetitionDetail>
    player(playerId: string): RemotePage<PlayerDetail>
    search(text: string, sport: Sport, scope: SearchScope): BrowseSearchAnswer
    liveNow(): BrowseLiveAnswer
    followCompetition(competition: CompetitionSummary): FollowAnswer
    /**
     * Can also answer "unfollowed" or "limit", so a fulfilled promise doesn't mean that the moment
     * is now followed.
     */
    followMoment(moment: FollowedMoment): FollowAnswer | 'unfollowed' | 'limit'
    openPack(packId: string): PackPreview
    /** Without a level the follow takes its sport's again. */
    setLevel(key: FollowKey, level?: AlertLevel | null): void
  }
  settings: {
    /**
     * Spread from the pairs above, so it is called as `settings.set('islandEnabled', true)` and
     * the key decides the value's type. `quietHours` and `digests` take partial objects: a handler
     * that stored one in place of the old value would lose the fields left out.
     */
    set(...change: SettingChange): void
    markUsageNoticeSeen(): void
    /** Linux only; starts the program again. */
    setRunAsWaylandApp(on: boolean): void
    setFavouriteSports(sports: readonly Sport[]): void
    setDefaultAlertLevel(level: AlertLevel): void
    /**
     * The level comes before the sport here, while `setSportSound` takes the sport first. Handlers
     * see both as unknown, so the compiler won't notice a mix-up on that side.
     */
    setSportAlertLevel(level: AlertLevel | null, sport: Sport): void
    /**
     * Names the preset but not the state wanted, so a page can't use it to force one on or off.
     */
    toggleReminderPreset(minutes: number): void
    chooseCustomReminder(minutes: number | null): void
    setSportSound(sport: Sport, name: string | null): void
    unmuteAllMatches(): void
    clearWatchHistory(): void
    resetAnonymousId(): void
    showWelcomeAgain(): void
    recheckHealth(): void
    displays(): DisplayRow[]
    feedbackDetails(): FeedbackDetails
    /** Whether the service took it. */
    sendFeedback(message: string, replyTo: string, kind?: FeedbackKind): boolean
  }
  packs: {
    exportFollows(): 'saved' | 'cancelled' | 'failed'
    /**
     * The first of two steps: the page gets a preview and hands it to `addPack`, whose answer is
     * the result. `kind` must be read first, since the other two kinds carry no preview.
     */
    importFollows(): { kind: 'cancelled' | 'unreadable' } | { kind: 'preview'; preview: PackPreview }
    /**
     * The preview has been through the page by now, so it needs checking like any other argument.
     */
    addPack(preview: PackPreview): ImportResult
  }
  onboarding: {
    next(): void
    back(): void
    finish(): void
    toggleFavourite(sport: Sport): void
    search(text: string, sport: Sport): Pick<SearchResult, 'teams' | 'competitions'> & { stale: boolean }
    toggleTeam(team: ParticipantRef, sport: Sport, title?: string): void
    toggleCompetition(competitionId: string): void
    /** Null follows the computer's own zone. */
    setTimeZone(identifier: string | null): void
    setDefaultLevel(level: AlertLevel): void
    setLevel(level: AlertLevel | null, teamId: string): void
    setDefaultReminder(lead: ReminderLead): void
    setScores(choice: ScoresChoice): void
    setShareUsageData(on: boolean): void
    refreshPermission(): NotificationPermission
    sendTestAlert(): void
  }
  crash: {
    /**
     * `waitMs` is there with or without a crash; whether there is an offer shows in `crash` alone.
     */
    offer(): { crash?: PendingCrash; waitMs: number }
    settle(): void
  }
  /**
   * No call here names a match. They act on the single stream window whose state pages read as
   * `streamWindow`.
   */
  stream: {
    setMuted(muted: boolean): void
    setPinned(pinned: boolean): void
    setSize(size: StreamWindowSize): void
    close(): void
  }
}

/** A player as a search or a page shows him; the alert kinds come from his sport's level. */
export type PlayerToFollow = Pick<FollowedPlayer, 'id' | 'name' | 'sport'> &
  Partial<Pick<FollowedPlayer, 'title' | 'position' | 'number' | 'country'>> & {
    /**
     * Required, though it may be empty, while title, position, number and country may be left out.
     */
    teams: readonly ParticipantRef[]
  }

/** What the main process does for the pages: `api.follows.unfollowTeam(id)`. A refusal fails with its message. */
export type RemoteApi = {
  readonly [Area in keyof RemoteFunctions]: {
    /**
     * Keeps the parameters and wraps the answer: `unfollowTeam(teamId: string): void` becomes
     * `(teamId: string) => Promise<void>`. A member that isn't a function would turn into `never`.
     */
    readonly [Name in keyof RemoteFunctions[Area]]: RemoteFunctions[Area][Name] extends (
      ...args: infer Arguments
    ) => infer Answer
      ? (...args: Arguments) => Promise<Answer>
      : never
  }
}

/** The main process's side of it: arguments come from a page, so each function checks its own. */
export type ApiHandlers = {
  readonly [Area in keyof RemoteFunctions]: {
    /**
     * The pattern needs `any[]`: under strict function types a function that takes a string
     * doesn't extend one that takes `unknown[]`, and would end up as `never`. The answer keeps its
     * type, so `sendFeedback` has to give a boolean, at once or as a promise.
     */
    readonly [Name in keyof RemoteFunctions[Area]]: RemoteFunctions[Area][Name] extends (
      // biome-ignore lint/suspicious/noExplicitAny: any function's answer.
      ...args: any[]
    ) => infer Answer
      ? (...args: unknown[]) => Answer | Promise<Answer>
      : never
  }
}
