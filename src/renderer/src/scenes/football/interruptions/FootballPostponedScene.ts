/*
 * Moves a card with a clock face toward a calendar leaf on the right half of the field. `leaf` is
 * the shared measure: `windowOf` derives the card's destination from it, and `drawLeaf` paints it
 * last, over whatever part of the card it overlaps.
 */
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { circle, line, pointAround } from '../../kit/shapes'
import { drawLeaf, slid, sliding, windowOf } from '../../signs/postponed'
import { interruptionScene } from './interruptionScene'

/** The fixture, a card with a clock, slides into a later day of the calendar while its hand moves on. */
export const FootballPostponedScene = interruptionScene({
  name: 'postponed motion',
  draw(context, { minX, midX, minY, width, height }, t) {
    const edge = new CGRect(midX, minY + 6, width / 2, height - 6)
    const leaf = { edge, header: 0.24, aside: 0.14, gap: 5 }
    const card = sliding(windowOf(leaf).insetBy(4, 4), minX + 2, t)
    context.stroke(Path.roundedRect(card, 4), inks.fg, 2)

    const centre = { x: card.midX, y: card.midY }
    const radius = 0.32 * Math.min(card.width, card.height)
    context.stroke(circle(centre, radius), inks.fg, 1.5)
    const hour = { x: centre.x, y: centre.y - 0.55 * radius }
    // The angle runs from -π/2 to π/2 as `slid` goes from 0 to 1, half a turn in step with the
    // card's slide.
    const minute = pointAround(centre, 0.8 * radius, Math.PI * (slid(t) - 0.5))
    context.stroke(line(hour, centre, minute), inks.fg, roundLine(1.5))
    drawLeaf(context, leaf)
  },
})
