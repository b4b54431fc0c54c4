import { Theme } from '../../../../../core/theme/Theme'
import { CGRect, type CGSize } from '../../kit/CGRect'
import { color } from '../../kit/Color'
import { TeamSportFrames } from '../TeamSportFrames'

/** The playing areas of the sports that are played in quarters, whose phases look alike. */
export type QuarterFrame = 'court' | 'field'

export const ink = color(Theme.fg)

/** Whether the area is large enough to tell anything. */
export function isReadable(area: CGRect): boolean {
  return area.width > 31
}

/** The playing area in the left of the stage, with room for the overtime at its right. */
export function areaBesideOvertime(frame: QuarterFrame, { width, height }: CGSize): CGRect {
  return TeamSportFrames.rect(frame, { width: 0.8 * width, height }, 12)
}

/** What an overtime adds to the playing area: a band beyond its right end, whole at a `share` of 1. */
export function overtimeBand(frame: QuarterFrame, area: CGRect, share: number): CGRect {
  return new CGRect(area.maxX + 3, area.minY, bandLengths[frame] * area.width * share, area.height)
}

/** Shares of the playing area's length. */
const bandLengths = { court: 0.16, field: 0.13 }
