let known: readonly string[] | undefined

/** Every zone of the system's database; none where it can't list them. */
export function knownTimeZones(): readonly string[] {
  known ??= Intl.supportedValuesOf?.('timeZone') ?? []
  return known
}
