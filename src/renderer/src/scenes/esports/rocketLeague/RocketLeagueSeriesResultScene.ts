/*
 * Draws a plate, then a ribbon cut from a route that is built anew for every frame. The route
 * comes in two forms, the lead-in alone and the whole way, which begins with the same points. A
 * distance measured along the lead-in therefore marks the same place on the whole way.
 */
import { CGRect, type CGSize } from '../../kit/CGRect'
import { Color } from '../../kit/Color'
import { Flight } from '../../kit/Flight'
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { circle } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'
import { stageScene } from '../../stageScene'
import { Route } from '../Route'

const beats = {
  run: [0.12, 0.74],
  swell: [0.7, 0.95],
  headFades: [0.72, 0.84],
  tail: [0.76, 0.94],
} as const

const marks = {
  smallest: { width: 40, height: 30 },
  plate: { width: 56, height: 28, corner: 3, outline: 1.5, dash: { width: 10, height: 2.5 } },
  /** The loop clears the plate's corners by so much. */
  loop: { clearX: 2, clearY: 3, overlap: 0.08, steps: 80, swell: 0.06 },
  lead: { x: 16, below: 18, margin: 8, controlAside: 60, controlMargin: 2, steps: 40, drawnIn: 0.3 },
  ribbon: { width: 4, seam: 1.2, seamOpacity: 0.5, head: 3.5 },
}

/** A boost ribbon streaks in and loops once round the plate, in the winner's colour. */
export const RocketLeagueSeriesResultScene = stageScene({
  name: 'ribbon',
  draw(context, size, t, presentation) {
    if (size.width <= marks.smallest.width || size.height <= marks.smallest.height) return
    const { ribbon, lead, loop } = marks
    drawPlate(context, size)

    // The swell changes the length of the way, so the head is taken as a share of the current
    // length and stays at the end once the run is over.
    const way = ribbonWay(size, 1 + loop.swell * pulse(t, ...beats.swell))
    const head = way.whole.length * cubic.inOut(segment(t, ...beats.run))
    // The tail sets out at 0.76, after the head has arrived at 0.74, so it can't overtake it. It
    // stops after 0.3 of the lead-in, and the rest of the lead-in stays visible.
    const tail = way.lead.length * lead.drawnIn * cubic.out(segment(t, ...beats.tail))
    const band = way.whole.part(tail, head)
    context.stroke(band, sideColour(presentation, presentation.entry.side), roundLine(ribbon.width))
    context.stroke(band, Color.black.opacity(ribbon.seamOpacity), roundLine(ribbon.seam))

    const bright = 1 - segment(t, ...beats.headFades)
    if (head > 0 && bright > 0) {
      context.fill(circle(way.whole.at(head).point, ribbon.head), inks.fg.opacity(bright))
    }
  },
})

function drawPlate(context: SceneContext, size: CGSize): void {
  const { width, height, corner, outline, dash } = marks.plate
  const centred = (w: number, h: number) => new CGRect((size.width - w) / 2, (size.height - h) / 2, w, h)
  context.stroke(Path.roundedRect(centred(width, height), corner), inks.muted, outline)
  context.fill(Path.rect(centred(dash.width, dash.height)), inks.muted)
}

/** In from the lower left to the foot of the loop, then once round and on past the start. */
function ribbonWay({ width, height }: CGSize, swell: number): { lead: Route; whole: Route } {
  const { plate, loop, lead } = marks
  const centre = { x: width / 2, y: height / 2 }
  // An ellipse through the corners of a rectangle, with the rectangle's proportions, has half axes
  // of its sides over the root of 2. For the width that is 56 / 1.414 = 39.6, and the clearance
  // makes it 41.6.
  const across = plate.width / Math.SQRT2 + loop.clearX
  const down = plate.height / Math.SQRT2 + loop.clearY

  const entry = { x: lead.x, y: Math.min(height - lead.margin, centre.y + down + lead.below) }
  // Level with the unswollen foot, so the lead-in arrives horizontally and runs smoothly into the
  // loop.
  const control = { x: Math.max(lead.controlMargin, centre.x - lead.controlAside), y: centre.y + down }
  const foot = { x: centre.x, y: centre.y + down * swell }
  const leadIn = Array.from({ length: lead.steps + 1 }, (_, step) =>
    new Flight(entry, control, foot).point(step / lead.steps),
  )
  const round = Array.from({ length: loop.steps }, (_, step) => {
    // Begins at the foot, as y points down, and sets off to the right. `step + 1` avoids repeating
    // the foot, which already ends the lead-in; the last step lies 0.08 of a turn past it.
    const angle = Math.PI / 2 - (2 * Math.PI * (1 + loop.overlap) * (step + 1)) / loop.steps
    return {
      x: centre.x + across * swell * Math.cos(angle),
      y: centre.y + down * swell * Math.sin(angle),
    }
  })
  return { lead: new Route(leadIn), whole: new Route([...leadIn, ...round]) }
}
