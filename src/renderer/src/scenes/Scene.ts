import type { ComponentType } from 'react'
import type { ScenePresentation } from '../../../core/animations/ScenePresentation'
import type { SceneStage } from './kit/SceneStage'

/**
 * What plays for one recipe: a drawing of the presentation at the scene's date. It keeps nothing between two frames,
 * starts no timer and never ends itself.
 */
export interface Scene {
  readonly View: ComponentType<{ presentation: ScenePresentation }>
  /** The drawing beside the words, by itself. The neutral scene has none. */
  readonly stages: readonly SceneStage[]
}

/** The scenes of one folder. */
export interface ScenePack {
  /** By recipe id. */
  readonly scenes: Readonly<Record<string, Scene>>
  /** Recipes that the pack is to draw one day. */
  readonly pending?: readonly string[]
}
