import type { CGPoint } from './CGPoint'
import { CGRect } from './CGRect'
import { Path } from './Path'

// The plain figures that scenes are put together from. Angles are in radians, clockwise from 3 o'clock.

/** Starts at its rightmost point and runs clockwise, which is how a trimmed circle grows. */
export function circle({ x, y }: CGPoint, radius: number): Path {
  const r = Math.max(0, radius)
  return Path.ellipseIn(new CGRect(x - r, y - r, 2 * r, 2 * r))
}

/** The part of a circle between two shares of its turn, clockwise from the top. It ends in its current point. */
export function ring(centre: CGPoint, radius: number, from: number, to: number): Path {
  const angleOf = (share: number) => 2 * Math.PI * (share - 0.25)
  return arc(centre, radius, angleOf(from), angleOf(to))
}

/** From one angle to another, either way round. It ends in its current point. */
export function arc(centre: CGPoint, radius: number, from: number, to: number): Path {
  const steps = Math.max(1, Math.ceil(Math.abs(to - from) / arcStep - 1e-9))
  return Path.build((path) => {
    for (let step = 0; step <= steps; step++) {
      path.addLine(pointAround(centre, Math.max(0, radius), from + ((to - from) * step) / steps))
    }
  })
}

const arcStep = Math.PI / 36

export function pointAround({ x, y }: CGPoint, radius: number, angle: number): CGPoint {
  return { x: x + radius * Math.cos(angle), y: y + radius * Math.sin(angle) }
}

export function line(...points: CGPoint[]): Path {
  return Path.build((path) => path.addLines(points))
}

export function polygon(...points: CGPoint[]): Path {
  return Path.build((path) => {
    path.addLines(points)
    path.closeSubpath()
  })
}

/** An upright with an arm at each end: "[" facing 1, "]" facing -1. */
export function bracket(middle: CGPoint, height: number, facing: 1 | -1, arm = 0.22 * height): Path {
  const { x, y } = middle
  const [inner, top, bottom] = [x + arm * facing, y - height / 2, y + height / 2]
  return line({ x: inner, y: top }, { x, y: top }, { x, y: bottom }, { x: inner, y: bottom })
}
