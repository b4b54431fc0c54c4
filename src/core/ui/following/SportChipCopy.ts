import type { Sport } from '../../model/Sport'
import { SportStyle } from '../../model/SportStyle'

/** The menu of a sport's chip over My Week. */
export const SportChipCopy = {
  /** `name` is the chip's own, which the service may have given. */
  showOnly: (name: string): string => `Show only ${name}`,
  mute: (sport: Sport): string => `Mute ${SportStyle.of(sport).inSentence} reminders and alerts`,
  unmute: (sport: Sport): string => `Unmute ${SportStyle.of(sport).inSentence}`,
  glyph: (sport: Sport): string => SportStyle.of(sport).glyph,
}
