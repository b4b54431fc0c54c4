import type { FollowsState } from '../follows/FollowsState'
import type { ArtworkKind } from '../model/Artwork'
import type { Event } from '../model/Event'
import { MomentKey } from '../moments/MomentKey'
import type { AppSettings } from '../settings/AppSettings'
import { ArtworkSlot } from '../theme/ArtworkSlot'
import { MatchColours } from '../theme/MatchColours'
import { StableHash } from '../theme/StableHash'
import { AnimationRecipe } from './AnimationRecipe'
import { AnimationRegistry, withoutVariant } from './AnimationRegistry'
import type { PolicyDecision } from './MomentPolicy'
import { MoodRule } from './MoodRule'
import type { PresentationEntry } from './PresentationEntry'
import { SceneBrand } from './SceneBrand'
import { ScenePresentation } from './ScenePresentation'

/** What a scene is made from besides its moment. */
export interface SceneSources {
  /** As the person set them; no Focus changes a scene. */
  readonly settings: AppSettings
  readonly follows: FollowsState
  /** The latest known copy of the match. Without it the scene stays plain. */
  readonly event?: Event
  readonly colours?: MatchColours
  readonly artworkKinds: ReadonlySet<ArtworkKind>
  /** Photos of followed players, by player. */
  readonly playerPhotos: Readonly<Record<string, string>>
}

export function newScene(
  entry: PresentationEntry,
  decision: PolicyDecision,
  sources: SceneSources,
  now: number,
): ScenePresentation {
  const { event, colours } = sources
  return ScenePresentation.make({
    ...look(entry, decision, sources),
    entry,
    recipe: recipeOf(entry, decision, sources.settings),
    seed: StableHash.fnv1a64(entry.id),
    currentScore: decision.spoilerSafe ? undefined : event?.score,
    startedAt: now,
    ...(colours && MatchColours.sceneColours(colours)),
  })
}

/** The scene that plays, after anything it was decided or drawn by has changed. */
export function updatedScene(
  scene: ScenePresentation,
  decision: PolicyDecision,
  sources: SceneSources,
): ScenePresentation {
  const { entry, variant, spoilerSafe } = scene
  const isRecast = variant !== decision.variant || spoilerSafe !== decision.spoilerSafe
  return ScenePresentation.make({
    ...scene,
    ...look(entry, decision, sources),
    // A new scene length is for the next scene, so a recipe is kept where it can be.
    recipe: isRecast ? recipeOf(entry, decision, sources.settings) : scene.recipe,
    currentScore: decision.spoilerSafe ? undefined : (sources.event?.score ?? scene.currentScore),
  })
}

function look(entry: PresentationEntry, decision: PolicyDecision, sources: SceneSources) {
  const { settings, follows, event, colours, artworkKinds } = sources
  const { variant, spoilerSafe } = decision
  const mood = settings.moodAnimations ? MoodRule.layer(entry, event, follows, decision) : undefined
  return {
    variant,
    spoilerSafe,
    brand: SceneBrand.make(entry, sources, spoilerSafe),
    mood: mood?.mood ?? 'neutral',
    moodSide: mood?.moodSide,
    homeBlock: colours?.homeBlock,
    awayBlock: colours?.awayBlock,
    homeCrest: ArtworkSlot.path(event?.home?.artwork?.badge, 'teams', artworkKinds),
    awayCrest: ArtworkSlot.path(event?.away?.artwork?.badge, 'teams', artworkKinds),
  } as const
}

function recipeOf(
  { key }: PresentationEntry,
  { spoilerSafe }: PolicyDecision,
  { disabledAnimationKeys, sceneSeconds }: AppSettings,
): AnimationRecipe {
  const isPlain = key.variant !== undefined && disabledAnimationKeys.has(MomentKey.eventKey(key))
  const shown = isPlain ? withoutVariant(key) : key
  const played: MomentKey = spoilerSafe ? { sport: key.sport, kind: 'update' } : shown
  return AnimationRecipe.lasting(AnimationRegistry.shared.recipe(played), sceneSeconds)
}
