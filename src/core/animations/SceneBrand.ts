import { lookUp } from '../base/lookUp'
import { withoutUndefined } from '../base/values'
import type { Side } from '../model/Incident'
import { ArtworkSlot } from '../theme/ArtworkSlot'
import type { RGB } from '../theme/RGB'
import type { PresentationEntry } from './PresentationEntry'
import type { SceneSources } from './scenes'

/** The plate of the acting player beside a scene. Without a photo nothing is drawn. */
export interface SceneBrand {
  readonly actorPhoto?: string
  readonly side?: Side
  /** Empty when the photo's player is neither the actor nor the assister. */
  readonly actorName: string
  readonly code: string
  readonly actorCrest?: string
  readonly colour?: RGB
}

const empty: SceneBrand = { actorName: '', code: '' }

export const SceneBrand = {
  empty,

  isEmpty: ({ actorPhoto }: SceneBrand): boolean => actorPhoto === undefined,

  /** Empty in a scene that may not give the result away: the scorer's face would. */
  make(entry: PresentationEntry, sources: SceneSources, spoilerSafe: boolean): SceneBrand {
    const { side, context, involvedPlayerIds } = entry
    const { event, colours, artworkKinds, playerPhotos } = sources
    const playerId = involvedPlayerIds.find((id) => lookUp(playerPhotos, id) !== undefined)
    if (spoilerSafe || !event || !side || playerId === undefined) return empty
    const actorPhoto = ArtworkSlot.path(lookUp(playerPhotos, playerId), 'players', artworkKinds)
    if (actorPhoto === undefined) return empty
    const isHome = side === 'home'
    return withoutUndefined({
      actorPhoto,
      side,
      actorName: nameOf(playerId, entry) ?? '',
      code: isHome ? context.homeCode : context.awayCode,
      actorCrest: ArtworkSlot.path(event[side]?.artwork?.badge, 'teams', artworkKinds),
      colour: isHome ? colours?.homeBlock : colours?.awayBlock,
    })
  },
}

function nameOf(playerId: string, entry: PresentationEntry): string | undefined {
  if (playerId === entry.actorId) return entry.actorName
  return playerId === entry.assisterId ? entry.assisterName : undefined
}
