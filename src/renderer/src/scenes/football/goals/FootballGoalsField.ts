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
  return scorer ? concedingHalf(size, otherSide(scorer), seed) : goalAlone(size, seed)
}

/** The other half of the pitch lies outside the box. */
function concedingHalf({ width, height }: CGSize, conceding: Side, seed: bigint): FootballGoalsField {
  const atRight = conceding === 'away'
  const half = Math.max(1, width - 2 * inset)
  const pitch = new CGRect(atRight ? inset - half : inset, 4, 2 * half, Math.max(1, height - 8))
  const lines = SceneGeometry.pitch(pitch)
  lines.addPath(SceneGeometry.centreCircle(pitch))
  const forward = atRight ? 1 : -1
  return {
    net: FootballGoalsNet.atEnd(pitch, conceding),
    lines,
    toward: { dx: forward, dy: 0 },
    origin: { x: pitch.midX + 16 * forward, y: pitch.midY + choice(seed) * 0.18 * pitch.height },
  }
}

function goalAlone({ width, height }: CGSize, seed: bigint): FootballGoalsField {
  const depth = Math.max(8, 0.2 * height)
  return {
    net: FootballGoalsNet.centred(width / 2, inset + depth, Math.min(64, 0.42 * width), depth),
    toward: { dx: 0, dy: -1 },
    origin: { x: width / 2 + choice(seed) * 0.3 * width, y: height - inset },
  }
}
