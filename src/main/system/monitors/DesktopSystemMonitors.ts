/*
 * Turns polled values and system events into calls of the handlers that the owner sets. The
 * network and the time zone are each polled by a `ChangeWatcher`, while sleep, wake and unlock
 * come from `powerMonitor`. Waking and unlocking also force both polls, so their changes are told
 * before the event itself.
 */
import { net, powerMonitor } from 'electron'
import type { SystemMonitors } from '../../../core/desktop/SystemMonitors'
import { MINUTE, SECOND } from '../../../core/time/iso'
import { readTimeZone } from '../systemTimeZone'
import { ChangeWatcher } from './ChangeWatcher'

/** Tells of the network, of sleep and of the time zone. The zone and the network have no events here. */
export class DesktopSystemMonitors implements SystemMonitors {
  static readonly onlinePollMs = 10 * SECOND
  static readonly zonePollMs = MINUTE

  onOnlineChange: SystemMonitors['onOnlineChange']
  onWillSleep: SystemMonitors['onWillSleep']
  onDidWake: SystemMonitors['onDidWake']
  onTimeZoneChange: SystemMonitors['onTimeZoneChange']
  /** The person is back at the screen. */
  onUnlock: (() => void) | undefined

  /**
   * The handler is looked up at each change, so it may be set or replaced after construction.
   */
  private readonly online = new ChangeWatcher({
    read: () => net.isOnline(),
    onChange: (isOnline) => this.onOnlineChange?.(isOnline),
    intervalMs: DesktopSystemMonitors.onlinePollMs,
  })
  private readonly zone = new ChangeWatcher({
    read: readTimeZone,
    onChange: () => this.onTimeZoneChange?.(),
    intervalMs: DesktopSystemMonitors.zonePollMs,
  })
  private started = false

  get isOnline(): boolean {
    // Before the start, or when the first read failed, there is no value and the system is asked
    // directly.
    return this.online.value ?? net.isOnline()
  }

  start(): void {
    // A second `on` would add the same listeners again, and `stop` takes off only one of each.
    if (this.started) return
    this.started = true
    this.online.start()
    this.zone.start()
    powerMonitor.on('suspend', this.willSleep)
    powerMonitor.on('resume', this.didWake)
    powerMonitor.on('unlock-screen', this.didUnlock)
  }

  stop(): void {
    this.started = false
    this.online.stop()
    this.zone.stop()
    powerMonitor.off('suspend', this.willSleep)
    powerMonitor.off('resume', this.didWake)
    powerMonitor.off('unlock-screen', this.didUnlock)
  }

  /** Reads at once what is else read now and then. */
  recheck(): void {
    this.online.check()
    this.zone.check()
  }

  /**
   * Arrow functions in fields keep `this` and stay the same objects, which `off` needs to find
   * them.
   */
  private readonly willSleep = () => this.onWillSleep?.()

  private readonly didWake = () => {
    this.recheck()
    this.onDidWake?.()
  }

  private readonly didUnlock = () => {
    this.recheck()
    this.onUnlock?.()
  }
}
