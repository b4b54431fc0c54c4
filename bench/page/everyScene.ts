import { previewPresentation } from '../../src/renderer/src/gallery/previewPresentation'
import { loadSceneFaces } from '../../src/renderer/src/scenes/kit/text/sceneFonts'
import { scenePacks } from '../../src/renderer/src/scenes/scenePacks'
import { frameRate, playScene } from './playScene'

const drawnScenes = Object.values(scenePacks).flatMap(({ scenes }) => Object.keys(scenes))

/** The milliseconds of each frame of a scene's action under confetti, by recipe. */
async function everyScene(recipes = drawnScenes): Promise<Record<string, number[]>> {
  await loadSceneFaces()
  const times: Record<string, number[]> = {}
  for (const recipeId of recipes) {
    const scene = previewPresentation({ recipeId, mood: 'celebrate' })!
    const { show, end } = playScene(scene)
    const frames = Array.from({ length: scene.recipe.durations.notchAction * frameRate }, (_, frame) => frame)
    // Once unmeasured, in which the browser learns what runs often.
    frames.forEach(show)
    times[recipeId] = frames.map((frame) => {
      const start = performance.now()
      show(frame)
      return performance.now() - start
    })
    end()
    // Lets the browser show what was drawn.
    await new Promise((shown) => requestAnimationFrame(shown))
  }
  return times
}

Object.assign(window, { everyScene })
