/*
 * Answers with fixed settings and doesn't ask the desktop: rich and scrolling animations count as
 * on and reduced motion as off, while asking for a named system colour throws.
 */
import { ApiEmitter } from './ApiEmitter'

class SystemPreferences extends ApiEmitter {
  constructor() {
    super('SystemPreferences')
  }

  getAnimationSettings() {
    return {
      shouldRenderRichAnimation: true,
      scrollAnimationsEnabledBySystem: true,
      prefersReducedMotion: false,
      prefersAnimatedImagesStartPaused: false,
    }
  }

  getAccentColor(): string {
    return ''
  }

  getColor(name: string): string {
    throw new Error(`There is no system colour "${name}" on this platform.`)
  }
}

export const systemPreferences = new SystemPreferences()
