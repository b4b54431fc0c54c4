/** Windows keeps no more of a toast's tag or group. */
const longest = 64
const prefix = 47

/** The tag or group for an identifier: the identifier itself, or a short form that no other shares. */
export function toastTag(identifier: string): string {
  if (identifier.length <= longest) return identifier
  return `${identifier.slice(0, prefix)}~${fnv1a64(identifier)}`
}

/** FNV-1a over the text's UTF-8 bytes, as 16 hexadecimal digits. */
export function fnv1a64(text: string): string {
  let hash = 14695981039346656037n
  for (const byte of Buffer.from(text)) hash = BigInt.asUintN(64, (hash ^ BigInt(byte)) * 1099511628211n)
  return hash.toString(16).padStart(16, '0')
}
