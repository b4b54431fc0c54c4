/*
 * Draws a rounded rectangle on a `ShapeCanvas` inside a div of the given size. The path is built
 * from the rectangle that the canvas hands over, not from the props.
 */
import type { CSSProperties } from 'react'
import type { Color } from '../Color'
import { ShapeCanvas } from '../canvas/ShapeCanvas'
import { Path } from '../Path'
import type { CornerStyle } from '../path/outlines'

/** A still rounded rectangle of a fixed size, in points. */
export function RoundedRectangle(props: {
  cornerRadius: number
  cornerStyle?: CornerStyle
  width: number
  height: number
  fill?: Color
  stroke?: Color
  lineWidth?: number
  style?: CSSProperties
}) {
  const { cornerRadius, cornerStyle, width, height, fill, stroke, lineWidth = 1, style } = props
  // Other items in a flex row can't squeeze it, and `style`, spread last, can override even the
  // size.
  return (
    <div style={{ position: 'relative', flex: 'none', width, height, ...style }}>
      <ShapeCanvas
        shape={(rect) => Path.roundedRect(rect, cornerRadius, cornerStyle)}
        fill={fill}
        stroke={stroke}
        strokeStyle={lineWidth}
      />
    </div>
  )
}
