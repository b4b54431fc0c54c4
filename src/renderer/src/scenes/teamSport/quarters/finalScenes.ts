/*
 * Builds the two closing scenes of a match in quarters, with and without overtime. Both turn t
 * into the shares closed, pull and thud through closingAt and hand them to drawClosing, which
 * moves the given posts to the middle. The overtime scene uses the narrower area that leaves room
 * at the right, and also folds the overtime band there.
 */
import { CGRect } from '../../kit/CGRect'
import { cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import type { Scene } from '../../Scene'
import { sideColours } from '../sideColours'
import { TeamSportFrames } from '../TeamSportFrames'
import { teamScene } from '../teamScene'
import { type ClosingPosts, drawClosing } from './closing'
import { areaBesideOvertime, ink, isReadable, overtimeBand, type QuarterFrame } from './QuarterFrame'

/** The two sides' posts close the playing area. The winner's keeps its strength. */
export function finalScene(frame: QuarterFrame, posts: ClosingPosts): Scene {
  return teamScene({
    name: 'final stage',
    draw(context, size, t, presentation) {
      const area = TeamSportFrames.rect(frame, size, insets[frame])
      // An area no wider than 31 leaves the stage empty.
      if (!isReadable(area)) return
      const colours = sideColours(presentation, presentation.entry.side)
      drawClosing(context, { frame, area, posts, colours, ...closingAt(t, beats.final) })
    },
  })
}

/** The band of the overtime folds against the playing area before the posts close it. */
export function finalOvertimeScene(frame: QuarterFrame, posts: ClosingPosts): Scene {
  return teamScene({
    name: 'final overtime stage',
    draw(context, size, t, presentation) {
      const area = areaBesideOvertime(frame, size)
      if (!isReadable(area)) return
      const { x, y, width, height } = overtimeBand(frame, area, 1 - cubic.in(segment(t, ...beats.fold)))
      // The share falls from 1 to 0, but the width stops at the crease: on a court 100 long the
      // band shrinks from 16 to 2 and stays there.
      const band = Path.roundedRect(new CGRect(x, y, Math.max(crease, width), height), 1)
      const colours = sideColours(presentation, presentation.entry.side)
      const closing = { frame, area, posts, colours, ...closingAt(t, beats.finalOvertime) }
      // The band goes through drawClosing's callback so that it is painted on the ground kept
      // clear of the posts, before the area's lines.
      drawClosing(context, closing, (ground) =>
        ground.fill(band, ink.opacity(0.85 - 0.3 * pulse(t, ...beats.dim))),
      )
    },
  })
}

/**
 * Neighbouring beats overlap slightly, so the posts start to close while the pull is still easing
 * off. After overtime the close starts at 0.42, just when the fold ends.
 */
const beats = {
  final: { pull: [0, 0.22], close: [0.2, 0.7], thud: [0.68, 0.86] },
  dim: [0, 0.2],
  fold: [0.2, 0.42],
  finalOvertime: { pull: [0.36, 0.48], close: [0.42, 0.8], thud: [0.78, 0.92] },
} as const

const insets = { court: 12, field: 14 }

/** What is left of the folded band. */
const crease = 2

/**
 * The result is spread into the Closing, so its keys must match the field names there.
 */
function closingAt(
  t: number,
  { pull, close, thud }: Record<'pull' | 'close' | 'thud', readonly [number, number]>,
) {
  return { closed: cubic.inOut(segment(t, ...close)), pull: pulse(t, ...pull), thud: pulse(t, ...thud) }
}
