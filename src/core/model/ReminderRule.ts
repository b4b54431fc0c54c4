import { sameValue, withoutUndefined } from '../base/values'
import {
  arrayCodec,
  boolCodec,
  codecApi,
  lenient,
  stringCodec,
  struct,
  type TypeOf,
  withDefault,
} from '../json/codec'
import { ReminderLead } from './ReminderLead'
import { ShortcutAction } from './ShortcutAction'

const rule = codecApi(
  struct({
    /** As written; every reader goes through `normalised` or `effectiveLeads`. */
    leads: withDefault(arrayCodec(ReminderLead.codec), () => [ReminderLead.fifteenMinutes]),
    enabled: withDefault(boolCodec, () => true),
    /** A name of the sound catalogue. */
    sound: lenient(stringCodec),
    shortcut: lenient(ShortcutAction.codec),
  }),
)

/** When a follow, a match or the whole app reminds the person. */
export type ReminderRule = TypeOf<typeof rule>

const make = (
  leads: readonly ReminderLead[],
  enabled: boolean,
  sound?: string,
  shortcut?: ShortcutAction,
): ReminderRule => withoutUndefined({ leads: [...leads], enabled, sound, shortcut })

export const ReminderRule = {
  ...rule,
  make,
  standard: make([ReminderLead.fifteenMinutes], true),
  off: make([], false),
  equals: (a: ReminderRule, b: ReminderRule): boolean => sameValue(a, b),

  /** Valid leads in order, each once, with at most one of the person's own: the first that was written. */
  normalised(stored: ReminderRule): ReminderRule {
    const taken: ReminderLead[] = []
    for (const lead of stored.leads) {
      if (!ReminderLead.validMinutes.contains(lead.minutes)) continue
      const inTheWay = ReminderLead.isPreset(lead)
        ? taken.some((other) => ReminderLead.equals(other, lead))
        : taken.some((other) => !ReminderLead.isPreset(other))
      if (!inTheWay) taken.push(lead)
    }
    return { ...stored, leads: taken.sort(ReminderLead.compare), enabled: stored.enabled && taken.length > 0 }
  },

  /** None while the rule is off. */
  effectiveLeads(stored: ReminderRule): ReminderLead[] {
    const { leads, enabled } = ReminderRule.normalised(stored)
    return enabled ? leads : []
  },
}
