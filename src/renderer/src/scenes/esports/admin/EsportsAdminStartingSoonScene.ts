/*
 * Hands the stage to the shared countdown and supplies only what stands in its middle: the emblem,
 * at the centre that the countdown passes back.
 */
import type { Scene } from '../../Scene'
import { drawCountdown } from '../../signs/countdown'
import { stageScene } from '../../stageScene'
import type { EsportsEmblem } from '../EsportsPack'
import { drawEsportsAdminEmblem } from './drawEsportsAdminEmblem'

/** A countdown runs once round the emblem. */
export const EsportsAdminStartingSoonScene = (emblem: EsportsEmblem): Scene =>
  stageScene({
    name: 'starting soon stage',
    // The emblem takes 46 points at a height of 100, and never more than 50.
    draw(context, size, t) {
      drawCountdown(context, size, t, (centre) =>
        drawEsportsAdminEmblem(context, emblem, { centre, side: Math.min(0.46 * size.height, 50) }),
      )
    },
  })
