import type { Surface } from './Surface'

/** Offscreen surfaces as large as one canvas, used again from frame to frame. */
export class LayerPool {
  private readonly free: Surface[] = []

  constructor(
    readonly width: number,
    readonly height: number,
  ) {}

  /** An empty surface. */
  acquire(): Surface {
    const surface = this.free.pop() ?? offscreen(Math.max(1, this.width), Math.max(1, this.height))
    surface.setTransform(1, 0, 0, 1, 0, 0)
    surface.globalAlpha = 1
    surface.globalCompositeOperation = 'source-over'
    surface.clearRect(0, 0, surface.canvas.width, surface.canvas.height)
    return surface
  }

  release(surface: Surface): void {
    this.free.push(surface)
  }

  /** An empty surface for as long as the body runs. */
  lend(body: (surface: Surface) => void): void {
    const surface = this.acquire()
    try {
      body(surface)
    } finally {
      this.release(surface)
    }
  }
}

function offscreen(width: number, height: number): Surface {
  const surface =
    typeof OffscreenCanvas === 'undefined' ? null : new OffscreenCanvas(width, height).getContext('2d')
  if (!surface) throw new Error('The scene kit could not make an offscreen canvas')
  return surface
}
