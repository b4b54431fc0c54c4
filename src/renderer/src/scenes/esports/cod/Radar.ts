import type { CGPoint } from '../../kit/CGPoint'
import { CGRect } from '../../kit/CGRect'
import type { Color } from '../../kit/Color'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { circle, line, pointAround, polygon } from '../../kit/shapes'
import { smallEmblem } from '../EsportsPack'

/** The width of the beam, in degrees. */
export const beam = 45

const quarter = Math.PI / 2
const degree = Math.PI / 180

interface RadarForm {
  /** In sides of the radar, with the least of each in points. */
  readonly rim: readonly [part: number, least: number]
  readonly bar: readonly [part: number, least: number]
  /** Where the bars of the grid run. */
  readonly grid: readonly number[]
}

const full: RadarForm = { rim: [0.035, 1.5], bar: [0.014, 0.9], grid: [0.25, 0.5, 0.75] }
const simple: RadarForm = { rim: [0.1, 1], bar: [0.1, 1], grid: [0.5] }

const marks = { edge: [0.025, 1.2], hub: [0.03, 1], contact: [0.035, 1] } as const

/** What the sweep finds: its direction, and how far it is from the middle of the window to its edge. */
const contacts = [
  { angle: -40 * degree, distance: 0.62 },
  { angle: 140 * degree, distance: 0.66 },
]

export interface RadarContact {
  readonly centre: CGPoint
  readonly radius: number
  /** The part of a sweep after which the beam is there. */
  readonly passedAt: number
}

/** A square radar whose beam turns once clockwise, from 12 o'clock back to there. */
export class Radar {
  readonly edgeWidth: number
  readonly hub: Path
  readonly contacts: readonly RadarContact[]
  private readonly window: CGRect
  private readonly centre: CGPoint

  constructor(
    private readonly square: CGRect,
    private readonly form: RadarForm = full,
  ) {
    const rim = Math.min(square.width / 2, this.size(form.rim))
    this.window = square.insetBy(rim, rim)
    this.centre = { x: square.midX, y: square.midY }
    this.edgeWidth = this.size(marks.edge)
    this.hub = circle(this.centre, this.size(marks.hub))
    this.contacts = contacts.map(({ angle, distance }) => ({
      centre: pointAround(this.centre, (distance * this.window.width) / 2, angle),
      radius: this.size(marks.contact),
      passedAt: (angle + quarter) / (4 * quarter),
    }))
  }

  /** To be filled by the even-odd rule. */
  get frame(): Path {
    return Path.build((path) => path.addRects([this.square, this.window]))
  }

  get grid(): Path {
    const { x, y, width } = this.window
    const bar = this.size(this.form.bar)
    return Path.build((path) => {
      for (const part of this.form.grid) {
        path.addRect(new CGRect(x + part * width - bar / 2, y, bar, width))
        path.addRect(new CGRect(x, y + part * width - bar / 2, width, bar))
      }
    })
  }

  /** The beam's front edge. */
  edge(sweep: number): Path {
    return line(this.centre, this.rimPoint(radarLead(sweep)))
  }

  /** What lies between two angles behind the front edge, in degrees. */
  behind(sweep: number, from: number, to: number): Path {
    const [start, end] = [radarLead(sweep) - to * degree, radarLead(sweep) - from * degree]
    const corners: CGPoint[] = []
    for (let corner = Math.ceil(start / quarter - 0.5); (corner + 0.5) * quarter < end; corner += 1) {
      corners.push(this.rimPoint((corner + 0.5) * quarter))
    }
    return polygon(this.centre, this.rimPoint(start), ...corners, this.rimPoint(end))
  }

  private size([part, least]: readonly [part: number, least: number]): number {
    return Math.max(least, part * this.square.width)
  }

  /** Where a ray from the middle meets the window's edge. */
  private rimPoint(angle: number): CGPoint {
    const along = Math.max(Math.abs(Math.cos(angle)), Math.abs(Math.sin(angle)))
    return pointAround(this.centre, this.window.width / 2 / along, angle)
  }
}

/** The radar at rest with both contacts found; small, with the least that can be told apart. */
export function drawCoDEmblem(context: SceneContext, side: number, tint: Color): void {
  const isSmall = side <= smallEmblem
  const radar = new Radar(new CGRect(0, 0, side, side), isSmall ? simple : full)
  context.fill(radar.frame, tint, { eoFill: true })
  context.fill(radar.grid, isSmall ? tint : tint.opacity(0.4))
  context.fill(radar.behind(1, 0, beam), isSmall ? tint : tint.opacity(0.35))
  if (isSmall) return
  context.stroke(radar.edge(1), tint, roundLine(radar.edgeWidth))
  context.fill(radar.hub, tint)
  for (const { centre, radius } of radar.contacts) context.fill(circle(centre, radius), tint)
}

function radarLead(sweep: number): number {
  return (4 * sweep - 1) * quarter
}
