/*
 * Shows a squad of dots in a frame from which one dot moves out to the right. One place is taken
 * out of the formation by the presentation's seed, and it serves as both the dashed gap and the
 * start of the player's path. The player is a fill and an outline at the same point, and the first
 * gives way to the second.
 */
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { mix, pulse, quadratic, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { circle } from '../../kit/shapes'
import { dots, formation } from './formation'
import { playerScene } from './lineupScene'

const beats = {
  swell: [0, 0.2],
  leave: [0.2, 0.75],
  gap: [0.3, 0.75],
  outline: [0.55, 0.85],
  empty: [0.75, 1],
} as const

/** The player leaves a gap in the squad and is only an outline outside it. */
export const FootballLineupAbsentScene = playerScene({
  name: 'lineup absent panel',
  draw(context, { width, height }, t, { seed }) {
    const squad = new CGRect(1, 2, 0.62 * width, Math.max(0, height - 4))
    const radius = Math.max(1, 0.045 * Math.min(squad.width, squad.height))
    // The goalkeeper must come first, as the splice starts at index 1. A seed of 23 gives 1 + 3 =
    // 4, the last of the back four, and also removes that place from the muted dots.
    const places = formation(squad.insetBy(2, 2))
    // Anyone but the goalkeeper.
    const [own] = places.splice(1 + Number(seed % 10n), 1)
    const outside = { x: (squad.maxX + width) / 2, y: squad.midY }

    const gap = quadratic.out(segment(t, ...beats.gap))
    const outline = quadratic.out(segment(t, ...beats.outline))
    const filled = 1 - quadratic.inOut(segment(t, ...beats.empty))

    const corner = Math.min(6, 0.12 * squad.height)
    context.stroke(Path.roundedRect(squad, corner), inks.muted.opacity(0.7), 1.2)
    context.fill(dots(places, radius), inks.muted)
    context.stroke(circle(own!, 1.15 * radius), inks.muted.opacity(gap), { lineWidth: 1, dash: [2, 2] })

    const at = mix(own!, outside, quadratic.inOut(segment(t, ...beats.leave)))
    const player = 1.35 * radius
    // The outline is complete at 0.85 while the fill fades from 0.75 to 1, so the player stays
    // visible throughout the change.
    context.fill(circle(at, player * (1 + 0.25 * pulse(t, ...beats.swell))), inks.fg.opacity(filled))
    context.stroke(circle(at, player), inks.fg.opacity(0.85 * outline), 1.4)
  },
})
