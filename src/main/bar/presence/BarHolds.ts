/** For how many seconds each of these keeps the bar on screen after it was last reported. */
export const holdSeconds = {
  /** From the end of a scene. */
  scene: 8,
  /** From a match starting, going on or pausing, and from a countdown appearing. */
  floor: 8,
  /** From the pointer leaving. */
  pointer: 3,
  /** From anything that asks to see the bar, a full-screen application or not. */
  peek: 8,
  // Reported again while they go on. One whose end is never reported ends by itself.
  drag: 11,
  resize: 11,
  menu: 30,
} as const

export type Hold = keyof typeof holdSeconds
export type BusyKind = 'drag' | 'resize' | 'menu'

export const busyKinds: readonly BusyKind[] = ['drag', 'resize', 'menu']
/** What a person ends by letting the bar go. */
export const lingering: readonly Hold[] = ['scene', 'floor', 'pointer', 'peek']

/** What keeps the bar on screen for a while, and until when. */
export class BarHolds {
  private readonly ends = new Map<Hold, number>()

  extend(hold: Hold, now: number, seconds: number = holdSeconds[hold]): void {
    this.ends.set(hold, Math.max(this.ends.get(hold) ?? now, now + seconds * 1000))
  }

  end(...holds: readonly Hold[]): void {
    for (const hold of holds) this.ends.delete(hold)
  }

  endAll(): void {
    this.ends.clear()
  }

  endOf(hold: Hold): number | undefined {
    return this.ends.get(hold)
  }

  has(hold: Hold, now: number): boolean {
    return (this.ends.get(hold) ?? now) > now
  }

  hasAny(holds: Iterable<Hold>, now: number): boolean {
    return [...holds].some((hold) => this.has(hold, now))
  }
}
