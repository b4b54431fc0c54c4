import { StableHash } from '../../core/theme/StableHash'

/** Windows keeps no more of a toast's tag or group. */
const longest = 64
const prefix = 47

/** The tag or group for an identifier: the identifier itself, or a short form that no other shares. */
export function toastTag(identifier: string): string {
  if (identifier.length <= longest) return identifier
  return `${identifier.slice(0, prefix)}~${fnv1a64(identifier)}`
}

/** The text's hash as 16 hexadecimal digits. */
export function fnv1a64(text: string): string {
  return StableHash.fnv1a64(text).toString(16).padStart(16, '0')
}
