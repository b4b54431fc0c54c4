import type { ScenePresentation } from '../../../../core/animations/ScenePresentation'
import { CGRect, type CGSize } from '../kit/CGRect'
import { ShapeCanvas } from '../kit/canvas/ShapeCanvas'
import { inks } from '../kit/inks'
import { cubic, pulse, segment } from '../kit/motion'
import { Path } from '../kit/Path'
import type { SceneContext } from '../kit/SceneContext'
import { sideColour } from '../kit/sideColour'
import { Capsule } from '../kit/stacks/Capsule'
import { HStack } from '../kit/stacks/HStack'
import { Layer } from '../kit/stacks/Layer'
import { RoundedRectangle } from '../kit/stacks/RoundedRectangle'

const beats = { appear: [0.1, 0.35], fall: [0.15, 0.6], squash: [0.6, 0.82], press: [0.6, 0.95] } as const

/** Its size and, on it, the gaps, the blocks' width and the bar between them. */
interface Plaque {
  readonly minWidth: number
  readonly minHeight: number
  readonly spacing: number
  readonly block: number
  readonly bar: CGSize
}

/**
 * Comes down on the middle of the stage and is pressed on, edged in the winner's colour. Its two score blocks are
 * blank: the result counts, but nobody played it.
 */
export function ResultPlaque(props: Plaque & { t: number; presentation: ScenePresentation }) {
  const { t, presentation, minWidth, minHeight, spacing, block, bar } = props
  const raised = 1 - cubic.in(segment(t, ...beats.fall))
  const squash = pulse(t, ...beats.squash)
  const scale = 1 + 0.25 * raised
  const transform = `translateY(${-26 * raised}px) scale(${scale * (1 + 0.08 * squash)}, ${scale * (1 - 0.12 * squash)})`
  return (
    <Layer>
      <div style={{ ...plaqueStyle, minWidth, minHeight, transform, opacity: segment(t, ...beats.appear) }}>
        <ShapeCanvas
          shape={(rect) => Path.roundedRect(rect, 6)}
          fill={inks.surface}
          stroke={sideColour(presentation, presentation.entry.side)}
          strokeStyle={2}
        />
        <HStack spacing={spacing} style={{ position: 'relative' }}>
          <RoundedRectangle cornerRadius={2} width={block} height={16} fill={inks.fg} />
          <Capsule {...bar} fill={inks.fg} />
          <RoundedRectangle cornerRadius={2} width={block} height={16} fill={inks.fg} />
        </HStack>
      </div>
    </Layer>
  )
}

/** The wave that the pressed plaque sends out. */
export function drawPress(context: SceneContext, { midX, midY }: CGRect, t: number, plaque: Plaque): void {
  const press = segment(t, ...beats.press)
  if (press === 0 || press === 1) return
  const [width, height] = [plaque.minWidth + 8 + 16 * press, plaque.minHeight + 4 + 16 * press]
  const wave = new CGRect(midX - width / 2, midY - height / 2, width, height)
  context.stroke(Path.roundedRect(wave, 8), inks.fg.opacity(0.5 * (1 - press)), 1.5)
}

const plaqueStyle = {
  position: 'relative',
  boxSizing: 'border-box',
  display: 'flex',
  alignItems: 'center',
  justifyContent: 'center',
  padding: '0 10px',
} as const
