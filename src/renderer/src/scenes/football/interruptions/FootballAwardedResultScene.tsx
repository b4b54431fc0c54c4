import { inks } from '../../kit/inks'
import { Path } from '../../kit/Path'
import { drawPress, ResultPlaque } from '../../signs/ResultPlaque'
import { wonByLine } from '../../signs/wonByLine'
import { SceneGeometry } from '../SceneGeometry'
import { interruptionScene } from './interruptionScene'

/** A plaque with the result is pressed onto a closed pitch. */
export const FootballAwardedResultScene = interruptionScene({
  name: 'awarded result field',
  draw(context, field, t) {
    context.stroke(SceneGeometry.pitch(field), inks.muted, 1.5)
    context.stroke(Path.rect(field), inks.fg, 2)
    drawPress(context, field, t)
  },
  over: (t, presentation) => <ResultPlaque t={t} presentation={presentation} />,
  line: wonByLine,
})
