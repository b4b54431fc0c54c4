/*
 * Strokes the pitch markings and a heavier border on the stage with `draw`, while `over` renders
 * the result itself as an element above it. Both take their sizes from `plaque`, so a changed
 * value moves the drawn press and the element together.
 */
import { inks } from '../../kit/inks'
import { Path } from '../../kit/Path'
import { drawPress, ResultPlaque } from '../../signs/ResultPlaque'
import { wonByLine } from '../../signs/wonByLine'
import { SceneGeometry } from '../SceneGeometry'
import { interruptionScene } from './interruptionScene'

const plaque = { minWidth: 64, minHeight: 32, spacing: 6, block: 12, bar: { width: 6, height: 3 } }

/** A plaque with the result is pressed onto a closed pitch. */
export const FootballAwardedResultScene = interruptionScene({
  name: 'awarded result field',
  draw(context, field, t) {
    context.stroke(SceneGeometry.pitch(field), inks.muted, 1.5)
    context.stroke(Path.rect(field), inks.fg, 2)
    drawPress(context, field, t, plaque)
  },
  over: (t, presentation) => <ResultPlaque {...plaque} t={t} presentation={presentation} />,
  line: wonByLine,
})
