import { otherSide } from '../moments/momentValues'
import { DeliveredLog } from '../snapshot/DeliveredLog'
import type { AlertCandidate } from './AlertCandidate'
import { GoalScore } from './GoalScore'

/**
 * Settles how a goal is told, by what was told of its side before. `claimed` are the banners that earlier goals of
 * the same match took on this tick.
 */
export function resolveGoal(
  candidate: AlertCandidate,
  claimed: Set<string>,
  delivered: DeliveredLog,
): AlertCandidate {
  const { goalStage } = candidate
  if (goalStage === 'disallowed') return takingBack(candidate, delivered)
  if (goalStage !== 'scorerPending' || DeliveredLog.contains(delivered, candidate.id)) return candidate
  const banner = bannersFor(candidate, delivered).find((id) => !claimed.has(id))
  if (banner === undefined) return withoutStage(candidate)
  claimed.add(banner)
  return namingScorer(candidate, banner, delivered)
}

/** The scorer takes the place of the banner that told the score. */
function namingScorer(candidate: AlertCandidate, banner: string, delivered: DeliveredLog): AlertCandidate {
  const isWorthShowing =
    GoalScore.isKnownPlayer(candidate.incident?.player) && !DeliveredLog.isQuiet(delivered, banner)
  return {
    ...candidate,
    goalStage: 'scorer',
    notificationIdentifier: banner,
    silent: true,
    coveredIds: [...candidate.coveredIds, `${banner}:scorer`],
    ...(!isWorthShowing && { notifies: false }),
  }
}

/** No later scorer may claim the banner of a goal that no longer counts. */
function takingBack(candidate: AlertCandidate, delivered: DeliveredLog): AlertCandidate {
  const { event, goalSide } = candidate
  if (!event || !goalSide) return candidate
  const goals = GoalScore.goals(event.score, goalSide)
  const banners = DeliveredLog.unclaimedScoreFirst(delivered, event.id, goalSide)
  const gone = banners.filter((banner) => (countOf(banner) ?? 0) > goals)
  return { ...candidate, coveredIds: [...candidate.coveredIds, ...gone.map((banner) => `${banner}:scorer`)] }
}

/** The number of goals that a banner names. */
function countOf(banner: string): number | undefined {
  const digits = /:goal:(?:score|off)-(?:home|away)(\d+)@/.exec(banner)?.[1]
  return digits === undefined ? undefined : Number(digits)
}

/** The unclaimed banners that may have told the goal's score, oldest first. */
function bannersFor({ event, goalSide, incident }: AlertCandidate, delivered: DeliveredLog): string[] {
  if (!event || !goalSide) return []
  // The service may list an own goal under either team.
  const sides = incident?.type === 'ownGoal' ? [goalSide, otherSide(goalSide)] : [goalSide]
  return sides.flatMap((side) => DeliveredLog.unclaimedScoreFirst(delivered, event.id, side))
}

function withoutStage({ goalStage: _, ...goal }: AlertCandidate): AlertCandidate {
  return goal
}
