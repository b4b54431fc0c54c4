/*
 * Runs the reminder, reward, digest, alarm and match night code together on one hand-turned clock
 * and logs each alert shown. Matches go into the snapshot and campaigns into their own field. A
 * tick then plans from both, with the settings and follows, and moving the clock lets the planned
 * timers run. The ways of passing time differ in whether timers run on the way and when planning
 * happens, so new input has no effect until the next tick.
 */
import { AlarmController } from '../core/alarm/AlarmController'
import { DigestScheduler } from '../core/digest/DigestScheduler'
import { FollowsState } from '../core/follows/FollowsState'
import { MatchNightController } from '../core/matchNight/MatchNightController'
import type { Event } from '../core/model/Event'
import type { RewardCampaign } from '../core/model/RewardCampaign'
import { ReminderRuleResolver } from '../core/reminders/ReminderRuleResolver'
import { ReminderScheduler } from '../core/reminders/ReminderScheduler'
import { RendererRegistry } from '../core/renderers/RendererRegistry'
import { RewardScheduler } from '../core/rewards/RewardScheduler'
import { AppSettings } from '../core/settings/AppSettings'
import { SettingsStore } from '../core/settings/SettingsStore'
import { fileShown } from '../core/snapshot/fileShown'
import { SnapshotState } from '../core/snapshot/SnapshotState'
import { SnapshotStore } from '../core/snapshot/SnapshotStore'
import { JSONFileStore } from '../core/store/JSONFileStore'
import { RenderText } from '../core/text/RenderText'
import { SECOND } from '../core/time/iso'
import { instantOfWall } from '../core/time/LocalDay'
import { ClockNotifier } from './ClockNotifier'
import { Desk } from './Desk'
import { HandClock } from './HandClock'
import { temporaryFolder } from './temporaryFolder'

const timeZone = 'Europe/Berlin'

/** An instant of October 2026 in Berlin, where the clocks go back in the night to Sunday 25. */
export function berlin(day: number, hour: number, minute = 0): number {
  // Months count from zero, so 9 is October. The UTC value only carries the wall clock's digits:
  // `berlin(24, 19, 45)` is 19:45 in Berlin, which is 17:45 UTC.
  return instantOfWall(timeZone, Date.UTC(2026, 9, day, hour, minute))
}

/** Seconds between two ticks. */
const tickInterval = 300

/** What a person in Berlin hears of their matches over an evening, everything on one clock. */
export class Evening {
  readonly clock: HandClock
  readonly notifier: ClockNotifier
  readonly registry = new RendererRegistry()
  readonly settings: SettingsStore
  readonly desk: Desk
  readonly alarms: AlarmController
  readonly matchNight: MatchNightController
  /** "Sat 24 Oct 19:45 | the title | the body" for every alert, when it was shown. */
  readonly heard: string[] = []
  campaigns: RewardCampaign[] = []

  private readonly snapshots: SnapshotStore
  /**
   * Assigned in `start`, which the constructor calls. The compiler doesn't follow that call, hence
   * the `!` on these three.
   */
  private reminders!: ReminderScheduler
  private rewards!: RewardScheduler
  private digests!: DigestScheduler
  /** As seen by the tick before. */
  private lastAnswerAt?: number

  constructor(
    start: number,
    readonly follows: FollowsState,
    settings: Partial<AppSettings>,
  ) {
    this.clock = new HandClock(start)
    // Both callbacks look up the snapshot and the schedulers only when called. That lets the
    // notifier exist before them, and after a restart a miss reaches the new schedulers.
    this.notifier = new ClockNotifier(this.clock, {
      onShow: ({ identifier, title, body }) => {
        this.heard.push(`${this.time} | ${title} | ${body}`)
        fileShown(this.snapshot, identifier)
      },
      onMiss: (identifier) => {
        for (const each of [this.reminders.due, this.rewards, this.digests]) each.noteMissed([identifier])
      },
    })
    const directory = temporaryFolder()
    const settingsFile = { directory, fileName: 'settings.json', codec: AppSettings }
    this.settings = new SettingsStore(new JSONFileStore(settingsFile), start)
    // Passed settings come last and win, even over the time zone. The times in `heard` stay in
    // Berlin time regardless.
    this.settings.settings = { ...this.settings.settings, timeZoneId: timeZone, ...settings }
    this.start()

    const snapshotFile = { directory, fileName: 'snapshot.json', codec: SnapshotState }
    this.snapshots = new SnapshotStore(new JSONFileStore(snapshotFile), start)
    this.desk = new Desk(this.clock)
    // Both controllers work on the same stores, notifier and clock. `now` is an arrow function
    // held in a field, so it can be handed over without its clock.
    const shared = {
      settings: this.settings,
      snapshot: this.snapshots,
      state: { registry: this.registry },
      notifier: this.notifier,
      streamWindow: {
        playsStreams: true,
        open: (eventId: string) => this.desk.opened.push(`stream of ${eventId}`),
      },
      now: this.clock.now,
      openURL: (url: string) => this.desk.opened.push(url),
      region: () => 'DE',
    }
    // Later entries win: the desk's properties replace shared ones of the same name, and those
    // written out below replace both.
    this.alarms = new AlarmController({
      ...shared,
      ...this.desk,
      follows: { active: follows },
      clock: () => 'twentyFourHour',
      systemTimeZone: () => timeZone,
      schedule: this.clock.schedule,
    })
    this.matchNight = new MatchNightController({ ...shared, alarms: this.alarms })
  }

  /**
   * Replaces only these three schedulers, so whatever they held in memory is gone. The stores,
   * both controllers and `lastAnswerAt` carry on.
   */
  private start(): void {
    const { notifier } = this
    this.reminders = new ReminderScheduler({ notifier })
    this.rewards = new RewardScheduler({ notifier })
    this.digests = new DigestScheduler({ notifier })
  }

  get snapshot(): SnapshotState {
    return this.snapshots.state
  }

  /** New copies of matches, as the service has them now. */
  serve(...copies: Event[]): void {
    // A copy replaces the match with the same id; the others stay.
    for (const copy of copies) this.snapshot.baseline[copy.id] = copy
  }

  /** What each sync tick plans, in its order. A change of the settings starts it over. */
  tick(): void {
    let isChanged = true
    const stop = this.settings.onChange(() => {
      isChanged = true
    })
    while (isChanged) {
      // Reset before planning, so that a change made during the pass causes another one. The loop
      // ends with the first pass that leaves the settings alone.
      isChanged = false
      this.plan()
    }
    // Otherwise each tick would leave one more listener behind.
    stop()
  }

  private plan(): void {
    const { follows, registry, snapshot, campaigns } = this
    const now = this.clock.now()
    // Read anew in each pass, so a repeated pass plans with the changed settings.
    const settings = this.settings.effective
    const matches = Object.values(snapshot.baseline)
    this.reminders.due.noteMatchesRead(now)
    this.reminders.sync(matches, follows, settings, now, {}, registry, 'twentyFourHour', snapshot)
    this.alarms.sync(matches, now)
    this.matchNight.sync(matches, now, snapshot.shortcutRuns)
    this.rewards.sync(campaigns, follows, matches, settings, now, {}, snapshot)
    const muted = AppSettings.mutedSports(settings, now)
    // Only the digests get this narrowed list; the calls above take all matches.
    const followed = matches.filter((match) => FollowsState.reads(follows, match) && !muted.has(match.sport))
    const policy = this.reminders.policy(settings)
    const soundOf = (match: Event) => ReminderRuleResolver.sound(match, follows, policy, settings)
    const { lastAnswerAt } = this
    const digestTick = {
      matches: followed,
      follows,
      settings,
      now,
      registry,
      catalogue: {},
      soundOf,
      lastAnswerAt,
    }
    this.digests.sync(digestTick, snapshot)
    // Set after the digests have read the earlier value, which is undefined in the very first
    // pass.
    this.lastAnswerAt = now
  }

  /** Lets the time pass, with its ticks. */
  turnTo(instant: number): void {
    // Plans at the present instant first, so that what was just served can be heard on the way.
    this.tick()
    while (this.clock.now() < instant) {
      // The last step is cut short to land exactly on the instant: 12 minutes take steps of 300,
      // 300 and 120 seconds, with four ticks in all.
      this.clock.advance(Math.min(tickInterval, (instant - this.clock.now()) / SECOND))
      this.tick()
    }
  }

  /** Lets the time pass without a tick, as when there is no network. */
  offlineUntil(instant: number): void {
    // Timers already set still run at their times, but nothing new is planned, not even on
    // arrival.
    this.clock.advance((instant - this.clock.now()) / SECOND)
  }

  /** The computer sleeps, and wakes at the instant. */
  sleepUntil(instant: number): void {
    // The jump runs no timers, so the alarms learn of the waking while overdue ones still wait.
    // Advancing by zero then runs those, soonest first, with the clock at the waking time, before
    // the tick plans anew.
    this.clock.jumpTo(instant)
    this.alarms.handleDidWake()
    this.clock.advance(0)
    this.tick()
  }

  /** The program is closed, and started anew at the instant. */
  closeUntil(instant: number): void {
    // Emptied before the new schedulers plan. Unlike after sleep, timers that came due meanwhile
    // aren't run before the tick; any still on the clock wait for its next advance.
    this.notifier.pending.clear()
    this.clock.jumpTo(instant)
    this.start()
    this.tick()
  }

  private get time(): string {
    const now = this.clock.now()
    return `${RenderText.day(now, timeZone)} ${RenderText.clockTime(now, now, timeZone)}`
  }
}
