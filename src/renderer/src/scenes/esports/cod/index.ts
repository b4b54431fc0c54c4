import { CGRect } from '../../kit/CGRect'
import type { Color } from '../../kit/Color'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { circle } from '../../kit/shapes'
import { type EsportsPack, esportsEmblem, smallEmblem } from '../EsportsPack'
import { CoDMatchLiveScene } from './CoDMatchLiveScene'
import { CoDSeriesResultScene } from './CoDSeriesResultScene'
import { beam, Radar } from './Radar'

export const cod: EsportsPack = {
  scenes: {
    'esports.cod-mw.match_live.v1': CoDMatchLiveScene,
    'esports.cod-mw.series_result.v1': CoDSeriesResultScene,
  },
  emblem: esportsEmblem('cod-mw', (context, side, tint) => {
    const square = new CGRect(0, 0, side, side)
    if (side <= smallEmblem) drawSimpleRadar(context, Radar.simple(square), tint)
    else drawRadar(context, new Radar(square), tint)
  }),
}

const opacities = { grid: 0.4, beam: 0.35 }

/** The radar at rest with both contacts found. */
function drawRadar(context: SceneContext, radar: Radar, tint: Color): void {
  context.fill(radar.frame, tint, { eoFill: true })
  context.fill(radar.grid, tint.opacity(opacities.grid))
  context.fill(radar.behind(1, 0, beam), tint.opacity(opacities.beam))
  context.stroke(radar.edge(1), tint, roundLine(radar.edgeWidth))
  context.fill(radar.hub, tint)
  for (const { centre, radius } of radar.contacts) context.fill(circle(centre, radius), tint)
}

function drawSimpleRadar(context: SceneContext, radar: Radar, tint: Color): void {
  context.fill(radar.frame, tint, { eoFill: true })
  context.fill(radar.grid, tint)
  context.fill(radar.behind(1, 0, beam), tint)
}
