/** Stops the system's idle sleep; the screen may still turn off. It can't wake a sleeping computer. */
export interface KeepAwake {
  readonly isHolding: boolean
  /** Changes nothing while it holds already. */
  begin(reason: string): void
  end(): void
}

export interface PowerSource {
  /** Read afresh at every use. True without a battery, and where nobody can tell. */
  readonly onMains: boolean
}

/** Keeps the system from putting the program to rest before an alarm, whatever the power source. */
export interface AlarmActivityHolding {
  setHeld(isHeld: boolean): void
}
