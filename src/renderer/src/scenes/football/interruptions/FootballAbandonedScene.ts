import { Color } from '../../kit/Color'
import { inks } from '../../kit/inks'
import { mix, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { circle, line } from '../../kit/shapes'
import { interruptionScene } from './interruptionScene'

const beats = { trace: [0, 0.6], openEnd: [0.6, 0.64] } as const
/** How much of the outline is ever drawn, and how much of it when the scene begins. */
const outline = { begun: 0.3, left: 0.62 }

/** The pitch is being drawn when the line stops short and stays open. */
export const FootballAbandonedScene = interruptionScene({
  name: 'abandoned motion',
  draw(context, field, t) {
    const perimeter = Path.rect(field)
    const faint = perimeter.copy()
    faint.addPath(line({ x: field.midX, y: field.minY }, { x: field.midX, y: field.maxY }))
    context.stroke(faint, inks.muted, { lineWidth: 1.5, dash: [4, 4] })

    const trace = perimeter.trimmedPath(0, mix(outline.begun, outline.left, segment(t, ...beats.trace)))
    context.stroke(trace, inks.fg, roundLine(2.5))

    const openEnd = segment(t, ...beats.openEnd)
    const end = circle(trace.currentPoint!, 5)
    context.fill(end, Color.black.opacity(openEnd))
    context.stroke(end, inks.fg.opacity(openEnd), 2)
  },
})
