/*
 * Checks in one table that initials survive stray spaces, single words, an empty name and
 * characters of several code units.
 */
import { expect, it } from 'vitest'
import { initials } from './initials'

it('initials are those of the first and the last name, in whole characters', () => {
  const names = ['Bukayo Saka', ' virgil  van dijk ', 'Rodri', 'x', '', '𝒜da 🇧🇷ito']
  expect(names.map(initials)).toEqual(['BS', 'VD', 'RO', 'X', '?', '𝒜🇧🇷'])
})
