/*
 * Holds the words and the state of the menu that picks a Shortcut to run with a reminder. A follow
 * shows the Shortcut of its own rule or of the default rule. A match shows its own first, and
 * otherwise the inherited one along with where that was set. `running` adds the caption to both
 * kinds of menu when the reminder is off.
 */
import { withoutUndefined } from '../../base/values'
import { ReminderRule } from '../../model/ReminderRule'
import type { ShortcutAction, ShortcutMoment } from '../../model/ShortcutAction'
import type { InheritedShortcut } from '../../reminders/ReminderRuleResolver'
import { SoundMenu } from './SoundMenu'

const firstMoment: ShortcutMoment = 'kickOff'

const words = {
  title: 'Run a Shortcut',
  atReminder: 'At the reminder',
  atKickOff: 'At kick-off',
  none: 'None',
  noShortcuts: 'No Shortcuts',
  fromFollows: 'From your follows',
  fromDefault: 'From your default reminders',
  runsOnlyWhileOn: 'Runs only while a reminder is on',
}

/** The words of the choice of a Shortcut. */
export const ShortcutMenu = {
  ...words,
  /** When a newly chosen Shortcut runs. */
  firstMoment,

  source: (source: InheritedShortcut['source']): string =>
    source === 'follows' ? words.fromFollows : words.fromDefault,

  /** The current one stays on offer when the person's list lacks it. */
  names: (listed: readonly string[], current?: ShortcutAction): string[] =>
    current && !listed.includes(current.name) ? [current.name, ...listed] : [...listed],

  // Borrows the padding of the sound menu, so that titles line up in plain text here too.
  label: (title: string, ticked: boolean): string => SoundMenu.label({ title, ticked }),

  momentTitle: (moment: ShortcutMoment): string =>
    moment === 'reminder' ? words.atReminder : words.atKickOff,
}

export interface ShortcutMenuState {
  /** Absent for "None". */
  current?: ShortcutAction
  /** Where an inherited Shortcut is set. */
  source?: string
  /**
   * Present only with a Shortcut to speak of.
   */
  offCaption?: string
  /**
   * False while a match shows an inherited Shortcut: clearing the match's own would change
   * nothing, since the inherited one would show again.
   */
  noneEnabled: boolean
}

export const ShortcutMenuState = {
  noneTicked: ({ current }: ShortcutMenuState): boolean => current === undefined,

  /** A follow's menu. */
  rule(own: ReminderRule | undefined, defaultRule: ReminderRule): ShortcutMenuState {
    // One whole rule is taken: a follow's own rule without a Shortcut shows none, even if the
    // default rule has one.
    const rule = own ?? defaultRule
    return { ...running(rule.shortcut, ReminderRule.normalised(rule).enabled), noneEnabled: true }
  },

  /** A match's menu. */
  match(own: ReminderRule | undefined, inherited: InheritedShortcut | undefined): ShortcutMenuState {
    // A match without its own rule counts as on here, because `inherited.enabled` answers for the
    // rule it inherits.
    const isOn = !own || ReminderRule.normalised(own).enabled
    // An own rule that has no Shortcut does not end the search, unlike in a follow's menu; it goes
    // on to the inherited one.
    if (own?.shortcut || !inherited) return { ...running(own?.shortcut, isOn), noneEnabled: true }
    // Both must be on. If the match's own rule is off, the caption shows although the follow's
    // reminder is on.
    return {
      ...running(inherited.action, isOn && inherited.enabled),
      source: ShortcutMenu.source(inherited.source),
      noneEnabled: false,
    }
  },
}

function running(current: ShortcutAction | undefined, isOn: boolean) {
  return withoutUndefined({ current, offCaption: current && !isOn ? words.runsOnlyWhileOn : undefined })
}
