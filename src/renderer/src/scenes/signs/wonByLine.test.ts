/*
 * Checks the sentence that `wonByLine` forms for either side, and that it gives nothing without a
 * side or a usable name.
 */
import { expect, test } from 'vitest'
import { PresentationEntry } from '../../../../core/animations/PresentationEntry'
import { moment } from '../../../../testing/moment'
import { wonByLine } from './wonByLine'

test('the winner is named when the moment states one', () => {
  const line = (kind: 'forfeit' | 'correction', side?: 'home' | 'away', awayName = 'Natus Vincere') => {
    // Only the two names are replaced; the rest of the context stays as `make` built it.
    const { context, ...entry } = PresentationEntry.make(
      moment(kind, { key: { sport: 'esports', kind }, side }),
      new Set(),
    )
    return wonByLine({ ...entry, context: { ...context, homeName: 'G2 Esports', awayName } })
  }
  expect(line('forfeit', 'home')).toBe('Won by G2 Esports')
  expect(line('correction', 'away')).toBe('Won by Natus Vincere')
  expect(line('forfeit')).toBeUndefined()
  expect(line('forfeit', 'away', '  ')).toBeUndefined()
})
