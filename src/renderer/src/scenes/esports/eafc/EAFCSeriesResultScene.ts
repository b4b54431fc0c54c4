import { CGRect, type CGSize } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { stageScene } from '../../stageScene'
import { winnerColour } from '../winnerColour'
import { EAFCShield } from './EAFCShield'
import { faceScale } from './faceScale'

const beats = {
  /** The first segment folds over this, each other one so much later than the one before. */
  firstFold: [0.06, 0.4],
  nextFold: 0.11,
  close: [0.6, 0.82],
  press: [0.82, 0.94],
} as const

/** In heights of the shield, where nothing else is said; the board's width is in widths of it. */
const marks = {
  smallestStage: 40,
  shield: { ofStage: 0.84, most: 76, width: 0.78 },
  outline: { width: 0.045, thinnest: 2 },
  bands: { count: 4, height: 0.125, gap: 0.055, inset: 0.06 },
  /** Two segments, a wider gap and two more, as a score is written; the gaps are in widths of the board. */
  board: { width: 1.9, margin: 6, middle: 0.42, gap: 0.05, centreGap: 0.12 },
  press: 0.035,
  /** In heights of a band. */
  corner: 0.18,
  lit: 0.85,
  edge: { width: 1, opacity: 0.45 },
  thinnestFace: 0.3,
}

/** The segments of a scoreboard fold into a shield, where they are the winner's bands. */
export const EAFCSeriesResultScene = stageScene({
  name: 'shield',
  draw(context, size, t, presentation) {
    if (Math.min(size.width, size.height) <= marks.smallestStage) return
    const { height, shield, outline, segments } = piecesOn(size)
    const ink = winnerColour(presentation) ?? inks.muted
    const pressed = context.copy()
    pressed.translateBy(0, marks.press * height * pulse(t, ...beats.press))

    const [start, end] = beats.firstFold
    for (const [index, { onBoard, band }] of segments.entries()) {
      const later = beats.nextFold * index
      const fold = cubic.inOut(segment(t, start + later, end + later))
      const face = folded(onBoard, band, fold)
      if (face.height <= marks.thinnestFace) continue
      const shape = Path.roundedRect(face, Math.min(marks.corner * band.height, face.height / 2))
      if (fold < 0.5) {
        pressed.fill(shape, inks.fg.opacity(marks.lit))
      } else {
        pressed.fill(shape, ink)
        pressed.stroke(shape, inks.fg.opacity(marks.edge.opacity), marks.edge.width)
      }
    }

    const closed = cubic.in(segment(t, ...beats.close))
    const sides = Path.build((path) => {
      for (const side of [-1, 1] as const) path.addPath(shield.outlineHalf(side).trimmedPath(0, closed))
    })
    pressed.stroke(sides, inks.fg, roundLine(outline))
  },
})

function piecesOn(size: CGSize) {
  const { bands, board } = marks
  const height = Math.min(marks.shield.ofStage * size.height, marks.shield.most)
  const width = marks.shield.width * height
  const rect = new CGRect((size.width - width) / 2, (size.height - height) / 2, width, height)
  const shield = new EAFCShield(rect)
  const outline = Math.max(marks.outline.thinnest, marks.outline.width * height)
  const inset = outline / 2 + bands.inset * height
  const bandHeight = bands.height * height

  const boardWidth = Math.min(size.width - 2 * board.margin, board.width * width)
  const long = (boardWidth * (1 - 2 * board.gap - board.centreGap)) / bands.count
  const segments = Array.from({ length: bands.count }, (_, index) => {
    const gaps = board.gap * index + (index < bands.count / 2 ? 0 : board.centreGap - board.gap)
    const x = (size.width - boardWidth) / 2 + index * long + gaps * boardWidth
    const y = rect.y + board.middle * height - bandHeight / 2
    return {
      onBoard: new CGRect(x, y, long, bandHeight),
      band: shield.band(rect.y + inset + index * (bands.height + bands.gap) * height, bandHeight, inset),
    }
  })
  return { height, shield, outline, segments }
}

/** Between its two places, as high as its face is seen. */
function folded(from: CGRect, to: CGRect, fold: number): CGRect {
  const [width, height] = [
    mix(from.width, to.width, fold),
    mix(from.height, to.height, fold) * faceScale(fold),
  ]
  const middle = mix({ x: from.midX, y: from.midY }, { x: to.midX, y: to.midY }, fold)
  return new CGRect(middle.x - width / 2, middle.y - height / 2, width, height)
}
