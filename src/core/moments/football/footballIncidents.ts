import { GoalScore } from '../../happenings/GoalScore'
import type { GoalNews } from '../../happenings/GoalTrail'
import { type IncidentChanges, IncidentDiff } from '../../happenings/IncidentDiff'
import { capped, countable } from '../../happenings/momentValues'
import type { Event } from '../../model/Event'
import type { Incident, IncidentType, Side } from '../../model/Incident'
import { RenderText } from '../../text/RenderText'
import { MomentIdentity } from '../MomentIdentity'
import type { MomentKind } from '../MomentKind'
import { MomentLedger } from '../MomentLedger'
import type { MomentMaker } from '../momentMaker'
import type { SportsMoment } from '../SportsMoment'

export const goalKinds: ReadonlySet<MomentKind> = new Set(['goal', 'penalty_scored', 'own_goal'])

const kinds: { [T in IncidentType]?: MomentKind } = {
  goal: 'goal',
  penaltyGoal: 'penalty_scored',
  ownGoal: 'own_goal',
  missedPenalty: 'penalty_missed',
  yellow: 'yellow_card',
  red: 'red_card',
  sub: 'substitution',
  var: 'var_decision',
}

/** The kind of an incident outside a shoot-out. */
export function incidentKind({ type, subtype }: Incident): MomentKind | undefined {
  if (type === 'red' && subtype === 'secondYellow') return 'second_yellow'
  if (type === 'var' && subtype === 'goalCancelled') return 'goal_disallowed'
  if (type === 'var' && subtype === 'penaltyConfirmed') return 'penalty_awarded'
  return kinds[type]
}

/** Whether a corrected incident credits other players than before. */
export function isReattributed(pair: { new: Incident; old: Incident }): boolean {
  return pair.new.playerId !== pair.old.playerId || pair.new.assistId !== pair.old.assistId
}

/** A stop on the walk through the match: a moment, or a goal told earlier that the score counts only now. */
interface Step {
  incident: Incident
  kind?: MomentKind
  /** The side that a goal counts for. */
  beneficiary?: Side
  /** False for a goal that the score had counted before. */
  counts: boolean
  /** The accepted moment to which this one adds. */
  detailed?: string
}

/**
 * The moments of the incidents that are new, in the order of play, each with the score as it stood then: a card
 * after a goal shows the goal, one before it doesn't.
 */
export function incidentMoments(
  previous: Event,
  current: Event,
  changes: IncidentChanges,
  goals: GoalNews,
  ledger: MomentLedger,
  make: MomentMaker,
): SportsMoment[] {
  const running = countable(previous.score)
  const moments: SportsMoment[] = []
  for (const step of inOrder(gather(previous, current, changes, goals, ledger), current)) {
    const { kind, beneficiary, counts } = step
    if (beneficiary && counts) running[beneficiary] += 1
    if (!kind) continue
    const scoreAfter = capped(running, current.score)
    const isPending = beneficiary !== undefined && counts && running[beneficiary] > scoreAfter[beneficiary]
    moments.push(make(kind, fieldsOf(step, kind, current, scoreAfter, isPending)))
  }
  return moments
}

function gather(
  previous: Event,
  current: Event,
  changes: IncidentChanges,
  goals: GoalNews,
  ledger: MomentLedger,
): Step[] {
  const score = new GoalScore.Change(previous, current)
  const stepOf = (incident: Incident, kind: MomentKind): Step => ({
    incident,
    kind,
    ...(goalKinds.has(kind) && { beneficiary: GoalScore.beneficiary(incident, score) }),
    counts: true,
  })

  const fresh = changes.fresh.flatMap((incident) => {
    const kind = incidentKind(incident)
    return kind ? stepOf(incident, kind) : []
  })
  const recredited = new Set<string>()
  const recredits = changes.rekeyed.filter(isReattributed).flatMap((pair): Step[] => {
    const detailed = MomentLedger.acceptedId(ledger, pair.old.id)
    const kind = incidentKind(pair.new)
    if (detailed === undefined || !kind) return []
    recredited.add(pair.new.id)
    const counts = goals.ahead.some(({ incident }) => incident === pair.new)
    return [{ ...stepOf(pair.new, kind), counts, detailed }]
  })
  const kicks = shootoutKicks(changes, previous).map((incident) =>
    stepOf(incident, incident.type === 'penaltyGoal' ? 'shootout_scored' : 'shootout_missed'),
  )
  return [...fresh, ...recredits, ...kicks, ...goalsStillAhead(changes, goals, recredited)]
}

function inOrder(steps: Step[], current: Event): Step[] {
  const places = new Map<string, number>()
  for (const [place, { id }] of current.incidents.entries()) if (!places.has(id)) places.set(id, place)
  const placeOf = ({ id }: Incident) => places.get(id) ?? current.incidents.length
  return steps.sort(
    ({ incident: a }, { incident: b }) => eventTime(a) - eventTime(b) || placeOf(a) - placeOf(b),
  )
}

function eventTime({ minute, extra = 0 }: Incident): number {
  return minute + extra
}

function fieldsOf(
  { incident, beneficiary, detailed }: Step,
  kind: MomentKind,
  current: Event,
  scoreAfter: Required<Event['score']>,
  scorePending: boolean,
): Parameters<MomentMaker>[1] {
  const { id, side, playerId, player, assistId, assist, minute, extra, detail } = incident
  const fields: Parameters<MomentMaker>[1] = {
    id: MomentIdentity.incident(current.id, kind, id),
    side,
    beneficiarySide: beneficiary,
    incidentId: id,
    actorId: playerId,
    actorName: player,
    involvedPlayerIds: [playerId, assistId].filter((player) => player !== undefined),
    isDetailUpdate: detailed !== undefined,
    supersedesMomentId: detailed,
    evidence: 'explicitIncident',
    shownScore: scoreAfter,
    minuteText: RenderText.minuteText(minute, extra),
    detailText: detail,
  }
  if (goalKinds.has(kind)) {
    return { ...fields, assisterId: assistId, assisterName: assist, scoreAfter, scorePending }
  }
  if (kind === 'penalty_missed') return { ...fields, scoreAfter }
  if (kind === 'substitution') return { ...fields, assisterName: assist }
  if (kind !== 'goal_disallowed') return fields
  return { ...fields, certainty: 'corrected', scoreAfter: { ...current.score }, shownScore: current.score }
}

/** The goals told ahead of their score: each counts now at its own time, and tells nothing again. */
function goalsStillAhead(
  { fresh }: IncidentChanges,
  { ahead }: GoalNews,
  recredited: ReadonlySet<string>,
): Step[] {
  // A decision in words that aren't known may have ruled out any of a side's goals.
  const mayRuleOut = ({ type, subtype = 'goalCancelled' }: Incident) =>
    type === 'var' && subtype === 'goalCancelled'
  return ahead
    .filter(({ incident }) => !recredited.has(incident.id))
    .filter(({ side }) => !fresh.some((incident) => incident.side === side && mayRuleOut(incident)))
    .map(({ incident, side }) => ({ incident, beneficiary: side, counts: true }))
}

/** In a shoot-out under way, a kick that takes the place of a withdrawn one is that kick under another id. */
function shootoutKicks({ shootoutKicks: kicks, withdrawn }: IncidentChanges, previous: Event): Incident[] {
  if (!IncidentDiff.inShootout(previous)) return kicks
  const replaced = withdrawn.filter(({ type }) => type === 'penaltyGoal' || type === 'missedPenalty')
  return kicks.filter((kick) => {
    const index = replaced.findIndex(({ type, side }) => type === kick.type && side === kick.side)
    if (index >= 0) replaced.splice(index, 1)
    return index < 0
  })
}
