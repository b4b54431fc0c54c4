/** The address of a file by its full path, in the form of either system; nothing for any other path. */
export function fileUrlOf(path: string): string | undefined {
  const drive = /^([A-Za-z]):[\\/](.*)$/s.exec(path)
  if (drive) return `file:///${drive[1]!.toUpperCase()}:/${encoded(drive[2]!, /[\\/]+/)}`
  const share = /^\\\\([^\\]+)\\(.+)$/s.exec(path)
  if (share) return `file://${encodeURIComponent(share[1]!)}/${encoded(share[2]!, /\\+/)}`
  return path.startsWith('/') ? `file:///${encoded(path, '/')}` : undefined
}

function encoded(path: string, separator: string | RegExp): string {
  return path
    .split(separator)
    .filter((segment) => segment !== '')
    .map(encodeURIComponent)
    .join('/')
}
