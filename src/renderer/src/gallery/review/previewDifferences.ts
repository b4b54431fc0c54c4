/*
 * Rebuilds a recorded presentation, makes this system's sample of the same recipe and lists where
 * the two part.
 */
import { AnimationRegistry } from '../../../../core/animations/AnimationRegistry'
import { AnimationPreview } from '../../../../core/ui/scenes/preview/AnimationPreview'
import { reviewDate, sampleLook } from '../previewPresentation'
import { differences, plain } from './differences'
import { type PresentationRecord, presentationFromJSON } from './PresentationRecord'

/** What a recorded presentation says otherwise than this system's sample of the same scene, own value first. */
export function previewDifferences(record: PresentationRecord): string[] {
  const theirs = presentationFromJSON(record)
  const recipe = AnimationRegistry.shared.recipes.find(({ id }) => id === theirs.recipe.id)
  // Without a recipe there is no sample to compare with, so this is the only line.
  if (!recipe) return [`recipe ${theirs.recipe.id} is not in this registry`]
  const entry = AnimationPreview.entry(recipe, reviewDate)
  // The sample has no crests, so a recorded crest is reported against "absent".
  const own: Partial<typeof theirs> = { entry, recipe, ...sampleLook(recipe, entry) }
  const lines: string[] = []
  for (const name of compared) differences(plain(own[name]), plain(theirs[name]), name, lines)
  return lines
}

/**
 * The order here is the order of the reported lines. Variant, brand and mood are not compared.
 */
const compared = [
  'entry',
  'recipe',
  'seed',
  'currentScore',
  'startedAt',
  'homeColour',
  'awayColour',
  'homeBlock',
  'awayBlock',
  'homeCrest',
  'awayCrest',
] as const
