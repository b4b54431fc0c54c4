import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { circle, line, pointAround } from '../../kit/shapes'
import { drawPostponed } from '../../signs/postponed'
import { stageScene } from '../../stageScene'

/** The fixture, a card with a clock, slides into a later day of the calendar while its hand moves on. */
export const FootballPostponedScene = stageScene({
  name: 'postponed motion',
  draw(context, size, t) {
    drawPostponed(context, size, t, (centre, { width, height }, slid) => {
      const card = new CGRect(centre.x - width / 2, centre.y - height / 2, width, height)
      context.stroke(Path.roundedRect(card.insetBy(2, 1), 4), inks.fg, 2)
      const radius = 0.36 * height
      context.stroke(circle(centre, radius), inks.fg, 1.5)
      const hour = { x: centre.x, y: centre.y - 0.55 * radius }
      const minute = pointAround(centre, 0.8 * radius, Math.PI * (slid - 0.5))
      context.stroke(line(hour, centre, minute), inks.fg, roundLine(1.5))
    })
  },
})
