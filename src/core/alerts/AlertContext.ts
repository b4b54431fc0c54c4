import { lookUp } from '../base/lookUp'
import { copyOf, withoutUndefined } from '../base/values'
import { FollowedCompetition } from '../follows/FollowedCompetition'
import type { FollowedPlayer } from '../follows/FollowedPlayer'
import { FollowsState } from '../follows/FollowsState'
import type { AlertCandidate } from '../happenings/AlertCandidate'
import type { GoalTrail } from '../happenings/GoalTrail'
import { AlertKind } from '../model/AlertKind'
import { CompetitionAlerting } from '../model/CompetitionAlerting'
import type { Event } from '../model/Event'
import { type PlayerStatuses, PlayerStatusRules } from '../model/PlayerStatus'
import type { Sport } from '../model/Sport'
import { AppSettings } from '../settings/AppSettings'
import { QuietHours } from '../settings/QuietHours'
import { ShieldState } from '../settings/ShieldState'
import { ShieldPolicy } from '../shield/ShieldPolicy'
import { SECOND } from '../time/iso'

type Kinds = Readonly<Record<string, ReadonlySet<AlertKind>>>

/** What one tick knows of the person: which alerts they want, and what keeps them from coming. */
export interface AlertContext {
  readonly now: number
  readonly lastTickAt?: number
  /** With what comes late of an absence: when that ended. */
  readonly backAt?: number
  readonly teamAlertKinds: Kinds
  /** Only competitions that give their matches any. */
  readonly competitionAlertKinds: Kinds
  readonly mutedEventIds: ReadonlySet<string>
  readonly isQuietHours: boolean
  readonly remindersOnly: boolean
  /** The football competitions of which the service knows nothing but results. */
  readonly resultsOnlyCompetitionIds: ReadonlySet<string>
  readonly players: readonly FollowedPlayer[]
  readonly playerStatus: PlayerStatuses
  /** What is known of the goals of each football match. */
  readonly goals: Readonly<Record<string, GoalTrail>>
  readonly mutedSports: ReadonlySet<Sport>
  readonly hidesScores: boolean
  readonly shield: ShieldState
  readonly allFollows: FollowsState
  readonly followedTeamIds: ReadonlySet<string>
}

type Needed = 'now' | 'teamAlertKinds' | 'competitionAlertKinds' | 'mutedEventIds' | 'isQuietHours'

interface Options {
  follows: FollowsState
  /** The effective ones. */
  settings: AppSettings
  now: number
  lastTickAt?: number
  resultsOnlyCompetitionIds?: ReadonlySet<string>
  playerStatus?: PlayerStatuses
  goals?: AlertContext['goals']
  allFollows?: FollowsState
}

/** Seconds. After a longer gap between two ticks the person was away. */
const awayThreshold = 600

export const AlertContext = {
  awayThreshold,

  create: (fields: Pick<AlertContext, Needed> & Partial<AlertContext>): AlertContext =>
    withoutUndefined({
      remindersOnly: false,
      resultsOnlyCompetitionIds: new Set<string>(),
      players: [],
      playerStatus: {},
      goals: {},
      mutedSports: new Set<Sport>(),
      hidesScores: false,
      shield: ShieldState.make(),
      allFollows: FollowsState.make(),
      followedTeamIds: new Set<string>(),
      ...fields,
    }),

  make(options: Options): AlertContext {
    const { follows, settings, now, lastTickAt, allFollows = follows } = options
    return AlertContext.create({
      now,
      lastTickAt,
      teamAlertKinds: Object.fromEntries(follows.teams.map((team) => [team.id, new Set(team.alertKinds)])),
      competitionAlertKinds: competitionKinds(follows, settings),
      mutedEventIds: AppSettings.activeMutes(settings, now),
      isQuietHours: QuietHours.contains(settings.quietHours, now, AppSettings.timeZone(settings)),
      remindersOnly: settings.focusOverride?.remindersOnly ?? false,
      resultsOnlyCompetitionIds: new Set(options.resultsOnlyCompetitionIds),
      players: follows.players,
      playerStatus: copyOf(options.playerStatus ?? {}),
      goals: options.goals ?? {},
      mutedSports: AppSettings.mutedSports(settings, now),
      hidesScores: AppSettings.hidesScores(settings),
      shield: ShieldState.make(settings.shield),
      allFollows,
      followedTeamIds: FollowsState.teamIds(follows),
    })
  },

  isFirstTick: ({ lastTickAt }: AlertContext): boolean => lastTickAt === undefined,

  isAway: ({ now, lastTickAt }: Pick<AlertContext, 'now' | 'lastTickAt'>): boolean =>
    lastTickAt !== undefined && now - lastTickAt > awayThreshold * SECOND,

  isMuted: ({ mutedEventIds, mutedSports }: AlertContext, { id, sport }: Event): boolean =>
    mutedEventIds.has(id) || mutedSports.has(sport),

  /** Whether nothing may be shown at all. What happens meanwhile is never told later. */
  isQuiet: ({ isQuietHours, remindersOnly }: AlertContext): boolean => isQuietHours || remindersOnly,

  /** The followed players of the match, without those known to be left out of it. */
  activePlayers: ({ players, playerStatus }: AlertContext, event: Event): FollowedPlayer[] =>
    PlayerStatusRules.present(event, players, playerStatus),

  hidesScoresOf: ({ hidesScores, shield, allFollows }: AlertContext, event: Event): boolean =>
    hidesScores || ShieldPolicy.isShielded(event, shield, allFollows),

  /** Such a match waits for the person: it sends its replay note and nothing else. */
  isCatchUp: ({ shield }: AlertContext, { id }: Event): boolean =>
    shield.catchUp.has(id) && !Object.hasOwn(shield.watched, id),

  /** Whether a followed player's alert may go. */
  allows(context: AlertContext, { playerId, event, kind }: AlertCandidate): boolean {
    if (playerId === undefined || !event) return false
    if (context.resultsOnlyCompetitionIds.has(event.competitionId)) return false
    if (AlertContext.isCatchUp(context, event)) return false
    if (AlertContext.hidesScoresOf(context, event) && !AlertKind.keptWhenScoresHidden.has(kind)) return false
    return AlertContext.activePlayers(context, event).some(
      ({ id, alertKinds }) => id === playerId && alertKinds.has(kind),
    )
  },

  /** The alerts that the match itself may send. A followed team speaks for its matches, not the competition. */
  allowedKinds(context: AlertContext, event: Event): Set<AlertKind> {
    if (AlertContext.isCatchUp(context, event)) return new Set()
    const sides = [event.home, event.away].flatMap((side) => (side ? [side.id] : []))
    const hasFollowedTeam = sides.some((id) => context.followedTeamIds.has(id))
    const kinds = new Set(hasFollowedTeam ? [] : lookUp(context.competitionAlertKinds, event.competitionId))
    for (const id of sides) for (const kind of lookUp(context.teamAlertKinds, id) ?? []) kinds.add(kind)
    for (const { alertKinds } of AlertContext.activePlayers(context, event)) {
      for (const kind of alertKinds) if (AlertKind.matchLevel.has(kind)) kinds.add(kind)
    }
    if (context.resultsOnlyCompetitionIds.has(event.competitionId)) {
      for (const kind of AlertKind.offered('football')) kinds.delete(kind)
    }
    if (!AlertContext.hidesScoresOf(context, event)) return kinds
    return new Set([...kinds].filter((kind) => AlertKind.keptWhenScoresHidden.has(kind)))
  },
}

/** The alerts that followed competitions bring to all their matches, without the competitions that bring none. */
function competitionKinds({ competitions }: FollowsState, settings: AppSettings): Kinds {
  const kinds: Record<string, Set<AlertKind>> = {}
  for (const competition of competitions) {
    const { id, sport } = competition
    const defaults = AppSettings.legacyAlertDefaults(settings, sport)
    const given = CompetitionAlerting.bannerKinds(FollowedCompetition.alerting(competition), sport, defaults)
    if (given.size > 0) kinds[id] = given
  }
  return kinds
}
