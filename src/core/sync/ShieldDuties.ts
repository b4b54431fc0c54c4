import { ShieldState } from '../settings/ShieldState'
import { ShieldedAlerts } from '../shield/ShieldedAlerts'
import type { SyncParts } from './SyncParts'

/** Keeps what is already on the screen or on file from telling a hidden result. */
export class ShieldDuties {
  /** The notifications that were taken away since the program began. */
  private readonly cleared = new Set<string>()

  constructor(private readonly parts: SyncParts) {}

  clearShieldedScoreAlerts(): void {
    const { settings, snapshot, follows, notifier, matches } = this.parts
    const { shield } = settings.effective
    if (ShieldState.isEmpty(shield)) return
    const shielded = ShieldedAlerts.shieldedEventIds(shield, matches.all, follows.state)
    const telling = ShieldedAlerts.scoreAlertIds(snapshot.state.delivered.order, shielded)
    const left = telling.filter((identifier) => !this.cleared.has(identifier))
    if (left.length === 0) return
    for (const identifier of left) this.cleared.add(identifier)
    notifier.removeDelivered(left)
  }

  clearWatchHistory(): void {
    const { settings, snapshot, state } = this.parts
    const watched = Object.keys(settings.settings.shield.watched)
    if (watched.length === 0) return
    snapshot.update(({ catchUpCopies }) => {
      for (const id of watched) delete catchUpCopies[id]
    })
    state.catchUpCopies = { ...snapshot.state.catchUpCopies }
    settings.clearWatchHistory()
  }
}
