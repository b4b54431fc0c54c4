import { DeepLink } from '../../core/links/DeepLink'
import { FollowPackImporter } from '../../core/packs/FollowPackImporter'
import type { Route } from '../../core/shell/Route'
import type { CoreObjects } from './CoreObjects'

type Knowledge = Pick<CoreObjects, 'aliasStore' | 'client' | 'state' | 'followStore'>

/** Where a link leads, or nothing for one that the program doesn't read. Naming a pack's follows may take a while. */
export async function routeOfLink(link: string, knowledge: Knowledge): Promise<Route | undefined> {
  const target = DeepLink.parse(link)
  if (target?.kind === 'match') return { kind: 'event', id: target.id }
  if (target?.kind !== 'followPack') return target
  const { aliasStore, client, state, followStore } = knowledge
  const { previewLink } = FollowPackImporter
  const preview = await previewLink(target.pack, aliasStore.table, client, state, followStore.state)
  return { kind: 'followPack', preview }
}
