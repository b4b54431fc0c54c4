/*
 * Starts with a flat strip along the bottom, turns its outer arms up a quarter circle, and ends
 * them in short inward ticks while the plaque fades in between. Both sides come from one loop that
 * mirrors every x offset about the middle.
 */
import type { CGPoint } from '../../kit/CGPoint'
import { inks } from '../../kit/inks'
import { quadratic, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { stageScene } from '../../stageScene'
import { drawExtraTime, drawPlaque } from './pieces'

/**
 * `lock` starts where `fold` ends, so the arms stand upright before their ticks grow.
 */
const beats = { label: [0.1, 0.4], fold: [0.12, 0.58], reveal: [0.45, 0.75], lock: [0.58, 0.78] } as const

/** The strip of extra time folds up into a bracket round the score. */
export const FootballFinalAfterExtraTimeScene = stageScene({
  name: 'phases stage',
  draw(context, { width, height }, t, presentation) {
    const middle = width / 2
    const base = 0.8 * height
    const arm = 0.6 * height

    // At 0 the arms lie flat and point outward, at a quarter turn they stand. With a height of 78,
    // `base` is 62.4 and `arm` 46.8, so the tips end at y 15.6.
    const angle = (Math.PI / 2) * quadratic.inOut(segment(t, ...beats.fold))
    const lock = quadratic.inOut(segment(t, ...beats.lock))
    const reveal = quadratic.inOut(segment(t, ...beats.reveal))
    const label = 1 - quadratic.inOut(segment(t, ...beats.label))

    const draw = (...ends: CGPoint[]) => context.stroke(line(...ends), inks.fg.opacity(0.9), roundLine(3))
    for (const outward of [-1, 1]) {
      const fold = { x: middle + outward * 0.3 * width, y: base }
      const tip = { x: fold.x + outward * arm * Math.cos(angle), y: base - arm * Math.sin(angle) }
      draw({ x: middle + outward * 3, y: base }, fold)
      draw(fold, tip)
      if (lock > 0) draw(tip, { x: tip.x - outward * 8 * lock, y: tip.y })
    }
    drawExtraTime(context, { x: middle - 10, y: base - 19 }, label)
    const block = { width: 14, height: Math.min(18, 0.4 * arm) }
    drawPlaque(context, presentation, { x: middle, y: base - arm / 2 }, block, reveal)
  },
})
