/*
 * Checks how team names become matching keys and codes, and how the sport table words a start and
 * leagues are ranked.
 */
import { describe, expect, it } from 'vitest'
import { SportStyle } from '../model/SportStyle'
import { PeriodSportLeagues } from './PeriodSportLeagues'
import { ShortName } from './ShortName'

describe('names of teams', () => {
  // "FC" alone survives because a name of nothing but club forms keeps them. Digits count in the
  // key but not in the code, so "1899" has no letters left and returns whole.
  it.each([
    ['FC Barcelona', 'barcelona', 'BAR'],
    ['Real Madrid', 'real madrid', 'RMA'],
    ['AS Roma', 'roma', 'ROM'],
    ['FC', 'fc', 'FC'],
    ['100 Thieves', '100 thieves', 'THI'],
    ['1899', '1899', '1899'],
    ['Brøndby IF', 'brondby', 'BRO'],
    ['Weiß-Blau', 'weiss blau', 'WBL'],
    ['', '', ''],
  ])('%j is matched by %j and abbreviated %j', (name, key, code) => {
    expect([ShortName.key(name), ShortName.abbreviate(name)]).toEqual([key, code])
  })
})

describe('the sport table', () => {
  it('capitalises a start and ranks leagues by their whole id', () => {
    expect(SportStyle.startPhraseCapitalized(SportStyle.of('basketball'))).toBe('Tips off')
    // Two of the ids share the number 44185 and still rank apart, so the prefix has to count.
    expect(
      ['nb:lg:1', 'ih:lg:44185', 'ru:lg:44185', 'fo:lg:1', 'fb:lg:1'].map(PeriodSportLeagues.rank),
    ).toEqual([0, 6, 14, 64, 65])
  })
})
