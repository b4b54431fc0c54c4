/*
 * Chooses the side, the word and the line that a presentation may show, for the layout and the
 * copy alike.
 */
import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import type { Side } from '../../../../../core/model/Incident'
import { SceneText } from '../../../../../core/ui/scenes/SceneText'

export interface SceneWords {
  /** Whose block stands beside the word. */
  readonly team?: Side
  readonly word: string
  readonly line?: string
  /** The moment involves a followed player. */
  readonly lineIsBright: boolean
}

export const SceneWords = {
  make(presentation: ScenePresentation, packLine?: string): SceneWords {
    const { entry, spoilerSafe } = presentation
    // Returns before the entry is used, with neither team nor line, so a line given by the pack is
    // dropped as well.
    if (spoilerSafe) return { word: SceneText.spoilerSafeWord, lineIsBright: false }
    return {
      team: SceneText.team(entry),
      word: SceneText.word(entry),
      line: SceneText.line(presentation, packLine),
      lineIsBright: entry.reasons.has('playerIncident'),
    }
  },
}
