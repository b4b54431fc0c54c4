import type { Path } from '../kit/Path'
import type { SceneContext } from '../kit/SceneContext'

/** The context outside a mark, so that the lines of the playing area keep off it. */
export function clearOf(context: SceneContext, mark: Path): SceneContext {
  const outside = context.copy()
  outside.clip(mark, {}, { inverse: true })
  return outside
}
