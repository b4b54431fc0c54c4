import type { NotificationPermission } from '../../desktop/NotificationPermission'
import type { FollowsState } from '../../follows/FollowsState'
import { AlertLevel } from '../../model/AlertLevel'
import { AlertLevelResolution } from '../../model/AlertLevelResolution'
import { ReminderLead } from '../../model/ReminderLead'
import { ReminderRule } from '../../model/ReminderRule'
import { AppSettings } from '../../settings/AppSettings'

export const OnboardingRules = {
  /** Until a run is finished, for everyone who follows nothing but single matches. */
  shouldShowAtLaunch: (
    { teams, competitions, players, moments }: FollowsState,
    completedAt: number | undefined,
  ): boolean =>
    completedAt === undefined && [teams, competitions, players, moments].every((list) => list.length === 0),

  /** Registers again those who have answered. Nobody is first asked by a launch. */
  requestsAuthorizationAtLaunch: (permission: NotificationPermission): boolean =>
    permission !== 'notDetermined',

  /** The reminder that the flow shows as chosen; none while the default reminds of nothing. */
  defaultLead(rule: ReminderRule): ReminderLead | undefined {
    const leads = ReminderRule.effectiveLeads(rule)
    return leads.find(ReminderLead.isPreset) ?? (leads.length > 0 ? ReminderLead.fifteenMinutes : undefined)
  },

  /** Of the default and of all that is followed: whatever no follow is loud enough for never comes. */
  loudestLevel({ teams, players, competitions }: FollowsState, settings: AppSettings): AlertLevel {
    const book = AppSettings.alertLevelBook(settings)
    const own = [...teams, ...players].map((follow) => AlertLevelResolution.teamEffectiveLevel(follow, book))
    const ofCompetitions = competitions.flatMap(({ level }) => level ?? [])
    return [book.defaultLevel, ...own, ...ofCompetitions].sort(AlertLevel.compare).at(-1)!
  },

  hasSeveralLeads: (rule: ReminderRule): boolean => ReminderRule.effectiveLeads(rule).length > 1,

  /** "2 teams, 1 competition followed" */
  followSummary(teamCount: number, competitionCount: number): string {
    const parts = [
      ...(teamCount > 0 ? [teamCount === 1 ? '1 team' : `${teamCount} teams`] : []),
      ...(competitionCount > 0
        ? [competitionCount === 1 ? '1 competition' : `${competitionCount} competitions`]
        : []),
    ]
    return parts.length > 0 ? `${parts.join(', ')} followed` : 'Nothing followed yet'
  },
}
