import type { CGPoint } from '../kit/CGPoint'
import type { CGSize } from '../kit/CGRect'
import { fraction } from '../kit/fraction'
import { unit } from './unit'

/** One piece of confetti. It turns about its centre. */
export interface MoodPiece {
  readonly point: CGPoint
  /** In degrees. */
  readonly rotation: number
  readonly opacity: number
  /** 0 for the person's side, 1 for paper, 2 for amber. */
  readonly colourIndex: number
}

export interface MoodStroke {
  readonly point: CGPoint
  readonly opacity: number
}

/** In points and seconds. */
const marks = {
  pieces: 40,
  /** Without motion they lie at the bottom. */
  reducedPieces: 14,
  fall: 1.6,
  /** At the end of the fall. */
  fade: 0.4,
  pieceSize: { width: 3, height: 6 },
  restBand: 20,
  swayAmplitude: 5,
  /** Radians a second. */
  swayRate: 5,
  /** Degrees a second, either way. */
  maxSpin: 540,

  veil: 0.2,
  veilRamp: 0.6,
  strokes: 6,
  strokeSize: { width: 1, height: 10 },
  strokeOpacity: 0.5,
  strokeDrift: 2,
  strokeStagger: 0.2,
}

/** The quantities that a seed decides. */
const salts = {
  offset: 1,
  slot: 2,
  sway: 3,
  rotation: 4,
  spin: 5,
  restingSlot: 6,
  restingHeight: 7,
  restingRotation: 8,
  stroke: 9,
}

/** Each next slot lies far from those before it. */
const goldenRatio = 0.618034

/** Where everything in the air is, from the seed and the seconds since the scene's start alone. */
export const MoodMath = {
  ...marks,

  /** A falling piece, or nothing before its launch and after its fall. */
  piece(
    index: number,
    seed: bigint,
    elapsed: number,
    launchWindow: number,
    { width, height }: CGSize,
  ): MoodPiece | undefined {
    const { pieces, fall, fade, pieceSize, swayAmplitude, swayRate } = marks
    const t = elapsed - (index / pieces) * launchWindow
    if (t < 0 || t >= fall) return undefined
    const p = t / fall
    const { slot, sway, rotation, spin, colourIndex } = naturesOf(seed)[index]!
    return {
      point: {
        x: across(slot, width) + swayAmplitude * Math.sin(sway + swayRate * t),
        y: -pieceSize.height + (height + 2 * pieceSize.height) * p * (0.7 + 0.3 * p),
      },
      rotation: rotation + spin * t,
      opacity: Math.min(1, (fall - t) / fade),
      colourIndex,
    }
  },

  /** A piece that lies at the bottom, nearly flat. */
  restingPiece(index: number, seed: bigint, { width, height }: CGSize): MoodPiece {
    const { reducedPieces, restBand } = marks
    const slot = (index + 0.2 + 0.6 * unit(seed, index, salts.restingSlot)) / reducedPieces
    return {
      point: {
        x: across(slot, width),
        y: height - 4 - (restBand - 8) * unit(seed, index, salts.restingHeight),
      },
      rotation: 50 + 80 * unit(seed, index, salts.restingRotation),
      opacity: 1,
      colourIndex: colourIndex(index, seed),
    }
  },

  veilOpacity: (elapsed: number): number => marks.veil * fraction(elapsed / marks.veilRamp),

  /** A stroke on its one way down, or nothing. */
  stroke(index: number, seed: bigint, elapsed: number, { width, height }: CGSize): MoodStroke | undefined {
    const { strokes, strokeSize, strokeOpacity, strokeDrift, strokeStagger } = marks
    const t = elapsed - strokeStagger * index
    if (t < 0 || t >= strokeDrift) return undefined
    return {
      point: {
        x: (width * (index + 0.25 + 0.5 * unit(seed, index, salts.stroke))) / strokes,
        y: -strokeSize.height / 2 + ((height + strokeSize.height) * t) / strokeDrift,
      },
      opacity: strokeOpacity,
    }
  },
}

/** What tells one falling piece from another. */
interface PieceNature {
  readonly slot: number
  /** In radians; the next two in degrees. */
  readonly sway: number
  readonly rotation: number
  readonly spin: number
  readonly colourIndex: number
}

let natures: readonly PieceNature[] = []
let naturesSeed: bigint | undefined

/** Worked out once for a scene: at every frame it would cost more than the drawing. */
function naturesOf(seed: bigint): readonly PieceNature[] {
  if (seed === naturesSeed) return natures
  naturesSeed = seed
  const offset = unit(seed, 0, salts.offset)
  natures = Array.from({ length: marks.pieces }, (_, index) => ({
    slot: (offset + index * goldenRatio + 0.08 * unit(seed, index, salts.slot)) % 1,
    sway: 2 * Math.PI * unit(seed, index, salts.sway),
    rotation: 360 * unit(seed, index, salts.rotation),
    spin: (2 * unit(seed, index, salts.spin) - 1) * marks.maxSpin,
    colourIndex: colourIndex(index, seed),
  }))
  return natures
}

/** A little in from both ends of the region. */
function across(slot: number, width: number): number {
  return width * (0.03 + 0.94 * slot)
}

/** The three colours take turns; the seed says which begins. */
function colourIndex(index: number, seed: bigint): number {
  return (index + Number(seed % 3n)) % 3
}
