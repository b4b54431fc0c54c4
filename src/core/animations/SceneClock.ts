import { adding } from '../base/instants'
import { RecipeDurations, type SceneVariant } from './RecipeDurations'

export type ScenePhase = 'anticipation' | 'action' | 'settle' | 'hold' | 'done'

/** When a scene moves and when it ends. Durations in seconds. */
export interface SceneClock {
  readonly startedAt: number
  readonly actionDuration: number
  readonly totalDuration: number
}

/** Fractions of the action. */
const anticipationEnd = 0.2
const actionEnd = 0.75

export const SceneClock = {
  anticipationEnd,
  actionEnd,

  make(startedAt: number, durations: RecipeDurations, variant: SceneVariant): SceneClock {
    const { notchAction, compact, reducedMotion } = durations
    const [actionDuration, totalDuration] = {
      full: [notchAction, RecipeDurations.notchTotal(durations)] as const,
      compact: [compact, compact] as const,
      reducedMotion: [RecipeDurations.reducedMotionDissolve, reducedMotion] as const,
    }[variant]
    return { startedAt, actionDuration, totalDuration }
  },

  /** How much of the action has passed, from 0 to 1. Counted in whole milliseconds, so that a boundary is met. */
  progress({ startedAt, actionDuration }: SceneClock, now: number): number {
    const action = adding(0, actionDuration)
    return action <= 0 ? 1 : Math.min(1, Math.max(0, (now - startedAt) / action))
  },

  phase(clock: SceneClock, now: number): ScenePhase {
    if (now >= adding(clock.startedAt, clock.totalDuration)) return 'done'
    const progress = SceneClock.progress(clock, now)
    if (progress >= 1) return 'hold'
    if (progress >= actionEnd) return 'settle'
    return progress >= anticipationEnd ? 'action' : 'anticipation'
  },
}
