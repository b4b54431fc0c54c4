/*
 * Stamps a card down on the left and draws a lane to its right, whose two lines close on a dot in
 * the side's colour. The card is drawn first and needs no lane; the rest is left out where the
 * stage has no room for it. `close` drives both the gap between the lines and the dot's radius,
 * which keeps the two in step.
 */
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { circle, line } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'
import { stageScene } from '../../stageScene'
import { bar, cardAspect, cardCentred, cardColours, place } from './pieces'

const beats = {
  stamp: [0, 0.4],
  appear: [0, 0.3],
  press: [0.4, 0.55],
  drawOut: [0.2, 0.45],
  close: [0.45, 0.8],
  gate: [0.8, 0.95],
} as const

/** The card is stamped down; beside it a player's lane closes until the player is gone, and a gate shuts it. */
export const FootballRedCardScene = stageScene({
  name: 'red card panel',
  draw(context, { width, height }, t, presentation) {
    const card = Math.min(0.7 * height, 0.45 * width)
    const at = { x: 0.26 * width, y: 0.5 * height }

    // It gathers speed up to 0.4, where `press` takes over, so the card lands at its fastest.
    const stamp = cubic.in(segment(t, ...beats.stamp))
    const appear = cubic.out(segment(t, ...beats.appear))
    place(context, cardCentred(card), cardColours.red.opacity(mix(0.2, 1, appear)), {
      at,
      scale: mix(1.8, 1, stamp) - 0.06 * pulse(t, ...beats.press),
    })

    const lane = { from: at.x + (cardAspect / 2) * card + 0.08 * width, to: width - 6 }
    // On a stage 8 wide the lane would end at 2, left of the card's own middle at 2.08, so the
    // card stands alone.
    if (lane.to <= lane.from) return
    const out = cubic.out(segment(t, ...beats.drawOut))
    const close = cubic.inOut(segment(t, ...beats.close))
    const gate = cubic.out(segment(t, ...beats.gate))
    const gap = height * mix(0.17, 0.025, close)

    if (out > 0) {
      for (const y of [at.y - gap, at.y + gap]) {
        context.stroke(line({ x: lane.from, y }, { x: mix(lane.from, lane.to, out), y }), inks.muted, 1.5)
      }
    }
    const player = 0.075 * height * (1 - close)
    // On a stage 78 high the radius falls from 5.85; below 0.3 the dot is dropped, shortly before
    // the lane has finished closing.
    if (player > 0.3) {
      const mark = circle({ x: mix(lane.from, lane.to, 0.45), y: at.y }, player)
      context.fill(mark, sideColour(presentation, presentation.entry.side).opacity(out))
    }
    if (gate > 0) {
      // `close` has ended by the time the gate appears, so `gap` is at its smallest and the gate
      // keeps one length, 5 points past either line.
      const reach = gap + 5
      context.fill(bar(lane.to - 2.5, at.y - reach, 2.5, 2 * reach), inks.fg.opacity(gate))
    }
  },
})
