import { withoutUndefined } from '../base/values'
import type { Score } from '../model/Event'
import type { Side } from '../model/Incident'
import type { RGB } from '../theme/RGB'
import type { AnimationRecipe } from './AnimationRecipe'
import type { SceneMood } from './MoodRule'
import type { PresentationEntry } from './PresentationEntry'
import type { SceneVariant } from './RecipeDurations'
import { SceneBrand } from './SceneBrand'

/** One scene to play: everything that its window draws from. */
export interface ScenePresentation {
  readonly entry: PresentationEntry
  /** Stretched to the scene length that the person chose. */
  readonly recipe: AnimationRecipe
  readonly variant: SceneVariant
  /** What a scene varies by. It follows from the entry's id, so that a scene always looks the same. */
  readonly seed: bigint
  /** The match's latest known score. */
  readonly currentScore?: Score
  /** Moved once, to when the first frame was drawn. Motion and end count from it. */
  readonly startedAt: number
  /** The sides' kits, light enough for the dark bar. */
  readonly homeColour?: RGB
  readonly awayColour?: RGB
  readonly homeBlock?: RGB
  readonly awayBlock?: RGB
  readonly homeCrest?: string
  readonly awayCrest?: string
  /** The scene may not tell the score. */
  readonly spoilerSafe: boolean
  readonly brand: SceneBrand
  readonly mood: SceneMood
  /** The person's side, unless the mood is neutral. */
  readonly moodSide?: Side
}

type Defaulted = 'spoilerSafe' | 'brand' | 'mood'

export const ScenePresentation = {
  make: (
    fields: Omit<ScenePresentation, Defaulted> & Partial<Pick<ScenePresentation, Defaulted>>,
  ): ScenePresentation => ({
    spoilerSafe: false,
    brand: SceneBrand.empty,
    mood: 'neutral',
    ...withoutUndefined(fields),
  }),
}
