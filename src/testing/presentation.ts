/*
 * Turns a moment into a scene ready to play, with the recipe that the shared registry holds for
 * the moment's key and a fixed seed and start.
 */
import { AnimationRegistry } from '../core/animations/AnimationRegistry'
import { PresentationEntry } from '../core/animations/PresentationEntry'
import { ScenePresentation } from '../core/animations/ScenePresentation'
import type { AnimationReason } from '../core/moments/AnimationEligibility'
import type { SportsMoment } from '../core/moments/SportsMoment'
import { kickOff } from './match'

/** A moment's scene at full length, unless told otherwise. */
export function presentation(
  played: SportsMoment,
  { reasons = [], ...fields }: Partial<ScenePresentation> & { reasons?: AnimationReason[] } = {},
): ScenePresentation {
  // The reasons go into the entry, not the scene itself, so an overridden entry makes them count
  // for nothing.
  return ScenePresentation.make({
    entry: PresentationEntry.make(played, new Set(reasons)),
    recipe: AnimationRegistry.shared.recipe(played.key),
    variant: 'full',
    seed: 1n,
    startedAt: kickOff,
    ...fields,
  })
}
