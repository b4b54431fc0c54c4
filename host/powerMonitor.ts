import { ApiEmitter } from './ApiEmitter'

/** Never fires by itself here; tests do, after they have set what it answers. */
class PowerMonitor extends ApiEmitter {
  onBatteryPower = false

  constructor() {
    super('PowerMonitor')
  }

  isOnBatteryPower(): boolean {
    return this.onBatteryPower
  }
}

export const powerMonitor = new PowerMonitor()
