import { type RefObject, useLayoutEffect, useState } from 'react'
import type { CGSize } from '../kit/CGRect'
import { followSize } from '../kit/canvas/useLayoutSize'

/** How a scene, laid out in points, fills a host in pixels. */
export interface SceneScale {
  readonly factor: number
  /** What the scene is laid out in. */
  readonly box: CGSize
}

/** The box that every scene is designed for. */
const reference: CGSize = { width: 480, height: 86 }

export const SceneScale = {
  /** The whole reference box fits; the host's spare room is the scene's. A host without room is taken as it is. */
  of({ width, height }: CGSize): SceneScale {
    const factor = Math.min(width / reference.width, height / reference.height)
    if (factor > 0 && Number.isFinite(width) && Number.isFinite(height)) {
      return { factor, box: { width: width / factor, height: height / factor } }
    }
    return { factor: 1, box: { width: length(width), height: length(height) } }
  },
}

/** The scale for an element's own size, whatever transforms it stands under. Absent where it draws one to one. */
export function useHostScale(
  element: RefObject<HTMLElement | null>,
  active: boolean,
): SceneScale | undefined {
  const [scale, setScale] = useState<SceneScale>()
  useLayoutEffect(() => {
    if (!active || !element.current) return
    return followSize(element.current, (host) => setScale((held) => nextScale(held, SceneScale.of(host))))
  }, [element, active])
  return scale
}

/** Two measurements of one size may differ in their last digits, which is no reason to draw anew. */
function nextScale(held: SceneScale | undefined, next: SceneScale): SceneScale | undefined {
  if (!held) return next.factor === 1 ? undefined : next
  const isSame =
    Math.abs(held.factor - next.factor) < 1e-9 &&
    Math.abs(held.box.width - next.box.width) < 1e-6 &&
    Math.abs(held.box.height - next.box.height) < 1e-6
  return isSame ? held : next
}

function length(value: number): number {
  return Number.isFinite(value) ? Math.max(0, value) : 0
}
