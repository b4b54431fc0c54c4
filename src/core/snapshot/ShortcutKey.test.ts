/*
 * Checks that a match id comes back whole from a run's key, and that text of any other tested
 * shape names no match.
 */
import { expect, it } from 'vitest'
import { ShortcutKey } from './ShortcutKey'

it('names a run by its match, whose id may hold colons', () => {
  expect(ShortcutKey.eventId(ShortcutKey.of('fb:m:1', 'kickOff'))).toBe('fb:m:1')
  for (const other of [
    'shortcut:reminder',
    'shortcut::reminder',
    'shortcut:fb:m:1',
    'rem:fb:m:1:reminder',
    '',
  ]) {
    expect(ShortcutKey.eventId(other)).toBeUndefined()
  }
})
