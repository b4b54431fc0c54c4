import { GoalScore } from '../../happenings/GoalScore'
import { capped, countable, sameScore } from '../../happenings/momentValues'
import { strictLeader } from '../../happenings/strictLeader'
import { type Event, Phase, type Score } from '../../model/Event'
import { type Side, sides } from '../../model/Incident'
import { Outcome } from '../../renderers/Outcome'
import { MomentIdentity } from '../MomentIdentity'
import type { MomentKind } from '../MomentKind'
import { MomentLedger } from '../MomentLedger'
import type { MomentMaker } from '../momentMaker'
import type { SportsMoment } from '../SportsMoment'

/** One moment for each side that scored, home first, each at the score that it made. */
export function sideScores(
  previous: Event,
  current: Event,
  make: MomentMaker,
  worth: (rise: number) => { kind: MomentKind; points: number },
): SportsMoment[] {
  const change = new GoalScore.Change(previous, current)
  const running = countable(previous.score)
  return sides
    .filter((side) => change.rose(side))
    .map((side) => {
      const { kind, points } = worth(change.rise(side))
      running[side] += points
      const scoreAfter = capped(running, current.score)
      return make(kind, {
        id: MomentIdentity.score(current.id, kind, running),
        side,
        beneficiarySide: side,
        scoreAfter,
        shownScore: scoreAfter,
        evidence: 'snapshotDelta',
      })
    })
}

/** Of one side, more than any shoot-out has seen; a total beyond that is none. */
const mostKicks = 100

/**
 * The kicks by which a shoot-out came from one total to the next, home's first, each with the totals after it.
 * Of each side only the newest.
 */
export function kicksBetween(
  before: Score | undefined,
  after: Score | undefined,
  mostOfSide: number,
): { side: Side; totals: Required<Score> }[] {
  const goal = countable(after ?? {})
  const totals = countable(before ?? {})
  const kicks: { side: Side; totals: Required<Score> }[] = []
  for (const side of sides) {
    if (goal[side] > mostKicks) continue
    totals[side] = Math.max(totals[side], goal[side] - mostOfSide)
    while (totals[side] < goal[side]) {
      totals[side] += 1
      kicks.push({ side, totals: { ...totals } })
    }
  }
  return kicks
}

/** A lead that changes hands, also over a tie when the ledger knows who led before it. */
export function leadChange(
  previous: Event,
  current: Event,
  ledger: MomentLedger,
  make: MomentMaker,
): SportsMoment | undefined {
  if (![previous, current].every(({ status }) => Phase.isInPlay(status.phase))) return undefined
  const leader = strictLeader(current.score)
  const before = strictLeader(previous.score) ?? MomentLedger.lastLeader(ledger, current.id)
  if (!leader || !before || leader === before) return undefined
  return make('lead_change', {
    id: MomentIdentity.score(current.id, 'lead_change', current.score),
    side: leader,
    beneficiarySide: leader,
    scoreAfter: { ...current.score },
    evidence: 'snapshotDelta',
  })
}

/**
 * A result that changed after the end, which takes the place of the moment that told it, or a live score that
 * fell.
 */
export function correction(
  previous: Event,
  current: Event,
  ledger: MomentLedger,
  make: MomentMaker,
  finishKind: (event: Event) => MomentKind | undefined,
): SportsMoment | undefined {
  const change = new GoalScore.Change(previous, current)
  const subject = change.bothFinished
    ? changedResult(previous, current, ledger, finishKind)
    : fallenSide(sides.filter((side) => change.fell(side)))
  return (
    subject &&
    make('correction', {
      ...subject,
      id: MomentLedger.newId(ledger, MomentIdentity.score(current.id, 'correction', current.score)),
      scoreAfter: { ...current.score },
      evidence: 'snapshotDelta',
      certainty: 'corrected',
    })
  )
}

type Subject = Pick<SportsMoment, 'side' | 'supersedesMomentId'>

function changedResult(
  previous: Event,
  current: Event,
  ledger: MomentLedger,
  finishKind: (event: Event) => MomentKind | undefined,
): Subject | undefined {
  if (sameScore(previous.score, current.score) && previous.winnerSide === current.winnerSide) return undefined
  const earlier = MomentIdentity.score(previous.id, 'correction', previous.score)
  const finish = finishKind(previous)
  const told = finish && MomentIdentity.status(previous.id, finish)
  return {
    side: Outcome.winner(current),
    supersedesMomentId: MomentLedger.lastId(ledger, earlier) ?? told,
  }
}

function fallenSide(fallen: readonly Side[]): Subject | undefined {
  if (fallen.length === 0) return undefined
  return fallen.length === 1 ? { side: fallen[0] } : {}
}
