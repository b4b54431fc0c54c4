/*
 * Chooses the picture for a timeline entry and the name a screen reader may add to it. `of` maps
 * the incident's type to an icon kind, except for a score, where the sport decides in `scoreIcon`.
 * `spokenName` looks that kind up in `names` and stays silent where a badge or a neighbouring text
 * has said it.
 */
import type { Incident, IncidentType } from '../../model/Incident'
import type { Sport } from '../../model/Sport'
import { SportStyle } from '../../model/SportStyle'

const names = {
  goal: 'Goal',
  ownGoal: 'Own goal',
  penaltyGoal: 'Penalty goal',
  missedPenalty: 'Penalty missed',
  yellowCard: 'Yellow card',
  redCard: 'Red card',
  secondYellow: 'Second yellow card',
  substitution: 'Substitution',
  videoReview: 'VAR',
  turnover: 'Turnover',
  wicket: 'Wicket',
  basketball: 'Basket',
  americanFootball: 'Score',
  baseball: 'Run',
  sportGlyph: 'Score',
}
type IconKind = keyof typeof names

/** The picture beside an entry of the timeline. */
export type TimelineIcon = { kind: Exclude<IconKind, 'sportGlyph'> } | { kind: 'sportGlyph'; glyph: string }

/**
 * The Record type demands an entry for each incident type but `score`, so a new type won't compile
 * until it has an icon.
 */
const icons: Record<Exclude<IncidentType, 'score'>, Exclude<IconKind, 'sportGlyph'>> = {
  goal: 'goal',
  ownGoal: 'ownGoal',
  penaltyGoal: 'penaltyGoal',
  missedPenalty: 'missedPenalty',
  yellow: 'yellowCard',
  red: 'redCard',
  sub: 'substitution',
  var: 'videoReview',
  turnover: 'turnover',
  wicket: 'wicket',
}

export const TimelineIcon = {
  of({ type, subtype }: Pick<Incident, 'type' | 'subtype'>, sport: Sport): TimelineIcon {
    if (type === 'score') return scoreIcon(sport)
    // A second yellow arrives as a red card with a subtype, so the table alone would show a plain
    // red.
    return { kind: type === 'red' && subtype === 'secondYellow' ? 'secondYellow' : icons[type] }
  },

  name: ({ kind }: TimelineIcon): string => names[kind],

  /** Whether a badge beside the icon names the play. */
  isBadged: ({ kind }: TimelineIcon): boolean => badged.has(kind),

  /** What a screen reader adds to the texts beside the icon; nothing that they say already. */
  spokenName(icon: TimelineIcon, texts: { primary: string; secondary?: string }): string | undefined {
    if (TimelineIcon.isBadged(icon)) return undefined
    const name = TimelineIcon.name(icon)
    // Looks for the name anywhere in a text, ignoring case. An own goal whose secondary text is
    // "Own goal" adds nothing, while a goal with just "Ines" beside it adds "Goal".
    const isSaid = [texts.primary, texts.secondary].some((text) =>
      text?.toLowerCase().includes(name.toLowerCase()),
    )
    return isSaid ? undefined : name
  },
}

/**
 * Read when `isBadged` is called, so it may stand below the object that uses it.
 */
const badged: ReadonlySet<IconKind> = new Set(['basketball', 'americanFootball', 'baseball', 'sportGlyph'])

function scoreIcon(sport: Sport): TimelineIcon {
  switch (sport) {
    case 'football':
      return { kind: 'goal' }
    case 'basketball':
    case 'baseball':
      return { kind: sport }
    case 'american-football':
      return { kind: 'americanFootball' }
    default:
      return { kind: 'sportGlyph', glyph: SportStyle.of(sport).glyph }
  }
}
