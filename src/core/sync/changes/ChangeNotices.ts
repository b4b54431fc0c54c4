import { ComposedAlert } from '../../alerts/ComposedAlert'
import { lookUp } from '../../base/lookUp'
import { sameValue } from '../../base/values'
import { AlertCandidate } from '../../happenings/AlertCandidate'
import { DeliveredLog } from '../../model/DeliveredLog'
import { EffectiveStart } from '../../model/EffectiveStart'
import { Event, Phase } from '../../model/Event'
import { ReminderCopy } from '../../reminders/ReminderCopy'
import { ReminderRuleResolver } from '../../reminders/ReminderRuleResolver'
import { AppSettings } from '../../settings/AppSettings'
import { QuietHours } from '../../settings/QuietHours'
import { settingsTimeZone } from '../../settings/settingsTimeZone'
import { tellsWinner } from '../../shield/laterRounds'
import { ScoresVisibility } from '../../shield/ScoresVisibility'
import { ShieldPolicy } from '../../shield/ShieldPolicy'
import { ChangeWatchEntry } from '../../snapshot/ChangeWatchEntry'
import { ScheduleChange } from '../../snapshot/ScheduleChange'
import { SnapshotState } from '../../snapshot/SnapshotState'
import type { SyncDeps } from '../SyncEngineOptions'
import { matchSound } from '../tick/matchSound'
import { ChangeDetector, type ChangeWatch } from './ChangeDetector'

/** Tells the person when a match that they have a reminder for, or heard begin, moves, falls through or comes back. */
export class ChangeNotices {
  /** The matches whose opponent was decided, most often by a result that the tick has yet to tell. */
  private readonly decided: { change: ScheduleChange; match: Event }[] = []

  constructor(private readonly deps: SyncDeps) {}

  /** Of a live answer: what was called off or put off while it was played, and what is played on after that. */
  observeStops(copies: readonly Event[], now: number): void {
    const { snapshot } = this.deps
    const playedBefore = ({ id }: Event) => {
      const stored = lookUp(snapshot.state.baseline, id)
      return stored && Phase.isInPlay(stored.status.phase)
    }
    const backOn = copies.filter((copy) => this.isPlayedOn(copy))
    this.observeChanges(
      backOn.map((copy) => ({ ...copy, status: { phase: 'scheduled' }, startTime: now })),
      now,
    )
    // It is in play again: a list that is older calls nothing off.
    if (backOn.length > 0) {
      snapshot.updateInTick(({ changeWatch }) => {
        for (const { id } of backOn) delete changeWatch[id]
      })
    }

    // A match that begins leaves the watch. It is put back as still to come, so that its end is seen as a change.
    const stopped = copies.filter((copy) => Phase.isCalledOff(copy.status.phase) && playedBefore(copy))
    if (stopped.length === 0) return
    snapshot.updateInTick(({ changeWatch, baseline }) => {
      for (const { id } of stopped) {
        changeWatch[id] = ChangeWatchEntry.make({ ...baseline[id]!, status: { phase: 'scheduled' } })
      }
    })
    this.observeChanges(stopped, now)
  }

  /** Fresh copies, whether anything stored changed with them or not: a move is sure at its second sight. */
  observeChanges(copies: readonly Event[], now: number): void {
    if (copies.length === 0) return
    const { snapshot, reminders } = this.deps
    const settings = this.deps.settings.effective
    const timeZone = settingsTimeZone(settings, this.deps.systemTimeZone)
    // That a match goes on after all is left to the live answer, which is read after the lists.
    const planned = copies.filter((copy) => !this.isPlayedOn(copy))
    const latest = new Map(planned.map((copy) => [copy.id, copy]))
    const wanted = this.wanted([...latest.values()], settings, now)
    const { changeWatch, delivered } = snapshot.state
    const { watch, changes } = ChangeDetector.observe(
      [...latest.values()],
      changeWatch,
      wanted,
      delivered,
      now,
    )
    if (changes.length === 0 && sameValue(watch, changeWatch)) return

    const restored = changes.filter(({ kind }) => kind === 'restored').map(ScheduleChange.eventId)
    // While it is muted, a match may move or come back on unseen.
    const unwatched = copies
      .filter(({ status }) => Phase.isPreMatch(status.phase))
      .flatMap(({ id }) => (Object.hasOwn(changeWatch, id) && !wanted.has(id) ? [id] : []))
    const toRemind = new Set([...restored, ...movedFar(changeWatch, watch), ...unwatched])
    const file = (state: SnapshotState) => {
      state.changeWatch = watch
      for (const change of changes) ScheduleChange.file(change, state.delivered)
      for (const id of toRemind) remindAgain(state, id, now)
    }
    if (changes.length > 0) snapshot.update(file)
    else snapshot.updateInTick(file)
    // A pending reminder may still name an undecided side.
    if (changes.some(ScheduleChange.isSidesDecided)) reminders.resendOnNextSync()

    if (QuietHours.contains(settings.quietHours, now, timeZone)) return
    for (const change of changes) {
      const match = latest.get(change.eventId)!
      if (ScheduleChange.isSidesDecided(change)) this.decided.push({ change, match })
      else if (change.kind !== 'moved' || !tellsWinner(match, this.waiting(settings, now))) {
        this.tell(change, match, settings, timeZone, now)
      }
    }
  }

  /** Whether a match that was broken off goes on. If it is only now that it begins, its kick-off is told instead. */
  private isPlayedOn({ id, status }: Event): boolean {
    const { state } = this.deps.snapshot
    const stored = lookUp(state.baseline, id)
    const known = lookUp(state.changeWatch, id)
    if (!stored || !known || !Phase.isCalledOff(known.phase)) return false
    const hadBegun = Event.isAbandoned(stored) || SnapshotState.isStartTold(state, id)
    return hadBegun && Phase.isStart(stored.status.phase, status.phase)
  }

  /** A tick that is given up leaves them to the next. */
  tellDecided(now: number): void {
    if (this.decided.length === 0) return
    const settings = this.deps.settings.effective
    const timeZone = settingsTimeZone(settings, this.deps.systemTimeZone)
    for (const { change, match } of this.decided.splice(0)) {
      if (!this.hidesWayOf(match, settings, now)) this.tell(change, match, settings, timeZone, now)
    }
  }

  /** Whether the person hides the results that brought the match's sides there. */
  private hidesWayOf({ competitionId, home, away }: Event, settings: AppSettings, now: number): boolean {
    const sides = [home, away].flatMap((side) => side?.id ?? [])
    // What gives a table away gives away who went through.
    if (ScoresVisibility.hidesStandings(competitionId, sides, settings, this.deps.follows.state)) return true
    const theirs = new Set(sides)
    return this.waiting(settings, now).some((hidden) => Event.isOf(hidden, theirs))
  }

  private waiting({ shield }: AppSettings, now: number): Event[] {
    const { baseline, catchUpCopies } = this.deps.snapshot.state
    return ShieldPolicy.waiting(shield, baseline, catchUpCopies, now)
  }

  private wanted(copies: readonly Event[], settings: AppSettings, now: number): Set<string> {
    const { follows, reminders, snapshot } = this.deps
    const { active } = follows
    const { playerStatus } = snapshot.state
    const policy = reminders.policy(settings)
    const mutedIds = AppSettings.activeMutes(settings, now)
    const mutedSports = AppSettings.mutedSports(settings, now)
    const wanted = ReminderRuleResolver.wanted(copies, active, policy, mutedIds, mutedSports, playerStatus)
    // Whoever hears of a match's start waits for its result, also with reminders off.
    const isAwaited = (match: Event) =>
      SnapshotState.isStartTold(snapshot.state, match.id) &&
      !(mutedIds.has(match.id) || mutedSports.has(match.sport)) &&
      ReminderRuleResolver.resolve(match, active, policy, playerStatus) !== undefined
    for (const match of copies.filter(isAwaited)) wanted.add(match.id)
    return wanted
  }

  private tell(
    change: ScheduleChange,
    match: Event,
    settings: AppSettings,
    timeZone: string,
    now: number,
  ): void {
    const { notifier, state, clockStyle, follows } = this.deps
    const { showsScores } = ScoresVisibility.make(settings, match, follows.state)
    notifier.deliver(
      ComposedAlert.make({
        ...ReminderCopy.change(change, match, now, state.registry, timeZone, clockStyle(), showsScores),
        identifier: ScheduleChange.identifier(change),
        eventId: match.id,
        timeSensitive: false,
        category: 'CHANGE',
        subtitle: state.registry.renderer(match.sport).typeName(match.title),
        sound: matchSound(this.deps, settings)(match),
      }),
    )
  }
}

/** The matches whose earlier reminders no longer say when they begin. */
function movedFar(before: ChangeWatch, after: ChangeWatch): string[] {
  return Object.entries(after).flatMap(([id, { start }]) => {
    const known = lookUp(before, id)
    return known && Math.abs(start - known.start) >= EffectiveStart.farMove ? [id] : []
  })
}

/** Lets the match's reminders fire again, those included that fired since the last tick. */
function remindAgain({ delivered, scheduledReminders }: SnapshotState, eventId: string, now: number): void {
  DeliveredLog.removeAll(
    delivered,
    (identifier) =>
      identifier.startsWith(`rem:${eventId}:`) || identifier === AlertCandidate.soonIdentifier(eventId),
  )
  for (const [identifier, request] of Object.entries(scheduledReminders)) {
    if (request.fireDate > now) continue
    const members = request.members.filter((key) => key.eventId !== eventId)
    if (members.length > 0) scheduledReminders[identifier] = { ...request, members }
    else delete scheduledReminders[identifier]
  }
}
