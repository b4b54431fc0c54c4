/*
 * Draws the tick that starts or stops match night and, below it, the one that opens the stream,
 * which can be used only while match night is on.
 */
import { CheckItem } from './CheckItem'
import { MenuCopy } from './MenuCopy'

export interface MatchNightProps {
  isOn: boolean
  onStart: () => void
  onStop: () => void
  openStream: boolean
  /** Without it the stream isn't offered. */
  onSetOpenStream?: (on: boolean) => void
}

interface MatchNightItemProps extends MatchNightProps {
  /** Its alarm is still to come. */
  rings: boolean
}

export function MatchNightItem(props: MatchNightItemProps) {
  const { rings, isOn, onStart, onStop, openStream, onSetOpenStream } = props
  // A stored `openStream` of true shows no tick while match night is off.
  const opensStream = isOn && openStream
  return (
    <>
      <CheckItem isTicked={isOn} caption={MenuCopy.matchNightLine(rings)} onClick={isOn ? onStop : onStart}>
        {MenuCopy.matchNight}
      </CheckItem>
      {onSetOpenStream && (
        <CheckItem isTicked={opensStream} disabled={!isOn} onClick={() => onSetOpenStream(!opensStream)}>
          {MenuCopy.openStream}
        </CheckItem>
      )}
    </>
  )
}
