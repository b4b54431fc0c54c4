import { EyeOff20Filled, EyeOff20Regular } from '@fluentui/react-icons/svg/eye-off'
import { GlyphToggle } from '../GlyphToggle'
import type { PlateMatch } from '../plate/PlateMatch'
import { watchLaterLabel, watchLaterTitle } from '../plate/plateWords'

interface WatchLaterToggleProps {
  match: PlateMatch
  isOn: boolean
  onToggle: () => void
}

/** Hides the score of the live match beside it until the person has watched it. */
export function WatchLaterToggle({ match, isOn, onToggle }: WatchLaterToggleProps) {
  return (
    <GlyphToggle
      icon={isOn ? <EyeOff20Filled /> : <EyeOff20Regular />}
      checked={isOn}
      aria-label={watchLaterLabel(match)}
      title={watchLaterTitle}
      onClick={onToggle}
    />
  )
}
