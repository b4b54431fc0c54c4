/** A canonical language tag; American English where the system names no valid one. */
export function localeTag(locale: string): string {
  const fallback = 'en-US'
  const tag = locale.trim().replaceAll('_', '-')
  if (tag === '') return fallback
  try {
    return Intl.getCanonicalLocales(tag)[0] ?? fallback
  } catch {
    return fallback
  }
}

/** "#RRGGBB" of a colour with or without "#" and alpha. */
export function accentHex(colour: unknown): string | undefined {
  const digits = typeof colour === 'string' && /^#?([0-9a-f]{6})([0-9a-f]{2})?$/i.exec(colour.trim())?.[1]
  return digits ? `#${digits.toUpperCase()}` : undefined
}

export function regionOf(countryCode: string, locale: string): string | undefined {
  const code = countryCode.trim().toUpperCase()
  if (/^[A-Z]{2}$/.test(code)) return code
  return /^[a-z]{2,3}[-_](?:[a-z]{4}[-_])?([a-z]{2})(?![a-z0-9_])/i.exec(locale)?.[1]?.toUpperCase()
}

/** Whether the system draws Mica and acrylic: Windows 11 22H2 and later. */
export function supportsBackdrop(platform: string, kernelRelease: string): boolean {
  const [major, , build] = kernelRelease.split('.').map((part) => Number.parseInt(part, 10))
  return platform === 'win32' && major! >= 10 && (build ?? 0) >= 22621
}

/** What a development run's environment says about reduced motion. */
export function testMotionOverride(isPackaged: boolean, value: string | undefined): boolean | undefined {
  if (isPackaged) return undefined
  return value === 'off' ? true : value === 'on' ? false : undefined
}
