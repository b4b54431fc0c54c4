/*
 * Turns the moment `t` into progress values for twigs, trunks, outline, nodes and core, and leaves
 * the drawing itself to `drawBranches`.
 */
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { stageScene } from '../../stageScene'
import { squareIn } from '../shapes'
import { drawBranches } from './branches'

/** Each of the three ways grows `later` than the one before. */
const beats = {
  appear: [0, 0.15],
  twigs: [0.12, 0.42],
  trunks: [0.4, 0.66],
  later: 0.06,
  core: [0.74, 0.86],
  outlineFades: [0.78, 0.9],
  swell: [0.82, 0.96],
} as const

const marks = { margin: 6, most: 80, swell: 0.12 }

/** Three branching ways grow inward and connect to a core, which lights up. */
export const SC2MatchLiveScene = stageScene({
  name: 'branches',
  draw(context, size, t) {
    const square = squareIn(size, Math.min(marks.most, Math.min(size.width, size.height) - 2 * marks.margin))
    if (square.width === 0) return
    const appeared = segment(t, ...beats.appear)
    // Gives one value for each way, in order. Both ends of the beat shift alike, so each way takes
    // equally long: the twigs run from 0.12 to 0.42, then 0.18 to 0.48, then 0.24 to 0.54. Each
    // trunk sets out 0.02 before its own twigs are done.
    const each = (curve: (x: number) => number, [start, end]: readonly [number, number]) =>
      [0, 1, 2].map((way) => curve(segment(t, start + beats.later * way, end + beats.later * way)))

    drawBranches(context, square, inks.fg, {
      twigs: each(cubic.out, beats.twigs),
      trunks: each(cubic.in, beats.trunks),
      outline: appeared * (1 - segment(t, ...beats.outlineFades)),
      nodes: appeared,
      core: cubic.out(segment(t, ...beats.core)) + marks.swell * pulse(t, ...beats.swell),
    })
  },
})
