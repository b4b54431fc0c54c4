/*
 * Crosses each emblem with each kind of event and returns the scenes keyed by recipe id.
 */
import type { Scene } from '../../Scene'
import type { EsportsEmblem, EsportsPack } from '../EsportsPack'
import { EsportsAdminCancelledScene } from './EsportsAdminCancelledScene'
import { EsportsAdminCorrectionScene } from './EsportsAdminCorrectionScene'
import { EsportsAdminDelayedScene } from './EsportsAdminDelayedScene'
import { EsportsAdminForfeitScene } from './EsportsAdminForfeitScene'
import { EsportsAdminPostponedScene } from './EsportsAdminPostponedScene'
import { EsportsAdminStartingSoonScene } from './EsportsAdminStartingSoonScene'

/**
 * The keys become part of the recipe ids, so renaming one changes which recipe its scene answers
 * to.
 */
const kinds: Readonly<Record<string, (emblem: EsportsEmblem) => Scene>> = {
  starting_soon: EsportsAdminStartingSoonScene,
  delayed: EsportsAdminDelayedScene,
  postponed: EsportsAdminPostponedScene,
  cancelled: EsportsAdminCancelledScene,
  forfeit: EsportsAdminForfeitScene,
  correction: EsportsAdminCorrectionScene,
}

/** What can happen to a match of any title, drawn round the emblem of each. */
export function adminScenes(titles: readonly Partial<EsportsPack>[]): Record<string, Scene> {
  // A pack without an emblem contributes nothing here, and so gets no scenes.
  const emblems = titles.flatMap(({ emblem }) => emblem ?? [])
  // An emblem titled "cs-go" yields "esports.cs-go.delayed.v1" and five more. If two emblems share
  // a title, the later one's scenes replace the earlier one's.
  return Object.fromEntries(
    emblems.flatMap((emblem) =>
      Object.entries(kinds).map(([kind, scene]) => [`esports.${emblem.title}.${kind}.v1`, scene(emblem)]),
    ),
  )
}
