import { powerMonitor } from 'electron'
import type { PowerSource } from '../../../core/desktop/power'
import { LinuxPowerSource } from './LinuxPowerSource'

/** A power source that also tells when the computer moves to or from its battery. */
export interface WatchedPowerSource extends PowerSource {
  /** The listener takes the new `onMains`. Gives back the function that removes it. */
  onChange(listener: (onMains: boolean) => void): () => void
}

export function powerSourceOf(platform: string): WatchedPowerSource {
  return platform === 'linux' ? new LinuxPowerSource() : new WindowsPowerSource()
}

/** As the system itself answers, which it does everywhere but on Linux. */
export class WindowsPowerSource implements WatchedPowerSource {
  get onMains(): boolean {
    try {
      return !powerMonitor.isOnBatteryPower()
    } catch {
      return true
    }
  }

  onChange(listener: (onMains: boolean) => void): () => void {
    const plugged = () => listener(true)
    const unplugged = () => listener(false)
    powerMonitor.on('on-ac', plugged)
    powerMonitor.on('on-battery', unplugged)
    return () => {
      powerMonitor.off('on-ac', plugged)
      powerMonitor.off('on-battery', unplugged)
    }
  }
}
