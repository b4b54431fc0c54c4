/*
 * Holds one fixed sample match for each of six team sports as plain data. teamSportSample reads
 * it: the stage fields fill the rows that these sports share, plays adds moments needing little
 * more than a side and a wording, and samples holds finished rows that take precedence over both.
 * Cricket, rugby and handball lean on samples, basketball and American football on plays, and ice
 * hockey on the stage fields alone. A sport's figures tell one story, so a score changed in a
 * stage field may need the same change in samples.
 */
import type { Score } from '../../../model/Event'
import type { Side } from '../../../model/Incident'
import type { ParticipantRef } from '../../../model/Participant'
import type { Sport } from '../../../model/Sport'
import type { MomentKind } from '../../../moments/MomentKind'
import { type PreviewSamples, score } from './PreviewSample'

/** A sample match of a team sport at each of its stages, home first, with what is the sport's own. */
export interface PreviewSportLines {
  /**
   * The competition and both teams carry this at the start of their ids, as 'nb' does in 'nb:lg:1'
   * and 'nb:tm:28'.
   */
  readonly idPrefix: string
  readonly competition: { readonly id: string; readonly name: string }
  readonly home: ParticipantRef
  readonly away: ParticipantRef
  readonly liveLabel: string
  /**
   * Also the clock of a play that gives none. Where a sport has plays, the period must come first
   * and agree with liveLabel: 'Q3 7:42' with 'Q3'.
   */
  readonly minute: string
  /**
   * With firstMinute this makes the one row that tip_off, face_off and kickoff share at 0–0.
   */
  readonly firstLabel: string
  readonly firstMinute: string
  readonly overtimeMinute: string
  /**
   * Goes into the detail of period_end to say which period is over, while breakLabel names the
   * pause itself.
   */
  readonly endedLabel: string
  readonly breakLabel: string
  /**
   * The shared lead_change row names home, so home has to lead here unless samples has its own
   * row, as rugby does for away at 17–20.
   */
  readonly liveScore: Score
  readonly endedScore: Score
  /**
   * Has to be a tie, since overtime and the shootout start from it. The shared shootout_goal row
   * keeps it too, so that goal doesn't show in the score.
   */
  readonly levelScore: Score
  readonly finalScore: Score
  /**
   * Nothing works this out from finalScore, so the two must be kept in step: 21–38 goes with
   * 'away'.
   */
  readonly finalWinner: Side
  /**
   * final_overtime names home as the winner without looking at the numbers, so home must be ahead,
   * as in 115–110.
   */
  readonly overtimeScore: Score
  /**
   * Paired with home in final_shootout. Ice hockey's 5–4 is its level 4–4 with one deciding goal
   * added.
   */
  readonly shootoutScore: Score
  /**
   * Used only when samples and the shared rows have nothing for the kind, so a play under a kind
   * they already hold is never shown.
   */
  readonly plays?: Readonly<Partial<Record<MomentKind, PreviewPlay>>>
  /**
   * A row here replaces the shared one whole, with nothing merged in, so it must spell out its own
   * side, period and clock.
   */
  readonly samples?: PreviewSamples
}

/** A play as the service words it. Without a minute it happens in the sport's usual one. */
export interface PreviewPlay {
  readonly side: Side
  readonly detail: string
  /**
   * The part before the first space becomes the period label: 'Q2 0.8' gives 'Q2'.
   */
  readonly minute?: string
}

/**
 * With as const the value keeps its literal type, so the fragment can be spread into a row that
 * wants a Side; a plain string would be refused.
 */
const home = { side: 'home' } as const
const away = { side: 'away' } as const
const finished = { phase: 'finished' } as const

/** In rugby and handball the clock is the period's name. */
const in1stHalf = { periodLabel: '1st half', minute: '1st half' } as const
/**
 * Sets no phase, so the row counts as live. Rugby's second_half spreads it with 14–10, the score
 * at half time, as play has only just resumed.
 */
const in2ndHalf = { periodLabel: '2nd half', minute: '2nd half' } as const
const atHalfTime = { phase: 'break', periodLabel: 'Half time', minute: 'Half time' } as const
const inExtraTime = { periodLabel: 'ET', minute: 'ET' } as const

/**
 * Built while the module loads, when cricket's rows already call reported. That works because a
 * function declaration is hoisted; a const arrow below the table would throw. A sport without an
 * entry gives undefined, which callers have to handle.
 */
export const previewSportLines: Readonly<Partial<Record<Sport, PreviewSportLines>>> = {
  basketball: {
    idPrefix: 'nb',
    competition: { id: 'nb:lg:1', name: 'NBA' },
    home: { id: 'nb:tm:28', name: 'Houston Rockets', shortName: 'HOU' },
    away: { id: 'nb:tm:38', name: 'Oklahoma City Thunder', shortName: 'OKC' },
    liveLabel: 'Q3',
    minute: 'Q3 7:42',
    firstLabel: 'Q1',
    firstMinute: 'Q1 12:00',
    overtimeMinute: 'OT 5:00',
    endedLabel: 'Q1',
    breakLabel: 'Q1',
    liveScore: score(61, 58),
    endedScore: score(35, 26),
    levelScore: score(108, 108),
    finalScore: score(119, 98),
    finalWinner: 'home',
    overtimeScore: score(115, 110),
    shootoutScore: score(119, 98),
    plays: {
      free_throw: { ...home, detail: 'D. Harrow makes free throw 1 of 3' },
      two_pointer: { ...home, detail: 'D. Harrow makes 17-foot jumper (L. Quince assists)' },
      three_pointer: { ...home, detail: 'L. Quince makes 25-foot three point jumper' },
      dunk: { ...home, detail: 'T. Abiola makes 3-foot driving dunk (D. Harrow assists)' },
      buzzer_beater: { ...home, detail: 'L. Quince makes 26-foot three pointer', minute: 'Q2 0.8' },
    },
  },
  'american-football': {
    idPrefix: 'af',
    competition: { id: 'af:lg:1', name: 'NFL' },
    home: { id: 'af:tm:92750', name: 'Philadelphia Eagles', shortName: 'PHI' },
    away: { id: 'af:tm:92746', name: 'Dallas Cowboys', shortName: 'DAL' },
    liveLabel: 'Q3',
    minute: 'Q3 7:42',
    firstLabel: 'Q1',
    firstMinute: 'Q1 15:00',
    overtimeMinute: 'OT 10:00',
    endedLabel: 'Q1',
    breakLabel: 'Q1',
    liveScore: score(14, 10),
    endedScore: score(7, 10),
    levelScore: score(24, 24),
    finalScore: score(21, 38),
    finalWinner: 'away',
    overtimeScore: score(27, 24),
    shootoutScore: score(21, 38),
    plays: {
      touchdown: { ...home, detail: '4 plays, 75 yards, 2:05' },
      extra_point: { ...home, detail: 'Extra point' },
      two_point_conversion: { ...home, detail: 'Two-point conversion' },
      field_goal: { ...away, detail: '7 plays, 28 yards, 2:30' },
      safety: { ...home, detail: 'Safety' },
      turnover: { ...away, detail: 'Interception' },
    },
  },
  'ice-hockey': {
    idPrefix: 'ih',
    competition: { id: 'ih:lg:49291', name: 'NHL' },
    home: { id: 'ih:tm:587123', name: 'Nashville Predators' },
    away: { id: 'ih:tm:595633', name: 'Tampa Bay Lightning' },
    liveLabel: '2nd',
    minute: '2nd',
    firstLabel: '1st',
    firstMinute: '1st',
    overtimeMinute: 'OT',
    endedLabel: '3rd',
    breakLabel: 'Int.',
    liveScore: score(2, 1),
    endedScore: score(4, 4),
    levelScore: score(4, 4),
    finalScore: score(4, 2),
    finalWinner: 'home',
    overtimeScore: score(3, 2),
    shootoutScore: score(5, 4),
  },
  cricket: {
    idPrefix: 'cr',
    competition: { id: 'cr:lg:3', name: 'IPL' },
    home: { id: 'cr:tm:21991797', name: 'Sunrisers Hyderabad', shortName: 'SRH' },
    away: { id: 'cr:tm:11759232', name: 'Chennai Super Kings', shortName: 'CSK' },
    liveLabel: '1st inns',
    minute: '13.5 ov',
    firstLabel: '1st inns',
    firstMinute: '0.1 ov',
    overtimeMinute: '2nd inns',
    endedLabel: '1st inns',
    breakLabel: 'Innings break',
    liveScore: score(100),
    endedScore: score(194),
    levelScore: score(194, 194),
    finalScore: score(194, 184),
    finalWinner: 'home',
    overtimeScore: score(194, 184),
    shootoutScore: score(194, 184),
    samples: {
      first_ball: { periodLabel: '1st inns', score: score(0) },
      wicket: {
        ...away,
        periodLabel: '2nd inns',
        actor: 'Rohan Tamhane',
        minute: '1.1 ov',
        detail: 'lbw',
        score: score(194, 10),
      },
      runs_milestone: {
        ...home,
        periodLabel: '1st inns',
        minute: '13.5 ov',
        detail: '100',
        score: score(100),
      },
      innings_end: { ...home, phase: 'break', periodLabel: 'Innings break', score: score(194) },
      stumps: { phase: 'break', periodLabel: 'Stumps', score: score(194, 184) },
      result: { ...finished, ...home, ...reported('SRH won by 10 runs'), score: score(194, 184) },
      draw: { ...finished, ...reported('Match drawn'), score: score(194, 184) },
      tie: { ...finished, ...reported('Match tied'), score: score(194, 194) },
    },
  },
  rugby: {
    idPrefix: 'ru',
    competition: { id: 'ru:lg:14400', name: 'Top 14' },
    home: { id: 'ru:tm:102904', name: 'USA Perpignan' },
    away: { id: 'ru:tm:88437', name: 'RC Toulon' },
    liveLabel: '2nd half',
    minute: '2nd half',
    firstLabel: '1st half',
    firstMinute: '1st half',
    overtimeMinute: 'ET',
    endedLabel: '1st half',
    breakLabel: 'Half time',
    liveScore: score(17, 20),
    endedScore: score(14, 10),
    levelScore: score(25, 25),
    finalScore: score(24, 25),
    finalWinner: 'away',
    overtimeScore: score(28, 25),
    shootoutScore: score(24, 25),
    samples: {
      kickoff: { ...in1stHalf, score: score(0, 0) },
      try: { ...in1stHalf, ...home, score: score(12, 10) },
      converted_try: { ...in2ndHalf, ...away, score: score(12, 17) },
      conversion: { ...in1stHalf, ...home, score: score(14, 10) },
      three_points: { ...in2ndHalf, ...away, score: score(17, 20) },
      lead_change: { ...in2ndHalf, ...away, score: score(17, 20) },
      score_update: { ...in2ndHalf, ...home, score: score(24, 20) },
      half_time: { ...atHalfTime, score: score(14, 10) },
      second_half: { ...in2ndHalf, score: score(14, 10) },
      extra_time_start: { ...inExtraTime, score: score(25, 25) },
      full_time: { ...finished, score: score(24, 25) },
      final_after_extra_time: { ...finished, statusDetail: 'AET', score: score(28, 25) },
    },
  },
  handball: {
    idPrefix: 'hb',
    competition: { id: 'hb:lg:33973', name: 'Bundesliga' },
    home: { id: 'hb:tm:279912', name: 'SC Magdeburg' },
    away: { id: 'hb:tm:285869', name: 'ThSV Eisenach' },
    liveLabel: '2nd half',
    minute: '2nd half',
    firstLabel: '1st half',
    firstMinute: '1st half',
    overtimeMinute: 'ET',
    endedLabel: '1st half',
    breakLabel: 'Half time',
    liveScore: score(27, 26),
    endedScore: score(14, 13),
    levelScore: score(28, 28),
    finalScore: score(30, 28),
    finalWinner: 'home',
    overtimeScore: score(33, 31),
    shootoutScore: score(33, 32),
    samples: {
      throw_off: { ...in1stHalf, score: score(0, 0) },
      scoring_run: { ...in2ndHalf, ...away, detail: '4', score: score(24, 26) },
      lead_change: { ...in2ndHalf, ...home, score: score(27, 26) },
      half_time: { ...atHalfTime, score: score(14, 13) },
      second_half: { ...in2ndHalf, score: score(14, 13) },
      extra_time_start: { ...inExtraTime, score: score(28, 28) },
      shootout_start: { periodLabel: 'Pens', minute: 'Pens', score: score(30, 30) },
      full_time: { ...finished, score: score(30, 28) },
      final_after_extra_time: { ...finished, statusDetail: 'AET', score: score(33, 31) },
      shootout_final: { ...finished, ...home, statusDetail: 'Pens', score: score(33, 32) },
    },
  },
}

/** A result that the status tells as well. */
function reported(text: string): { detail: string; statusDetail: string } {
  // Cricket's results put their text in both members this way. The margin is typed by hand, so
  // 'SRH won by 10 runs' must follow the score, 194–184.
  return { detail: text, statusDetail: text }
}
