import type { Side } from '../../../../../core/model/Incident'
import { CGRect } from '../../kit/CGRect'
import type { Color } from '../../kit/Color'
import { mix } from '../../kit/motion'
import { Path } from '../../kit/Path'
import type { SceneContext } from '../../kit/SceneContext'
import { clearOf } from '../clearOf'
import { TeamSportFrames } from '../TeamSportFrames'
import { ink, type QuarterFrame } from './QuarterFrame'

/** What stands at both ends of the playing area when a match is over, one for each side. */
export interface ClosingPosts {
  readonly width: (area: CGRect) => number
  readonly shape: (rect: CGRect) => Path
  /** Marks the part of the playing area that a post has passed, which lies between its `end` and the post. */
  readonly passed: (area: CGRect, way: { end: number; post: number }) => Path
  /** The strength of that mark. At 1 it takes the place of the lines under it. */
  readonly wash: number
}

export interface Closing {
  readonly frame: QuarterFrame
  readonly area: CGRect
  readonly posts: ClosingPosts
  readonly colours: Record<Side, Color>
  /** From the ends at 0 to the middle at 1. */
  readonly closed: number
  /** How far the posts draw back before they start. */
  readonly pull: number
  /** How hard they meet. */
  readonly thud: number
}

/** Draws the playing area with its posts on their way to the middle, home's from the left. */
export function drawClosing(
  context: SceneContext,
  { frame, area, posts, colours, closed, pull, thud }: Closing,
  /** Draws what else the posts stand before. */
  drawBehind?: (ground: SceneContext) => void,
): void {
  const width = posts.width(area)
  const reach = area.height / 2 + 7 + 3 * thud
  const sides = (['home', 'away'] as const).map((side) => {
    const direction = side === 'home' ? 1 : -1
    const end = side === 'home' ? area.minX : area.maxX
    const post = mix(end, area.midX - direction * (width / 2 + gap / 2), closed) - direction * 4 * pull
    const rect = new CGRect(post - width / 2, area.midY - reach, width, 2 * reach)
    return { rect, passed: posts.passed(area, { end, post }), colour: colours[side] }
  })

  const standing = Path.build((path) => path.addRects(sides.map(({ rect }) => rect.insetBy(-gap / 2, 0))))
  const ground = clearOf(context, standing)
  drawBehind?.(ground)
  const lines = posts.wash < 1 ? ground : sides.reduce((rest, { passed }) => clearOf(rest, passed), ground)
  lines.stroke(TeamSportFrames.outline(frame, area), ink.opacity(0.45), 1.2)
  for (const { passed, colour } of sides) ground.fill(passed, colour.opacity(posts.wash))
  for (const { rect, colour } of sides) context.fill(posts.shape(rect), colour)
}

/** Between the posts when they have met. */
const gap = 3
