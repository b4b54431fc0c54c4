import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import { CGRect } from '../../kit/CGRect'
import type { Color } from '../../kit/Color'
import { type Beat, cubic, mix, pulse, segment } from '../../kit/motion'
import type { SceneContext } from '../../kit/SceneContext'
import type { Scene } from '../../Scene'
import { areaScene, drawArea } from '../areaScene'
import { sideColours } from '../sideColours'
import { drawFoldingOvertime, type OvertimeFrame, roomBesideOvertime } from './overtime'

/** How a sport's match ends: what stands at both ends of the playing area, one for each side, closes it. */
export interface Closing {
  readonly frame: OvertimeFrame
  /** Points left free round the area, where no overtime stands beside it. */
  readonly inset: number
  /** How strong the area's lines are. */
  readonly lines: number
  readonly postWidth: (area: CGRect) => number
  /** Draws a post and marks the part of the area that it has passed, from the `end` where it stood. */
  readonly draw: (context: SceneContext, area: CGRect, post: CGRect, end: number, colour: Color) => void
}

/** The posts draw back, close and meet. */
type ClosingBeats = Readonly<Record<'pull' | 'close' | 'thud', Beat>>

const beats = {
  final: { pull: [0, 0.22], close: [0.2, 0.7], thud: [0.68, 0.86] },
  finalOvertime: { pull: [0.36, 0.48], close: [0.42, 0.8], thud: [0.78, 0.92] },
} as const

/** The two sides' posts close the playing area. */
export const finalScene = (closing: Closing): Scene =>
  areaScene(closing.frame, {
    name: 'final stage',
    inset: closing.inset,
    draw(context, area, t, presentation) {
      drawClosing(context, area, closing, t, beats.final, presentation)
    },
  })

/** The overtime folds away before the posts close the playing area. */
export const finalOvertimeScene = (closing: Closing): Scene =>
  areaScene(closing.frame, {
    name: 'final overtime stage',
    room: roomBesideOvertime,
    draw(context, area, t, presentation) {
      drawFoldingOvertime(context, closing.frame, area, t)
      drawClosing(context, area, closing, t, beats.finalOvertime, presentation)
    },
  })

/** Draws the posts on their way from the ends to the middle, home's from the left. The winner's keep their strength. */
function drawClosing(
  context: SceneContext,
  area: CGRect,
  { frame, lines, postWidth, draw }: Closing,
  t: number,
  beats: ClosingBeats,
  presentation: ScenePresentation,
): void {
  drawArea(context, frame, area, lines, 1.2)
  const closed = cubic.inOut(segment(t, ...beats.close))
  const pulled = 4 * pulse(t, ...beats.pull)
  const reach = area.height / 2 + 7 + 3 * pulse(t, ...beats.thud)
  const width = postWidth(area)
  const colours = sideColours(presentation, presentation.entry.side, 0.45)
  for (const [side, end, inward] of [
    ['home', area.minX, 1],
    ['away', area.maxX, -1],
  ] as const) {
    const x = mix(end, area.midX - (inward * (width + gap)) / 2, closed) - inward * pulled
    const post = new CGRect(x - width / 2, area.midY - reach, width, 2 * reach)
    draw(context, area, post, end, colours[side])
  }
}

/** Between the posts when they have met. */
const gap = 3
