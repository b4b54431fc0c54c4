import { DeepLink } from '../../core/links/DeepLink'
import type { Route } from '../../core/shell/Route'

/** Where a link leads, or nothing for one that the program doesn't read. */
export function routeOfLink(link: string): Route | undefined {
  const target = DeepLink.parse(link)
  if (target?.kind === 'match') return { kind: 'event', id: target.id }
  return target?.kind === 'followPack' ? { kind: 'followPack', link } : target
}
