import { type CSSProperties, type ReactNode, useState } from 'react'

/**
 * A picture that may come late or never. Its room is taken from the first frame, so that nothing moves when it
 * arrives; until then, and for good if it fails, the fallback stands there.
 */
export function ArtworkImage(props: {
  url?: string
  /** In points, both ways. */
  size: number
  fallback?: ReactNode
  round?: boolean
}) {
  const { url, size, fallback, round = false } = props
  const [state, setState] = useState<'loading' | 'loaded' | 'failed'>('loading')
  return (
    <div style={{ position: 'relative', flex: 'none', width: size, height: size }}>
      {state !== 'loaded' && fallback}
      {url !== undefined && state !== 'failed' && (
        <img
          src={url}
          alt=""
          draggable={false}
          onLoad={() => setState('loaded')}
          onError={() => setState('failed')}
          style={{
            ...pictureStyle,
            ...(round ? roundStyle : { objectFit: 'contain' }),
            visibility: state === 'loaded' ? 'visible' : 'hidden',
          }}
        />
      )}
    </div>
  )
}

const pictureStyle: CSSProperties = { position: 'absolute', inset: 0, width: '100%', height: '100%' }

const roundStyle: CSSProperties = { objectFit: 'cover', borderRadius: '50%' }
