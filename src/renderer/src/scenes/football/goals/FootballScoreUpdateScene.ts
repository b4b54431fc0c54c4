import { CGRect } from '../../kit/CGRect'
import { pulse, quadratic, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { stageScene } from '../../stageScene'
import { inks } from '../inks'
import { SceneGeometry } from '../SceneGeometry'
import { choice } from './flight'

const beats = { realign: [0.1, 0.6], underline: [0.4, 0.72], tick: [0.72, 0.95] } as const

/** Two blocks, as the codes stand in the bar, slide into one line; the one whose score rose ticks. */
export const FootballScoreUpdateScene = stageScene({
  name: 'score update stage',
  draw(context, { width, height }, t, { entry, seed }) {
    const midX = width / 2
    const [blockWidth, blockHeight] = [Math.min(20, 0.13 * width), Math.min(32, 0.42 * height)]
    const gap = 0.6 * blockWidth
    const top = height / 2 - 0.62 * blockHeight
    const span = 2 * blockWidth + gap

    const apart = choice(seed) * 0.14 * height * (1 - quadratic.out(segment(t, ...beats.realign)))
    const tick = 0.06 * height * pulse(t, ...beats.tick)
    const blocks = [
      { side: 'home', x: midX - span / 2, y: top - apart },
      { side: 'away', x: midX + gap / 2, y: top + apart },
    ]
    const underline = span * quadratic.out(segment(t, ...beats.underline))

    const pitch = new CGRect(0, 0, width, height).insetBy(3, 3)
    context.stroke(SceneGeometry.pitch(pitch), inks.chalk.opacity(0.12))
    for (const { side, x, y } of blocks) {
      const lift = !entry.side || entry.side === side ? tick : 0
      const block = new CGRect(x, y - lift, blockWidth, blockHeight)
      context.fill(Path.roundedRect(block, 3), inks.chalk.opacity(0.85))
    }
    if (underline > 0) {
      const bar = new CGRect(midX - underline / 2, top + blockHeight + 7, underline, 2.5)
      context.fill(Path.roundedRect(bar, 1.25), inks.chalk)
    }
  },
})
