import { CGRect } from '../kit/CGRect'
import { inks } from '../kit/inks'
import { cubic, pulse, segment } from '../kit/motion'
import { Path } from '../kit/Path'
import type { SceneContext } from '../kit/SceneContext'

// A match slides behind a leaf of the calendar and comes to rest in a later day's window.

const beats = { slide: [0.15, 0.8], settle: [0.8, 1] } as const

interface CalendarLeaf {
  readonly edge: CGRect
  /** Shares of the leaf: how high its header is, and what the window leaves free at each side. */
  readonly header: number
  readonly aside: number
  /** Points over the window and under it. */
  readonly gap: number
}

/** The later day's window. */
export function windowOf({ edge, header, aside, gap }: CalendarLeaf): CGRect {
  const top = header * edge.height + gap
  return new CGRect(
    edge.x + aside * edge.width,
    edge.y + top,
    (1 - 2 * aside) * edge.width,
    Math.max(0, edge.height - top - gap),
  )
}

/** How much of its way the match has passed. */
export function slid(t: number): number {
  return cubic.inOut(segment(t, ...beats.slide))
}

/** Where the match is on its way from the left edge `from` to its place in the window. */
export function sliding(place: CGRect, from: number, t: number): CGRect {
  return place.offsetBy((from - place.minX) * (1 - slid(t)) + 4 * pulse(t, ...beats.settle), 0)
}

/** Hides what lies behind it everywhere but in its window. */
export function drawLeaf(context: SceneContext, leaf: CalendarLeaf): void {
  const { x, y, width, height } = leaf.edge
  if (width <= 12 || height <= 24) return
  const window = windowOf(leaf)
  const edge = Path.roundedRect(leaf.edge, 5)
  const body = edge.copy()
  body.addRect(window)
  context.fill(body, inks.surface, { eoFill: true })
  context.stroke(edge, inks.muted, 1.5)
  context.fill(Path.roundedRect(new CGRect(x, y, width, leaf.header * height), 5), inks.muted)
  for (const at of [0.28, 0.72]) {
    context.fill(Path.roundedRect(new CGRect(x + at * width - 2, y - 5, 4, 10), 2), inks.fg)
  }
  context.stroke(Path.roundedRect(window, 3), inks.fg, { lineWidth: 1.5, dash: [4, 3] })
}
