import type { RecipeDurations, SceneVariant } from '../../../../../core/animations/RecipeDurations'
import { type ScenePhase, SceneClock as Timing } from '../../../../../core/animations/SceneClock'
import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import { secondsBetween } from '../../../../../core/base/instants'

/** How far a scene is at a date, by the main process's rules: `SceneClock.of(presentation).progress(date)`. */
export class SceneClock {
  /** Fractions of the action. A compact cut starts where the anticipation ends. */
  static readonly anticipationEnd = Timing.anticipationEnd
  static readonly actionEnd = Timing.actionEnd

  private readonly timing: Timing

  constructor(startedAtMs: number, durations: RecipeDurations, variant: SceneVariant) {
    this.timing = Timing.make(startedAtMs, durations, variant)
  }

  static of({ startedAt, recipe, variant }: ScenePresentation): SceneClock {
    return new SceneClock(startedAt, recipe.durations, variant)
  }

  get startedAtMs(): number {
    return this.timing.startedAt
  }
  /** In seconds, as the next. */
  get actionDuration(): number {
    return this.timing.actionDuration
  }
  get totalDuration(): number {
    return this.timing.totalDuration
  }

  /** Seconds since the scene's start. */
  elapsed(nowMs: number): number {
    return secondsBetween(nowMs, this.startedAtMs)
  }

  /** How much of the action has passed, from 0 to 1. */
  progress(nowMs: number): number {
    return Timing.progress(this.timing, nowMs)
  }

  phase(nowMs: number): ScenePhase {
    return Timing.phase(this.timing, nowMs)
  }
}
