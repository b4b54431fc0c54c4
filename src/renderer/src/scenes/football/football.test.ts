import { expect, test } from 'vitest'
import { AnimationRegistry } from '../../../../core/animations/AnimationRegistry'
import { portedScene } from '../sceneRegistry'

test('every moment of football that is drawn has its scene', () => {
  const recipes = AnimationRegistry.shared.recipes.filter(
    ({ key, enabled }) => key.sport === 'football' && enabled,
  )
  expect(recipes.length).toBeGreaterThan(30)
  expect(recipes.filter(({ id }) => !portedScene(id)).map(({ id }) => id)).toEqual([])
})
