/** What may follow the name of a home folder. */
const stops = String.raw`\\/"'\s:;,)\]}>`

/** Any profile of Windows: other people's, the short form of a long name, and one escaped in an address. */
export const windowsProfilePattern = new RegExp(
  String.raw`[a-z](?::|%3A)(?:[\\/]|%5C|%2F)+Users(?:[\\/]|%5C|%2F)+(?:(?!%5C|%2F)[^${stops}])+`,
  'gi',
)

/** Any home of Linux, but no "/home/" in the middle of a longer path or of a web address. */
export const linuxHomePattern = /(?<![a-z0-9_.~-])(?:\/|%2F)home(?:\/|%2F)(?:(?!%2F)[^/"'\s:;,)\]}>])+/gi

/** Finds the very home folder, written with either slash, in either case or escaped; nothing for a bare root. */
export function homePattern(home: string): RegExp | undefined {
  const path = home.trim().replace(/[\\/]+$/, '')
  const segments = path.split(/[\\/]+/).filter((segment) => segment !== '')
  if (segments.length < 2) return undefined
  const slashes = String.raw`[\\/]+`
  const names = segments.map((segment) => `(?:${literal(segment)}|${literal(encodeURI(segment))})`)
  const start = /^[\\/]/.test(path) ? slashes : ''
  // Without an end, the home of "user1" would begin that of "user10".
  return new RegExp(`${start}${names.join(slashes)}(?=$|[${stops}])`, 'gi')
}

/** Writes "~" for every match in the texts of a value. Its lists and records are changed in place. */
export function tidy<T>(value: T, patterns: readonly RegExp[], level = 0): T {
  if (typeof value === 'string') {
    return patterns.reduce<string>((text, pattern) => text.replace(pattern, '~'), value) as T
  }
  if (level > 16 || !isPlain(value)) return value
  const members: Record<string, unknown> = value
  for (const key of Object.keys(members)) members[key] = tidy(members[key], patterns, level + 1)
  return value
}

function isPlain(value: unknown): value is Record<string, unknown> {
  if (typeof value !== 'object' || value === null) return false
  const prototype = Object.getPrototypeOf(value)
  return Array.isArray(value) || prototype === null || prototype === Object.prototype
}

function literal(text: string): string {
  return text.replace(/[\\^$.*+?()[\]{}|/-]/g, String.raw`\$&`)
}
