import type { Fixture } from '../../../service/season/Calendar'
import { EffectiveStart } from '../../core/model/EffectiveStart'
import type { Event } from '../../core/model/Event'
import { HOUR, MINUTE } from '../../core/time/iso'
import { Fortnight } from './Fortnight'
import type { Heard } from './Resident'
import { type Witness, wordsOf } from './Witness'

/** The program reads the lists of matches four times a day, and needs a little longer when one can't be read. */
const learnedWithin = 7 * HOUR

/** One reminder, a quarter of an hour before a start, or as soon as somebody is there. */
export function wrongReminders(fixture: Fixture, witness: Witness): string[] {
  const { startTime } = fixture
  const leadOf = (start: number) => start - 15 * MINUTE
  // The match before it may run late.
  const due = leadOf(EffectiveStart.of(witness.at(leadOf(startTime), fixture)))
  const reminders = witness.heard.filter(({ matches }) => matches.includes(fixture.id))
  const isPlanned = (match: Event) => match.status.phase === 'scheduled' && match.startTime === startTime
  const isKnown = isPlanned(witness.at(due, fixture)) && isKnownAs(isPlanned, fixture, witness, due)
  const look = witness.lookFrom(due)
  const isSomebodyThere =
    look !== undefined && look.seenAt < due + 14 * MINUTE && !witness.isQuiet(look.seenAt)
  // A move by a few minutes needs no second reminder.
  const isReminded =
    reminders.some(({ at }) => Math.abs(witness.at(at, fixture).startTime - startTime) < 30 * MINUTE) ||
    // Nor does one that was only now learned of.
    witness.toldOf(fixture).some(({ at, alert }) => alert.category === 'CHANGE' && at > due && at < startTime)
  const faults = isKnown && isSomebodyThere && !isReminded ? [`no reminder at ${wordsOf(due)}`] : []
  for (const [place, { at, alert }] of reminders.entries()) {
    const before = reminders[place - 1]
    // What a reminder says may be right by all that the program knew.
    const learnedAt = witness.learnedAt(at)
    const starts = [learnedAt, at].map((instant) => EffectiveStart.of(witness.at(instant, fixture)))
    if (at > Math.max(...starts)) faults.push(`reminded after the start: ${alert.title}`)
    const knownAt = before && witness.plannedAt(before.at)
    const wasListed = knownAt !== undefined && witness.isListed(knownAt, fixture)
    if (wasListed && hasStood(fixture, witness, knownAt, learnedAt))
      faults.push(`reminded again: ${alert.title}`)
  }
  return faults
}

/** What is said of a match's schedule is true, and said once each time. */
export function wrongChanges(fixture: Fixture, witness: Witness): string[] {
  const changes = witness.toldOf(fixture).filter(({ alert }) => alert.category === 'CHANGE')
  const isOffAt = (instant: number) => isOff(witness.at(instant, fixture))
  const faults = changes.flatMap((change, place) => {
    const { at, alert } = change
    const before = changes[place - 1]
    // One of the servers may lag behind by five minutes.
    const isTrue = [at, at - 5 * MINUTE].some((instant) => saysOff(change) === isOffAt(instant))
    const isRepeated = before?.alert.title === alert.title && hasStood(fixture, witness, before.at, at)
    return [
      ...(isTrue ? [] : [`said what is false: ${alert.title}`]),
      ...(isRepeated ? [`said again: ${alert.title}`] : []),
    ]
  })
  const last = changes.at(-1)
  const isSaid = last !== undefined && saysOff(last)
  return isSaid || !shouldKnowItIsOff(fixture, witness) ? faults : [...faults, 'nobody said that it is off']
}

/** Whether the match was called off for good, and the person could learn of it before its start. */
function shouldKnowItIsOff(fixture: Fixture, witness: Witness): boolean {
  const { startTime } = fixture
  const hours = Array.from({ length: 22 }, (_, hour) => startTime - hour * HOUR)
  const lastOn = hours.find((instant) => !isOff(witness.at(instant, fixture)))
  if (lastOn === undefined || lastOn === startTime) return false
  const wasKnown = isKnownAs(({ status }) => status.phase === 'scheduled', fixture, witness, lastOn)
  const since = witness.looks.filter((look) => look > lastOn && look < startTime)
  // In the last hours before a match the list of its day is read every quarter of an hour.
  const isLearned = since.some(
    (look) => look > lastOn + 2 * HOUR && look > startTime - 6 * HOUR && witness.isThere(look),
  )
  return wasKnown && isLearned && !since.some((look) => witness.isQuiet(look))
}

/** Whether the program had learned so much of a match before an instant. */
export function isKnownAs(
  isIt: (match: Event) => boolean,
  fixture: Fixture,
  witness: Witness,
  instant: number,
): boolean {
  const { looks } = witness
  const last = looks.findLast((look) => look < instant)
  if (last === undefined || last - learnedWithin < looks[0]!) return false
  const { sidesDecidedAt = 0 } = witness.at(Fortnight.end, fixture)
  const instants = [last - learnedWithin, last]
  return (
    sidesDecidedAt < instants[0]! &&
    instants.every((look) => isIt(witness.at(look, fixture)) && witness.isListed(look, fixture))
  )
}

/** Whether a match's schedule stayed as it was from one instant to another. */
function hasStood(fixture: Fixture, witness: Witness, from: number, to: number): boolean {
  const planAt = (instant: number) => {
    const match = witness.at(instant, fixture)
    return `${match.startTime} ${isOff(match)}`
  }
  for (let instant = from; instant < to; instant += HOUR) if (planAt(instant) !== planAt(from)) return false
  return planAt(to) === planAt(from)
}

function isOff({ status: { phase } }: Event): boolean {
  return phase === 'postponed' || phase === 'cancelled'
}

function saysOff({ alert }: Heard): boolean {
  return /^(Postponed|Cancelled)/.test(alert.title)
}
