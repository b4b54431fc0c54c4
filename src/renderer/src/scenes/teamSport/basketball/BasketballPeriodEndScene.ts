/*
 * Lays out panels for the periods and draws them by their place against the one that ended:
 * earlier ones filled, later ones outlined, the ended one widening from its left edge as t runs.
 * panelsOf fits the layout to the size and finds the ended period, so draw treats halves and
 * quarters alike.
 */
import type { PresentationEntry } from '../../../../../core/animations/PresentationEntry'
import { CGRect, type CGSize } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { quarterIndex } from '../quarterIndex'
import { teamScene } from '../teamScene'

const beats = {
  wake: [0, 0.2],
  turn: [0.2, 0.55],
  overshoot: [0.55, 0.68],
  seal: [0.3, 0.62],
  flash: [0.6, 0.82],
} as const

/** The panel of the quarter that has ended turns shut beside those before it. */
export const BasketballPeriodEndScene = teamScene({
  name: 'period end stage',
  draw(context, size, t, { entry }) {
    const { ended, panels } = panelsOf(entry, size)
    // All panels are equally wide, so the first speaks for the rest; at 8 or less nothing is
    // drawn.
    if (panels[0]!.width <= 8) return
    const panel = (rect: CGRect) => Path.roundedRect(rect, 3)
    for (const rect of panels.slice(0, ended)) context.fill(panel(rect), inks.fg.opacity(0.8))
    for (const rect of panels.slice(ended + 1)) context.stroke(panel(rect), inks.fg.opacity(0.35), 1.2)

    const { x, y, width, height } = panels[ended]!
    // From a 6% sliver to the full width at 0.55, then as much as 6% beyond it and back by 0.68.
    const turned = 0.06 + 0.94 * cubic.in(segment(t, ...beats.turn)) + 0.06 * pulse(t, ...beats.overshoot)
    const closing = panel(new CGRect(x, y, width * turned, height))
    context.fill(closing, inks.fg.opacity(0.12 + 0.73 * segment(t, ...beats.seal)))
    const bright = 0.5 + 0.5 * segment(t, ...beats.wake)
    context.stroke(closing, inks.fg.opacity(bright), 1.5 + 2 * pulse(t, ...beats.flash))
  },
})

const gap = 5

/** Four quarters as a square, or two halves side by side where the game is played in halves. */
function panelsOf(entry: PresentationEntry, size: CGSize): { ended: number; panels: CGRect[] } {
  const side = Math.min(0.24 * size.width, 0.3 * size.height)
  const whole = 2 * side + gap
  const left = (size.width - whole) / 2
  const top = (size.height - whole) / 2
  // Missing or unlisted text gives -1 and so the four quarters; ' 2h ' is trimmed and raised to
  // '2H' and gives 1.
  const halfIndex = halves.indexOf(entry.context.detailText?.trim().toUpperCase() ?? '')
  if (halfIndex >= 0) {
    const panels = [0, 1].map((column) => new CGRect(left + column * (side + gap), top, side, whole))
    return { ended: halfIndex, panels }
  }
  const panels = [0, 1, 2, 3].map((quarter) => {
    const [column, row] = [quarter % 2, Math.floor(quarter / 2)]
    return new CGRect(left + column * (side + gap), top + row * (side + gap), side, side)
  })
  return { ended: quarterIndex(entry) ?? 0, panels }
}

/**
 * The order counts: the index found here is used as the ended panel's.
 */
const halves = ['1H', '2H']
