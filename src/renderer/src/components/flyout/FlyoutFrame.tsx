/*
 * Draws the tray flyout from its props alone: live matches as plates, the next few as compact
 * rows, then a foot with the app button, the alert switch and the settings button. It keeps no
 * state, so a click only calls a handler, and the picture changes when the caller passes new
 * props. FlyoutFrame spreads its whole props into LiveMatch and Foot, which pick out what they
 * use.
 */
import { Button, Switch } from '@fluentui/react-components'
import { Open20Regular } from '@fluentui/react-icons/svg/open'
import { Settings20Regular } from '@fluentui/react-icons/svg/settings'
import type { ReactNode } from 'react'
import type { PlateMatch } from '../plate/PlateMatch'
import { ScorePlate } from '../plate/ScorePlate'
import { MatchRow } from '../rows/MatchRow'
import type { RowMatch } from '../rows/MatchRowProps'
import { RowGroup } from '../rows/RowGroup'
import { ViewCopy } from '../ViewCopy'
import { FlyoutCopy } from './FlyoutCopy'
import styles from './FlyoutFrame.module.css'
import { WatchLaterToggle } from './WatchLaterToggle'

/** A match to come. */
export interface FlyoutRow
  extends Pick<RowMatch, 'home' | 'away' | 'competition' | 'when' | 'time' | 'note'> {
  /**
   * The React key of the row and what onOpenMatch receives; it is taken off before the rest is
   * spread into MatchRow.
   */
  id: string
}

interface FlyoutFrameProps {
  /**
   * Drawn in full, in the order given. When this and upcoming are both empty, a message takes
   * their place, and isUnread decides which one.
   */
  live: readonly PlateMatch[]
  upcoming: readonly FlyoutRow[]
  /** The service has told nothing of what is followed yet. */
  isUnread?: boolean
  /**
   * Sets the switch. It also gates pausedNote, which stays hidden while alerts are on, even if a
   * text is passed.
   */
  alertsPaused: boolean
  /** Until when. */
  pausedNote?: string | undefined
  /**
   * Gets the state the switch is asked to take. The switch is controlled, so it moves only once
   * alertsPaused follows.
   */
  onPauseChange: (isPaused: boolean) => void
  onOpenApp: () => void
  onOpenSettings: () => void
  /** Without it no match can be clicked. */
  onOpenMatch?: ((id: string) => void) | undefined
  /** The live matches whose score waits until they are watched. */
  watchingLater?: ReadonlySet<string> | undefined
  /** Without it there are no toggles. */
  onToggleWatchLater?: ((id: string) => void) | undefined
}

/**
 * Caps the rows under "Next": of five matches to come the first three are drawn. Live matches
 * don't count towards it.
 */
export const mostUpcoming = 3

/** The quick look at the tray icon: what is live, what comes next, and a few switches. */
export function FlyoutFrame(props: FlyoutFrameProps) {
  const { live, alertsPaused, pausedNote, onOpenMatch } = props
  // Cuts without sorting, so the order of the caller's list decides which matches are seen.
  const upcoming = props.upcoming.slice(0, mostUpcoming)
  return (
    <section className={styles.frame} aria-label={FlyoutCopy.name}>
      <div className={styles.body}>
        {live.length > 0 && (
          <Group title={FlyoutCopy.live}>
            <ul className={styles.live}>
              {live.map((match) => (
                <LiveMatch key={match.id} match={match} {...props} />
              ))}
            </ul>
          </Group>
        )}
        {upcoming.length > 0 && (
          <Group title={FlyoutCopy.next}>
            <RowGroup>
              {upcoming.map(({ id, ...match }) => (
                <MatchRow
                  key={id}
                  density="compact"
                  {...match}
                  onOpen={onOpenMatch && (() => onOpenMatch(id))}
                />
              ))}
            </RowGroup>
          </Group>
        )}
        {live.length + upcoming.length === 0 && (
          <p className={styles.empty}>{props.isUnread ? ViewCopy.findingMatches : FlyoutCopy.empty}</p>
        )}
        {alertsPaused && pausedNote && <p className={styles.note}>{pausedNote}</p>}
      </div>
      <Foot {...props} />
    </section>
  )
}

function Group({ title, children }: { title: string; children: ReactNode }) {
  return (
    <section>
      <h2 className={styles.title}>{title}</h2>
      {children}
    </section>
  )
}

/**
 * Picked from the frame's props, so the optional handlers keep one definition and the spread in
 * FlyoutFrame stays type-checked.
 */
type LiveMatchProps = { match: PlateMatch } & Pick<
  FlyoutFrameProps,
  'onOpenMatch' | 'watchingLater' | 'onToggleWatchLater'
>

function LiveMatch({ match, onOpenMatch, watchingLater, onToggleWatchLater }: LiveMatchProps) {
  // Both handlers and the watchingLater set go by this id. Without a set the toggle is off, as
  // undefined is not true.
  const { id } = match
  return (
    <li className={styles.match}>
      <ScorePlate size="tile" {...match} onOpen={onOpenMatch && (() => onOpenMatch(id))} />
      {onToggleWatchLater && (
        <WatchLaterToggle
          match={match}
          isOn={watchingLater?.has(id) === true}
          onToggle={() => onToggleWatchLater(id)}
        />
      )}
    </li>
  )
}

function Foot({ alertsPaused, onPauseChange, onOpenApp, onOpenSettings }: FlyoutFrameProps) {
  return (
    <footer className={styles.foot}>
      <Button className={styles.open} appearance="subtle" icon={<Open20Regular />} onClick={onOpenApp}>
        {FlyoutCopy.open}
      </Button>
      <Switch
        className={styles.pause}
        label={FlyoutCopy.pause}
        labelPosition="before"
        checked={alertsPaused}
        onChange={(_, { checked }) => onPauseChange(checked)}
      />
      <Button
        appearance="subtle"
        icon={<Settings20Regular />}
        title={FlyoutCopy.settings}
        onClick={onOpenSettings}
      />
    </footer>
  )
}
