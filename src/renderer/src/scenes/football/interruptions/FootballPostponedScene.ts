import { Theme } from '../../../../../core/theme/Theme'
import type { CGPoint } from '../../kit/CGPoint'
import { CGRect } from '../../kit/CGRect'
import { color } from '../../kit/Color'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import type { SceneContext } from '../../kit/SceneContext'
import { circle, line } from '../../kit/shapes'
import { inks } from '../inks'
import { roundLine } from '../roundLine'
import { interruptionScene } from './interruptionScene'

const beats = { slide: [0.15, 0.8], settle: [0.8, 1] } as const

/** The fixture, a card with a clock, slides into a later place on the calendar while its hand moves on. */
export const FootballPostponedScene = interruptionScene({
  name: 'postponed motion',
  draw(context, field, t) {
    const leaf = new CGRect(field.midX, field.minY + 6, field.width / 2, Math.max(0, field.height - 6))
    const header = 0.24 * leaf.height
    const slot = new CGRect(
      leaf.minX + 0.14 * leaf.width,
      leaf.minY + header + 5,
      0.72 * leaf.width,
      Math.max(0, leaf.height - header - 10),
    )
    const slide = cubic.inOut(segment(t, ...beats.slide))
    const card = new CGRect(
      mix(field.minX + 2, slot.minX + 4, slide) + 4 * pulse(t, ...beats.settle),
      slot.minY + 4,
      Math.max(0, slot.width - 8),
      Math.max(0, slot.height - 8),
    )

    context.stroke(Path.roundedRect(card, 4), inks.chalk, 2)
    const face = 0.32 * Math.min(card.width, card.height)
    drawClock(context, { x: card.midX, y: card.midY }, face, Math.PI * slide)
    drawLeaf(context, leaf, header, slot)
  },
})

function drawClock(context: SceneContext, { x, y }: CGPoint, radius: number, turned: number): void {
  context.stroke(circle({ x, y }, radius), inks.chalk, 1.5)
  const hand = 0.8 * radius
  const tip = { x: x + hand * Math.sin(turned), y: y - hand * Math.cos(turned) }
  context.stroke(line({ x, y: y - 0.55 * radius }, { x, y }, tip), inks.chalk, roundLine(1.5))
}

/** Hides what lies behind it everywhere but in the slot. */
function drawLeaf(context: SceneContext, leaf: CGRect, header: number, slot: CGRect): void {
  const edge = Path.roundedRect(leaf, 5)
  const body = edge.copy()
  body.addRect(slot)
  context.fill(body, color(Theme.surface), { eoFill: true })
  context.stroke(edge, inks.muted, 1.5)
  context.fill(Path.roundedRect(new CGRect(leaf.minX, leaf.minY, leaf.width, header), 5), inks.muted)
  for (const across of [0.28, 0.72]) {
    const ring = new CGRect(leaf.minX + across * leaf.width - 2, leaf.minY - 5, 4, 10)
    context.fill(Path.roundedRect(ring, 2), inks.chalk)
  }
  context.stroke(Path.roundedRect(slot, 3), inks.chalk, { lineWidth: 1.5, dash: [4, 3] })
}
