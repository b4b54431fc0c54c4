/*
 * Draws two banners unrolling from a rod, computed afresh from the time t for every frame. The
 * geometry comes from one KoGBanners built on the stage's square, and the beats turn t into how
 * far each part has come. Cloth goes down first, then its roll, then the rod and finials, so that
 * each covers the edge of the one before.
 */
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { sideColour } from '../../kit/sideColour'
import { stageScene } from '../../stageScene'
import { KoGBanners } from './KoGBanners'
import { kogSquare, smallestSquare } from './kogSquare'

/**
 * The sink starts at 0.8, just where the unrolling ends, so the cloth is no longer clipped when it
 * moves.
 */
const beats = {
  rod: [0, 0.25],
  rollsIn: [0.08, 0.2],
  unroll: [0.18, 0.8],
  sink: [0.8, 0.96],
} as const

/** The sink is in sides of the square. */
const marks = { sink: 0.025, outline: 1.5 }

/** A rod draws out, and two banners in the colours of the sides unroll from it. */
export const KoGMatchLiveScene = stageScene({
  name: 'banners',
  draw(context, size, t, presentation) {
    const square = kogSquare(size)
    if (square.width <= smallestSquare) return
    const banners = new KoGBanners(square)
    const drawnOut = cubic.out(segment(t, ...beats.rod))
    const rolledIn = segment(t, ...beats.rollsIn)
    const unrolled = cubic.out(segment(t, ...beats.unroll))
    const outline = roundLine(marks.outline)

    for (const side of ['home', 'away'] as const) {
      const ink = sideColour(presentation, side)
      if (unrolled > 0) {
        const cloth = context.copy()
        // The clip and the shift go to a copy, so the roll, the rod and the other side's banner
        // stay where they are.
        if (unrolled < 1) cloth.clip(Path.rect(banners.unrolled(unrolled)))
        cloth.translateBy(0, marks.sink * square.width * pulse(t, ...beats.sink))
        cloth.fill(banners.banner(side), ink, { eoFill: true })
        cloth.stroke(banners.banner(side), inks.fg, outline)
      }
      const roll = banners.roll(side, unrolled)
      context.fill(roll, ink.opacity(rolledIn))
      context.stroke(roll, inks.fg.opacity(rolledIn), outline)
    }
    context.fill(banners.rod(drawnOut), inks.fg)
    context.fill(banners.finials(drawnOut), inks.fg)
  },
})
