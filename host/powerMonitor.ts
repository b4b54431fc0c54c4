import { EventEmitter } from 'node:events'

/** Never fires by itself here; tests do. */
class PowerMonitor extends EventEmitter {
  onBatteryPower = false

  isOnBatteryPower(): boolean {
    return this.onBatteryPower
  }

  getSystemIdleTime(): number {
    return 0
  }

  getSystemIdleState(_threshold: number): 'active' {
    return 'active'
  }
}

export const powerMonitor = new PowerMonitor()
