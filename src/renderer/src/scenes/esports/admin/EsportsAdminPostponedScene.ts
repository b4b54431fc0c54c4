/*
 * Places a calendar page on the right of the stage, finds the window in it, and lets the emblem
 * slide to that window's middle. The page is drawn last so that it covers the emblem on its way.
 */
import { CGRect } from '../../kit/CGRect'
import type { Scene } from '../../Scene'
import { drawLeaf, sliding, windowOf } from '../../signs/postponed'
import { stageScene } from '../../stageScene'
import type { EsportsEmblem } from '../EsportsPack'
import { squareAt } from '../shapes'
import { drawEsportsAdminEmblem } from './drawEsportsAdminEmblem'

/** The emblem slides behind the page of a calendar and comes to rest in a later day's window. */
export const EsportsAdminPostponedScene = (emblem: EsportsEmblem): Scene =>
  stageScene({
    name: 'postponed stage',
    draw(context, { width, height }, t) {
      const edge = new CGRect(0.46 * width, 0.17 * height, 0.5 * width, 0.75 * height)
      const leaf = { edge, header: 0.22, aside: 0.12, gap: 4 }
      const window = windowOf(leaf)
      // The last two bounds leave at least 3 points free on each side within the window, however
      // flat or narrow it gets.
      const side = Math.min(0.36 * height, 42, window.height - 6, window.width - 6)
      const place = sliding(squareAt({ x: window.midX, y: window.midY }, side), 4, t)
      drawEsportsAdminEmblem(context, emblem, { centre: { x: place.midX, y: place.midY }, side: place.width })
      drawLeaf(context, leaf)
    },
  })
