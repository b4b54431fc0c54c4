/*
 * Checks which period a detail text stands for by counting the bars that the scene draws. Played
 * bars are told by a fill of opacity 0.8 and coming ones by a stroke of 0.35, so these values are
 * tied to the scene's.
 */
import { expect, test } from 'vitest'
import { moment } from '../../../../../testing/moment'
import { presentation } from '../../../../../testing/presentation'
import { drawn } from '../../testing/drawn'
import { periodEndScene } from './periodEndScene'

test.each([
  [' 1st ', 0, 2],
  ['2nd', 1, 1],
  ['3RD', 2, 0],
  ['OT', 2, 0],
  ['so', 2, 0],
  ['23rd', 0, 2],
  [undefined, 0, 2],
])('the end of %s follows %i periods and leaves %i to come', (detailText, before, after) => {
  const { context } = moment('period_end')
  const look = presentation(moment('period_end', { context: { ...context, detailText } }))
  const size = { width: 150, height: 78 }
  // A minute after the start, so that the beats are over.
  const marks = drawn((canvas) => periodEndScene.stages[0]!.draw(canvas, size, look, look.startedAt + 60_000))
  const played = marks.filter(({ kind, alpha }) => kind === 'fill' && alpha === 0.8)
  const toCome = marks.filter(({ kind, alpha }) => kind === 'stroke' && alpha === 0.35)
  expect([played.length, toCome.length]).toEqual([before, after])
})
