/*
 * Runs a clock hand once round the centre of a pitch, wiping away a ring as it goes, and then
 * folds the circle into a ball on the spot. `sweep` drives the ring and the hand together, so the
 * gap follows the hand. `fold` starts at 0.75, where the sweep ends, and brightens the centre
 * circle, shrinks the ring's place and grows the ball.
 */
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { mix, quadratic, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { circle, line, ring } from '../../kit/shapes'
import { stageScene } from '../../stageScene'
import { SceneGeometry } from '../SceneGeometry'
import { lineupBeat } from './lineupScene'

const beats = { sweep: [0.12, 0.75], fold: [0.75, 1] } as const

/** A clock's hand uses up the ring round the centre of the pitch; then the ball is on its spot. */
export const FootballStartingSoonScene = stageScene({
  name: 'starting soon panel',
  timing: lineupBeat,
  draw(context, { width, height }, t) {
    const pitch = new CGRect(0, 0, width, height).insetBy(1, 1)
    const extent = Math.min(pitch.width, pitch.height)
    const centre = { x: width / 2, y: height / 2 }
    const radius = 0.4 * extent

    const sweep = segment(t, ...beats.sweep)
    const fold = segment(t, ...beats.fold)

    context.stroke(SceneGeometry.pitch(pitch), inks.muted.opacity(0.55), 1)
    const bright = mix(0.35, 1, quadratic.inOut(fold))
    context.stroke(SceneGeometry.centreCircle(pitch), inks.fg.opacity(bright), 1.5)
    // The remaining arc runs from `sweep` to 1, so it is used up when the hand has gone once
    // round.
    context.stroke(ring(centre, radius, sweep, 1), inks.fg.opacity(0.75), roundLine(2))
    // Before the fold this circle would lie at full radius and hide how much of the ring is gone.
    if (fold > 0) {
      const folding = circle(centre, mix(radius, 0.15 * extent, quadratic.out(fold)))
      context.stroke(folding, inks.fg.opacity(0.8 * (1 - fold)), 1.5)
    }
    const angle = 2 * Math.PI * sweep
    const hand = 0.92 * radius
    // Sine for x and minus cosine for y put angle 0 at the top: a sweep of 0.25 points right, and
    // a full one points up again.
    const tip = { x: centre.x + hand * Math.sin(angle), y: centre.y - hand * Math.cos(angle) }
    context.stroke(line(centre, tip), inks.fg, roundLine(2.5))
    if (fold > 0) context.fill(circle(centre, 0.05 * extent * pop(fold)), inks.fg)
  },
})

/** Springs up to 1.3 and settles at 1. */
function pop(x: number): number {
  // Both branches give 1.3 at 0.5, so the size does not jump; at 0.75 it is halfway back, at 1.15.
  return x < 0.5 ? 1.3 * quadratic.out(x / 0.5) : mix(1.3, 1, quadratic.inOut((x - 0.5) / 0.5))
}
