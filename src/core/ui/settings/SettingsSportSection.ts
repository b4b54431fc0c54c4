/*
 * Builds the title, the mute label and the sound label of a sport's card from the names that
 * SportStyle holds.
 */
import type { Sport } from '../../model/Sport'
import { SportStyle } from '../../model/SportStyle'

interface Section {
  sport: Sport
}

/** The sentences of a sport's card among the alerts. */
export const SettingsSportSection = {
  title: ({ sport }: Section): string => SportStyle.of(sport).name,
  // Uses the title's form of the name, while the sound label takes the form for the middle of a
  // sentence.
  muteLabel: (section: Section): string => `Mute ${SettingsSportSection.title(section)} reminders and alerts`,
  soundLabel: ({ sport }: Section): string => `Sound for ${SportStyle.of(sport).inSentence}`,
}
