/*
 * Words a Focus override as short parts and tells which groups of settings it touches. The header
 * line and the filter summary both take their parts from partsOf, so the same override reads alike
 * in both. They differ when nothing is set: the header line is left out, while the summary has a
 * fixed text.
 */
import type { Sport } from '../../model/Sport'
import { SportStyle } from '../../model/SportStyle'
import { FocusOverride } from '../../settings/FocusOverride'
import type { ScoresChoice } from '../../settings/ScoresChoice'

const changesNothing = 'Changes nothing'

/** The words of a Focus override. They are given the stored one, never the settings in effect. */
export const FocusCopy = {
  settingsNote: 'A Focus is changing this until it ends.',

  /** "Focus: scores hidden · reminders only · football muted" */
  headerLine(override: FocusOverride | undefined): string | undefined {
    const parts = partsOf(override)
    // An override that sets nothing gives undefined, so no bare "Focus: " is left standing.
    return parts.length > 0 ? `Focus: ${parts.join(' · ')}` : undefined
  },

  filterSummary: (scores?: ScoresChoice, remindersOnly?: boolean, mutedSport?: Sport): string =>
    partsOf(FocusOverride.make(scores, remindersOnly, mutedSport)).join(' · ') || changesNothing,

  changesScores: (override: FocusOverride | undefined): boolean => override?.scores !== undefined,

  // A `remindersOnly` of false counts as no change, but a muted sport of whatever kind counts as
  // one.
  changesAlerts: (override: FocusOverride | undefined): boolean =>
    override !== undefined && (override.remindersOnly || override.muteSport !== undefined),
}

function partsOf(override: FocusOverride | undefined): string[] {
  // Without an override all three are undefined, which leads to an empty list.
  const { scores, remindersOnly, muteSport } = override ?? {}
  return [
    ...(scores === undefined ? [] : [scores === 'justRemindMe' ? 'scores hidden' : 'scores shown']),
    ...(remindersOnly ? ['reminders only'] : []),
    ...(muteSport === undefined ? [] : [`${SportStyle.of(muteSport).inSentence} muted`]),
  ]
}
