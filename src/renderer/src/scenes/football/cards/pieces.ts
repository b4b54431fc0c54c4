import { Theme } from '../../../../../core/theme/Theme'
import { Angle } from '../../kit/Angle'
import type { CGPoint } from '../../kit/CGPoint'
import { CGRect, type CGSize } from '../../kit/CGRect'
import { type Color, color } from '../../kit/Color'
import { mix } from '../../kit/motion'
import { Path } from '../../kit/Path'
import type { SceneContext } from '../../kit/SceneContext'
import { line } from '../../kit/shapes'
import { SceneGeometry } from '../SceneGeometry'

// What the scenes of cards and decisions are made of. Cards turn about their origin.

export const cardAspect = 3 / 4

export const cardColours = { yellow: color(Theme.cardYellow), red: color(Theme.cardRed) }

/** An upright card that stands on its origin. */
export function cardOnFoot(height: number): Path {
  return cardFrom(-height, height)
}

/** An upright card with its origin in the middle. */
export function cardCentred(height: number): Path {
  return cardFrom(-height / 2, height)
}

/** Fills a piece about its own origin. */
export function place(
  context: SceneContext,
  piece: Path,
  colour: Color,
  { at, degrees = 0, scale = 1 }: { at: CGPoint; degrees?: number; scale?: number },
): void {
  const own = context.copy()
  own.translateBy(at.x, at.y)
  own.rotate(Angle.degrees(degrees))
  own.scaleBy(scale, scale)
  own.fill(piece, colour)
}

/** The corners of a review that closes in from the stage's edges. */
export function reviewFrame({ width, height }: CGSize, inner: CGRect, closed: number): CGRect {
  const outer = new CGRect(3, 3, Math.max(0, width - 6), Math.max(0, height - 6))
  const side = (of: 'x' | 'y' | 'w' | 'h') => mix(outer[of], inner[of], closed)
  return new CGRect(side('x'), side('y'), side('w'), side('h'))
}

export function drawCorners(context: SceneContext, frame: CGRect, arm: number, colour: Color): void {
  const corners = Path.build((path) => {
    for (const [y, down] of [
      [frame.minY, arm],
      [frame.maxY, -arm],
    ] as const) {
      for (const [x, right] of [
        [frame.minX, arm],
        [frame.maxX, -arm],
      ] as const) {
        path.addPath(line({ x: x + right, y }, { x, y }, { x, y: y + down }))
      }
    }
  })
  context.stroke(corners, colour, { lineWidth: 2.5, lineCap: 'square' })
}

/** A bar with round ends. */
export function bar(x: number, y: number, width: number, height: number): Path {
  return Path.roundedRect(new CGRect(x, y, width, height), Math.min(width, height) / 2)
}

function cardFrom(top: number, height: number): Path {
  const width = cardAspect * height
  return SceneGeometry.card(new CGRect(-width / 2, top, width, height), true)
}
