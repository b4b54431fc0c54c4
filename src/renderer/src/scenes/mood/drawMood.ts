import { AnimationRecipe } from '../../../../core/animations/AnimationRecipe'
import type { ScenePresentation } from '../../../../core/animations/ScenePresentation'
import { Theme } from '../../../../core/theme/Theme'
import { Angle } from '../kit/Angle'
import type { CGPoint } from '../kit/CGPoint'
import { CGRect, type CGSize } from '../kit/CGRect'
import { type Color, color } from '../kit/Color'
import { Path } from '../kit/Path'
import { SceneClock } from '../kit/SceneClock'
import type { SceneContext } from '../kit/SceneContext'
import { sideColour } from '../kit/sideColour'
import { MoodMath } from './MoodMath'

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

export function drawPiece(
  context: SceneContext,
  at: CGPoint,
  rotation: number,
  opacity: number,
  fill: Color,
): void {
  const own = context.copy()
  own.transform = own.transform.translatedBy(at.x, at.y).rotated(Angle.degrees(rotation).radians)
  own.opacity = opacity
  own.fill(pieceShape, fill)
}

const pieceShape = centred(MoodMath.pieceSize)
const strokeShape = centred(MoodMath.strokeSize)

function drawConfetti(
  context: SceneContext,
  size: CGSize,
  presentation: ScenePresentation,
  date: number,
): void {
  const { seed, recipe, variant } = presentation
  const colours = coloursOf(presentation)
  const clock = SceneClock.of(presentation)
  if (variant === 'reducedMotion') {
    const opacity = clock.progress(date)
    for (let index = 0; index < MoodMath.reducedPieces; index++) {
      const { point, rotation, colourIndex } = MoodMath.restingPiece(index, seed, size)
      drawPiece(context, point, rotation, opacity, colours[colourIndex]!)
    }
  } else if (isMoving(presentation, clock.elapsed(date))) {
    const elapsed = clock.elapsed(date)
    for (let index = 0; index < MoodMath.pieces; index++) {
      const piece = MoodMath.piece(index, seed, elapsed, recipe.durations.notchAction, size)
      if (piece) {
        drawPiece(context, piece.point, piece.rotation, piece.opacity, colours[piece.colourIndex]!)
      }
    }
  }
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
  return [sideColour(presentation, presentation.moodSide), color(Theme.paper), color(Theme.clock)]
}

function centred({ width, height }: CGSize): Path {
  return Path.rect(new CGRect(-width / 2, -height / 2, width, height))
}
