import { AnimationRecipe } from '../../../core/animations/AnimationRecipe'
import { AnimationRegistry } from '../../../core/animations/AnimationRegistry'
import type { PresentationEntry } from '../../../core/animations/PresentationEntry'
import type { SceneBrand } from '../../../core/animations/SceneBrand'
import { ScenePresentation } from '../../../core/animations/ScenePresentation'
import { withoutUndefined } from '../../../core/base/values'
import type { Score } from '../../../core/model/Event'
import { otherSide } from '../../../core/model/Incident'
import { RGB } from '../../../core/theme/RGB'
import { StableHash } from '../../../core/theme/StableHash'
import { StripMarkerColour } from '../../../core/theme/StripMarkerColour'
import { AnimationPreview } from '../../../core/ui/scenes/preview/AnimationPreview'
import type { SceneQuery } from './sceneQuery'

/** When every sample scene starts. The moment's id tells the time, so one scene always looks the same. */
export const reviewDate = Date.UTC(2026, 9, 18, 14)

const home = RGB.fromHex(0xef0107)
const away = RGB.fromHex(0x034694)

const samplePlate: SceneBrand = {
  actorPhoto: '/v1/img/player/fb:pl:1460',
  side: 'home',
  actorName: 'B. Tolvane',
  code: 'ARS',
  colour: home,
}

/** The sample scene of a recipe, or nothing when there is no such recipe. */
export function previewPresentation(
  query: Pick<SceneQuery, 'recipeId'> & Partial<SceneQuery>,
): ScenePresentation | undefined {
  const { recipeId, variant = 'full', side, mood = 'neutral', plate = false } = query
  const recipe = AnimationRegistry.shared.recipes.find(({ id }) => id === recipeId)
  if (!recipe) return undefined
  const entry = withSide(AnimationPreview.entry(recipe, reviewDate), side)
  const mySide = entry.side ?? 'home'
  return ScenePresentation.make({
    ...sampleLook(recipe, entry),
    entry,
    recipe,
    variant,
    ...(plate && { brand: samplePlate }),
    mood,
    moodSide: mood === 'neutral' ? undefined : mood === 'celebrate' ? mySide : otherSide(mySide),
  })
}

/** What a sample scene is drawn from besides its moment. */
export function sampleLook({ key }: AnimationRecipe, entry: PresentationEntry) {
  const { homeBlock, awayBlock } = AnimationPreview.colours(key.sport)
  return {
    seed: StableHash.fnv1a64(entry.id),
    currentScore: entry.scoreAfter,
    startedAt: reviewDate,
    ...reviewColours(),
    homeBlock,
    awayBlock,
  }
}

/** The sides' colours, lifted as in every scene. */
export function reviewColours(): { homeColour: RGB; awayColour: RGB } {
  return { homeColour: StripMarkerColour.lifted(home), awayColour: StripMarkerColour.lifted(away) }
}

/** The seconds that a scene plays. */
export function sceneDuration({ recipe, variant }: ScenePresentation): number {
  return AnimationRecipe.duration(recipe, variant)
}

/** Told of the other side, a moment has the other score: who wins 2–0 at home wins 0–2 away. */
function withSide(entry: PresentationEntry, side: SceneQuery['side']): PresentationEntry {
  if (!side || side === entry.side) return entry
  if (side === 'none') return withoutUndefined({ ...entry, side: undefined })
  if (!entry.side) return { ...entry, side }
  const { scoreAfter, context } = entry
  return withoutUndefined({
    ...entry,
    side,
    scoreAfter: scoreAfter && turned(scoreAfter),
    context: { ...context, score: turned(context.score) },
  })
}

function turned({ home, away }: Score): Score {
  return withoutUndefined({ home: away, away: home })
}
