/*
 * Guards two promises of the football scenes: each enabled football recipe has a ported scene, and
 * the cancelled scene keeps its marks below the top edge.
 */
import { expect, test } from 'vitest'
import { AnimationRegistry } from '../../../../core/animations/AnimationRegistry'
import { moment } from '../../../../testing/moment'
import { presentation } from '../../../../testing/presentation'
import { portedScene, sceneFor } from '../sceneRegistry'
import { drawn } from '../testing/drawn'

test('every moment of football that is drawn has its scene', () => {
  const recipes = AnimationRegistry.shared.recipes.filter(
    ({ key, enabled }) => key.sport === 'football' && enabled,
  )
  expect(recipes.length).toBeGreaterThan(30)
  expect(recipes.filter(({ id }) => !portedScene(id)).map(({ id }) => id)).toEqual([])
})

test('nothing of a cancelled match is ever cut off at the top', () => {
  const look = presentation(moment('cancelled'))
  const [stage] = sceneFor(look).stages
  // Steps of 10 ms, 0 to 1200 ms after the start.
  const tops = Array.from({ length: 121 }, (_, step) => {
    const date = look.startedAt + step * 10
    const marks = drawn((context) => stage!.draw(context, { width: 150, height: 78 }, look, date))
    // A stroke spreads half its width to either side of its path, so that half counts too; a fill
    // has no line and takes nothing off.
    return marks.map(({ path, line }) => path.boundingRect.minY - (line?.width ?? 0) / 2)
  })
  expect(Math.min(...tops.flat())).toBeGreaterThan(0)
})
