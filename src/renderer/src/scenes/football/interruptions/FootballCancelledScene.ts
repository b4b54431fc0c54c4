/*
 * Draws a small pitch that shrinks and fades while a circle with a slash lands over it. Both are
 * worked out afresh from `t` and share the field's centre, so nothing is kept between frames. The
 * fixture is stroked first and the seal after it, which leaves the seal on top.
 */
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { circle, line } from '../../kit/shapes'
import { interruptionScene } from './interruptionScene'

const beats = { shrink: [0.1, 0.55], ink: [0.5, 0.6], arrive: [0.5, 0.68], rebound: [0.68, 0.85] } as const

/** The fixture shrinks and dims, and a struck-out seal comes down on it. */
export const FootballCancelledScene = interruptionScene({
  name: 'cancelled motion',
  draw(context, { midX, midY, width, height }, t) {
    const shrink = cubic.inOut(segment(t, ...beats.shrink))
    // Goes from 82% by 78% of the field to 60% by 40%, so the card also becomes flatter.
    const card = { width: width * mix(0.82, 0.6, shrink), height: height * mix(0.78, 0.4, shrink) }
    const top = midY - card.height / 2
    const fixture = Path.roundedRect(new CGRect(midX - card.width / 2, top, card.width, card.height), 5)
    fixture.addPath(line({ x: midX, y: top }, { x: midX, y: top + card.height }))
    context.stroke(fixture, inks.fg.opacity(1 - 0.5 * shrink), { lineWidth: 2, lineJoin: 'round' })

    const ink = segment(t, ...beats.ink)
    // The fall from 1.6 to 1 ends at 0.68, just where the rebound begins.
    const size = mix(1.6, 1, cubic.in(segment(t, ...beats.arrive))) + 0.12 * pulse(t, ...beats.rebound)
    const radius = Math.min(0.34 * height, 26) * size
    const seal = circle({ x: midX, y: midY }, radius)
    // The slash ends 0.62 × √2, about 0.88 of the radius, from the centre, and so stays inside the
    // ring.
    const slash = 0.62 * radius
    seal.addPath(line({ x: midX - slash, y: midY + slash }, { x: midX + slash, y: midY - slash }))
    context.stroke(seal, inks.fg.opacity(ink), roundLine(3))
  },
})
