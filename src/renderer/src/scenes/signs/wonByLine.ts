import type { PresentationEntry } from '../../../../core/animations/PresentationEntry'
import { SceneText } from '../../../../core/ui/scenes/SceneText'

/** "Won by Northgate", when the moment says who has won and the side has a name. */
export function wonByLine(entry: PresentationEntry): string | undefined {
  const { side, context } = entry
  const name = side && (side === 'home' ? context.homeName : context.awayName)
  const words = name?.trim() && SceneText.sideText(entry)
  return words ? words.charAt(0).toUpperCase() + words.slice(1) : undefined
}
