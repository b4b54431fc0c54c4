import type { Disposition, SurfaceDecision } from './MomentPolicy'

/** How the tray or the score bar is doing with the scene that plays. */
export type SurfaceState =
  | { readonly kind: 'started' | 'completed' | 'unavailable' }
  | { readonly kind: 'suppressed'; readonly disposition: Disposition }

export const SurfaceState = {
  startingState(decision: SurfaceDecision): SurfaceState {
    if (decision.kind === 'suppressed') return decision
    return { kind: decision.kind === 'play' ? 'started' : 'unavailable' }
  },

  /** After the scene was decided anew: a surface that stopped never starts again. */
  continuingState: (state: SurfaceState, decision: SurfaceDecision): SurfaceState =>
    state.kind === 'started' ? SurfaceState.startingState(decision) : state,

  finished: (state: SurfaceState): SurfaceState => (state.kind === 'started' ? { kind: 'completed' } : state),
}
