import type { FollowsState } from '../follows/FollowsState'
import type { Event } from '../model/Event'
import type { PlayerStatuses } from '../model/PlayerStatus'
import { AnimationEligibility, type AnimationReason } from '../moments/AnimationEligibility'
import { AppSettings } from '../settings/AppSettings'
import { QuietHours } from '../settings/QuietHours'
import { ScoresVisibility } from '../shield/ScoresVisibility'
import { ShieldPolicy } from '../shield/ShieldPolicy'
import { AnimationRegistry } from './AnimationRegistry'
import type { PresentationEntry } from './PresentationEntry'
import type { SceneVariant } from './RecipeDurations'

/** Why a scene doesn't play; all but the last hold for the tray and the score bar alike. */
export type Disposition =
  | 'animationsOff'
  | 'scoresHidden'
  | 'quietMode'
  | 'quietHours'
  | 'muted'
  | 'keyDisabled'
  | 'noReason'
  | 'belowLevel'
  | 'surfaceOff'

export type SurfaceDecision =
  | { readonly kind: 'play' | 'unavailable' }
  | { readonly kind: 'suppressed'; readonly disposition: Disposition }

/** The queue's word for how a scene should play. */
export type SceneMode = 'full' | 'compact'

export interface PolicyInput {
  /** With the Focus override applied. */
  readonly settings: AppSettings
  readonly follows: FollowsState
  readonly statuses: PlayerStatuses
  /** The latest known copy of the entry's own match. */
  readonly event?: Event
  readonly now: number
  readonly reduceMotion: boolean
  readonly menuAvailable: boolean
  readonly notchAvailable: boolean
  /** What the results shield reads. */
  readonly allFollows: FollowsState
}

export interface PolicyDecision {
  readonly menu: SurfaceDecision
  readonly notch: SurfaceDecision
  readonly variant: SceneVariant
  readonly spoilerSafe: boolean
}

export const PolicyDecision = {
  plays: ({ menu, notch }: PolicyDecision): boolean => menu.kind === 'play' || notch.kind === 'play',
}

/** Whether a scene may play now, where and how. */
export const MomentPolicy = {
  decide(entry: PresentationEntry, mode: SceneMode, input: PolicyInput): PolicyDecision {
    const { settings, menuAvailable, notchAvailable } = input
    const disposition = MomentPolicy.globalSuppression(entry, input)
    const surface = (isOn: boolean, isAvailable: boolean): SurfaceDecision => {
      if (disposition) return { kind: 'suppressed', disposition }
      if (!isOn) return { kind: 'suppressed', disposition: 'surfaceOff' }
      return { kind: isAvailable ? 'play' : 'unavailable' }
    }
    return {
      menu: surface(settings.menuBarAnimations, menuAvailable),
      notch: surface(settings.islandEnabled && settings.islandFlashes, notchAvailable),
      variant: variantOf(entry, mode, input),
      spoilerSafe: settings.spoilerMode,
    }
  },

  /** The first reason that holds, in the order of the words above. */
  globalSuppression(entry: PresentationEntry, input: PolicyInput): Disposition | undefined {
    const { settings, now } = input
    if (!settings.animationsEnabled) return 'animationsOff'
    if (hidesScores(entry, input)) return 'scoresHidden'
    if (settings.animationMode === 'quiet') return 'quietMode'
    if (QuietHours.contains(settings.quietHours, now, AppSettings.timeZone(settings))) return 'quietHours'
    if (AppSettings.activeMutes(settings, now).has(entry.eventId)) return 'muted'
    if (AnimationRegistry.isKeyDisabled(entry.key, settings.disabledAnimationKeys)) return 'keyDisabled'
    if (MomentPolicy.reasons(entry, input).size > 0) return undefined
    return isFollowed(entry, input) ? 'belowLevel' : 'noReason'
  },

  /** As they stand now, where the match is known: an unfollow or a substitution ends a scene. */
  reasons(entry: PresentationEntry, input: PolicyInput): ReadonlySet<AnimationReason> {
    const { event, follows, statuses, settings } = input
    if (!event) return entry.reasons
    const book = AppSettings.alertLevelBook(settings)
    const { key, involvedPlayerIds } = entry
    return AnimationEligibility.reasons(key.kind, involvedPlayerIds, event, follows, statuses, book)
  },
}

function variantOf(entry: PresentationEntry, mode: SceneMode, { reduceMotion }: PolicyInput): SceneVariant {
  if (reduceMotion) return 'reducedMotion'
  return entry.isDetailUpdate ? 'compact' : mode
}

function hidesScores({ eventId }: PresentationEntry, { event, settings, allFollows }: PolicyInput): boolean {
  return event
    ? !ScoresVisibility.for(event, settings, allFollows).playsScenes
    : ShieldPolicy.hides(eventId, settings)
}

/** Whether something follows the moment, if not at a level that plays it. */
function isFollowed({ key, involvedPlayerIds }: PresentationEntry, input: PolicyInput): boolean {
  const { event, follows, statuses } = input
  if (!event) return false
  return (
    AnimationEligibility.unlevelledReasons(key.kind, involvedPlayerIds, event, follows, statuses).size > 0
  )
}
