/*
 * Checks the summary of a picker of favourite sports as picks are added, then how taking one out
 * changes the ranks that are read aloud.
 */
import { expect, it } from 'vitest'
import type { Sport } from '../../model/Sport'
import { SportStyle } from '../../model/SportStyle'
import { FavouriteSports } from './FavouriteSports'

it('words the picks of favourite sports', () => {
  const summary = (...list: Sport[]) => FavouriteSports.summary(list, (sport) => SportStyle.of(sport).name)
  expect(summary()).toBe('Pick as many as you like, or none')
  expect(summary('football')).toBe('Football first')
  expect(summary('football', 'esports')).toBe('Football first, then Esports')
  expect(summary('football', 'esports', 'cricket', 'tennis')).toBe(
    'Football first, then Esports, Cricket and Tennis',
  )
  const picked = FavouriteSports.toggled('esports', ['football', 'esports', 'cricket'])
  // Taking out esports moves cricket from third to second, as a rank is just the place in the
  // list.
  expect(picked).toEqual(['football', 'cricket'])
  // The written-out ordinals end at ten, so 11 falls back to the number with "th".
  const spoken = [FavouriteSports.rank('cricket', picked), undefined, 10, 11]
  expect(spoken.map(FavouriteSports.accessibilityValue)).toEqual([
    'picked second',
    'not picked',
    'picked tenth',
    'picked 11th',
  ])
})
