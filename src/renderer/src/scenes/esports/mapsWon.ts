import type { PresentationEntry } from '../../../../core/animations/PresentationEntry'
import { SceneText } from '../../../../core/ui/scenes/SceneText'

/** How many maps each side has won, as far as the scene may tell: none where the score is withheld. */
export function mapsWon(entry: PresentationEntry): { home: number; away: number } {
  const { home = 0, away = 0 } = SceneText.shownScore(entry) ?? {}
  return { home: Math.max(0, home), away: Math.max(0, away) }
}
