import { expect, test } from 'vitest'
import { moment } from '../../../../../testing/moment'
import { presentation } from '../../../../../testing/presentation'
import { drawn } from '../../testing/drawn'
import { periodEndScene as footballPeriodEnd } from '../americanFootball/periodEndScene'
import { periodEndScene as basketballPeriodEnd } from '../basketball/periodEndScene'
import { periodEndScene as hockeyPeriodEnd } from '../iceHockey/periodEndScene'

test.each([
  [basketballPeriodEnd, 'Q3', 2, 1],
  [basketballPeriodEnd, '2OT', 3, 0],
  [basketballPeriodEnd, '1H', 0, 1],
  [basketballPeriodEnd, ' 2h ', 1, 0],
  [basketballPeriodEnd, undefined, 0, 3],
  [footballPeriodEnd, 'Q3', 2, 1],
  [footballPeriodEnd, 'SHOOT', 0, 3],
  [hockeyPeriodEnd, ' 1st ', 0, 2],
  [hockeyPeriodEnd, '2nd', 1, 1],
  [hockeyPeriodEnd, '3RD', 2, 0],
  [hockeyPeriodEnd, 'OT', 2, 0],
  [hockeyPeriodEnd, 'so', 2, 0],
  [hockeyPeriodEnd, '23rd', 0, 2],
  [hockeyPeriodEnd, undefined, 0, 2],
])(
  'the end of a period shows what was played and what is to come (%#: %s)',
  (scene, detailText, before, after) => {
    const { context } = moment('period_end')
    const look = presentation(moment('period_end', { context: { ...context, detailText } }))
    const size = { width: 150, height: 78 }
    const marks = drawn((canvas) => scene.stages[0]!.draw(canvas, size, look, look.startedAt + 60_000))
    const played = marks.filter(({ kind, alpha }) => kind === 'fill' && alpha === 0.8)
    const toCome = marks.filter(({ kind, alpha }) => kind === 'stroke' && alpha === 0.35)
    expect([played.length, toCome.length]).toEqual([before, after])
  },
)
