import type { CGRect } from '../../kit/CGRect'
import { colorOf } from '../../kit/Color'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { stageScene } from '../../stageScene'
import { squareIn } from '../shapes'
import { bank, drawBank, drawCurrent, lineWidth, riverPath } from './river'

const beats = {
  flow: [0.06, 0.5],
  /** Each ripple starts and ends later than the one before it. */
  ripple: { start: 0.12, startsLater: 0.08, end: 0.5, endsLater: 0.04 },
  divide: [0.5, 0.84],
  sway: [0.84, 1],
  stripes: [0.6, 0.85],
  current: [0.7, 0.9],
  drift: [0.7, 1],
} as const

/** In sides of the river's square, but for its margins and bounds. */
const marks = {
  square: { aside: 8, above: 7, most: 76, smallest: 8 },
  /** Undivided: as wide as both banks where they part. */
  river: 0.16,
  ripples: { count: 3, reach: 0.03, behindHead: 0.02 },
  sway: 0.015,
  stripe: 0.42,
  drift: 0.26,
}

/** One broad river flows through the stage and divides into two banks, each with a stripe in its side's colour. */
export const Dota2MatchLiveScene = stageScene({
  name: 'match live river',
  draw(context, size, t, presentation) {
    const { aside, above, most, smallest } = marks.square
    const square = squareIn(size, Math.min(size.width - 2 * aside, size.height - 2 * above, most))
    if (square.width <= smallest) return
    const divided = cubic.out(segment(t, ...beats.divide))
    if (divided === 0) {
      drawFlow(context, square, t)
      return
    }

    const parting = (marks.river - bank.width) / 2
    const offset = mix(parting, bank.offset, divided) + marks.sway * pulse(t, ...beats.sway)
    const banks = [
      { away: offset, colour: colorOf(presentation.homeColour) },
      { away: -offset, colour: colorOf(presentation.awayColour) },
    ]
    for (const { away, colour } of banks) {
      drawBank(context, square, away, inks.fg)
      if (colour) {
        drawBank(context, square, away, colour.opacity(segment(t, ...beats.stripes)), marks.stripe)
      }
    }
    const drift = marks.drift * (1 - segment(t, ...beats.drift))
    drawCurrent(context, square, inks.muted.opacity(segment(t, ...beats.current)), drift)
  },
})

/** The undivided river as far as it has come, with ripples that run down it. */
function drawFlow(context: SceneContext, square: CGRect, t: number): void {
  const head = cubic.inOut(segment(t, ...beats.flow))
  const water = riverPath(square)
  context.stroke(water.trimmedPath(0, head), inks.fg, roundLine(marks.river * square.width))

  const { start, startsLater, end, endsLater } = beats.ripple
  const { count, reach, behindHead } = marks.ripples
  for (let index = 0; index < count; index += 1) {
    const at = segment(t, start + startsLater * index, end + endsLater * index)
    if (at <= reach || at + reach >= head - behindHead) continue
    context.stroke(water.trimmedPath(at - reach, at + reach), inks.surface, roundLine(lineWidth(square)))
  }
}
