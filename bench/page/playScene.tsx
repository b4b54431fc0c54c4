import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import type { ScenePresentation } from '../../src/core/animations/ScenePresentation'
import { setSceneClock, tickSceneClock } from '../../src/renderer/src/scenes/kit/time/sceneTime'
import { SceneHost } from '../../src/renderer/src/scenes/SceneHost'
import '../../src/renderer/src/theme/board.css'

/** The largest score bar's scene region, in pixels of the page. */
export const size = { width: 960, height: 176 }
export const frameRate = 60

/** Puts a scene on the page. `show` draws one of its frames, the painting included. */
export function playScene(presentation: ScenePresentation): { show(frame: number): void; end(): void } {
  const box = document.getElementById('scene')!
  Object.assign(box.style, { width: `${size.width}px`, height: `${size.height}px`, background: '#000' })
  let now = 0
  setSceneClock(() => now)
  const root = createRoot(box)
  flushSync(() => root.render(<SceneHost presentation={presentation} startedAtMs={0} />))
  return {
    show(frame) {
      now = (frame / frameRate) * 1000
      flushSync(tickSceneClock)
      readBack(box)
    },
    end: () => root.unmount(),
  }
}

/** Nothing can be read from a canvas before it has been painted. */
export function readBack(box: HTMLElement): void {
  for (const canvas of box.querySelectorAll('canvas')) canvas.getContext('2d')!.getImageData(0, 0, 1, 1)
}
