/*
 * Raises one card from below about its foot, leans it over and then draws a short line out beside
 * it, each movement with its own span of `t`.
 */
import { cubic, segment } from '../../kit/motion'
import { stageScene } from '../../stageScene'
import { bar, cardAspect, cardColours, cardOnFoot, place } from './pieces'

const beats = { rise: [0, 0.45], tilt: [0.45, 0.7], notch: [0.5, 0.8] } as const

/** One card rises about its foot, tilts past upright and stays there, with a notch for the warning. */
export const FootballYellowCardScene = stageScene({
  name: 'yellow card panel',
  draw(context, { width, height }, t) {
    const card = Math.min(0.66 * height, 0.5 * width)
    const foot = { x: 0.42 * width, y: 0.84 * height }

    // Runs from 1 to 0 and drives both the drop and the 45 degrees of turn, so both are used up at
    // 0.45, where `tilt` starts toward 12.
    const below = 1 - cubic.out(segment(t, ...beats.rise))
    const tilt = cubic.inOut(segment(t, ...beats.tilt))
    const notch = cubic.out(segment(t, ...beats.notch))

    place(context, cardOnFoot(card), cardColours.yellow, {
      at: { x: foot.x, y: foot.y + 0.7 * height * below },
      degrees: 12 * tilt - 45 * below,
    })
    if (notch > 0) {
      // The left end is fixed clear of the card's half width, so the line grows to the right only.
      const left = foot.x + (cardAspect / 2) * card + 0.09 * width
      const warning = bar(left, foot.y - 0.62 * card, 0.16 * width * notch, 3)
      context.fill(warning, cardColours.yellow.opacity(0.8))
    }
  },
})
