/*
 * Draws a rail with a post near its right end, then the emblem over them, fading in as it slides
 * from the left margin towards the post. All positions hang on the rail's height, which is a fixed
 * share of the stage.
 */
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, mix, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { Scene } from '../../Scene'
import { stageScene } from '../../stageScene'
import type { EsportsEmblem } from '../EsportsPack'
import { drawEsportsAdminEmblem } from './drawEsportsAdminEmblem'

const beats = {
  appear: [0, 0.12],
  slide: [0.08, 0.7],
} as const

const marks = {
  emblem: { ofHeight: 0.42, most: 46, aboveRail: 4, beforePost: 10 },
  rail: { at: 0.8, margin: 6, width: 3, stop: 5 },
  post: { at: 0.84, width: 4, ofHeight: 0.36, corner: 2 },
  smallestStage: 24,
}

/** The emblem slides along a rail and waits before the stop post at its end. */
export const EsportsAdminDelayedScene = (emblem: EsportsEmblem): Scene =>
  stageScene({
    name: 'delayed stage',
    draw(context, { width, height }, t) {
      const { rail, post } = marks
      const y = rail.at * height
      // On a stage whose shorter side is 24 or less, rail and post are left out and the emblem
      // slides alone.
      if (Math.min(width, height) > marks.smallestStage) {
        context.stroke(railFrom(rail.margin, width - rail.margin, y), inks.muted, roundLine(rail.width))
        const tall = post.ofHeight * height
        // The post stands on the rail: at a height of 100 it reaches from 44 down to 80.
        const upright = new CGRect(post.at * width - post.width / 2, y - tall, post.width, tall)
        context.fill(Path.roundedRect(upright, post.corner), inks.fg)
      }

      const side = Math.min(marks.emblem.ofHeight * height, marks.emblem.most)
      const start = rail.margin + side / 2
      // On a stage of 200 by 100 the emblem's centre goes from 27 to 137, its edge stopping 10
      // points short of the post's middle. On a narrow stage the end would fall left of the start;
      // the larger of the two then keeps the emblem in place instead of sending it backwards.
      const end = Math.max(start, post.at * width - marks.emblem.beforePost - side / 2)
      drawEsportsAdminEmblem(context, emblem, {
        centre: {
          x: mix(start, end, cubic.out(segment(t, ...beats.slide))),
          y: y - marks.emblem.aboveRail - side / 2,
        },
        side,
        opacity: segment(t, ...beats.appear),
      })
    },
  })

function railFrom(left: number, right: number, y: number): Path {
  const { stop } = marks.rail
  return Path.build((path) => {
    path.addLines([
      { x: left, y },
      { x: right, y },
    ])
    // A short upright tick closes the rail at either end, 5 points above and below it.
    for (const x of [left, right])
      path.addLines([
        { x, y: y - stop },
        { x, y: y + stop },
      ])
  })
}
