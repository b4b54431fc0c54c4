/*
 * Chooses the sample for a moment by precedence: the sport's own row, then the row shared by team
 * sports, then a play, and last the plain live stage. The first one found is returned whole, so
 * rows never fill each other's gaps.
 */
import { lookUp } from '../../../base/lookUp'
import type { MomentKind } from '../../../moments/MomentKind'
import { type PreviewSample, type PreviewSamples, score } from './PreviewSample'
import type { PreviewPlay, PreviewSportLines } from './PreviewSportLines'

/** How the sport's sample match stands at a moment: by the sport's own rows, else as in every team sport. */
export function teamSportSample(lines: PreviewSportLines, kind: MomentKind): PreviewSample {
  const play = lookUp(lines.plays ?? {}, kind)
  const { minute, liveLabel: periodLabel, liveScore } = lines
  return (
    lookUp(lines.samples ?? {}, kind) ??
    lookUp(commonSamples(lines), kind) ??
    (play ? playSample(lines, play) : { periodLabel, minute, score: liveScore })
  )
}

/**
 * Builds the table afresh from the sport's lines at each call. A kind left out here falls through
 * to the plays, so adding one hides any play of that kind.
 */
function commonSamples(lines: PreviewSportLines): PreviewSamples {
  const { minute, liveScore, endedScore, levelScore, finalScore, finalWinner } = lines
  const start = { periodLabel: lines.firstLabel, minute: lines.firstMinute, score: score(0, 0) }
  const scored: PreviewSample = { periodLabel: lines.liveLabel, side: 'home', minute, score: liveScore }
  // Serves awarded_result and correction as well as final, so all three show the same winner and
  // score.
  const final: PreviewSample = { phase: 'finished', side: finalWinner, score: finalScore }
  const shootout = { periodLabel: 'SO', minute: 'SO', score: levelScore }
  return {
    starting_soon: { phase: 'scheduled' },
    postponed: { phase: 'postponed' },
    cancelled: { phase: 'cancelled' },
    tip_off: start,
    face_off: start,
    kickoff: start,
    period_end: {
      phase: 'break',
      periodLabel: lines.breakLabel,
      detail: lines.endedLabel,
      score: endedScore,
    },
    half_time: { phase: 'break', periodLabel: 'Half', score: endedScore },
    intermission: { phase: 'break', periodLabel: lines.breakLabel, detail: '1st', score: score(1, 1) },
    overtime_start: { periodLabel: 'OT', minute: lines.overtimeMinute, score: levelScore },
    shootout_start: shootout,
    goal: scored,
    lead_change: scored,
    score_update: scored,
    shootout_goal: { ...shootout, side: 'home' },
    final,
    awarded_result: final,
    correction: final,
    final_overtime: { phase: 'finished', side: 'home', score: lines.overtimeScore },
    final_shootout: { phase: 'finished', side: 'home', score: lines.shootoutScore },
    suspended: { phase: 'break', minute, score: liveScore },
    interrupted: { phase: 'break', minute, score: liveScore },
    abandoned: { phase: 'cancelled', minute, score: liveScore },
  }
}

function playSample(
  lines: PreviewSportLines,
  { minute = lines.minute, ...play }: PreviewPlay,
): PreviewSample {
  // Takes the period from the clock's first word, so 'Q2 0.8' is labelled 'Q2' even though the
  // live stage is in Q3. The score stays that of the live stage whatever the play.
  const [periodLabel = lines.liveLabel] = minute.split(' ')
  return { ...play, periodLabel, minute, score: lines.liveScore }
}
