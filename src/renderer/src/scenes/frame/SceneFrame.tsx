import { type CSSProperties, type ReactNode, useRef } from 'react'
import { SceneBrand } from '../../../../core/animations/SceneBrand'
import type { ScenePresentation } from '../../../../core/animations/ScenePresentation'
import type { CGSize } from '../kit/CGRect'
import { SceneScaleFactor } from '../kit/canvas/SceneScaleFactor'
import { inks } from '../kit/inks'
import { MoodLayer } from '../mood/MoodLayer'
import { Plate } from './ActorPlate'
import { SceneScale, useHostScale } from './SceneScale'

/**
 * What every scene stands in: one design for bars of every size, the acting player's plate at its side's edge, and
 * the mood over it all. It measures its host where the size isn't given.
 */
export function SceneFrame(props: { presentation: ScenePresentation; host?: CGSize; children: ReactNode }) {
  const { presentation, host, children } = props
  const { brand } = presentation
  const outer = useRef<HTMLDivElement>(null)
  const measured = useHostScale(outer, !host)
  const scale = host ? SceneScale.of(host) : measured
  const plate = !SceneBrand.isEmpty(brand) && <Plate brand={brand} />
  return (
    <div ref={outer} style={outerStyle}>
      <div data-frame style={scaledStyle(scale)}>
        <SceneScaleFactor value={scale?.factor ?? 1}>
          <div style={rowStyle}>
            {brand.side !== 'away' && plate}
            <div style={contentStyle}>{children}</div>
            {brand.side === 'away' && plate}
          </div>
          <MoodLayer presentation={presentation} />
        </SceneScaleFactor>
      </div>
    </div>
  )
}

/** A scene at its designed size is drawn as if there were no scale. */
function scaledStyle(scale: SceneScale | undefined): CSSProperties {
  if (!scale || scale.factor === 1) return { position: 'absolute', inset: 0 }
  const { factor, box } = scale
  return {
    position: 'absolute',
    top: 0,
    left: 0,
    ...box,
    transform: `scale(${factor})`,
    transformOrigin: 'top left',
  }
}

const outerStyle: CSSProperties = {
  position: 'relative',
  width: '100%',
  height: '100%',
  overflow: 'hidden',
  // Everything is drawn for the black board, and sides are told by their colours: contrast themes leave both.
  background: inks.surface.css,
  forcedColorAdjust: 'none',
}

const rowStyle: CSSProperties = { position: 'absolute', inset: 0, display: 'flex' }

const contentStyle: CSSProperties = { position: 'relative', flex: '1 1 0', minWidth: 0, height: '100%' }
