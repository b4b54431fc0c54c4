import { GoalScore, type GoalScoreChange } from '../../happenings/GoalScore'
import { type GoalNews, GoalTrail } from '../../happenings/GoalTrail'
import { type IncidentChanges, IncidentDiff } from '../../happenings/IncidentDiff'
import { sameOptionalScore } from '../../happenings/momentValues'
import type { Event } from '../../model/Event'
import { type Incident, IncidentType, otherSide, type Side } from '../../model/Incident'
import { MomentIdentity } from '../MomentIdentity'
import { type MomentAlias, MomentLedger } from '../MomentLedger'
import { SportsMoment } from '../SportsMoment'
import { FootballMomentDetector } from './FootballMomentDetector'
import { goalKinds } from './footballIncidents'

/** Settles the new moments of a football match against each other and against what was told before. */
export const MomentReconciler = {
  reconcile(
    fresh: readonly SportsMoment[],
    previous: Event,
    current: Event,
    follows: { players: readonly { id: string }[] },
    ledger: MomentLedger,
    goals?: GoalTrail,
  ): { moments: SportsMoment[]; aliases: MomentAlias[] } {
    if (current.sport !== 'football' || previous.id !== current.id)
      return { moments: [...fresh], aliases: [] }
    const changes = IncidentDiff.diff(previous, current)
    const moments = foldSecondBookings(fresh.map(SportsMoment.copy), current)
    linkCorrections(moments, changes, previous, current, ledger)
    const { named } = GoalTrail.follow(goals, previous, current).news
    const settled = linkScores(moments, named, current, ledger)
    for (const { key, assisterId } of settled) {
      const isFollowed = follows.players.some(({ id }) => id === assisterId)
      if (key.kind === 'goal' && isFollowed) key.variant = 'assist'
    }
    const nameless = settled.flatMap(namelessDetail)
    const isNews = ({ id }: SportsMoment) => !nameless.some(({ aliasMomentId }) => aliasMomentId === id)
    return {
      moments: settled.filter(isNews),
      aliases: [...aliases(changes, current, ledger), ...nameless],
    }
  },
}

/** The row of a goal that was told says nothing new until it names the scorer: it stays the moment that told it. */
function namelessDetail(goal: SportsMoment): MomentAlias[] {
  const { id, key, isDetailUpdate, supersedesMomentId, incidentId, actorName, assisterName } = goal
  const isNameless = ![actorName, assisterName].some(GoalScore.isKnownPlayer)
  if (!isDetailUpdate || !goalKinds.has(key.kind) || !isNameless) return []
  if (supersedesMomentId === undefined || incidentId === undefined) return []
  return [{ momentId: supersedesMomentId, aliasMomentId: id, incidentId }]
}

/** A player booked and sent off in the same minute was booked twice: the dismissal takes in the yellow card. */
function foldSecondBookings(moments: SportsMoment[], current: Event): SportsMoment[] {
  const incidentOf = ({ incidentId }: SportsMoment) => current.incidents.find(({ id }) => id === incidentId)
  const absorbed = new Set<SportsMoment>()
  for (const dismissal of moments) {
    const { key, actorId, side } = dismissal
    const red = incidentOf(dismissal)
    if (!red || actorId === undefined || (key.kind !== 'second_yellow' && key.kind !== 'red_card')) continue
    const booking = moments.find((moment) => {
      if (moment.key.kind !== 'yellow_card' || absorbed.has(moment)) return false
      const yellow = incidentOf(moment)
      const isSamePlayer = moment.actorId === actorId && moment.side === side
      return isSamePlayer && yellow?.minute === red.minute && (yellow.extra ?? 0) === (red.extra ?? 0)
    })
    if (!booking) continue
    absorbed.add(booking)
    dismissal.aliases.push(booking.id)
    if (key.kind === 'red_card') {
      key.kind = 'second_yellow'
      dismissal.id = MomentIdentity.incident(current.id, 'second_yellow', red.id)
    }
  }
  return moments.filter((moment) => !absorbed.has(moment))
}

/**
 * Names the goal that a disallowed goal or a falling score takes back, and its players, so that those who follow
 * only them see it taken back too.
 */
function linkCorrections(
  moments: readonly SportsMoment[],
  { withdrawn }: IncidentChanges,
  previous: Event,
  current: Event,
  ledger: MomentLedger,
): void {
  const score = new GoalScore.Change(previous, current)
  const scoreFell = score.fell('home') || score.fell('away')
  const kicks = IncidentDiff.inShootout(previous)
  const goals = withdrawn.filter(
    ({ type }) => IncidentType.isGoal(type) && !(kicks && type === 'penaltyGoal'),
  )
  const taken = new Set<SportsMoment>()

  for (const [place, corrector] of moments.entries()) {
    const rule = correctionRule(corrector, scoreFell, score)
    if (!rule) continue
    const goal = preferredFirst(goals, rule.prefers).find(
      ({ id }) => MomentLedger.acceptedId(ledger, id) !== undefined,
    )
    let target: { id: string; players: readonly (string | undefined)[] } | undefined
    if (goal) {
      goals.splice(goals.indexOf(goal), 1)
      target = { id: MomentLedger.acceptedId(ledger, goal.id)!, players: [goal.playerId, goal.assistId] }
    } else {
      const moment = moments
        .slice(0, place)
        .find((earlier) => goalKinds.has(earlier.key.kind) && !taken.has(earlier) && rule.covers(earlier))
      if (!moment) continue
      taken.add(moment)
      target = { id: moment.id, players: moment.involvedPlayerIds }
    }
    corrector.supersedesMomentId ??= target.id
    for (const player of target.players) {
      if (player !== undefined && !corrector.involvedPlayerIds.includes(player)) {
        corrector.involvedPlayerIds.push(player)
      }
    }
  }
}

interface CorrectionRule {
  /** Which withdrawn goals come first. */
  prefers: (goal: Incident) => boolean
  /** Which goals of the same tick it can take back at all. */
  covers: (goal: SportsMoment) => boolean
}

function correctionRule(
  { key, side }: SportsMoment,
  scoreFell: boolean,
  score: GoalScoreChange,
): CorrectionRule | undefined {
  if (key.kind === 'goal_disallowed') {
    return {
      prefers: (goal) => goal.side === side,
      // The provider may file an own goal under either team.
      covers: (goal) => goal.side === side || (goal.key.kind === 'own_goal' && goal.beneficiarySide === side),
    }
  }
  if (key.kind !== 'correction' || !scoreFell) return undefined
  return {
    prefers: (goal) => side === undefined || beneficiary(goal) === side,
    // A goal that the score now counts stands.
    covers: ({ beneficiarySide: scorer }) =>
      scorer !== undefined && (side === undefined || scorer === side) && !score.rose(scorer),
  }
}

function preferredFirst<T>(items: readonly T[], preferred: (item: T) => boolean): T[] {
  return [...items.filter(preferred), ...items.filter((item) => !preferred(item))]
}

/** A goal that the score counted before details the rise that was told then; one told now needs no score update. */
function linkScores(
  moments: readonly SportsMoment[],
  named: GoalNews['named'],
  current: Event,
  ledger: MomentLedger,
): SportsMoment[] {
  const goals = moments.filter(({ key }) => goalKinds.has(key.kind))
  const recredits = new Set(goals.filter(({ isDetailUpdate }) => isDetailUpdate))
  for (const goal of goals) {
    const { scoreAfter, incidentId } = goal
    const wasCounted = named.some((each) => each.wasCounted && each.incident.id === incidentId)
    if (!wasCounted) continue
    goal.isDetailUpdate = true
    goal.scorePending = false
    if (goal.supersedesMomentId !== undefined || !scoreAfter) continue
    const rise = MomentIdentity.score(current.id, 'score_update', scoreAfter)
    const told = MomentLedger.lastId(ledger, rise)
    if (told !== undefined) goal.supersedesMomentId = told
  }
  return moments.filter(
    ({ key, side, scoreAfter }) =>
      key.kind !== 'score_update' ||
      !goals.some(
        (goal) =>
          goal.beneficiarySide !== undefined &&
          goal.beneficiarySide === side &&
          sameOptionalScore(goal.scoreAfter, scoreAfter) &&
          !recredits.has(goal),
      ),
  )
}

/** By the rules of the game; `GoalScore.beneficiary` also reads the score. */
function beneficiary({ type, side }: Incident): Side {
  return type === 'ownGoal' ? otherSide(side) : side
}

/** So that an incident with a new id stays the moment it was. New players make a moment of their own. */
function aliases({ rekeyed }: IncidentChanges, current: Event, ledger: MomentLedger): MomentAlias[] {
  return rekeyed.flatMap((pair) => {
    const momentId = MomentLedger.acceptedId(ledger, pair.old.id)
    const kind = FootballMomentDetector.kind(pair.new)
    if (momentId === undefined || !kind || FootballMomentDetector.isReattributed(pair)) return []
    const incidentId = pair.new.id
    return [{ momentId, aliasMomentId: MomentIdentity.incident(current.id, kind, incidentId), incidentId }]
  })
}
