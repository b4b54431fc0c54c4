import { codecApi, enumCodec } from '../json/codec'
import type { Sport } from '../model/Sport'
import type { MomentPriority } from './MomentPriority'
import { footballMoments, otherMoments } from './momentTable'

const table = { ...footballMoments, ...otherMoments }

/** What can happen in a match: a vocabulary of its own, apart from the alert kinds. */
export type MomentKind = keyof typeof table

export const allMomentKind = Object.keys(table) as MomentKind[]

/** How a match of a team sport stops, resumes and is put right. */
const stoppages = [
  'suspended',
  'interrupted',
  'resumed',
  'postponed',
  'cancelled',
  'abandoned',
  'awarded_result',
  'correction',
  'update',
] as const

/** What each sport's matches can report, in the order in which it is listed. */
const supported: Record<Sport, readonly MomentKind[]> = {
  football: Object.keys(footballMoments) as MomentKind[],
  esports: [
    'starting_soon',
    'match_live',
    'map_result',
    'series_result',
    'postponed',
    'cancelled',
    'forfeit',
    'delayed',
    'correction',
    'update',
  ],
  basketball: [
    'starting_soon',
    'tip_off',
    'period_end',
    'half_time',
    'overtime_start',
    'free_throw',
    'two_pointer',
    'three_pointer',
    'dunk',
    'buzzer_beater',
    'lead_change',
    'score_update',
    'final',
    'final_overtime',
    ...stoppages,
  ],
  'american-football': [
    'starting_soon',
    'kickoff',
    'period_end',
    'half_time',
    'overtime_start',
    'touchdown',
    'extra_point',
    'two_point_conversion',
    'field_goal',
    'safety',
    'turnover',
    'lead_change',
    'score_update',
    'final',
    'final_overtime',
    ...stoppages,
  ],
  'ice-hockey': [
    'starting_soon',
    'face_off',
    'period_end',
    'intermission',
    'overtime_start',
    'shootout_start',
    'goal',
    'shootout_goal',
    'lead_change',
    'score_update',
    'final',
    'final_overtime',
    'final_shootout',
    ...stoppages,
  ],
  cricket: [
    'starting_soon',
    'first_ball',
    'wicket',
    'runs_milestone',
    'innings_end',
    'stumps',
    'result',
    'draw',
    'tie',
    ...stoppages,
  ],
  rugby: [
    'starting_soon',
    'kickoff',
    'half_time',
    'second_half',
    'extra_time_start',
    'try',
    'converted_try',
    'conversion',
    'three_points',
    'lead_change',
    'score_update',
    'full_time',
    'final_after_extra_time',
    ...stoppages,
  ],
  handball: [
    'starting_soon',
    'throw_off',
    'half_time',
    'second_half',
    'extra_time_start',
    'shootout_start',
    'scoring_run',
    'lead_change',
    'full_time',
    'final_after_extra_time',
    'shootout_final',
    ...stoppages,
  ],
  volleyball: [],
  baseball: [],
  tennis: [],
  'formula-1': [],
}

export const MomentKind = {
  ...codecApi(enumCodec(allMomentKind)),
  priority: (kind: MomentKind): MomentPriority => table[kind][0],
  title: (kind: MomentKind): string => table[kind][1],
  /** These take something back, so they go before everything else and may interrupt a scene. */
  isCorrection: (kind: MomentKind): boolean => kind === 'goal_disallowed' || kind === 'correction',
  isShootoutKick: (kind: MomentKind): boolean =>
    kind === 'shootout_scored' || kind === 'shootout_missed' || kind === 'shootout_goal',
  /** Whether it can happen more than once in a match without an incident to tell the times apart. */
  repeats: (kind: MomentKind): boolean =>
    kind === 'suspended' || kind === 'interrupted' || kind === 'resumed',
  /** A list of the caller's own. Empty for a sport without scenes. */
  supported: (sport: Sport): MomentKind[] => [...supported[sport]],
  /** What a followed football player's "match start and end" choice covers. */
  footballMatchCues: new Set<MomentKind>([
    'kickoff',
    'half_time',
    'second_half',
    'full_time',
    'final_after_extra_time',
    'shootout_final',
  ]) as ReadonlySet<MomentKind>,
}
