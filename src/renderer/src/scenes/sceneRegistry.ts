import type { ScenePresentation } from '../../../core/animations/ScenePresentation'
import type { Scene } from './Scene'
import { scenePacks } from './scenePacks'
import { NeutralUpdateScene } from './shared/NeutralUpdateScene'

let byRecipe: ReadonlyMap<string, Scene> | undefined

export function sceneFor({ recipe }: ScenePresentation): Scene {
  return portedScene(recipe.id) ?? NeutralUpdateScene
}

/** The scene that a pack draws for a recipe, if one does. */
export function portedScene(recipeId: string): Scene | undefined {
  byRecipe ??= new Map(Object.values(scenePacks).flatMap(({ scenes }) => Object.entries(scenes)))
  return byRecipe.get(recipeId)
}
