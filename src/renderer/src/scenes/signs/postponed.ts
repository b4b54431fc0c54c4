import type { CGPoint } from '../kit/CGPoint'
import { CGRect, type CGSize } from '../kit/CGRect'
import { inks } from '../kit/inks'
import { cubic, mix, pulse, segment } from '../kit/motion'
import { Path } from '../kit/Path'
import type { SceneContext } from '../kit/SceneContext'

const beats = { slide: [0.15, 0.8], settle: [0.8, 1] } as const

/**
 * A match slides behind a leaf of the calendar and comes to rest in a later day's window. `drawMatch` draws it about a
 * centre and within the room of the window, and is told how much of its way has passed.
 */
export function drawPostponed(
  context: SceneContext,
  size: CGSize,
  t: number,
  drawMatch: (centre: CGPoint, room: CGSize, slid: number) => void,
): void {
  const leaf = new CGRect(0.45 * size.width, 0.17 * size.height, 0.51 * size.width, 0.75 * size.height)
  if (leaf.width <= 12 || leaf.height <= 24) return
  const header = new CGRect(leaf.x, leaf.y, leaf.width, 0.22 * leaf.height)
  const window = new CGRect(
    leaf.x + 0.1 * leaf.width,
    header.maxY + 4,
    0.8 * leaf.width,
    leaf.maxY - header.maxY - 8,
  )
  const room = { width: window.width - 6, height: window.height - 6 }
  const slid = cubic.inOut(segment(t, ...beats.slide))
  const x = mix(4 + room.width / 2, window.midX, slid) + 4 * pulse(t, ...beats.settle)
  drawMatch({ x, y: window.midY }, room, slid)
  drawLeaf(context, leaf, header, window)
}

/** Hides what lies behind it everywhere but in its window. */
function drawLeaf(context: SceneContext, leaf: CGRect, header: CGRect, window: CGRect): void {
  const edge = Path.roundedRect(leaf, 5)
  const body = edge.copy()
  body.addRect(window)
  context.fill(body, inks.surface, { eoFill: true })
  context.stroke(edge, inks.muted, 1.5)
  context.fill(Path.roundedRect(header, 5), inks.muted)
  for (const at of [0.28, 0.72]) {
    const ring = new CGRect(leaf.x + at * leaf.width - 2, leaf.y - 5, 4, 10)
    context.fill(Path.roundedRect(ring, 2), inks.fg)
  }
  context.stroke(Path.roundedRect(window, 3), inks.fg, { lineWidth: 1.5, dash: [4, 3] })
}
