/*
 * Checks when system readings are announced and how raw values are normalised, with Electron
 * replaced by a mock whose theme the test controls. One SystemInfoSource goes through start,
 * events, a poll and stop on fake timers; the tables after it try the functions of `readings`
 * alone. The expected values are those of a run on Linux.
 */
import { EventEmitter } from 'node:events'
import { afterEach, expect, it, test, vi } from 'vitest'
import type { SystemInfo } from '../../shared/SystemInfo'
import { accentHex, localeTag, regionOf, supportsBackdrop, testMotionOverride } from './readings'
import { SystemInfoSource } from './SystemInfoSource'

/**
 * vi.mock is moved above the imports, so what its factory refers to has to be hoisted as well. The
 * theme must be set before a source is built, because the constructor already reads it.
 */
const electron = vi.hoisted(() => ({
  theme: undefined as never as EventEmitter & { isDark: boolean; isForced: boolean },
}))
vi.mock('electron', () => ({
  app: {
    isPackaged: true,
    getVersion: () => '1.2.0',
    getSystemLocale: () => '',
    getLocale: () => 'en_au',
    getLocaleCountryCode: () => '',
  },
  nativeTheme: {
    get shouldUseDarkColors() {
      return electron.theme.isDark
    },
    get inForcedColorsMode() {
      return electron.theme.isForced
    },
    // Stronger colours are wanted, which is no contrast theme yet.
    shouldUseHighContrastColors: true,
    on: (name: string, listener: () => void) => electron.theme.on(name, listener),
    off: (name: string, listener: () => void) => electron.theme.off(name, listener),
  },
  systemPreferences: {
    // A reading that throws has to end as "no reduced motion", not as a failed start.
    getAnimationSettings() {
      throw new Error('unknown')
    },
  },
}))

afterEach(() => {
  vi.unstubAllEnvs()
  vi.useRealTimers()
})

it('announces what has changed, and nothing else', () => {
  vi.useFakeTimers()
  vi.stubEnv('TZ', 'Europe/Berlin')
  electron.theme = Object.assign(new EventEmitter(), { isDark: false, isForced: false })
  const linuxDisplay = { waylandSession: false, nativeWayland: false, waylandChoice: false }
  const source = new SystemInfoSource(linuxDisplay)
  const announced: SystemInfo[] = []
  source.onChange((info) => announced.push(info))
  source.start()
  // A second start must add no timer or listener; the counts at the end would show one left over.
  source.start()
  expect(source.info).toEqual({
    platform: 'linux',
    appVersion: '1.2.0',
    theme: 'light',
    highContrast: false,
    reducedMotion: false,
    region: 'AU',
    locale: 'en-AU',
    timeZone: 'Europe/Berlin',
    backdropMaterials: false,
    linuxDisplay,
  })

  // Neither an event nor a direct refresh announces readings that are unchanged.
  electron.theme.emit('updated')
  source.refresh()
  expect(announced).toEqual([])
  Object.assign(electron.theme, { isDark: true, isForced: true })
  electron.theme.emit('updated')
  vi.stubEnv('TZ', 'Asia/Tokyo')
  // The time zone has no event, so it is noticed at the next poll. The theme event came before the
  // zone changed, which is why the first announcement still says Berlin.
  vi.advanceTimersByTime(60_000)
  expect(announced.map(({ theme, highContrast, timeZone }) => [theme, highContrast, timeZone])).toEqual([
    ['dark', true, 'Europe/Berlin'],
    ['dark', true, 'Asia/Tokyo'],
  ])
  expect(announced[1]!.linuxDisplay).toBe(linuxDisplay)

  source.stop()
  source.stop()
  expect(electron.theme.listenerCount('updated')).toBe(0)
  expect(vi.getTimerCount()).toBe(0)
})

// Eight digits carry the opacity in the last two, which are cut off. Five digits or a colour name
// give undefined.
test.each([
  ['0078d4ff', '#0078D4'],
  [' #0078D4 ', '#0078D4'],
  ['0078d', undefined],
  ['red', undefined],
  [undefined, undefined],
])('the accent %s reads as %s', (colour, hex) => {
  expect(accentHex(colour)).toBe(hex)
})

// A country code of two letters wins over the locale. "001" and "419" stand for areas larger than
// a country: the first gives way to the CN of its locale, the second yields no region.
test.each([
  ['de', 'en-US', 'DE'],
  ['', 'en-AU', 'AU'],
  ['001', 'zh-Hans-CN', 'CN'],
  ['', 'es-419', undefined],
  ['', 'de', undefined],
])('country "%s" and locale %s mean the region %s', (code, locale, region) => {
  expect(regionOf(code, locale)).toBe(region)
})

// Tags come out in their canonical form, so the old "iw" for Hebrew becomes "he"; what cannot be
// parsed falls back to "en-US".
test.each([
  ['en_au', 'en-AU'],
  ['iw', 'he'],
  ['', 'en-US'],
  ['not a tag', 'en-US'],
])('the locale "%s" is %s', (locale, tag) => {
  expect(localeTag(locale)).toBe(tag)
})

test('window materials come with Windows 11 22H2', () => {
  expect(supportsBackdrop('win32', '10.0.22621')).toBe(true)
  expect(supportsBackdrop('win32', '10.0.22000')).toBe(false)
  // Without a third part there is no build number to compare.
  expect(supportsBackdrop('win32', '10.0')).toBe(false)
  expect(supportsBackdrop('linux', '10.0.22621')).toBe(false)
})

test('only a development run is told about motion by its environment', () => {
  // The word speaks of motion and the result of reducing it, so "off" gives true.
  expect([testMotionOverride(false, 'off'), testMotionOverride(false, 'on')]).toEqual([true, false])
  expect([testMotionOverride(true, 'off'), testMotionOverride(false, 'yes')]).toEqual([undefined, undefined])
})
