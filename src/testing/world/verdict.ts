import type { Fixture } from '../../../service/season/Calendar'
import { sides } from '../../core/happenings/momentValues'
import { RendererRegistry } from '../../core/renderers/RendererRegistry'
import { DAY, MINUTE } from '../../core/time/iso'
import { LocalDay } from '../../core/time/LocalDay'
import { Fortnight } from './Fortnight'
import { isSummedUp, missedHappenings } from './happenings'
import { wrongChanges, wrongReminders } from './schedule'
import { awayAfter, type Witness } from './Witness'

const registry = new RendererRegistry()
const HOUR = 60 * MINUTE

/** What the person was told wrong, twice, too much or not at all. */
export function verdict(witness: Witness): string[] {
  const ofMatches = witness.fortnight.fixtures.flatMap((fixture) => {
    const { sport, home, away, competitionName } = witness.at(Fortnight.end, fixture)
    const faults = [
      ...missedHappenings(fixture, witness),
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
  const rung = told.filter((id) => id.includes(':goal:')).length - off
  const isHeard = (instant: number) =>
    witness.isThere(instant) && !witness.isQuiet(instant) && !witness.isHidden(witness.at(instant, fixture))
  const seen = movesOf(fixture, witness, witness.looks, isHeard)
  const minutes = witness.fortnight.story(fixture).map(({ at }) => at)
  const all = movesOf(fixture, witness, minutes)
  const isWrong = (count: number, least: number, most: number) => count < least || count > most
  return [
    ...(isWrong(rung, seen.up, all.up) ? [`${rung} goals told of ${seen.up} to ${all.up}`] : []),
    ...(isWrong(off, seen.down, all.down) ? [`${off} goals taken back of ${seen.down} to ${all.down}`] : []),
  ]
}

/** How often each side's score moved from instant to instant. What is heard at once may be one alert. */
function movesOf(
  fixture: Fixture,
  witness: Witness,
  instants: readonly number[],
  isHeard?: (instant: number) => boolean,
): { up: number; down: number } {
  const moves = { up: 0, down: 0 }
  for (const [place, instant] of instants.entries()) {
    const before = instants[place - 1]
    const isNear = instant > fixture.startTime && instant < fixture.startTime + 5 * HOUR
    if (before === undefined || !isNear || isHeard?.(instant) === false) continue
    const [was, is] = [witness.at(before, fixture).score, witness.at(instant, fixture).score]
    for (const side of sides) {
      const rise = (is[side] ?? 0) - (was[side] ?? 0)
      if (rise !== 0) moves[rise > 0 ? 'up' : 'down'] += isHeard ? 1 : Math.abs(rise)
    }
  }
  return moves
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
    .filter((line) => line === renderer.awaySummaryLine(match) || (isOfMatch(line) && ofScore.test(line)))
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
    return last.copy.status.phase === 'finished' ? [{ fixture, end: last.at }] : []
  })
  for (let day = Fortnight.start + DAY; day < Fortnight.end; day += DAY) {
    const due = LocalDay.startOfDay(day + 12 * HOUR, timeZoneId) + digests.overnightMinute * MINUTE
    const results = ends.filter(({ end }) => end > due - 12 * HOUR && end < due - 3 * HOUR)
    const isLater = witness.looks.some((look) => look > due + awayAfter && look < due + 8 * HOUR)
    // On waking, one notification may have told every result already.
    const isToldOnWaking = witness.heard.some(
      (heard) =>
        heard.at >= due &&
        heard.at < due + 8 * HOUR &&
        results.every(({ fixture }) => isSummedUp(fixture, heard, witness)),
    )
    const id = `digest:overnight:${new Date(day).toISOString().slice(0, 10)}`
    if (results.length > 0 && isLater && !isToldOnWaking && !ids.includes(id)) faults.push(`${id} never came`)
  }
  return faults
}
