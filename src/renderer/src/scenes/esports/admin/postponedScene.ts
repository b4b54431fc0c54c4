import type { Scene } from '../../Scene'
import { drawPostponed } from '../../signs/postponed'
import { stageScene } from '../../stageScene'
import type { EsportsEmblem } from '../EsportsPack'
import { drawEmblem } from './drawEmblem'

/** The emblem slides behind the page of a calendar and comes to rest in a later day's window. */
export const postponedScene = (emblem: EsportsEmblem): Scene =>
  stageScene({
    name: 'postponed stage',
    draw(context, size, t) {
      drawPostponed(context, size, t, (centre, room) =>
        drawEmblem(context, emblem, { centre, side: Math.min(room.width, room.height) }),
      )
    },
  })
