/*
 * Turns the followed matches into what the quick look lists: plates for those in play and short
 * rows for those to come. Both lists start from the same FollowingSources, which supplies the
 * matches, the crests and the time zone, while the snapshot adds the settings and the server's
 * address. A row is put together from its sides, its day and its start.
 */
import { WeekAgenda, type WeekDay } from '../../../../core/calendar/WeekAgenda'
import type { Event } from '../../../../core/model/Event'
import type { Side } from '../../../../core/model/Incident'
import { ShieldControls } from '../../../../core/shield/ShieldControls'
import { RenderText } from '../../../../core/text/RenderText'
import type { ClockStyle } from '../../../../core/time/ClockStyle'
import { WeekTimeStatus } from '../../../../core/ui/following/WeekTimeStatus'
import type { AppSnapshot } from '../../../../shared/AppSnapshot'
import { type FlyoutRow, mostUpcoming } from '../../components/flyout/FlyoutFrame'
import type { FollowingSources } from '../FollowingSources'
import { plateFor } from '../plates/matchPlate'
import { blockColours, rowTeam } from '../plates/sideColours'

/** The followed matches in play, and those of them that the person means to watch later. */
export function liveMatches(snapshot: AppSnapshot, sources: FollowingSources, now: number) {
  const live = sources.sections().live.map((match) => plateFor(snapshot, match, sources.timeZone, now))
  // Asked only of the live plates, so the set never holds the id of a match that isn't in the
  // list.
  const isWatchedLater = (id: string) => ShieldControls.isOn({ kind: 'event', id }, snapshot.settings)
  return { live, watchingLater: new Set(live.map(({ id }) => id).filter(isWatchedLater)) }
}

/** The next followed matches of the week. One of several days stands under its first. */
export function nextMatches(
  snapshot: AppSnapshot,
  sources: FollowingSources,
  now: number,
  clock: ClockStyle,
): FlyoutRow[] {
  // A Map keeps the order in which ids were first set, so the rows follow the days of the week and
  // the events within them.
  const next = new Map<string, { match: Event; day: WeekDay }>()
  for (const day of sources.week(now).days) {
    for (const match of day.events) {
      // The first day wins: a match met under three days keeps the first and is passed over twice.
      // Live and postponed matches fail the test of the phase.
      if (match.status.phase === 'scheduled' && !next.has(match.id)) next.set(match.id, { match, day })
    }
  }
  // Cut after the repeats are gone, so a match of several days takes up one place only.
  return [...next.values()].slice(0, mostUpcoming).map(({ match, day }) => ({
    id: match.id,
    ...sidesOf(match, snapshot, sources),
    competition: match.competitionName,
    when: WeekAgenda.dayTitle(day.start, now, sources.timeZone),
    ...startOf(match, sources.timeZone, clock),
  }))
}

function sidesOf(match: Event, { build }: AppSnapshot, sources: FollowingSources) {
  const renderer = sources.state.registry.renderer(match.sport)
  const colours = blockColours(match)
  // A side may be missing while its opponent isn't known; it then has a name to show but no badge.
  const side = (which: Side, name: string) =>
    rowTeam(name, colours[which], sources.crest(match[which]?.artwork?.badge), build.serverBaseURL)
  return {
    // A motor race has no sides, only a name.
    home: side('home', renderer.displayName(match.home) || renderer.fixtureText(match)),
    away: side('away', renderer.displayName(match.away)),
  }
}

/**
 * Gives either a note or a time, never both, and the row takes whichever it is.
 */
function startOf(match: Event, timeZone: string, clock: ClockStyle) {
  if (WeekAgenda.isUntimed(match)) return { note: WeekTimeStatus.title({ kind: 'tbd' }) }
  // The start also stands in for the present moment, since the row names the day separately in its
  // when.
  return { time: RenderText.clockTime(match.startTime, match.startTime, timeZone, clock) }
}
