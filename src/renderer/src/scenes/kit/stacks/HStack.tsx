/*
 * Lays its children out in a flex row and hands its kind and spacing to `useLayoutNode`. The box
 * from there goes on the div, and the node goes to the children through `EnclosingStack`.
 */
import type { CSSProperties, ReactNode } from 'react'
import { EnclosingStack, useLayoutNode } from './useLayoutNode'

const placements = {
  top: 'flex-start',
  center: 'center',
  bottom: 'flex-end',
  firstTextBaseline: 'first baseline',
} as const

/** A row, in which texts give way as in a `VStack`. */
export function HStack(props: {
  alignment?: keyof typeof placements
  /** In points. */
  spacing?: number
  style?: CSSProperties
  children?: ReactNode
}) {
  const { alignment = 'center', spacing = 8, style, children } = props
  const { box, node } = useLayoutNode({ kind: 'hstack', spacing })
  return (
    <div ref={box} style={{ ...rowStyle, alignItems: placements[alignment], gap: spacing, ...style }}>
      <EnclosingStack value={node}>{children}</EnclosingStack>
    </div>
  )
}

/**
 * A flex item is by default no narrower than its content; `minWidth: 0` lets a nested row shrink.
 */
const rowStyle: CSSProperties = { boxSizing: 'border-box', display: 'flex', minWidth: 0, maxWidth: '100%' }
