import type { PresentationEntry } from '../../animations/PresentationEntry'
import type { Score } from '../../model/Event'
import { MomentKind } from '../../moments/MomentKind'
import { CricketRenderer } from '../../renderers/CricketRenderer'

// What a scene's words and its spoken sentence are both put together from.

/** They come before the match has a score. */
const preMatchKinds: ReadonlySet<MomentKind> = new Set([
  'starting_soon',
  'player_lineup_starting',
  'player_lineup_bench',
  'player_lineup_absent',
  'delayed',
  'postponed',
  'cancelled',
])

/** Their side is the one that won. */
const winnerKinds: ReadonlySet<MomentKind> = new Set([
  'walkover',
  'awarded_result',
  'forfeit',
  'shootout_final',
  'series_result',
  'result',
])

/** Single plays: their detail tells how it went. */
export const playKinds: ReadonlySet<MomentKind> = new Set([
  'free_throw',
  'two_pointer',
  'three_pointer',
  'dunk',
  'buzzer_beater',
  'touchdown',
  'extra_point',
  'two_point_conversion',
  'field_goal',
  'safety',
  'turnover',
])

/** They are about the match, whatever side their moment states. */
export const sidelessKinds: ReadonlySet<MomentKind> = new Set([
  'kickoff',
  'match_live',
  'half_time',
  'full_time',
  'tip_off',
  'face_off',
  'period_end',
  'intermission',
  'overtime_start',
  'final',
  'final_overtime',
  'final_shootout',
  'first_ball',
  'throw_off',
  'stumps',
  'draw',
  'tie',
])

/** "Goal", "Map 2", "100 up" */
export function kindLabel({ key: { kind }, context }: PresentationEntry): string {
  const detail = nonBlank(context.detailText)
  const count = detail !== undefined && /^[0-9]+$/.test(detail) ? detail : undefined
  if (kind === 'map_result' && detail) return detail
  if (kind === 'runs_milestone' && count) return `${count} up`
  if (kind === 'scoring_run' && count) return `${count} in a row`
  return MomentKind.title(kind)
}

/** Whom the moment is about, or who won by it. */
export function sideText({ side, key, context }: PresentationEntry): string | undefined {
  if (!side) return undefined
  const name = side === 'home' ? context.homeName : context.awayName
  if (key.kind === 'correction') return key.sport === 'esports' ? `won by ${name}` : undefined
  return winnerKinds.has(key.kind) ? `won by ${name}` : name
}

/** "by 10 runs", from a cricket match's report. */
export function resultMargin({ key, side, context }: PresentationEntry): string | undefined {
  if (key.kind !== 'result' || !side) return undefined
  const report = CricketRenderer.withoutStop(nonBlank(context.detailText) ?? '')
  const margin = nonBlank(/won by ([^(]*)/.exec(report)?.[1])
  return margin && `by ${margin}`
}

/** Whom a substitution takes off. */
export function offText({ key, assisterName }: PresentationEntry): string | undefined {
  const name = key.kind === 'substitution' ? nonBlank(assisterName) : undefined
  return name && `off ${name}`
}

export function varDecisionText({ key, context }: PresentationEntry): string | undefined {
  return key.kind === 'var_decision' ? nonBlank(context.detailText) : undefined
}

/** The score right after the moment; none where the match had or tells none. */
export function shownScore(entry: PresentationEntry): Score | undefined {
  if (preMatchKinds.has(entry.key.kind) || entry.context.resultOnly) return undefined
  const score = entry.scoreAfter ?? entry.context.score
  return score.home === undefined && score.away === undefined ? undefined : score
}

/** The text without blanks around it, unless nothing is left. */
export function nonBlank(text?: string): string | undefined {
  return text?.trim() || undefined
}
