import { type Side, sides } from '../../../../../core/model/Incident'
import { CGRect } from '../../kit/CGRect'
import type { Color } from '../../kit/Color'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { bracket, circle } from '../../kit/shapes'
import { faceScale } from './faceScale'

/** Lengths along the pitch are in widths of the field, all others in heights of it. */
interface PitchForm {
  readonly columns: number
  readonly rows: number
  readonly aspect: number
  readonly goal: { readonly away: number; readonly depth: number; readonly mouth: number }
  /** Left free beside the goals, both ends together. */
  readonly room: number
  readonly gap: number
  /** In shorter sides of a tile. */
  readonly corner: number
  /** The halfway line, the centre circle and the goals' frames. */
  readonly lines?: { readonly width: number; readonly thinnest: number; readonly circle: number }
}

const full: PitchForm = {
  columns: 5,
  rows: 3,
  aspect: 1.5,
  goal: { away: 0.04, depth: 0.07, mouth: 0.4 },
  room: 0.03,
  gap: 0.05,
  corner: 0.14,
  lines: { width: 0.05, thinnest: 1, circle: 0.24 },
}

/** Few large tiles and solid goals, for an emblem of few points. */
const simple: PitchForm = {
  columns: 3,
  rows: 2,
  aspect: 1.45,
  goal: { away: 0.06, depth: 0.12, mouth: 0.42 },
  room: 0,
  gap: 0.15,
  corner: 0.12,
}

export interface PitchTile {
  readonly column: number
  readonly row: number
  readonly rect: CGRect
}

/** A field seen from above, laid of tiles, with a goal at each end. */
export class EAFCPitch {
  /** Column by column from the home end. */
  readonly tiles: readonly PitchTile[]
  private readonly field: CGRect
  private readonly lineWidth: number
  /** To be filled by the even-odd rule. */
  private readonly markings: Path

  private constructor(
    box: CGRect,
    private readonly form: PitchForm,
    tallest = Infinity,
  ) {
    const { aspect, goal, room } = form
    const span = 1 + 2 * (goal.depth + goal.away) + room
    const width = Math.max(0, Math.min(box.width / span, box.height * aspect, tallest * aspect))
    const height = width / aspect
    this.field = new CGRect(box.midX - width / 2, box.midY - height / 2, width, height)
    this.tiles = tilesOn(this.field, form)
    const { lines } = form
    this.lineWidth = lines ? Math.max(lines.thinnest, lines.width * height) : 0
    this.markings = lines
      ? markingsOn(this.field, this.lineWidth, lines.circle * height, form.gap * height)
      : new Path()
  }

  static full(box: CGRect, tallest?: number): EAFCPitch {
    return new EAFCPitch(box, full, tallest)
  }

  static simple(box: CGRect): EAFCPitch {
    return new EAFCPitch(box, simple)
  }

  /** The pitch with all its tiles lit, in one colour; mown in stripes where there is room for its lines. */
  drawSettled(context: SceneContext, ink: Color): void {
    for (const tile of this.tiles) {
      const isStripe = this.form.lines && tile.column % 2 === 1
      this.drawTile(context, tile, 1, isStripe ? ink.opacity(stripe) : ink)
    }
    for (const side of sides) this.drawGoal(context, side, ink)
  }

  /** A tile on its way from its back to its front, out of which its part of the lines is cut. */
  drawTile(context: SceneContext, { rect }: PitchTile, turn: number, front: Color, back = front): void {
    const seen = faceScale(turn)
    if (seen <= edgeOn) return
    const tile = context.copy()
    tile.translateBy(rect.midX, 0)
    tile.scaleBy(seen, 1)
    tile.translateBy(-rect.midX, 0)
    const face = Path.roundedRect(rect, this.form.corner * Math.min(rect.width, rect.height))
    if (turn < 0.5) {
      tile.fill(face, back)
    } else {
      if (this.form.lines) tile.clip(face)
      face.addPath(this.markings)
      tile.fill(face, front, { eoFill: true })
    }
  }

  drawGoal(context: SceneContext, side: Side, ink: Color): void {
    const { field } = this
    const { away, depth, mouth } = this.form.goal
    const out = side === 'home' ? -1 : 1
    const goalLine = field.midX + out * (0.5 + away) * field.width
    const height = mouth * field.height
    if (this.lineWidth > 0) {
      const back = { x: goalLine + out * depth * field.width, y: field.midY }
      const frame = bracket(back, height, side === 'home' ? 1 : -1, depth * field.width)
      context.stroke(frame, ink, roundLine(this.lineWidth))
    } else {
      const block = new CGRect(goalLine, field.midY - height / 2, out * depth * field.width, height)
      context.fill(Path.rect(block.standardized), ink)
    }
  }
}

/** The smallest side at which the pitch's lines can be made out. */
const fullEmblem = 29

export function drawEAFCEmblem(context: SceneContext, side: number, tint: Color): void {
  const square = new CGRect(0, 0, side, side)
  const pitch = side >= fullEmblem ? EAFCPitch.full(square) : EAFCPitch.simple(square)
  pitch.drawSettled(context, tint)
}

/** What is seen of a tile when there is nothing to draw. */
const edgeOn = 0.02
/** How bright every other column is. */
const stripe = 0.74

function tilesOn(field: CGRect, { columns, rows, gap }: PitchForm): PitchTile[] {
  const space = gap * field.height
  const width = Math.max(0, (field.width - (columns - 1) * space) / columns)
  const height = Math.max(0, (field.height - (rows - 1) * space) / rows)
  return Array.from({ length: columns * rows }, (_, index) => {
    const [column, row] = [Math.floor(index / rows), index % rows]
    const [x, y] = [field.x + column * (width + space), field.y + row * (height + space)]
    return { column, row, rect: new CGRect(x, y, width, height) }
  })
}

/** The halfway line runs out into the gaps around the field, and leaves the ring of the circle free. */
function markingsOn(field: CGRect, lineWidth: number, radius: number, gap: number): Path {
  const centre = { x: field.midX, y: field.midY }
  const [outer, inner] = [radius + lineWidth / 2, Math.max(0, radius - lineWidth / 2)]
  const reach = Math.sqrt(Math.max(0, inner ** 2 - (lineWidth / 2) ** 2))
  const end = field.height / 2 + gap
  const pieces = [
    { from: -end, to: -outer },
    { from: -reach, to: reach },
    { from: outer, to: end },
  ]
  return Path.build((path) => {
    for (const { from, to } of pieces) {
      path.addRect(new CGRect(centre.x - lineWidth / 2, centre.y + from, lineWidth, Math.max(0, to - from)))
    }
    path.addPath(circle(centre, outer))
    path.addPath(circle(centre, inner))
  })
}
