import type { IslandScreen } from '../core/island/IslandScreens'
import type { IslandAppState } from '../core/island/IslandView'
import { RendererRegistry } from '../core/renderers/RendererRegistry'

const area = { x: 0, y: 0, width: 1920, height: 1080 }

/** A display that can show the score bar. */
export function display(displayId = '1', isPrimary = true): IslandScreen {
  return { name: 'Display', displayId, bounds: area, workArea: area, isPrimary }
}

/** What the score bar reads of an app that knows these matches and nothing else. */
export function islandState(matches: Pick<IslandAppState, 'liveEvents' | 'knownEvents'>): IslandAppState {
  return {
    get liveEvents() {
      return matches.liveEvents
    },
    get liveNow() {
      return matches.liveEvents
    },
    get knownEvents() {
      return matches.knownEvents
    },
    teamDetails: {},
    playerDetails: {},
    playerStatus: {},
    artworkKinds: [],
    registry: new RendererRegistry(),
    colours: () => ({}),
  }
}
