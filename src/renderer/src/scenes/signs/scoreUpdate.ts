import type { ScenePresentation } from '../../../../core/animations/ScenePresentation'
import { CGRect, type CGSize } from '../kit/CGRect'
import { inks } from '../kit/inks'
import { pulse, segment } from '../kit/motion'
import { Path } from '../kit/Path'
import type { SceneContext } from '../kit/SceneContext'

const beats = { realign: [0.1, 0.6], underline: [0.4, 0.72], hop: [0.72, 0.95] } as const

/** How high the blocks are, how far they start apart, hop and stand above their line, and how they ease in. */
interface ScoreBlocks {
  readonly height: number
  readonly apart: number
  readonly hop: number
  readonly aboveLine: number
  readonly ease: (x: number) => number
}

/** Two blocks, as the codes stand in the bar, slide level over a line; the one whose score rose hops once. */
export function drawScoreUpdate(
  context: SceneContext,
  size: CGSize,
  t: number,
  { entry, seed }: ScenePresentation,
  { height, aboveLine, ease, ...moves }: ScoreBlocks,
): void {
  const width = Math.min(20, 0.13 * size.width)
  const gap = 0.6 * width
  const midX = size.width / 2
  const top = size.height / 2 - 0.62 * height

  // Which block starts high is the moment's own, and the same at every replay.
  const high = seed % 2n === 0n ? 'home' : 'away'
  const apart = moves.apart * (1 - ease(segment(t, ...beats.realign)))
  const hop = moves.hop * pulse(t, ...beats.hop)
  for (const [side, x] of [
    ['home', midX - gap / 2 - width],
    ['away', midX + gap / 2],
  ] as const) {
    const risen = !entry.side || entry.side === side ? hop : 0
    const block = new CGRect(x, top + (side === high ? -apart : apart) - risen, width, height)
    context.fill(Path.roundedRect(block, 3), inks.fg.opacity(0.85))
  }

  const underlined = (2 * width + gap) * ease(segment(t, ...beats.underline))
  const underline = new CGRect(midX - underlined / 2, top + height + aboveLine, underlined, 2.5)
  if (underlined > 0) context.fill(Path.roundedRect(underline, 1.25), inks.fg)
}
