import { Theme } from '../../../../../core/theme/Theme'
import { CGRect } from '../../kit/CGRect'
import { type Color, color } from '../../kit/Color'
import { HStack } from '../../kit/HStack'
import { Layer } from '../../kit/Layer'
import { cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { RoundedRectangle } from '../../kit/RoundedRectangle'
import { ShapeCanvas } from '../../kit/ShapeCanvas'
import { sideColour } from '../../kit/sideColour'
import { wonByLine } from '../../wonByLine'
import { inks } from '../inks'
import { SceneGeometry } from '../SceneGeometry'
import { interruptionScene } from './interruptionScene'

const beats = { fade: [0.1, 0.35], fall: [0.15, 0.6], squash: [0.6, 0.82], press: [0.6, 0.95] } as const

/** A plaque with the result, edged in the winner's colour, is pressed onto a closed pitch. */
export const FootballAwardedResultScene = interruptionScene({
  name: 'awarded result field',
  draw(context, field, t) {
    context.stroke(SceneGeometry.pitch(field), inks.muted, 1.5)
    context.stroke(Path.rect(field), inks.chalk, 2)
    const press = segment(t, ...beats.press)
    if (press === 0 || press === 1) return
    const [width, height] = [72 + 16 * press, 36 + 16 * press]
    const ring = new CGRect(field.midX - width / 2, field.midY - height / 2, width, height)
    context.stroke(Path.roundedRect(ring, 8), inks.chalk.opacity(0.5 * (1 - press)), 1.5)
  },
  over: (t, presentation) => (
    <Layer>
      <Plaque t={t} edge={sideColour(presentation, presentation.entry.side)} />
    </Layer>
  ),
  line: wonByLine,
})

/** Two blank score blocks: the result counts, but nobody played it. */
function Plaque({ t, edge }: { t: number; edge: Color }) {
  const raised = 1 - cubic.in(segment(t, ...beats.fall))
  const squash = pulse(t, ...beats.squash)
  const scale = 1 + 0.25 * raised
  const transform = `translateY(${-26 * raised}px) scale(${scale * (1 + 0.08 * squash)}, ${scale * (1 - 0.12 * squash)})`
  return (
    <div style={{ ...plaqueStyle, transform, opacity: segment(t, ...beats.fade) }}>
      <ShapeCanvas
        shape={(rect) => Path.roundedRect(rect, 6)}
        fill={color(Theme.raised)}
        stroke={edge}
        strokeStyle={2}
      />
      <HStack spacing={6} style={{ position: 'relative' }}>
        <RoundedRectangle cornerRadius={2} width={12} height={16} fill={inks.chalk} />
        <RoundedRectangle cornerRadius={1} width={6} height={3} fill={inks.chalk} />
        <RoundedRectangle cornerRadius={2} width={12} height={16} fill={inks.chalk} />
      </HStack>
    </div>
  )
}

const plaqueStyle = {
  position: 'relative',
  boxSizing: 'border-box',
  display: 'flex',
  alignItems: 'center',
  justifyContent: 'center',
  minWidth: 64,
  minHeight: 32,
  padding: '0 10px',
} as const
