/*
 * Draws ten dots in a row with one free place, and the player climbing into it from below between
 * two lane walls. The seed fixes the free place, and with it the lane, the ring marking the place
 * and the order in which the others hop. The player first rises just above the row, then drops in
 * while the neighbours bob and the whole row brightens.
 */
import { inks } from '../../kit/inks'
import { mix, pulse, quadratic, segment } from '../../kit/motion'
import { circle, line } from '../../kit/shapes'
import { dots } from './formation'
import { drawPlayer, playerScene } from './lineupScene'

const beats = { appear: [0, 0.12], crouch: [0, 0.2], climb: [0.2, 0.75], join: [0.75, 1] } as const
/** The row makes way from the player outward: parts of the time in which the player joins it. */
const bob = { length: 0.6, next: 0.045 }

/** The player climbs into the free place of a row of eleven. */
export const FootballLineupStartingScene = playerScene({
  name: 'lineup starting panel',
  draw(context, { width, height }, t, presentation) {
    // Twelve steps for eleven places leave one full step free at either end.
    const pitch = width / 12
    const radius = Math.max(1, Math.min(0.3 * pitch, 0.075 * height))
    const row = 0.28 * height
    // Gives a place from 3 to 7, near the middle: a seed of 12 gives 5, whose centre is at half
    // the width.
    const own = 3 + Number(presentation.seed % 5n)
    const x = (own + 1) * pitch

    const join = segment(t, ...beats.join)
    const settled = quadratic.inOut(join)

    const laneTop = row + 2.2 * radius
    // On a very low stage the lane would have no height, and its walls are left out.
    if (height - 1 > laneTop) {
      for (const side of [x - 2.1 * radius, x + 2.1 * radius]) {
        const wall = line({ x: side, y: laneTop }, { x: side, y: height - 1 })
        context.stroke(wall, inks.muted.opacity(0.6), 1)
      }
    }
    context.stroke(circle({ x, y: row }, radius), inks.muted.opacity(0.7 * (1 - join)), 1)

    const others = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10].filter((place) => place !== own)
    const team = others.map((place) => {
      // The furthest place can be 7 away, so its bob starts at 0.315 and ends at 0.915, before the
      // joining is over.
      const start = bob.next * Math.abs(place - own)
      return { x: (place + 1) * pitch, y: row - 0.9 * radius * pulse(join, start, start + bob.length) }
    })
    context.fill(dots(team, radius), inks.muted)
    // Laid over the muted dots, so the row gets brighter without its base colour ever fading.
    context.fill(dots(team, radius), inks.fg.opacity(0.6 * settled))

    const start = height - 1.6 * radius + 0.4 * radius * pulse(t, ...beats.crouch)
    const above = row - 1.1 * radius
    const climb = quadratic.out(segment(t, ...beats.climb))
    // The two phases meet at `above`: the climb is complete at 0.75, when `join` is still 0, so
    // the switch makes no jump.
    const y = join > 0 ? mix(above, row, settled) : mix(start, above, climb)
    drawPlayer(context, presentation, { x, y }, 1.25 * radius, quadratic.out(segment(t, ...beats.appear)))
  },
})
