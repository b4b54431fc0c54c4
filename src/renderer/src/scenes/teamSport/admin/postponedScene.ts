import { Theme } from '../../../../../core/theme/Theme'
import { CGRect } from '../../kit/CGRect'
import { color } from '../../kit/Color'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import type { SceneContext } from '../../kit/SceneContext'
import { TeamSportFrames } from '../TeamSportFrames'
import { teamScene } from '../teamScene'
import { ink, muted, type SignScene } from './signScene'

/** The playing area slides behind a leaf of the calendar and shows through its window. */
export const postponedScene: SignScene = (frame) =>
  teamScene({
    name: 'postponed stage',
    draw(context, { width, height }, t) {
      const leaf = new CGRect(0.44 * width, 0.17 * height, 0.52 * width, 0.75 * height)
      if (leaf.width <= 12 || leaf.height <= 24) return
      const header = new CGRect(leaf.x, leaf.y, leaf.width, 0.22 * leaf.height)
      const window = new CGRect(
        leaf.x + 0.1 * leaf.width,
        header.maxY + 4,
        0.8 * leaf.width,
        leaf.maxY - header.maxY - 8,
      )

      const room = { width: window.width - 6, height: window.height - 6 }
      const { width: length, height: depth } = TeamSportFrames.rect(frame, room, 0)
      const slid = cubic.inOut(segment(t, ...beats.slide))
      const x = mix(4 + length / 2, window.midX, slid) + 4 * pulse(t, ...beats.settle)
      const area = new CGRect(x - length / 2, window.midY - depth / 2, length, depth)
      context.stroke(TeamSportFrames.outline(frame, area), ink, 1.25)
      drawLeaf(context, leaf, header, window)
    },
  })

const beats = { slide: [0.15, 0.8], settle: [0.8, 1] } as const

/** Hides what lies behind it everywhere but in its window. */
function drawLeaf(context: SceneContext, leaf: CGRect, header: CGRect, window: CGRect): void {
  const edge = Path.roundedRect(leaf, 5)
  const body = edge.copy()
  body.addRect(window)
  context.fill(body, color(Theme.surface), { eoFill: true })
  context.stroke(edge, muted, 1.5)
  context.fill(Path.roundedRect(header, 5), muted)
  for (const at of [0.28, 0.72]) {
    const ring = new CGRect(leaf.x + at * leaf.width - 2, leaf.y - 5, 4, 10)
    context.fill(Path.roundedRect(ring, 2), ink)
  }
  context.stroke(Path.roundedRect(window, 3), ink, { lineWidth: 1.5, dash: [4, 3] })
}
