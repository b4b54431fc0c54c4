import type { IslandContent } from '../content/IslandContent'
import type { MomentContext } from '../moments/MomentContext'
import type { MomentKey } from '../moments/MomentKey'

/** A scene, as far as the score bar reads it. */
export interface IslandScene {
  readonly entry: {
    /** Names the presentation. */
    readonly id: string
    readonly eventId: string
    readonly key: Pick<MomentKey, 'kind' | 'sport' | 'title'>
    readonly context: MomentContext
  }
  /** Durations in seconds. */
  readonly recipe: { readonly durations: { readonly notchAction: number; readonly compact: number } }
  readonly variant: 'full' | 'compact' | 'reducedMotion'
  readonly startedAt: number
  /** The scene may not tell the score. */
  readonly spoilerSafe: boolean
}

/** What the score bar shows. */
export type IslandState =
  | { kind: 'hidden' }
  /** The featured match, small or large. */
  | { kind: 'collapsed' | 'expanded'; content: IslandContent }
  /** A followed match about to start, or due. */
  | { kind: 'countdown'; content: IslandContent }
  | { kind: 'scene'; presentation: IslandScene; content: IslandContent }

export const IslandState = {
  content: (state: IslandState): IslandContent | undefined =>
    state.kind === 'hidden' ? undefined : state.content,
  isExpanded: ({ kind }: IslandState): boolean => kind === 'expanded' || kind === 'scene',
  isPresenting: ({ kind }: IslandState): boolean => kind === 'scene',
}
