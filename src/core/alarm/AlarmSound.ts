export const AlarmSound = {
  /** The alarm's own bell: another file than the alert sounds' "bell", and never offered among them. */
  bell: 'alarm-bell',
}

/** Plays the sound of a ringing alarm. */
export interface AlarmSounding {
  /** Turns false by itself when a loop reaches its cap. */
  readonly isLooping: boolean
  /** Replaces any loop. The name is an alert sound's or the bell's; without a file of that name, the bell rings. */
  startLoop(name: string, capSeconds: number): void
  stop(): void
}
