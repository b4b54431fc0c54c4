/*
 * Fills a row of ten dots one after another under a goal, then enlarges the winner's dots, fades
 * the other side's and paints the goal in the winner's colour. The dots depend on `t` and the
 * winning side, not on the score.
 */
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { circle, line } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'
import { goalFront, net } from '../shapes'
import { boxScene } from '../teamScene'

const beats = { fill: 0.1, resolve: [0.6, 0.75], win: [0.7, 0.85] } as const

/** A row of penalties fills, five a side in turn, and resolves to the winner, whose colour the goal takes on. */
export const HandballShootoutFinalScene = boxScene({
  name: 'shootout final stage',
  draw(context, box, t, presentation) {
    const winner = presentation.entry.side
    context.stroke(line(box.point(30, 48), box.point(152, 48)), inks.fg.opacity(0.3), 1.1)
    const goal = box.rect(88, 10, 60, 38)
    context.stroke(net(goal, 6, 4), inks.fg.opacity(0.4))
    context.stroke(goalFront(goal), inks.fg.opacity(0.9), roundLine(2.6))
    const won = segment(t, ...beats.win)
    if (won > 0) {
      context.stroke(goalFront(goal), sideColour(presentation, winner).opacity(won), roundLine(2.6))
    }

    // Without a winner this stays 0, so both sides keep their full size and strength.
    const resolved = winner ? cubic.out(segment(t, ...beats.resolve)) : 0
    for (let index = 0; index < 10; index++) {
      const side = index % 2 === 0 ? 'home' : 'away'
      const centre = box.point(44 + 11 * index, 66)
      const radius = box.length(side === winner ? 3.3 * (1 + 0.33 * resolved) : 3.3)
      const colour = sideColour(presentation, side).opacity(side === winner ? 1 : 1 - 0.65 * resolved)
      context.stroke(circle(centre, radius), colour.opacity(0.35), 1.1)
      // The starts run from 0.1 to 0.55, so the last dot is full at 0.62, shortly after the
      // resolve begins at 0.6.
      const start = beats.fill + 0.05 * index
      // The ring is already stroked by now, so a dot that has yet to fill still shows.
      if (t <= start) continue
      const filled = segment(t, start, start + 0.07) * (1 + 0.33 * pulse(t, start, start + 0.1))
      context.fill(circle(centre, radius * filled), colour)
    }
  },
})
