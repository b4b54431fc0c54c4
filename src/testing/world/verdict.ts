import type { Fixture } from '../../../service/season/Calendar'
import { AlertComposer } from '../../core/alerts/AlertComposer'
import type { Event } from '../../core/model/Event'
import { sides } from '../../core/model/Incident'
import { RendererRegistry } from '../../core/renderers/RendererRegistry'
import { LiveQuery } from '../../core/snapshot/LiveQuery'
import { DAY, HOUR, MINUTE, SECOND } from '../../core/time/iso'
import { LocalDay } from '../../core/time/LocalDay'
import { Fortnight } from './Fortnight'
import { missedHappenings } from './happenings'
import { isKnownAs, wrongChanges, wrongReminders } from './schedule'
import { awayAfter, type Witness, wordsOf } from './Witness'

const registry = new RendererRegistry()

/** What the person was told wrong, twice, too much or not at all. */
export function verdict(witness: Witness): string[] {
  const ofMatches = witness.fortnight.fixtures.flatMap((fixture) => {
    const { sport, home, away, competitionName } = witness.at(Fortnight.end, fixture)
    const faults = [
      ...missedHappenings(fixture, witness),
      ...learnedLate(fixture, witness),
      ...repeated(fixture, witness),
      ...wrongGoals(fixture, witness),
      ...wrongReminders(fixture, witness),
      ...wrongChanges(fixture, witness),
      ...givenAway(fixture, witness),
    ]
    return faults.map(
      (fault) => `${sport}, ${home?.name ?? competitionName} v ${away?.name} (${fixture.id}): ${fault}`,
    )
  })
  return [...ofMatches, ...wrongDigests(witness)]
}

/** Counted from when it truly happened, while the program ran, had answers, and knew when the match would be. */
function learnedLate(fixture: Fixture, witness: Witness): string[] {
  return witness.fortnight.turns(fixture).flatMap(({ at, what }) => {
    const { seenAt } = witness.lookFrom(at) ?? { seenAt: at }
    const isAwaited = (match: Event) =>
      LiveQuery.isWindowOpen(match, seenAt) && !['postponed', 'cancelled'].includes(match.status.phase)
    const seconds = witness.waitedFor(at, seenAt)
    const isLate = seconds > witness.patienceAt(at, seenAt) && isKnownAs(isAwaited, fixture, witness, seenAt)
    // The match may have been read by itself, or just before the instant that is known to five seconds. In quiet hours
    // nothing says so.
    const isHeard =
      witness.isQuiet(at) ||
      witness.toldOf(fixture).some((heard) => heard.at > at - 5 * SECOND && heard.at < seenAt)
    return isLate && !isHeard ? [`the ${what} of ${wordsOf(at)} came ${seconds} seconds late`] : []
  })
}

function repeated(fixture: Fixture, witness: Witness): string[] {
  // Reminders and changes may come again with a new start.
  const ids = witness
    .toldOf(fixture)
    .map(({ alert }) => alert.identifier)
    .filter((id) => id.startsWith(`${fixture.id}:`))
  return ids.filter((id, place) => ids.indexOf(id) < place).map((id) => `told twice: ${id}`)
}

/** At least one alert for each answer in which a side's score has moved, and at most one for each time it did. */
function wrongGoals(fixture: Fixture, witness: Witness): string[] {
  if (witness.at(Fortnight.end, fixture).sport !== 'football') return []
  const told = witness.toldOf(fixture).map(({ alert }) => alert.identifier)
  const off = told.filter((id) => id.includes(':goal:off-')).length
  const up = told.filter((id) => id.includes(':goal:')).length - off
  const least = seenMoves(fixture, witness)
  let most = trueMoves(fixture, witness, MINUTE)
  // Within a minute, one goal may be taken back and the next one given.
  if (up > most.up || off > most.down) most = trueMoves(fixture, witness, 5 * SECOND)
  const isWrong = (count: number, from: number, to: number) => count < from || count > to
  return [
    ...(isWrong(up, least.up, most.up) ? [`${up} goals told of ${least.up} to ${most.up}`] : []),
    ...(isWrong(off, least.down, most.down)
      ? [`${off} goals taken back of ${least.down} to ${most.down}`]
      : []),
  ]
}

interface Moves {
  up: number
  down: number
}

/** How often a side's score had moved in an answer that the person could hear of. */
function seenMoves(fixture: Fixture, witness: Witness): Moves {
  const isHeard = (instant: number) =>
    witness.isThere(instant) && !witness.isQuiet(instant) && !witness.isHidden(witness.at(instant, fixture))
  const heard = witness.isExpected(fixture)
    ? risesOf(fixture, witness, witness.looks).filter(({ instant }) => isHeard(instant))
    : []
  const count = (isIt: (rise: number) => boolean, answers = heard) =>
    answers.flatMap(({ rises }) => rises).filter(isIt).length
  // A score that falls is a correction: what rises with it waits for its row.
  const risen = heard.filter(({ rises }) => rises.every((rise) => rise >= 0))
  return { up: count((rise) => rise > 0, risen), down: count((rise) => rise < 0) }
}

function trueMoves(fixture: Fixture, witness: Witness, step: number): Moves {
  const { startTime } = fixture
  const length = (witness.fortnight.story(fixture).at(-1)!.at - startTime) / step + 1
  const instants = Array.from({ length }, (_, place) => startTime + place * step)
  const rises = risesOf(fixture, witness, instants).flatMap((each) => each.rises)
  const sum = (values: number[]) => values.reduce((total, value) => total + Math.abs(value), 0)
  return { up: sum(rises.filter((rise) => rise > 0)), down: sum(rises.filter((rise) => rise < 0)) }
}

/** By how much each side's score rose from instant to instant. */
function risesOf(fixture: Fixture, witness: Witness, instants: readonly number[]) {
  return instants.flatMap((instant, place) => {
    const before = instants[place - 1]
    const isNear = instant > fixture.startTime && instant < fixture.startTime + 5 * HOUR
    if (before === undefined || !isNear) return []
    const [was, is] = [witness.at(before, fixture).score, witness.at(instant, fixture).score]
    return [{ instant, rises: sides.map((side) => (is[side] ?? 0) - (was[side] ?? 0)) }]
  })
}

/** No word of a hidden match holds its score, wherever it stands. */
function givenAway(fixture: Fixture, witness: Witness): string[] {
  const match = witness.at(Fortnight.end, fixture)
  if (!witness.isHidden(match)) return []
  const renderer = registry.renderer(match.sport)
  const names = [match.home, match.away].map((side) => (side ? [side.name, renderer.shortName(side)] : []))
  const lines = witness.heard.flatMap(({ alert }) => `${alert.title} · ${alert.body}`.split(/ · |\n/))
  const ofScore = /\d+[–-]\d+| won |GOAL| d\. |Full time|Final/
  const isOfMatch = (line: string) => names.every((ofSide) => ofSide.some((name) => line.includes(name)))
  return lines
    .filter(
      (line) => line === AlertComposer.awayLine(match, registry) || (isOfMatch(line) && ofScore.test(line)),
    )
    .map((line) => `gave away "${line}"`)
}

/** One a day, if the night had results; it waits for somebody to be there. */
function wrongDigests(witness: Witness): string[] {
  const { digests, timeZoneId = 'UTC', spoilerMode } = witness.settings
  const ids = witness.heard.map(({ alert }) => alert.identifier).filter((id) => id.startsWith('digest:'))
  const faults = ids.filter((id, place) => ids.indexOf(id) < place).map((id) => `${id} came twice`)
  if (!digests.overnightEnabled || spoilerMode) return faults
  const ends = witness.fortnight.fixtures.flatMap((fixture) => {
    const last = witness.fortnight.story(fixture).at(-1)!
    return last.copy.status.phase === 'finished' ? [last.at] : []
  })
  for (let day = Fortnight.start + DAY; day < Fortnight.end; day += DAY) {
    const due = LocalDay.startOfDay(day + 12 * HOUR, timeZoneId) + digests.overnightMinute * MINUTE
    const hasResults = ends.some((end) => end > due - 12 * HOUR && end < due - 3 * HOUR)
    const isLater = witness.looks.some((look) => look > due + awayAfter && look < due + 8 * HOUR)
    const id = `digest:overnight:${new Date(day).toISOString().slice(0, 10)}`
    if (hasResults && isLater && !ids.includes(id)) faults.push(`${id} never came`)
  }
  return faults
}
