import type { AlarmActivityHolding } from '../../../core/desktop/power'
import type { ActivityController } from '../../../core/sync/SyncEngineOptions'
import { Blocker } from './Blocker'

/** Holds the computer awake while a followed match is live and through the hour before an alarm. */
export class PowerBlockerActivity implements ActivityController, AlarmActivityHolding {
  private readonly blocker: Blocker
  private livePolling = false
  private alarmHeld = false

  constructor(log: (line: string) => void) {
    this.blocker = new Blocker(log)
  }

  /** For the alarm. */
  get isHeld(): boolean {
    return this.alarmHeld
  }

  setLivePolling(isActive: boolean): void {
    this.livePolling = isActive
    this.apply()
  }

  setHeld(isHeld: boolean): void {
    this.alarmHeld = isHeld
    this.apply()
  }

  private apply(): void {
    if (!this.livePolling && !this.alarmHeld) this.blocker.stop()
    else this.blocker.start(this.alarmHeld ? 'an alarm is within the hour' : 'a followed match is live')
  }
}
