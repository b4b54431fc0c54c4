import { CGRect } from '../../kit/CGRect'
import type { Color } from '../../kit/Color'
import { mix } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { circle, line, pointAround } from '../../kit/shapes'
import { hexagon } from './hexagon'

/** How far three forked ways have grown toward a core, each part from 0 to 1. */
export interface Growth {
  readonly twigs: readonly number[]
  readonly trunks: readonly number[]
  readonly outline: number
  readonly nodes: number
  /** May swell past its size. */
  readonly core: number
}

const grown: Growth = { twigs: [1, 1, 1], trunks: [1, 1, 1], outline: 0, nodes: 1, core: 1 }

/** Each way leaves a corner of the core: to the upper right, down, and to the upper left. */
const ways = [radians(-30), radians(90), radians(210)]

/** Lengths in halves of the square's side. Without a twig's length a way is a plain spoke. */
interface Proportions {
  /** For squares of more points a side than this. */
  readonly above: number
  readonly core: number
  readonly fork: number
  readonly twig: number
  readonly spread: number
  readonly node: number
  readonly line: number
  readonly leastLine: number
  /** Raises the centre, so that the figure as a whole stands in the middle. */
  readonly lift: number
}

const full: Proportions = {
  above: 18,
  core: 0.4,
  fork: 0.64,
  twig: 0.3,
  spread: radians(35),
  node: 0.06,
  line: 0.085,
  leastLine: 1.5,
  lift: 0.147,
}

const small: Proportions = {
  above: 12,
  core: 0.46,
  fork: 0.68,
  twig: 0.27,
  spread: radians(38),
  node: 0,
  line: 0.13,
  leastLine: 1,
  lift: 0.15,
}

const tiny: Proportions = {
  above: 0,
  core: 0.48,
  fork: 0.84,
  twig: 0,
  spread: 0,
  node: 0,
  line: 0.14,
  leastLine: 1,
  lift: 0.21,
}

export function drawBranches(context: SceneContext, square: CGRect, ink: Color, growth: Growth): void {
  const style = [full, small].find(({ above }) => square.width > above) ?? tiny
  const unit = square.width / 2
  const centre = { x: square.midX, y: square.midY - style.lift * unit }
  const branches = new Path()
  const nodes = new Path()

  for (const [index, angle] of ways.entries()) {
    const fork = pointAround(centre, style.fork * unit, angle)
    const trunk = growth.trunks[index]!
    if (trunk > 0)
      branches.addPath(line(fork, mix(fork, pointAround(centre, style.core * unit, angle), trunk)))
    if (style.twig === 0) continue
    for (const aside of [-style.spread, style.spread]) {
      const tip = pointAround(fork, style.twig * unit, angle + aside)
      const twig = growth.twigs[index]!
      if (twig > 0) branches.addPath(line(tip, mix(tip, fork, twig)))
      if (style.node > 0) nodes.addPath(circle(tip, style.node * unit))
    }
  }

  const round = roundLine(Math.max(style.leastLine, style.line * unit))
  const core = style.core * unit
  if (growth.outline > 0) context.stroke(hexagon(centre, core), ink.opacity(growth.outline), round)
  if (!branches.isEmpty) context.stroke(branches, ink, round)
  if (growth.nodes > 0 && !nodes.isEmpty) context.fill(nodes, ink.opacity(growth.nodes))
  if (growth.core > 0) context.fill(hexagon(centre, core * growth.core), ink)
}

/** The core with all its ways connected, in one colour. */
export function drawSC2Emblem(context: SceneContext, side: number, tint: Color): void {
  drawBranches(context, new CGRect(0, 0, side, side), tint, grown)
}

function radians(degrees: number): number {
  return (degrees * Math.PI) / 180
}
