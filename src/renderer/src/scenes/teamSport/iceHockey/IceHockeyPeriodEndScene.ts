/*
 * Draws three bars in a row and compares each one's index with that of the ended period: earlier
 * bars are filled, later ones only outlined, and the ended one is animated. That index comes from
 * the entry's detail text, not from the time.
 */
import type { PresentationEntry } from '../../../../../core/animations/PresentationEntry'
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { boxScene } from '../teamScene'

const beats = { wake: [0, 0.2], fill: [0.2, 0.56], flash: [0.54, 0.78], seal: [0.56, 0.76] } as const

/** Of the three periods' bars, the one that has ended fills up and is sealed. */
export const IceHockeyPeriodEndScene = boxScene({
  name: 'period end stage',
  draw(context, box, t, { entry }) {
    const ended = periodIndex(entry)
    for (const [period, x] of [12, 60, 108].entries()) {
      const bar = Path.roundedRect(box.rect(x, 28, 40, 16), box.length(4))
      if (period < ended) context.fill(bar, inks.fg.opacity(0.8))
      if (period > ended) context.stroke(bar, inks.fg.opacity(0.35), 1.2)
      if (period !== ended) continue

      // The clip goes on a copy, so that the square-edged filling keeps to the rounded bar while
      // the outline and the seal are drawn unclipped.
      const filled = context.copy()
      filled.clip(bar)
      const share = cubic.inOut(segment(t, ...beats.fill))
      if (share > 0) filled.fill(Path.rect(box.rect(x, 28, 40 * share, 16)), inks.fg.opacity(0.85))
      const outline = inks.fg.opacity(0.5 + 0.5 * segment(t, ...beats.wake))
      context.stroke(bar, outline, 1.5 + 2 * pulse(t, ...beats.flash))
      const sealed = 40 * cubic.out(segment(t, ...beats.seal))
      if (sealed > 0) context.fill(Path.roundedRect(box.rect(x, 52, sealed, 4), box.length(2)), inks.fg)
    }
  },
})

/** The period that has ended, from 0 to 2, by its label. Whatever follows the third period counts to it. */
function periodIndex({ context }: PresentationEntry): number {
  const label = context.detailText?.trim().toLowerCase() ?? ''
  // A label that no bar lists gives -1, which is raised to 0, the first bar. Labels must match as
  // a whole, so "23rd" does not count as "3rd".
  return Math.max(
    0,
    periodBars.findIndex((labels) => labels.includes(label)),
  )
}

const periodBars = [['1st'], ['2nd'], ['3rd', 'ot', 'so']]
