/*
 * Turns `t` into two eased progress values, for the slide and the closing, and hands them on with
 * the side colours.
 */
import { cubic, segment } from '../../kit/motion'
import { leaderOf, sideColours } from '../sideColours'
import { courtScene, drawClosingCourt } from './shapes'

/** The goals meet in the middle, and the court closes for good. */
export const fullTimeScene = courtScene({
  name: 'full time stage',
  draw(context, court, t, presentation) {
    const slid = cubic.inOut(segment(t, ...beats.slide))
    const closed = cubic.out(segment(t, ...beats.close))
    drawClosingCourt(
      context,
      court,
      { slid, closed },
      sideColours(presentation, leaderOf(presentation.entry), 0.4),
    )
  },
})

/**
 * The closing starts at 0.6, while the slide still runs until 0.65.
 */
const beats = { slide: [0.2, 0.65], close: [0.6, 0.8] } as const
