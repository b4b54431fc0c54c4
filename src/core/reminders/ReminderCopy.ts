/*
 * Turns matches and schedule changes into the title and body of an alert. `fixture` names the
 * match in each of the texts; times come from `RenderText`, worded relative to a reference instant
 * that the caller passes, either the fire date or now. The functions keep no state and read no
 * clock, so equal arguments give equal text. `creditFor` adds the data source's credit where one
 * is due.
 */
import { creditFor } from '../alerts/pandaScoreCredit'
import { earliest } from '../base/instants'
import { WeekAgenda } from '../calendar/WeekAgenda'
import { Event } from '../model/Event'
import type { ReminderLead } from '../model/ReminderLead'
import { SportStyle } from '../model/SportStyle'
import { WatchTarget } from '../model/WatchTarget'
import type { RendererRegistry } from '../renderers/RendererRegistry'
import type { AlertCopy, SportRenderer } from '../renderers/SportRenderer'
import type { ScheduleChange } from '../snapshot/ScheduleChange'
import { RenderText } from '../text/RenderText'
import type { ClockStyle } from '../time/ClockStyle'

type Registry = Pick<RendererRegistry, 'renderer'>

interface ReminderOptions {
  /** The person's, for the broadcaster. */
  region?: string
  locale?: string
  /** Set when the reminder was planned from the service's estimate. */
  estimatedStart?: number
}

/** Every sentence of reminders, of changes in the schedule and of catch-up notes. */
export const ReminderCopy = {
  /** "Arsenal v Chelsea"; esports sides go by their short names. */
  fixture(match: Event, renderers: Registry | SportRenderer): string {
    // Told apart by the `renderer` property alone, so a `SportRenderer` must not gain a member of
    // that name.
    const renderer = 'renderer' in renderers ? renderers.renderer(match.sport) : renderers
    if (match.sport !== 'esports') return renderer.fixtureText(match)
    return `${renderer.shortName(match.home)} v ${renderer.shortName(match.away)}`
  },

  /** "in 1 h 30 min", or "at start" */
  leadPhrase({ minutes }: ReminderLead): string {
    if (minutes <= 0) return 'at start'
    // For 2000 minutes: 1 day, then 560 left over make 9 hours, and 20 minutes remain.
    const days = Math.floor(minutes / 1440)
    const hours = Math.floor((minutes % 1440) / 60)
    // A part that is zero becomes `false` and is filtered out below. Minutes are above zero here,
    // so at least one part remains and the phrase can't end after "in".
    const parts = [
      days > 0 && (days === 1 ? '1 day' : `${days} days`),
      hours > 0 && `${hours} h`,
      minutes % 60 > 0 && `${minutes % 60} min`,
    ]
    return `in ${parts.filter(Boolean).join(' ')}`
  },

  reminder(
    match: Event,
    lead: ReminderLead,
    fireDate: number,
    registry: Registry,
    timeZone: string,
    clock: ClockStyle,
    { region, locale, estimatedStart }: ReminderOptions = {},
  ): AlertCopy {
    const { startPhrase } = SportStyle.of(match.sport)
    // Worded as seen from the fire date and not from the moment of planning, since the text is
    // read when it fires. A start on a later day than that gets its weekday.
    const time = RenderText.clockTime(estimatedStart ?? match.startTime, fireDate, timeZone, clock)
    // A lead of zero or less says "now" and leaves out time and lead phrase, which would only
    // repeat it.
    const when = lead.minutes <= 0 ? 'now' : `at ${time} (${ReminderCopy.leadPhrase(lead)})`
    const about = estimatedStart === undefined ? '' : ` · about ${time}`
    const watch = WatchTarget.make(match, region, locale)
    return {
      title: `${ReminderCopy.fixture(match, registry)} ${startPhrase} ${when}`,
      body: `${match.competitionName}${about}${watch ? ` · ${watch.label}` : ''}${creditFor([match])}`,
    }
  },

  /** Several reminders in one. `starts` are the members' effective ones. */
  bundle(
    matches: readonly Event[],
    registry: Registry,
    timeZone: string,
    clock: ClockStyle,
    fireDate: number,
    starts: readonly number[] = matches.map(({ startTime }) => startTime),
  ): AlertCopy {
    // Only the earliest start counts, so `starts` needn't follow the order of `matches`. The fire
    // date steps in when there are no starts at all.
    const time = RenderText.clockTime(earliest(...starts) ?? fireDate, fireDate, timeZone, clock)
    const fixtures = matches.map((match) => ReminderCopy.fixture(match, registry)).join(', ')
    return {
      title: `${matches.length} matches at ${time}`,
      body: fixtures + creditFor(matches),
    }
  },

  change(
    change: ScheduleChange,
    match: Event,
    now: number,
    registry: Registry,
    timeZone: string,
    clock: ClockStyle,
    showsScore: boolean,
  ): AlertCopy {
    // Title and body share these pieces. The fixture stands in one of the two, never in both.
    const fixture = ReminderCopy.fixture(match, registry)
    const competition = match.competitionName + creditFor([match])
    const time = (instant: number) => RenderText.clockTime(instant, now, timeZone, clock)
    switch (change.kind) {
      case 'moved': {
        // The hour that a clock change repeats reads the same twice.
        const isAmbiguous = time(change.to) === time(change.from)
        // Each instant gets its own offset, which is what tells two equal times apart: 01:30 UTC-4
        // and 01:30 UTC-5. Other moves stay without one.
        const exact = (instant: number) =>
          isAmbiguous ? `${time(instant)} ${RenderText.utcOffset(instant, timeZone)}` : time(instant)
        return {
          title: `Moved: ${fixture} now ${exact(change.to)} (was ${exact(change.from)})`,
          body: competition,
        }
      }
      case 'postponed':
        return { title: 'Postponed: new date to come', body: `${fixture} · ${competition}` }
      case 'cancelled':
        if (Event.isAbandoned(match)) {
          // `line` is `false` when scores are hidden and `undefined` when nothing was played; `||`
          // falls back to the fixture for both.
          const line = showsScore && scoreLine(match, registry.renderer(match.sport))
          return { title: `Abandoned — ${line || fixture}`, body: competition }
        }
        return { title: 'Cancelled', body: `${fixture} · ${competition}` }
      case 'restored':
        return { title: `Back on: ${time(change.to)}`, body: `${fixture} · ${competition}` }
      case 'sidesDecided':
        // The start comes from the change and overrides the match's own. The status is still the
        // match's, so a time not yet known is left out.
        return {
          title: `Opponent decided: ${fixture}`,
          body: `${dayAndTime({ ...match, startTime: change.start }, now, timeZone, clock)} · ${competition}`,
        }
    }
  },

  /** For a match of the catch-up list that has ended. */
  replayNote(match: Event, registry: Registry): AlertCopy {
    const fixture = ReminderCopy.fixture(match, registry)
    // Esports replays are only said to come later. Neither text contains the score, because the
    // person has yet to watch the match.
    if (match.sport === 'esports') {
      return {
        title: `Replay available later: ${fixture}`,
        body: `${match.competitionName} · marked for catch-up${creditFor([match])}`,
      }
    }
    return {
      title: `Ready to catch up: ${fixture}`,
      body: `${match.competitionName} · result hidden until you mark it watched`,
    }
  },
}

/** "Arsenal 1–0 Chelsea", as far as it was played. */
function scoreLine(match: Event, { displayName, rowScoreText }: SportRenderer): string | undefined {
  // Without both sides, or with neither a home score nor a segment, there is no result to tell.
  // `displayName` and `rowScoreText` are taken off the renderer and called on their own, so they
  // must work without `this`.
  const { home, away, score, segments } = match
  if (!home || !away || (score.home === undefined && segments.length === 0)) return undefined
  // Of a match that was called off, the renderer would say none.
  const text = rowScoreText({ ...match, status: { phase: 'break' } })
  // For a home win of one goal: "Northgate 1–0 Southport".
  return `${displayName(home)} ${text} ${displayName(away)}`
}

/** "Tomorrow 19:00", or the day alone while the time isn't known. */
function dayAndTime(match: Event, now: number, timeZone: string, clock: ClockStyle): string {
  // The day is settled first because it is known even for an untimed match.
  const day = WeekAgenda.dayTitle(WeekAgenda.dayStart(match, timeZone), now, timeZone)
  if (WeekAgenda.isUntimed(match)) return day
  // Reached only for timed matches; otherwise a mere placeholder in `startTime` would be shown as
  // a real hour. The parts are read in the given zone, like the day.
  const { hour, minute } = RenderText.calendar(timeZone).parts(match.startTime)
  return `${day} ${RenderText.time(hour, minute, clock)}`
}
