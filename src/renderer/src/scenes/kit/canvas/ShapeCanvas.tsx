/*
 * Draws a path into a canvas and remembers a text key of what it drew, so that a later render with
 * an equal look leaves the pixels alone. The measured size is the canvas's, so the effect takes
 * the outset off again to find the box that the path is made for.
 */
import { type CSSProperties, useContext, useLayoutEffect, useRef } from 'react'
import { CGRect } from '../CGRect'
import type { Color } from '../Color'
import type { Path } from '../Path'
import { SceneContext } from '../SceneContext'
import type { StrokeStyle } from '../StrokeStyle'
import { CanvasTarget } from './CanvasTarget'
import { canvasPixels, clearedSurface } from './canvasPixels'
import { LayerPool } from './LayerPool'
import { SceneScaleFactor } from './SceneScaleFactor'
import { useLayoutSize } from './useLayoutSize'

/**
 * A still shape over the nearest positioned box, drawn again only when it changes: to move it, move the box. The
 * canvas is larger than the box, so that a stroke on its edge is whole.
 */
export function ShapeCanvas(props: {
  shape: (rect: CGRect) => Path
  fill?: Color
  eoFill?: boolean
  stroke?: Color
  strokeStyle?: number | StrokeStyle
  style?: CSSProperties
}) {
  const { shape, fill, eoFill = false, stroke, strokeStyle = 1, style } = props
  const factor = useContext(SceneScaleFactor)
  const canvas = useRef<HTMLCanvasElement>(null)
  const drawn = useRef<string>(undefined)
  const size = useLayoutSize(canvas)

  const lineWidth = typeof strokeStyle === 'number' ? strokeStyle : (strokeStyle.lineWidth ?? 1)
  // Half the stroke lies outside the edge, and one point is spare: a width of 5 gives ceil(3.5) =
  // 4.
  const outset = Math.ceil((stroke ? lineWidth : 0) / 2 + 1)

  useLayoutEffect(() => {
    if (!size) return
    const pixels = canvasPixels(size, devicePixelRatio, factor)
    const [width, height] = [size.width - 2 * outset, size.height - 2 * outset]
    const path = width > 0 && height > 0 ? shape(new CGRect(outset, outset, width, height)) : undefined

    // Whether a region has changed can't be told from its elements.
    const look = [size, pixels.scale, eoFill, fill?.css, stroke?.css, strokeStyle, path?.elements]
    // Without a key the check below never returns early, so a region is drawn at every run of the
    // effect.
    const key = path?.region ? undefined : JSON.stringify(look)
    if (key !== undefined && key === drawn.current) return
    drawn.current = key

    const surface = clearedSurface(canvas.current!, pixels)
    // The canvas is cleared before this check, so an earlier shape disappears when its box loses
    // its room.
    if (!surface || !path) return
    const layers = new LayerPool(pixels.width, pixels.height)
    const context = new SceneContext(new CanvasTarget(surface, pixels.scale, layers))
    // The fill comes first, since it would cover the inner half of a stroke centred on the edge.
    if (fill) context.fill(path, fill, { eoFill })
    if (stroke) context.stroke(path, stroke, strokeStyle)
  })

  const length = `calc(100% + ${2 * outset}px)`
  const place: CSSProperties = { left: -outset, top: -outset, width: length, height: length }
  return <canvas ref={canvas} aria-hidden style={{ ...canvasStyle, ...place, ...style }} />
}

const canvasStyle: CSSProperties = { position: 'absolute', pointerEvents: 'none' }
