import { inks } from '../../kit/inks'
import { stageScene } from '../../stageScene'
import { squareIn } from '../shapes'
import { barricade, fullBarricade } from './barricade'

const marks = { margin: 5, smallest: 8 }

/** The slats across a doorway retract one after another, and the way in lies open. */
export const R6MatchLiveScene = stageScene({
  name: 'barricade',
  draw(context, size, t) {
    const square = squareIn(size, Math.min(size.width, size.height) - 2 * marks.margin)
    if (square.width <= marks.smallest) return
    const { doorway, slats } = barricade(square, fullBarricade, t)
    context.fill(doorway, inks.muted)
    context.fill(slats, inks.fg)
  },
})
