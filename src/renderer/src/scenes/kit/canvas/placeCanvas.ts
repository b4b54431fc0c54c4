import type { CanvasPixels } from './canvasPixels'

/**
 * Puts a canvas over its box and the room around it, pixel on pixel of the screen. A scene's frame enlarges all that is
 * in it, and a canvas that began or ended between two pixels would be soft everywhere.
 */
export function placeCanvas(
  canvas: HTMLCanvasElement,
  box: HTMLElement,
  { width, height, scale, margin }: CanvasPixels,
): void {
  const own = box.getBoundingClientRect()
  // Its corner is on a whole pixel.
  const frame = box.closest('[data-frame]')?.getBoundingClientRect() ?? own
  const [x, y] = [own.left - frame.left, own.top - frame.top].map((length) => length * devicePixelRatio)
  const start = (pixels: number) => (Math.round(pixels) - margin) / scale
  Object.assign(canvas.style, {
    left: `${-x! / scale}px`,
    top: `${-y! / scale}px`,
    width: `${width}px`,
    height: `${height}px`,
    transform: `translate(${start(x!)}px, ${start(y!)}px) scale(${1 / scale})`,
  })
}
