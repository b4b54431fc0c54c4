import { CGAffineTransform } from '../kit/CGAffineTransform'
import type { CGPoint } from '../kit/CGPoint'
import { CGRect } from '../kit/CGRect'
import { mix } from '../kit/motion'
import { Path } from '../kit/Path'
import { line } from '../kit/shapes'

// The figures that the scenes of several team sports share. The plainest ones are the kit's.

/** The path larger or smaller about a centre that keeps its place. */
export function scaled(path: Path, scale: number, { x, y }: CGPoint): Path {
  return path.applying(CGAffineTransform.translation(x, y).scaledBy(scale, scale).translatedBy(-x, -y))
}

/** The points joined by equal dashes. An open line ends in a dash, a closed one in the gap before its first. */
export function dashed(points: readonly CGPoint[], dashes: number, closed = false): Path {
  const strides = points
    .slice(1)
    .map(({ x, y }, index) => Math.hypot(x - points[index]!.x, y - points[index]!.y))
  const pieces = 2 * dashes - (closed ? 0 : 1)
  const piece = strides.reduce((sum, stride) => sum + stride, 0) / pieces
  const path = new Path()
  if (!(piece > 0)) return path

  path.move(points[0]!)
  let cuts = 0
  let passed = 0
  for (const [index, stride] of strides.entries()) {
    const [from, to] = [points[index]!, points[index + 1]!]
    for (; cuts < pieces - 1 && (cuts + 1) * piece < passed + stride; cuts++) {
      const cut = mix(from, to, ((cuts + 1) * piece - passed) / stride)
      if (cuts % 2 === 0) path.addLine(cut)
      else path.move(cut)
    }
    passed += stride
    if (cuts % 2 === 0) path.addLine(to)
  }
  return path
}

/** A shape drawn about (0, 0), turned clockwise by `angle` radians and put at `centre`. */
export function placed(path: Path, { x, y }: CGPoint, angle = 0): Path {
  return path.applying(CGAffineTransform.translation(x, y).rotated(angle))
}

/** A bar with round ends that stands on `foot`; nothing until it has begun to rise. */
export function standingBar(foot: CGPoint, width: number, height: number): Path {
  if (width <= 0 || height <= 0) return new Path()
  return Path.roundedRect(new CGRect(foot.x - width / 2, foot.y - height, width, height), width / 2)
}

/** A goal seen from the front: the left post, the crossbar and the right post, open at the ground. */
export function goalFront({ minX, maxX, minY, maxY }: CGRect): Path {
  return line({ x: minX, y: maxY }, { x: minX, y: minY }, { x: maxX, y: minY }, { x: maxX, y: maxY })
}

/**
 * A goal's net between the front post on the left and the back, whose cords bow out to the right by up to `bulge`.
 * The front post, the top and the ground are no part of it.
 */
export function net(rect: CGRect, columns: number, rows: number, bulge = 0): Path {
  if (rect.isEmpty) return new Path()
  const at = (across: number, down: number): CGPoint => ({
    x: rect.minX + across * (rect.width + bulge * Math.sin(Math.PI * down)),
    y: rect.minY + down * rect.height,
  })
  return Path.build((path) => {
    for (let column = 1; column <= columns; column++) {
      path.addLines(eighths.map((share) => at(column / columns, share)))
    }
    for (let row = 1; row < rows; row++) path.addLines(eighths.map((share) => at(share, row / rows)))
  })
}

const eighths = [0, 1, 2, 3, 4, 5, 6, 7, 8].map((step) => step / 8)
