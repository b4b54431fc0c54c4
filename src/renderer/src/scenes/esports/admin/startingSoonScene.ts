import { segment } from '../../kit/motion'
import { circle, line } from '../../kit/shapes'
import type { Scene } from '../../Scene'
import { stageScene } from '../../stageScene'
import type { EsportsEmblem } from '../EsportsPack'
import { inks } from '../inks'
import { arc } from '../shapes'
import { drawEmblem } from './drawEmblem'

const countdown = [0.12, 0.85] as const

const marks = {
  emblem: { ofHeight: 0.46, most: 50 },
  ring: { ofStage: 0.42, smallest: 8, track: 1.5, trackOpacity: 0.45, trace: 3, head: 3.5 },
  notch: { from: 7, to: 2, width: 2 },
}

const twelve = -Math.PI / 2

/** A countdown runs once round the emblem. */
export const startingSoonScene = (emblem: EsportsEmblem): Scene =>
  stageScene({
    name: 'starting soon stage',
    draw(context, { width, height }, t) {
      const { ring, notch } = marks
      const centre = { x: width / 2, y: height / 2 }
      drawEmblem(context, emblem, {
        centre,
        side: Math.min(marks.emblem.ofHeight * height, marks.emblem.most),
      })

      const radius = ring.ofStage * Math.min(width, height)
      if (radius <= ring.smallest) return
      const top = centre.y - radius
      const trace = arc(centre, radius, twelve, twelve + 2 * Math.PI * segment(t, ...countdown))
      const start = line({ x: centre.x, y: top + notch.to }, { x: centre.x, y: top + notch.from })
      context.stroke(circle(centre, radius), inks.muted.opacity(ring.trackOpacity), ring.track)
      context.stroke(start, inks.muted, { lineWidth: notch.width, lineCap: 'round' })
      context.stroke(trace, inks.fg, { lineWidth: ring.trace, lineCap: 'round', lineJoin: 'round' })
      context.fill(circle(trace.currentPoint ?? centre, ring.head), inks.fg)
    },
  })
