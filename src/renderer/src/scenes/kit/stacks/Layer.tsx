import type { CSSProperties, ReactNode } from 'react'

/** Down, then across. */
const placements = {
  center: ['center', 'center'],
  topLeading: ['flex-start', 'flex-start'],
  top: ['flex-start', 'center'],
  leading: ['center', 'flex-start'],
  trailing: ['center', 'flex-end'],
  bottom: ['flex-end', 'center'],
} as const

/** Covers the nearest positioned box, such as a scene's stage. A later layer lies on top. */
export function Layer(props: {
  alignment?: keyof typeof placements
  style?: CSSProperties
  children?: ReactNode
}) {
  const [alignItems, justifyContent] = placements[props.alignment ?? 'center']
  return <div style={{ ...layerStyle, alignItems, justifyContent, ...props.style }}>{props.children}</div>
}

const layerStyle: CSSProperties = { position: 'absolute', inset: 0, display: 'flex' }
