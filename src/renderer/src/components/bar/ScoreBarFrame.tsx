/*
 * Lays out the score bar: the match on its plate, the control buttons, and a grip for resizing. It
 * holds no state of its own; presses, hovering and resizing all go to the caller, and what is
 * switched on comes back as props. Data attributes carry the rest to the stylesheet.
 */
import { Dismiss16Regular } from '@fluentui/react-icons/svg/dismiss'
import { EyeOff16Filled, EyeOff16Regular } from '@fluentui/react-icons/svg/eye-off'
import { Pin16Filled, Pin16Regular } from '@fluentui/react-icons/svg/pin'
import type { ReactNode } from 'react'
import type { Corner } from '../../../../shared/barSizes'
import type { PlateMatch } from '../plate/PlateMatch'
import { barCaption, watchLaterTitle, widestScore } from '../plate/plateWords'
import { ScorePlate } from '../plate/ScorePlate'
import { BarCopy } from './BarCopy'
import { BarGrip, type ResizeGesture } from './BarGrip'
import { BarPlate } from './BarPlate'
import styles from './ScoreBarFrame.module.css'

interface ScoreBarFrameProps extends ResizeGesture {
  match: PlateMatch
  /** A scene is drawn over the bar, which then has nothing to press but its plate. */
  covered?: boolean
  onOpen: () => void
  onHide: () => void
  /** There is a pin only where the bar leaves by itself. */
  onKeep?: (() => void) | undefined
  /**
   * Counts only together with `onKeep`, since without that there is no pin to show it.
   */
  kept?: boolean
  onWatchLater: () => void
  watchLaterOn?: boolean
  /** Without the pointer on the bar. */
  showControls?: boolean
  /**
   * Marks the grip as shown without the controls. The grip itself is drawn only if `grip` names a
   * corner and the bar isn't covered.
   */
  showGrip?: boolean
  onHover?: (isInside: boolean) => void
  /** The corner at which the bar can be resized. */
  grip?: Corner | undefined
}

/** The score bar at rest: the match, and under the pointer what can be done with the bar. */
export function ScoreBarFrame(props: ScoreBarFrameProps) {
  const { match, covered, onOpen, onHover, showControls, showGrip, grip } = props
  // Picked out by name, so that the grip gets just the gesture. If a scene covers the bar in the
  // middle of a drag, the grip unmounts and its cleanup still calls `onResizeEnd`.
  const { onResizeStart, onResizeMove, onResizeEnd } = props
  // `|| undefined` makes React leave the attribute out. A plain `false` would be written as the
  // text "false", and a selector that asks only whether the attribute is there would match it.
  return (
    <BarPlate
      className={styles.frame}
      data-digits={widestScore(match)}
      data-covered={covered || undefined}
      data-controls={showControls || undefined}
      data-grip={showControls || showGrip || undefined}
      title={barCaption(match)}
      onHover={onHover}
    >
      <ScorePlate size="bar" onOpen={onOpen} {...match} />
      {!covered && <Controls {...props} />}
      {!covered && grip && (
        <BarGrip className={styles.grip} corner={grip} {...{ onResizeStart, onResizeMove, onResizeEnd }} />
      )}
    </BarPlate>
  )
}

type ControlsProps = Pick<ScoreBarFrameProps, 'onHide' | 'onKeep' | 'kept' | 'onWatchLater' | 'watchLaterOn'>

/**
 * Both toggles keep their name in either state and let `aria-pressed` tell which it is; the pin's
 * tip changes, to say what the next press does. `data-count` gives the stylesheet the number of
 * buttons: 3 with the pin, 2 without.
 */
function Controls({ onHide, onKeep, kept = false, onWatchLater, watchLaterOn = false }: ControlsProps) {
  return (
    <div className={styles.controls} data-count={onKeep ? 3 : 2}>
      <Control name={BarCopy.watchLater} tip={watchLaterTitle} pressed={watchLaterOn} onPress={onWatchLater}>
        {watchLaterOn ? <EyeOff16Filled /> : <EyeOff16Regular />}
      </Control>
      {onKeep && (
        <Control
          name={BarCopy.keep}
          tip={kept ? BarCopy.letGoTip : BarCopy.keepTip}
          pressed={kept}
          onPress={onKeep}
        >
          {kept ? <Pin16Filled /> : <Pin16Regular />}
        </Control>
      )}
      <Control name={BarCopy.hide} tip={BarCopy.hideTip} onPress={onHide}>
        <Dismiss16Regular />
      </Control>
    </div>
  )
}

interface ControlProps {
  name: string
  tip: string
  /**
   * Left out for a plain button such as the one that hides the bar: `false` would make it a toggle
   * that is off.
   */
  pressed?: boolean
  onPress: () => void
  children: ReactNode
}

/**
 * The children are a glyph alone, so the name is what a screen reader says and the tip what the
 * pointer brings up.
 */
function Control({ name, tip, pressed, onPress, children }: ControlProps) {
  return (
    <button
      type="button"
      className={styles.control}
      aria-label={name}
      aria-pressed={pressed}
      title={tip}
      onClick={onPress}
    >
      {children}
    </button>
  )
}
