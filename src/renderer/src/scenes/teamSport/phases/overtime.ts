import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { type Beat, cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import type { SceneContext } from '../../kit/SceneContext'

/** The share of the stage that leaves room for the overtime at the right of the playing area. */
export const roomBesideOvertime = 0.8

/** An overtime's band, as shares of the playing area's length and depth. */
const bands = {
  court: { length: 0.16, depth: 1 },
  field: { length: 0.13, depth: 1 },
  rink: { length: 0.13, depth: 0.76 },
  handballCourt: { length: 0.17, depth: 0.76 },
}

export type OvertimeFrame = keyof typeof bands

/** What an overtime adds to the playing area: a band beyond its right end, whole at a `share` of 1. */
export function overtimeBand(frame: OvertimeFrame, area: CGRect, share: number): CGRect {
  const { length, depth } = bands[frame]
  const height = depth * area.height
  return new CGRect(area.maxX + 3, area.midY - height / 2, length * area.width * share, height)
}

/** The overtime is over: its band dims once and folds to a crease. */
export function drawFoldingOvertime(
  context: SceneContext,
  frame: OvertimeFrame,
  area: CGRect,
  t: number,
  fold: Beat = [0.2, 0.42],
): void {
  const { x, y, width, height } = overtimeBand(frame, area, 1 - cubic.in(segment(t, ...fold)))
  const band = Path.roundedRect(new CGRect(x, y, Math.max(2, width), height), 1)
  context.fill(band, inks.fg.opacity(0.85 - 0.3 * pulse(t, 0, fold[0])))
}
