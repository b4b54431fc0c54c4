import type { PresentationEntry } from '../../../../core/animations/PresentationEntry'
import type { ScenePresentation } from '../../../../core/animations/ScenePresentation'
import { otherSide, type Side } from '../../../../core/model/Incident'
import type { Color } from '../kit/Color'
import { sideColour } from '../kit/sideColour'

/** Both sides' colours. Where one is ahead, only a share of the other's is `left`. */
export function sideColours(presentation: ScenePresentation, ahead?: Side, left = 0.4): Record<Side, Color> {
  const of = (side: Side) => sideColour(presentation, side).opacity(ahead && ahead !== side ? left : 1)
  return { home: of('home'), away: of('away') }
}

/** Both sides' colours at the end of a match, by its score. Nobody is behind when it is level or half known. */
export function finalColours(presentation: ScenePresentation): Record<Side, Color> {
  const { scoreAfter, context } = presentation.entry
  const { home, away } = scoreAfter ?? context.score
  if (home === undefined || away === undefined || home === away) return sideColours(presentation)
  return sideColours(presentation, home > away ? 'home' : 'away')
}

/** Who gained the ball or the wicket: the side that the moment names for it, else the opponent of its own side. */
export function gainingSide({ side, beneficiarySide }: PresentationEntry): Side | undefined {
  return beneficiarySide ?? (side && otherSide(side))
}
