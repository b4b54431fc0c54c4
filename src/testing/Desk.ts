import type { AlarmPanelActions, AlarmPanelModel } from '../core/alarm/AlarmPanelModel'
import type { HandClock } from './HandClock'

/** A computer as the alarms see it: their panel and sound, what keeps it awake, the plug and the browser. */
export class Desk {
  readonly panel = new Panel()
  readonly sound: Sound
  readonly keepAwake = new Hold()
  readonly activity = new Hold()
  readonly power = { onMains: true }
  /** The links and streams that opened. */
  readonly opened: string[] = []

  constructor(clock: HandClock) {
    this.sound = new Sound(clock)
  }
}

class Panel {
  /** What it shows, while it shows. */
  model?: AlarmPanelModel
  /** Its buttons, as last handed over. */
  press!: AlarmPanelActions

  get isShowing(): boolean {
    return this.model !== undefined
  }

  show(model: AlarmPanelModel, actions: AlarmPanelActions): void {
    this.model = model
    this.press = actions
  }

  hide(): void {
    this.model = undefined
  }
}

class Sound {
  /** What loops now. */
  name?: string
  private stopAtCap = () => {}

  constructor(private readonly clock: HandClock) {}

  get isLooping(): boolean {
    return this.name !== undefined
  }

  startLoop(name: string, capSeconds: number): void {
    this.stop()
    this.name = name
    this.stopAtCap = this.clock.schedule(capSeconds, () => this.stop())
  }

  stop(): void {
    this.stopAtCap()
    this.name = undefined
  }
}

class Hold {
  isHolding = false

  begin(): void {
    this.isHolding = true
  }

  end(): void {
    this.isHolding = false
  }

  setHeld(isHeld: boolean): void {
    this.isHolding = isHeld
  }
}
