import { type Event, type EventStatus, Phase } from '../../model/Event'
import { Outcome } from '../../renderers/Outcome'
import { MomentIdentity } from '../MomentIdentity'
import { MomentKind } from '../MomentKind'
import { MomentLedger } from '../MomentLedger'
import type { MomentMaker } from '../momentMaker'
import type { SportsMoment } from '../SportsMoment'

/** One step from a status to the next: whether it was taken, and the kind of moment that it is. */
export type StatusStep = readonly [taken: boolean, kind: MomentKind | undefined]

/** The results whose scene belongs to the winner. */
const winnersResults: ReadonlySet<MomentKind> = new Set([
  'awarded_result',
  'walkover',
  'shootout_final',
  'final',
  'final_overtime',
  'final_shootout',
  'series_result',
  'forfeit',
  'result',
])

export function kindsTaken(steps: readonly StatusStep[]): MomentKind[] {
  return steps.flatMap(([taken, kind]) => (taken && kind ? kind : []))
}

export function hasStarted(before: EventStatus, after: EventStatus): boolean {
  return Phase.isStart(before.phase, after.phase)
}

export function entersPhase(phase: Phase, before: EventStatus, after: EventStatus): boolean {
  return after.phase === phase && before.phase !== phase
}

export function isLiveUnder(label: string, { phase, periodLabel }: EventStatus): boolean {
  return phase === 'live' && periodLabel === label
}

export function isStoppage({ phase, detail }: EventStatus): boolean {
  return phase === 'break' && (detail === 'Suspended' || detail === 'Interrupted')
}

export function calledOffKind({ detail }: EventStatus): MomentKind {
  return detail === 'Abandoned' ? 'abandoned' : 'cancelled'
}

/** How a match of a team sport stops, goes on, ends or is called off. */
export function closingSteps(
  before: EventStatus,
  after: EventStatus,
  finish: MomentKind | undefined,
  calledOff: MomentKind | undefined,
): StatusStep[] {
  const becomes = (detail: string) => after.detail === detail && before.detail !== detail
  return [
    [becomes('Suspended'), 'suspended'],
    [becomes('Interrupted'), 'interrupted'],
    [isStoppage(before) && after.phase === 'live', 'resumed'],
    [entersPhase('finished', before, after), finish],
    [entersPhase('postponed', before, after), 'postponed'],
    [entersPhase('cancelled', before, after), calledOff],
  ]
}

/** A moment that the status told, numbered where a match can have several of its kind. */
export function statusMoment(
  kind: MomentKind,
  event: Event,
  ledger: MomentLedger,
  make: MomentMaker,
  more: Partial<Parameters<MomentMaker>[1]> = {},
): SportsMoment {
  const occurrence = MomentKind.repeats(kind)
    ? MomentLedger.occurrences(ledger, event.id, kind) + 1
    : undefined
  return make(kind, {
    id: MomentIdentity.status(event.id, kind, occurrence),
    side: winnersResults.has(kind) ? Outcome.winner(event) : undefined,
    evidence: 'explicitStatus',
    ...more,
  })
}
