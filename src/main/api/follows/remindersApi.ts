/*
 * Sets or clears the reminder rule of one match, and mutes a match. A reminder touches two stores
 * in a fixed order: the settings take the rule and may lift the mute, then the follow store may
 * gain or lose a follow that exists just for reminding.
 */
import { isObject } from '../../../core/json/codec'
import { ReminderLead } from '../../../core/model/ReminderLead'
import { ReminderRule } from '../../../core/model/ReminderRule'
import { MatchReminderState } from '../../../core/ui/alerts/MatchReminderState'
import type { ApiHandlers } from '../../../shared/RemoteApi'
import type { ApiContext } from '../ApiContext'
import { flag, id, isSoundName, refuse } from '../checks'
import { knownEvent, plannedEvent } from '../loaded'

/** The reminders and the mute of one match. */
export function remindersApi({ env }: Pick<ApiContext, 'env'>): ApiHandlers['reminders'] {
  const { settingsStore, followStore, state, now } = env
  return {
    setMatchReminder(eventId, value) {
      const match = plannedEvent(env, eventId)
      // Null and undefined mean "use the inherited rule", which differs from a rule without leads:
      // that one turns the reminder off for this match.
      const rule = value === undefined || value === null ? undefined : reminderRule(value)
      settingsStore.setMatchReminder(rule, match.id, match.startTime, now(), env.knownMatchStarts())
      // Without a rule of its own the match goes by the default, so clearing the rule can also
      // leave the reminder off.
      const inEffect = rule ?? settingsStore.settings.defaultReminderRule
      const isOff = ReminderRule.effectiveLeads(inEffect).length === 0
      // Whoever asks to be reminded, or for the inherited rule again, wants to hear of the match.
      if (!rule || !isOff) settingsStore.unmute(match.id)
      if (MatchReminderState.followsTheMatch(rule, match, followStore.active))
        followStore.followToRemind(match)
      // Looked up after followToRemind, so a follow made a moment ago is seen too. A follow that
      // the person made is not marked onlyReminds and outlives the reminder.
      const followed = followStore.events.find((event) => event.id === match.id)
      if (isOff && followed?.onlyReminds) followStore.unfollowEvent(match.id)
    },
    muteMatch: (eventId) => settingsStore.mute(id(eventId), now(), knownEvent(state, id(eventId))),
  }
}

/** Without a Shortcut: what runs on the computer is never read from a page. */
function reminderRule(value: unknown): ReminderRule {
  const unreadable = 'a reminder it cannot read'
  if (!isObject(value) || !Array.isArray(value.leads)) return refuse(unreadable)
  // A bad flag or a single bad lead refuses the whole rule, while an unsuitable sound is just left
  // out.
  const enabled = flag(value.enabled, unreadable)
  const leads = value.leads.map(reminderLead)
  return ReminderRule.make(leads, enabled, isSoundName(value.sound) ? value.sound : undefined)
}

function reminderLead(value: unknown): ReminderLead {
  // Anything but an object leaves minutes undefined, which fails the integer check and is refused
  // like a value out of range.
  const minutes = isObject(value) ? value.minutes : undefined
  return Number.isInteger(minutes) && ReminderLead.validMinutes.contains(minutes as number)
    ? ReminderLead.make(minutes as number)
    : refuse('a reminder lead it cannot read')
}
