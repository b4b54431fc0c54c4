import { homePattern, linuxHomePattern, tidy, windowsProfilePattern } from './homeFolders'

/** The crash keys that say which process crashed, on what, in which version. The others say more than that. */
const keptCrashKeys = new Set(['ptype', 'process_type', 'platform', 'osarch', 'prod', 'ver', 'plat'])

type Members = Record<string, unknown>

/** Which crash-reporting service hears of a crash, and what it never hears. */
export const CrashReporting = {
  appId: 'com.tallyfin.windows',
  environment: 'production',

  appIdFor: (platform: string): string =>
    platform === 'linux' ? 'com.tallyfin.linux' : CrashReporting.appId,

  release: (appId: string, version: string): string => `${appId}@${version}`,

  /** The address that a build carries, unless this is a development run. */
  dsnToStart: (carried: string, isPackaged: boolean): string | undefined =>
    isPackaged ? CrashReporting.dsn(carried) : undefined,

  dsn(carried: string): string | undefined {
    const address = carried.trim()
    // A variable that the build never filled in.
    if (address.includes('$(') || !address.startsWith('https://')) return undefined
    return CrashReporting.parsedDsn(address, ['https:']) && address
  },

  /** The address of a service on the same computer, for a development run. */
  testDsn(value: string | undefined, isPackaged: boolean): string | undefined {
    const address = value?.trim()
    if (isPackaged || !address) return undefined
    const host = CrashReporting.parsedDsn(address, ['http:', 'https:'])?.hostname
    return host === '127.0.0.1' || host === 'localhost' ? address : undefined
  },

  /** The service's public key stands before the host, the project at the end of the path. */
  parsedDsn(address: string, schemes: readonly string[]): URL | undefined {
    if (!URL.canParse(address)) return undefined
    const url = new URL(address)
    const isWhole = url.hostname !== '' && url.username !== '' && !url.pathname.endsWith('/')
    return isWhole && schemes.includes(url.protocol) ? url : undefined
  },

  /** Takes out of an event, in place, whatever tells of the person or names the computer. */
  scrub<Event extends object>(event: Event, home: string, platform: string): Event {
    const members = event as Members
    delete members.server_name
    delete members.user
    delete members.request
    if (isRecord(members.contexts)) scrubContexts(members.contexts)
    const patterns = [homePattern(home), windowsProfilePattern, platform === 'linux' && linuxHomePattern]
    return tidy(
      event,
      patterns.filter((pattern) => pattern instanceof RegExp),
    )
  },
}

function scrubContexts(contexts: Members): void {
  const { device, app, electron } = contexts
  delete contexts.culture
  if (isRecord(device)) delete device.name
  if (isRecord(app)) delete app.device_app_hash
  if (!isRecord(electron)) return
  for (const name of Object.keys(electron)) {
    const key = /^crashpad\.(.*)$/s.exec(name)?.[1]
    if (key !== undefined && !keptCrashKeys.has(key)) delete electron[name]
  }
}

function isRecord(value: unknown): value is Members {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}
