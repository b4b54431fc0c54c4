/*
 * Checks the sample moments made for recipes of the shared registry, and the colours of the sample
 * sides. Recipes are found by their full id, version included, so renaming one breaks its tests.
 * The time is fixed because it becomes part of the ids.
 */
import { describe, expect, test } from 'vitest'
import { AnimationRegistry } from '../../../animations/AnimationRegistry'
import { RGB } from '../../../theme/RGB'
import { SceneText } from '../SceneText'
import { AnimationPreview } from './AnimationPreview'

const now = Date.UTC(2026, 9, 18, 14)

function entry(recipeId: string, at = now) {
  // An unknown id makes `find` return undefined, and `entry` then throws while taking the recipe
  // apart.
  return AnimationPreview.entry(AnimationRegistry.shared.recipes.find(({ id }) => id === recipeId)!, at)
}

describe('a sample moment', () => {
  test('is that of its recipe in a match of its own', () => {
    expect(entry('football.goal.v1')).toMatchObject({
      id: `preview:fb:${now}:goal`,
      key: { sport: 'football', kind: 'goal' },
      side: 'home',
      beneficiarySide: 'home',
      scoreAfter: { home: 1, away: 0 },
      reasons: new Set(['teamFollow']),
      context: { homeName: 'Arsenal', awayName: 'Chelsea', minuteText: "34'", periodLabel: '1H' },
    })
    // Fractions of a millisecond are cut off for the id: 1.5 after `now` gives `now + 1`.
    expect(entry('football.goal.v1', now + 1.5).id).toBe(`preview:fb:${now + 1}:goal`)
    expect(entry('football.assist.v1').key.variant).toBe('assist')
  })

  test.each([
    ['american-football.field_goal.v1', 'away', 'Q3', 'Q3 7:42', '7 plays, 28 yards, 2:30', 14, 10],
    ['american-football.turnover.v1', 'away', 'Q3', 'Q3 7:42', 'Interception', 14, 10],
    ['basketball.buzzer_beater.v1', 'home', 'Q2', 'Q2 0.8', expect.stringContaining('26-foot'), 61, 58],
    ['basketball.period_end.v1', undefined, 'Q1', undefined, 'Q1', 35, 26],
    ['ice-hockey.goal.v1', 'home', '2nd', '2nd', undefined, 2, 1],
    ['cricket.wicket.v1', 'away', '2nd inns', '1.1 ov', 'lbw', 194, 10],
    ['rugby.conversion.v1', 'home', '1st half', '1st half', undefined, 14, 10],
    ['handball.resumed.v1', undefined, '2nd half', '2nd half', undefined, 27, 26],
    ['football.suspended.v1', undefined, undefined, "55'", undefined, 1, 0],
    ['esports.cs-go.map_result.v1', 'home', 'Map 2', undefined, 'Map 1', 1, 0],
  ])(
    'of %s stands as its sport’s samples say',
    (id, side, periodLabel, minuteText, detailText, home, away) => {
      const { side: actual, context } = entry(id)
      // Only the columns that a row fills in are compared here; the score is compared in each row.
      expect({ side: actual, ...context }).toMatchObject({
        ...(side && { side }),
        ...(periodLabel && { periodLabel }),
        ...(minuteText && { minuteText }),
        ...(detailText && { detailText }),
        score: { home, away },
      })
      // The match above passes over undefined columns, so this line makes sure that side, period
      // and clock are really absent there. An undefined detail stays unchecked.
      expect([actual, context.periodLabel, context.minuteText]).toEqual([side, periodLabel, minuteText])
    },
  )

  test('tells whom a wicket and an own goal help, and how a match was won', () => {
    // The sample's wicket states the away side, which is batting, so it helps the home side.
    expect(entry('cricket.wicket.v1').beneficiarySide).toBe('home')
    expect(entry('football.own_goal.v1').beneficiarySide).toBe('home')
    expect(SceneText.resultMargin(entry('cricket.result.v1'))).toBe('by 10 runs')
  })

  test('shows no score where the service reports only results', () => {
    const { context } = entry('esports.fifa.series_result.v1')
    // The title `fifa` makes the fixture one with results only.
    expect(context).toMatchObject({ resultOnly: true, score: {} })
    expect(context.periodLabel).toBeUndefined()
  })
})

test('a sport’s sample match has the colours that the bar would give it', () => {
  const blocks = (['football', 'tennis', 'cricket', 'esports'] as const).map((sport) => {
    const { homeBlock, awayBlock } = AnimationPreview.colours(sport)
    return [homeBlock, awayBlock].map((colour) => colour && RGB.hexString(colour))
  })
  expect(blocks[0]).toEqual(['#EF0107', '#034694'])
  expect(blocks[1]).toEqual(blocks[0])
  // Four sports give eight blocks. Tennis repeats football's two, which leaves six different ones.
  expect(new Set(blocks.flat()).size).toBe(6)
})
