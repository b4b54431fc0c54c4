import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import type { SceneContext } from '../../kit/SceneContext'

const beats = { dim: [0, 0.2], fold: [0.2, 0.42] } as const

/** The share of the stage that leaves room for the overtime at the right of the playing area. */
export const roomBesideOvertime = 0.8

/** What an overtime adds to the playing area: a band beyond its right end, whole at a `share` of 1. */
export function overtimeBand({ maxX, minY, width, height }: CGRect, share: number): CGRect {
  return new CGRect(maxX + 3, minY + 0.12 * height, 0.14 * width * share, 0.76 * height)
}

/**
 * The overtime is over: before anything else ends, its band folds to a crease. What stands at the end of the playing
 * area, up to `edge`, pushes the crease along instead of hiding it.
 */
export function drawFoldingOvertime(context: SceneContext, area: CGRect, t: number, edge = area.maxX): void {
  const { minX, maxX, minY, height } = overtimeBand(area, 1 - cubic.in(segment(t, ...beats.fold)))
  const x = Math.max(minX, edge)
  const band = Path.roundedRect(new CGRect(x, minY, Math.max(2, maxX - x), height), 1)
  context.fill(band, inks.fg.opacity(0.85 - 0.3 * pulse(t, ...beats.dim)))
}
