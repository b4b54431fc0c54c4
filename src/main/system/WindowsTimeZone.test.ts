/*
 * Follows the zone that Windows reports through a series of changes, with both system functions
 * replaced by JavaScript ones. The test swaps the facts variable between looks, and each look
 * compares what it reads with what the look before it found.
 */
import koffi from 'koffi'
import { expect, test } from 'vitest'
import type { ForeignFunctions } from './foreignFunctions'
import { WindowsTimeZone } from './WindowsTimeZone'

test('a changed zone is told once, by its name where the person is from', () => {
  let facts = { Bias: 0, TimeZoneKeyName: 'GMT Standard Time', DynamicDaylightTimeDisabled: 0 }
  const names: Record<string, string> = {
    'W. Europe Standard Time, NL': 'Europe/Amsterdam',
    'Tokyo Standard Time, NL': 'Asia/Tokyo',
  }
  const functions: Record<string, (...values: never[]) => unknown> = {
    // Fills the object it is given, as the native call fills its out parameter.
    GetDynamicTimeZoneInformation: (information: object) => Object.assign(information, facts) && 1,
    // Writes UTF-16 units to the caller's buffer and returns their number. An unknown key gives 0,
    // which ends up as undefined.
    ucal_getTimeZoneIDForWindowsID: (key: string, length: number, region: string, units: Uint16Array) => {
      const name = names[`${key.slice(0, length)}, ${region}`] ?? ''
      units.set([...name].map((letter) => letter.charCodeAt(0)))
      return name.length
    },
  }
  const load = () => ({ func: (name: string) => functions[name] })
  // The type builders are koffi's own; only load is replaced, so no DLL is opened.
  const zone = new WindowsTimeZone({ ...koffi, load } as unknown as ForeignFunctions)
  const look = () => zone.lookForChange('NL')

  expect(look()).toBeUndefined()
  facts = { ...facts, Bias: -60, TimeZoneKeyName: 'W. Europe Standard Time' }
  expect([look(), look()]).toEqual(['Europe/Amsterdam', undefined])
  // The clocks no longer change there.
  facts = { ...facts, DynamicDaylightTimeDisabled: 1 }
  // The sign in these names is reversed: a Bias of -60 minutes is one hour ahead of UTC and gives
  // Etc/GMT-1.
  expect(look()).toBe('Etc/GMT-1')
  facts = { Bias: -540, TimeZoneKeyName: 'Tokyo Standard Time', DynamicDaylightTimeDisabled: 0 }
  expect(look()).toBe('Asia/Tokyo')
  facts = { ...facts, TimeZoneKeyName: '' }
  expect(look()).toBeUndefined()
})
