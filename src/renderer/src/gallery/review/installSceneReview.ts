import { AnimationRegistry } from '../../../../core/animations/AnimationRegistry'
import { scenePacks } from '../../scenes/scenePacks'
import { portedScene } from '../../scenes/sceneRegistry'
import { sceneDuration } from '../previewPresentation'
import type { ShownScene } from '../SceneBox'
import { type PresentationRecord, presentationFromJSON } from './PresentationRecord'
import { compose, frameStats } from './pictures'
import { previewDifferences } from './previewDifferences'

/** What the review does with the page. Both changes are drawn before the next line runs. */
export interface ReviewedPage {
  shown(): ShownScene | undefined
  pin(scene: ShownScene, elapsedMs: number): void
  /** Plays the scene from its beginning, if the page plays scenes. */
  restart(): void
}

/** Recorded moments are in seconds since 2001. A frame's time is rounded as it is beside so large a number. */
const referenceDate = 814_024_800

/** Lets a program outside drive the page, frame by frame. Gives back the function that takes the hook off again. */
export function installSceneReview(page: ReviewedPage): () => void {
  const review = {
    /** Draws a recorded presentation `at` seconds after its start. */
    async show(record: PresentationRecord, at: number, height: number) {
      const presentation = { ...presentationFromJSON(record), startedAt: 0 }
      const elapsed = referenceDate + at - referenceDate
      page.pin({ presentation, offset: at, height }, elapsed * 1000)
      await document.fonts.ready
      await nextFrame()
      await nextFrame()
      return { ported: portedScene(presentation.recipe.id) !== undefined }
    },

    packs: () => ({
      packs: Object.values(scenePacks).map(({ scenes, pending = [] }) => ({
        scenes: Object.keys(scenes),
        pending: [...pending],
      })),
      order: AnimationRegistry.shared.recipes.map(({ id }) => id),
    }),

    compare: previewDifferences,
    compose,
    frameStats,

    /** The milliseconds between the frames of a whole scene. */
    async play(): Promise<number[]> {
      const shown = page.shown()
      if (!shown) return []
      const length = sceneDuration(shown.presentation) * 1000 + 300
      page.restart()
      const times = [await nextFrame()]
      while (times.at(-1)! - times[0]! < length) times.push(await nextFrame())
      return times.slice(1).map((time, index) => time - times[index]!)
    },
  }
  const place = window as { tallyfinSceneReview?: typeof review }
  place.tallyfinSceneReview = review
  return () => {
    delete place.tallyfinSceneReview
  }
}

function nextFrame(): Promise<number> {
  return new Promise((drawn) => requestAnimationFrame(drawn))
}
