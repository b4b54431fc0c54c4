import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import { CGRect } from '../../kit/CGRect'
import type { Color } from '../../kit/Color'
import { inks } from '../../kit/inks'
import { type Beat, cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import type { SceneContext } from '../../kit/SceneContext'
import { sideColours } from '../sideColours'

/** What stands at both ends of the playing area when a match is over, one for each side. */
export interface ClosingPosts {
  readonly width: (area: CGRect) => number
  readonly shape: (rect: CGRect) => Path
  /** Marks the part of the playing area that a post has passed, which lies between its `end` and the post. */
  readonly drawPassed: (
    context: SceneContext,
    area: CGRect,
    way: { end: number; post: number },
    colour: Color,
  ) => void
}

/** The posts draw back, close and meet. */
export type ClosingBeats = Readonly<Record<'pull' | 'close' | 'thud', Beat>>

/** Draws the posts on their way from the ends to the middle, home's from the left. The winner's keep their strength. */
export function drawClosing(
  context: SceneContext,
  area: CGRect,
  posts: ClosingPosts,
  t: number,
  beats: ClosingBeats,
  presentation: ScenePresentation,
): void {
  const reach = area.height / 2 + 7 + 3 * pulse(t, ...beats.thud)
  const width = posts.width(area)
  const colours = sideColours(presentation, presentation.entry.side)
  for (const [side, end, inward] of [
    ['home', area.minX, 1],
    ['away', area.maxX, -1],
  ] as const) {
    const post = middleOfPost(area, { end, inward, width }, t, beats)
    posts.drawPassed(context, area, { end, post }, colours[side])
    const stands = (wider: number) =>
      new CGRect(post - width / 2 - wider, area.midY - reach, width + 2 * wider, 2 * reach)
    context.fill(Path.rect(stands(gap / 2)), inks.surface)
    context.fill(posts.shape(stands(0)), colours[side])
  }
}

/** How far to the right the away side's post leaves no room for anything else. */
export function closingEdge(area: CGRect, posts: ClosingPosts, t: number, beats: ClosingBeats): number {
  const width = posts.width(area)
  return middleOfPost(area, { end: area.maxX, inward: -1, width }, t, beats) + (width + gap) / 2
}

function middleOfPost(
  { midX }: CGRect,
  { end, inward, width }: { end: number; inward: 1 | -1; width: number },
  t: number,
  beats: ClosingBeats,
): number {
  const closed = cubic.inOut(segment(t, ...beats.close))
  const pulled = 4 * pulse(t, ...beats.pull)
  return mix(end, midX - (inward * (width + gap)) / 2, closed) - inward * pulled
}

/** Between the posts when they have met. */
const gap = 3
