import { isPast } from '../base/instants'

/** Whether to load a page again whose process is gone: at most once a minute, since it may be what ends it. */
export function shouldReloadAfterCrash(
  reason: string,
  now: number,
  lastReload: number | undefined,
  isQuitting: boolean,
): boolean {
  if (isQuitting || reason === 'clean-exit' || reason === 'killed') return false
  return lastReload === undefined || isPast(lastReload, 60, now)
}
