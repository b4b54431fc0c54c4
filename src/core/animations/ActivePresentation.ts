import { adding } from '../base/instants'
import { AnimationRecipe } from './AnimationRecipe'
import type { PolicyDecision, SceneMode } from './MomentPolicy'
import type { PresentationEntry } from './PresentationEntry'
import { SceneClock } from './SceneClock'
import type { ScenePresentation } from './ScenePresentation'
import { SurfaceState } from './SurfaceState'
import { type SceneSources, updatedScene } from './scenes'

/** The tray and the score bar. */
export type SceneSurface = 'menu' | 'notch'

/** The scene that plays. */
export interface ActivePresentation {
  readonly presentation: ScenePresentation
  readonly mode: SceneMode
  /** When it ends unless something moves that. */
  readonly deadline: number
  readonly menu: SurfaceState
  readonly notch: SurfaceState
}

/** Seconds that the pointer may hold a scene past its own end. */
const maxHoldExtension = 3

export const ActivePresentation = {
  begin: (
    presentation: ScenePresentation,
    mode: SceneMode,
    decision: PolicyDecision,
  ): ActivePresentation => ({
    presentation,
    mode,
    deadline: ownEnd(presentation),
    menu: SurfaceState.startingState(decision.menu),
    notch: SurfaceState.startingState(decision.notch),
  }),

  withEntry: (active: ActivePresentation, entry: PresentationEntry): ActivePresentation => ({
    ...active,
    presentation: { ...active.presentation, entry },
  }),

  isPlaying: ({ menu, notch }: ActivePresentation): boolean =>
    menu.kind === 'started' || notch.kind === 'started',

  /** A scene that turns into a still, or back, ends as if it had begun so; then it may be over by now. */
  redecided(
    active: ActivePresentation,
    decision: PolicyDecision,
    sources: SceneSources,
    now: number,
  ): ActivePresentation | undefined {
    const presentation = updatedScene(active.presentation, decision, sources)
    const isRecast = presentation.recipe !== active.presentation.recipe
    const deadline = isRecast ? ownEnd(presentation) : active.deadline
    if (isRecast && deadline <= now) return undefined
    const menu = SurfaceState.continuingState(active.menu, decision.menu)
    const notch = SurfaceState.continuingState(active.notch, decision.notch)
    return { ...active, presentation, deadline, menu, notch }
  },

  /** A surface has played it to its end. */
  finished: (active: ActivePresentation, surface: SceneSurface): ActivePresentation => ({
    ...active,
    [surface]: SurfaceState.finished(active[surface]),
  }),

  /** The pointer keeps the last picture for a while; there is nothing to keep before it stands. */
  held(active: ActivePresentation, until: number, now: number): ActivePresentation {
    const { presentation, deadline } = active
    const { startedAt, recipe, variant } = presentation
    const clock = SceneClock.make(startedAt, recipe.durations, variant)
    const canHold = variant !== 'compact' && SceneClock.progress(clock, now) >= 1 && now < deadline
    const latest = Math.min(until, adding(ownEnd(presentation), maxHoldExtension))
    return canHold && latest > deadline ? { ...active, deadline: latest } : active
  },

  /** What a scene had lost when it was first drawn is added, so that it keeps its length. */
  drawnFrom(active: ActivePresentation, startedAt: number): ActivePresentation {
    const { presentation, deadline } = active
    const late = startedAt - presentation.startedAt
    if (late <= 0 || startedAt >= deadline) return active
    return { ...active, presentation: { ...presentation, startedAt }, deadline: deadline + late }
  },
}

function ownEnd({ startedAt, recipe, variant }: ScenePresentation): number {
  return adding(startedAt, AnimationRecipe.duration(recipe, variant))
}
