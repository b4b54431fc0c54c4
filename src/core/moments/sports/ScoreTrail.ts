import { sameScore } from '../../happenings/momentValues'
import { strictLeader } from '../../happenings/strictLeader'
import { boolCodec, codecApi, intCodec, optional, required, struct, type TypeOf } from '../../json/codec'
import { isoCodec } from '../../json/isoCodec'
import { type Event, Phase, Score } from '../../model/Event'
import { Side } from '../../model/Incident'
import { isShootout } from './isShootout'

const trail = codecApi(
  struct({
    /** The score last seen. The trail holds only while the next comparison starts from it. */
    at: required(Score.codec),
    /** Who was last ahead: a tie leaves it as it was. */
    leader: optional(Side.codec),
    runSide: optional(Side.codec),
    /** Unanswered goals of `runSide`. */
    runGoals: required(intCodec),
    /** Whether this run has been reported or given way to a lead change. */
    runPlayed: required(boolCodec),
    seenAt: required(isoCodec),
  }),
)

/** What two copies of a handball match can't tell: who led before a tie, and how long a run is. */
export type ScoreTrail = TypeOf<typeof trail>

export interface TrailStep {
  /** Absent once the match keeps no trail. */
  trail?: ScoreTrail
  run?: { side: Side; goals: number }
  /** The side that has taken the lead. */
  leadChange?: Side
}

const runThreshold = 3

export const ScoreTrail = {
  ...trail,

  /** From the stored trail and two copies to the next trail and what there is to report. */
  step(
    previous: Event,
    current: Event,
    stored: ScoreTrail | undefined,
    lateLabels: ReadonlySet<string>,
    shootoutLabel: string | undefined,
    shootoutDetail: string | undefined,
    now: number,
  ): TrailStep {
    if (!Phase.isInPlay(current.status.phase)) return {}
    if (!Phase.isInPlay(previous.status.phase)) return { trail: ScoreTrail.fresh(current, now) }
    if ([previous, current].some(({ status }) => isShootout(status, shootoutLabel, shootoutDetail))) {
      return { trail: withLeader(stored?.leader, withoutRun(current, now)) }
    }

    const base = stored && sameScore(stored.at, previous.score) ? stored : ScoreTrail.fresh(previous, now)
    const leader = strictLeader(current.score)
    const home = rise(previous, current, 'home')
    const away = rise(previous, current, 'away')
    // A score that falls is a correction, which is reported as one.
    if (home < 0 || away < 0) return { trail: withLeader(leader ?? base.leader, withoutRun(current, now)) }

    const next = withLeader(leader ?? base.leader, {
      ...withoutRun(current, now),
      ...runAfter(base, home, away),
    })
    const scorer = home > 0 === away > 0 ? undefined : home > 0 ? 'home' : 'away'
    const late = [previous, current].some(
      ({ status }) => status.phase === 'live' && lateLabels.has(status.periodLabel ?? ''),
    )
    const leadChanged = leader !== undefined && base.leader !== undefined && leader !== base.leader && late
    const runIsNews = scorer !== undefined && next.runGoals >= runThreshold && !next.runPlayed
    if (runIsNews) next.runPlayed = true
    if (leadChanged) return { trail: next, leadChange: leader }
    return runIsNews ? { trail: next, run: { side: scorer, goals: next.runGoals } } : { trail: next }
  },

  fresh: (event: Event, now: number): ScoreTrail =>
    withLeader(strictLeader(event.score), withoutRun(event, now)),
}

function withoutRun({ score }: Event, now: number): ScoreTrail {
  return { at: { ...score }, runGoals: 0, runPlayed: false, seenAt: now }
}

function withLeader(leader: Side | undefined, value: ScoreTrail): ScoreTrail {
  return leader === undefined ? value : { ...value, leader }
}

function rise(previous: Event, current: Event, side: Side): number {
  return (current.score[side] ?? 0) - (previous.score[side] ?? 0)
}

/** The run as those goals leave it. When both sides scored, nobody knows in which order. */
function runAfter(
  base: ScoreTrail,
  home: number,
  away: number,
): Pick<ScoreTrail, 'runSide' | 'runGoals' | 'runPlayed'> {
  const { runSide, runGoals, runPlayed } = base
  if (home > 0 && away > 0) return { runGoals: 0, runPlayed: false }
  if (home === 0 && away === 0) return { ...(runSide && { runSide }), runGoals, runPlayed }
  const scorer = home > 0 ? 'home' : 'away'
  if (scorer === runSide) return { runSide, runGoals: runGoals + home + away, runPlayed }
  return { runSide: scorer, runGoals: home + away, runPlayed: false }
}
