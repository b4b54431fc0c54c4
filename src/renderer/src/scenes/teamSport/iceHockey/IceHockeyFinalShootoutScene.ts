/*
 * Draws one frame in the units of the box: first the curved trail with the puck at its head, in
 * the colour of the entry's side, then the two posts over them. The posts start closing at 0.2,
 * before the puck has come to rest at 0.3.
 */
import { Flight } from '../../kit/Flight'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { sideColour } from '../../kit/sideColour'
import { sideColours } from '../sideColours'
import { boxScene } from '../teamScene'
import { drawDisc } from './shapes'

const beats = {
  draw: [0, 0.3],
  pull: [0, 0.22],
  close: [0.2, 0.7],
  brighten: [0.6, 0.8],
  thud: [0.68, 0.86],
} as const

/** Two posts close on the puck that decided the shoot-out. */
export const IceHockeyFinalShootoutScene = boxScene({
  name: 'final shootout stage',
  draw(context, box, t, presentation) {
    const winner = presentation.entry.side
    const glide = new Flight(box.point(16, 56), box.point(64, 22), box.point(118, 43))
    const drawn = cubic.out(segment(t, ...beats.draw))
    const strength = 0.55 + 0.45 * segment(t, ...beats.brighten)
    const colour = sideColour(presentation, winner)
    context.stroke(glide.trail(0, drawn), colour.opacity(strength), roundLine(2.2))
    drawDisc(context, glide.point(drawn), box.length(5), colour)

    const closed = cubic.inOut(segment(t, ...beats.close))
    const pulled = 4 * pulse(t, ...beats.pull)
    const thud = 3 * pulse(t, ...beats.thud)
    // Each post is 16 high, so the closed ones cover 22 to 38 and 48 to 64. The 10 units between
    // them just fit the puck, whose radius is 5 and whose path ends at 43. The pull has opposite
    // signs because it must move the posts apart.
    const tops = { home: mix(4, 22, closed) - pulled, away: mix(66, 48, closed) + pulled }
    const colours = sideColours(presentation, winner, 0.45)
    for (const side of ['home', 'away'] as const) {
      const post = box.rect(114 - thud / 2, tops[side] - thud / 2, 8 + thud, 16 + thud)
      context.fill(Path.roundedRect(post, box.length(3)), colours[side])
    }
  },
})
