import type { AlertLevelBook } from '../model/AlertLevelBook'
import type { ReminderRule } from '../model/ReminderRule'
import { AppSettings } from '../settings/AppSettings'
import type { MatchReminderOverride } from '../settings/MatchReminderOverride'

/** What the settings say about reminders. */
export interface ReminderPolicy {
  /** For follows without a rule of their own. */
  readonly defaultRule: ReminderRule
  /** By the match's id. */
  readonly matchRules: Readonly<Record<string, MatchReminderOverride>>
  readonly levels: AlertLevelBook
}

export const ReminderPolicy = {
  make: (settings: AppSettings): ReminderPolicy => ({
    defaultRule: settings.defaultReminderRule,
    matchRules: settings.matchReminderRules,
    levels: AppSettings.alertLevelBook(settings),
  }),
}
