/*
 * Turns what the Settings page sends into changes of the stored settings and into calls on the
 * services behind them. Values count as unknown until a check here or in ../checks has passed
 * them, and a refusal comes before anything is stored. Most edits go through write, which lays a
 * few changed fields over the current settings; favourites and alert levels have their own
 * setters. Clearing history, resetting the id, the welcome and the health check are handed
 * straight on.
 */
import { lookUp } from '../../../core/base/lookUp'
import { withoutUndefined } from '../../../core/base/values'
import { FeatureUse } from '../../../core/metrics/FeatureUse'
import { AlertLevel } from '../../../core/model/AlertLevel'
import { ReminderLead } from '../../../core/model/ReminderLead'
import { ReminderMenuModel } from '../../../core/reminders/ReminderMenuModel'
import type { AppSettings } from '../../../core/settings/AppSettings'
import { AlertLevelEditor } from '../../../core/ui/alerts/AlertLevelEditor'
import { SoundMenu } from '../../../core/ui/alerts/SoundMenu'
import type { ApiHandlers } from '../../../shared/RemoteApi'
import type { ApiContext } from '../ApiContext'
import { decoded, flag, refuse, sport } from '../checks'
import { feedbackDetails, sendFeedback } from './feedback'
import { settingChanges } from './settingChanges'

type Context = Pick<ApiContext, 'env' | 'screens' | 'display'>

/** What the Settings page changes. Null is a choice there; what is missing is refused. */
export function settingsApi({ env, screens = () => [], display }: Context): ApiHandlers['settings'] {
  const { settingsStore, followStore, syncEngine, onboarding, metrics, health } = env
  const levels = new AlertLevelEditor(settingsStore, followStore)
  // The store gets a whole new object, in which the edit wins over the old fields.
  // withoutUndefined runs on the merged result, not on the edit, so an undefined in an edit has by
  // then already replaced the stored value.
  const write = (edit: Partial<AppSettings>) => {
    settingsStore.settings = withoutUndefined({ ...settingsStore.settings, ...edit })
  }
  return {
    set(key, value) {
      // A key that is not text and a key that is not in the table both end as undefined, and so in
      // the same refusal.
      const change = typeof key === 'string' ? lookUp(settingChanges, key) : undefined
      if (!change) return refuse('a setting it does not offer')
      write(change(value, settingsStore.settings, screens()))
      // Recorded after the write, so a value that the change refused is not counted.
      if (key === 'discordPresence' && value === true) metrics.recordFeature(FeatureUse.discordOn)
    },
    markUsageNoticeSeen: () => write({ usageNoticeSeen: true }),

    setRunAsWaylandApp(isOn) {
      const wayland = flag(isOn, 'the Wayland switch')
      if (!display) return refuse('a switch this system does not offer')
      // The choice is saved before the relaunch is asked for, or the restart could come ahead of
      // it.
      display.save({ wayland })
      display.relaunch()
    },

    setFavouriteSports(sports) {
      if (!Array.isArray(sports)) return refuse('sports it cannot read')
      // The list is converted in full before the setter runs, so one refused sport leaves the
      // stored favourites as they were.
      settingsStore.setFavouriteSports(sports.map(sport))
    },

    setDefaultAlertLevel: (level) => levels.setDefault(alertLevel(level)),
    setSportAlertLevel(level, sportKey) {
      // Null takes away the sport's own level. A level that is left out is undefined, not null,
      // and goes to the check.
      const chosen = level === null ? undefined : alertLevel(level)
      levels.setSport(chosen, sport(sportKey))
    },

    toggleReminderPreset(minutes) {
      // Compared strictly, so a number sent as text matches no preset. The rule gets the preset
      // itself, not the page's value.
      const preset = ReminderLead.presets.find((offered) => offered.minutes === minutes)
      if (!preset) return refuse('a reminder it does not offer')
      const { defaultReminderRule: rule } = settingsStore.settings
      write({ defaultReminderRule: ReminderMenuModel.toggling(preset, rule) })
    },
    chooseCustomReminder(minutes) {
      const { defaultReminderRule: rule } = settingsStore.settings
      const current = ReminderMenuModel.customMinutes(rule)
      // Null stands for the custom lead that the rule already has. With a lead of 25 there, null
      // passes 25 on to choosingCustom, while 25 itself returns early; with no custom lead, null
      // changes nothing.
      const chosen = minutes === null ? current : customReminder(minutes)
      // Chosen again from the menu, a lead would go.
      if (chosen === undefined || minutes === current) return
      write({ defaultReminderRule: ReminderMenuModel.choosingCustom(chosen, rule) })
    },

    setSportSound(sportKey, name) {
      const key = sport(sportKey)
      // The rest is a copy without this sport, so null drops its sound and leaves the other sports
      // alone.
      const { [key]: _, ...others } = settingsStore.settings.sportSounds
      write({ sportSounds: name === null ? others : { ...others, [key]: alertSound(name) } })
    },

    // The merge in write is one level deep, so the empty object replaces the whole map.
    unmuteAllMatches: () => write({ mutedUntil: {} }),
    clearWatchHistory: () => syncEngine.clearWatchHistory(),
    resetAnonymousId: () => metrics.reset(),
    showWelcomeAgain: () => onboarding.present(),
    recheckHealth: () => health.recheck(),

    displays: () =>
      screens()
        .filter(({ displayId }) => displayId !== '')
        .map(({ displayId, name, isPrimary }) => ({ id: displayId, name, isPrimary })),

    feedbackDetails: () => feedbackDetails(env),
    sendFeedback: (message, replyTo, kind) => sendFeedback(env, message, replyTo, kind),
  }
}

function alertLevel(value: unknown): AlertLevel {
  return decoded(AlertLevel, value, 'an alert level it does not know')
}

/**
 * Only a lead from the offered list comes back. With ?? a lead of 0 would still count as a choice.
 */
function customReminder(value: unknown): number {
  const choice = ReminderLead.customChoices.find(({ minutes }) => minutes === value)
  return choice?.minutes ?? refuse('a custom reminder it does not offer')
}

function alertSound(name: unknown): string {
  const chosen = typeof name === 'string' ? SoundMenu.chosen(name) : undefined
  return chosen ?? refuse('a sound it does not know')
}
