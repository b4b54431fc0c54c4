import { Emitter } from '../../base/Emitter'
import { withoutUndefined } from '../../base/values'
import type { NotificationPermission } from '../../desktop/NotificationPermission'
import type { FollowedTeam } from '../../follows/FollowedTeam'
import type { FollowStore } from '../../follows/FollowStore'
import type { MetricsRecorder } from '../../metrics/MetricsRecorder'
import type { AlertLevel } from '../../model/AlertLevel'
import type { CompetitionSummary } from '../../model/CompetitionSummary'
import type { ParticipantRef } from '../../model/Participant'
import type { ReminderLead } from '../../model/ReminderLead'
import { ReminderRule } from '../../model/ReminderRule'
import type { Sport } from '../../model/Sport'
import { AppSettings } from '../../settings/AppSettings'
import type { ScoresChoice } from '../../settings/ScoresChoice'
import type { SettingsStore } from '../../settings/SettingsStore'
import { AlertLevelEditor } from '../alerts/AlertLevelEditor'
import { FavouriteSports } from './FavouriteSports'
import { OnboardingStep } from './OnboardingStep'

interface Collaborators {
  follows: FollowStore
  settings: SettingsStore
  now: () => number
  readPermission: () => Promise<NotificationPermission>
  recorder?: Pick<MetricsRecorder, 'recordFollowsSelected'>
}

interface Run {
  isActive: boolean
  step: OnboardingStep
  /** Whether the last step was reached by going on. */
  movedForward: boolean
  /** The teams that were followed before. */
  earlierTeamIds: ReadonlySet<string>
}

/**
 * The run of the first-run flow. It belongs to no window, so closing one in the middle loses nothing, and every
 * choice is written as it is made, so neither does leaving early.
 */
export class OnboardingModel {
  private run: Run
  private lastPermission: NotificationPermission = 'notDetermined'
  private readonly levels: AlertLevelEditor
  private readonly changes = new Emitter()

  constructor(private readonly deps: Collaborators) {
    this.levels = new AlertLevelEditor(deps.settings, deps.follows)
    this.run = this.freshRun(false)
  }

  /** The listener runs after every change of the run. What is written to the stores, they tell themselves. */
  onChange(listener: () => void): () => void {
    return this.changes.on(listener)
  }

  get isActive(): boolean {
    return this.run.isActive
  }
  get step(): OnboardingStep {
    return this.run.step
  }
  get movedForward(): boolean {
    return this.run.movedForward
  }
  /** The teams followed in this run, in the order of following. Another football source may give them new ids. */
  get runTeamIds(): ReadonlySet<string> {
    return new Set(this.runTeams.map(({ id }) => id))
  }
  /** As last read. */
  get permission(): NotificationPermission {
    return this.lastPermission
  }

  get runTeams(): FollowedTeam[] {
    return this.deps.follows.teams.filter(({ id }) => !this.run.earlierTeamIds.has(id))
  }
  get favouriteSports(): readonly Sport[] {
    return this.settings.favouriteSports
  }
  get defaultLevel(): AlertLevel {
    return this.settings.defaultAlertLevel
  }

  // --- the steps ---

  /** Starts afresh, even in the middle of a run. What was chosen before stays chosen. */
  present(): void {
    this.run = this.freshRun(true)
    this.changes.emit()
  }

  next(): void {
    const left = this.step
    const step = OnboardingStep.next(left)
    if (!step) return
    this.run = { ...this.run, step, movedForward: true }
    // This step shows the switch of the usage data, which nothing may be sent before.
    if (step === 'alerts' && !this.settings.usageNoticeSeen) this.write({ usageNoticeSeen: true })
    if (left === 'follow') this.recordFollows()
    this.changes.emit()
  }

  back(): void {
    const step = OnboardingStep.previous(this.step)
    if (!step) return
    this.run = { ...this.run, step, movedForward: false }
    this.changes.emit()
  }

  finish(): void {
    if (!this.isActive) return
    this.write({ onboardingCompletedAt: this.deps.now() })
    this.run = { ...this.run, isActive: false }
    this.recordFollows()
    this.changes.emit()
  }

  // --- choices that the run shows ---

  toggleTeam(team: ParticipantRef, sport: Sport, title?: string): void {
    const { follows } = this.deps
    if (follows.isFollowingTeam(team.id)) {
      follows.unfollowTeam(team.id)
      const earlierTeamIds = new Set(this.run.earlierTeamIds)
      earlierTeamIds.delete(team.id)
      this.run = { ...this.run, earlierTeamIds }
    } else {
      follows.followTeam(team, sport, title, AppSettings.alertDefaults(this.settings, sport))
    }
    this.changes.emit()
  }

  toggleCompetition(competition: CompetitionSummary): void {
    const { follows } = this.deps
    const { id, sport } = competition
    if (follows.isFollowingCompetition(id)) follows.unfollowCompetition(id)
    else follows.followCompetition(competition, AppSettings.competitionLevel(this.settings, sport))
    this.changes.emit()
  }

  toggleFavourite(sport: Sport): void {
    this.deps.settings.setFavouriteSports(FavouriteSports.toggled(sport, this.favouriteSports))
    this.changes.emit()
  }

  setDefaultLevel(level: AlertLevel): void {
    this.levels.setDefault(level)
    this.changes.emit()
  }

  /** Without a level, the team takes its sport's again. */
  setLevel(level: AlertLevel | undefined, teamId: string): void {
    this.levels.setLevel(level, { kind: 'team', id: teamId })
    this.changes.emit()
  }

  async refreshPermission(): Promise<void> {
    this.lastPermission = await this.deps.readPermission()
    this.changes.emit()
  }

  // --- choices that only the settings hold ---

  /** The one reminder, in place of all there were. */
  setDefaultReminder(lead: ReminderLead): void {
    this.write({ defaultReminderRule: ReminderRule.make([lead], true) })
  }

  setScores(choice: ScoresChoice): void {
    const settings = { ...this.settings }
    AppSettings.setScoresChoice(settings, choice)
    this.write(settings)
  }

  setShareUsageData(shareUsageData: boolean): void {
    this.write({ shareUsageData })
  }

  /** Without a zone, times follow the system's. */
  setTimeZone(timeZoneId: string | undefined): void {
    this.write({ timeZoneId })
  }

  private get settings(): AppSettings {
    return this.deps.settings.settings
  }

  private write(edit: Partial<AppSettings>): void {
    this.deps.settings.settings = withoutUndefined({ ...this.settings, ...edit })
  }

  private recordFollows(): void {
    this.deps.recorder?.recordFollowsSelected(this.deps.follows.state)
  }

  private freshRun(isActive: boolean): Run {
    const earlierTeamIds = this.deps.follows.teamIds
    return { isActive, step: 'welcome', movedForward: true, earlierTeamIds }
  }
}
