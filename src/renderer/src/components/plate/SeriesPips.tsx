import type { CSSProperties } from 'react'
import type { Side } from '../identity/Side'
import { useLiveFade } from '../live/livePhase'
import type { Pip } from './PlateMatch'
import styles from './SeriesPips.module.css'

/** The maps or games of a series, each in its winner's colour. */
export function SeriesPips({ series, home, away }: { series: readonly Pip[]; home: Side; away: Side }) {
  useLiveFade(series.includes('live'))
  const fills = { home: home.primary, away: away.primary, live: undefined, pending: undefined }
  return (
    <span className={styles.pips} aria-hidden="true">
      {series.map((pip, index) => (
        <span
          // biome-ignore lint/suspicious/noArrayIndexKey: a map keeps its place.
          key={index}
          className={`${styles.pip} ${pip === 'live' ? 'ty-led-fade' : ''}`}
          data-pip={pip}
          style={{ '--winner': fills[pip] } as CSSProperties}
        />
      ))}
    </span>
  )
}
