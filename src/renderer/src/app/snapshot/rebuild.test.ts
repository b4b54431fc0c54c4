/*
 * Checks that values built over a snapshot are kept for as long as their section is the same
 * object, that the Focus override leaves the stored settings alone, and which image paths become
 * addresses.
 */
import { expect, test } from 'vitest'
import { initialData } from '../../../../core/snapshot/AppStateData'
import { match } from '../../../../testing/match'
import { appSnapshot } from '../../../../testing/snapshot'
import { appStateOf, effectiveOf, imageURL } from './rebuild'

test('what a snapshot leaves alone is not built again', () => {
  const { sports } = initialData
  const before = appStateOf({ sports })
  const section = { sports, liveEvents: [match()] }
  // This section is a new object, so it gets a new state, but its `sports` are the same object and
  // so lead to the registry already built. `knownEvents` isn't in the section and keeps its
  // initial value.
  const after = appStateOf(section)
  expect(appStateOf(section)).toBe(after)
  expect(after).not.toBe(before)
  expect(after.registry).toBe(before.registry)
  expect([after.liveEvents, after.knownEvents]).toEqual([section.liveEvents, initialData.knownEvents])
})

test('the Focus override lies over the settings in force, not over the stored ones', () => {
  const { settings } = appSnapshot()
  const stored = { ...settings, focusOverride: { remindersOnly: false, muteSport: 'tennis' as const } }
  expect(effectiveOf(stored).mutedSports).toEqual(new Set(['tennis']))
  expect(stored.mutedSports).toEqual(new Set())
  // Both calls pass the same stored object, so the second gets the kept result.
  expect(effectiveOf(stored)).toBe(effectiveOf(stored))
})

test.each([
  ['https://a.example/b//', '/v1/img/team/1?size=2', 'https://a.example/b/v1/img/team/1?size=2'],
  ['https://a.example', '/v1/img', undefined],
  ['https://a.example', '/v1/img/../live', undefined],
  ['https://a.example', '/v1/img/team/.', undefined],
  ['https://a.example', 'https://b.example/v1/img/1', undefined],
  ['https://a.example', undefined, undefined],
])('%s and %s give %s', (base, path, address) => {
  expect(imageURL(base, path)).toBe(address)
})
