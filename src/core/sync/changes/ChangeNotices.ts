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
import { CatchUp } from '../../shield/CatchUp'
import { ClashPlanner } from '../../shield/ClashPlanner'
import { ScoresVisibility } from '../../shield/ScoresVisibility'
import { ShieldPolicy } from '../../shield/ShieldPolicy'
import { decidedBy, hiddenBefore } from '../../shield/withoutHiddenWinners'
import { ChangeWatchEntry } from '../../snapshot/ChangeWatchEntry'
import { ScheduleChange } from '../../snapshot/ScheduleChange'
import { SnapshotState } from '../../snapshot/SnapshotState'
import type { SyncDeps } from '../SyncEngineOptions'
import { matchSound } from '../tick/matchSound'
import { ChangeDetector, type ChangeWatch } from './ChangeDetector'

/** Tells the person when a match that they have a reminder for moves, falls through or comes back. */
export class ChangeNotices {
  constructor(private readonly deps: SyncDeps) {}

  /** Of a live answer: what was called off, put off or dated anew while it was played, and what is played on. */
  observeStops(copies: readonly Event[], now: number): void {
    const { baseline } = this.deps.snapshot.state
    const known = copies.filter(({ id }) => Object.hasOwn(baseline, id))
    const before = ({ id }: Event) => baseline[id]!.status.phase
    const begun = known.filter((copy) => Phase.isStart(before(copy), copy.status.phase))
    const stopped = known.filter(
      (copy) => Phase.isInPlay(before(copy)) && Phase.isPreMatch(copy.status.phase),
    )
    this.observeBegun(begun, now)
    this.observeStopped(stopped, now)
  }

  private observeBegun(begun: readonly Event[], now: number): void {
    if (begun.length === 0) return
    const backOn = begun.filter((copy) => this.isPlayedOn(copy))
    this.observeChanges(
      backOn.map((copy) => ({ ...copy, status: { phase: 'scheduled' }, startTime: now })),
      now,
    )
    // A list that is older calls nothing off that is in play, and what stops it is told though it had been before.
    this.deps.snapshot.updateInTick(({ changeWatch, delivered }) => {
      for (const { id } of begun) {
        delete changeWatch[id]
        ScheduleChange.forget(id, delivered)
      }
    })
  }

  private observeStopped(stopped: readonly Event[], now: number): void {
    if (stopped.length === 0) return
    // A match that begins leaves the watch. It is put back as still to come, so that its end is seen as a change.
    this.deps.snapshot.updateInTick(({ changeWatch, baseline }) => {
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
    const reminded = this.reminded([...latest.values()], settings, now)
    const clashing = Object.keys(settings.clashPicks).flatMap((key) => key.split('+'))
    const wanted = new Set([...reminded, ...clashing, ...settings.shield.catchUp])
    const { changeWatch, delivered } = snapshot.state
    const { watch, changes } = ChangeDetector.observe(
      [...latest.values()],
      changeWatch,
      wanted,
      delivered,
      now,
    )
    if (changes.length === 0 && sameValue(watch, changeWatch)) return

    // While it is muted, a match may move or come back on unseen.
    const isUnwatched = ({ id, status }: Event) =>
      Phase.isPreMatch(status.phase) && Object.hasOwn(changeWatch, id) && !wanted.has(id)
    const unwatched = copies.filter(isUnwatched).map(({ id }) => id)
    this.file(changes, watch, unwatched, now)
    this.endWaits(changes, latest, now)
    // A pending reminder may still name an undecided side.
    if (changes.some(ScheduleChange.isSidesDecided)) reminders.resendOnNextSync()

    if (QuietHours.contains(settings.quietHours, now, timeZone)) return
    for (const change of changes) {
      const match = latest.get(change.eventId)!
      if (!reminded.has(match.id) || this.tellsWinner(change, match, settings, now)) continue
      this.tell(change, match, settings, timeZone, now)
    }
  }

  /**
   * Keeps the new watch, and lets matches be reminded of again that are back on, begin at quite another time, or may have
   * changed unseen.
   */
  private file(
    changes: readonly ScheduleChange[],
    watch: ChangeWatch,
    unwatched: readonly string[],
    now: number,
  ): void {
    const { snapshot } = this.deps
    const restored = changes.filter(({ kind }) => kind === 'restored').map(ScheduleChange.eventId)
    const toRemind = new Set([...restored, ...movedFar(snapshot.state.changeWatch, watch), ...unwatched])
    const write = (state: SnapshotState) => {
      state.changeWatch = watch
      for (const change of changes) ScheduleChange.file(change, state.delivered)
      for (const id of toRemind) remindAgain(state, id, now)
    }
    // What the person is told of is saved first.
    if (changes.length > 0) snapshot.update(write)
    else snapshot.updateInTick(write)
  }

  /** What "Watch this" sent to catch up comes back, unless it has begun, once it can be watched beside the pick. */
  private endWaits(
    changes: readonly ScheduleChange[],
    latest: ReadonlyMap<string, Event>,
    now: number,
  ): void {
    const { settings, snapshot } = this.deps
    const changed = new Set(changes.map(ScheduleChange.eventId))
    const copyOf = (id: string) => latest.get(id) ?? lookUp(snapshot.state.baseline, id)
    const clashes = Object.entries(settings.settings.clashPicks).map(([key, pick]) => ({
      ids: key.split('+'),
      pick,
    }))
    const isFree = (id: string) => {
      const copy = copyOf(id)
      const hasBegun = !copy || !Event.isAhead(copy, now) || Event.isAbandoned(copy)
      // A match that has moved may wait for two.
      const waits = clashes.some(
        ({ ids, pick }) => ids.includes(id) && ClashPlanner.mayOverlap(copy, copyOf(pick)),
      )
      return !hasBegun && !waits
    }
    const clashing = clashes.flatMap(({ ids }) => (ids.some((id) => changed.has(id)) ? ids : []))
    // A pick may be done with by then: what is no longer on at its old time waits for nobody.
    const putOff = changes.filter((change) => {
      const copy = latest.get(change.eventId)!
      const startTime = 'from' in change ? change.from : copy.startTime
      return !ClashPlanner.mayOverlap(copy, { ...copy, startTime })
    })
    settings.endWait([...clashing, ...putOff.map(ScheduleChange.eventId)].filter(isFree))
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

  /** Whether the notice tells by the match's sides who has won what the person has yet to watch. */
  private tellsWinner({ kind }: ScheduleChange, match: Event, settings: AppSettings, now: number): boolean {
    if (kind !== 'sidesDecided' && kind !== 'moved') return false
    const { follows, snapshot } = this.deps
    const { baseline, catchUpCopies } = snapshot.state
    const known = CatchUp.events(baseline, catchUpCopies)
    const hides = (earlier: Event) => ShieldPolicy.isShielded(earlier, settings.shield, follows.state)
    const hidden = hiddenBefore(match, known, hides, now)
    if (kind === 'sidesDecided') {
      const sides = [match.home, match.away].flatMap((side) => side?.id ?? [])
      // What gives a table away gives away who went through.
      const isHidden = ScoresVisibility.hidesStandings(match.competitionId, sides, settings, follows.state)
      return isHidden || hidden.length > 0
    }
    // Whoever always hides a side would never hear of a new time: only "Watch later" counts.
    return hidden.some(
      (earlier) =>
        settings.shield.events.has(earlier.id) &&
        earlier.startTime < match.startTime &&
        decidedBy(earlier, match),
    )
  }

  private reminded(copies: readonly Event[], settings: AppSettings, now: number): Set<string> {
    const { follows, reminders, snapshot } = this.deps
    return ReminderRuleResolver.wanted(
      copies,
      follows.active,
      reminders.policy(settings),
      AppSettings.activeMutes(settings, now),
      AppSettings.mutedSports(settings, now),
      snapshot.state.playerStatus,
    )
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
