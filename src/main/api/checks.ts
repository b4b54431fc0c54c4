import { allFollowKind, type FollowKey } from '../../core/follows/FollowKey'
import { type CodecApi, isObject } from '../../core/json/codec'
import type { ParticipantRef } from '../../core/model/Participant'
import { isSport, type Sport } from '../../core/model/Sport'
import { chosenTimeZone } from '../../core/settings/settingsTimeZone'
import { isBrief, longestName } from '../../core/text/isBrief'

// What a page sends is read here before anything changes. Lengths count UTF-16 code units.

/** Fails the call. The words say what was wrong with it, as a page would put it: "an id". */
export function refuse(what: string): never {
  throw new Error(`Tallyfin refused ${what}.`)
}

export function isId(value: unknown): value is string {
  return isText(value, 200) && value !== ''
}

export function id(value: unknown, what = 'an id'): string {
  return isId(value) ? value : refuse(what)
}

export function flag(value: unknown, what = 'a switch'): boolean {
  return typeof value === 'boolean' ? value : refuse(what)
}

export function isText(value: unknown, longest: number): value is string {
  return typeof value === 'string' && value.length <= longest
}

export function text(value: unknown, longest: number, what: string): string {
  return isText(value, longest) ? value : refuse(what)
}

/** Whether it can be a name or a title, which may be empty. */
export function isName(value: unknown): value is string {
  return isText(value, longestName)
}

/** Whether the time-zone database has the zone. */
export function isTimeZone(timeZoneId: string): boolean {
  return chosenTimeZone({ timeZoneId }) !== undefined
}

/** Whether a text can name one of the program's sounds: no path can be made of it. */
export function isSoundName(value: unknown): value is string {
  return typeof value === 'string' && /^[a-z\d-]{1,40}$/.test(value)
}

/** What a person may type into a search. */
export function searchText(value: unknown): string {
  return text(value, 200, 'a search it cannot run')
}

export function decoded<T>({ decode }: Pick<CodecApi<T>, 'decode'>, value: unknown, what: string): T {
  const read = decode(value)
  return read !== undefined && isBrief(read) ? read : refuse(what)
}

export function sport(value: unknown): Sport {
  return isSport(value) ? value : refuse('a sport it does not know')
}

export function participant(value: unknown): ParticipantRef {
  if (!isObject(value) || !isId(value.id) || !isName(value.name) || value.name === '') {
    return refuse('a team it does not know')
  }
  const { id, name, shortName, countryCode } = value
  return {
    id,
    name,
    ...(isName(shortName) && { shortName }),
    ...(isName(countryCode) && { countryCode }),
  }
}

export function followKey(value: unknown): FollowKey {
  const kind = isObject(value) ? allFollowKind.find((known) => known === value.kind) : undefined
  return isObject(value) && kind && isId(value.id)
    ? { kind, id: value.id }
    : refuse('a follow it does not know')
}

/** A record with a reminder rule as its codec reads it: pages hold the rule's leads as records, files as numbers. */
export function storedForm(value: unknown): unknown {
  if (!isObject(value) || !isObject(value.reminder) || !Array.isArray(value.reminder.leads)) return value
  const leads = value.reminder.leads.map((lead) => (isObject(lead) ? lead.minutes : lead))
  return { ...value, reminder: { ...value.reminder, leads } }
}
