/*
 * Turns a planned request into the alert that the notifier shows or keeps. The request gives the
 * lead, the fire time and the planned starts, while the matches give names and published times.
 * Both kinds of alert share identifier, urgency and sound; a bundle then returns early, and a
 * single reminder goes on to look for somewhere to watch.
 */
import { ComposedAlert } from '../alerts/ComposedAlert'
import { earliest } from '../base/instants'
import type { Event } from '../model/Event'
import { WatchTarget } from '../model/WatchTarget'
import type { RendererRegistry } from '../renderers/RendererRegistry'
import type { ClockStyle } from '../time/ClockStyle'
import type { ReminderRequest } from './BundlePlanner'
import { ReminderCopy } from './ReminderCopy'

export interface Wording {
  registry: RendererRegistry
  timeZone: string
  clock: ClockStyle
  /** The person's, for the broadcaster. */
  region?: string
  locale?: string
  /** Reminders at the start of a match may break through Do Not Disturb. */
  timeSensitive: boolean
  /**
   * Asked for each match, since the sound depends on the follows that cover it.
   */
  sound: (match: Event) => string | undefined
}

/** The notification of a request. `matches` are its members', in their order; the first one decides the sound. */
export function reminderAlert(
  request: ReminderRequest,
  matches: readonly Event[],
  wording: Wording,
): ComposedAlert {
  const { identifier, fireDate, members, isBundle } = request
  const { registry, timeZone, clock, region, locale, timeSensitive } = wording
  // A request needs at least one member, and `matches` must line up with `members`.
  const { key, estimated, startTime } = members[0]!
  const match = matches[0]!
  // The first member's lead stands for the whole request. A late reminder whose remaining time has
  // sunk to zero counts as one at the start.
  const common = {
    identifier,
    timeSensitive: timeSensitive && key.lead.minutes === 0,
    sound: wording.sound(match),
  }
  if (isBundle) {
    // These may be estimates, unlike the published starts behind `weekTime`.
    const starts = members.map((member) => member.startTime)
    return ComposedAlert.make({
      ...common,
      ...ReminderCopy.bundle(matches, registry, timeZone, clock, fireDate, starts),
      category: 'BUNDLE',
      weekTime: earliest(...matches.map((each) => each.startTime)),
    })
  }
  // Without a target the alert gets the plain category and no link.
  const watch = WatchTarget.make(match, region, locale)
  return ComposedAlert.make({
    ...common,
    ...ReminderCopy.reminder(match, key.lead, fireDate, registry, timeZone, clock, {
      region,
      locale,
      estimatedStart: estimated ? startTime : undefined,
    }),
    eventId: match.id,
    category: watch ? 'REMINDER_WATCH' : 'REMINDER',
    subtitle: registry.renderer(match.sport).typeName(match.title),
    watchURL: watch?.url,
  })
}
