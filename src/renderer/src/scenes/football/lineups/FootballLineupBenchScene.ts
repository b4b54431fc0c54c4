/*
 * Slides the player's dot from the right edge of a small pitch to an upright rail near the stage's
 * edge. Only the horizontal position changes; the height is the middle of the stage. Rail and
 * player are both placed from `rail`, so the dot stops against the upright at any width, and it is
 * drawn last, over the rest.
 */
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { mix, pulse, quadratic, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { line } from '../../kit/shapes'
import { dots, formation } from './formation'
import { drawPlayer, playerScene } from './lineupScene'

const beats = { appear: [0, 0.12], windUp: [0, 0.2], slide: [0.2, 0.75], settle: [0.75, 1] } as const

/** The player leaves the pitch sideways and takes a seat at the rail beside it. */
export const FootballLineupBenchScene = playerScene({
  name: 'lineup bench panel',
  draw(context, { width, height }, t, presentation) {
    const pitch = new CGRect(1, 2, 0.6 * width, Math.max(0, height - 4))
    const radius = Math.max(1, 0.045 * Math.min(pitch.width, pitch.height))
    const player = 1.5 * radius
    const rail = 0.9 * width

    const lines = Path.rect(pitch)
    lines.addPath(line({ x: pitch.minX, y: pitch.midY }, { x: pitch.maxX, y: pitch.midY }))
    context.stroke(lines, inks.muted.opacity(0.5), 1)
    context.fill(dots(formation(pitch), radius), inks.muted)
    context.fill(railAt(rail, 0.16 * height, 0.84 * height, 0.07 * width), inks.fg.opacity(0.9))

    // The upright is 3 wide and centred on `rail`, so its near face is 1.5 to the left, and the
    // dot's centre lies one radius further.
    const touching = rail - 1.5 - player
    // The wind-up subtracts from the start, a small step away from the rail before the slide
    // begins at 0.2.
    const start = pitch.maxX - 2.5 * player - 0.5 * player * pulse(t, ...beats.windUp)
    const slide = quadratic.inOut(segment(t, ...beats.slide))
    const settle = quadratic.out(segment(t, ...beats.settle))
    // The slide stops half a point short of touching, then the dot eases back by 2.5 and rests 3
    // points clear of the rail.
    const x = mix(start, touching - 0.5, slide) - 2.5 * settle
    const appear = quadratic.out(segment(t, ...beats.appear))
    drawPlayer(context, presentation, { x, y: height / 2 }, player, appear)
  },
})

/** An upright with an arm toward the pitch at each end. */
function railAt(x: number, top: number, bottom: number, arm: number): Path {
  // The arms' right ends are flush with the upright's outer face at `x + 1.5`, so a longer `arm`
  // reaches further toward the pitch.
  return Path.build((path) => {
    for (const bar of [
      new CGRect(x - 1.5, top, 3, bottom - top),
      new CGRect(x + 1.5 - arm, top, arm, 3),
      new CGRect(x + 1.5 - arm, bottom - 3, arm, 3),
    ]) {
      path.addRoundedRect(bar, { width: 1, height: 1 })
    }
  })
}
