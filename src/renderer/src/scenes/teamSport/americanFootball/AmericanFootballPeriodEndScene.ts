/*
 * Draws four tiles in a row by their place against the ended quarter: earlier ones filled, later
 * ones outlined, and the ended one animated from t. The flip is a change of height and no real
 * rotation. The bar beneath starts to grow when the flip is done.
 */
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { quarterIndex } from '../quarterIndex'
import { boxScene } from '../teamScene'

const beats = { wake: [0, 0.2], flip: [0.2, 0.56], flash: [0.54, 0.78], seal: [0.56, 0.76] } as const

/** The tile of the quarter that has ended flips onto its filled back and is sealed. */
export const AmericanFootballPeriodEndScene = boxScene({
  name: 'period end stage',
  draw(context, box, t, { entry }) {
    // Without a known quarter, the first tile is taken as the ended one.
    const ended = quarterIndex(entry) ?? 0
    const tile = (quarter: number, share = 1) => {
      const height = 40 * share
      return Path.roundedRect(box.rect(14 + 34 * quarter, 38 - height / 2, 28, height), box.length(3))
    }
    for (let quarter = 0; quarter < ended; quarter += 1) context.fill(tile(quarter), inks.fg.opacity(0.8))
    for (let quarter = ended + 1; quarter < 4; quarter += 1) {
      context.stroke(tile(quarter), inks.fg.opacity(0.35), 1.2)
    }

    const flipped = cubic.inOut(segment(t, ...beats.flip))
    // The cosine takes the height from full to nothing at flipped 0.5 and back; the floor of 0.04
    // keeps a sliver 1.6 units high. The fill appears at that thinnest moment, which hides the
    // switch.
    const face = tile(ended, Math.max(0.04, Math.abs(Math.cos(Math.PI * flipped))))
    if (flipped >= 0.5) context.fill(face, inks.fg.opacity(0.85))
    const bright = 0.5 + 0.5 * segment(t, ...beats.wake)
    context.stroke(face, inks.fg.opacity(bright), 1.5 + 2 * pulse(t, ...beats.flash))

    const sealed = cubic.out(segment(t, ...beats.seal))
    const seal = box.rect(14 + 34 * ended, 64, 28 * sealed, 4)
    if (sealed > 0) context.fill(Path.roundedRect(seal, box.length(2)), inks.fg)
  },
})
