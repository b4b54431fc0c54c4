/*
 * Paints the mood of a scene for one moment: `drawMood` takes confetti or veil by
 * `presentation.mood`, and draws nothing for another value. Both branches turn `date` into elapsed
 * time through `SceneClock`, ask `MoodMath` where the marks are then, and draw them. Nothing here
 * is remembered between frames, so each depends on its arguments alone. Reduced motion keeps the
 * mood but not its movement: confetti fades in at rest, and the veil stands without strokes.
 */
import { AnimationRecipe } from '../../../../core/animations/AnimationRecipe'
import type { ScenePresentation } from '../../../../core/animations/ScenePresentation'
import { Theme } from '../../../../core/theme/Theme'
import { Angle } from '../kit/Angle'
import { CGRect, type CGSize } from '../kit/CGRect'
import { type Color, color } from '../kit/Color'
import { Path } from '../kit/Path'
import type { SceneContext } from '../kit/SceneContext'
import { sideColour } from '../kit/sideColour'
import { SceneClock } from '../kit/time/SceneClock'
import { MoodMath, type MoodPiece } from './MoodMath'

/** How the moment feels for the person's side, over the whole scene: confetti, or a veil and a few slow strokes. */
export function drawMood(
  context: SceneContext,
  size: CGSize,
  presentation: ScenePresentation,
  date: number,
): void {
  if (presentation.mood === 'celebrate') drawConfetti(context, size, presentation, date)
  if (presentation.mood === 'commiserate') drawVeil(context, size, presentation, date)
}

/**
 * `centred` may be called above its definition because function declarations are hoisted; a
 * `const` arrow would throw at import. Its shapes have their middle at the origin, which lets a
 * piece turn about its own centre.
 */
const pieceShape = centred(MoodMath.pieceSize)
const strokeShape = centred(MoodMath.strokeSize)

function drawConfetti(
  context: SceneContext,
  size: CGSize,
  presentation: ScenePresentation,
  date: number,
): void {
  const colours = coloursOf(presentation)
  for (const piece of piecesAt(size, presentation, date)) {
    drawPiece(context, piece, colours[piece.colourIndex]!)
  }
}

function drawPiece(context: SceneContext, { point, rotation, opacity }: MoodPiece, fill: Color): void {
  // Points count from the scene's corner, so each piece moves a copy, or the shifts would add up.
  // The shift comes before the turn, else the piece would swing round that corner.
  const own = context.copy()
  own.translateBy(point.x, point.y)
  own.rotate(Angle.degrees(rotation))
  own.opacity = opacity
  own.fill(pieceShape, fill)
}

function piecesAt(size: CGSize, presentation: ScenePresentation, date: number): MoodPiece[] {
  const { seed, recipe, variant } = presentation
  const clock = SceneClock.of(presentation)
  if (variant === 'reducedMotion') {
    // Spread last below, so that it replaces the 1 that `restingPiece` gives.
    const opacity = clock.progress(date)
    return Array.from({ length: MoodMath.reducedPieces }, (_, index) => ({
      ...MoodMath.restingPiece(index, seed, size),
      opacity,
    }))
  }
  const elapsed = clock.elapsed(date)
  if (!isMoving(presentation, elapsed)) return []
  // `?? []` and `flat` together drop the pieces that are not yet launched or already down.
  return Array.from(
    { length: MoodMath.pieces },
    (_, index) => MoodMath.piece(index, seed, elapsed, recipe.durations.notchAction, size) ?? [],
  ).flat()
}

function drawVeil(context: SceneContext, size: CGSize, presentation: ScenePresentation, date: number): void {
  const { seed, variant } = presentation
  const elapsed = SceneClock.of(presentation).elapsed(date)
  const isStill = variant === 'reducedMotion'
  const veil = isStill ? MoodMath.veil : MoodMath.veilOpacity(elapsed)
  context.fill(Path.rect(CGRect.make({ x: 0, y: 0 }, size)), color(Theme.ink, veil))
  if (isStill || !isMoving(presentation, elapsed)) return
  for (let index = 0; index < MoodMath.strokes; index++) {
    const stroke = MoodMath.stroke(index, seed, elapsed, size)
    // Strokes start 0.2 s apart and last 2 s: at 2.1 s the first is over while the second still
    // falls, so the loop must go on.
    if (!stroke) continue
    const own = context.copy()
    own.translateBy(stroke.point.x, stroke.point.y)
    own.fill(strokeShape, color(Theme.muted, stroke.opacity))
  }
}

/** What is in the air goes with the scene's end. */
function isMoving({ recipe, variant }: ScenePresentation, elapsed: number): boolean {
  return elapsed < AnimationRecipe.duration(recipe, variant)
}

/** By `colourIndex`. */
function coloursOf(presentation: ScenePresentation): Color[] {
  // The order is that of `MoodPiece.colourIndex`: side, paper, amber.
  return [sideColour(presentation, presentation.moodSide), color(Theme.paper), color(Theme.clock)]
}

function centred({ width, height }: CGSize): Path {
  return Path.rect(new CGRect(-width / 2, -height / 2, width, height))
}
