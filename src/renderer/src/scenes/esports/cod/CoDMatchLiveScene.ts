import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { circle } from '../../kit/shapes'
import { stageScene } from '../../stageScene'
import { squareIn } from '../shapes'
import { beam, Radar, type RadarContact } from './Radar'

const beats = {
  appear: [0, 0.15],
  sweep: [0.2, 0.85],
  /** In parts of the sweep, since the beam has passed a contact. */
  lights: 0.03,
  ping: 0.16,
} as const

const marks = {
  radar: { margin: 10, most: 92, smallest: 16 },
  grid: 0.45,
  beam: 0.32,
  /** What glows on behind the beam, in degrees behind its front. */
  afterglow: [
    { from: beam, to: beam + 30, opacity: 0.16 },
    { from: beam + 30, to: beam + 60, opacity: 0.08 },
  ],
  ping: { grows: 2.6, width: 1.5 },
}

/** A radar's beam turns once through the grid and finds two contacts. */
export const CoDMatchLiveScene = stageScene({
  name: 'radar',
  draw(context, size, t) {
    const { margin, most, smallest } = marks.radar
    const square = squareIn(size, Math.min(size.width - 2 * margin, size.height - 2 * margin, most))
    if (square.width <= smallest) return
    const radar = new Radar(square)
    const sweep = cubic.inOut(segment(t, ...beats.sweep))

    context.fill(radar.frame, inks.muted, { eoFill: true })
    context.fill(radar.grid, inks.muted.opacity(marks.grid))
    const turning = pulse(t, ...beats.sweep)
    for (const { from, to, opacity } of marks.afterglow) {
      context.fill(radar.behind(sweep, from, to), inks.fg.opacity(opacity * turning))
    }
    const appeared = segment(t, ...beats.appear)
    context.fill(radar.behind(sweep, 0, beam), inks.fg.opacity(marks.beam * appeared))
    context.stroke(radar.edge(sweep), inks.fg.opacity(appeared), roundLine(radar.edgeWidth))
    context.fill(radar.hub, inks.fg)
    for (const contact of radar.contacts) drawContact(context, contact, sweep)
  },
})

/** It lights up as the beam passes, and sends one ring out. */
function drawContact(context: SceneContext, contact: RadarContact, sweep: number): void {
  const { centre, radius, passedAt } = contact
  const lit = segment(sweep, passedAt, passedAt + beats.lights)
  context.fill(circle(centre, radius), inks.fg.opacity(lit))
  const ping = segment(sweep, passedAt, passedAt + beats.ping)
  if (ping === 0) return
  const ring = circle(centre, radius * (1 + marks.ping.grows * cubic.out(ping)))
  context.stroke(ring, inks.fg.opacity(1 - ping), marks.ping.width)
}
