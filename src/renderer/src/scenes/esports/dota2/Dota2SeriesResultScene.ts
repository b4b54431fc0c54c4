/*
 * Paints one frame of a gate from the stage size and the time t alone, keeping nothing between
 * frames. The size is turned into one set of measurements, which the pips, pillars, lintel and
 * keystone all share. Painting order matters, as later shapes cover earlier ones: the keystone
 * comes last and hides the seam of the lintel. The lintel's top is worked out once and handed to
 * both lintel and keystone, so the two dip together.
 */
import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import { CGRect, type CGSize } from '../../kit/CGRect'
import type { Color } from '../../kit/Color'
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { circle, line, polygon } from '../../kit/shapes'
import { stageScene } from '../../stageScene'
import { mapsWon } from '../mapsWon'
import { winnerColour } from '../winnerColour'
import { pipRow } from './pips'

/**
 * All spans are read against the same t and depend on each other: the lintel starts at 0.58, after
 * the right pillar ends at 0.56, and the dip and the fall both start at 0.82, when the halves have
 * met.
 */
const beats = {
  /** The first pip grows over this, each other one so much later than the one before. */
  firstPip: [0.02, 0.14],
  nextPip: 0.05,
  leftPillar: [0.12, 0.5],
  rightPillar: [0.18, 0.56],
  join: [0.58, 0.82],
  set: [0.82, 0.94],
  keystoneFalls: [0.82, 0.92],
  keystoneShows: [0.82, 0.88],
} as const

/**
 * Values multiplied by the stage's width or height are fractions; limits such as most, widestSpan
 * and thinnest, and the small offsets, are plain stage lengths that do not scale.
 */
const marks = {
  smallestStage: { width: 40, height: 30 },
  ground: { y: 0.86, line: 2 },
  pip: { ofHeight: 0.05, most: 4.5, aboveGround: 3, besides: 6 },
  pillar: { ofWidth: 0.1, most: 15, span: 0.66, widestSpan: 112 },
  capital: { wider: 4, height: 4, corner: 1 },
  /** The lines between stones. */
  joint: { width: 1.5, inset: 2, fromHeight: 14 },
  lintel: { underside: 0.3, ofHeight: 0.09, thinnest: 6, corner: 1.5, set: 2 },
  /** Its width is in depths of the lintel, its foot in widths of its own. */
  keystone: { width: 1.5, foot: 0.64, above: 3, below: 1, fall: 10 },
}

/** Two pillars rise beside the games won and join under a lintel; the winner's keystone drops into the joint. */
export const Dota2SeriesResultScene = stageScene({
  name: 'series result gate',
  draw(context, size, t, presentation) {
    const { smallestStage } = marks
    if (size.width <= smallestStage.width || size.height <= smallestStage.height) return
    const gate = gateOn(size)
    const { left, right, capital, ground } = gate
    const groundLine = line({ x: left - capital, y: ground }, { x: right + capital, y: ground })
    context.stroke(groundLine, inks.muted, roundLine(marks.ground.line))
    drawPips(context, size, gate, t, presentation)
    drawPillar(context, gate, left, cubic.out(segment(t, ...beats.leftPillar)))
    drawPillar(context, gate, right, cubic.out(segment(t, ...beats.rightPillar)))

    const top = gate.underside - gate.lintel + marks.lintel.set * pulse(t, ...beats.set)
    drawLintel(context, gate, top, cubic.out(segment(t, ...beats.join)))
    const winner = winnerColour(presentation)
    // Without a winner's colour the lintel keeps its bare seam.
    if (winner) drawKeystone(context, gate, top, t, winner)
  },
})

type Gate = ReturnType<typeof gateOn>

/**
 * On a 200 by 100 stage the span is held to 112 and the shaft to 15, so the pillars' middles are
 * at 44 and 156, the capitals 19 wide, the ground at 86, the underside at 30 and the lintel 9
 * deep.
 */
function gateOn({ width, height }: CGSize) {
  const { pillar, capital, lintel, ground } = marks
  const middle = width / 2
  const span = Math.min(pillar.span * width, pillar.widestSpan)
  const shaft = Math.min(pillar.most, pillar.ofWidth * width)
  return {
    middle,
    left: middle - span / 2,
    right: middle + span / 2,
    shaft,
    capital: shaft + capital.wider,
    ground: ground.y * height,
    underside: lintel.underside * height,
    lintel: Math.max(lintel.thinnest, lintel.ofHeight * height),
  }
}

function drawPips(
  context: SceneContext,
  { height }: CGSize,
  { middle, left, right, capital, ground }: Gate,
  t: number,
  presentation: ScenePresentation,
): void {
  const { ofHeight, most, aboveGround, besides } = marks.pip
  const radius = Math.min(most, ofHeight * height)
  // Room for the pips' centres, not their edges, hence one diameter less: 112 - 19 - 9 - 6 = 78 on
  // that stage.
  const room = Math.max(0, right - left - capital - 2 * radius - besides)
  const winner = winnerColour(presentation)
  const [start, end] = beats.firstPip
  for (const [index, { side, x }] of pipRow(mapsWon(presentation.entry), radius, room).entries()) {
    const later = beats.nextPip * index
    const grown = cubic.out(segment(t, start + later, end + later))
    // With no winner both sides fall through to the foreground ink, so neither looks beaten.
    const ink = side === presentation.entry.side ? winner : winner && inks.muted
    context.fill(circle({ x: middle + x, y: ground - radius - aboveGround }, radius * grown), ink ?? inks.fg)
  }
}

/** A pillar on its way up, with its capital on top and its stones to be seen once it is high enough. */
function drawPillar(context: SceneContext, gate: Gate, middle: number, risen: number): void {
  const { capital, joint } = marks
  const height = risen * (gate.ground - gate.underside)
  if (height <= 0) return
  const top = gate.ground - height
  context.fill(Path.rect(new CGRect(middle - gate.shaft / 2, top, gate.shaft, height)), inks.fg)
  // Held to the pillar's own height, or the capital would reach below the ground as the pillar
  // starts.
  const head = new CGRect(middle - gate.capital / 2, top, gate.capital, Math.min(capital.height, height))
  context.fill(Path.roundedRect(head, capital.corner), inks.fg)

  if (height <= joint.fromHeight) return
  const half = gate.shaft / 2 - joint.inset
  // Thirds of the present height, so the joints spread apart as the pillar rises.
  for (const y of [top + height / 3, top + (2 * height) / 3]) {
    context.stroke(
      line({ x: middle - half, y }, { x: middle + half, y }),
      inks.surface,
      roundLine(joint.width),
    )
  }
}

/** Its halves grow from the pillars' outer edges until they meet. */
function drawLintel(context: SceneContext, gate: Gate, top: number, joined: number): void {
  if (joined === 0) return
  const { middle, lintel: depth } = gate
  const { corner } = marks.lintel
  const outer = gate.left - gate.capital / 2
  const length = joined * (middle - outer)
  // The second x mirrors the first about the middle: with the outer edge at 34.5 and half joined,
  // both pieces are 32.75 long and start at 34.5 and 132.75.
  for (const x of [outer, 2 * middle - outer - length]) {
    context.fill(Path.roundedRect(new CGRect(x, top, length, depth), corner), inks.fg)
  }
  // The seam needs both halves in place; earlier it would be drawn across the open gap.
  if (joined < 1) return
  const { width } = marks.joint
  const joint = line({ x: middle, y: top + width }, { x: middle, y: top + depth - width })
  context.stroke(joint, inks.surface, roundLine(width))
}

function drawKeystone(
  context: SceneContext,
  { middle, lintel: depth }: Gate,
  lintelTop: number,
  t: number,
  winner: Color,
): void {
  const { width, foot, above, below, fall } = marks.keystone
  const shown = segment(t, ...beats.keystoneShows)
  // Starts 13 above the lintel's top and ends 3 above it, so a lintel at 21 takes the stone from 8
  // to 18.
  const top = lintelTop - above - fall * (1 - cubic.in(segment(t, ...beats.keystoneFalls)))
  const bottom = top + above + depth + below
  // A lintel 9 deep gives a stone 13.5 wide at the top and 8.64 at the foot.
  const half = (width * depth) / 2
  const stone = polygon(
    { x: middle - half, y: top },
    { x: middle + half, y: top },
    { x: middle + foot * half, y: bottom },
    { x: middle - foot * half, y: bottom },
  )
  context.fill(stone, winner.opacity(shown))
  context.stroke(stone, inks.surface.opacity(shown), roundLine(marks.joint.width))
}
