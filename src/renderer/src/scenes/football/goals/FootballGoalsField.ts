import { otherSide, type Side } from '../../../../../core/model/Incident'
import type { CGPoint } from '../../kit/CGPoint'
import { CGRect, type CGSize } from '../../kit/CGRect'
import type { Path } from '../../kit/Path'
import { SceneGeometry } from '../SceneGeometry'
import { FootballGoalsNet } from './FootballGoalsNet'
import { choice, type Direction } from './flight'

/** Where a goal is scored. */
export interface FootballGoalsField {
  readonly net: FootballGoalsNet
  /** None when the moment doesn't say who scored: the goal then stands alone in the middle. */
  readonly lines?: Path
  /** The way of play. */
  readonly toward: Direction
  /** Where play starts. */
  readonly origin: CGPoint
}

const inset = 8

export function footballGoalsField(size: CGSize, scorer: Side | undefined, seed: bigint): FootballGoalsField {
  return scorer ? nearGoal(size, otherSide(scorer), seed) : goalAlone(size, seed)
}

/** The end of the side that concedes, so near that the goal is easily seen; the rest of its pitch lies outside the box. */
function nearGoal({ width, height }: CGSize, conceding: Side, seed: bigint): FootballGoalsField {
  const atRight = conceding === 'away'
  const length = Math.max(1, 2 * near * (width - 2 * inset))
  const depth = Math.max(1, near * height)
  const pitch = new CGRect(atRight ? width - inset - length : inset, (height - depth) / 2, length, depth)
  const out = 3 * inset
  return {
    net: FootballGoalsNet.atEnd(pitch, conceding),
    lines: SceneGeometry.pitch(pitch),
    toward: { dx: atRight ? 1 : -1, dy: 0 },
    origin: { x: atRight ? out : width - out, y: height / 2 + choice(seed) * 0.18 * height },
  }
}

/** How much larger than a half that fits into the box. */
const near = 1.4

function goalAlone({ width, height }: CGSize, seed: bigint): FootballGoalsField {
  const depth = Math.max(8, 0.2 * height)
  return {
    net: FootballGoalsNet.centred(width / 2, inset + depth, Math.min(64, 0.42 * width), depth),
    toward: { dx: 0, dy: -1 },
    origin: { x: width / 2 + choice(seed) * 0.3 * width, y: height - inset },
  }
}
