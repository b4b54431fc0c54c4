/*
 * Works out what a match's reminder bell and its menus show. The match's own rule is kept apart
 * from what it would inherit, so that the menu can offer both. Mutes and the catch-up list then
 * decide over the rules: either can quiet a bell whose rule is on. The last two functions tell
 * whether a rule and the follow of its match must be set or dropped together.
 */
import { lookUp } from '../../base/lookUp'
import { withoutUndefined } from '../../base/values'
import { FollowsState } from '../../follows/FollowsState'
import { MatchNightPlan } from '../../matchNight/MatchNightPlan'
import type { Event } from '../../model/Event'
import type { PlayerStatuses } from '../../model/PlayerStatus'
import { ReminderRule } from '../../model/ReminderRule'
import { awaitsCatchUp } from '../../reminders/awaitsCatchUp'
import { ReminderMenuModel } from '../../reminders/ReminderMenuModel'
import { ReminderPolicy } from '../../reminders/ReminderPolicy'
import { ReminderRuleResolver } from '../../reminders/ReminderRuleResolver'
import { AppSettings } from '../../settings/AppSettings'
import { ShortcutMenu, ShortcutMenuState } from './ShortcutMenu'

export interface MatchReminderState {
  /** The match's own; without one it inherits. */
  rule?: ReminderRule
  /**
   * Worked out even when the match has its own rule, so that the menu can tell what dropping that
   * rule would bring back.
   */
  inherited: ReminderRule
  /** Off means that the default rule is what it inherits. */
  fromFollows: boolean
  bell: 'on' | 'off' | 'muted'
  /** What the bell says. */
  summary: string
  /** The match waits on the catch-up list. */
  catchUp: boolean
  shortcutMenu: ShortcutMenuState
}

const catchUpSummary = 'A replay note replaces this reminder.'

export const MatchReminderState = {
  make(
    match: Event,
    settings: AppSettings,
    follows: FollowsState,
    statuses: PlayerStatuses,
    now: number,
  ): MatchReminderState {
    const rule = lookUp(settings.matchReminderRules, match.id)?.rule
    // The matches' own rules are taken out so that the resolver answers as if this one had none.
    // Otherwise its own rule would come back as the inherited one.
    const policy = { ...ReminderPolicy.make(settings), matchRules: {} }
    const resolved = ReminderRuleResolver.resolve(match, follows, policy, statuses)
    const leads = resolved?.leads ?? []
    // No leads means that nothing would remind, so the inherited rule is then made switched off.
    const inherited = ReminderRule.make(leads, leads.length > 0)
    // Also true when nothing was resolved, since only a resolved default counts as the default.
    const fromFollows = resolved?.scope.kind !== 'appDefault'
    const catchUp = awaitsCatchUp(match.id, settings.shield)

    // A mute of the sport and a mute of this one match look the same on the bell.
    const isMuted =
      AppSettings.isMuted(settings, match.sport, now) || AppSettings.activeMutes(settings, now).has(match.id)
    // The match's own rule replaces the inherited one whole: with its own rule off, the bell is
    // off even if the follows would remind.
    const isOn = !catchUp && ReminderRule.effectiveLeads(rule ?? inherited).length > 0
    const shortcut = ReminderRuleResolver.inheritedShortcut(
      match,
      follows,
      policy,
      statuses,
      MatchNightPlan.coveredByDefault(settings.matchNight, match),
    )
    const shortcutMenu = ShortcutMenuState.match(rule, shortcut)
    // Muted goes before on and off, in the bell and in the summary: a muted match on the catch-up
    // list keeps the summary of its rule. The list adds the caption only where there is a Shortcut
    // that it would hold back.
    return withoutUndefined({
      rule,
      inherited,
      fromFollows,
      bell: isMuted ? 'muted' : isOn ? 'on' : 'off',
      summary: catchUp && !isMuted ? catchUpSummary : ReminderMenuModel.summary(rule, inherited, fromFollows),
      catchUp,
      shortcutMenu:
        catchUp && shortcutMenu.current
          ? { ...shortcutMenu, offCaption: ShortcutMenu.runsOnlyWhileOn }
          : shortcutMenu,
    })
  },

  /** Whether a rule set on the match needs the match followed too, or nothing would ever read it. */
  followsTheMatch: (rule: ReminderRule | undefined, match: Event, follows: FollowsState): boolean =>
    rule !== undefined && ReminderRule.effectiveLeads(rule).length > 0 && !FollowsState.reads(follows, match),

  /** Whether the match's own rule goes with its follow, since it could never remind again. */
  dropsTheRule(match: Event, follows: FollowsState): boolean {
    // Asks what would still read the match if its own follow were gone. The state passed in is
    // copied, not changed.
    const events = follows.events.filter(({ id }) => id !== match.id)
    return !FollowsState.reads({ ...follows, events }, match)
  },
}
