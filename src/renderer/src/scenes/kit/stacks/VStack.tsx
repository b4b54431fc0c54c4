import type { CSSProperties, ReactNode } from 'react'
import { EnclosingStack, useLayoutNode } from './useLayoutNode'

const placements = { leading: 'flex-start', center: 'center', trailing: 'flex-end' } as const

/** A column. One-line texts in it that have no room are drawn smaller, as far as each may be, and then cut. */
export function VStack(props: {
  alignment?: keyof typeof placements
  /** In points. */
  spacing?: number
  style?: CSSProperties
  children?: ReactNode
}) {
  const { alignment = 'center', spacing = 8, style, children } = props
  const { box, node } = useLayoutNode({ kind: 'vstack', spacing })
  return (
    <div ref={box} style={{ ...columnStyle, alignItems: placements[alignment], gap: spacing, ...style }}>
      <EnclosingStack value={node}>{children}</EnclosingStack>
    </div>
  )
}

const columnStyle: CSSProperties = {
  boxSizing: 'border-box',
  display: 'flex',
  flexDirection: 'column',
  minWidth: 0,
  maxWidth: '100%',
}
