/*
 * Draws two rails over a faint playing area and lets the new leader's outgrow a dashed mark. The
 * frame is bound once, and each draw then works out the rail lengths from t alone. Those lengths
 * place the rails, the mark and the tag, so the three stay in step. The tag comes only with a
 * leader, after the growth has ended.
 */
import type { Side } from '../../../../../core/model/Incident'
import type { CGPoint } from '../../kit/CGPoint'
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { line } from '../../kit/shapes'
import type { Scene } from '../../Scene'
import { areaScene, drawArea } from '../areaScene'
import { sideColours } from '../sideColours'
import type { TeamSportFrame } from '../TeamSportFrames'

const beats = { grow: [0.15, 0.6], overshoot: [0.6, 0.75], tag: [0.72, 0.92] } as const

/** Two score rails run from one line, and the new leader's passes the mark where the other one stands. */
export const TeamSportLeadChangeScene = (frame: TeamSportFrame): Scene =>
  areaScene(frame, {
    name: 'lead change stage',
    inset: 8,
    draw(context, area, t, presentation) {
      drawArea(context, frame, area, 0.18, 1)

      const { side } = presentation.entry
      const lengths = railLengths(side, t, area.width - 16)
      const start = area.minX + 6
      const railOf = (each: Side) =>
        new CGRect(start, area.midY + offsets[each] - thickness / 2, lengths[each], thickness)

      // This length does not depend on t, so the mark stands still. With a leader, the other
      // side's rail ends exactly here.
      const mark = start + lengths.old
      const ends = [railOf('home').minY - 4, railOf('away').maxY + 4] as const
      context.stroke(line({ x: mark, y: ends[0] }, { x: mark, y: ends[1] }), inks.fg.opacity(0.35), {
        dash: [3, 2],
      })

      // Without a leader both sides keep their full colour; otherwise the one behind drops to
      // half.
      const colours = sideColours(presentation, side, 0.5)
      for (const each of ['home', 'away'] as const) {
        context.fill(Path.roundedRect(railOf(each), thickness / 2), colours[each])
      }

      const shown = cubic.out(segment(t, ...beats.tag))
      if (!side || shown === 0) return
      // The tag hangs on the rail's current end, so it also follows what is left of the overshoot.
      const { maxX: x, midY: y } = railOf(side)
      context.fill(tag({ x: x + 3 + 4 * shown, y }), inks.fg.opacity(shown))
    },
  })

const thickness = 7
/** How far each rail lies from the middle. */
const offsets = { home: -9, away: 9 }

/** Shares of the way that the rails may run. */
const reach = { start: 0.4, old: 0.62, leader: 0.9, level: 0.75 }

/** Without a leader both rails grow alike. */
function railLengths(leader: Side | undefined, t: number, way: number): Record<Side | 'old', number> {
  // With a way of 100, the leader's rail grows from 40 to 90 and passes the old mark at 62, while
  // level rails stop at 75.
  const grown = (to: number) => way * mix(reach.start, to, cubic.inOut(segment(t, ...beats.grow)))
  const old = way * reach.old
  const level = grown(reach.level)
  if (!leader) return { home: level, away: level, old }
  // The overshoot starts at 0.6, just where the growth ends, so it adds to a rail at full reach.
  const ahead = grown(reach.leader) + 4 * pulse(t, ...beats.overshoot)
  return { home: leader === 'home' ? ahead : old, away: leader === 'away' ? ahead : old, old }
}

/** A label without words that points at the leader. */
function tag(tip: CGPoint): Path {
  const box = new CGRect(tip.x + 4, tip.y - 5, 12, 10)
  return Path.build((path) => {
    path.addRoundedRect(box, { width: 2, height: 2 })
    // The tip lies 4 points left of the box, and closing the path runs down the box's left edge.
    path.addLines([{ x: box.minX, y: box.maxY }, tip, { x: box.minX, y: box.minY }])
    path.closeSubpath()
  })
}
