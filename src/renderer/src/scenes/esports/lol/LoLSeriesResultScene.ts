import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { polygon } from '../../kit/shapes'
import { stageScene } from '../../stageScene'
import { winnerColour } from '../winnerColour'
import { type CrestOutline, foot, shards } from './crest'

/** Around the beat in which a part rises. */
const beats = { fadeIn: 0.12, liftBefore: 0.1, liftAfter: 0.16 }

const marks = {
  crest: { ofHeight: 0.84, ofWidth: 0.9, most: 76, smallest: 16, width: 0.86 },
  /** In heights of the crest: where a part rises from, and how far past its place. */
  below: 0.62,
  lift: 0.07,
  darkFace: 0.3,
  edge: { width: 1.25, opacity: 0.6 },
}

/** Shards in the winner's colour rise one by one into a crest. */
export const LoLSeriesResultScene = stageScene({
  name: 'series result crest',
  draw(context, size, t, presentation) {
    const { ofHeight, ofWidth, most, smallest, width } = marks.crest
    const height = Math.min(ofHeight * size.height, ofWidth * size.width, most)
    if (height <= smallest) return
    const box = new CGRect(
      (size.width - width * height) / 2,
      (size.height - height) / 2,
      width * height,
      height,
    )
    const colour = winnerColour(presentation) ?? inks.muted

    const placed = (outline: CrestOutline, drop: number) =>
      polygon(...outline.map(([x, y]) => ({ x: box.x + x * box.w, y: box.y + (y + drop) * box.h })))

    const base = risen(t, foot.rises)
    context.fill(placed(foot.outline, base.drop), inks.fg.opacity(foot.opacity * base.shown))
    for (const { outline, darkFace, rises, opacity } of shards) {
      const { drop, shown } = risen(t, rises)
      const shard = placed(outline, drop)
      context.fill(shard, colour.opacity(opacity * shown))
      context.fill(placed(darkFace, drop), inks.surface.opacity(marks.darkFace * shown))
      const edge = { lineWidth: marks.edge.width, lineJoin: 'round' } as const
      context.stroke(shard, inks.fg.opacity(marks.edge.opacity * shown), edge)
    }
  },
})

/** Comes up from below, lifts a little past its place and settles. */
function risen(t: number, [start, end]: readonly [number, number]) {
  const lift = marks.lift * pulse(t, end - beats.liftBefore, end + beats.liftAfter)
  return {
    drop: marks.below * (1 - cubic.out(segment(t, start, end))) - lift,
    shown: segment(t, start, start + beats.fadeIn),
  }
}
