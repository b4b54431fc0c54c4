import type { Scene } from '../../Scene'
import type { EsportsEmblem, EsportsPack } from '../EsportsPack'
import { cancelledScene } from './cancelledScene'
import { correctionScene } from './correctionScene'
import { delayedScene } from './delayedScene'
import { forfeitScene } from './forfeitScene'
import { postponedScene } from './postponedScene'
import { startingSoonScene } from './startingSoonScene'

const kinds: Readonly<Record<string, (emblem: EsportsEmblem) => Scene>> = {
  starting_soon: startingSoonScene,
  delayed: delayedScene,
  postponed: postponedScene,
  cancelled: cancelledScene,
  forfeit: forfeitScene,
  correction: correctionScene,
}

/** What can happen to a match of any title, drawn round the emblem of each. */
export function adminScenes(titles: readonly Partial<EsportsPack>[]): Record<string, Scene> {
  const emblems = titles.flatMap(({ emblem }) => emblem ?? [])
  return Object.fromEntries(
    emblems.flatMap((emblem) =>
      Object.entries(kinds).map(([kind, scene]) => [`esports.${emblem.title}.${kind}.v1`, scene(emblem)]),
    ),
  )
}
