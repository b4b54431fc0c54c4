import type { PresentationEntry } from '../../../../../core/animations/PresentationEntry'
import { Theme } from '../../../../../core/theme/Theme'
import { SceneText } from '../../../../../core/ui/scenes/SceneText'
import { Capsule } from '../../kit/Capsule'
import { CGRect } from '../../kit/CGRect'
import { type Color, color } from '../../kit/Color'
import { HStack } from '../../kit/HStack'
import { Layer } from '../../kit/Layer'
import { cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { RoundedRectangle } from '../../kit/RoundedRectangle'
import { ShapeCanvas } from '../../kit/ShapeCanvas'
import { sideColour } from '../../kit/sideColour'
import { TeamSportFrames } from '../TeamSportFrames'
import { ink, muted, signScene } from './signScene'

/** A plaque with the result comes down on the closed playing area and is pressed on, edged in the winner's colour. */
export const awardedResultScene = signScene({
  name: 'awarded result stage',
  inset: 6,
  draw(context, { frame, area }, t) {
    context.stroke(TeamSportFrames.outline(frame, area), muted, 1.25)
    context.stroke(TeamSportFrames.boundary(frame, area), ink, 2)
    const press = segment(t, ...beats.press)
    if (press === 0 || press === 1) return
    const [width, height] = [68 + 16 * press, 34 + 16 * press]
    const ring = new CGRect(area.midX - width / 2, area.midY - height / 2, width, height)
    context.stroke(Path.roundedRect(ring, 8), ink.opacity(0.5 * (1 - press)), 1.5)
  },
  over: (t, presentation) => (
    <Layer>
      <Plaque t={t} edge={sideColour(presentation, presentation.entry.side)} />
    </Layer>
  ),
  line: winnerLine,
})

const beats = { appear: [0.1, 0.35], fall: [0.15, 0.6], squash: [0.6, 0.82], press: [0.6, 0.95] } as const

/** Two blank score blocks: the result counts, but nobody played it. */
function Plaque({ t, edge }: { t: number; edge: Color }) {
  const raised = 1 - cubic.in(segment(t, ...beats.fall))
  const squash = pulse(t, ...beats.squash)
  const scale = 1 + 0.25 * raised
  const transform = `translateY(${-26 * raised}px) scale(${scale * (1 + 0.08 * squash)}, ${scale * (1 - 0.12 * squash)})`
  return (
    <div style={{ ...plaqueStyle, transform, opacity: segment(t, ...beats.appear) }}>
      <ShapeCanvas
        shape={(rect) => Path.roundedRect(rect, 6)}
        fill={color(Theme.raised)}
        stroke={edge}
        strokeStyle={2}
      />
      <HStack spacing={5} style={{ position: 'relative' }}>
        <RoundedRectangle cornerRadius={2} width={11} height={16} fill={ink} />
        <Capsule width={7} height={2.5} fill={ink} />
        <RoundedRectangle cornerRadius={2} width={11} height={16} fill={ink} />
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
  minWidth: 60,
  minHeight: 30,
  padding: '0 10px',
} as const

/** "Won by Northgate" */
function winnerLine(entry: PresentationEntry): string | undefined {
  const { side, context } = entry
  const name = side && (side === 'home' ? context.homeName : context.awayName)
  const words = name?.trim() && SceneText.sideText(entry)
  return words ? words[0]!.toUpperCase() + words.slice(1) : undefined
}
