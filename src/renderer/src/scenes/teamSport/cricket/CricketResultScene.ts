/*
 * Draws the result: ground, stumps, the winner's bat swinging up, and a ring drawn round them all.
 * The scene also names the result margin as its line of text.
 */
import { SceneText } from '../../../../../core/ui/scenes/SceneText'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { ring } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'
import { boxScene } from '../teamScene'
import { drawBat, drawGround, stumps } from './shapes'

const beats = { raise: [0.2, 0.6], ring: [0.55, 0.85], close: [0.8, 0.9] } as const

/** The winner's bat is raised over the stumps, and a ring closes round it. */
export const CricketResultScene = boxScene({
  name: 'result stage',
  line: SceneText.resultMargin,
  draw(context, box, t, presentation) {
    drawGround(context, box, 34, 126, 72)
    context.fill(stumps(box, { x: 80, foot: 72, width: 3.6, height: 22, gap: 8.5 }), inks.fg)

    const raised = cubic.inOut(segment(t, ...beats.raise))
    const grip = mix(box.point(62, 66), box.point(80, 46), raised)
    // Turns from pointing left to pointing up, about 10 degrees past upright to the right.
    const angle = mix(Math.PI, 1.5 * Math.PI + 0.17, raised)
    drawBat(context, grip, box.length(40), angle, sideColour(presentation, presentation.entry.side))

    const drawn = segment(t, ...beats.ring)
    // The ring is the last thing drawn, so leaving here skips nothing else.
    if (drawn === 0) return
    const seal = ring(box.point(80, 43), box.length(40), 0, drawn)
    // The line swells to 3.4 about 0.85, just as the ring closes.
    context.stroke(seal, inks.fg.opacity(0.9), roundLine(2 + 1.4 * pulse(t, ...beats.close)))
  },
})
