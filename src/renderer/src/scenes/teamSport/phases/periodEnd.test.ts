/*
 * Checks how the period end scenes of three sports turn a period label into marks for periods
 * played and periods still to come. Each row makes a period_end moment with its own label, records
 * what the scene's first stage draws, and counts the marks by kind and strength.
 */
import { expect, test } from 'vitest'
import { moment } from '../../../../../testing/moment'
import { presentation } from '../../../../../testing/presentation'
import { drawn } from '../../testing/drawn'
import { AmericanFootballPeriodEndScene } from '../americanFootball/AmericanFootballPeriodEndScene'
import { BasketballPeriodEndScene } from '../basketball/BasketballPeriodEndScene'
import { IceHockeyPeriodEndScene } from '../iceHockey/IceHockeyPeriodEndScene'

// The two counts leave out the period that has just ended, so Q3 gives 2 and 1. Labels match in
// either case and with spaces around them, while one such as 23rd counts like a missing label.
test.each([
  [BasketballPeriodEndScene, 'Q3', 2, 1],
  [BasketballPeriodEndScene, '2OT', 3, 0],
  [BasketballPeriodEndScene, '1H', 0, 1],
  [BasketballPeriodEndScene, ' 2h ', 1, 0],
  [BasketballPeriodEndScene, undefined, 0, 3],
  [AmericanFootballPeriodEndScene, 'Q3', 2, 1],
  [AmericanFootballPeriodEndScene, 'SHOOT', 0, 3],
  [IceHockeyPeriodEndScene, ' 1st ', 0, 2],
  [IceHockeyPeriodEndScene, '2nd', 1, 1],
  [IceHockeyPeriodEndScene, '3RD', 2, 0],
  [IceHockeyPeriodEndScene, 'OT', 2, 0],
  [IceHockeyPeriodEndScene, 'so', 2, 0],
  [IceHockeyPeriodEndScene, '23rd', 0, 2],
  [IceHockeyPeriodEndScene, undefined, 0, 2],
])(
  'the end of a period shows what was played and what is to come (%#: %s)',
  (scene, detailText, before, after) => {
    const { context } = moment('period_end')
    const look = presentation(moment('period_end', { context: { ...context, detailText } }))
    const size = { width: 150, height: 78 }
    // A minute after the start, so that the marks are counted late in the scene.
    const marks = drawn((canvas) => scene.stages[0]!.draw(canvas, size, look, look.startedAt + 60_000))
    // The strengths are compared exactly: a change to 0.8 or 0.35 in a scene changes these counts.
    const played = marks.filter(({ kind, alpha }) => kind === 'fill' && alpha === 0.8)
    const toCome = marks.filter(({ kind, alpha }) => kind === 'stroke' && alpha === 0.35)
    expect([played.length, toCome.length]).toEqual([before, after])
  },
)
