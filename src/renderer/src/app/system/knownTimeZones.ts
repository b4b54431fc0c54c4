import { zoneName } from '../../../../core/time/zoneName'

let known: readonly string[] | undefined

/** Every zone of the system's database, which leaves out UTC. */
export function knownTimeZones(): readonly string[] {
  known ??= [...new Set([...(Intl.supportedValuesOf?.('timeZone') ?? []).map(zoneName), 'UTC'])].sort()
  return known
}
