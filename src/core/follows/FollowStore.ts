import { Emitter } from '../base/Emitter'
import { copyOf, sameValue, withoutUndefined } from '../base/values'
import type { AlertKind } from '../model/AlertKind'
import type { AlertLevel } from '../model/AlertLevel'
import type { AlertLevelBook } from '../model/AlertLevelBook'
import type { CompetitionSummary } from '../model/CompetitionSummary'
import type { Event } from '../model/Event'
import type { ParticipantRef } from '../model/Participant'
import type { Player } from '../model/Player'
import type { ReminderRule } from '../model/ReminderRule'
import type { Sport } from '../model/Sport'
import type { RenumberedClubs } from '../nicknames/curatedClubs'
import type { JSONFileStore } from '../store/JSONFileStore'
import { FollowedCompetition } from './FollowedCompetition'
import { FollowedEvent } from './FollowedEvent'
import { FollowedMoment } from './FollowedMoment'
import { FollowedPlayer, type PlayerAnimationScope } from './FollowedPlayer'
import { FollowedTeam } from './FollowedTeam'
import type { FollowKey } from './FollowKey'
import { FollowLevel } from './FollowLevel'
import { FollowMigration } from './FollowMigration'
import { FollowsState } from './FollowsState'
import { UnmatchedFollow, type UnmatchedFollowKind } from './UnmatchedFollow'

export type FollowAnswer = 'followed' | 'alreadyFollowing'

type Lists = Pick<FollowsState, 'teams' | 'competitions' | 'players' | 'events' | 'moments'>
type Row<List extends keyof Lists> = Lists[List][number]

/** What every follow that a key can name holds. */
type Edit = Partial<Pick<FollowedTeam, 'calendar' | 'reminder' | 'sound'>>

interface Commit {
  /** Something was followed or unfollowed. */
  membership?: boolean
  /** Off for changes made inside a sync tick, which a notice would start over. */
  notify?: boolean
}

const listNamedBy = {
  team: 'teams',
  competition: 'competitions',
  player: 'players',
  moment: 'moments',
} as const satisfies Record<FollowKey['kind'], keyof Lists>

/** The person's follows: the one place that changes them, and the only writer of their file. */
export class FollowStore {
  private stored: FollowsState
  private versionCount = 0
  private membershipCount = 0
  private readonly changes = new Emitter()
  /** While several changes are made as one: whether the listeners are to hear of them. */
  private together: { notify: boolean } | undefined

  constructor(
    private readonly file: Pick<JSONFileStore<FollowsState>, 'load' | 'saveLogged'>,
    now: number,
  ) {
    this.stored = file.load(now) ?? FollowsState.make()
  }

  /** The listener runs after every change that isn't quiet. */
  onChange(listener: () => void): () => void {
    return this.changes.on(listener)
  }

  // --- reading: the stored value itself, never to be changed ---

  get state(): FollowsState {
    return this.stored
  }
  /** The follows that feed synchronisation, alerts and scenes: all of them. */
  get active(): FollowsState {
    return this.stored
  }
  get version(): number {
    return this.versionCount
  }
  /** Rises only when the set of follows changes, so that a switched bell refetches nothing. */
  get membershipVersion(): number {
    return this.membershipCount
  }
  get teams(): readonly FollowedTeam[] {
    return this.stored.teams
  }
  get competitions(): readonly FollowedCompetition[] {
    return this.stored.competitions
  }
  get players(): readonly FollowedPlayer[] {
    return this.stored.players
  }
  get events(): readonly FollowedEvent[] {
    return this.stored.events
  }
  get moments(): readonly FollowedMoment[] {
    return this.stored.moments
  }
  get unmatched(): readonly UnmatchedFollow[] {
    return this.stored.unmatched
  }
  get participantIds(): Set<string> {
    return FollowsState.participantIds(this.stored)
  }
  get teamIds(): Set<string> {
    return FollowsState.teamIds(this.stored)
  }

  isFollowingTeam(teamId: string): boolean {
    return this.holds('teams', teamId)
  }
  isFollowingCompetition(competitionId: string): boolean {
    return this.holds('competitions', competitionId)
  }
  isFollowingPlayer(playerId: string): boolean {
    return this.holds('players', playerId)
  }
  isFollowingEvent(eventId: string): boolean {
    return this.holds('events', eventId)
  }
  isFollowingMoment(momentId: string): boolean {
    return this.holds('moments', momentId)
  }

  // --- following ---

  followTeam(
    { id, name, shortName }: ParticipantRef,
    sport: Sport,
    title: string | undefined,
    alertKinds: Iterable<AlertKind>,
  ): FollowAnswer {
    const team = FollowedTeam.make({ id, name, shortName, sport, title, alertKinds: new Set(alertKinds) })
    return this.follow('teams', team, settledBy('team', team))
  }

  followCompetition({ id, name, sport, title }: CompetitionSummary, level?: AlertLevel): FollowAnswer {
    const competition = FollowedCompetition.make({
      id,
      name,
      sport,
      title,
      ...FollowLevel.ofCompetition(level),
    })
    return this.follow('competitions', competition, settledBy('competition', competition))
  }

  followPlayer(
    { id, name, sport, title, teams, position, number, country }: Omit<Player, 'participant'>,
    alertKinds: Iterable<AlertKind>,
  ): FollowAnswer {
    const player = FollowedPlayer.make({
      id,
      name,
      sport,
      title,
      ...teamsOf(teams),
      position,
      number,
      country,
      alertKinds: new Set(alertKinds),
    })
    return this.follow('players', player, settledBy('player', player))
  }

  followEvent(event: Event): void {
    this.follow('events', FollowedEvent.from(event))
  }

  /** For the sake of its reminder, and as long as that is on. */
  followToRemind(event: Event): void {
    this.follow('events', { ...FollowedEvent.from(event), onlyReminds: true })
  }

  followMoment(moment: FollowedMoment): FollowAnswer {
    return this.follow('moments', moment)
  }

  unfollowTeam(teamId: string): void {
    this.unfollow('teams', teamId)
  }
  unfollowCompetition(competitionId: string): void {
    this.unfollow('competitions', competitionId)
  }
  unfollowPlayer(playerId: string): void {
    this.unfollow('players', playerId)
  }
  unfollowEvent(eventId: string): void {
    this.unfollow('events', eventId)
  }
  unfollowMoment(momentId: string): void {
    this.unfollow('moments', momentId)
  }

  // --- how a follow alerts ---

  /** Without a level, a team or player follows its sport's, and a competition only feeds the score bar. */
  setLevel(level: AlertLevel | undefined, { kind, id }: FollowKey, book: AlertLevelBook): void {
    const isNamed = (follow: { id: string }) => follow.id === id
    const team = this.stored.teams.find(isNamed)
    const player = this.stored.players.find(isNamed)
    if (kind === 'team' && team) this.change('teams', id, FollowLevel.ofTeam(level, team, book))
    if (kind === 'player' && player) this.change('players', id, FollowLevel.ofPlayer(level, player, book))
    if (kind === 'competition') this.change('competitions', id, FollowLevel.ofCompetition(level))
  }

  /** The app's level or a sport's has changed. */
  applyLevelChange(old: AlertLevelBook, now: AlertLevelBook): void {
    this.commit(FollowLevel.changed(this.stored, old, now))
  }

  /** Lays members over the follow that the key names; one without a value is taken away. */
  editFollow({ kind, id }: FollowKey, edit: Edit): void {
    this.change(listNamedBy[kind], id, edit)
  }

  setReminder(reminder: ReminderRule | undefined, key: FollowKey): void {
    this.editFollow(key, { reminder })
  }
  setCalendar(calendar: boolean | undefined, key: FollowKey): void {
    this.editFollow(key, { calendar })
  }
  setSound(sound: string | undefined, key: FollowKey): void {
    this.editFollow(key, { sound })
  }
  setTeamAlertKinds(alertKinds: Set<AlertKind>, teamId: string): void {
    this.change('teams', teamId, { alertKinds })
  }
  setPlayerAlertKinds(alertKinds: Set<AlertKind>, playerId: string): void {
    this.change('players', playerId, { alertKinds })
  }
  setAlertsForAllMatches(alertsForAllMatches: boolean, competitionId: string): void {
    this.change('competitions', competitionId, { alertsForAllMatches })
  }
  setAnimationsForAllMatches(animationsForAllMatches: boolean, competitionId: string): void {
    this.change('competitions', competitionId, { animationsForAllMatches })
  }
  setAnimationScope(animationScope: PlayerAnimationScope, playerId: string): void {
    this.change('players', playerId, { animationScope })
  }
  setAnimateMatchStartEnd(animateMatchStartEnd: boolean, playerId: string): void {
    this.change('players', playerId, { animateMatchStartEnd })
  }

  // --- follows that wait to be followed again ---

  dismissUnmatched(entryId: string): void {
    const next = { ...this.stored }
    FollowsState.removeUnmatched(next, (entry) => UnmatchedFollow.id(entry) === entryId)
    this.commit(next)
  }

  /** How many of the entries were new. */
  addUnmatched(entries: readonly UnmatchedFollow[]): number {
    const added = FollowsState.unmatchedToAdd(this.stored, entries)
    this.commit({ ...this.stored, unmatched: [...this.stored.unmatched, ...added] })
    return added.length
  }

  clearUnmatchedNotice(): void {
    const { unmatchedNotice, ...next } = this.stored
    this.commit(next, { notify: false })
  }

  // --- quiet changes, made inside a sync tick ---

  updateTeams(playerId: string, teams: readonly Pick<ParticipantRef, 'id' | 'name'>[]): void {
    this.change('players', playerId, teamsOf(teams), { notify: false })
  }

  updateMomentEvents(momentId: string, eventIds: string[]): void {
    this.change('moments', momentId, { eventIds }, { notify: false })
  }

  /** Followed matches take their names and start from the copies, so they keep them when the copies go. */
  updateFollowedEvents(copies: readonly Event[]): void {
    if (this.stored.events.length === 0 || copies.length === 0) return
    const byId = new Map(copies.map((copy) => [copy.id, copy]))
    const events = this.stored.events.map((event) => {
      const copy = byId.get(event.id)
      return copy ? withoutUndefined({ ...FollowedEvent.from(copy), onlyReminds: event.onlyReminds }) : event
    })
    this.commit({ ...this.stored, events }, { notify: false })
  }

  /** Tells of clubs that are followed on: the tick that made the change has asked for them by their old ids. */
  switchFootballGeneration(generation: number, renumbered: RenumberedClubs = new Map()): void {
    const next = FollowMigration.run(this.stored, generation, renumbered)
    this.commit(next, { membership: true, notify: renumbered.size > 0 })
  }

  // --- how every change is made ---

  /** Saves and tells all that `change` does as one change: hundreds of saves would hold up the program. */
  changeTogether(change: () => void): void {
    const { versionCount } = this
    const together = { notify: false }
    this.together = together
    try {
      change()
    } finally {
      this.together = undefined
      if (this.versionCount !== versionCount) this.saveAndTell(together.notify)
    }
  }

  private holds(list: keyof Lists, id: string): boolean {
    return this.stored[list].some((row) => idOf(row) === id)
  }

  private follow<List extends keyof Lists>(
    list: List,
    row: Row<List>,
    isSettled?: (entry: UnmatchedFollow) => boolean,
  ): FollowAnswer {
    if (this.holds(list, idOf(row))) return 'alreadyFollowing'
    const next = { ...this.stored, [list]: [...this.stored[list], row] }
    if (isSettled) FollowsState.removeUnmatched(next, isSettled)
    this.commit(next, { membership: true })
    return 'followed'
  }

  private unfollow(list: keyof Lists, id: string): void {
    const rows: readonly Row<keyof Lists>[] = this.stored[list]
    this.commit({ ...this.stored, [list]: rows.filter((row) => idOf(row) !== id) }, { membership: true })
  }

  private change<List extends keyof Lists>(
    list: List,
    id: string,
    edit: Partial<Row<List>>,
    options?: Commit,
  ): void {
    const rows: readonly Row<keyof Lists>[] = this.stored[list]
    const changed = rows.map((row) => (idOf(row) === id ? withoutUndefined({ ...row, ...edit }) : row))
    this.commit({ ...this.stored, [list]: changed }, options)
  }

  /** A change that leaves the follows equal is none: nothing is counted, saved or told. */
  private commit(next: FollowsState, { membership = false, notify = true }: Commit = {}): void {
    if (sameValue(next, this.stored)) return
    // What callers handed in stays theirs.
    this.stored = copyOf(next)
    this.versionCount += 1
    if (membership) this.membershipCount += 1
    if (this.together) this.together.notify ||= notify
    else this.saveAndTell(notify)
  }

  private saveAndTell(notify: boolean): void {
    this.file.saveLogged(this.stored)
    if (notify) this.changes.emit()
  }
}

function idOf(row: Row<keyof Lists>): string {
  return 'id' in row ? row.id : FollowedMoment.id(row)
}

function teamsOf(teams: readonly Pick<ParticipantRef, 'id' | 'name'>[]) {
  return { teamIds: teams.map((team) => team.id), teamNames: teams.map((team) => team.name) }
}

/** A new follow settles the entries that waited under its name. */
function settledBy(kind: UnmatchedFollowKind, { name, sport }: { name: string; sport: Sport }) {
  return (entry: UnmatchedFollow) => UnmatchedFollow.isRefollowed(entry, kind, name, sport)
}
