import { type CSSProperties, type ReactNode, useEffect, useRef } from 'react'
import { SceneBox } from '../SceneBox'
import type { Sample } from './samples'

/** How much larger than on the bar a stage is looked at. */
const zoom = 1.9

/** Many moments of scenes in one picture. */
export function SceneSheet(props: {
  title: string
  /** Stages by themselves, enlarged. */
  closeUps?: readonly Sample[]
  rows: readonly Sample[]
}) {
  const { title, closeUps = [], rows } = props
  return (
    <main style={pageStyle}>
      <h1 style={titleStyle}>{title}</h1>
      <div style={{ ...gridStyle, gridTemplateColumns: 'repeat(5, 285px)' }}>
        {closeUps.map((sample) => (
          <Figure key={sample.offset} caption={sample.caption}>
            <CloseUp sample={sample} />
          </Figure>
        ))}
      </div>
      <div style={{ ...gridStyle, gridTemplateColumns: 'repeat(3, 480px)' }}>
        {rows.map((sample) => (
          <Figure key={sample.caption} caption={sample.caption}>
            <Scene sample={sample} />
          </Figure>
        ))}
      </div>
    </main>
  )
}

/** The scene clock stands at 0, so each scene began as long ago as it is to be old. */
function Scene({ sample, scale = 1 }: { sample: Sample; scale?: number }) {
  const { presentation, offset, width = 480, height = 88 } = sample
  const shown = { presentation, offset, width: width * scale, height: height * scale }
  return <SceneBox shown={shown} clockStartMs={-offset * 1000} />
}

/** The part of a scene that its stage takes. */
function CloseUp({ sample }: { sample: Sample }) {
  const frame = useRef<HTMLDivElement>(null)
  useEffect(() => {
    // A frame later the scene has been measured and laid out.
    const request = requestAnimationFrame(() => {
      const box = frame.current!.getBoundingClientRect()
      const stage = frame.current!.querySelector('[data-stage]')!.getBoundingClientRect()
      frame.current!.scrollBy(stage.left - box.left, stage.top - box.top)
    })
    return () => cancelAnimationFrame(request)
  })
  return (
    <div ref={frame} style={{ width: 150 * zoom, height: 78 * zoom, overflow: 'hidden' }}>
      <Scene sample={sample} scale={zoom} />
    </div>
  )
}

function Figure({ caption, children }: { caption: string; children: ReactNode }) {
  return (
    <figure style={{ margin: 0 }}>
      {children}
      <figcaption style={captionStyle}>{caption}</figcaption>
    </figure>
  )
}

const pageStyle: CSSProperties = {
  boxSizing: 'border-box',
  width: 1496,
  padding: 16,
  background: '#1e1e1e',
  color: '#a39f97',
  font: '12px/16px system-ui, sans-serif',
}

const titleStyle: CSSProperties = {
  margin: '0 0 8px',
  color: '#fff',
  font: '600 14px/20px system-ui, sans-serif',
}

const gridStyle: CSSProperties = { display: 'grid', gap: '8px 12px', marginBottom: 8 }

const captionStyle: CSSProperties = { padding: '2px 0' }
