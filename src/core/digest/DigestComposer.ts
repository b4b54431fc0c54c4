/*
 * Turns followed matches into the title and body of a weekly plan or of an overnight summary. Both
 * paths drop repeated matches, sort by start, filter by a time window and give undefined when
 * nothing is left, so a caller has no empty digest to show. The first match left also supplies
 * `firstEventId`. Nothing is kept between calls: times, settings and ends already seen come in as
 * arguments. The date helpers at the end of the object find when a digest is due.
 */
import { creditFor } from '../alerts/pandaScoreCredit'
import { byStart } from '../base/byStart'
import { lookUp } from '../base/lookUp'
import { FollowsState } from '../follows/FollowsState'
import type { CompetitionSummary } from '../model/CompetitionSummary'
import { Event, Phase } from '../model/Event'
import { allSport, type BySport } from '../model/Sport'
import { SportStyle } from '../model/SportStyle'
import { ReminderCopy } from '../reminders/ReminderCopy'
import { bracketed } from '../renderers/alertCopyOf'
import { CricketRenderer } from '../renderers/CricketRenderer'
import { CricketScore } from '../renderers/CricketScore'
import { displayName, scoreLine } from '../renderers/commonAnswers'
import { Formula1Renderer } from '../renderers/Formula1Renderer'
import { joined } from '../renderers/joined'
import { MatchLength } from '../renderers/MatchLength'
import { Outcome } from '../renderers/Outcome'
import type { RendererRegistry } from '../renderers/RendererRegistry'
import type { AlertCopy } from '../renderers/SportRenderer'
import { AppSettings } from '../settings/AppSettings'
import { ClashPlanner } from '../shield/ClashPlanner'
import { ShieldPolicy } from '../shield/ShieldPolicy'
import { decidedBy, hiddenBefore } from '../shield/withoutHiddenWinners'
import { SECOND } from '../time/iso'
import { LocalDay } from '../time/LocalDay'
import { ZonedCalendar } from './ZonedCalendar'

export interface DigestText extends AlertCopy {
  /** The match whose sound the notification plays. */
  firstEventId: string
}

/**
 * An empty object will do; then no match counts as top tier.
 */
export type Catalogue = BySport<readonly CompetitionSummary[]>

/**
 * Limits the lines of the body; the title still counts every result.
 */
const maxNamedResults = 8
const maxPicks = 3

/** The words of the weekly plan and of the overnight results. The matches given are the followed ones. */
export const DigestComposer = {
  /** The seven days from `from`, or nothing where they are empty. `known` has earlier matches, too. */
  weekly(
    matches: readonly Event[],
    known: readonly Event[],
    settings: AppSettings,
    follows: FollowsState,
    catalogue: Catalogue,
    registry: RendererRegistry,
    from: number,
    timeZone: string,
  ): DigestText | undefined {
    // Calendar days in the person's zone, which needn't make 168 hours where the clocks change.
    // The end is excluded, so a match starting right then belongs to the next week.
    const end = LocalDay.addDays(from, 7, timeZone)
    const week = inOrder(matches).filter(
      ({ startTime, status: { phase } }) => startTime >= from && startTime < end && !Phase.isCalledOff(phase),
    )
    const [first] = week
    if (!first) return undefined
    // Clashes are sought in the whole week, before the matches that would give away a hidden
    // result are taken out. Those still count in the title, the sport counts and the clashes; they
    // are missing from the must-watch line alone.
    const candidates = ClashPlanner.candidates(week, follows, settings.pinnedEventIds)
    const clashes = ClashPlanner.groups(candidates).length
    const hides = (match: Event) => ShieldPolicy.hides(match, settings, follows)
    // Whoever plays a final has won a semi-final, whose result may be hidden.
    const untold = week.filter(
      (match) => !hiddenBefore(match, known, hides, from).some((earlier) => decidedBy(earlier, match)),
    )
    const picks = mustWatch(untold, follows, catalogue).map(
      ([match, label]) => `${ReminderCopy.fixture(match, registry)} (${label})`,
    )
    // A line without content is `false` here and is filtered out before joining, so it leaves no
    // blank line.
    const lines = [
      sportCounts(week),
      clashes > 0 && `${counted(clashes, 'clash', 'clashes')} to plan`,
      picks.length > 0 && `Must watch: ${picks.join(', ')}`,
      'Open My Week',
    ]
    return {
      title: `Your week: ${counted(week.length, 'match', 'matches')}`,
      body: lines.filter(Boolean).join('\n') + creditFor(week),
      firstEventId: first.id,
    }
  },

  /** What finished after `since`, up to `now`. A Test may be over days before its last day: `endsSeen` knows. */
  overnight(
    matches: readonly Event[],
    since: number,
    settings: AppSettings,
    follows: FollowsState,
    registry: RendererRegistry,
    now: number,
    endsSeen: Readonly<Record<string, number>> = {},
  ): DigestText | undefined {
    // Where the settings hide scores there is no digest at all, rather than a list of lines marked
    // as hidden.
    if (AppSettings.hidesScores(settings)) return undefined
    const results = inOrder(matches).filter((match) => {
      // The earlier of the two ends counts. With no end seen, infinity leaves the estimate as it
      // is; a five-day match seen to finish on its third day takes the seen end.
      const end = Math.min(estimatedEnd(match), lookUp(endsSeen, match.id) ?? Number.POSITIVE_INFINITY)
      // Open at `since` and closed at `now`, so windows that follow on from each other tell an end
      // on the border once. A finished match whose estimated end is still ahead waits for a later
      // digest. The scheduler passes the time of showing as `now`, which may lie in the future.
      return match.status.phase === 'finished' && end > since && end <= now
    })
    const [first] = results
    if (!first) return undefined
    // A shielded match keeps its place and its count, but its line has the fixture in place of the
    // score.
    const lines = results
      .slice(0, maxNamedResults)
      .map((match) =>
        ShieldPolicy.isShielded(match, settings.shield, follows)
          ? `${ReminderCopy.fixture(match, registry)} · hidden`
          : resultLine(match, registry),
      )
    // Reads the length before pushing: with 11 results there are 8 lines, which gives "and 3
    // more".
    if (results.length > lines.length) lines.push(`and ${results.length - lines.length} more`)
    return {
      title: `Overnight: ${counted(results.length, 'result', 'results')}`,
      body: lines.join(' · ') + creditFor(results),
      firstEventId: first.id,
    }
  },

  /** `weekday` runs from 1, Sunday, to 7. */
  nextFireDate: (weekday: number | undefined, minuteOfDay: number, after: number, timeZone: string): number =>
    ZonedCalendar.nextDate(
      after,
      { hour: Math.floor(minuteOfDay / 60), minute: minuteOfDay % 60, weekday },
      timeZone,
    ) ?? after,

  // Leaving out the weekday lets any day match: minute 480 asks for the next 08:00 in the zone.
  nextDaily: (minuteOfDay: number, after: number, timeZone: string): number =>
    DigestComposer.nextFireDate(undefined, minuteOfDay, after, timeZone),
}

/** By start, the first copy of each match. */
function inOrder(matches: readonly Event[]): Event[] {
  const copies = new Map<string, Event>()
  // The first copy wins, so the order in which the caller lists its sources decides which data is
  // used.
  for (const match of matches) if (!copies.has(match.id)) copies.set(match.id, match)
  // Sorts a new array, leaving the caller's list untouched.
  return [...copies.values()].sort(byStart)
}

function counted(count: number, one: string, several: string): string {
  return `${count} ${count === 1 ? one : several}`
}

/** "3 football, 1 esports" */
function sportCounts(week: readonly Event[]): string {
  // Follows the fixed order of `allSport`, not that of the week, and leaves out sports without a
  // match.
  return allSport
    .map((sport) => [week.filter((match) => match.sport === sport).length, sport] as const)
    .filter(([count]) => count > 0)
    .map(([count, sport]) => `${count} ${SportStyle.of(sport).inSentence}`)
    .join(', ')
}

/** The finals first, then the derbies, then followed sides at the top. */
function mustWatch(week: readonly Event[], follows: FollowsState, catalogue: Catalogue): [Event, string][] {
  const sides = FollowsState.participantIds(follows)
  const topTier = new Set(
    Object.values(catalogue).flatMap((list) => list.filter(({ tier }) => tier === 'S').map(({ id }) => id)),
  )
  // The order is the priority: a match that fits several kinds gets the first label. Top tier
  // alone also asks for a followed side.
  const kinds: [string, (match: Event) => boolean | undefined][] = [
    ['final', ({ stakes }) => stakes?.includes('final')],
    ['derby', ({ stakes }) => stakes?.includes('derby')],
    ['top tier', (match) => topTier.has(match.competitionId) && Event.isOf(match, sides)],
  ]
  // Keyed by the match object, which is enough because the week holds one copy of each. The map
  // keeps insertion order, and that is the order of the picks.
  const picked = new Map<Event, string>()
  // Kinds are the outer loop, so a final on Sunday comes before a derby on Monday; within a kind
  // the earlier start comes first. With two finals and two derbies, the later derby is cut.
  for (const [label, fits] of kinds) {
    for (const match of week) if (!picked.has(match) && fits(match)) picked.set(match, label)
  }
  return [...picked].slice(0, maxPicks)
}

function estimatedEnd(match: Event): number {
  const seconds = MatchLength.expected(match) ?? ClashPlanner.duration(match)
  // The real start is preferred: a match that began an hour late also ends an hour later. The
  // length is in seconds, the times in milliseconds.
  return (match.beganAt ?? match.startTime) + seconds * SECOND
}

function resultLine(match: Event, registry: RendererRegistry): string {
  const { sport, home, away, status, resultOnly } = match
  const renderer = registry.renderer(sport)
  const winner = bracketed(Outcome.remark(match))
  const bye = Outcome.bye(match)
  // A bye is told in its own words, before any sport's score format is tried.
  if (bye) return bye
  switch (sport) {
    case 'tennis':
      return `${displayName(home)} ${renderer.rowScoreText(match)} ${displayName(away)}${winner}`
    case 'formula-1':
      return `${renderer.fixtureText(match)} · ${Formula1Renderer.finishedText(match)}`
    case 'cricket':
      return joined(' · ', CricketScore.line(match, displayName), CricketRenderer.resultReport(status))
    case 'esports':
      // With `resultOnly` the fixture stands in for the score; a remark on the outcome may still
      // follow it.
      return (
        (resultOnly ? ReminderCopy.fixture(match, registry) : renderer.menuBarCompactText(match)) + winner
      )
    default:
      return scoreLine(match) + winner
  }
}
