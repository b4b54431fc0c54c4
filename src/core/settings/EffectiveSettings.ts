import { copyOf } from '../base/values'
import { setScoresChoice } from './ScoresChoice'
import type { AppSettings } from './settingsCodec'

/** What decides what is shown, sent and planned. Changes start from the stored settings, never from these. */
export const EffectiveSettings = {
  apply(settings: AppSettings): AppSettings {
    const effective = copyOf(settings)
    const { scores, muteSport } = settings.focusOverride ?? {}
    if (scores !== undefined) setScoresChoice(effective, scores)
    if (muteSport !== undefined) effective.mutedSports.add(muteSport)
    return effective
  },
}
