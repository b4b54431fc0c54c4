import type { MomentPriority } from '../moments/MomentPriority'

/** How a scene plays: with its motion and a pause, cut short, or as a still for people who want no motion. */
export type SceneVariant = 'full' | 'compact' | 'reducedMotion'

/** The lengths of a scene, in seconds. */
export interface RecipeDurations {
  /** The motion of the full scene on the score bar, and how long its last picture then stays. */
  readonly notchAction: number
  readonly notchHold: number
  /** The short cut, which has no pause. */
  readonly compact: number
  readonly menuAction: number
  /** The still. */
  readonly reducedMotion: number
}

const actionAndHold: Record<MomentPriority, readonly [action: number, hold: number]> = {
  routine: [1, 0.5],
  important: [1.2, 1.5],
  decisive: [1.6, 2.4],
}

export const RecipeDurations = {
  /** The still fades in for this long. */
  reducedMotionDissolve: 0.15,

  standard(priority: MomentPriority): RecipeDurations {
    const [notchAction, notchHold] = actionAndHold[priority]
    return { notchAction, notchHold, compact: 0.8, menuAction: 0.7, reducedMotion: 3 }
  },

  notchTotal: ({ notchAction, notchHold }: RecipeDurations): number => notchAction + notchHold,

  /** Stretched to a scene length: motion keeps its speed, and nothing becomes shorter than designed. */
  lasting: (durations: RecipeDurations, seconds: number): RecipeDurations => ({
    ...durations,
    notchHold: Math.max(durations.notchHold, seconds - durations.notchAction),
    reducedMotion: Math.max(durations.reducedMotion, seconds),
  }),
}
