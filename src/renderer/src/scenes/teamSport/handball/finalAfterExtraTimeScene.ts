import { CGRect } from '../../kit/CGRect'
import { cubic, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { leaderOf, sideColours } from '../sideColours'
import { courtScene, drawClosingCourt, ink } from './shapes'

/** Extra time folds away to a crease beyond the court before the court closes as at full time. */
export const finalAfterExtraTimeScene = courtScene({
  name: 'final after extra time stage',
  room: 0.82,
  draw(context, court, t, presentation) {
    const slid = cubic.inOut(segment(t, ...beats.slide))
    const closed = cubic.out(segment(t, ...beats.close))
    drawClosingCourt(
      context,
      court,
      { slid, closed },
      sideColours(presentation, leaderOf(presentation.entry), 0.4),
    )

    const { maxX, minY, width, height } = court
    const left = 0.17 * width * (1 - cubic.in(segment(t, ...beats.fold)))
    const band = new CGRect(maxX + 3, minY + 0.12 * height, Math.max(2, left), 0.76 * height)
    context.fill(Path.roundedRect(band, 1), ink.opacity(0.85))
  },
})

const beats = { fold: [0, 0.3], slide: [0.3, 0.68], close: [0.66, 0.85] } as const
