/*
 * Builds the usage events that the recorder queues, and holds the codec by which they are stored
 * and sent. Makers take the instant as an argument instead of reading a clock. Some return
 * undefined when there is nothing to tell, and the recorder then adds no event.
 */
import { FollowedMoment, type FollowMomentKind } from '../follows/FollowedMoment'
import type { FollowsState } from '../follows/FollowsState'
import { codecApi, required, stringCodec, struct, type TypeOf } from '../json/codec'
import { isoCodec } from '../json/isoCodec'
import { EntityID } from '../model/EntityID'
import { allSport, type Sport } from '../model/Sport'
import type { FiredReminder } from '../reminders/FiredReminder'
import { dictCodec } from '../store/valueCodecs'
import { AppFacts } from './AppFacts'
import type { AwaitingStart } from './AwaitingStart'
import type { FeatureUse } from './FeatureUse'
import { type MetricValue, metricValueCodec } from './MetricValue'
import { ReminderIdentifier } from './ReminderIdentifier'

/**
 * Spread into MetricEvent below, so that one name offers both the codec and the makers.
 */
const event = codecApi(
  struct({
    name: required(stringCodec),
    at: required(isoCodec),
    props: required(dictCodec(metricValueCodec)),
  }),
)

/** One anonymous usage event: never an id or a name of anything followed, nor any text of the person's. */
export type MetricEvent = TypeOf<typeof event>

type Follows = Pick<FollowsState, 'teams' | 'competitions' | 'players' | 'moments'>

/** Each event that is ever recorded has its maker here. */
export const MetricEvent = {
  ...event,

  firstLaunch: plain('first_launch'),
  weekViewed: plain('week_viewed'),
  notificationsGranted: plain('notifications_granted'),
  alarmArmed: plain('alarm_armed'),
  estimateShown: plain('estimate_shown'),
  clashResolved: plain('clash_resolved'),
  shieldOn: plain('shield_on'),
  calendarOn: plain('calendar_on'),
  digestSent: plain('digest_sent'),
  shortcutRun: plain('shortcut_run'),
  focusFilterSet: plain('focus_filter_set'),
  discordOn: plain('discord_on'),

  appActive: (facts: AppFacts, at: number): MetricEvent => make('app_active', AppFacts.props(facts), at),
  appOpened: (facts: AppFacts, at: number): MetricEvent => make('app_opened', AppFacts.props(facts), at),
  shareCreated: (sport: Sport, at: number): MetricEvent => make('share_created', { sport }, at),
  momentFollowed: (kind: FollowMomentKind, at: number): MetricEvent => make('moment_followed', { kind }, at),

  // The kinds of FeatureUse double as property names of this object, so a plain feature is looked
  // up by its kind. A new kind needs a maker of the same name here; a followed moment goes apart
  // because it carries a property.
  feature: (use: FeatureUse, at: number): MetricEvent =>
    use.kind === 'momentFollowed'
      ? MetricEvent.momentFollowed(use.momentKind, at)
      : MetricEvent[use.kind](at),

  /** Nothing while nothing is followed. A single match doesn't count. */
  followsSelected(follows: Follows, at: number): MetricEvent | undefined {
    const followed = [
      ...follows.teams.map(({ sport }) => sport),
      ...follows.competitions.map(({ sport }) => sport),
      ...follows.players.map(({ sport }) => sport),
      ...follows.moments.map(FollowedMoment.sport),
    ]
    // With undefined the recorder leaves its once-only flag unset, so a later call can still
    // record the first follow.
    if (followed.length === 0) return undefined
    // Filtering the full list gives each sport once and in a fixed order, while the count takes in
    // every follow: two football teams and a tennis player give a count of 3 and two sports.
    const sports = allSport.filter((sport) => followed.includes(sport))
    return make('follows_selected', { count: followed.length, sports }, at)
  },

  // Dated by when the reminder fired, not by when it is recorded, so its age in the queue runs
  // from there. An event id that yields no sport gives no event.
  reminderDelivered({ eventId, lead, fireDate, bundled }: FiredReminder): MetricEvent | undefined {
    const sport = EntityID.sport(eventId)
    return sport && make('reminder_delivered', { lead: lead.minutes, sport, bundled }, fireDate)
  },

  /** Of a notification's identifier; nothing for one that is no reminder's. */
  reminderOpened(identifier: string, at: number): MetricEvent | undefined {
    const reminder = ReminderIdentifier.parse(identifier)
    if (!reminder) return undefined
    const { lead, bundled, eventId } = reminder
    const props = { lead: lead.minutes, bundled }
    // A reminder that names no match is still counted, just without a sport. One that names a
    // match whose sport can't be told is left out.
    if (eventId === undefined) return make('reminder_opened', props, at)
    const sport = EntityID.sport(eventId)
    return sport && make('reminder_opened', { ...props, sport }, at)
  },

  // The delta has to be whole already, since the codec refuses fractions when the stored queue is
  // read back.
  reminderAccuracy: (
    { lead, sport, bundled }: AwaitingStart,
    deltaSeconds: number,
    at: number,
  ): MetricEvent => make('reminder_accuracy', { deltaSeconds, lead: lead.minutes, sport, bundled }, at),
}

function make(name: string, props: Record<string, MetricValue>, at: number): MetricEvent {
  return { name, at, props }
}

/**
 * This has to stay a function declaration: MetricEvent calls it while it is being built, further
 * up, where a const would not be set yet.
 */
function plain(name: string): (at: number) => MetricEvent {
  return (at) => make(name, {}, at)
}
