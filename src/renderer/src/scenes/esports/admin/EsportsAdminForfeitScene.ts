/*
 * Draws an emblem set off from the middle and presses a seal onto its lower right corner, in the
 * colour of the side that the presentation's entry names. The order of drawing matters: the
 * emblem, then a disc in the surface colour that clears room, then the seal. Scale and opacity
 * both come from `t`, so no state is kept.
 */
import type { CGPoint } from '../../kit/CGPoint'
import type { Color } from '../../kit/Color'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { circle, pointAround } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'
import type { Scene } from '../../Scene'
import { wonByLine } from '../../signs/wonByLine'
import { stageScene } from '../../stageScene'
import type { EsportsEmblem } from '../EsportsPack'
import { drawEsportsAdminEmblem } from './drawEsportsAdminEmblem'

/**
 * The seal is fully shown at 0.45 but pressed down only at 0.6, where the squash begins.
 */
const beats = {
  appear: [0.35, 0.45],
  press: [0.35, 0.6],
  squash: [0.6, 0.78],
} as const

const marks = {
  emblem: { ofHeight: 0.48, most: 52, left: 0.22, up: 0.12 },
  seal: { radius: 0.24, smallest: 4, from: 1.7, squash: 0.1, ring: 2.5, moat: 2 },
  innerRing: { radius: 0.68, width: 1.25 },
  disc: 0.3,
  teeth: { count: 12, from: 1, to: 3.5, width: 2 },
}

/** A seal in the winner's colour is pressed onto the emblem's corner. */
export const EsportsAdminForfeitScene = (emblem: EsportsEmblem): Scene =>
  stageScene({
    name: 'forfeit stage',
    line: wonByLine,
    draw(context, { width, height }, t, presentation) {
      const { ofHeight, most, left, up } = marks.emblem
      const { seal, teeth } = marks
      const side = Math.min(ofHeight * height, most)
      // Shifted left and up to make room for the seal. At a height of 100 the side is 48, so the
      // centre moves 10.56 to the left and 5.76 up.
      const centre = { x: width / 2 - left * side, y: height / 2 - up * side }
      const corner = { x: centre.x + side / 2, y: centre.y + side / 2 }

      const shown = segment(t, ...beats.appear)
      const pressed = cubic.in(segment(t, ...beats.press))
      const scale = mix(seal.from, 1, pressed) - seal.squash * pulse(t, ...beats.squash)
      const radius = seal.radius * side

      drawEsportsAdminEmblem(context, emblem, { centre, side })
      // The radius at rest decides, so the seal can't come and go during the animation. A side of
      // 48 gives 11.52; with a side under about 16.7 no seal is drawn.
      if (radius <= seal.smallest) return
      // Reaches 2 points past the teeth's tips: with a radius of 11.52 at scale 1 that is 17.02.
      // It grows from nothing as the seal appears, so no hole shows in the emblem beforehand.
      const moat = ((radius + teeth.to) * scale + seal.moat) * shown
      context.fill(circle(corner, moat), inks.surface)
      const sealColour = sideColour(presentation, presentation.entry.side)
      drawSeal(context, corner, radius * scale, sealColour.opacity(shown))
    },
  })

function drawSeal(context: SceneContext, centre: CGPoint, radius: number, ink: Color): void {
  const { seal, innerRing, disc, teeth } = marks
  // Twelve teeth, 30 degrees apart, gathered in one path and stroked at once. They run from 1 to
  // 3.5 points outside the ring, whatever the radius.
  const cut = Path.build((path) => {
    for (let tooth = 0; tooth < teeth.count; tooth += 1) {
      const angle = (2 * Math.PI * tooth) / teeth.count
      path.addLines([teeth.from, teeth.to].map((out) => pointAround(centre, radius + out, angle)))
    }
  })
  context.stroke(circle(centre, radius), ink, seal.ring)
  context.stroke(circle(centre, innerRing.radius * radius), ink, innerRing.width)
  context.stroke(cut, ink, roundLine(teeth.width))
  context.fill(circle(centre, disc * radius), ink)
}
