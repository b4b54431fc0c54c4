/*
 * Translates one loudness setting into concrete choices: which alert kinds a team or player follow
 * receives, and which scenes may play. The levels are ranked by their place in one list, and
 * comparisons and the scene threshold rest on that rank. Alert kinds come from the sport's menus
 * and defaults in AlertKind, while scenes are looked up by name in the tables here, so the two are
 * decided separately.
 */
import { codecApi, enumCodec, type TypeOf } from '../json/codec'
import { AlertKind } from './AlertKind'
import type { Sport } from './Sport'

/** How loudly a follow reaches the person, loudest first. */
export const allAlertLevel = [
  'everyMoment',
  'bigMoments',
  'startAndResult',
  'remindersOnly',
  'silent',
] as const

const level = codecApi(enumCodec(allAlertLevel))
export type AlertLevel = TypeOf<typeof level>

const startScenes = [
  'starting_soon',
  'kickoff',
  'match_live',
  'tip_off',
  'face_off',
  'first_ball',
  'throw_off',
]
const resultScenes = [
  'full_time',
  'final_after_extra_time',
  'shootout_final',
  'awarded_result',
  'walkover',
  'series_result',
  'forfeit',
  'final',
  'final_overtime',
  'final_shootout',
  'result',
  'draw',
  'tie',
]
const adminScenes = ['postponed', 'cancelled', 'abandoned']
/**
 * These play from "startAndResult" upwards in any sport. "correction" belongs to this set alone
 * and to none of the three lists it is built from.
 */
const endScenes: ReadonlySet<string> = new Set([
  ...startScenes,
  ...resultScenes,
  ...adminScenes,
  'correction',
])

/**
 * What "bigMoments" adds to the end scenes. A sport without an entry, such as tennis, adds
 * nothing.
 */
const bigScenes: { [S in Sport]?: readonly string[] } = {
  football: [
    'goal',
    'penalty_scored',
    'own_goal',
    'penalty_missed',
    'goal_disallowed',
    'red_card',
    'second_yellow',
    'var_decision',
    'penalty_awarded',
    'shootout_start',
    'shootout_scored',
    'shootout_missed',
  ],
  esports: ['map_result'],
  basketball: ['buzzer_beater', 'overtime_start'],
  'american-football': ['touchdown', 'safety', 'lead_change', 'overtime_start'],
  'ice-hockey': ['goal', 'shootout_start', 'shootout_goal', 'lead_change', 'overtime_start'],
  cricket: ['wicket'],
  rugby: ['try', 'converted_try', 'lead_change', 'extra_time_start'],
  handball: ['scoring_run', 'lead_change', 'extra_time_start', 'shootout_start'],
}

/** For "Every moment" alone, in whichever sport has them. */
const commonSmallScenes = [
  'half_time',
  'second_half',
  'period_end',
  'score_update',
  'suspended',
  'interrupted',
  'resumed',
  'update',
]
/**
 * The same scene can rank differently by sport: "lead_change" is small in basketball, where it is
 * frequent, but big in ice hockey.
 */
const smallScenes: { [S in Sport]?: readonly string[] } = {
  football: [
    'player_lineup_starting',
    'player_lineup_bench',
    'player_lineup_absent',
    'extra_time_break',
    'extra_time_start',
    'yellow_card',
    'substitution',
  ],
  esports: ['delayed'],
  basketball: ['free_throw', 'two_pointer', 'three_pointer', 'dunk', 'lead_change'],
  'american-football': ['extra_point', 'two_point_conversion', 'field_goal', 'turnover'],
  'ice-hockey': ['intermission'],
  cricket: ['runs_milestone', 'innings_end', 'stumps'],
  rugby: ['conversion', 'three_points'],
}

/** The start and the result alone. */
const startAndResult = (sport: Sport): AlertKind[] => {
  if (sport === 'football') return ['kickoff', 'fullTime']
  return sport === 'esports' ? ['matchLive', 'seriesResult'] : ['start', 'final']
}

export const AlertLevel = {
  ...level,

  // Counts from the end of the list, so "everyMoment" is 5 - 1 - 0 = 4 and "silent" is 0.
  // Reordering the list or adding a level shifts these numbers, and with them the threshold in
  // playsScenes.
  loudness: (value: AlertLevel): number => allAlertLevel.length - 1 - allAlertLevel.indexOf(value),
  lessThan: (a: AlertLevel, b: AlertLevel): boolean => AlertLevel.compare(a, b) < 0,
  /** Sorts the quietest first. */
  compare: (a: AlertLevel, b: AlertLevel): number => AlertLevel.loudness(a) - AlertLevel.loudness(b),
  // 2 is the loudness of "startAndResult", so "remindersOnly" (1) and "silent" (0) play nothing.
  playsScenes: (value: AlertLevel): boolean => AlertLevel.loudness(value) >= 2,
  keepsReminders: (value: AlertLevel): boolean => value !== 'silent',

  /** The kinds that a team follow gets at a level; the caller owns the set. */
  teamAlertKinds(value: AlertLevel, sport: Sport): Set<AlertKind> {
    if (value === 'everyMoment') return new Set(AlertKind.offered(sport))
    // Outside football and esports the defaults are just start and final, so this level then gives
    // the same kinds as "startAndResult" and differs only in its scenes.
    if (value === 'bigMoments') return AlertKind.defaults(sport)
    return new Set(value === 'startAndResult' ? startAndResult(sport) : [])
  },

  playerAlertKinds(value: AlertLevel, sport: Sport): Set<AlertKind> {
    if (value === 'everyMoment') return new Set(AlertKind.playerOffered(sport))
    if (value === 'bigMoments') return AlertKind.playerDefaults(sport)
    // Sports that offer nothing for players, such as tennis, must stop here; otherwise the next
    // line would give them start and final.
    if (value !== 'startAndResult' || AlertKind.playerOffered(sport).length === 0) return new Set()
    return new Set(sport === 'football' ? ['playerLineup', ...startAndResult(sport)] : startAndResult(sport))
  },

  /** Whether a moment of this kind plays its scene. */
  allowsScene(value: AlertLevel, kind: string, sport: Sport): boolean {
    // This comes before any table lookup, so even a kind that no list names is allowed.
    if (value === 'everyMoment') return true
    if (!AlertLevel.playsScenes(value)) return false
    // With "goal" in football, "bigMoments" passes through the second test, while "startAndResult"
    // fails both.
    return endScenes.has(kind) || (value === 'bigMoments' && (bigScenes[sport]?.includes(kind) ?? false))
  },

  startScenes: new Set(startScenes) as ReadonlySet<string>,
  resultScenes: new Set(resultScenes) as ReadonlySet<string>,
  adminScenes: new Set(adminScenes) as ReadonlySet<string>,
  endScenes,
  // A new set on each call, empty for a sport without an entry, so a caller's changes never reach
  // the table.
  bigScenes: (sport: Sport): Set<string> => new Set(bigScenes[sport]),
  smallScenes: (sport: Sport): Set<string> => new Set([...commonSmallScenes, ...(smallScenes[sport] ?? [])]),
}
