/*
 * Draws the end of an innings as a bar that fills, gets a cap and moves up while an empty bar
 * slides in below. The fill, outline, stumps and cap all hang on the same top value, so they rise
 * as one.
 */
import type { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { sideColour } from '../../kit/sideColour'
import { boxScene } from '../teamScene'
import { stumps } from './shapes'

const beats = { fill: [0.1, 0.5], cap: [0.5, 0.6], snap: [0.58, 0.7], lift: [0.6, 0.85] } as const

/** The bar of the innings fills, is capped and makes room for the next one. */
export const CricketInningsEndScene = boxScene({
  name: 'innings end stage',
  draw(context, box, t, presentation) {
    // Rises from 34 to 24, which clears the place at 54 for the next bar.
    const top = 34 - 10 * cubic.inOut(segment(t, ...beats.lift))
    const left = 1 - 0.45 * segment(t, ...beats.lift)

    const filled = cubic.inOut(segment(t, ...beats.fill))
    if (filled > 0) {
      const runs = inningsBar(box.rect(36, top, 108 * filled, 14))
      context.fill(runs, sideColour(presentation, presentation.entry.side).opacity(left))
    }
    context.stroke(inningsBar(box.rect(36, top, 108, 14)), inks.fg.opacity(0.55 * left), 1.4)
    // The foot sits on the bar's lower edge, and the stumps stand 8 units above its top.
    const glyph = stumps(box, { x: 20.5, foot: top + 14, width: 3, height: 22, gap: 6.5 })
    context.fill(glyph, inks.fg.opacity(0.9 * left))

    if (t >= beats.cap[0]) {
      const width = 4.5 * (1 + 0.25 * pulse(t, ...beats.snap))
      // Slides in from 159.5 to 143.5, half a unit over the bar's end at 144, so no gap shows.
      const cap = box.rect(143.5 + 16 * (1 - cubic.in(segment(t, ...beats.cap))), top - 3.5, width, 21)
      context.fill(Path.roundedRect(cap, box.length(1.5)), inks.fg.opacity(0.95))
    }

    const entered = cubic.out(segment(t, ...beats.lift))
    context.stroke(
      inningsBar(box.rect(36 + 30 * (1 - entered), 54, 108, 14)),
      inks.fg.opacity(0.65 * entered),
      1.6,
    )
  },
})

function inningsBar(rect: CGRect): Path {
  // The shorter side sets the corners, so a barely filled bar of 5 by 14 gets 0.9 and a full one
  // 2.52.
  return Path.roundedRect(rect, 0.18 * Math.min(rect.width, rect.height))
}
