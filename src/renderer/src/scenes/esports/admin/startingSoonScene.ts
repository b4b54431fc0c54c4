/*
 * Runs the shared countdown and draws the emblem at the centre it passes back.
 */
import type { Scene } from '../../Scene'
import { drawCountdown } from '../../signs/countdown'
import { stageScene } from '../../stageScene'
import type { EsportsEmblem } from '../EsportsPack'
import { drawEmblem } from './drawEmblem'

/** A countdown runs once round the emblem. */
export const startingSoonScene = (emblem: EsportsEmblem): Scene =>
  stageScene({
    name: 'starting soon stage',
    draw(context, size, t) {
      // The side follows the height, 46 at a height of 100, and stops growing at 50.
      drawCountdown(context, size, t, (centre) =>
        drawEmblem(context, emblem, { centre, side: Math.min(0.46 * size.height, 50) }),
      )
    },
  })
