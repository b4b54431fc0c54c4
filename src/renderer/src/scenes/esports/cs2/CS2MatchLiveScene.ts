/*
 * Lays a square sheet of units over the stage and lets `lane` work out both sides' shapes from one
 * shared progress and push, so the two stay in step. The push begins at 0.66, when the advance is
 * complete. The corridors are painted first and the lanes over them, with each head over the end
 * of its shaft.
 */
import { sides } from '../../../../../core/model/Incident'
import { CGRect } from '../../kit/CGRect'
import { DrawingSheet } from '../../kit/DrawingSheet'
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { sideColour } from '../../kit/sideColour'
import { stageScene } from '../../stageScene'
import { fullLanes, lane, sheet } from './lanes'

const beats = {
  advance: [0.08, 0.66],
  meet: [0.66, 0.82],
} as const

const marks = { margin: 4, smallestStage: 16, push: 0.45, corridor: 2.5, corridorOpacity: 0.3 }

/** Each side's lane advances through its corridor to the middle, where the two meet head on. */
export const CS2MatchLiveScene = stageScene({
  name: 'motion',
  draw(context, { width, height }, t, presentation) {
    if (Math.min(width, height) <= marks.smallestStage) return
    const grid = new DrawingSheet(new CGRect(0, 0, width, height).insetBy(marks.margin, marks.margin), sheet)
    const progress = cubic.out(segment(t, ...beats.advance))
    // In units of the sheet. The ways end at 8.5 and 9.5, so a full push of 0.45 brings the tips
    // to 8.95 and 9.05: they almost touch but do not cross.
    const push = marks.push * pulse(t, ...beats.meet)

    const lanes = sides.map((side) => ({ side, ...lane(grid, side, fullLanes, progress, push) }))

    // One stroke for both: the corridors overlap where they meet.
    const corridors = Path.build((path) => {
      for (const { ahead } of lanes) path.addPath(ahead)
    })
    // `ahead` is only what a lane has yet to travel, so the corridors shorten as the lanes
    // advance.
    context.stroke(
      corridors,
      inks.muted.opacity(marks.corridorOpacity),
      roundLine(grid.length(marks.corridor)),
    )
    for (const { side, spawn, shaft, head } of lanes) {
      context.fill(spawn, inks.fg)
      context.stroke(shaft, sideColour(presentation, side), roundLine(grid.length(fullLanes.width)))
      context.fill(head, inks.fg)
    }
  },
})
