// @vitest-environment happy-dom
import { cleanup, render } from '@testing-library/react'
import { afterEach, describe, expect, test } from 'vitest'
import { AnimationRegistry } from '../../../core/animations/AnimationRegistry'
import type { ScenePresentation } from '../../../core/animations/ScenePresentation'
import { previewPresentation } from '../gallery/previewPresentation'
import type { Scene } from './Scene'
import { SceneHost } from './SceneHost'
import { scenePacks } from './scenePacks'
import { portedScene, sceneFor } from './sceneRegistry'
import { NeutralUpdateScene } from './shared/NeutralUpdateScene'
import { drawn } from './testing/drawn'
import { SceneHandClock } from './testing/SceneHandClock'

afterEach(cleanup)

/**
 * Kept as a list of pairs, not a map, because a map would swallow an id that two packs claim and
 * the check for duplicates could never fail.
 */
const scenes = Object.values(scenePacks).flatMap((pack) => Object.entries(pack.scenes))
const stages = scenes.filter(([, { stages }]) => stages.length > 0)

test('each scene belongs to one recipe, and each recipe that plays has its scene', () => {
  const { recipes: all } = AnimationRegistry.shared
  const recipes = all.map(({ id }) => id)
  const ids = scenes.map(([id]) => id)
  // Only enabled recipes need a scene, while a scene's id must belong to some recipe, enabled or
  // not. Empty lists are compared so that a failure prints the culprits.
  expect(all.filter(({ id, enabled }) => enabled && !ids.includes(id))).toEqual([])
  expect(ids.filter((id) => !recipes.includes(id))).toEqual([])
  expect(ids.filter((id, index) => ids.indexOf(id) !== index)).toEqual([])
})

test('what no pack draws plays as words alone', () => {
  // This one is found in the `shared` pack itself; the last line below gets the same scene through
  // the fallback in `sceneFor`.
  expect(portedScene('football.update.v1')).toBe(NeutralUpdateScene)
  expect(portedScene('football.shootout_scored.v1')).toBeUndefined()
  expect(sceneFor(sample('football.shootout_scored.v1'))).toBe(NeutralUpdateScene)
})

describe.runIf(stages.length > 0).each(stages)('the drawing of %s', (id, scene) => {
  const looks = (['home', 'away', 'none'] as const).map((side) => sample(id, { side }))
  // The home look without either colour, so each drawing must also manage when a side has none.
  const { homeColour, awayColour, ...colourless } = looks[0]!

  test('settles into a picture that stays, whoever plays', () => {
    for (const look of [...looks, colourless]) {
      // The end of `notchAction` is the yardstick: the drawing must be finished by then and hold
      // still for good. The compact variant has to reach the very same marks by 0.8 s, and reduced
      // motion has to show them at once.
      const settled = marksOf(scene, look, look.recipe.durations.notchAction)
      expect(settled).not.toEqual([])
      expect(marksOf(scene, look, 60)).toEqual(settled)
      expect(marksOf(scene, { ...look, variant: 'compact' }, 0.8)).toEqual(settled)
      expect(marksOf(scene, { ...look, variant: 'reducedMotion' }, 0)).toEqual(settled)
    }
  })

  test('is made of shapes at every moment, the same each time', () => {
    const { notchAction } = colourless.recipe.durations
    for (let part = 0; part <= 1; part += 0.05) {
      const marks = marksOf(scene, looks[0]!, part * notchAction)
      // Drawn twice at the same moment, so a drawing that used chance or kept state between frames
      // would differ.
      expect(marksOf(scene, looks[0]!, part * notchAction)).toEqual(marks)
      expect(marks.filter(({ kind }) => kind === 'text')).toEqual([])
      // What is not a number is written as null.
      expect(JSON.stringify(marks)).not.toContain('null')
    }
  })

  test('stands in its row', () => {
    // Made for its effect alone, and before `render`, so that the first frame already stands 500
    // ms into the scene.
    new SceneHandClock(500)
    const page = render(<SceneHost presentation={looks[0]!} startedAtMs={0} />)
    expect(page.container.querySelector(`[data-stage="${scene.stages[0]!.name}"]`)).not.toBeNull()
  })
})

test('words stand from the first frame, and fade in where nothing may move', () => {
  const opacityOf = (variant: ScenePresentation['variant'], passed: number) => {
    new SceneHandClock(1000 + passed)
    const page = render(
      <SceneHost presentation={sample('football.update.v1', { variant })} startedAtMs={1000} />,
    )
    // The opacity is set on an element around the words, so the search climbs to the nearest one
    // with an inline opacity.
    const words = page.getByText('UPDATE').closest<HTMLElement>('[style*="opacity"]')!.style.opacity
    // `getByText` searches the whole body and throws on two matches, and `cleanup` waits for the
    // test's end, so each page must go before the next is rendered.
    page.unmount()
    return words
  }
  expect([opacityOf('full', 0), opacityOf('compact', 0)]).toEqual(['1', '1'])
  expect([0, 75, 150].map((passed) => opacityOf('reducedMotion', passed))).toEqual(['0', '0.5', '1'])
})

function sample(recipeId: string, query: Partial<Parameters<typeof previewPresentation>[0]> = {}) {
  // `recipeId` comes after the spread, so a query cannot replace it.
  return previewPresentation({ ...query, recipeId })!
}

function marksOf({ stages: [stage] }: Scene, look: ScenePresentation, seconds: number) {
  // Draws the first stage only, in the box it claims from the region; callers pass scenes that
  // have one.
  const size = stage!.size({ width: 480, height: 88 })
  return drawn((context) => stage!.draw(context, size, look, look.startedAt + seconds * 1000))
}
