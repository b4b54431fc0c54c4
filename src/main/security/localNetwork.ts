const localNameSuffixes = ['.localhost', '.local', '.internal', '.lan', '.home.arpa']

/** Whether a host names this computer. */
export function isLoopbackHost(host: string): boolean {
  const name = host.toLowerCase().replace(/\.$/, '')
  return (
    name === 'localhost' ||
    name.endsWith('.localhost') ||
    name === '[::1]' ||
    name === '0.0.0.0' ||
    // The IPv4-mapped form, as addresses are written once parsed.
    /^\[::ffff:7f[0-9a-f]{2}:[0-9a-f]{1,4}\]$/.test(name) ||
    /^127(\.\d{1,3}){3}$/.test(name)
  )
}

/** Whether a host names this computer or a device of the person's network, judged by how it is written. */
export function isLocalNetworkHost(host: string): boolean {
  const name = host.toLowerCase().replace(/\.+$/, '')
  if (name.startsWith('[')) {
    const groups = ipv6Groups(name)
    return groups === undefined || isLocalIPv6(groups)
  }
  const octets = ipv4Octets(name)
  if (octets) return isLocalIPv4(octets)
  return !name.includes('.') || localNameSuffixes.some((suffix) => name.endsWith(suffix))
}

type IPv4 = readonly [number, number, number, number]

function ipv4Octets(text: string): IPv4 | undefined {
  if (!/^\d{1,3}(\.\d{1,3}){3}$/.test(text)) return undefined
  const octets = text.split('.').map(Number)
  return octets.every((octet) => octet <= 255) ? (octets as unknown as IPv4) : undefined
}

/** This network, private, shared, link-local, protocol, benchmarking, multicast and reserved addresses. */
function isLocalIPv4([a, b, c]: IPv4): boolean {
  return (
    [0, 10, 127].includes(a) ||
    a >= 224 ||
    (a === 100 && b >= 64 && b <= 127) ||
    (a === 169 && b === 254) ||
    (a === 172 && b >= 16 && b <= 31) ||
    (a === 192 && b === 168) ||
    (a === 192 && b === 0 && c === 0) ||
    (a === 198 && (b === 18 || b === 19))
  )
}

/** The eight groups of a bracketed IPv6 address. */
function ipv6Groups(host: string): number[] | undefined {
  if (!host.endsWith(']')) return undefined
  let text = host.slice(1, -1)
  const dotted = /^(.*:)(\d+\.\d+\.\d+\.\d+)$/.exec(text)
  if (dotted) {
    const octets = ipv4Octets(dotted[2]!)
    if (!octets) return undefined
    const [a, b, c, d] = octets
    text = `${dotted[1]}${((a << 8) | b).toString(16)}:${((c << 8) | d).toString(16)}`
  }
  const halves = text.split('::')
  if (halves.length > 2) return undefined
  const [before, after] = halves.map((half) => (half === '' ? [] : half.split(':')))
  const missing = 8 - before!.length - (after?.length ?? 0)
  if (after ? missing < 1 : missing !== 0) return undefined
  const groups = [...before!, ...Array<string>(missing).fill('0'), ...(after ?? [])]
  return groups.every((group) => /^[0-9a-f]{1,4}$/.test(group))
    ? groups.map((group) => Number.parseInt(group, 16))
    : undefined
}

function isLocalIPv6(groups: readonly number[]): boolean {
  const [g0, g1, g2, g3, g4, g5, g6, g7] = groups as [
    number,
    number,
    number,
    number,
    number,
    number,
    number,
    number,
  ]
  const holdsLocal = (high: number, low: number) => isLocalIPv4([high >> 8, high & 255, low >> 8, low & 255])
  const startsWithZeros = g0 === 0 && g1 === 0 && g2 === 0 && g3 === 0
  // IPv4 compatible, mapped and translated.
  if (startsWithZeros && g4 === 0 && (g5 === 0 || g5 === 0xffff)) return holdsLocal(g6, g7)
  if (startsWithZeros && g4 === 0xffff && g5 === 0) return holdsLocal(g6, g7)
  if (g0 === 0x64 && g1 === 0xff9b) {
    // NAT64: the well-known prefix, and the one where the local network chooses where the IPv4 address sits.
    if (g2 === 0 && g3 === 0 && g4 === 0 && g5 === 0) return holdsLocal(g6, g7)
    if (g2 === 1) return true
  }
  // 6to4.
  if (g0 === 0x2002) return holdsLocal(g1, g2)
  // Unique local, link-local, site-local and multicast.
  return (
    (g0 & 0xfe00) === 0xfc00 ||
    (g0 & 0xffc0) === 0xfe80 ||
    (g0 & 0xffc0) === 0xfec0 ||
    (g0 & 0xff00) === 0xff00
  )
}
