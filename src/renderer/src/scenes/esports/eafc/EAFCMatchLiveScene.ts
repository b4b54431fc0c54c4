import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, segment } from '../../kit/motion'
import { sideColour } from '../../kit/sideColour'
import { stageScene } from '../../stageScene'
import { EAFCPitch } from './EAFCPitch'

/** The first tile turns over this; each column and each tile of it follows so much later. */
const beats = { start: 0.06, turn: 0.24, nextColumn: 0.085, nextRow: 0.03 }

const marks = {
  smallestStage: 24,
  margin: { aside: 4, above: 6 },
  tallest: 72,
  unlit: 0.22,
  /** Mown in stripes. */
  lit: [0.95, 0.72],
} as const

/** The tiles of a pitch turn over and light up, from the home end to the other. */
export const EAFCMatchLiveScene = stageScene({
  name: 'pitch',
  draw(context, { width, height }, t, presentation) {
    if (Math.min(width, height) <= marks.smallestStage) return
    const { aside, above } = marks.margin
    const pitch = EAFCPitch.full(new CGRect(0, 0, width, height).insetBy(aside, above), marks.tallest)
    for (const side of ['home', 'away'] as const) {
      pitch.drawGoal(context, side, sideColour(presentation, side))
    }
    for (const tile of pitch.tiles) {
      const start = beats.start + beats.nextColumn * tile.column + beats.nextRow * tile.row
      const turn = cubic.inOut(segment(t, start, start + beats.turn))
      const lit = inks.fg.opacity(marks.lit[tile.column % 2]!)
      pitch.drawTile(context, tile, turn, lit, inks.muted.opacity(marks.unlit))
    }
  },
})
