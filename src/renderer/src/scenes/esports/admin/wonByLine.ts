import type { PresentationEntry } from '../../../../../core/animations/PresentationEntry'
import { SceneText } from '../../../../../core/ui/scenes/SceneText'

/** "Won by Fnatic", when the moment says who has won and the side has a name. */
export function wonByLine(entry: PresentationEntry): string | undefined {
  const { side, context } = entry
  const name = side && (side === 'home' ? context.homeName : context.awayName)
  const text = name?.trim() && SceneText.sideText(entry)
  return text ? text.charAt(0).toUpperCase() + text.slice(1) : undefined
}
