/*
 * Builds a scene in which two blocks start at different heights, slide level, get underlined and
 * then hop. Sizes come from the stage and the playing area, and each offset is worked out afresh
 * from t, so no state passes between draws. The seed settles which block starts high.
 */
import { Theme } from '../../../../../core/theme/Theme'
import { CGRect } from '../../kit/CGRect'
import { color } from '../../kit/Color'
import { cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import type { Scene } from '../../Scene'
import { type TeamSportFrame, TeamSportFrames } from '../TeamSportFrames'
import { teamScene } from '../teamScene'

/** Two score blocks slide level over a line, and the one that rose hops once. */
export function scoreUpdateScene(frame: TeamSportFrame): Scene {
  return teamScene({
    name: 'score update stage',
    draw(context, size, t, { entry, seed }) {
      const area = TeamSportFrames.rect(frame, size, 4)
      if (area.width <= 30 || area.height <= 20) return
      context.stroke(TeamSportFrames.outline(frame, area), ink.opacity(0.16))

      const width = Math.min(20, 0.13 * size.width)
      const height = Math.min(30, 0.62 * area.height)
      const gap = 0.6 * width
      // The blocks sit a little above the middle to leave room for the line: at height 30 they
      // reach 18.6 above it and 11.4 below.
      const top = area.midY - 0.62 * height

      // Which block starts high is the moment's own, and the same at every replay.
      const high = seed % 2n === 0n ? 'home' : 'away'
      // One block starts this far above the common top and the other as far below, so both arrive
      // together when it reaches 0.
      const away = 0.16 * area.height * (1 - cubic.out(segment(t, ...beats.realign)))
      const hop = 0.08 * area.height * pulse(t, ...beats.hop)
      const blocks = Path.build((path) => {
        for (const side of ['home', 'away'] as const) {
          const x = side === 'home' ? area.midX - gap / 2 - width : area.midX + gap / 2
          // When the entry names no side, both blocks hop.
          const risen = !entry.side || entry.side === side ? hop : 0
          const y = top + (side === high ? -away : away) - risen
          path.addRoundedRect(new CGRect(x, y, width, height), { width: 3, height: 3 })
        }
      })
      context.fill(blocks, ink.opacity(0.85))

      const underlined = (2 * width + gap) * cubic.out(segment(t, ...beats.underline))
      // The line grows from the middle outward, and it hangs on top rather than on the blocks, so
      // a hop leaves it in place.
      const underline = new CGRect(area.midX - underlined / 2, top + height + 6, underlined, 2.5)
      if (underlined > 0) context.fill(Path.roundedRect(underline, 1.25), ink)
    },
  })
}

const ink = color(Theme.fg)

const beats = { realign: [0.1, 0.6], underline: [0.4, 0.72], hop: [0.72, 0.95] } as const
