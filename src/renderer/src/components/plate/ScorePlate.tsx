import { EyeOff16Regular } from '@fluentui/react-icons/svg/eye-off'
import { useLayoutEffect } from 'react'
import { LiveLight } from '../live/LiveLight'
import { syncNewLights } from '../live/livePhase'
import { VisuallyHidden } from '../VisuallyHidden'
import { Block } from './Block'
import { FittedClock } from './FittedClock'
import { HeroBand } from './HeroBand'
import type { PlateMatch, PlateSize } from './PlateMatch'
import { plateLabel, shownClock, widestScore } from './plateWords'
import styles from './ScorePlate.module.css'
import { SeriesPips } from './SeriesPips'

interface ScorePlateProps extends PlateMatch {
  size: PlateSize
  /** Makes the whole plate a button. */
  onOpen?: (() => void) | undefined
  /** Makes the names of a hero plate buttons. */
  onOpenTeam?: ((side: 'home' | 'away') => void) | undefined
  className?: string | undefined
  /** In a long list its words come first: dozens of crests would keep the window's first picture waiting. */
  lazyCrests?: boolean
}

/** The black board that shows one match as a stadium does. */
export function ScorePlate(props: ScorePlateProps) {
  const { size, onOpen, onOpenTeam, className = '', lazyCrests = false, ...match } = props
  useLayoutEffect(syncNewLights)

  const shared = {
    className: `ty-plate ty-plate--${size} ${styles.plate} ${styles[size]} ${className}`,
    'data-state': match.state,
    'data-wide': (size === 'bar' && [...tailText(match)].length > longestInTail) || undefined,
    'data-digits': size === 'tile' ? widestScore(match) : undefined,
    'aria-label': plateLabel(match),
  }
  const face = (
    <>
      <Strip size={size} match={match} lazyCrests={lazyCrests} />
      {size === 'tile' && <Caption match={match} />}
      {size === 'hero' && <HeroBand match={match} onOpenTeam={onOpen ? undefined : onOpenTeam} />}
    </>
  )
  if (onOpen) {
    return (
      <button type="button" onClick={onOpen} {...shared}>
        {face}
      </button>
    )
  }
  return (
    <div role={onOpenTeam ? 'group' : 'img'} {...shared}>
      {/* The arrow keys of a screen reader find words, but pass over the name of a group. */}
      {onOpenTeam && <VisuallyHidden>{shared['aria-label']}</VisuallyHidden>}
      {face}
    </div>
  )
}

/** In characters; a longer text makes the bar's right end wider. */
const longestInTail = 3

/** The clock, or the day of a match to come. */
function tailText(match: PlateMatch): string {
  return shownClock(match) || (match.state === 'scheduled' && match.day) || ''
}

function Strip({ size, match, lazyCrests }: { size: PlateSize; match: PlateMatch; lazyCrests: boolean }) {
  const { home, away, state, scoresHidden } = match
  const isScheduled = state === 'scheduled'
  const isInPlay = state === 'live' || state === 'break'
  const tail = tailText(match)
  const longestCode = Math.max(home.code.length, away.code.length)
  const block = { size, showsScore: !isScheduled && !scoresHidden, lazyCrests }
  return (
    <span
      className={styles.strip}
      data-crowded={longestCode > 3 || undefined}
      data-named={longestCode > 4 || undefined}
      aria-hidden="true"
    >
      <span className={styles.lead}>
        <LiveLight state={isInPlay ? 'on' : 'off'} />
        {size === 'bar' && match.tonight && <span className={styles.tonight} />}
      </span>
      <Block side="home" team={home} {...block} />
      <span className={styles.centre}>
        <Centre match={match} />
      </span>
      <Block side="away" team={away} {...block} />
      <span className={styles.tail}>
        {tail && (
          <FittedClock
            text={tail}
            isRunning={match.clockRunning ?? state === 'live'}
            isMuted={!shownClock(match)}
          />
        )}
      </span>
    </span>
  )
}

function Centre({ match: { state, kickoff, scoresHidden } }: { match: PlateMatch }) {
  if (state === 'scheduled' && kickoff) return <span className={styles.kickoff}>{kickoff}</span>
  return scoresHidden ? <EyeOff16Regular className={styles.hidden} /> : <span className={styles.dash} />
}

function Caption({ match }: { match: PlateMatch }) {
  const { competition, detail, outcome, scoresHidden, home, away } = match
  const series = scoresHidden ? undefined : match.series
  // The end is cut where there is no room, and the news is what people look for.
  const text = [!scoresHidden && (outcome ?? detail), competition].filter(Boolean).join(', ')
  if (!text && !series) return null
  return (
    <span className={styles.caption} aria-hidden="true">
      <span className={styles.captionText}>{text}</span>
      {series && <SeriesPips series={series} home={home} away={away} />}
    </span>
  )
}
