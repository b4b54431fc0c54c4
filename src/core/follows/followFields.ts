import { type Field, type JsonObject, lenient, type PresentField } from '../json/codec'
import { AlertKind } from '../model/AlertKind'
import { ReminderRule } from '../model/ReminderRule'
import { Sport } from '../model/Sport'
import { setCodec } from '../store/valueCodecs'

const kindsCodec = setCodec(AlertKind.codec)

/** The banners a follow gives. A row without them takes its sport's; a kind of a later build fails the row. */
export function alertKindsField(defaults: (sport: Sport) => Set<AlertKind>): PresentField<Set<AlertKind>> {
  return {
    present: true,
    read(row, key) {
      const kinds = row[key]
      if (kinds !== null && kinds !== undefined) return kindsCodec.decode(kinds)
      return defaults(Sport.codec.decode(row.sport))
    },
    write: (kinds) => kindsCodec.encode(kinds ?? new Set()),
  }
}

/**
 * A follow's own reminder rule; without one it inherits the default. It is always written, so only a file
 * from before follows had rules lacks the member, and `whenMissing` says what its row meant.
 */
export function reminderField(
  whenMissing: (row: JsonObject) => ReminderRule | undefined = () => undefined,
): Field<ReminderRule> {
  const rule = lenient(ReminderRule.codec)
  return {
    read: (row, key) => (Object.hasOwn(row, key) ? rule.read(row, key) : whenMissing(row)),
    write: (value) => rule.write(value) ?? null,
  }
}

/** Older rows turned the reminder on with an alert kind that no menu offers any more. */
export function holdsStartingSoon(row: JsonObject): boolean {
  return Array.isArray(row.alertKinds) && row.alertKinds.includes('startingSoon')
}
