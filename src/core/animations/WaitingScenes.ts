import { earliest } from '../base/instants'
import { AnimationRecipe } from './AnimationRecipe'
import { AnimationRegistry } from './AnimationRegistry'
import { PolicyDecision } from './MomentPolicy'
import type { PresentationEntry } from './PresentationEntry'
import { type EntryDuration, type OverloadSummary, PresentationQueue } from './PresentationQueue'
import type { Decide } from './SceneConditions'

/** What is published of the scenes behind the one that plays. */
export interface WaitingScenes {
  /** All of them, silenced ones too. */
  readonly backlogCount: number
  /** Those that would play if they started now. */
  readonly badgeCount: number
  /** When the first of these was seen, and whether they take long. */
  readonly backlogOldest?: number
  readonly backlogDelayed: boolean
  readonly latestCue?: PresentationEntry
  readonly overload?: OverloadSummary
}

export const WaitingScenes = {
  none: { backlogCount: 0, badgeCount: 0, backlogDelayed: false } as WaitingScenes,

  of({ pending, overload, config }: PresentationQueue, decide: Decide, cueId?: string): WaitingScenes {
    const playable = pending.filter((entry) => PolicyDecision.plays(decide(entry)))
    return {
      backlogCount: pending.length,
      badgeCount: playable.length,
      backlogOldest: earliest(...playable.map(({ createdAt }) => createdAt)),
      backlogDelayed: PresentationQueue.projectedWait(playable, designedLength) > config.compactThreshold,
      latestCue: playable.find(({ id }) => id === cueId),
      overload,
    }
  },
}

/** The scene length that the person chose doesn't decide when a crowd cuts scenes short. */
export const designedLength: EntryDuration = ({ key }, mode) =>
  AnimationRecipe.duration(AnimationRegistry.shared.recipe(key), mode)
