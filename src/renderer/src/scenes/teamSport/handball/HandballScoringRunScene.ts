import type { PresentationEntry } from '../../../../../core/animations/PresentationEntry'
import { wholeNumber } from '../../../../../core/base/numbers'
import type { CGRect } from '../../kit/CGRect'
import { Flight } from '../../kit/Flight'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { scoringColour } from '../../kit/sideColour'
import { net } from '../shapes'
import { boxScene } from '../teamScene'
import { drawBall } from './shapes'

const beats = { first: 0.15, flight: 0.18, swell: [0.7, 0.85] } as const

/** Ball after ball strikes the net, and a mark for each is stacked behind the goal. */
export const HandballScoringRunScene = boxScene({
  name: 'scoring run stage',
  draw(context, box, t, presentation) {
    const colour = scoringColour(presentation)
    const throws = throwsOf(runLength(presentation.entry))

    context.stroke(line(box.point(6, ground), box.point(100, ground)), inks.fg.opacity(0.3), 1.1)
    const sixMetreArc = Path.ellipseIn(box.rect(54, ground - 7, 92, 14)).trimmedPath(0.25, 0.75)
    context.stroke(sixMetreArc, inks.fg.opacity(0.35), 1.1)

    const goal = box.rect(100, 28, 32, 42)
    const struck = Math.max(...throws.map(({ lands }) => pulse(t, lands - 0.01, lands + 0.1)))
    context.stroke(net(goal, 5, 4, box.length(4 * struck)), inks.fg.opacity(0.5))
    context.stroke(goalSideOn(goal), inks.fg.opacity(0.9), roundLine(2.4))

    const swell = pulse(t, ...beats.swell)
    throws.forEach(({ lands }, index) => {
      if (t <= lands) return
      const width = 11 * cubic.out(segment(t, lands, lands + 0.05)) * (1 + 0.15 * swell)
      const y = 66 - 9.2 * index * (1 + 0.1 * swell)
      context.fill(Path.roundedRect(box.rect(147 - width / 2, y - 3, width, 6), box.length(3)), colour)
    })

    throws.forEach(({ leaves, lands }, index) => {
      const fallen = cubic.in(segment(t, lands, lands + 0.07))
      const last = index === throws.length - 1
      if (t < leaves || (fallen === 1 && !last)) return
      const flown = segment(t, leaves, lands)
      const target = box.point(112, 46 + 8 * (index % 3))
      const flight = Flight.over(box.point(14, 54), target, box.length(16))
      const rest = last ? box.point(114, resting) : { x: target.x, y: box.point(0, resting).y }
      const ball = context.copy()
      ball.opacity = last ? 1 : 1 - fallen
      const centre = mix(flight.point(0.35 * cubic.in(flown) + 0.65 * flown), rest, fallen)
      drawBall(ball, centre, box.length(5.6), colour, 7 * flown)
    })
  },
})

const ground = 70
/** Where the middle of a ball on the ground is. */
const resting = 64.4

/** When each ball of the run leaves and lands. The longer the run, the closer they follow each other. */
function throwsOf(count: number): { leaves: number; lands: number }[] {
  return Array.from({ length: count }, (_, index) => {
    const leaves = beats.first + Math.min(0.15, 0.37 / (count - 1)) * index
    return { leaves, lands: leaves + beats.flight }
  })
}

/** From 3, which makes a run, to 6, as many as are told apart at a glance. */
function runLength({ context }: PresentationEntry): number {
  const goals = Number(wholeNumber(context.detailText?.trim() ?? '') ?? 3)
  return Math.min(6, Math.max(3, goals))
}

/** The front post on the left, and the stay that runs down to the ground behind it. */
function goalSideOn({ minX, maxX, minY, maxY, width }: CGRect): Path {
  const [front, back] = [
    { x: minX, y: maxY },
    { x: maxX, y: maxY },
  ]
  return line(front, { x: minX, y: minY }, { x: maxX - 0.12 * width, y: minY }, back, front)
}
