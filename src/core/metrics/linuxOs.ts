/*
 * Turns the text of an os-release file into two names for a Linux: a short value for usage data
 * and a readable one for people. Both go through the same parser, and absent or unusable text ends
 * as "linux" or "Linux".
 */
import { lookUp } from '../base/lookUp'
import { prefixCodePoints } from '../text/characters'

/** What usage data says of a Linux, from the text of its os-release file: "linux.ubuntu.24.04". */
export function linuxOsValue(osRelease: string | undefined): string {
  const release = parse(osRelease)
  const [id, version] = ['ID', 'VERSION_ID'].map(
    (key) => /^[a-z0-9._-]*/.exec((lookUp(release, key) ?? '').toLowerCase())![0],
  )
  if (!id) return 'linux'
  // Dots are stripped after the cut, because cutting at 40 characters can itself leave one at the
  // end.
  return `linux.${id}${version && `.${version}`}`.slice(0, 40).replace(/\.+$/, '')
}

export function isLinuxOsValue(os: string): boolean {
  return os === 'linux' || os.startsWith('linux.')
}

/** The name that the feedback form shows: "Ubuntu 24.04.1 LTS". */
export function linuxPrettyName(osRelease: string | undefined): string {
  const release = parse(osRelease)
  const name = lookUp(release, 'NAME')
  const version = lookUp(release, 'VERSION_ID')
  const full = lookUp(release, 'PRETTY_NAME') || (name && version ? `${name} ${version}` : name) || 'Linux'
  // Counting code points keeps the cut from splitting a surrogate pair; the cut may end on a
  // space, hence the second trim.
  return prefixCodePoints(full.replace(/\p{Cc}/gu, '').trim(), 32).trimEnd() || 'Linux'
}

function parse(osRelease = ''): Record<string, string> {
  const lines = osRelease.split('\n').map((line) => line.trim())
  const pairs = lines.flatMap((line) => {
    const equals = line.indexOf('=')
    if (line.startsWith('#') || equals < 0) return []
    return [[line.slice(0, equals).trim(), unquoted(line.slice(equals + 1).trim())]]
  })
  // When a key occurs twice, the later line wins.
  return Object.fromEntries(pairs)
}

function unquoted(value: string): string {
  const [, double, single] = /^(?:"(.*)"|'(.*)')$/s.exec(value) ?? []
  // Backslash escapes are resolved inside double quotes only; single-quoted and bare values stay
  // as written.
  return double?.replace(/\\(["\\`$])/g, '$1') ?? single ?? value
}
