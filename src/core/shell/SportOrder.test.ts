/*
 * Checks that served favourites lead the order and that Browse keeps a picked sport only while it
 * is served.
 */
import { describe, expect, it } from 'vitest'
import type { Sport } from '../model/Sport'
import { SportOrder } from './SportOrder'

describe('sports in the order a person likes them', () => {
  const served: Sport[] = ['football', 'esports', 'cricket']

  it('starts with the served favourites', () => {
    // Tennis is not served and drops out; the repeated cricket appears once.
    expect(SportOrder.ordered(served, ['cricket', 'tennis', 'cricket'])).toEqual([
      'cricket',
      'football',
      'esports',
    ])
    expect(SportOrder.firstSport([], ['cricket'])).toBe('football')
  })

  it('leaves Browse on a picked sport while it is served', () => {
    expect(SportOrder.browseSport('esports', true, served, ['cricket'])).toBe('esports')
    expect(SportOrder.browseSport('esports', false, served, ['cricket'])).toBe('cricket')
    // Tennis was picked but is not served, so the first served sport replaces it.
    expect(SportOrder.browseSport('tennis', true, served, [])).toBe('football')
  })
})
