/*
 * Draws a payload that rides along a rail, past one dot per map played, into a seal that closes
 * around it. trackOn fixes the measures once, or refuses a stage that is too small, and the
 * drawing helpers share that track. The payload's x drives the lit rail and the dots, so these
 * follow its position rather than beats of their own. The payload is drawn last and lies over
 * everything else.
 */
import type { PresentationEntry } from '../../../../../core/animations/PresentationEntry'
import { CGRect, type CGSize } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { circle, line } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'
import { stageScene } from '../../stageScene'
import { mapsWon } from '../mapsWon'
import { type Objective, spans, strokeObjective } from './objective'

/**
 * The seal starts to shut at 0.7, the moment the payload stops; moving one means moving the other.
 */
const beats = {
  carry: [0.12, 0.7],
  shut: [0.7, 0.8],
  take: [0.72, 0.82],
} as const

/** Lengths in points, those named after the seal in fractions of its radius. */
const marks = {
  seal: { ofHeight: 0.26, ofWidth: 0.16, most: 24, smallest: 8, margin: 8, stroke: 0.16, offset: 0.1 },
  rail: { at: 0.55, from: 6, width: 2 },
  ties: { every: 12, clear: 4, ofPayload: 0.45, width: 1.5, opacity: 0.45 },
  payload: { width: 0.8, height: 0.56, clear: 4, corner: 3, wider: -0.14, taller: 0.1 },
  checkpoint: { most: 7, radius: 3, above: 8, width: 1.5 },
}

/** The payload carries the result past a checkpoint for each map, and the seal closes round it. */
export const OverwatchSeriesResultScene = stageScene({
  name: 'payload and seal',
  draw(context, size, t, presentation) {
    const track = trackOn(size)
    if (!track) return
    const { radius, y, start, stop } = track
    const ink = sideColour(presentation, presentation.entry.side)
    const x = mix(start, stop, carry(segment(t, ...beats.carry)))

    drawRail(context, track)
    if (x > start + 0.5) context.stroke(line({ x: start, y }, { x, y }), inks.fg, roundLine(marks.rail.width))
    drawCheckpoints(context, track, checkpoints(presentation.entry), x)

    const shut = cubic.in(segment(t, ...beats.shut))
    const seal: Objective = {
      centre: { x: stop, y },
      radius,
      stroke: Math.max(3, marks.seal.stroke * radius),
      span: mix(spans.open, spans.closed, shut),
      offset: marks.seal.offset * radius * (1 - shut),
      axis: Math.PI / 2,
    }
    // The muted seal stays underneath while the side's colour fades in over it.
    strokeObjective(context, seal, inks.muted, inks.muted)
    const taken = ink.opacity(segment(t, ...beats.take))
    if (taken.a > 0) strokeObjective(context, seal, taken, taken)

    // While the seal shuts, the payload gets narrower and taller, about a centre that stays put.
    const squash = pulse(t, ...beats.shut)
    const width = marks.payload.width * radius * (1 + marks.payload.wider * squash)
    const height = marks.payload.height * radius * (1 + marks.payload.taller * squash)
    const payload = new CGRect(x - width / 2, y - height / 2, width, height)
    context.fill(Path.roundedRect(payload, Math.min(marks.payload.corner, height / 4)), ink)
  },
})

interface Track {
  /** The seal's, which everything on the track is measured by. */
  readonly radius: number
  /**
   * The rail's height, which the payload and the seal are centred on.
   */
  readonly y: number
  /** Where the payload starts, and where it stops in the middle of the seal. */
  readonly start: number
  readonly stop: number
}

/**
 * Undefined if the seal would be too small or the payload had no way to go. On 150 by 76 the
 * radius is 19.76, the start 17.9 and the stop 122.24.
 */
function trackOn({ width, height }: CGSize): Track | undefined {
  const { seal, rail, payload } = marks
  const radius = Math.min(seal.ofHeight * height, seal.ofWidth * width, seal.most)
  // Half the payload's width is added, so that its back edge, not its middle, stands clear of the
  // rail's end.
  const start = rail.from + (payload.width / 2) * radius + payload.clear
  const stop = width - radius - seal.margin
  return radius > seal.smallest && stop > start ? { radius, y: rail.at * height, start, stop } : undefined
}

/** Gently off and fast at the end, so that the payload stops dead. */
function carry(x: number): number {
  // Keeps 0 and 1 in place while the speed grows from 0.6 to 1.4; halfway through the time the
  // payload has covered 0.4 of the way.
  return x * (0.6 + 0.4 * x)
}

function drawRail(context: SceneContext, { radius, y, stop }: Track): void {
  const { rail, ties, payload } = marks
  context.stroke(line({ x: rail.from, y }, { x: stop, y }), inks.muted, roundLine(rail.width))
  const half = ties.ofPayload * payload.height * radius
  const across = Path.build((path) => {
    // Ties end short of the seal's ring. With a stop of 122.24 and a radius of 19.76 the limit is
    // 98.48, so they stand at 12 to 96.
    for (let x = ties.every; x < stop - radius - ties.clear; x += ties.every) {
      path.addPath(line({ x, y: y - half }, { x, y: y + half }))
    }
  })
  context.stroke(across, inks.muted.opacity(ties.opacity), ties.width)
}

/** One for each map played, as far as the score may be shown. */
function checkpoints(entry: PresentationEntry): number {
  const { home, away } = mapsWon(entry)
  // A withheld score counts as 0 to 0, so no dots appear and the number of maps is not given away.
  return Math.min(marks.checkpoint.most, home + away)
}

/** Each fills as the payload passes under it. */
function drawCheckpoints(context: SceneContext, track: Track, count: number, passed: number): void {
  const { radius: seal, start, stop } = track
  const { radius, above, width } = marks.checkpoint
  const y = track.y - (marks.payload.height / 2) * seal - above
  // Dots are spread between the start and a point 6 short of the seal, so none is hidden by it.
  const end = stop - seal - 6
  for (let index = 1; index <= count; index += 1) {
    // Dividing by count + 1 leaves both ends free: three dots stand at a quarter, a half and three
    // quarters.
    const x = mix(start, end, index / (count + 1))
    const dot = circle({ x, y }, radius)
    context.stroke(dot, inks.muted, width)
    // A dot lights up as the payload's middle crosses its width, and is half lit when the two are
    // in line.
    const light = segment(passed, x - radius, x + radius)
    if (light > 0) context.fill(dot, inks.fg.opacity(light))
  }
}
