import { type PointerEvent, useEffect, useRef } from 'react'
import type { Corner } from '../../../../shared/barSizes'
import { BarCopy } from './BarCopy'
import styles from './BarGrip.module.css'

/** The main process reads the pointer itself. */
export interface ResizeGesture {
  onResizeStart: () => void
  onResizeMove: () => void
  onResizeEnd: () => void
}

interface BarGripProps extends ResizeGesture {
  corner: Corner
  className?: string | undefined
}

/** The corner by which the score bar is pulled larger or smaller. */
export function BarGrip({ corner, className = '', ...gesture }: BarGripProps) {
  const latest = useRef(gesture)
  const isActive = useRef(false)
  useEffect(() => {
    latest.current = gesture
  })

  const start = (event: PointerEvent) => {
    if (event.button !== 0) return
    // Else the press would drag the whole bar.
    event.stopPropagation()
    try {
      event.currentTarget.setPointerCapture(event.pointerId)
    } catch {
      // The pointer has gone already.
    }
    if (isActive.current) return
    isActive.current = true
    latest.current.onResizeStart()
  }
  const move = () => {
    if (isActive.current) latest.current.onResizeMove()
  }
  const end = useRef(() => {
    if (!isActive.current) return
    isActive.current = false
    latest.current.onResizeEnd()
  }).current
  // A scene or the match's end may take the grip away from under the pointer.
  useEffect(() => end, [end])

  return (
    <div
      className={`${styles.grip} ${className}`}
      style={{ cursor: gripCursor(corner) }}
      data-corner={corner}
      title={BarCopy.resizeTip}
      onPointerDown={start}
      onPointerMove={move}
      onPointerUp={end}
      onPointerCancel={end}
      onLostPointerCapture={end}
    >
      <svg viewBox="0 0 16 16" aria-hidden="true">
        <path d="M13 6.5 6.5 13M13 10.5 10.5 13" />
      </svg>
    </div>
  )
}

/** The diagonal through a corner. */
export function gripCursor(corner: Corner): 'nwse-resize' | 'nesw-resize' {
  return corner === 'topLeft' || corner === 'bottomRight' ? 'nwse-resize' : 'nesw-resize'
}
