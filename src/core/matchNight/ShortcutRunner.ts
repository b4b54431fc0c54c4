import type { ShortcutRun } from './ShortcutPlan'

/** Runs the person's Shortcuts. */
export interface ShortcutRunning {
  readonly names: readonly string[]
  /** Starts one run. Nobody waits for it or tries it again. */
  run(run: ShortcutRun): void
  /** The names read afresh, for the menus. */
  list(): Promise<readonly string[]>
}

/** This platform has no Shortcuts. */
export class UnavailableShortcutRunner implements ShortcutRunning {
  readonly names = []

  constructor(private readonly log: (line: string) => void) {}

  run({ eventId, moment }: ShortcutRun): void {
    this.log(`shortcuts.failed: unavailable on this platform (${eventId}, ${moment})`)
  }

  async list(): Promise<readonly string[]> {
    return []
  }
}
