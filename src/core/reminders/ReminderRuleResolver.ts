import { SoundCatalog } from '../alerts/SoundCatalog'
import { firstById } from '../base/firstById'
import { lookUp } from '../base/lookUp'
import type { FollowKey } from '../follows/FollowKey'
import type { FollowsState } from '../follows/FollowsState'
import type { Event } from '../model/Event'
import type { PlayerStatuses } from '../model/PlayerStatus'
import { ReminderLead } from '../model/ReminderLead'
import { ReminderRule } from '../model/ReminderRule'
import type { ShortcutAction } from '../model/ShortcutAction'
import type { Sport } from '../model/Sport'
import type { AppSettings } from '../settings/AppSettings'
import { type CoveringFollow, covering } from './covering'
import type { ReminderPolicy } from './ReminderPolicy'

/** Where a match's leads come from. */
export type ReminderScope =
  | { kind: 'match'; eventId: string }
  /** The first covering follow with a rule of its own. */
  | { kind: 'follow'; key: FollowKey }
  | { kind: 'appDefault' }

export interface ResolvedReminder {
  /** Ascending, each once. */
  leads: ReminderLead[]
  scope: ReminderScope
}

/** The Shortcut that a match runs without a rule of its own. */
export interface InheritedShortcut {
  action: ShortcutAction
  source: 'follows' | 'defaultRule'
  /** Whether the rule that names it is on. */
  enabled: boolean
}

/** Reads a match's reminders, sound and Shortcut from the follows that cover it. */
export const ReminderRuleResolver = {
  /** Nothing for a match that nobody wants to hear about. */
  resolve(
    match: Event,
    follows: FollowsState,
    policy: ReminderPolicy,
    statuses: PlayerStatuses = {},
  ): ResolvedReminder | undefined {
    const own = lookUp(policy.matchRules, match.id)
    if (own) {
      return { leads: ReminderRule.effectiveLeads(own.rule), scope: { kind: 'match', eventId: match.id } }
    }
    const follow = covering(match, follows, statuses, policy.levels)
    const rules = new Set(follow.map(({ reminder }) => reminder ?? policy.defaultRule))
    if (isFollowed(match, follows)) rules.add(policy.defaultRule)
    if (rules.size === 0) return undefined
    const first = follow.find(({ reminder }) => reminder)
    return {
      leads: leadsOfAll([...rules]),
      scope: first ? { kind: 'follow', key: first.key } : { kind: 'appDefault' },
    }
  },

  /** By match; those without a lead are left out. */
  leads(
    matches: readonly Event[],
    follows: FollowsState,
    policy: ReminderPolicy,
    statuses?: PlayerStatuses,
  ): Record<string, ReminderLead[]> {
    const found: Record<string, ReminderLead[]> = {}
    for (const match of matches) {
      const leads = ReminderRuleResolver.resolve(match, follows, policy, statuses)?.leads ?? []
      if (leads.length > 0) found[match.id] = leads
    }
    return found
  },

  /** The matches whose schedule changes are announced. */
  wanted(
    matches: readonly Event[],
    follows: FollowsState,
    policy: ReminderPolicy,
    mutedEventIds: ReadonlySet<string>,
    mutedSports: ReadonlySet<Sport>,
    statuses?: PlayerStatuses,
  ): Set<string> {
    const heard = matches.filter(({ id, sport }) => !mutedEventIds.has(id) && !mutedSports.has(sport))
    return new Set(Object.keys(ReminderRuleResolver.leads(heard, follows, policy, statuses)))
  },

  /** The sound of everything that is sent about the match; without one, the system's own. */
  sound(
    match: Event,
    follows: FollowsState,
    policy: ReminderPolicy,
    { sportSounds }: Pick<AppSettings, 'sportSounds'>,
    statuses: PlayerStatuses = {},
    ignoringLevels = false,
  ): string | undefined {
    const levels = ignoringLevels ? undefined : policy.levels
    return [
      lookUp(policy.matchRules, match.id)?.rule.sound,
      ...covering(match, follows, statuses, levels).map(({ sound }) => sound),
      sportSounds[match.sport],
    ].find((name) => name !== undefined && SoundCatalog.file(name) !== undefined)
  },

  /** `coveredByDefault` holds the matches that take the default rule though nothing may follow them. */
  shortcut(
    match: Event,
    follows: FollowsState,
    policy: ReminderPolicy,
    statuses?: PlayerStatuses,
    coveredByDefault?: ReadonlySet<string>,
  ): ShortcutAction | undefined {
    const own = lookUp(policy.matchRules, match.id)?.rule
    if (own && !ReminderRule.normalised(own).enabled) return undefined
    if (own?.shortcut) return own.shortcut
    const inherited = ReminderRuleResolver.inheritedShortcut(
      match,
      follows,
      policy,
      statuses,
      coveredByDefault,
    )
    return inherited?.enabled ? inherited.action : undefined
  },

  /** Of the first rule that names one, even when that rule is off. */
  inheritedShortcut(
    match: Event,
    follows: FollowsState,
    policy: ReminderPolicy,
    statuses: PlayerStatuses = {},
    coveredByDefault: ReadonlySet<string> = new Set(),
  ): InheritedShortcut | undefined {
    const rules: Pick<CoveringFollow, 'reminder'>[] = covering(match, follows, statuses, policy.levels)
    if (isFollowed(match, follows) || coveredByDefault.has(match.id)) rules.push({})
    for (const { reminder } of rules) {
      const rule = reminder ?? policy.defaultRule
      if (!rule.shortcut) continue
      const { enabled } = ReminderRule.normalised(rule)
      return { action: rule.shortcut, source: reminder ? 'follows' : 'defaultRule', enabled }
    }
    return undefined
  },
}

function leadsOfAll(rules: readonly ReminderRule[]): ReminderLead[] {
  const leads = rules.map(ReminderRule.effectiveLeads)
  // Nearly every match has one rule, and every tick asks for a thousand matches.
  if (leads.length === 1) return leads[0]!
  const minutes = new Set(leads.flat().map((lead) => lead.minutes))
  return [...minutes].map(ReminderLead.make).sort(ReminderLead.compare)
}

function isFollowed(match: Event, follows: FollowsState): boolean {
  return firstById(follows.events).has(match.id)
}
