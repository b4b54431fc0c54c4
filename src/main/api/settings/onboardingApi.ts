/*
 * Checks what the welcome's pages send and passes it to the onboarding model, which holds the
 * steps and choices. The one state kept here is the list of competitions that searches found:
 * search fills it and toggleCompetition reads it, before it turns to the loaded catalogue. Bad
 * values are refused before the model is called, so a refused call leaves the choices as they
 * were.
 */
import { ComposedAlert } from '../../../core/alerts/ComposedAlert'
import { isObject } from '../../../core/json/codec'
import { AlertLevel } from '../../../core/model/AlertLevel'
import type { CompetitionSummary } from '../../../core/model/CompetitionSummary'
import { ReminderLead } from '../../../core/model/ReminderLead'
import { SearchQuery } from '../../../core/nicknames/SearchQuery'
import { ScoresChoice } from '../../../core/settings/ScoresChoice'
import { isForeign } from '../../../core/sync/SourceSwitch'
import { OnboardingCopy } from '../../../core/ui/onboarding/OnboardingCopy'
import type { ApiHandlers } from '../../../shared/RemoteApi'
import type { ApiContext } from '../ApiContext'
import {
  decoded,
  flag,
  id,
  isId,
  isName,
  isTimeZone,
  participant,
  refuse,
  searchText,
  sport,
} from '../checks'
import { knownCompetition } from '../loaded'
import { NewestById } from '../NewestById'

/**
 * Built once, so each press of the test button delivers an alert with the same identifier.
 */
const testAlert = ComposedAlert.make({
  identifier: 'onboarding:test',
  title: OnboardingCopy.testAlertTitle,
  body: OnboardingCopy.testAlertBody,
  timeSensitive: false,
})

/** What the welcome changes. Its steps stand in the environment's model, so closing the window loses none. */
export function onboardingApi({ env }: Pick<ApiContext, 'env'>): ApiHandlers['onboarding'] {
  const { onboarding, client, state, followStore, syncEngine } = env
  /** What the searches found: a competition followed from there may be in no catalogue yet. */
  const found = new NewestById<CompetitionSummary>(200)
  return {
    next: () => onboarding.next(),
    back: () => onboarding.back(),
    finish: () => onboarding.finish(),
    toggleFavourite: (sportKey) => onboarding.toggleFavourite(sport(sportKey)),

    async search(text, sportKey) {
      const typed = searchText(text)
      const key = sport(sportKey)
      const query = SearchQuery.remote(typed, key)
      // Text that makes no query, such as 'no ', gets an empty answer without a request to the
      // service.
      if (query === undefined) return { teams: [], competitions: [], stale: false }
      const answer = await client.search(query, key)
      // What is picked from it must meet follows of the same football source.
      if (isForeign(answer, followStore)) syncEngine.refreshNow()
      const { data, stale } = answer
      const { teams, competitions } = SearchQuery.visible(data, key)
      // Only competitions that the page gets to see are kept. Past 200 the oldest goes: after one
      // league and then 200 others, the first has to be in the catalogue to be toggled.
      for (const competition of competitions) found.add(competition)
      return { teams, competitions, stale }
    },
    toggleTeam(team, teamSport, title) {
      const ref = participant(team)
      // The title is optional, so one that cannot be used is dropped and the team is still
      // toggled.
      onboarding.toggleTeam(ref, sport(teamSport), isName(title) ? title : undefined)
    },
    toggleCompetition(value) {
      const competitionId = id(value, 'a competition it does not know')
      const competition = found.get(competitionId) ?? knownCompetition(state, competitionId)
      onboarding.toggleCompetition(competition ?? refuse('a competition it has not loaded'))
    },

    setTimeZone(identifier) {
      // Both null and undefined clear the choice; empty text is refused below.
      if (identifier === undefined || identifier === null) return onboarding.setTimeZone(undefined)
      if (!isId(identifier) || !isTimeZone(identifier)) return refuse('a time zone it does not know')
      onboarding.setTimeZone(identifier)
    },
    setDefaultLevel: (level) => onboarding.setDefaultLevel(alertLevel(level)),
    setLevel(level, value) {
      // Null is a choice; a missing level is a mistake.
      const chosen = level === null ? undefined : alertLevel(level)
      const teamId = id(value, 'a team it does not know')
      // Levels can be set only for teams picked in this run, so a page cannot reach other follows
      // from here.
      if (!onboarding.runTeamIds.has(teamId)) refuse('a team that was not followed in this run')
      onboarding.setLevel(chosen, teamId)
    },
    setDefaultReminder(value) {
      const minutes = isObject(value) ? value.minutes : undefined
      // The preset itself is handed on, not the page's object. A missing value leaves minutes
      // undefined, which should match no preset and is refused.
      const lead = ReminderLead.presets.find((preset) => preset.minutes === minutes)
      onboarding.setDefaultReminder(lead ?? refuse('a reminder time it does not offer'))
    },
    setScores: (choice) =>
      onboarding.setScores(decoded(ScoresChoice, choice, 'a scores choice it does not know')),
    setShareUsageData: (isOn) => onboarding.setShareUsageData(flag(isOn)),

    async refreshPermission() {
      // Awaited first, since the permission read on the next line would otherwise be the one from
      // before the refresh.
      await onboarding.refreshPermission()
      return onboarding.permission
    },
    sendTestAlert: () => env.deliver(testAlert),
  }
}

function alertLevel(value: unknown): AlertLevel {
  return decoded(AlertLevel, value, 'a level it does not know')
}
