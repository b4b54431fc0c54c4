import type { Event } from '../../../../../core/model/Event'
import type { MatchColours } from '../../../../../core/theme/MatchColours'
import { StripMarkerColour } from '../../../../../core/theme/StripMarkerColour'
import { MatchPageCopy } from '../../../../../core/ui/match/MatchPageCopy'
import { type MinuteMarker, MinuteStripLayout } from '../../../../../core/ui/match/MinuteStripLayout'
import { hex } from '../../../app/plates/sideColours'
import styles from './MinuteStrip.module.css'
import { useWidth } from './useWidth'

// In pixels from the rule. A side without a marker needs no room for labels.
const bare = 12
const labelled = { home: 28, away: 30 }

/** A football match from left to right, with its goals and red cards: the home side's above the rule. */
export function MinuteStrip({ event, colours }: { event: Event; colours: MatchColours }) {
  const [strip, width] = useWidth()
  const layout = MinuteStripLayout.make(event)
  const { markers, nowFraction } = layout
  const labels = width > 0 ? MinuteStripLayout.labelPositions(layout, width) : {}
  const x = (fraction: number) => MinuteStripLayout.x(fraction, width)
  const roomOf = (side: 'home' | 'away') =>
    markers.some((marker) => marker.side === side) ? labelled[side] : bare
  const [above, below] = [roomOf('home'), roomOf('away')]
  return (
    <div
      ref={strip}
      className={styles.strip}
      style={{ height: above + below }}
      role="img"
      aria-label={MatchPageCopy.progress}
    >
      <div className={styles.rule} style={{ top: above }}>
        <span className={styles.halfTime} style={{ left: x(MinuteStripLayout.halfTimeFraction(layout)) }} />
        {markers.map((marker) => (
          <span
            key={marker.id}
            className={styles.marker}
            data-side={marker.side}
            data-kind={marker.kind}
            style={{ left: x(marker.fraction), background: fillOf(marker, colours) }}
          />
        ))}
        {markers.map(
          ({ id, side, label }) =>
            labels[id] !== undefined && (
              <span key={id} className={styles.label} data-side={side} style={{ left: labels[id] }}>
                {label}
              </span>
            ),
        )}
        {nowFraction !== undefined && <span className={styles.now} style={{ left: x(nowFraction) }} />}
      </div>
    </div>
  )
}

/** A card's colour, and that of a side without one, stand in the style sheet. */
function fillOf({ kind, side }: MinuteMarker, colours: MatchColours): string | undefined {
  const block = side === 'home' ? colours.homeBlock : colours.awayBlock
  return kind === 'goal' && block ? hex(StripMarkerColour.lifted(block)) : undefined
}
