import { AlertCandidate } from '../../alerts/AlertCandidate'
import { ComposedAlert } from '../../alerts/ComposedAlert'
import { sameValue } from '../../base/values'
import type { Event } from '../../model/Event'
import { ReminderCopy } from '../../reminders/ReminderCopy'
import { ReminderRuleResolver } from '../../reminders/ReminderRuleResolver'
import { AppSettings } from '../../settings/AppSettings'
import { QuietHours } from '../../settings/QuietHours'
import { settingsTimeZone } from '../../settings/settingsTimeZone'
import { DeliveredLog } from '../../snapshot/DeliveredLog'
import type { SyncDeps } from '../SyncEngineOptions'
import { matchSound } from '../tick/matchSound'
import { ChangeDetector } from './ChangeDetector'
import { ScheduleChange } from './ScheduleChange'

/** Tells the person when a match that they have a reminder for moves, falls through or comes back. */
export class ChangeNotices {
  constructor(private readonly deps: SyncDeps) {}

  /** Fresh copies, whether anything stored changed with them or not: a move is sure at its second sight. */
  observeChanges(copies: readonly Event[], now: number): void {
    if (copies.length === 0) return
    const { snapshot, reminders } = this.deps
    const settings = this.deps.settings.effective
    const latest = new Map(copies.map((copy) => [copy.id, copy]))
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

    snapshot.update((state) => {
      state.changeWatch = watch
      for (const change of changes) {
        DeliveredLog.insert(state.delivered, ScheduleChange.identifier(change))
        if (change.kind === 'restored') remindAgain(state.delivered, change.eventId)
      }
    })
    // A pending reminder may still name an undecided side.
    if (changes.some(ScheduleChange.isSidesDecided)) reminders.resendOnNextSync()

    const timeZone = settingsTimeZone(settings, this.deps.systemTimeZone)
    if (QuietHours.contains(settings.quietHours, now, timeZone)) return
    for (const change of changes) this.tell(change, latest.get(change.eventId)!, settings, timeZone, now)
  }

  private wanted(copies: readonly Event[], settings: AppSettings, now: number): Set<string> {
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
    const { notifier, state, clockStyle } = this.deps
    notifier.deliver(
      ComposedAlert.make({
        ...ReminderCopy.change(change, match, now, state.registry, timeZone, clockStyle()),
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

function remindAgain(delivered: DeliveredLog, eventId: string): void {
  DeliveredLog.removeAll(
    delivered,
    (identifier) =>
      identifier.startsWith(`rem:${eventId}:`) || identifier === AlertCandidate.soonIdentifier(eventId),
  )
}
