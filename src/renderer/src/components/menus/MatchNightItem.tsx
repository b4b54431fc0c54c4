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

export function MatchNightItem({ isOn, onStart, onStop, openStream, onSetOpenStream }: MatchNightProps) {
  const opensStream = isOn && openStream
  return (
    <>
      <CheckItem isTicked={isOn} onClick={isOn ? onStop : onStart}>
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
