/*
 * Keeps one reading of the system and tells listeners when a newer one differs. `start` ties
 * `refresh` to a timer and to Electron's colour and theme events; each refresh reads everything
 * anew through readSystemInfo and replaces the stored value only if something has changed. Accent
 * and motion settings that cannot be read fall back to a default.
 */
import { release } from 'node:os'
import { app, nativeTheme, systemPreferences } from 'electron'
import { Emitter } from '../../core/base/Emitter'
import { sameValue } from '../../core/base/values'
import { MINUTE } from '../../core/time/iso'
import type { LinuxDisplay, SystemInfo } from '../../shared/SystemInfo'
import { accentHex, localeTag, regionOf, supportsBackdrop, testMotionOverride } from './readings'
import { systemTimeZone } from './systemTimeZone'

/** What the system says now, announced whenever something in it changes. */
export class SystemInfoSource {
  /** In milliseconds. Animations, region, locale and time zone have no event of their own. */
  static readonly pollMs = MINUTE

  private readonly changes = new Emitter<SystemInfo>()
  /**
   * Filled by the constructor, so `info` has an answer before `start`.
   */
  private current: SystemInfo
  /**
   * Set exactly while the source is started, which `start` uses to tell a second call.
   */
  private unsubscribe: (() => void) | undefined

  constructor(private readonly linuxDisplay: LinuxDisplay | undefined) {
    this.current = readSystemInfo(linuxDisplay)
  }

  get info(): SystemInfo {
    return this.current
  }

  onChange(listener: (info: SystemInfo) => void): () => void {
    return this.changes.on(listener)
  }

  start(): void {
    // Starting twice would overwrite `unsubscribe`, and the first timer and listeners could no
    // longer be removed.
    if (this.unsubscribe) return
    // One function for all, since `off` removes only the very function that was given to `on`.
    const refresh = () => this.refresh()
    const timer = setInterval(refresh, SystemInfoSource.pollMs)
    // Polling alone must not keep the process alive.
    timer.unref()
    nativeTheme.on('updated', refresh)
    const tellsColours = process.platform === 'win32'
    if (tellsColours) {
      systemPreferences.on('accent-color-changed', refresh)
      systemPreferences.on('color-changed', refresh)
    }
    this.unsubscribe = () => {
      clearInterval(timer)
      nativeTheme.off('updated', refresh)
      if (!tellsColours) return
      systemPreferences.off('accent-color-changed', refresh)
      systemPreferences.off('color-changed', refresh)
    }
  }

  stop(): void {
    this.unsubscribe?.()
    this.unsubscribe = undefined
  }

  refresh(): void {
    const info = readSystemInfo(this.linuxDisplay)
    // Each reading is a new object, so the contents are compared and not the identity.
    if (sameValue(info, this.current)) return
    // Stored before it is announced, so a listener that reads `info` gets the new value.
    this.current = info
    this.changes.emit(info)
  }
}

export function readSystemInfo(linuxDisplay: LinuxDisplay | undefined): SystemInfo {
  // Any platform besides Windows and macOS counts as Linux: "freebsd" gives "linux".
  const platform = process.platform === 'win32' || process.platform === 'darwin' ? process.platform : 'linux'
  const locale = localeTag(app.getSystemLocale() || app.getLocale())
  const accentColor = platform === 'linux' ? undefined : readAccent()
  const region = regionOf(app.getLocaleCountryCode(), locale)
  // Accent, region and display are left out when there is none, so their keys are absent and not
  // undefined.
  return {
    platform,
    appVersion: app.getVersion(),
    theme: nativeTheme.shouldUseDarkColors ? 'dark' : 'light',
    highContrast: nativeTheme.inForcedColorsMode,
    ...(accentColor && { accentColor }),
    reducedMotion: readReducedMotion(),
    ...(region && { region }),
    locale,
    timeZone: systemTimeZone(),
    backdropMaterials: supportsBackdrop(process.platform, release()),
    ...(linuxDisplay && { linuxDisplay }),
  }
}

function readAccent(): string | undefined {
  try {
    return accentHex(systemPreferences.getAccentColor())
  } catch {
    return undefined
  }
}

function readReducedMotion(): boolean {
  const override = testMotionOverride(app.isPackaged, process.env.TALLYFIN_TEST_MOTION)
  // False is a valid override as well, hence the comparison with undefined.
  if (override !== undefined) return override
  try {
    return systemPreferences.getAnimationSettings().prefersReducedMotion
  } catch {
    return false
  }
}
