import type { CSSProperties, ReactNode } from 'react'
import type { Color } from '../Color'
import { ShapeCanvas } from '../canvas/ShapeCanvas'
import { Path } from '../Path'

/** A plate with round ends around its children, in points; as large as they are unless a size is given. */
export function Capsule(props: {
  width?: number
  height?: number
  fill?: Color
  stroke?: Color
  lineWidth?: number
  style?: CSSProperties
  children?: ReactNode
}) {
  const { width, height, fill, stroke, lineWidth = 1, style, children } = props
  return (
    <div style={{ ...boxStyle, width, height, ...style }}>
      {(fill || stroke) && (
        <ShapeCanvas
          shape={(rect) => Path.roundedRect(rect, Math.min(rect.width, rect.height) / 2)}
          fill={fill}
          stroke={stroke}
          strokeStyle={lineWidth}
          style={{ zIndex: -1 }}
        />
      )}
      {children}
    </div>
  )
}

const boxStyle: CSSProperties = {
  position: 'relative',
  // Keeps the plate behind the children and before everything else.
  isolation: 'isolate',
  boxSizing: 'border-box',
  display: 'flex',
  flex: 'none',
  alignItems: 'center',
  justifyContent: 'center',
}
