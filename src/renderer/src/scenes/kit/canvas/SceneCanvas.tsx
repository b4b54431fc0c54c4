import { type CSSProperties, useContext, useLayoutEffect, useRef } from 'react'
import type { CGSize } from '../CGRect'
import { SceneContext } from '../SceneContext'
import { useDateReading } from '../time/SceneTimeline'
import { CanvasTarget } from './CanvasTarget'
import { canvasPixels, clearedSurface } from './canvasPixels'
import { LayerPool } from './LayerPool'
import { placeCanvas } from './placeCanvas'
import { SceneScaleFactor } from './SceneScaleFactor'
import { useLayoutSize } from './useLayoutSize'
import { usePainting } from './usePainting'

/**
 * A canvas that fills its parent and is drawn anew at every frame, in points from the box's top-left corner.
 * Without room it draws nothing.
 */
export function SceneCanvas(props: {
  /** The date is the scene's, as a timeline gives it. */
  draw: (context: SceneContext, size: CGSize, date: number) => void
  /** A name for the canvas in the page's tree. */
  stage?: string
  /** Points around the box in which the drawing may overflow it. */
  margin?: number
  style?: CSSProperties
}) {
  const { margin = 32 } = props
  const dateNow = useDateReading()
  const factor = useContext(SceneScaleFactor)
  const box = useRef<HTMLDivElement>(null)
  const canvas = useRef<HTMLCanvasElement>(null)
  const layers = useRef<LayerPool>(undefined)
  /** How often it was since the view was drawn, and for how many pixels a point. */
  const placed = useRef({ times: 0, scale: 0 })
  const size = useLayoutSize(box)

  useLayoutEffect(() => {
    placed.current.times = 0
  })
  usePainting(() => {
    if (!size) return
    const pixels = canvasPixels(size, devicePixelRatio, factor, margin)
    const { times, scale: before } = placed.current
    // Again in the next frame: the words beside the box are fitted once all is drawn, and may have moved it.
    if (times < 2 || before !== pixels.scale) {
      placeCanvas(canvas.current!, box.current!, pixels)
      placed.current = { times: times + 1, scale: pixels.scale }
    }
    const surface = clearedSurface(canvas.current!, pixels)
    if (!surface || size.width === 0 || size.height === 0) return
    const { width, height, scale } = pixels
    if (layers.current?.width !== width || layers.current.height !== height) {
      layers.current = new LayerPool(width, height)
    }
    const context = new SceneContext(new CanvasTarget(surface, scale, layers.current))
    context.translateBy(pixels.margin / scale, pixels.margin / scale)
    props.draw(context, size, dateNow())
  })

  return (
    <div ref={box} aria-hidden data-stage={props.stage} style={{ ...boxStyle, ...props.style }}>
      <canvas ref={canvas} style={canvasStyle} />
    </div>
  )
}

const boxStyle: CSSProperties = { position: 'relative', width: '100%', height: '100%', pointerEvents: 'none' }

const canvasStyle: CSSProperties = { position: 'absolute', transformOrigin: 'top left' }
