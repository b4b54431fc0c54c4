import type { AlarmPanelPresenting } from './AlarmPanelModel'
import type { AlarmSounding } from './AlarmSound'

// What alarms have where nothing is drawn or played. They still ring through their notification.

export class InertAlarmPanel implements AlarmPanelPresenting {
  isShowing = false

  show(): void {
    this.isShowing = true
  }

  hide(): void {
    this.isShowing = false
  }
}

export class SilentAlarmSound implements AlarmSounding {
  isLooping = false

  startLoop(): void {
    this.isLooping = true
  }

  stop(): void {
    this.isLooping = false
  }
}
