import { withoutUndefined } from '../base/values'
import type { Sport } from '../model/Sport'
import { MomentKey } from '../moments/MomentKey'
import { MomentKind } from '../moments/MomentKind'
import type { AnimationRecipe } from './AnimationRecipe'
import { NeutralUpdatePack } from './NeutralUpdatePack'
import { packRecipes } from './packRecipes'
import { RecipeDurations } from './RecipeDurations'

/** Every scene that the system can play, and which one plays a moment. */
export class AnimationRegistry {
  private static whole?: AnimationRegistry
  private readonly enabledByKey = new Map<string, AnimationRecipe>()

  static get shared(): AnimationRegistry {
    AnimationRegistry.whole ??= new AnimationRegistry([...NeutralUpdatePack.recipes(), ...packRecipes()])
    return AnimationRegistry.whole
  }

  /** Of two enabled recipes with one key, the first plays. */
  constructor(readonly recipes: readonly AnimationRecipe[]) {
    for (const recipe of recipes.toReversed()) {
      if (recipe.enabled) this.enabledByKey.set(keyId(recipe.key), recipe)
    }
  }

  /** The names under which scenes are turned off. */
  get eventKeys(): string[] {
    return this.recipes.map(({ key }) => MomentKey.eventKey(key))
  }

  kinds(sport: Sport): MomentKind[] {
    return [...new Set(this.recipes.flatMap(({ key }) => (key.sport === sport ? key.kind : [])))]
  }

  /** A moment without a scene of its own plays the sport's neutral update for as long as it matters. */
  recipe(key: MomentKey): AnimationRecipe {
    const own = this.own(key)
    if (own) return own
    const { sport, kind } = key
    const neutral = this.own({ sport, kind: 'update' }) ?? NeutralUpdatePack.recipe(sport)
    const durations = RecipeDurations.standard(MomentKind.priority(kind))
    return { ...neutral, key: withoutVariant(key), durations }
  }

  isEnabled(key: MomentKey): boolean {
    return this.own(key) !== undefined
  }

  private own(key: MomentKey): AnimationRecipe | undefined {
    return this.enabledByKey.get(keyId(key)) ?? this.enabledByKey.get(keyId(withoutVariant(key)))
  }

  /** Turning off a kind of moment silences its variants too; turning off a variant silences nothing. */
  static isKeyDisabled(key: MomentKey, disabled: ReadonlySet<string>): boolean {
    return disabled.has(MomentKey.eventKey(withoutVariant(key)))
  }

  /** The pairs of scenes that could be taken for each other. */
  static identityViolations(recipes: readonly AnimationRecipe[]): string[] {
    return recipes.flatMap((a, i) =>
      recipes
        .slice(i + 1)
        .filter((b) => !isExempt(a, b) && looksLike(a, b))
        .map((b) => `${a.id} vs ${b.id}`),
    )
  }

  static duplicateKeys(recipes: readonly AnimationRecipe[]): string[] {
    return [
      ...repeated(recipes.map(({ key }) => MomentKey.eventKey(key))),
      ...repeated(recipes.map(({ id }) => id)).map((id) => `id ${id}`),
    ]
  }
}

export function withoutVariant(key: MomentKey): MomentKey {
  return withoutUndefined({ ...key, variant: undefined })
}

/** An absent member equals no present one, not even an empty text. */
function keyId({ sport, title, kind, variant }: MomentKey): string {
  return [sport, title ?? '\0', kind, variant ?? '\0'].join('|')
}

const exemptFamilies = ['neutral', 'esports-admin']

/** One kind of moment may look alike in two sports, and in two titles but for the emblem. */
function isExempt(a: AnimationRecipe, b: AnimationRecipe): boolean {
  if (a.key.kind !== b.key.kind || a.key.variant !== b.key.variant) return false
  return a.key.sport !== b.key.sport || [a, b].some(({ family }) => exemptFamilies.includes(family))
}

function looksLike(a: AnimationRecipe, b: AnimationRecipe): boolean {
  const shared = (['silhouette', 'trajectory', 'rhythm'] as const).filter(
    (name) => a.identity[name] === b.identity[name],
  )
  if (a.family !== b.family) return shared.length >= 2
  return shared.includes('trajectory') && shared.includes('rhythm')
}

function repeated(texts: readonly string[]): string[] {
  return [...new Set(texts.filter((text, i) => texts.indexOf(text) !== i))]
}
