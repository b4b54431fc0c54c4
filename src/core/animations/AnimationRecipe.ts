import { MomentKey } from '../moments/MomentKey'
import { MomentKind } from '../moments/MomentKind'
import { RecipeDurations, type SceneVariant } from './RecipeDurations'
import type { Identity } from './sceneIdentities'

export interface RecipeIdentity {
  readonly silhouette: string
  readonly trajectory: string
  readonly rhythm: string
}

/** The scene that plays for one kind of moment. */
export interface AnimationRecipe {
  /** All that the scene window needs to choose its drawing. */
  readonly id: string
  readonly key: MomentKey
  readonly family: string
  readonly identity: RecipeIdentity
  readonly durations: RecipeDurations
  /** A recipe without a drawing is off: its moments play the sport's neutral update. */
  readonly enabled: boolean
}

export const AnimationRecipe = {
  /** Seconds that the score bar plays the recipe for. */
  duration({ durations }: AnimationRecipe, variant: SceneVariant): number {
    return variant === 'full' ? RecipeDurations.notchTotal(durations) : durations[variant]
  },

  lasting: (recipe: AnimationRecipe, seconds: number): AnimationRecipe => ({
    ...recipe,
    durations: RecipeDurations.lasting(recipe.durations, seconds),
  }),
}

export function recipeId(key: MomentKey): string {
  return `${MomentKey.eventKey(key)}.v1`
}

export function recipe(
  key: MomentKey,
  family: string,
  [silhouette, trajectory, rhythm]: Identity,
  enabled = true,
): AnimationRecipe {
  const durations = RecipeDurations.standard(MomentKind.priority(key.kind))
  const identity = { silhouette, trajectory, rhythm }
  return { id: recipeId(key), key, family, identity, durations, enabled }
}
