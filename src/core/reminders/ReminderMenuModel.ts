import { ReminderLead } from '../model/ReminderLead'
import { ReminderRule } from '../model/ReminderRule'
import type { ShortcutAction } from '../model/ShortcutAction'
import { ReminderCopy } from './ReminderCopy'

/** What each choice of a reminder menu does to a rule, and how a rule reads in words. */
export const ReminderMenuModel = {
  // --- choices ---

  /** Ticks a preset or unticks it. The last one taken away turns the rule off. */
  toggling(preset: ReminderLead, rule: ReminderRule): ReminderRule {
    const leads = ReminderRule.effectiveLeads(rule)
    const others = leads.filter((lead) => !ReminderLead.equals(lead, preset))
    return withLeads(rule, others.length < leads.length ? others : [...leads, preset])
  },

  /** The one custom lead is replaced, or taken away when it is chosen again. */
  choosingCustom(minutes: number, rule: ReminderRule): ReminderRule {
    const presets = ReminderRule.effectiveLeads(rule).filter(ReminderLead.isPreset)
    const isSet = ReminderMenuModel.customMinutes(rule) === minutes
    return withLeads(rule, isSet ? presets : [...presets, ReminderLead.make(minutes)])
  },

  /** The own rule to store; nothing where the inherited one says it all. */
  settingSound(
    sound: string | undefined,
    own: ReminderRule | undefined,
    inherited: ReminderRule,
  ): ReminderRule | undefined {
    if (sound === own?.sound) return own
    const { leads, enabled, shortcut } = own ?? inherited
    return unlessInherited(ReminderRule.make(leads, enabled, sound, shortcut), inherited)
  },

  /** As `settingSound`. */
  settingShortcut(
    shortcut: ShortcutAction | undefined,
    own: ReminderRule | undefined,
    inherited: ReminderRule,
  ): ReminderRule | undefined {
    const { leads, enabled, sound, shortcut: current } = own ?? inherited
    if (isSameShortcut(current, shortcut)) return own
    return unlessInherited(ReminderRule.make(leads, enabled, sound, shortcut), inherited)
  },

  /** What the match's alerts play stays as it is. */
  turningOff: (own?: ReminderRule): ReminderRule => ReminderRule.make([], false, own?.sound, own?.shortcut),

  /** Whether two rules remind alike, whatever they play or run. */
  sameLeads(a: ReminderRule, b: ReminderRule): boolean {
    const planned = (rule: ReminderRule) => {
      const { leads, enabled } = ReminderRule.normalised(rule)
      return [enabled, ...leads.map(({ minutes }) => minutes)].join()
    }
    return planned(a) === planned(b)
  },

  /** Of the lead that is no preset, where there is one. */
  customMinutes: (rule: ReminderRule): number | undefined =>
    ReminderRule.effectiveLeads(rule).find((lead) => !ReminderLead.isPreset(lead))?.minutes,

  // --- words ---

  /** "1 h 30 min", or "At start" */
  words: (lead: ReminderLead): string =>
    lead.minutes <= 0 ? 'At start' : ReminderCopy.leadPhrase(lead).replace(/^in /, ''),

  /** "15 min, 1 day", or "Default (15 min)" without a rule of its own. */
  summary(own: ReminderRule | undefined, inherited: ReminderRule, fromFollows = false): string {
    if (own) return leadWords(own)
    return `${fromFollows ? 'From your follows' : 'Default'} (${leadWords(inherited)})`
  },

  inheritTitle: (inherited: ReminderRule, fromFollows = false): string =>
    `${fromFollows ? "Use your follows' setting" : 'Use default'} (${leadWords(inherited)})`,
}

function withLeads(rule: ReminderRule, leads: ReminderLead[]): ReminderRule {
  return ReminderRule.normalised({ ...rule, leads, enabled: true })
}

function leadWords(rule: ReminderRule): string {
  return ReminderRule.effectiveLeads(rule).map(ReminderMenuModel.words).join(', ') || 'Off'
}

function unlessInherited(rule: ReminderRule, inherited: ReminderRule): ReminderRule | undefined {
  const saysNothingNew =
    rule.sound === inherited.sound &&
    isSameShortcut(rule.shortcut, inherited.shortcut) &&
    ReminderMenuModel.sameLeads(rule, inherited)
  return saysNothingNew ? undefined : rule
}

function isSameShortcut(a?: ShortcutAction, b?: ShortcutAction): boolean {
  return a?.name === b?.name && a?.at === b?.at
}
